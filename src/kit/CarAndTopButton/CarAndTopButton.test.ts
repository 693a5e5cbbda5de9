/*
 * Tests the floating cart and the way back to the top on a fixed screen of 390 by 844, with fake
 * timers for the scroll delay. Counts come from app events or from a mocked server, and touches
 * are simulated. The expected positions follow from that screen size.
 */
import { $omitEvt } from '@/core/events'
import { $store } from '@/core/store'
import { viewport } from '@/core/viewport'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { element, elements, mount, settled, tap, touch, unmount } from '../../../tests/mount'
import CarAndTopButton from './CarAndTopButton.vue'

const read = vi.hoisted(() => vi.fn())
const _goHome = vi.hoisted(() => vi.fn())
vi.mock('@/core/request', () => ({ read }))
vi.mock('@/shell/navigation', () => ({ _goHome }))

/**
 * What the tests call on the mounted component directly, as a parent would.
 */
interface Floating {
  handleScroll(report: number | Event): void
  refCartCount(): Promise<void>
}

beforeEach(() => {
  vi.useFakeTimers()
  Object.assign(viewport, { width: 390, height: 844 })
})
afterEach(() => {
  unmount()
  vi.useRealTimers()
  localStorage.clear()
})

test('counts the goods in the cart, by the event or by the server, whoever reported last', async () => {
  localStorage.clear()
  const floating = await mount<Floating>(CarAndTopButton)
  expect(element('.badge').textContent).toBe('0')
  // The event alone raises the count from 0 to 1, without an answer from the server.
  $omitEvt('buycarChanged', { from: 'test', type: 'add', divisionId: '1', commodityId: '5' })
  await settled()
  expect(element('.badge').textContent).toBe('1')
  for (const [count, text] of [
    [99, '99'],
    [100, '99+'],
  ] as const) {
    // The entries are empty because just their number counts: 99 is still written out, 100 becomes
    // "99+".
    read.mockResolvedValueOnce({ success: true, data: Array.from({ length: count }) })
    await floating.refCartCount()
    await settled()
    expect([$store.cartcount, element('.badge').textContent]).toEqual([count, text])
  }
  // A failed answer must leave the last known count alone.
  read.mockResolvedValueOnce({ success: false })
  await floating.refCartCount()
  expect($store.cartcount).toBe(100)
  await tap('[aria-label=购物车]')
  expect(_goHome).toHaveBeenCalledExactlyOnceWith(3)
})

test('shows the way to the top half a second after the last scroll, below 300 px', async () => {
  const onToTop = vi.fn()
  const floating = await mount<Floating>(CarAndTopButton, { showTop: true, onToTop })
  const away = () => element('.top').classList.contains('away')
  const scrolled = async (report: number | Event, wait: number) => {
    floating.handleScroll(report)
    await vi.advanceTimersByTimeAsync(wait)
    return !away()
  }
  // Exactly 300 is not far enough, however long the wait.
  expect(await scrolled(300, 600)).toBe(false)
  expect(await scrolled(301, 499)).toBe(false)
  // Each scroll starts the wait anew: 499 ms after 301 and 499 ms after 800 are both too short,
  // and one more millisecond completes the half second. A scroll event is accepted as well as a
  // number.
  expect(await scrolled({ target: { scrollTop: 800 } } as never, 499)).toBe(false)
  await vi.advanceTimersByTimeAsync(1)
  expect(away()).toBe(false)
  await tap('.top')
  expect(onToTop).toHaveBeenCalledOnce()
})

// `taken` is the stretch of heights covered by a price. Without the cart the button tries up
// before down at each distance; with it, down only. If nothing within reach is free, it stays at
// 0.
test.each([
  [false, [], 0],
  [false, [80, 110], -36],
  [false, [40, 110], 36],
  [true, [80, 110], 36],
  [false, [-200, 400], 0],
])('the way to the top keeps off prices and controls (with the cart %s, over %j)', async (showCar, taken, shift) => {
  const [from, to] = taken
  document.elementFromPoint = (_x, y) =>
    y > from && y < to ? Object.assign(document.createElement('b'), { className: 'price' }) : null
  const floating = await mount<Floating>(CarAndTopButton, { showTop: true, showCar })
  // The centre lies at 94.5 and the outer probes 15.75 above and below. Over 80 to 110, a shift of
  // -24 still probes 86.25, but -36 probes 42.75, 58.5 and 74.25, which are all free.
  element('.top').getBoundingClientRect = () => new DOMRect(300, 72, 45, 45)
  floating.handleScroll(800)
  await vi.advanceTimersByTimeAsync(500)
  expect(element('.top').style.transform).toBe(`translateY(${shift}px)`)
})

// Left is held between 20 and 324, top between 150 and 744. On the category page the left limits
// lie one screen width further on: 20 + 390 = 410 and 324 + 390 = 714.
test.each([
  [false, -900, -900, '20px', '150px'],
  [false, 900, 900, '324px', '744px'],
  [false, 100, 300, '100px', '300px'],
  [true, 0, 0, '410px', '150px'],
  [true, 2000, 300, '714px', '300px'],
])('stays on its page when dragged (category %s, by %i, %i)', async (isCategory, x, y, left, top) => {
  const onOnDragging = vi.fn()
  await mount(CarAndTopButton, { isCategory, moveId: 'mine', onOnDragging })
  await touch('#mine', 'touchstart')
  await touch('#mine', 'touchmove', x, y)
  await touch('#mine', 'touchend')
  expect([element('#mine').style.left, element('#mine').style.top]).toEqual([left, top])
  // The parent hears once that dragging began and once that it ended.
  expect(onOnDragging.mock.calls).toEqual([[true], [false]])
})

test('gives way to an add-to-cart pop-up and comes back at its first place', async () => {
  await mount(CarAndTopButton)
  await touch('#moveDiv', 'touchstart')
  await touch('#moveDiv', 'touchmove', 100, 300)
  $omitEvt('productPopupIsShow', { from: 'test', show: true })
  await settled()
  expect(elements('#moveDiv')).toHaveLength(0)
  $omitEvt('productPopupIsShow', { from: 'test', show: false })
  await settled()
  // An empty style means the dragged position was dropped, so the button is back where the
  // stylesheet puts it.
  expect(element('#moveDiv').style.left).toBe('')
  await mount(CarAndTopButton, { showCar: false })
  expect(elements('button')).toHaveLength(0)
})
