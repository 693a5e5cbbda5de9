/*
 * Drives `useWorkedOrder` with a platform that answers when the test says so. Each request to
 * recompute the order lands in `sent` together with the function that answers it, so a test can
 * look at the body, reply, and let `turn` pass before it checks the order and the choices.
 * Requests for coupons and rebates fail at once and stay out of `sent`, which makes its indexes
 * count recomputations alone.
 */
import { alert, confirm, toast } from '@/core/feedback'
import type { SettlementResult } from '@/core/orders'
import { writeAtOnce } from '@/core/request'
import { beforeEach, expect, test, vi } from 'vitest'
import { cartParam, line, order } from './order.fixture'
import { withDeduction, withParams } from './stacking'
import { useWorkedOrder } from './useWorkedOrder'

// The buyer agrees to every question unless a test says otherwise.
vi.mock('@/core/feedback', () => ({ toast: vi.fn(), alert: vi.fn(async () => true), confirm: vi.fn(async () => true) }))
vi.mock('@/core/qiv', () => ({ $qiv: { openLoading() {}, clearLoading() {} } }))
vi.mock('@/remotes/activityUtils', () => ({ activity: {} }))
vi.mock('@/core/request', () => ({ readAtOnce: vi.fn(async () => ({ success: false })), writeAtOnce: vi.fn() }))

type Body = Record<string, any>
type Reply = (answer: { success: boolean; data?: SettlementResult; code?: number; msg?: string }) => void
let sent: { body: Body; reply: Reply }[]
const good = (own: Partial<SettlementResult> = {}) => ({ success: true, data: order(own) })
/**
 * A timer fires only after the promise callbacks already queued have run, so one turn carries a
 * reply through to the state or on to the next request.
 */
const turn = () => new Promise((done) => setTimeout(done))

beforeEach(() => {
  vi.clearAllMocks()
  sent = []
  // Only the recomputation is left open until the test replies; the estimate of the rebate uses
  // the same function and must not wait.
  vi.mocked(writeAtOnce).mockImplementation(((path: string, body: Body) =>
    path === '/query/order/confirm'
      ? new Promise((reply) => sent.push({ body, reply }))
      : Promise.resolve({ success: false })) as never)
})

const page = { isOpen: () => true, backToCart: vi.fn(), alert, confirm }
const start = (own: Partial<SettlementResult> = {}) => useWorkedOrder({ order: order(own), cartParam }, page)

test('a plain recomputation names what is chosen and leaves out what is empty', async () => {
  const worked = start({
    coupons: [
      { id: 'A', isSelected: false },
      { id: 'C', isSelected: true },
    ],
  })
  // `note` sends nothing; the address and the delivery show up in the body of the next
  // recomputation.
  worked.note({ receivingCustomerId: '20011', delivery: { id: '9101', logistics: '平台直配', code: 'QIV' } })
  // The fees of the pick come on top of the cart's amount: 10 + 0.3 gives the 10.3 expected below.
  void worked.rework((now) =>
    withParams(
      { ...now, picks: [{ id: '5', count: 3, freebiePrice: 0.1, fees: 0.3 }] },
      { balancePay: { isBalancePay: false } },
    ),
  )
  await turn()
  expect(sent[0].body).toEqual({
    id: '77',
    commodities: cartParam.commodities,
    setMeals: [],
    activities: [],
    orderAmountSum: 10.3,
    logisticsDocmentId: '9101',
    receivingCustomerId: '20011',
    couponId: 'C',
    balancePay: { isBalancePay: false },
    version: expect.any(String),
    clientType: 1,
  })
})

test('changes follow each other: the second builds upon the first, however late that is answered, and paying waits for both', async () => {
  const worked = start()
  void worked.rework((now) => ({ ...now, receivingCustomerId: '2' }))
  void worked.rework((now) => withParams(now, { returnOfMoneyId: 'R' }))
  await turn()
  // The second change has not even been computed yet. It is applied to the choices that the first
  // answer leaves behind, which is why its body carries both the customer and the rebate.
  expect(sent).toHaveLength(1)
  sent[0].reply(good({ orderAmountSum: 20 }))
  await turn()
  expect(worked.order.value.orderAmountSum).toBe(20)
  expect(worked.isWorking.value).toBe(true)
  expect(sent[1].body).toMatchObject({ receivingCustomerId: '2', returnOfMoneyId: 'R' })
  sent[1].reply(good({ orderAmountSum: 15 }))
  await turn()
  expect(worked.order.value.orderAmountSum).toBe(15)
  expect(worked.isWorking.value).toBe(false)
})

test('a refused choice leaves the order, the choices and the next request as they were', async () => {
  const worked = start()
  void worked.rework((now) => withDeduction(now, 'returnOfMoney', 'R', {}), 'returnOfMoney')
  await turn()
  // With a deduction named, the rivals that it pushes out are sent as empty strings, whereas a
  // plain recomputation leaves them out.
  expect(sent[0].body).toMatchObject({ returnOfMoneyId: 'R', couponId: '', watchword: '' })
  sent[0].reply({ success: false, code: 400, msg: '返利金账户已冻结' })
  await turn()
  expect(toast).toHaveBeenCalledWith('返利金账户已冻结')
  expect([worked.choices.value.params.returnOfMoneyId, worked.isWorking.value]).toEqual(['', false])
  void worked.rework()
  await turn()
  // The refused rebate was never taken over, so the next body is built from the old choices.
  expect(sent[1].body).not.toHaveProperty('returnOfMoneyId')
})

const short = {
  isFreebieCommodityUnderstock: true,
  activities: [{ id: '3021', activityType: 3, discountType: 23, freebies: [{ id: '9', count: 1 }] }],
}

test('short gifts are asked for again as far as they are there, without what was pushed out', async () => {
  const worked = start({ coupons: [{ id: 'C', isSelected: true }] })
  void worked.rework((now) => withDeduction(now, 'balance', '', {}), 'balance')
  await turn()
  // The repair adds the deductions back and takes service fee and freight off: 100 + 10 + 5 - 1 -
  // 8 = 106.
  sent[0].reply(
    good({
      ...short,
      orderAmountSum: 100,
      couponPreferential: 10,
      customerPreferential: 5,
      serviceFreebieAmountSum: 1,
      payableFreight: 8,
    }),
  )
  await turn()
  expect(sent[1].body).toMatchObject({
    orderAmountSum: 106,
    activities: short.activities,
    balancePay: { isBalancePay: true },
  })
  // The repair names no deduction, so the coupon that the balance pushed out is missing altogether
  // instead of being sent empty.
  expect(sent[1].body).not.toHaveProperty('couponId')
  sent[1].reply(good({ orderAmountSum: 90 }))
  await turn()
  expect([worked.order.value.orderAmountSum, worked.choices.value.params.balancePay]).toEqual([
    90,
    { isBalancePay: true },
  ])
})

test('a shortage that stays is repaired three times, then the buyer is told and the order stays', async () => {
  const worked = start()
  void worked.rework()
  // Four replies: one for the first request and one for each of the three repairs.
  for (let asked = 0; asked < 4; asked++) {
    await turn()
    sent[asked].reply(good({ ...short, payableFreight: 0 }))
  }
  await turn()
  expect(sent).toHaveLength(4)
  expect(toast).toHaveBeenCalledWith(expect.stringContaining('库存不足'))
  // The short answer was not taken over: the order still carries the flag that it started with.
  expect([worked.order.value.isFreebieCommodityUnderstock, worked.isWorking.value]).toEqual([false, false])
})

// The short goods lead away only because the mocked `confirm` says yes; the test after this one
// covers the no.
test.each([
  [{ success: false, code: 80005 }, true],
  [{ success: false, code: 80040 }, true],
  [{ success: false, code: 80020 }, true],
  [good({ isCommodityUnderstock: true }), true],
  [{ success: false, code: 1 }, false],
])('%o leads back to the cart: %s', async (answer, leaves) => {
  const worked = start()
  void worked.rework()
  await turn()
  sent[0].reply(answer)
  await turn()
  expect(page.backToCart).toHaveBeenCalledTimes(leaves ? 1 : 0)
  expect(worked.isWorking.value).toBe(false)
})

test('short goods leave the page as it is when the buyer stays', async () => {
  vi.mocked(confirm).mockResolvedValueOnce(false)
  void start().rework()
  await turn()
  sent[0].reply(good({ isCommodityUnderstock: true }))
  await turn()
  expect(page.backToCart).not.toHaveBeenCalled()
})

// Without a `watchword` in the answer the app uses words of its own; with one that isn't
// available, the platform's message is shown.
test.each([
  [null, '无此口令'],
  [{ watchword: '秋收', isAvailable: false, errorMessage: '该口令已过期' }, '该口令已过期'],
])('a code that does not help is explained: %o', async (watchword, text) => {
  void start().rework((now) => withDeduction(now, 'watchword', '秋收', {}), 'watchword')
  await turn()
  sent[0].reply(good({ watchword }))
  await turn()
  expect(toast).toHaveBeenCalledWith(text)
})

test('exchange goods are those that the order holds, from the cart or from here, and are counted once', async () => {
  const exchange = (id: string, priceLimit: number) => line({ id, count: 2, priceLimit, activityShape: 2 })
  const pick = (id: string, price: number) => ({ id, count: 2, freebiePrice: price, fees: price * 2 })
  const worked = start({ exchangeCommodities: [exchange('5', 1), line({ id: '4' })] })
  expect(worked.choices.value.picks).toEqual([pick('5', 1)])
  void worked.rework((now) => ({ ...now, picks: [pick('5', 1), pick('6', 1.5)] }))
  await turn()
  // The cart's 10 already holds item 5 for 2, so 8 remain, and both picks add 2 + 3 to make 13.
  // Without the subtraction item 5 would be counted twice.
  expect(sent[0].body.orderAmountSum).toBe(13)
  sent[0].reply(good({ exchangeCommodities: [exchange('6', 1.5)] }))
  await turn()
  // The picks follow the answer and not the request: item 5 is gone because the platform's order
  // no longer holds it.
  expect(worked.choices.value.picks).toEqual([pick('6', 1.5)])
})
