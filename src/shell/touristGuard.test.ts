/*
 * Checks which names are closed to a tourist in each mode, what ends the tourist mode, and how the
 * offer leads to the store form. The store is real, and `confirm` agrees unless a test says
 * otherwise.
 */
import { confirm } from '@/core/feedback'
import { $store } from '@/core/store'
import { beforeEach, expect, it, vi } from 'vitest'
import { checkTouristAction, isTouristBlocked, whenUnlocking } from './touristGuard'

vi.mock('@/core/feedback', () => ({ toast: vi.fn(), confirm: vi.fn(async () => true) }))

beforeEach(() => {
  vi.clearAllMocks()
  $store._toggleTouristMode(true)
})

// A tab is closed by being listed, a route by not being listed, and `outside` whatever the name:
// hence `ProductDetails` is closed as a route but open as a tab.
it.each<[string | undefined, 'tab' | 'route' | 'outside', boolean]>([
  ['ProductDetails', 'route', true],
  ['SearchPage', 'route', false],
  ['Home', 'route', false],
  ['MyCart', 'tab', true],
  ['ProductDetails', 'tab', false],
  [undefined, 'outside', true],
  ['Home', 'outside', true],
])('%s as %s is closed to tourists: %j', (name, mode, blocked) => {
  expect(isTouristBlocked(name, mode)).toBe(blocked)
  expect(confirm).toHaveBeenCalledTimes(blocked ? 1 : 0)
  $store._toggleTouristMode(false)
  expect(isTouristBlocked(name, mode)).toBe(false)
})

it.each(['Login', 'DorvLogin', 'Tzulogin', 'Pyxlogin'])('%s ends the look around', (name) => {
  expect([isTouristBlocked(name, 'route'), $store.istouristmode]).toEqual([false, false])
})

it("shows the way in: the store's data", async () => {
  const open = vi.fn()
  whenUnlocking(open)
  expect(checkTouristAction()).toBe(false)
  // The guard returns before the question is answered, so the form opens later.
  await vi.waitFor(() => expect(open).toHaveBeenCalledOnce())
  vi.mocked(confirm).mockResolvedValueOnce(false)
  expect(checkTouristAction()).toBe(false)
  await Promise.resolve()
  expect(open).toHaveBeenCalledOnce()
})
