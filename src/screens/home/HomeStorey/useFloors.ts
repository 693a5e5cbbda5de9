import { keptAnswer, readKept } from '@/core/keptAnswers'
import { readAtOnce } from '@/core/request'
import { usePagedList, type LoadedPage } from '@/core/usePagedList'
import { activity } from '@/remotes/activityUtils'
import { reactive } from 'vue'
import { newFloors, openFloor, type FloorRecord, type HomeFloor } from './floors'

const PATH = '/query/content/homepage-storey'
const question = (PageIndex: number) => ({ PageIndex, PageSize: 10, TerminalType: 1, terminalType: 1 })
/** As many as a phone shows at first. */
const FIRST = 2

const endOf = (id?: string) => id ? activity.getActivityWithId(id)[id]?.activityInfo.countdownEndTime : undefined
const open = (record: FloorRecord): HomeFloor => reactive(openFloor(record, record.showType === 3 ? endOf(record.secKillActivityId) : undefined))
const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

/** The floors of `Home`, ten at a time, still without their goods. The first ones stand at once, as they were last time. */
export function useFloors() {
  let begun = keptAnswer<FloorRecord[]>(PATH, question(1))?.data.slice(0, FIRST) ?? []
  const list = usePagedList<HomeFloor>(async ({ page }): Promise<LoadedPage<HomeFloor> | undefined> => {
    const answer = await (page === 1 ? readKept : readAtOnce)<FloorRecord[]>(PATH, question(page))
    if (!answer.success) return undefined
    const records = answer.data ?? []
    const goesOn = page > 1 || (begun.length > 0 && isSame(records.slice(0, begun.length), begun))
    begun = []
    const held: HomeFloor[] = goesOn ? list.items.value : []
    const items = newFloors<FloorRecord>(held, records).map(open)
    return { items: page === 1 ? [...held, ...items] : items, hasNext: records.length > 0 && held.length + items.length < (answer.count ?? 0) }
  })
  list.items.value = begun.map(open)
  list.ready.value = begun.length > 0

  return {
    list,
    async refresh() {
      await activity.checkAndUpdateActivity()
      await list.reload()
    },
  }
}
