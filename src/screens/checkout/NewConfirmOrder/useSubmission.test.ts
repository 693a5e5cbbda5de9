/*
 * Checks how useSubmission turns a tap on the pay button into one order, and what the buyer sees
 * for each answer. Requests, feedback, tracking and navigation are mocked; start builds the
 * surrounding state by hand and returns it with the submission, so a test can inspect both.
 * Answers are queued before goPay and used up in order. The navigation stack is real and shared,
 * so it is emptied before each test.
 */
import { alert, confirm, toast } from '@/core/feedback'
import type { SettlementResult, SubmitResult } from '@/core/orders'
import { writeAtOnce } from '@/core/request'
import { trackEvent } from '@/core/tracking'
import { _go, _goHome } from '@/shell/navigation'
import { newEntry, state, visit } from '@/shell/stack/stack'
import { beforeEach, expect, test, vi } from 'vitest'
import { computed, ref } from 'vue'
import { inSetup } from '../../../../tests/mount'
import { cartParam, order } from './order.fixture'
import type { matchedExchange } from './orderView'
import type { Choices } from './stacking'
import { useSubmission } from './useSubmission'

vi.mock('@/core/feedback', () => ({ toast: vi.fn(), alert: vi.fn(async () => true), confirm: vi.fn(async () => true) }))
vi.mock('@/core/request', () => ({ writeAtOnce: vi.fn() }))
/**
 * vi.mock calls are hoisted above the rest of the module, so the list that one of them fills is
 * hoisted as well.
 */
const outcomes = vi.hoisted(() => [] as string[])
vi.mock('@/remotes/goodsItem/buying/orderedGoods', () => ({
  // Runs the attempt and hands its answer on unchanged, while recording how the submission classes
  // it: ordered, refused or unknown.
  orderedGoods: () => async (attempt: () => Promise<unknown>, outcomeOf: (answer: unknown) => string) => {
    const answer = await attempt()
    outcomes.push(outcomeOf(answer))
    return answer
  },
}))
vi.mock('@/core/tracking', () => ({ trackEvent: vi.fn() }))
vi.mock('@/shell/navigation', () => ({ _go: vi.fn(), _goHome: vi.fn() }))
vi.mock('@/remotes/activityUtils', () => ({ activity: {} }))

/**
 * A complete order without any shortage; a test passes only what should differ.
 */
const placed = (own: Partial<SubmitResult> = {}) => ({
  success: true,
  data: {
    id: '9001',
    orderNo: 'DD1',
    orderAmountSum: 18,
    activities: [],
    isCommodityUnderstock: false,
    isExchangeCommodityUnderstock: false,
    isFreebieCommodityUnderstock: false,
    exchangeCommodities: [],
    freebieCommodities: [],
    ...own,
  },
})
/**
 * Each answer serves a single write, so a test that expects two requests has to queue two.
 */
const answers = (...list: unknown[]) =>
  list.forEach((answer) => vi.mocked(writeAtOnce).mockResolvedValueOnce(answer as never))
/**
 * The first argument is the path; only the body after it is kept.
 */
const bodies = () => vi.mocked(writeAtOnce).mock.calls.map(([, body]) => body as Record<string, unknown>)

beforeEach(() => {
  // Also drops queued answers that a test did not use, which would otherwise reach the next one.
  vi.resetAllMocks()
  vi.mocked(_go).mockResolvedValue(true)
  vi.mocked(alert).mockResolvedValue(true)
  outcomes.length = 0
  state.entries = []
  state.historyOrder = []
})
/** Another page comes to the top. */
function cover() {
  // The entry is added and visited, so the checkout page is no longer the one on top.
  state.entries.push(newEntry('MyAddressInfo', {}, {}, '0px', false))
  visit('MyAddressInfo')
}

interface Situation {
  /**
   * Leaving this out means type 1, while passing undefined means that nothing has been chosen;
   * start tells them apart by whether the key is present.
   */
  invoiceType?: number
  isLedger?: boolean
  isUseBalances?: boolean
  /**
   * Here chosen is a number of goods, which start turns into a list of that length.
   */
  exchange?: { preferentialValue: number; isMustTradeIn: boolean; chosen: number }
  choices?: Partial<Choices>
  guaranteedId?: string
  isOpen?: boolean
}

function start(
  own: Partial<SettlementResult> = {},
  {
    isLedger = false,
    isUseBalances = false,
    exchange,
    choices,
    guaranteedId = '',
    isOpen = true,
    ...rest
  }: Situation = {},
) {
  const invoicing = {
    selected_canuse_receipt: ref('invoiceType' in rest ? rest.invoiceType : 1),
    OrderInvoiceCustomerId: ref('20011'),
    showNotification: ref(false),
    showApplyInvoice: vi.fn(),
    loadMissingUnits: vi.fn(),
  }
  // The rework is a bare mock: tests can count its calls, but the order does not change through
  // it.
  const worked = {
    order: ref(order(own)),
    choices: ref({
      params: { ...cartParam, couponId: 'C', returnOfMoneyId: '', balancePay: null },
      discountCode: '',
      picks: [],
      receivingCustomerId: '20011',
      ...choices,
    }),
    returnOfMoneyTxt: ref({ type: 2, count: 0 }),
    isWorking: computed(() => false),
    rework: vi.fn(),
  }
  const others = { applyAgain: vi.fn(), showNotAlone: vi.fn(), backToCart: vi.fn() }
  // Holds just the step and the length of the chosen list; the entries themselves are undefined,
  // hence the cast.
  const matched =
    exchange &&
    ({ step: exchange, chosen: Array.from({ length: exchange.chosen }) } as unknown as ReturnType<
      typeof matchedExchange
    >)
  const submission = inSetup(() =>
    useSubmission(
      {
        worked,
        invoicing,
        guarantee: { guaranteedId: ref(guaranteedId), applyAgain: others.applyAgain },
        exchange: () => matched,
        isUseBalances: () => isUseBalances,
        isLedger: () => isLedger,
        settledLines: [],
        cartParam,
        showNotAlone: others.showNotAlone,
      } as never,
      { isOpen: () => isOpen, backToCart: others.backToCart, alert, confirm },
    ),
  )
  return { ...submission, invoicing, worked, ...others }
}

test('one order, however often the button is tapped', async () => {
  answers(placed())
  const { goPay } = start()
  // All three taps fall before the first answer has arrived.
  await Promise.all([goPay(), goPay(), goPay()])
  // The empty returnOfMoneyId, the null balancePay and the empty discount code must not turn up in
  // the body. toEqual overlooks undefined fields, but not empty strings or null.
  expect(bodies()).toEqual([
    {
      id: '77',
      commodities: cartParam.commodities,
      setMeals: [],
      activities: [],
      orderAmountSum: 18,
      couponId: 'C',
      receivingCustomerId: '20011',
      invoiceCustomerId: '20011',
      invoiceType: 1,
    },
  ])
  expect(trackEvent).toHaveBeenCalledExactlyOnceWith('{"orderNo":"DD1","orderAmount":18}', 'CreateOrder')
  expect(outcomes).toEqual(['ordered'])
  expect(_go).toHaveBeenCalledExactlyOnceWith('SelectPay', { orderId: '9001', type: 'order' }, null, true)
  // The order exists by now, so a further tap must not send another request; the count stays at 1.
  await goPay()
  expect(writeAtOnce).toHaveBeenCalledTimes(1)
})

test('until the payment page stands there, nothing of the order can be changed', async () => {
  answers(placed())
  const { goPay, submitting } = start()
  // The navigation is settled by hand, which lets the test look at the page while the payment page
  // is still on its way.
  let stands = () => {}
  vi.mocked(_go).mockReturnValueOnce(
    new Promise((done) => {
      stands = () => done(true)
    }),
  )
  const paying = goPay()
  await vi.waitFor(() => expect(_go).toHaveBeenCalled())
  // The write has been answered by this point, yet the page must remain locked until the
  // navigation is done.
  expect(submitting.value).toBe(true)
  stands()
  await paying
  expect(submitting.value).toBe(false)
})

test('what only some orders carry: a guarantee, a code', async () => {
  answers(placed())
  await start({}, { guaranteedId: 'G77', choices: { discountCode: '早安' } }).goPay()
  // The discount code travels under the name watchword.
  expect(bodies()[0]).toMatchObject({ guaranteedId: 'G77', watchword: '早安' })
})

test('an order that the balance pays ends on the success page', async () => {
  // The sum left to pay is 0 and the invoice type is 2, yet the 500 limit that stops 499.99 in a
  // later test does not stop this order, as the balance has paid for it.
  const { goPay, payLabel, overlayLay } = start(
    { orderAmountSum: 0, balancePay: { totalAmount: 900, rechargeAmount: 600, returnAmount: 0, isBalancePay: true } },
    { invoiceType: 2 },
  )
  expect(payLabel.value).toBe('立即下单')
  const covered = vi.fn()
  // The overlay is read from within the request, because it is gone again once goPay has finished.
  vi.mocked(writeAtOnce).mockImplementationOnce(async () => {
    covered(overlayLay.value)
    return placed({ orderAmountSum: 0 }) as never
  })
  await goPay()
  expect([covered.mock.calls, overlayLay.value]).toEqual([[[true]], false])
  // The sum of 0 in the answer leads past the payment page.
  expect(_go).toHaveBeenCalledWith('PaySuccess', { orderId: '9001', payMethod: 'zero', type: 'order' }, null, true)
})

// The third value is the expected toast, and a row without one must get through. The limit for
// type 2 is inclusive: 499.99 stops, 500 passes.
test.each<[Partial<SettlementResult>, Situation, string?]>([
  [{ orderAmountSum: 499.99 }, { invoiceType: 2 }, '商品实付金额小于500，请申请普通发票'],
  [{ orderAmountSum: 500 }, { invoiceType: 2 }],
  [{}, { invoiceType: undefined }, '请选择发票类型'],
  [{}, { choices: { receivingCustomerId: '' } }, '收货信息加载失败，请重试'],
])('%o with %o stops with %s', async (own, situation, text) => {
  answers(placed())
  const page = start(own, situation)
  await page.goPay()
  // Without a toast the lookup gives undefined, which equals the missing text of the row.
  expect(vi.mocked(toast).mock.calls[0]?.[0]).toBe(text)
  expect(writeAtOnce).toHaveBeenCalledTimes(text ? 0 : 1)
  expect(page.loading.value).toBe(false)
})

test('no invoice is asked about once, and not in ledger malls', async () => {
  // One answer is for payWithoutInvoice and one for the ledger order; the first tap uses none.
  answers(placed(), placed())
  const page = start({}, { invoiceType: 0 })
  await page.goPay()
  expect([page.invoicing.showNotification.value, vi.mocked(writeAtOnce).mock.calls.length]).toEqual([true, 0])
  await page.payWithoutInvoice()
  expect(page.invoicing.showNotification.value).toBe(false)
  // Type 0 is expressed by leaving the field out, not by sending 0.
  expect(bodies()[0]).not.toHaveProperty('invoiceType')
  await start({}, { invoiceType: 0, isLedger: true }).goPay()
  // The ledger order went out on its first tap, with no notification in between.
  expect(writeAtOnce).toHaveBeenCalledTimes(2)
})

// Only the first row asks: one item is chosen where two are allowed, and the exchange is not
// compulsory. A compulsory exchange, a full choice of two, or no choice with the balance in use
// all go straight through.
test.each([
  [{ preferentialValue: 2, isMustTradeIn: false, chosen: 1 }, false, true],
  [{ preferentialValue: 2, isMustTradeIn: true, chosen: 1 }, false, false],
  [{ preferentialValue: 2, isMustTradeIn: false, chosen: 2 }, false, false],
  [{ preferentialValue: 2, isMustTradeIn: false, chosen: 0 }, true, false],
])('exchange %o, balance used: %s; asked about: %s', async (exchange, isUseBalances, asks) => {
  // The buyer declines, so a row that asks must end without a request.
  vi.mocked(confirm).mockResolvedValue(false)
  answers(placed())
  const page = start({}, { exchange, isUseBalances })
  await page.goPay()
  expect(confirm).toHaveBeenCalledTimes(asks ? 1 : 0)
  expect(writeAtOnce).toHaveBeenCalledTimes(asks ? 0 : 1)
  expect(page.loading.value).toBe(false)
})

test('short gifts are listed, and the rest is submitted under the same confirmation once the buyer agrees', async () => {
  vi.mocked(confirm).mockResolvedValueOnce(true)
  const activities = [{ id: '3021', activityType: 3, discountType: 23, freebies: [{ id: '9', count: 1 }] }]
  // Of 3 due only 1 is there. The second gift in the answer has 3 of 3 and must not appear in the
  // message.
  const gift = { name: '维C', count: 3, validCount: 1 }
  answers(
    placed({
      orderNo: '',
      isFreebieCommodityUnderstock: true,
      freebieCommodities: [gift, { ...gift, validCount: 3 }],
      orderAmountSum: 17.98,
      activities,
    }),
    placed(),
  )
  await start().goPay()
  expect(vi.mocked(confirm).mock.calls[0][0].message).toBe('赠品维C,应送3个,当前剩余1个')
  // The second request keeps id 77 but takes the activities and the sum of 17.98 from the first
  // answer.
  expect(bodies()[1]).toMatchObject({ id: '77', activities, orderAmountSum: 17.98 })
  // The first answer made no order, so only the second one is tracked.
  expect(trackEvent).toHaveBeenCalledTimes(1)
})

test.each([
  [placed({ isCommodityUnderstock: true })],
  [placed({ isExchangeCommodityUnderstock: true, exchangeCommodities: [{ name: '体温计', count: 2, validCount: 0 }] })],
])('a shortage makes no order, and frees the button: %o', async (answer) => {
  // Matters for the row with exchange goods, where the buyer declines to go on without them.
  vi.mocked(confirm).mockResolvedValueOnce(false)
  answers(answer)
  const page = start()
  await page.goPay()
  expect([_go, trackEvent].map((called) => vi.mocked(called as () => void).mock.calls.length)).toEqual([0, 0])
  // A successful response that reports a shortage still counts as refused, not as ordered.
  expect(outcomes).toEqual(['refused'])
  expect(page.loading.value).toBe(false)
})

test('a shortage that names nothing is looked into, and frees the button', async () => {
  // The flag is set but the list of gifts is empty, so there is nothing to put to the buyer. The
  // order is worked out again, and no second request follows.
  answers(placed({ isFreebieCommodityUnderstock: true }))
  const page = start()
  await page.goPay()
  expect([page.worked.rework.mock.calls.length, vi.mocked(writeAtOnce).mock.calls.length, page.loading.value]).toEqual([
    1,
    1,
    false,
  ])
})

// Each row names the mock that must be called once. It is looked up by a function because the page
// does not exist until the test runs.
test.each([
  [10099, (page: ReturnType<typeof start>) => page.invoicing.showApplyInvoice],
  [80045, ({ applyAgain }) => applyAgain],
  [80050, ({ showNotAlone }) => showNotAlone],
  [80010, ({ worked }) => worked.rework],
  [80015, () => _goHome],
  [80005, ({ backToCart }) => backToCart],
  [80020, ({ backToCart }) => backToCart],
  [80040, ({ backToCart }) => backToCart],
  [80056, ({ backToCart }) => backToCart],
  [80060, () => alert],
  [400, () => toast],
] as [number, (page: ReturnType<typeof start>) => unknown][])(
  'refusal %d has its own answer',
  async (code, reaction) => {
    answers({ success: false, code, msg: '不行' })
    const page = start()
    await page.goPay()
    expect(reaction(page)).toHaveBeenCalledTimes(1)
    expect(page.loading.value).toBe(false)
  },
)

test('a message in two parts stands on two lines', async () => {
  answers({ success: false, code: 80055, msg: '换购品种数没有，达到活动要求' })
  await start().goPay()
  // The full-width comma is where the text is split, and it gives way to the line break.
  expect(vi.mocked(alert).mock.calls[0][0].message).toBe('换购品种数没有\n达到活动要求')
})

// Both a 500 and an empty code count as lost: the order may or may not have been made.
test.each([[{ success: false, code: 500, msg: '连接失败' }], [{ success: false, code: '', msg: '' }]])(
  'when the answer is lost the buyer is shown the orders, and a further tap asks for the same one: %o',
  async (lost) => {
    vi.mocked(confirm).mockResolvedValueOnce(true)
    answers(lost, placed())
    const page = start()
    await page.goPay()
    expect(_go).toHaveBeenLastCalledWith('MyOrder', { Index: 0 })
    expect(outcomes).toEqual(['unknown'])
    await page.goPay()
    // The same body, id included, is what makes the second tap a repeat and not a new order.
    expect(bodies()[1]).toEqual(bodies()[0])
    expect(_go).toHaveBeenLastCalledWith('SelectPay', { orderId: '9001', type: 'order' }, null, true)
  },
)

test.each([
  [placed(), '订单已提交，请到“我的订单”查看'],
  [{ success: false, code: 500 }, '网络异常，未收到下单结果，请到“我的订单”查看'],
  [{ success: false, code: 80060, msg: '暂无法下单' }, '暂无法下单'],
  [placed({ isCommodityUnderstock: true }), '库存不足，订单未提交，请重新结算'],
])('who has left the page is told as well: %o', async (answer, text) => {
  answers(answer)
  // Started without waiting, so that the other page comes on top while the request is still
  // running.
  const paying = start({}, { isOpen: false }).goPay()
  cover()
  await paying
  expect(toast).toHaveBeenCalledExactlyOnceWith(text)
  // Neither navigation nor questions may disturb the page that the buyer is on now, not even for a
  // lost answer.
  expect([vi.mocked(_go).mock.calls.length, vi.mocked(confirm).mock.calls.length]).toEqual([0, 0])
})

test('who is on another page by then stays there, and finds no page of an order that is made below it', async () => {
  answers(placed())
  const page = start()
  const paying = page.goPay()
  cover()
  await paying
  // The page is covered but still open, so it is removed from beneath the other one and no payment
  // page is opened.
  expect([vi.mocked(_go).mock.calls, page.backToCart.mock.calls.length]).toEqual([[], 1])
  expect(toast).toHaveBeenCalledExactlyOnceWith('订单已提交，请到“我的订单”查看')
})

test('who goes back while the payment page is fetched is told of the order', async () => {
  answers(placed())
  // False means that the payment page did not come up, although the order has been made.
  vi.mocked(_go).mockResolvedValueOnce(false)
  await start().goPay()
  expect(toast).toHaveBeenCalledExactlyOnceWith('订单已提交，请到“我的订单”查看')
})
