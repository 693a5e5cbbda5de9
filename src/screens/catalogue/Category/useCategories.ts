/*
 * Loads the tree of categories and keeps the goods in step with the chosen place. Taps, swipes and
 * a new tree set `place`; the category follows from it, and a change of its id or of the sorting
 * reloads the goods. The state of the goods leads back to `place`: a category that turns out empty
 * is left for the next one in the direction last taken. The page must call `load` first, as
 * without a category no goods are asked for.
 */
import { read } from '@/core/request'
import { $store } from '@/core/store'
import { activity } from '@/remotes/activityUtils'
import { goodsPage, useGoodsList } from '@/remotes/goodsList/useGoodsList'
import { computed, ref, shallowRef, watch } from 'vue'
import { categoryAt, listsAt, placeAfter, type CategoryNode, type Direction, type Place } from './categoryTree'

const START: Place = { first: 0, second: 0, third: 0 }
const activitiesReady = () => new Promise<void>((ready) => void activity.checkAndUpdateActivity(ready, ready))

/** The mall's categories, the one that is chosen, and its goods. */
export function useCategories() {
  const tree = shallowRef<CategoryNode[]>([])
  const state = ref<'loading' | 'failed' | 'ready'>('loading')
  // The ref wraps START itself, so a new place is assigned as a whole; writing one field of it
  // would change START too.
  const place = ref(START)
  const lists = computed(() => listsAt(tree.value, place.value))
  const category = computed(() => categoryAt(tree.value, place.value))
  const sort = ref({ SortField: 0, OrderBy: 0 })

  const goods = useGoodsList(({ offset }) =>
    goodsPage('/query/commodity/tabulation/lazy-loading/infos', {
      Offset: offset,
      Size: 10,
      OperationalClassifyId: category.value?.id,
      IsInBusinessScope: true,
      ...sort.value,
      ...($store.authIsControlGroupMan && { CanControl: true, IsMyControl: true, Uncontrolled: true }),
    }),
  )
  const reload = () => (category.value ? goods.reload(true) : undefined)
  // The watch isn't deep: `sort` has to be replaced, as setting a field in it reloads nothing.
  watch([() => category.value?.id, sort], reload)

  let run = 0
  async function load() {
    const own = ++run
    if (state.value === 'failed') state.value = 'loading'
    await activitiesReady()
    const answer = await read<CategoryNode[]>('/query/commodity/operation-classify/by-tree/all', {
      isControl: $store.authIsControlGroupMan,
    })
    // A later call has taken over, so this answer must not overwrite its tree.
    if (own !== run) return
    if (!answer.success) {
      // When a later load fails, the tree that is already there stays usable.
      if (!tree.value.length) state.value = 'failed'
      return
    }
    const former = category.value?.id
    tree.value = answer.data ?? []
    hasSeenGoods = false
    place.value = START
    state.value = 'ready'
    // If the first category is the same as the one chosen before, its id doesn't change and the
    // watch stays silent, so the goods are reloaded here. Otherwise the watch does it, and a call
    // here would ask twice.
    if (category.value?.id === former) void reload()
  }

  // --- on to the next category, or back to the one before ---
  let hasSeenGoods = false
  let lastWay: Direction = 'up'
  /** Empty categories are passed over, once round at the most. */
  let passed = 0

  function walk(direction: Direction, isByHand = true) {
    lastWay = direction
    const next = placeAfter(tree.value, place.value, direction, isByHand, hasSeenGoods)
    if (next === 'refresh') void goods.refresh()
    else if (next) place.value = next
  }

  // An empty category counts as passed and leads on. A tree of four nodes allows three such steps,
  // then the fourth empty one ends the walk. These steps aren't made by hand, so going back stops
  // at an empty first category instead of refreshing it.
  watch(goods.state, (now) => {
    if (now !== 'finished' && now !== 'idle') return
    if (goods.items.value.length) {
      hasSeenGoods = true
      passed = 0
    } else if (now === 'finished' && ++passed < countOf(tree.value)) walk(lastWay, false)
  })

  return {
    tree,
    state,
    place,
    lists,
    category,
    sort,
    goods,
    load,
    walk(direction: Direction) {
      passed = 0
      walk(direction)
    },
    /** What is tapped. Entries below it begin at "全部". */
    choose(change: Partial<Place>) {
      // If the tapped category is empty, the walk goes forward, whatever the last swipe was.
      lastWay = 'up'
      passed = 0
      const { first } = place.value
      // Only `first` outlasts a tap: from {first: 1, second: 2, third: 3}, `{ second: 1 }` gives
      // {1, 1, 0}. Whoever chooses a tab must therefore pass `second` as well.
      place.value = { ...START, first, ...change }
    },
  }
}

const countOf = (nodes: CategoryNode[]): number =>
  nodes.reduce((count, { children }) => count + 1 + countOf(children ?? []), 0)
