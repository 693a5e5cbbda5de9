/*
 * Exercises the recycling scroller in a simulated page: which rows it draws, which events it
 * emits, and when it refuses to draw. `open` mounts a list and records its events in order; `of`
 * picks the first value of the events of one name. After a change of offset or records the tests
 * await `frame`, since the list redraws and reports then and not at once. The last test follows
 * touch events from a row up to the body to see which drags are let through.
 */
import { expect, test, vi } from 'vitest'
import QivRecycleScroller from './QivRecycleScroller.vue'
import { scroll, show, standInPage } from './testPage'
import type { RecycleScroller } from './types'

const frame = standInPage()
const numbers = (count: number) => Array.from({ length: count }, (_, index) => index)

async function open(props: Record<string, unknown>) {
  const events: [string, ...unknown[]][] = []
  const names = [
    'GetVisibleItemIndex',
    'Scroll-end',
    'Update',
    'Scroll-top-change',
    'Reach-bottom',
    'Scroll-start',
    'On-touch-end',
  ]
  // Vue calls the prop `on` plus the capitalised event name, hence the capitals in `names`; the
  // events are kept in lower case.
  const listeners = Object.fromEntries(
    names.map((name) => [`on${name}`, (...values: unknown[]) => events.push([name.toLowerCase(), ...values])]),
  )
  const page = show<RecycleScroller>(
    QivRecycleScroller,
    { ...props, ...listeners },
    { default: ({ item }) => `row ${item}` },
  )
  await frame()
  return {
    ...page,
    of: (name: string) => events.filter(([event]) => event === name).map(([, value]) => value),
    clear: () => events.splice(0),
  }
}

const rows = (root: HTMLElement) =>
  [...root.querySelectorAll<HTMLElement>('.row')]
    .filter((row) => row.style.visibility !== 'hidden')
    .map((row) => row.textContent)

test("tells what is in the page, how far it's scrolled, and when the last row comes", async () => {
  const { root, of, clear, exposed } = await open({ items: numbers(100), itemSize: 50, emitUpdate: true })
  expect(rows(root)).toHaveLength(16)
  // `end` is exclusive: 16 rows from 0 to 15 are in the page.
  expect(of('getvisibleitemindex').at(-1)).toEqual({ start: 0, end: 16 })
  expect(of('scroll-end')).toHaveLength(0)

  clear()
  scroll(root, 40)
  await frame()
  // 40 px is less than one row of 50, so the rows in the page stay the same and no update is told.
  expect(of('update')).toEqual([])
  expect(of('reach-bottom')).toEqual([false])

  exposed.scrollToItem(90)
  // Row 90 starts at 90 × 50 = 4500.
  expect(root.scrollTop).toBe(4500)
  // 100 rows of 50 make 5000; less the 600 of the visible part, 4400 is the lowest offset there
  // is.
  scroll(root, 4400)
  await frame()
  await frame()
  expect(of('update').at(-1)).toBe(4400)
  // The second frame at the same offset must not tell the end again.
  expect(of('scroll-end')).toHaveLength(1)
  expect(of('reach-bottom').at(-1)).toBe(true)
  // Told when the list leaves the top or returns to it, not at each scroll: two scrolls downwards
  // give a single `true`.
  expect(of('scroll-top-change')).toEqual([true])

  scroll(root, 0)
  await frame()
  expect(of('scroll-top-change')).toEqual([true, false])
  expect(rows(root)).toContain('row 0')
})

test('an emptied list shows nothing, and can be filled again', async () => {
  const { root, props, of } = await open({ items: numbers(100), itemSize: 50 })
  props.items = []
  await frame()
  expect(rows(root)).toEqual([])
  expect(of('getvisibleitemindex').at(-1)).toEqual({ start: 0, end: 0 })
  props.items = numbers(3)
  await frame()
  expect(rows(root)).toEqual(['row 0', 'row 1', 'row 2'])
  // Three rows don't fill the list, so its end is in the page at once and must be told without
  // scrolling.
  expect(of('scroll-end')).not.toHaveLength(0)
})

test('takes the size of each record, and follows a record that is changed in place', async () => {
  const { reactive } = await import('vue')
  // Record 0 has size 0 and falls back to `minItemSize`, so the third row starts at 30 + 100 =
  // 130; once record 1 is 300 high, it starts at 330.
  const items = reactive(numbers(50).map((id) => ({ id, size: id ? 100 : 0 })))
  const { root } = await open({ items, minItemSize: 30 })
  const place = (index: number) => root.querySelectorAll<HTMLElement>('.row')[index].style.transform
  expect(place(2)).toContain('130px')
  items[1].size = 300
  await frame()
  expect(place(2)).toContain('330px')
})

test('refuses to draw a list that nothing limits, and a record without a key', async () => {
  const error = vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.spyOn(console, 'log').mockImplementation(() => {})
  const { app, root, props, exposed } = await open({ items: numbers(2000), itemSize: 50 })
  const before = rows(root)
  // A visible part of 100,000 px would hold all 2000 rows of 50, as happens when no style limits
  // the list's height.
  vi.spyOn(HTMLElement.prototype, 'clientHeight', 'get').mockReturnValue(100_000)
  expect(() => exposed.updateVisibleItems()).toThrow('Rendered items limit reached')
  // The refusal comes before the rows are touched, so the earlier ones remain.
  expect(rows(root)).toEqual(before)
  vi.spyOn(HTMLElement.prototype, 'clientHeight', 'get').mockReturnValue(600)
  // The error arises while Vue handles the new records, not in a call of the test, so it has to be
  // caught through the app's handler.
  app.config.errorHandler = (problem) => error((problem as Error).message)
  props.items = [{ id: 1 }, { name: 'without' }]
  await frame()
  expect(error).toHaveBeenCalledWith("Key is undefined on item (keyField is 'id')")
})

test('lets only a drag from rest at the top through to a pull-to-refresh', async () => {
  const { root, of } = await open({ items: numbers(100), itemSize: 50 })
  const outside = vi.fn()
  document.body.addEventListener('touchmove', outside)
  // The events start at a row and bubble, so the listener on the body hears a move only if the
  // list lets it pass.
  const touch = (type: string) => root.querySelector('.row')!.dispatchEvent(new Event(type, { bubbles: true }))
  const drag = () => {
    touch('touchstart')
    touch('touchmove')
    touch('touchend')
  }

  drag()
  expect([outside.mock.calls.length, of('scroll-start').length]).toEqual([1, 1])
  scroll(root, 300)
  await frame()
  drag()
  scroll(root, 0)
  await frame()
  // The fling has come back to the top, but the drag before it ended below.
  drag()
  // Neither drag got through: one began at 300, and the next, though at the top, followed a drag
  // that had ended below.
  expect([outside.mock.calls.length, of('scroll-start').length]).toEqual([1, 1])
  drag()
  // The previous drag ended at the top, so this one passes. The end of a touch is told for all
  // four drags, held back or not.
  expect([outside.mock.calls.length, of('scroll-start').length, of('on-touch-end').length]).toEqual([2, 2, 4])
  // The body outlives this test, so the listener would go on counting in others.
  document.body.removeEventListener('touchmove', outside)
})
