/*
 * Drives the live button with hand-made touch events on a fake clock, in a viewport of 390 by 844.
 * `drag` plays one whole touch and returns the transform that results, from which the tests read
 * where the button has docked.
 */
import { viewport } from '@/core/viewport'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { element, mount, unmount } from '../../../tests/mount'
import { liveButton, openLive } from '../liveRoom'
import LiveButton from './LiveButton.vue'

// The mock is hoisted above the imports, so it fetches `reactive` itself. Without a reactive
// object the caption wouldn't follow the changes made in the last test.
vi.mock('../liveRoom', async () => {
  const { reactive } = await import('vue')
  return { liveButton: reactive({ isShowLiveBtn: true, IsLiveRoom: false, IsReview: false }), openLive: vi.fn() }
})

const SIZE = 60

/** A finger that rests on the button for a while, or takes it along. */
async function drag(to: [x: number, y: number], time = 100) {
  const send = (kind: string, [clientX, clientY]: [number, number]) =>
    element('.live').dispatchEvent(
      Object.assign(new Event(kind, { cancelable: true }), {
        touches: [{ clientX, clientY }],
        changedTouches: [{ clientX, clientY }],
      }),
    )
  send('touchstart', [0, 0])
  await vi.advanceTimersByTimeAsync(time)
  send('touchmove', to)
  send('touchend', to)
  await nextTick()
  return element('.live').style.transform
}

beforeEach(async () => {
  vi.useFakeTimers()
  Object.assign(viewport, { width: 390, height: 844, left: 0 })
  vi.spyOn(HTMLElement.prototype, 'offsetWidth', 'get').mockReturnValue(SIZE)
  vi.spyOn(HTMLElement.prototype, 'offsetHeight', 'get').mockReturnValue(SIZE)
  await mount(LiveButton)
})
afterEach(() => {
  unmount()
  vi.useRealTimers()
  vi.restoreAllMocks()
})

it("a tap opens the live room, a drag or a long touch doesn't", async () => {
  await drag([1, 1], 300)
  expect(openLive).toHaveBeenCalledOnce()
  // Neither 500 ms at rest nor 50 pixels of travel adds a call to the one from the first tap.
  await drag([1, 1], 500)
  await drag([50, 0])
  expect(openLive).toHaveBeenCalledOnce()
})

// The gap at the side is 10, so the right dock is 390 - 60 - 10 = 320. A y of 900 is held at 844 -
// 60 = 784.
it('docks at the nearer side, and never leaves the page', async () => {
  expect([await drag([100, 200]), await drag([250, 200]), await drag([380, 900])]).toEqual([
    'translate(10px, 200px)',
    'translate(320px, 200px)',
    `translate(320px, ${844 - SIZE}px)`,
  ])
})

it.each([
  [false, false, '返回直播'],
  [true, false, '直播中'],
  [true, true, '回播中'],
])('in the room: %s, a review: %s', async (IsLiveRoom, IsReview, caption) => {
  Object.assign(liveButton, { IsLiveRoom, IsReview })
  await nextTick()
  expect(element('.live').textContent).toBe(caption)
})
