import {
  computed,
  nextTick,
  onActivated,
  onBeforeUnmount,
  onMounted,
  readonly,
  shallowRef,
  toRaw,
  watch,
  type EmitFn,
  type ShallowRef,
} from 'vue'
import { findNear, movementOfPlace, type PlacedRow } from './keepPlace'
import { evenRows, SizeIndex, type RowRange } from './rowLayout'
import { measureScroll, scrollBy, scrollTo, type ScrollInfo } from './scrollPort'
import type { RecycleScrollerProps, ScrollerEvents } from './types'
import { useSteadyRows } from './useSteadyRows'
import { ViewPool, type Row } from './viewPool'

const MOST_ROWS = 1000
const SORT_DELAY = 300

type Props<T> = RecycleScrollerProps<T> &
  Required<Pick<RecycleScrollerProps<T>, 'keyField' | 'sizeField' | 'typeField' | 'buffer' | 'prerender'>>
type Element = Readonly<ShallowRef<HTMLElement | null>>

/** Decides which rows are in the page, and where. */
export function useRecycledRows<T>(
  props: Props<T>,
  emit: EmitFn<ScrollerEvents>,
  { root, list, after }: { root: Element; list: Element; after: Element },
) {
  const pool = new ViewPool<T>()
  const ready = shallowRef(false)
  const totalSize = shallowRef<number>()
  const scrollInfo = shallowRef<ScrollInfo>({ start: 0, end: 0, height: 0 })
  /** How far the first row lies from the beginning of what scrolls. */
  let lead = 0
  let lastStart = 0
  let jumped = false
  let sortTimer: ReturnType<typeof setTimeout> | undefined
  let frame = 0
  let frameBringsChanges = false

  const axis = () => ({ horizontal: props.direction === 'horizontal', pageMode: props.pageMode })
  const steady = useSteadyRows((distance) => root.value && scrollBy(root.value, axis(), distance))

  const field = (item: T, name: string) => (item as Record<string, unknown> | undefined)?.[name]

  function keyOf(item: T, index: number) {
    const { keyField, items } = props
    if (typeof keyField === 'function') return keyField(item, index)
    return typeof items[0] === 'object' ? field(item, keyField) : item
  }

  /** A function of its own, as it's called for every row of the list. */
  const sizeOf = computed(() => {
    const { sizeField, minItemSize } = props
    const least = Number(minItemSize) || 0
    const ownSize = typeof sizeField === 'function' ? sizeField : (item: T) => field(item, sizeField)
    return (item: T, index: number) => Number(ownSize(item, index)) || least
  })

  /** Each page of a long list only adds to it: what is known of the rows before stays. */
  let known: { records: readonly T[]; size: unknown; rows: SizeIndex } | undefined

  function indexOf(records: readonly T[]) {
    const size = sizeOf.value
    const isLonger =
      known?.size === size &&
      known.records !== records &&
      known.rows.count <= records.length &&
      known.records.every((record, index) => record === records[index])
    const rows = new SizeIndex(
      records.length,
      (index) => size(records[index], index),
      isLonger ? known!.rows : undefined,
    )
    known = { records, size, rows }
    return rows
  }

  const layout = computed(() => {
    const { items, itemSize, gridItems, itemSecondarySize, sizeField } = props
    // One dependency for the whole list, where a look at every entry of a reactive one makes thousands.
    items.some(() => true)
    if (itemSize) return evenRows(items.length, itemSize, gridItems, itemSecondarySize)
    if (typeof sizeField === 'function') return indexOf(toRaw(items))
    const size = sizeOf.value
    return new SizeIndex(items.length, (index) => size(items[index], index))
  })

  function measure(): ScrollInfo {
    const { start, end, height } = measureScroll(root.value!, axis())
    const lag = steady.lag()
    return { start: start + lag, end: end + lag, height: height === undefined ? undefined : height + lag }
  }

  function rangeInView(skipSmallMoves: boolean) {
    const rows = layout.value
    if (!rows.count) return { start: 0, end: 0 }
    if (!root.value) return { start: 0, end: Math.min(props.prerender, rows.count) }
    const { start, end } = (scrollInfo.value = measure())
    // The first rows must not lie out of reach, nor a gap before them.
    if (Math.min(start, start - steady.lag()) <= lead) steady.settle()

    const way = Math.abs(start - lastStart)
    if (skipSmallMoves && !jumped && way < Math.min(rows.smallest, props.buffer)) return
    lastStart = start
    // After a jump what is seen comes first; the rows around it follow.
    jumped = ready.value && way > end - start + 2 * props.buffer
    if (jumped) updateInNextFrame()
    const margin = jumped ? 0 : props.buffer
    const behind = after.value?.[props.direction === 'horizontal' ? 'scrollWidth' : 'scrollHeight'] ?? 0
    return rows.between(start - margin - lead, end + margin + behind)
  }

  function rowsOf({ start, end }: RowRange) {
    const { items, typeField } = props
    const rows: Row<T>[] = []
    for (let index = start; index < end; index++) {
      if (!layout.value.size(index)) continue
      const item = items[index]
      const key = keyOf(item, index)
      if (key === undefined || key === null) throw new Error(`Key is ${key} on item (keyField is '${props.keyField}')`)
      rows.push({
        item,
        index,
        key,
        type: field(item, typeField),
        position: layout.value.start(index),
        offset: layout.value.across(index),
      })
    }
    return rows
  }

  /** With `changes` in the list or its sizes, whoever loads more at the end is told again that the end is in view. */
  function update(skipSmallMoves: boolean, changes: boolean) {
    const range = rangeInView(skipSmallMoves)
    if (!range) return
    emit('getVisibleItemIndex', range)
    if (range.end - range.start > MOST_ROWS) refuse(root.value)
    if (root.value) totalSize.value = layout.value.total

    const rows = rowsOf(range)
    const last = rows.at(-1)
    const showsEnd = last?.index === layout.value.count - 1 && (changes || !pool.has(last.key))
    pool.show(rows)
    if (showsEnd) emit('scroll-end')
    if (props.emitUpdate) emit('update', scrollInfo.value.start)
    clearTimeout(sortTimer)
    sortTimer = setTimeout(() => pool.sort(), SORT_DELAY)
  }

  /** However often it's asked for, a frame has one update. */
  function updateInNextFrame(changes = false) {
    frameBringsChanges ||= changes
    frame ||= requestAnimationFrame(() => {
      const changed = frameBringsChanges
      frame = 0
      frameBringsChanges = false
      update(!changed, changed)
    })
  }

  function handleScroll() {
    steady.scrolled()
    updateInNextFrame()
  }

  /** The list's frame has another size, or what is before its rows has. */
  function handleResize() {
    // Not displayed: it comes back as it was.
    if (!list.value?.offsetParent) return
    const place = list.value[props.direction === 'horizontal' ? 'offsetLeft' : 'offsetTop']
    const movement = place - lead
    if (movement && measure().start > lead) steady.moved(movement)
    lead = place
    if (ready.value) update(false, false)
  }

  watch(layout, (now, earlier) => {
    if (!ready.value) return
    const items = toRaw(props.items)
    const find = ({ key, index }: PlacedRow) => findNear(items, index, (item, at) => keyOf(item, at) === key)
    const movement = movementOfPlace(earlier, now, measure().start - lead, pool.shown, find)
    if (movement === undefined) steady.forget()
    else steady.moved(movement)
    update(false, true)
    // The height is known once the rows are drawn.
    updateInNextFrame()
  })

  function refreshSizes() {
    const rows = layout.value
    if (!(rows instanceof SizeIndex)) return
    const { shown } = pool
    const changes = shown
      .map((view) => [view.index, sizeOf.value(view.item, view.index)] as const)
      .filter(([index, size]) => rows.size(index) !== size)
    if (!changes.length) return
    steady.moved(rows.resize(changes, measure().start - lead))
    for (const view of shown) view.position = rows.start(view.index)
    totalSize.value = rows.total
    updateInNextFrame(true)
  }

  function scrollToPosition(position: number) {
    const element = root.value
    if (!element) return
    const shifted = steady.lag() !== 0
    steady.forget()
    scrollTo(element, axis(), position)
    // The way to the end may be longer once the rows are drawn in their own places.
    if (shifted) void nextTick(() => scrollTo(element, axis(), position))
  }

  if (props.gridItems && !props.itemSize) console.error('A grid needs an item size: set itemSize beside gridItems')
  if (props.prerender) update(false, true)
  onMounted(() =>
    nextTick(() => {
      if (!root.value) return
      update(false, true)
      ready.value = true
    }),
  )
  // An element that was taken out of the page has lost its scroll offset.
  onActivated(() => nextTick(() => scrollToPosition(lastStart)))
  onBeforeUnmount(() => {
    cancelAnimationFrame(frame)
    clearTimeout(sortTimer)
  })

  return {
    views: pool.views,
    ready: readonly(ready),
    /** The rows' length in the page; those drawn shifted need as much less. */
    length: computed(() => (totalSize.value === undefined ? undefined : totalSize.value - steady.shift.value)),
    shift: steady.shift,
    scrollInfo,
    handleScroll,
    handleResize,
    touched: steady.touched,
    released: steady.released,
    updateVisibleItems: (skipSmallMoves = false) => update(skipSmallMoves, false),
    refreshSizes,
    scrollToPosition,
    scrollToItem: (index: number) => scrollToPosition(layout.value.start(index) + lead),
  }
}

function refuse(root: HTMLElement | null): never {
  setTimeout(() => {
    console.log(
      "It seems the scroller element isn't scrolling, so it tries to render all the items at once.",
      'Scroller:',
      root,
    )
    console.log(
      "Make sure the scroller has a fixed height (or width) and 'overflow-y' (or 'overflow-x') set to 'auto' so it can scroll correctly and only render the items visible in the scroll viewport.",
    )
  })
  throw new Error('Rendered items limit reached')
}
