/*
 * Runs usePayment together with the real attempt and outcome code, with requests, dialogs and
 * navigation mocked and a fake phone object as the bridge. A test taps by calling checkPay, comes
 * back from the other app by returnToApp, and then looks at what was launched, asked and opened.
 * The variables isHere and resume are shared with the mocks: the first decides whether the store
 * is still the same, the second holds the handler for the return. Both are set anew before each
 * test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, ref, type EffectScope } from 'vue'
import { compose } from '../../../../tests/mount'
import type { PayKey } from './payMethods'
import type { InstallmentRow } from './useOutcome'
import type { PayChoice } from './usePayChoice'
import { usePayment } from './usePayment'

/**
 * Six separate mocks, told apart by their place in the list.
 */
const [read, readAtOnce, writeAtOnce, confirm, toast, _go] = vi.hoisted(() => Array.from({ length: 6 }, () => vi.fn()))
vi.mock('@/core/request', () => ({ read, readAtOnce, writeAtOnce }))
vi.mock('@/core/feedback', () => ({ confirm, toast }))
vi.mock('@/shell/navigation', () => ({
  // It resolves to true because useOutcome takes false for a page that failed to load, and would
  // show an alert and try again.
  async _go(...to: unknown[]) {
    _go(...to)
    return true
  },
}))
vi.mock('@/shell/partnerFrame', () => ({ openSafeAreaFrame: vi.fn() }))
vi.mock('@/shell/frameWindow', () => ({ $qivFrame: { open: vi.fn(), close: vi.fn() } }))
vi.mock('@/core/qiv', () => ({ $qiv: { openLoading: vi.fn(), clearLoading: vi.fn() } }))
vi.mock('@/core/session', () => ({
  $auth: { getDivisionId: () => '1001', getToken: () => 'a token' },
  // isHere is read at the time of the call, so a test can change it while a request is under way.
  sameStore: () => () => isHere,
}))

const launchMiniProgram = vi.fn()
const weChat = { isInstalled: vi.fn(), launchMiniProgram }
let isHere: boolean
let resume: (() => void) | undefined
let scope: EffectScope

const row = (sort: number): InstallmentRow => ({
  sort,
  amount: sort * 5,
  isComplete: false,
  loading: false,
  checkTimes: 0,
})
const begin = (rows: InstallmentRow[] = [], method: PayKey = 'wxPay') =>
  compose(
    () =>
      usePayment({
        orderId: '9',
        type: 'order',
        payType: 1,
        payInfo: ref({ amount: 12.5, paySign: 'P1' }),
        checkedPayMethod: ref(method),
        installments: ref(rows),
      } as unknown as PayChoice),
    scope,
  )

/**
 * Without a registered handler nothing is called. The timer then lets the promise chain of
 * question, answer and navigation finish before the test goes on.
 */
async function returnToApp() {
  resume?.()
  await new Promise((done) => setTimeout(done))
}

beforeEach(() => {
  scope = effectScope()
  resume = undefined
  isHere = true
  vi.stubGlobal('phone', {
    appId: 'A1',
    require: () => weChat,
    // The name of the event is ignored; the handler registered last is the one that returnToApp
    // calls.
    onEngineEvent: (_name: string, handler: () => void) => {
      resume = handler
    },
  })
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  weChat.isInstalled.mockResolvedValue(true)
  launchMiniProgram.mockResolvedValue(undefined)
  confirm.mockResolvedValue(true)
  // By default the outcome is paid, and the payment goes through a WeChat mini program, as
  // platform 1 makes isNewPay true.
  readAtOnce.mockResolvedValue({ success: true, data: 2 })
  writeAtOnce.mockResolvedValue({ success: true, data: { enumPaymentPlatform: 1, weChatAppletId: 'gh' } })
})
afterEach(() => {
  scope.stop()
  vi.clearAllMocks()
})

test('impatient taps begin one payment, and the way back leads to its outcome', async () => {
  const { checkPay } = begin()
  // The second and third tap come while the first is still awaiting its request.
  await Promise.all([checkPay(), checkPay(), checkPay()])
  expect(writeAtOnce).toHaveBeenCalledExactlyOnceWith('/usecase/pay/order/get-payment-platform', {
    orderId: '9',
    payType: 1,
    payMethod: 2,
  })
  expect(launchMiniProgram).toHaveBeenCalledExactlyOnceWith({
    username: 'gh',
    type: 'release',
    path: 'pages/pay/index?platformType=2&OrderId=9&Amount=12.5&merchantId=1001&paySign=P1&PayType=1&token=a token&sort=0',
  })
  // The first return removes the resume event before it asks, so the second finds no question.
  await returnToApp()
  await returnToApp()
  expect(confirm).toHaveBeenCalledOnce()
  expect(_go).toHaveBeenCalledExactlyOnceWith(
    'PaySuccess',
    { type: 'order', orderId: '9', payMethod: 'wxPay' },
    null,
    true,
  )
})

test('the way back asks about the latest attempt alone', async () => {
  const rows = [row(1), row(2)]
  const { checkPay } = begin(rows)
  await checkPay(rows[0])
  await checkPay(rows[1])
  // For a part the answer is an object that is merged into its row, not the bare number used for a
  // full payment.
  readAtOnce.mockResolvedValue({ success: true, data: { isComplete: true } })
  await returnToApp()
  // Row 1 has lost its question to row 2. It stays unpaid, so no result page follows either.
  expect([confirm.mock.calls.length, readAtOnce.mock.calls]).toEqual([
    1,
    [['/query/pay/pay-gradation-ledger-status', { orderId: '9', sort: 2 }]],
  ])
  expect(rows.map(({ isComplete }) => isComplete)).toEqual([false, true])
})

test('a payment that never began leaves no question, and neither does a screen that is gone', async () => {
  const { checkPay } = begin()
  // The launch is reached only after the return has been set up, so this failure shows that giveUp
  // takes it back.
  launchMiniProgram.mockRejectedValueOnce(new Error('refused'))
  await checkPay()
  expect(toast).toHaveBeenCalledWith('微信小程序未能打开，请重试')
  await returnToApp()
  // This launch succeeds and leaves a question waiting, which stopping the scope must remove.
  await checkPay()
  scope.stop()
  await returnToApp()
  expect(confirm).not.toHaveBeenCalled()
})

test('without WeChat the user is told, and the payment waits for them', async () => {
  weChat.isInstalled.mockResolvedValue(false)
  await begin().checkPay()
  expect([toast.mock.calls.at(-1)?.[0], launchMiniProgram.mock.calls.length]).toEqual(['当前设备未安装微信客户端', 0])
  // The question is still asked, so a missing WeChat client doesn't count as a payment given up.
  await returnToApp()
  expect(confirm).toHaveBeenCalledOnce()
})

test('who leaves while a payment is being prepared is sent nowhere', async () => {
  // The user leaves between the request and its answer. payOutside then stops before it sets up
  // the return, and giveUp shows no message to someone who is gone.
  writeAtOnce.mockImplementation(async () => {
    isHere = false
    return { success: true, data: { enumPaymentPlatform: 1, weChatAppletId: 'gh' } }
  })
  await begin().checkPay()
  await returnToApp()
  expect([launchMiniProgram, confirm, toast].map(({ mock }) => mock.calls.length)).toEqual([0, 0, 0])
})

test('without a phone it says where to pay', async () => {
  vi.stubGlobal('phone', undefined)
  await begin().checkPay()
  expect(toast).toHaveBeenLastCalledWith('请在手机端打开')
})

test('in a browser the page of a payment opens in the tap, and closes when it gets no address', async () => {
  vi.stubGlobal('phone', undefined)
  // One fake page for each of the two taps below.
  const tabs = [1, 2].map(() => ({ document, location: { replace: vi.fn() }, close: vi.fn() }))
  const open = vi.spyOn(window, 'open')
  for (const tab of tabs) open.mockReturnValueOnce(tab as never)
  confirm.mockResolvedValue(false)
  const { checkPay } = begin([], 'aliPay')

  writeAtOnce.mockImplementation(async (path) => {
    // By the time of the first request the page must be open already; a browser may block one that
    // is opened after an await.
    expect(open).toHaveBeenCalledOnce()
    // Platform 3 with aliPay leads to a web page, so a second request follows for its address.
    return path.endsWith('platform')
      ? { success: true, data: { enumPaymentPlatform: 3 } }
      : { success: true, data: { payParameter: 'https://pay.example/1' } }
  })
  await checkPay()
  // The page got its address and stays open, though end runs after every attempt: openPage has let
  // go of it by then.
  expect([tabs[0].location.replace.mock.calls, tabs[0].close.mock.calls]).toEqual([[['https://pay.example/1']], []])
  expect(confirm).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ message: '是否已完成支付？' }))

  // This replaces the implementation above, whose check for a single opened page would fail on the
  // second tap.
  writeAtOnce.mockResolvedValue({ success: false, msg: '订单已关闭' })
  await checkPay()
  expect([tabs[1].close.mock.calls.length, toast.mock.lastCall?.[0]]).toEqual([1, '订单已关闭'])
})
