/*
 * Runs cart changes against a fake platform that keeps one count and fails on demand. The tests
 * compare what the cards show, what was sent and what the cart really holds. `wait` holds requests
 * back, so that taps or a switch of store can happen while one is under way.
 */
import { cartCountOf, forgetCartEntries, takeListedCounts } from '@/core/cartCounts'
import { $destoryEvt, $subscribeEvt } from '@/core/events'
import { $auth } from '@/core/session'
import { beforeEach, expect, it, vi } from 'vitest'
import { cartPaths, changeCart } from './cartChanges'
import { goods } from './samples'

/** The platform's cart, and what goes wrong on the way to it: one entry for each request. */
const server = vi.hoisted(() => ({
  count: 0,
  faults: [] as ('lost' | 'unanswered' | 'refused' | '')[],
  asked: [] as number[],
  tokens: [] as string[],
  wait: undefined as Promise<void> | undefined,
}))
/**
 * Hoisted, because `vi.mock` factories run before the module's ordinary constants exist.
 */
const toast = vi.hoisted(() => vi.fn())
vi.mock('@/core/feedback', () => ({ toast }))
vi.mock('@/core/request', () => ({
  async writeAs(token: string, _path: string, { countNew }: { countNew: number }) {
    const fault = server.faults.shift()
    server.asked.push(countNew)
    server.tokens.push(token)
    await server.wait
    // Returns before the count is written, unlike an unanswered request, which has already changed
    // the cart.
    if (fault === 'lost') return { success: false, code: 500, msg: '连接失败' }
    if (fault === 'refused') return { success: false, code: 400, msg: '商品已下架' }
    server.count = Math.min(countNew, 50)
    return fault === 'unanswered'
      ? { success: false, code: '', msg: '' }
      : { success: true, data: { code: 0, buyCount: server.count, activityCount: 0 } }
  },
  // Read after a change was lost twice. The id has to be that of the sample goods, or its count
  // would be taken as 0.
  readAs: async () => ({ success: true, data: [{ commodityId: 'g', buyCount: server.count }] }),
}))

const record = goods()
const put = (shown: number) =>
  changeCart({ goods: record, path: cartPaths.quantity, body: { countNew: shown }, shown, from: 'test' })
const shown = () => cartCountOf(record)

beforeEach(async () => {
  $auth.setCustomerId('1')
  $auth.setDivision({ id: '1001', divisionName: '' })
  Object.assign(server, { faults: [], wait: undefined })
  // Each test starts with one in the cart. Faults and wait are reset before this, and the records
  // of it are wiped after.
  await put(1)
  Object.assign(server, { asked: [], tokens: [] })
  toast.mockClear()
})

it('shows a change at once, and sends only the latest of many, after the first', async () => {
  let answer = () => {}
  server.wait = new Promise((resolve) => {
    answer = resolve
  })
  const first = put(2)
  // Lets the first request leave; otherwise the later taps could make it out of date before its
  // turn.
  await Promise.resolve()
  const changes = [first, ...[3, 4, 5].map(put)]
  expect(shown()).toBe(5)
  answer()
  const results = await Promise.all(changes)
  // 3 and 4 are out of date when their turn comes, so only 2 and 5 go out. The first resolves with
  // nothing too, as it is no longer the latest when answered.
  expect([shown(), server.count, server.asked]).toEqual([5, 5, [2, 5]])
  expect(results.map(Boolean)).toEqual([false, false, false, true])
})

it('settles with what the platform says', async () => {
  // The fake holds at most 50, so the 80 shown at first gives way to the answer.
  await put(80)
  expect(shown()).toBe(50)
})

// Sending again does no harm, because a request carries the whole count and not a difference. When
// the cart has to be read, a count equal to the one wanted passes as success, without a toast.
it.each([
  ['a lost request goes again', ['lost'], 3, ''],
  ['so does one whose answer was lost', ['unanswered'], 3, ''],
  ['a refusal leaves what was there', ['refused'], 1, '商品已下架'],
  ['lost twice, the cart itself is read', ['lost', 'lost'], 1, '连接失败'],
  ['… which may know of it', ['unanswered', 'unanswered'], 3, ''],
])('%s', async (_what, faults, expected, told) => {
  server.faults = faults as typeof server.faults
  await put(3)
  expect([shown(), server.count, toast.mock.calls.at(-1)?.[0] ?? '']).toEqual([expected, expected, told])
})

it('what was tapped in one store goes there, also after a switch, and no other store shows it', async () => {
  let answer = () => {}
  server.wait = new Promise((resolve) => {
    answer = resolve
  })
  $auth.setToken('first')
  const first = put(2)
  await Promise.resolve()
  const changes = [first, put(3)]
  $auth.setToken('second')
  $auth.setDivision({ id: '1002', divisionName: '' })
  forgetCartEntries()
  answer()
  // Both requests went out with the first store's token, but their answers come to nothing once
  // another store is open.
  expect(await Promise.all(changes)).toEqual([undefined, undefined])
  expect([server.asked, server.tokens]).toEqual([
    [2, 3],
    ['first', 'first'],
  ])
  expect(shown()).toBe(0)
})

it('doesn’t let a list bring back the count from before a change', async () => {
  // A list asked for before the change is older than it; one asked for afterwards counts.
  const askedAt = Date.now() - 5
  await put(4)
  takeListedCounts([goods({ buyCount: 1 })], askedAt)
  expect(shown()).toBe(4)
  takeListedCounts([goods({ buyCount: 6 })], Date.now() + 5)
  expect(shown()).toBe(6)
})

it('tells the cart badge what is there', async () => {
  const heard: string[] = []
  const id = $subscribeEvt('buycarChanged', ({ type }) => heard.push(type))
  await put(2)
  // `countNew` is there for the fake, which reads it whatever the path.
  await changeCart({ goods: record, path: cartPaths.clear, body: { countNew: 0 }, shown: 0, from: 'test' })
  $destoryEvt(id)
  expect(heard).toEqual(['add', 'subtract'])
})
