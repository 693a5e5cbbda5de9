import type { Commodity } from '@/core/commerce'
import { readGoods } from '@/core/request'
import { usePagedList, type LoadedPage, type PageStart } from '@/core/usePagedList'
import { reactive } from 'vue'
import { activity } from '../activityUtils'
import { tellTaskOfEnd, type BrowseTask } from './browseTask'

type Page = LoadedPage<Commodity>

/** A page of a service that answers `{datas, offset, hasNext}`, as most goods lists do. Nothing when it has failed. */
export async function goodsPage(path: string, params: Record<string, unknown>): Promise<Page | undefined> {
  const answer = await readGoods<{ datas?: Commodity[]; offset?: number; hasNext?: boolean } | null>(path, params)
  if (!answer.success) return undefined
  const { datas = [], offset = 0, hasNext = false } = answer.data ?? {}
  return { items: datas ?? [], offset, hasNext: !!hasNext }
}

interface Options {
  /** The browse task that the screen was opened from. */
  task?: BrowseTask
  /** Whether the list is the task's, and not what somebody has searched for in it. */
  isWhole?: () => boolean
}

/**
 * The goods of one screen, page by page: a further list of goods is a request and a template. `GoodsList` shows it.
 * Records can be changed in place, as their cards do. A goods that comes twice is shown once.
 */
export function useGoodsList(
  load: (start: PageStart) => Promise<Page | undefined>,
  { task, isWhole = () => true }: Options = {},
) {
  let known = new Set<string>()

  const list = usePagedList<Commodity>(async (start) => {
    const page = await load(start)
    if (!page) return undefined
    if (start.page === 1) known = new Set()
    const seen = known
    const fresh = page.items.filter(({ id }) => !seen.has(String(id)) && seen.add(String(id)))
    if (!page.hasNext && isWhole()) tellTaskOfEnd(task, seen.size)
    return { ...page, items: fresh.map((goods) => reactive(goods)) }
  })

  return {
    ...list,
    task,
    /** On the user's pull: the activities may have changed too. */
    async refresh() {
      await new Promise<void>((ready) => void activity.checkAndUpdateActivity(ready, ready))
      await list.reload()
    },
  }
}

export type GoodsListState = ReturnType<typeof useGoodsList>
