/*
 * Checks which rows a virtual list draws and when it asks for more, with layout and time both
 * faked: the view is 400 high, a drawn row 80 or what `drawnHeight` says. `open` mounts the list
 * in a parent that redraws when `allList` is replaced, while `scroll` and `pass` move the list and
 * the clock. Both wait for the redraw, so that the rows can be read right after.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp, h, nextTick, shallowReactive, type App } from 'vue'
import QivVirtuallyList from './QivVirtuallyList.vue'

const VIEW = 400
let app: App
let drawnHeight = 80
const lazyload = vi.fn()

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(HTMLElement.prototype, 'clientHeight', 'get').mockReturnValue(VIEW)
  vi.spyOn(HTMLElement.prototype, 'getBoundingClientRect').mockImplementation(() => new DOMRect(0, 0, 390, drawnHeight))
})
afterEach(() => {
  app.unmount()
  document.body.innerHTML = ''
  lazyload.mockClear()
  drawnHeight = 80
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const numbers = (count: number) => Array.from({ length: count }, (_, index) => index)
const settled = async () => {
  for (let turn = 0; turn < 4; turn++) await nextTick()
}

async function open(count: number) {
  const props = shallowReactive<{ allList: number[] }>({ allList: numbers(count) })
  app = createApp({
    render: () =>
      h(QivVirtuallyList, { ...props, onLazyload: lazyload }, { default: ({ row }: { row: number }) => `row ${row}` }),
  })
  app.mount(document.body.appendChild(document.createElement('div')))
  await settled()
  const root = document.querySelector<HTMLElement>('.virtually-list')!
  return {
    props,
    root,
    rows: () => [...root.querySelectorAll('.rows > div')].map((row) => Number(row.id)),
    async scroll(top: number) {
      root.scrollTop = top
      root.dispatchEvent(new Event('scroll'))
      await settled()
    },
  }
}
const pass = async (time: number) => {
  vi.advanceTimersByTime(time)
  await settled()
}

test('draws what is in view, and asks for more once when the user scrolls close to the end', async () => {
  const { root, rows, scroll } = await open(100)
  expect(rows()).toEqual([0, 1, 2, 3, 4])
  expect(root.style.getPropertyValue('--container-height')).toBe('8000px')
  await scroll(4000)
  // 4000 / 80 = 50, and one row is kept above it: row 49, moved down by 49 * 80 = 3920.
  expect(rows()[0]).toBe(49)
  expect(root.style.getPropertyValue('--scroll-transform-y')).toBe('3920px')
  await pass(300)
  expect(lazyload).not.toHaveBeenCalled()

  // The end is at 8000 - 400 = 7600. Two scrolls within 300 ms make one request, and the way back
  // up to 7585 makes none.
  await scroll(7590)
  await scroll(7600)
  await pass(300)
  expect(lazyload).toHaveBeenCalledTimes(1)
  await scroll(7585)
  await pass(300)
  expect(lazyload).toHaveBeenCalledTimes(1)
})

test('fills the view row by row when rows are shorter than thought', async () => {
  drawnHeight = 50
  const { root, rows } = await open(100)
  // The five drawn rows count as measured, 250 in all, the other 95 as guessed, 7600.
  expect(root.style.getPropertyValue('--container-height')).toBe(`${5 * 50 + 95 * 80}px`)
  await pass(200)
  expect(rows()).toHaveLength(6)
  for (let turn = 0; turn < 10; turn++) await pass(200)
  // 8 * 50 = 400 fills the view, so the adding stops there although the clock runs on.
  expect(rows()).toHaveLength(8)
})

test('a short list asks for more each time that it comes; an empty one shows that it is', async () => {
  const { root, props, rows } = await open(0)
  expect(root.textContent).not.toContain('row')
  await pass(300)
  expect(lazyload).not.toHaveBeenCalled()
  props.allList = numbers(3)
  await settled()
  expect(rows()).toEqual([0, 1, 2])
  await pass(300)
  // Three rows are 240 high and four are 320, both short of 400, so each arrival asks once.
  props.allList = numbers(4)
  await settled()
  await pass(300)
  expect(lazyload).toHaveBeenCalledTimes(2)
})
