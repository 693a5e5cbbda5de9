/*
 * Checks how useOutcome polls for the result of a payment and which page it opens, on fake timers
 * and with the request and navigation mocked. Each test starts the asking without awaiting it,
 * moves the clock with pass, then compares the number of questions with the pages in opened. The
 * composable runs in an effect scope that is renewed for each test, so stopping it ends loops that
 * a test left running.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, ref, type EffectScope } from 'vue'
import { compose } from '../../../../tests/mount'
import type { PayKey } from './payMethods'
import { useOutcome, type InstallmentRow } from './useOutcome'

/**
 * The vi.mock factories are lifted above the imports, so the mocks they use must be lifted too.
 */
const readAtOnce = vi.hoisted(() => vi.fn())
const _go = vi.hoisted(() => vi.fn(async (..._page: any[]) => true))
const alert = vi.hoisted(() => vi.fn(async () => {}))
vi.mock('@/core/feedback', () => ({ alert }))
vi.mock('@/core/request', () => ({ readAtOnce }))
vi.mock('@/shell/navigation', () => ({ _go }))
vi.mock('@/core/qiv', () => ({ $qiv: { openLoading: vi.fn(), clearLoading: vi.fn() } }))

const UNKNOWN = { success: true, data: 1 }
const row = (sort: number, isComplete = false): InstallmentRow => ({
  sort,
  amount: 5,
  isComplete,
  loading: true,
  checkTimes: 0,
})
let scope: EffectScope
const begin = (method: PayKey = 'aliPay', installments: InstallmentRow[] = []) =>
  compose(
    () => useOutcome({ orderId: '9', type: 'order', checkedPayMethod: ref(method), installments: ref(installments) }),
    scope,
  )

/**
 * PayFail carries no payMethod and is listed by its name alone.
 */
const opened = () => _go.mock.calls.map(([screen, { payMethod }]) => (payMethod ? `${screen} ${payMethod}` : screen))
/**
 * The async form lets promises settle between timers. The loops await an answer and then a pause,
 * so they would stall without it.
 */
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)

beforeEach(() => {
  vi.useFakeTimers()
  scope = effectScope()
  // This also replaces an implementation that an earlier test installed.
  readAtOnce.mockResolvedValue(UNKNOWN)
})
afterEach(() => {
  scope.stop()
  vi.clearAllMocks()
  vi.useRealTimers()
})

test('without an answer it asks eleven times, each a second after the last answer', async () => {
  // Odd questions get an unknown state and even ones a failed request; both count as no answer.
  readAtOnce.mockImplementation(
    () => new Promise((done) => setTimeout(done, 500, readAtOnce.mock.calls.length % 2 ? UNKNOWN : { success: false })),
  )
  void begin().checkFullPayResult('P1')
  await pass(499)
  expect(readAtOnce).toHaveBeenCalledExactlyOnceWith('/query/pay/check-success', { expenseApplicationNo: 'P1' })
  // 499 + 1000 = 1499 ms: the answer came at 500, and the pause lasts until 1500.
  await pass(1000)
  expect(readAtOnce).toHaveBeenCalledTimes(1)
  await pass(1)
  expect(readAtOnce).toHaveBeenCalledTimes(2)
  // Question n goes out at (n - 1) * 1500 ms, the eleventh at 15000. The clock now stands at
  // 15499, just before its answer.
  await pass(9 * 1500 + 499)
  expect([readAtOnce.mock.calls.length, opened()]).toEqual([11, []])
  await pass(60_000)
  expect([readAtOnce.mock.calls.length, opened()]).toEqual([11, ['PaySuccess noResult']])
})

test('a refusal ends the asking at once', async () => {
  readAtOnce.mockResolvedValueOnce(UNKNOWN).mockResolvedValue({ success: true, data: 3 })
  void begin().checkFullPayResult('P1')
  await pass(20_000)
  expect([readAtOnce.mock.calls.length, opened()]).toEqual([2, ['PayFail']])
})

test('of two payments that are asked about, the first outcome counts', async () => {
  readAtOnce.mockImplementation(async (_path, { expenseApplicationNo }) => {
    if (expenseApplicationNo === 'P1') await new Promise((done) => setTimeout(done, 2500))
    // F1 first asks as call 2 and learns nothing; a second later it asks as call 3 and is paid.
    // The refusal of P1 comes at 2500 and finds the asking over.
    return { success: true, data: expenseApplicationNo === 'P1' ? 3 : readAtOnce.mock.calls.length > 2 ? 2 : 1 }
  })
  const { checkFullPayResult } = begin('aliFriend')
  void checkFullPayResult('P1')
  void checkFullPayResult('F1')
  await pass(20_000)
  expect(opened()).toEqual(['PaySuccess aliFriend'])
  expect(readAtOnce).toHaveBeenCalledTimes(3)
})

test('asked again about the same payment, only the later question goes on', async () => {
  const { checkFullPayResult } = begin()
  void checkFullPayResult('P1')
  await pass(5500)
  void checkFullPayResult('P1')
  await pass(60_000)
  // The first loop asks at 0 to 5000 ms, six times. When its pause ends at 6000 its symbol has
  // been replaced, so it stops, while the second has eleven questions of its own.
  expect([readAtOnce.mock.calls.length, opened()]).toEqual([6 + 11, ['PaySuccess noResult']])
})

test('a payment that has no answer leaves the word to one that is still asked about', async () => {
  const { checkFullPayResult } = begin()
  void checkFullPayResult('P1')
  await pass(5500)
  // P1 runs out at 10000 ms, but F1 is still being asked about, so no page opens. F1 asks each
  // second from 5500; 13500 isn't past the limit yet, so 14500 brings the answer.
  const until = Date.now() + 8000
  readAtOnce.mockImplementation(async (_path, { expenseApplicationNo }) =>
    expenseApplicationNo === 'F1' && Date.now() > until ? { success: true, data: 2 } : UNKNOWN,
  )
  void checkFullPayResult('F1')
  await pass(60_000)
  expect(opened()).toEqual(['PaySuccess aliPay'])
})

test('it ends with its screen', async () => {
  void begin().checkFullPayResult('P1')
  await pass(1500)
  // A pause is under way here. It ends at 2000 ms, and the loop then finds its scope gone.
  scope.stop()
  await pass(60_000)
  expect([readAtOnce.mock.calls.length, opened()]).toEqual([2, []])
})

test('a part gets eleven questions in all its life; the last part that is paid ends the payment', async () => {
  const rows = [row(1, true), row(2)]
  const { checkInstallmentsPayResult } = begin('wxPay', rows)
  readAtOnce.mockResolvedValue({ success: true, data: { sort: 2, isComplete: false } })
  void checkInstallmentsPayResult(rows[1])
  await pass(60_000)
  // Ten pauses raise checkTimes to 10; the eleventh unfinished answer frees the row without
  // opening a page.
  expect([readAtOnce.mock.calls.length, rows[1].loading, opened()]).toEqual([11, false, []])
  readAtOnce.mockResolvedValue({ success: true, data: { sort: 2, isComplete: true } })
  // checkTimes is still 10, so this call has a single question left. It is paid, and as row 1 was
  // complete already, the whole payment ends.
  void checkInstallmentsPayResult(rows[1])
  await pass(0)
  expect([readAtOnce.mock.calls.length, rows[1].isComplete, opened()]).toEqual([12, true, ['PaySuccess wxPay']])
})

test("a result whose page can't be loaded is shown on the next try", async () => {
  readAtOnce.mockResolvedValue({ success: true, data: 2 })
  // A false from _go means the page didn't open: the alert is shown, and then the same page is
  // tried again.
  _go.mockResolvedValueOnce(false)
  void begin().checkFullPayResult('P1')
  await pass(0)
  expect([alert.mock.calls.length, opened()]).toEqual([1, ['PaySuccess aliPay', 'PaySuccess aliPay']])
})
