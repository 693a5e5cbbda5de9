import type { Commodity } from '@/core/commerce'
import { read, readGoods } from '@/core/request'
import { usePagedList } from '@/core/usePagedList'
import { tellTaskOfEnd, type BrowseTask } from '@/remotes/goodsList/browseTask'
import { reactive, ref } from 'vue'

/** A brand or a maker of the topic, with its first goods once they have been looked at. */
export interface TopicGroup {
  id: string
  /** The brand's or the maker's own id, which its goods come under. */
  itemId: string
  itemName: string
  itemImage: string
  isOk: boolean
  commodities: Commodity[]
}

const AT_ONCE = 6
export const SHOWN = 3

/** The groups of a special topic come in one answer, their goods as the buyer gets near them. */
export function useTopicGroups(specialType: 2 | 3, goodsPath: string, task?: BrowseTask) {
  const keyword = ref('')
  const underway = new Set<TopicGroup>()

  const list = usePagedList<TopicGroup>(async () => {
    const answer = await read<TopicGroup[] | null>('/query/commodity/specialtopicitems/items-group-list', {
      KeyWord: keyword.value,
      SpecialType: String(specialType),
    })
    if (!answer.success) return undefined
    const groups = (answer.data ?? []).map((group) => reactive({ ...group, isOk: false, commodities: [] }))
    if (!groups.length && !keyword.value) tellTaskOfEnd(task, 0)
    void loadGoods(groups.slice(0, AT_ONCE))
    return { items: groups, hasNext: false }
  })

  async function loadGoods(groups: TopicGroup[]) {
    const wanted = groups.filter((group) => !group.isOk && !underway.has(group))
    if (!wanted.length) return
    wanted.forEach((group) => underway.add(group))
    const answer = await readGoods<{ id: string; commoditys?: Commodity[] }[] | null>(goodsPath, {
      ids: wanted.map(({ id }) => id),
      isInBusinessScope: false,
    })
    wanted.forEach((group) => underway.delete(group))
    if (!answer.success) return
    const goods = new Map((answer.data ?? []).map(({ id, commoditys }) => [String(id), commoditys ?? []]))
    for (const group of wanted)
      Object.assign(group, { isOk: true, commodities: (goods.get(String(group.itemId)) ?? []).slice(0, SHOWN) })
    const all = list.items.value
    if (!keyword.value && all.every(({ isOk }) => isOk))
      tellTaskOfEnd(
        task,
        all.reduce((count, { commodities }) => count + commodities.length, 0),
      )
  }

  return {
    list,
    loadGoods,
    search(words: string) {
      keyword.value = words
      void list.reload(true)
    },
  }
}
