/*
 * Checks how the dynamic scroller places rows whose heights are known only once they are drawn.
 * `open` mounts a list whose rows carry their height in `data-height`, and `seenAt` works out
 * where a row appears from its transform and the scroll offset. The tests then change records or
 * scroll, await `frame` so that measuring and drawing can follow, and compare places. `rest` also
 * moves the timers on, because corrections of the scroll offset depend on whether the list is at
 * rest.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { h } from 'vue'
import { scroll, show, standInPage } from '../QivRecycleScroller/testPage'
import QivDynamicScrollerItem from '../QivDynamicScrollerItem/QivDynamicScrollerItem.vue'
import QivDynamicScroller from './QivDynamicScroller.vue'
import type { DynamicScroller } from './types'

interface Goods {
  id: string
  height: number
}

const frame = standInPage()
const resized = vi.fn()
afterEach(() => void resized.mockClear())

const goods = (count: number, height = 180): Goods[] =>
  Array.from({ length: count }, (_, index) => ({ id: `g${index}`, height }))

async function open(items: unknown[], props: Record<string, unknown> = {}) {
  const page = show<DynamicScroller>(
    QivDynamicScroller,
    { items, minItemSize: 160, ...props },
    {
      // Plain values have neither `height` nor `id`, so they are drawn 50 high and show themselves
      // as text.
      default: ({ item, index, active }) =>
        h(QivDynamicScrollerItem, { item, index, active, emitResize: true, onResize: resized }, () =>
          h('p', { 'data-height': item.height ?? 50 }, item.id ?? item),
        ),
    },
  )
  await frame()
  return page
}

/** Where a row is seen, from the upper edge of the list. */
function seenAt(root: HTMLElement, id: string) {
  // Hidden rows are passed over, as they may still hold the text of a record that is no longer
  // shown there.
  const row = [...root.querySelectorAll<HTMLElement>('.row')].find(
    (one) => one.textContent === id && one.style.visibility !== 'hidden',
  )
  // A row at `translateY(300px)` in a list scrolled by 100 is seen at 200; a row that isn't drawn
  // gives `undefined`.
  return row && Number(/translateY\((.+?)px/.exec(row.style.transform)![1]) - root.scrollTop
}
const rest = async () => {
  vi.advanceTimersByTime(200)
  await frame()
}

test('places rows by their drawn heights, in whole pixels', async () => {
  const items = goods(100)
  items[1].height = 120.6
  const { root, exposed } = await open(items)
  // 120.6 is floored to 120, so the rows after the first start at 180, 180 + 120 = 300 and 300 +
  // 180 = 480. The last row was never drawn and has size 0.
  expect([seenAt(root, 'g1'), seenAt(root, 'g2'), seenAt(root, 'g3')]).toEqual([180, 300, 480])
  expect([exposed.getItemSize(items[1]), exposed.getItemSize(items[99])]).toEqual([120, 0])
  expect(resized).toHaveBeenCalledWith('g1')
  const measured = resized.mock.calls.length
  await frame()
  // Another frame without a new size must not report the rows again, or measuring could feed
  // itself endlessly.
  expect(resized).toHaveBeenCalledTimes(measured)
})

test('what is looked at stays where it is when rows above grow, come and go', async () => {
  const items = goods(1000)
  const { root, props } = await open(items)
  scroll(root, 20_000)
  await frame()
  await frame()
  await rest()
  // The first drawn row whose upper edge is at or below that of the list; -1 rules out rows that
  // aren't drawn.
  const id = [...Array(1000).keys()].map((index) => `g${index}`).find((one) => (seenAt(root, one) ?? -1) >= 0)!
  const place = seenAt(root, id)

  // Five rows come above, then those and the first 50 go, then the 50 return while the drawn rows
  // above the watched one grow to 260. Undrawn rows keep their height, since `undefined < 0` is
  // false.
  for (const change of [
    () => (props.items = [...goods(5).map((one) => ({ ...one, id: `new ${one.id}` })), ...items]),
    () => (props.items = items.slice(50)),
    () => (props.items = items.map((one) => ({ ...one, height: seenAt(root, one.id)! < 0 ? 260 : one.height }))),
  ]) {
    // At rest the scroll offset follows at once.
    change()
    await frame()
    await frame()
    expect(seenAt(root, id)).toBe(place)
    await rest()
    expect(seenAt(root, id)).toBe(place)
  }

  // While a finger or a fling has the list, the scroll offset is theirs.
  root.dispatchEvent(new Event('touchstart'))
  const top = root.scrollTop
  props.items = [...goods(3).map((one) => ({ ...one, id: `newer ${one.id}` })), ...(props.items as Goods[])]
  await frame()
  // The offset is untouched and the row is still seen at the same place, so its transform can't
  // have moved either; the three new rows enter the offset only after the touch has ended and the
  // list has rested.
  expect([root.scrollTop, seenAt(root, id)]).toEqual([top, place])
  root.dispatchEvent(new Event('touchend'))
  await rest()
  expect(root.scrollTop).toBeGreaterThan(top)
  expect(seenAt(root, id)).toBe(place)
})

test('goes to the very end although its rows were not measured before', async () => {
  const { root, exposed } = await open(goods(1000))
  exposed.scrollToBottom()
  // Rows newly drawn near the end turn out higher than the assumed 160, which moves the end
  // further down; several rounds let the list catch up.
  for (let count = 0; count < 10; count++) {
    await frame()
    // Clamps the offset as a browser would for a list 600 high.
    root.scrollTop = Math.min(root.scrollTop, root.scrollHeight - 600)
    root.dispatchEvent(new Event('scroll'))
  }
  expect(seenAt(root, 'g999')).toBe(600 - 180)
})

test('plain values go by their places, so they may repeat', async () => {
  const { root, exposed } = await open(['a', 'b', 'a'])
  expect([...root.querySelectorAll('.row')].map((row) => row.textContent)).toEqual(['a', 'b', 'a'])
  // The value 'a' occurs twice, so the index is needed to tell which row is meant.
  expect(exposed.getItemSize('a', 2)).toBe(50)
})

test('says which key a record lacks', async () => {
  const { exposed } = await open(goods(3))
  expect(() => exposed.getItemSize({ name: 'without' })).toThrow(
    "keyField 'id' not found in your item. You should set a valid keyField prop on your Scroller",
  )
})
