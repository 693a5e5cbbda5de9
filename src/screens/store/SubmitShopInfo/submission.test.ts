/*
 * Runs the sender against mocked requests: queued write answers stand for the check and then the
 * sending, and read stands for the store lookup. The tests look at the result and at how often the
 * application really went out.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { emptyBasic, emptyChoice, emptyLicences, registerData } from './application'
import { submission } from './submission'

const { read, write } = vi.hoisted(() => ({ read: vi.fn(), write: vi.fn() }))
// The rest of the module stays real, since the sender relies on its isLost to recognise a lost
// answer.
vi.mock('@/core/request', async (original) => ({ ...(await original<object>()), read, write }))

const yes = { success: true, data: true }
const lost = { success: false, code: 500, msg: '连接失败' }
const twin = { success: false, code: 80008, msg: '机构名称' }
const application = registerData(emptyChoice(), { ...emptyBasic(), customerName: '济珩卫生室' }, emptyLicences(), {
  divisionId: '1001',
  phone: '13800000002',
})
const listed = (...stores: [name: string, status: number][]) => ({
  success: true,
  data: { toReviewStoreList: stores.map(([name, status]) => ({ name, status })) },
})
/**
 * Counts sendings only; the check before them goes through the same mock.
 */
const sent = () => write.mock.calls.filter(([path]) => path.includes('supp-customer-info')).length

beforeEach(() => vi.resetAllMocks())

// Name and status must match in the same entry: in the second row each is found, but in different
// stores.
it.each([
  ['is there', listed(['济珩卫生室', 1]), true],
  ['is there under the former refusal alone', listed(['济珩卫生室', 3], ['另一家', 1]), false],
  ["can't be looked up", lost, false],
])('one whose answer was lost and that %s', async (_name, stores, isThere) => {
  write.mockResolvedValueOnce(yes).mockResolvedValueOnce(lost)
  read.mockResolvedValue(stores)
  expect(await submission(vi.fn())(application, () => true)).toBe(isThere)
})

it('is looked up before it is sent once more, so that it is no twin of itself', async () => {
  const sameStore = vi.fn()
  const send = submission(sameStore)
  // From the third write on the answer would be "twin". The second call only looks up, fails and
  // gives false; the third finds the store. So one sending is counted and no twin is reported.
  write.mockResolvedValueOnce(yes).mockResolvedValueOnce(lost).mockResolvedValue(twin)
  read.mockResolvedValue(lost)
  await send(application, () => true)
  expect(await send(application, () => true)).toBe(false)
  read.mockResolvedValue(listed(['济珩卫生室', 1]))
  expect(await send(application, () => true)).toBe(true)
  expect([sent(), sameStore.mock.calls]).toEqual([1, []])
})

it("isn't sent for somebody who has left while it was checked", async () => {
  write.mockResolvedValue(yes)
  expect(await submission(vi.fn())(application, () => false)).toBe(false)
  expect(sent()).toBe(0)
})
