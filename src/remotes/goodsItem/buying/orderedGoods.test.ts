/*
 * Plays orders against a mocked server that holds one cart count, and checks the shown count and
 * the quantities sent while an order is under way and after its outcome. order() prepares an
 * order, each call of its result starts an attempt, and calling what that returns ends the
 * attempt. Changes made by put in between have to wait for that end.
 */
import { cartCountOf, setCartEntry } from '@/core/cartCounts'
import { $destoryEvt, $subscribeEvt } from '@/core/events'
import { $auth } from '@/core/session'
import { beforeEach, expect, it, vi } from 'vitest'
import { cartPaths, changeCart } from './cartChanges'
import { orderedGoods, type Outcome } from './orderedGoods'
import { goods } from './samples'

/**
 * Hoisted, because the factory of vi.mock is moved above the imports and needs it there. `asked`
 * keeps the quantity of each write in order.
 */
const server = vi.hoisted(() => ({ count: 30, asked: [] as number[] }))
vi.mock('@/core/request', () => ({
  async writeAs(_token: string, _path: string, { countNew = 0 }: { countNew?: number }) {
    server.asked.push(countNew)
    server.count = countNew
    return { success: true, data: { code: 0, buyCount: countNew, activityCount: 0 } }
  },
  readAs: async () => ({ success: true, data: [{ commodityId: 'g', buyCount: server.count }] }),
  read: async () => ({ success: true, data: [] }),
}))

const put = (shown: number) =>
  changeCart({ goods: goods(), path: cartPaths.quantity, body: { countNew: shown }, shown, from: 'test' })
const shown = () => cartCountOf({ id: 'g' })
/**
 * A timer fires after the pending promise steps, so the queues have moved on by then.
 */
const turn = () => new Promise((done) => setTimeout(done))

/** An attempt to order 30 pieces, and the word on what has become of it. */
function order() {
  // Called once for all attempts, so they share what is held and whether the order was made.
  const during = orderedGoods([{ id: 'g', count: 30 }])
  return () => {
    let answer = (_outcome: Outcome) => {}
    const done = during(
      () =>
        new Promise<Outcome>((resolve) => {
          // Set only once the goods are taken out. A turn has to pass before the attempt is ended,
          // or the empty function is called and `done` stays open.
          answer = resolve
        }),
      (outcome) => outcome,
    )
    return async (outcome: Outcome) => {
      if (outcome === 'ordered') server.count -= 30
      answer(outcome)
      await done
      await turn()
    }
  }
}

beforeEach(() => {
  $auth.setCustomerId('1')
  $auth.setDivision({ id: '1001', divisionName: '' })
  setCartEntry('g', { count: 30 })
  Object.assign(server, { count: 30, asked: [] })
})

it.each<[outcome: Outcome, isMade: boolean, cart: number]>([
  ['ordered', true, 3],
  ['refused', false, 33],
  ['unknown', true, 3],
  ['unknown', false, 33],
])('what is added while an order is on its way stays: %s, made: %s', async (outcome, isMade, cart) => {
  const end = order()()
  await turn()
  expect(shown()).toBe(0)
  // Not awaited, since these changes wait for the order that is ended further down.
  for (const count of [1, 2, 3]) void put(count)
  await turn()
  expect([shown(), server.asked]).toEqual([3, []])
  // A count of 0 is below the 30 from before, which tells that the order was made; an unchanged 30
  // tells that it wasn't.
  if (outcome === 'unknown' && isMade) server.count = 0
  await end(outcome)
  // One request carries all three changes: 3 when the order was made, 30 + 3 = 33 when it wasn't.
  await vi.waitFor(() => expect(server.asked).toEqual([cart]))
  expect([shown(), server.count]).toEqual([cart, cart])
  await put(cart + 1)
  expect(shown()).toBe(cart + 1)
})

it('an order whose answer was lost is asked for again, and its goods leave the cart once', async () => {
  const attempt = order()
  const first = attempt()
  await turn()
  // The lost order is found in the cart, so the second attempt takes nothing out and the 3 added
  // since remain.
  server.count = 0
  await first('unknown')
  setCartEntry('g', { count: 3 })
  const second = attempt()
  await turn()
  await second('ordered')
  expect(shown()).toBe(3)
})

it('the same goods in another store stay as they are', async () => {
  const end = order()()
  await turn()
  // The order belongs to store 1001, so settling it must not touch the 12 shown for 1002.
  $auth.setDivision({ id: '1002', divisionName: '' })
  setCartEntry('g', { count: 12 })
  await end('ordered')
  expect(shown()).toBe(12)
})

it('a package leaves the badge with its order, and comes back when that isn’t made', async () => {
  const heard: string[] = []
  const id = $subscribeEvt('buycarChanged', ({ type }) => heard.push(type))
  setCartEntry('6001', { count: 2 })
  await orderedGoods([{ id: '6001', count: 2 }])(
    async () => expect(cartCountOf({ id: '6001' })).toBe(0),
    () => 'refused',
  )
  $destoryEvt(id)
  expect([heard, cartCountOf({ id: '6001' })]).toEqual([['subtract', 'add'], 2])
})
