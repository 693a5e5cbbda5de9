/*
 * Tests the way from the cart to the confirm-order page with requests, dialogs, navigation and the
 * phone replaced by mocks, while the refusal texts and the session are the real ones. Each test
 * gets a freshly mounted component that calls useSettlement, changes one answer or one cart field,
 * runs validate and compares toasts, dialogs, requests and navigation. A last table checks
 * logisticsTip on its own. The mocks are shared between tests, so what beforeEach doesn't reset
 * has to be put back by the test that changed it.
 */
import { defineComponent, ref } from 'vue'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import type { SettlementRequest } from '@/core/commerce'
import { $auth } from '@/core/session'
import {
  emptyCart,
  type CartData,
  type CartListOperations,
  type ProductCheck,
  type Validation,
} from '@/remotes/cartList/cartData'
import { mount, unmount } from '../../../../tests/mount'

type Answer = { success: boolean; data?: unknown; code?: number; msg?: string }
/**
 * Vitest moves vi.mock above the imports, so the functions which those factories use must be
 * created in vi.hoisted to exist by then.
 */
const outside = vi.hoisted(() => ({
  write: vi.fn<(path: string, body: any) => Promise<Answer>>(),
  read: vi.fn<() => Promise<Answer>>(),
  go: vi.fn(),
  toast: vi.fn(),
  alert: vi.fn(async (_options: object) => {}),
  confirm: vi.fn(async (_options: object) => true),
  phone: vi.fn<() => unknown>(),
}))
vi.mock('@/core/request', () => ({ write: outside.write, read: outside.read }))
vi.mock('@/core/feedback', () => ({ toast: outside.toast, alert: outside.alert, confirm: outside.confirm }))
vi.mock('@/shell/navigation', () => ({ _go: outside.go }))
// Resolves at once, because submit waits for the page's code together with the platform's answer.
vi.mock('@/shell/registry', () => ({ loadScreen: async () => {} }))
vi.mock('@/shell/launch', () => ({ CheckAPPVersion: vi.fn() }))
vi.mock('@/shell/NativeBridge', () => ({ phone: outside.phone }))
/**
 * Imported after the mocks are declared, so that the modules under test receive them.
 */
const { useSettlement } = await import('./useSettlement')
const { logisticsTip } = await import('./logisticsTip')

const params: SettlementRequest = { commodities: [], setMeals: [], activities: [], orderAmountSum: 120 }
const cart = ref<CartData>(emptyCart())
const reload = vi.fn()
/**
 * A check that passes. Tests spread it and override only the fields of the failure they are about.
 */
const checked: Validation = { validate: true, failureType: '', hasGift: false, notSelectExchange: false, params }
const found: ProductCheck = { validate: true, failureType: '', message: '', commodityList: [], params }
/**
 * Stands for the mounted cart list. These mocks aren't cleared in beforeEach, so a lasting change
 * to one reaches the following tests.
 */
const list = {
  validate: vi.fn(async () => checked),
  verifyProduct: vi.fn(async () => found),
  checkBuyCount: vi.fn(),
  recalculate: vi.fn(),
}
let way: ReturnType<typeof useSettlement>

beforeEach(async () => {
  // mockClear forgets the calls but keeps the implementations, so alert and confirm still resolve.
  Object.values(outside).forEach((one) => one.mockClear())
  // mockReset also drops answers queued with a Once variant that an earlier test didn't use up.
  // The default answer leads straight to the confirm-order page.
  outside.write.mockReset().mockResolvedValue({ success: true, data: { id: '7' } })
  // Without a phone, settle skips the version check and read isn't called.
  outside.phone.mockReturnValue(undefined)
  outside.confirm.mockResolvedValue(true)
  reload.mockClear()
  // Sums finished, two goods ticked and a total of 120: the state in which settling can go
  // through.
  cart.value = { ...emptyCart(), hasCalcFinish: true, checkedNum: 2, totalAmount: 120 }
  await mount(
    defineComponent(() => {
      // Called inside a component's setup, since the composable ties itself to the screen it runs
      // in.
      way = useSettlement({ cart, list: () => list as unknown as CartListOperations, reload })
      return () => null
    }),
  )
})
afterEach(unmount)
const said = () => outside.toast.mock.calls.flat()

it('leads to the confirm-order page once, however often it is tapped', async () => {
  // The second call starts while the first is still running, so one request and one navigation
  // show that it was ignored.
  await Promise.all([way.validate(), way.validate()])
  expect(outside.write).toHaveBeenCalledTimes(1)
  expect(outside.go.mock.calls).toEqual([
    ['NewConfirmOrder', { order: { id: '7' }, cartParam: params, orderAmountSum: 120 }],
  ])
})

it.each([
  ['another tab', () => way.release()],
  ['another store', () => $auth.setCustomerId('other')],
])('opens and asks nothing for a buyer who has left for %s meanwhile', async (_, leave) => {
  // Holds the promise's resolve function once the request is made, so that the test decides when
  // the platform answers.
  let answer = (_answer: Answer) => {}
  outside.write.mockImplementationOnce(
    () =>
      new Promise((done) => {
        answer = done
      }),
  )
  const settling = way.validate()
  // Leaving before the request is out would test an earlier exit of settle, so the test waits for
  // the call first.
  await vi.waitFor(() => expect(outside.write).toHaveBeenCalled())
  leave()
  // An answer that reports short gifts would normally open a question; no confirm call therefore
  // proves that the answer was dropped.
  answer({ success: true, data: { isFreebieCommodityUnderstock: true, freebieCommodities: [] } })
  await settling
  // canSubmit must be true again even for an abandoned run, or the button would stay blocked.
  expect([outside.go.mock.calls, outside.confirm.mock.calls, cart.value.canSubmit]).toEqual([[], [], true])
})

describe('stops, says why, and can be tried again', () => {
  // The second case has nothing ticked either, yet it must speak of loading: a count of 0 means
  // nothing until the cart is there.
  it.each<[string, Partial<CartData>, string]>([
    ['before the sums are there', { hasCalcFinish: false }, '购物车加载中，操作太快，请稍候再试。'],
    [
      'before the cart is there',
      { loading: true, hasCalcFinish: false, checkedNum: 0 },
      '购物车加载中，操作太快，请稍候再试。',
    ],
    ['with nothing ticked', { checkedNum: 0 }, '您还没有选择商品哦'],
  ])('%s', async (_, state, text) => {
    Object.assign(cart.value, state)
    await way.validate()
    expect([said(), outside.write.mock.calls.length, cart.value.canSubmit]).toEqual([[text], 0, true])
  })

  // In the last case the total is too low without lessType being startingPrice, which doesn't stop
  // the buyer: no toast and one navigation.
  it.each<[Validation['failureType'], Validation['lessType'], string | undefined]>([
    ['totalAmountError', undefined, '商品不能低于1分钱'],
    ['noLogisticsConfig', undefined, '该区域未配置物流信息'],
    ['lessThanStartingPrice', 'startingPrice', '总价低于起购价不能下单'],
    ['lessThanStartingPrice', undefined, undefined],
  ])('for %s %s', async (failureType, lessType, text) => {
    list.validate.mockResolvedValueOnce({ ...checked, validate: false, failureType, lessType })
    await way.validate()
    expect([said()[0], outside.go.mock.calls.length]).toEqual([text, text ? 0 : 1])
  })

  // The three answers are a minimum above the app's version, an empty answer and a failed request;
  // all of them block the order before anything is written.
  it.each([[{ success: true, data: { minVersion: '99.0' } }], [{ success: true, data: null }], [{ success: false }]])(
    'in an app too old, or of unknown age: %o',
    async (answer) => {
      // Any truthy value counts as a phone and turns the version check on.
      outside.phone.mockReturnValue({})
      outside.read.mockResolvedValueOnce(answer)
      await way.validate()
      expect([said(), outside.write.mock.calls.length]).toEqual([['您的版本不是最新，请更新！'], 0])
    },
  )

  // The third entry is a function because the result can be read only after validate has run; way
  // is assigned anew for each test.
  it.each<[string, Partial<ProductCheck>, () => unknown]>([
    ['a lost check', { failureType: 'requestFail', message: '连接失败' }, () => said()[0] === '连接失败'],
    [
      'expired documents',
      { failureType: 'firstCamp', message: '已过期' },
      () => way.expired.value?.message === '已过期',
    ],
    ['invalid goods', { failureType: 'invalidCommodity' }, () => reload.mock.calls.length === 1],
  ])('for %s', async (_, problem, isTold) => {
    list.verifyProduct.mockResolvedValueOnce({ ...found, validate: false, ...problem })
    await way.validate()
    expect([isTold(), outside.write.mock.calls.length, cart.value.canSubmit]).toEqual([true, 0, true])
  })

  // The last column says whether the cart is loaded again, which follows needRefresh: true for
  // 80005 and 80055, absent for 80035 and 80060.
  it.each([
    [80005, '部分商品失效', true],
    [80035, '以下商品库存不足，请调整购买数量：\n<b>退热贴</b>', false],
    [80055, '品种数没有\n达到', true],
    [80060, '未加入品种专销组', false],
  ])('when the platform refuses with %i', async (code, text, reloads) => {
    // The same msg goes with every code, but only the text for 80035 includes it.
    outside.write.mockResolvedValueOnce({ success: false, code, msg: '<b>退热贴</b>' })
    await way.validate()
    expect(outside.alert.mock.calls[0][0]).toMatchObject({ message: expect.stringContaining(text) })
    expect([reload.mock.calls.length > 0, cart.value.canSubmit]).toEqual([reloads, true])
  })

  it('in the platform’s own words for any other refusal', async () => {
    // Code 1 has no entry in the refusals, so msg is shown as a toast instead of a dialog.
    outside.write.mockResolvedValueOnce({ success: false, code: 1, msg: '请选择商品' })
    await way.validate()
    expect(said()).toEqual(['请选择商品'])
  })

  it('when the cart no longer holds what was seen, and hands the list what it holds', async () => {
    // The list must receive exactly these lines, since it compares them with what it shows.
    const abnormalInfo = [{ commodityId: '1', activityCount: 0, buyCount: 2 }]
    outside.write.mockResolvedValueOnce({ success: true, data: { isAbnormalInfo: true, abnormalInfo } })
    await way.validate()
    expect(list.checkBuyCount).toHaveBeenCalledWith(abnormalInfo)
  })
})

describe('asks first', () => {
  it.each([
    [
      { hasGift: true, notSelectExchange: false },
      { message: '', warning: expect.stringContaining('药品不能以0元销售'), cancelText: '' },
    ],
    [
      { hasGift: false, notSelectExchange: true },
      { message: '您还有换购品未选择，\n继续结算将会错失换购优惠', cancelText: '取消' },
    ],
    [
      { hasGift: true, notSelectExchange: true },
      { message: expect.stringMatching(/^1\.【满赠活动】.+\n2\.【换购活动】您还有换购品未选择，继续/), align: 'left' },
    ],
  ])('about gifts and exchanges: %o', async (open, question) => {
    // Set for good and not just once, because validate runs twice in this test.
    list.validate.mockResolvedValue({ ...checked, validate: false, failureType: 'giftOrExchange', ...open })
    // Only the first question is declined. The second run meets the default true and goes on to
    // the page.
    outside.confirm.mockResolvedValueOnce(false)
    await way.validate()
    expect(outside.confirm.mock.calls[0][0]).toMatchObject(question)
    expect(outside.write).not.toHaveBeenCalled()
    await way.validate()
    expect(outside.go).toHaveBeenCalledTimes(1)
    // Puts the passing check back, as beforeEach leaves the list's mocks alone.
    list.validate.mockResolvedValue(checked)
  })

  it('about gifts that are short, and settles what is left of them at its own amount', async () => {
    // The first gift is short, 5 against -1, and the second is not, 1 against 1, so the message
    // must name the first one only.
    const short = {
      isFreebieCommodityUnderstock: true,
      exchangeCommodities: [],
      freebieCommodities: [
        { name: '口罩', count: 5, validCount: -1 },
        { name: '帆布袋', count: 1, validCount: 1 },
      ],
      activities: [{ id: 'a' }],
      orderAmountSum: 113.1,
      couponPreferential: 15,
      customerPreferential: 0.2,
      serviceFreebieAmountSum: 0.02,
      payableFreight: 8,
      isFreeShipping: false,
    }
    // Only the first request reports the shortage; the repeated one gets the default answer with
    // id 7.
    outside.write.mockResolvedValueOnce({ success: true, data: short })
    await way.validate()
    expect(outside.confirm.mock.calls[0][0]).toMatchObject({
      message: '【赠品】口罩，应赠5个，当前剩余0个',
      warning: '下单前请仔细确认',
    })
    // 120.28 is 113.1 + 15 + 0.2 - 0.02 - 8. It replaces the 120 of params, and the page must get
    // this amount too and not the cart's total.
    const body = { ...params, activities: short.activities, orderAmountSum: 120.28 }
    expect(outside.write).toHaveBeenLastCalledWith('/query/order/confirm/settlement', body)
    expect(outside.go).toHaveBeenCalledWith('NewConfirmOrder', {
      order: { id: '7' },
      cartParam: body,
      orderAmountSum: 120.28,
    })
  })
})

// Each state is spread last, so it can replace the default prices of 100 and 500: 100 - 62.4 gives
// 37.6 and 500 - 420 gives 80. Trial products that may go free skip the starting price, hence 200
// - 10 = 190 and not 30 - 10.
it.each<[string, Partial<CartData>, string]>([
  ['below the starting price', { totalAmount: 62.4 }, '再买37.6元可发货'],
  ['below free delivery', { totalAmount: 420 }, '再买80元就可以包邮啦～'],
  ['at free delivery', { totalAmount: 500 }, ''],
  ['with nothing ticked', { totalAmount: 62.4, checkedNum: 0 }, ''],
  ['for trial products that are delivered at a charge', { totalAmount: 10, isOnlyTrailProduct: true }, ''],
  [
    'for trial products that may go free',
    {
      totalAmount: 10,
      isOnlyTrailProduct: true,
      logisticsConfig: { startingPrice: 30, freePostagePrice: 200, trialProductFree: true },
    },
    '再买190元就可以包邮啦～',
  ],
  [
    'where nothing is asked',
    { totalAmount: 10, logisticsConfig: { startingPrice: 0, freePostagePrice: 0, trialProductFree: false } },
    '',
  ],
])('tells what more buys %s', (_, state, text) =>
  expect(
    logisticsTip({
      ...emptyCart(),
      checkedNum: 1,
      logisticsConfig: { startingPrice: 100, freePostagePrice: 500, trialProductFree: false },
      ...state,
    }),
  ).toBe(text),
)
