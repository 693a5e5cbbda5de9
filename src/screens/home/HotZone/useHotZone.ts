/*
 * Offers hot goods as one list per class, or as a single list for the season when there is no
 * customer type. Choosing a class creates its list the first time and finds it again later, and
 * the exposed `list` follows the chosen id. All lists share one keyword. A browse task goes
 * straight to the season's list; for classes it is told the sum of their counts instead.
 */
import type { Commodity } from '@/core/commerce'
import { readAtOnce, readGoods } from '@/core/request'
import { tellTaskOfEnd, type BrowseTask } from '@/remotes/goodsList/browseTask'
import { useGoodsList, type GoodsListState } from '@/remotes/goodsList/useGoodsList'
import { computed, ref, shallowReactive, shallowRef } from 'vue'

interface HotClass {
  id: string
  name: string
}
interface HotPage {
  data?: Commodity[]
  /** The page to ask for next. */
  pageIndex: number
  /** Of all pages. */
  count: number
}

const SIZE = 10
const SEASON = ''

/** The hot sellers of a season, or of one type of customer, class by class. Every class keeps its own place. */
export function useHotZone(customerType: number | undefined, task?: BrowseTask) {
  const classes = shallowRef<HotClass[]>([])
  // The season has no classes to wait for and is ready at once.
  const state = ref<'loading' | 'failed' | 'ready'>(customerType ? 'loading' : 'ready')
  const classId = ref(SEASON)
  const keyword = ref('')
  const lists = shallowReactive(new Map<string, GoodsListState>())
  const counts = new Map<string, number>()

  const path = `/query/commodity/hot-commodity/${customerType ? 'customertype' : 'season'}`
  const listOf = (id: string) =>
    useGoodsList(
      async ({ page, offset }) => {
        // Later pages use the page number the server gave with the previous answer, passed on as
        // `offset`.
        const pageIndex = page === 1 ? 1 : offset
        const params = { pageSize: SIZE, pageIndex, commodityName: keyword.value }
        const answer = await readGoods<HotPage>(path, id ? { ...params, classId: id, customerType } : params)
        if (!answer.success || !answer.data) return undefined
        const { data, pageIndex: next, count } = answer.data
        // A search would give a smaller count than the class really has, so it isn't noted.
        if (id && !keyword.value) countClass(id, count)
        // `next` is the page still to come: if that is 3, two pages or 20 goods have been passed,
        // so a count of 21 leaves more and a count of 20 doesn't.
        return { items: data ?? [], offset: next, count, hasNext: (next - 1) * SIZE < count }
      },
      { task: id ? undefined : task, isWhole: () => !keyword.value },
    )

  /** A task can't ask for more goods than all classes have together. */
  function countClass(id: string, count: number) {
    // The first count of a class stands, so the task is told once per full set, not on every page.
    if (counts.has(id)) return
    counts.set(id, count)
    // Holds when the last class has been counted; until every class has been opened, the task
    // hears nothing from here.
    if (counts.size === classes.value.length)
      tellTaskOfEnd(
        task,
        [...counts.values()].reduce((sum, one) => sum + one),
      )
  }

  function choose(id: string) {
    if (!lists.has(id)) lists.set(id, listOf(id))
    classId.value = id
  }

  async function loadClasses() {
    state.value = 'loading'
    const answer = await readAtOnce<HotClass[] | null>('/query/commodity/hot-commodity/class')
    // Set before a class is chosen, because `countClass` compares with the number of classes. A
    // failure or a null answer gives an empty list, and then no class is chosen.
    classes.value = (answer.success && answer.data) || []
    state.value = answer.success ? 'ready' : 'failed'
    if (classes.value.length) choose(classes.value[0].id)
  }

  if (customerType) void loadClasses()
  else choose(SEASON)

  return {
    classes,
    state,
    classId,
    list: computed(() => lists.get(classId.value)),
    choose,
    loadClasses,
    // Reloads the chosen list alone; the others pick up the new words with their next request.
    search(words: string) {
      keyword.value = words
      void lists.get(classId.value)?.reload(true)
    },
  }
}
