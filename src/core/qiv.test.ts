/*
 * Exercises the shared helpers in two ways: the pure checks run on tables of input and result,
 * while the loading indicator and the cart refresh run against the real event, session and cart
 * modules. The server read alone is mocked, so a cart test first chooses the answers, then awaits
 * the refresh and looks at the shared cart state. That state outlives a test, which is why it is
 * set up anew before each cart test.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { cartCountOf, setCartEntry } from './cartCounts'
import { $clearGoodsCategory, $manualRefreshOrder, $subscribeEvt, proxyOrderInfos } from './events'
import { loadingState } from './loading'
import { $qiv } from './qiv'
import { read } from './request'
import { $auth } from './session'

vi.mock('./request', () => ({ read: vi.fn(async () => ({ success: false })) }))

const { compareVersion, isEqual, ValidatePhone } = $qiv

// The four calls use mode 1 by default, then 2, 0 for either kind, and 3, an unknown mode that
// matches nothing.
it.each([
  ['13800000000', true, false],
  ['11800000000', false, false],
  ['1380000000', false, false],
  ['010-12345678', false, true],
  ['0571-1234567-12', false, true],
  ['12345678', false, true],
])('%s is a mobile number: %j, a landline: %j', (text, mobile, landline) =>
  expect([ValidatePhone(text), ValidatePhone(text, 2), ValidatePhone(text, 0), ValidatePhone(text, 3)]).toEqual([
    mobile,
    landline,
    mobile || landline,
    false,
  ]),
)

it('checks and cleans what people type', () => {
  expect(['abc1234', 'abc12345', 'abc 12345', 'a'.repeat(17)].map($qiv.ValidatePassword)).toEqual([
    false,
    true,
    false,
    false,
  ])
  expect(['0000000', '91330100MA27XXXX12', '91330100ma27xxxx12'].map($qiv.ValidateTaxpayerNo)).toEqual([
    false,
    true,
    false,
  ])
  // The second sample lies outside the 16-bit range, so it matches only because the pattern has
  // the u flag.
  expect(['康泰', '𠮷', '康泰1', ''].map($qiv.validateChinessTxt)).toEqual([true, true, false, false])
  expect($qiv.ValidateTel('（0571）12-3a')).toBe('057112-3')
  expect($qiv.replaceBlankAndSpecial(' a/b\\c|d^?%&:*<>。“"？$：”e ')).toBe('abcde')
})

// Parts compare as numbers, so 43 beats 5 and a missing part counts as 0. An x parses to NaN,
// which is neither greater nor less and so passes as equal.
it.each([
  ['2.7.43', '2.7.5', 1],
  ['2.7', '2.7.0', 0],
  ['2.10', '2.9', 1],
  ['2.7.4', '2.8', -1],
  ['2.x', '2.1', 0],
])('version %s against %s', (a, b, order) => expect(compareVersion(a, b)).toBe(order))

// Each pair is compared in both orders, since a member may be absent on either side.
it.each<[unknown, unknown, boolean]>([
  ['', null, true],
  [0, null, true],
  [[], undefined, true],
  ['a', undefined, false],
  [Number.NaN, Number.NaN, true],
  [[1, 2], [1, 2, 3], false],
  [[1, [2]], [1, [2]], true],
  [{ a: 1, b: '' }, { a: 1 }, true],
  [{ a: 1 }, { a: 1, b: 2 }, false],
  [new Date(5), new Date(5), true],
  [new Date(5), new Date(6), false],
  [[1], { 0: 1 }, false],
])('%j equals %j: %j', (a, b, same) => expect([isEqual(a, b), isEqual(b, a)]).toEqual([same, same]))

it('shows the indicator for 15 s at most, and tells the steppers', () => {
  vi.useFakeTimers()
  const busy = vi.fn()
  $subscribeEvt('changeLoading', ({ isLoading }) => busy(isLoading))
  $qiv.openLoading()
  vi.advanceTimersByTime(14_999)
  expect([loadingState.visible, loadingState.isShowMask]).toEqual([true, false])
  vi.advanceTimersByTime(1)
  expect(loadingState.visible).toBe(false)
  $qiv.clearLoading()
  // The indicator ran out by itself before clearLoading, yet false is announced once: the timeout
  // tells the steppers nothing.
  expect(busy.mock.calls).toEqual([[true], [false]])
  // The cart tests below wait on a real setTimeout and would hang under fake timers.
  vi.useRealTimers()
})

describe("the cart's goods", () => {
  const answers = (goods: unknown, packages: unknown) =>
    vi.mocked(read).mockImplementation(async (path) => (path.endsWith('simpleinfo') ? goods : packages) as never)
  beforeEach(() => {
    vi.spyOn(console, 'warn').mockImplementation(() => {})
    $subscribeEvt('buycarChanged', () => {})
    // The refresh files the goods under the current division id, so this must match the key 9 used
    // below.
    $auth.setDivision({ id: '9', divisionName: '' })
    $clearGoodsCategory()
    // The old entry tells a replaced set from one left alone.
    $manualRefreshOrder({ 9: { old: 1 } }, true)
  })

  it('replace the cart id set, packages included', async () => {
    answers(
      { success: true, data: [{ commodityId: '5', buyCount: 30 }] },
      { success: true, data: [{ setMealInfos: [{ setMealId: 'p1' }] }, { setMealInfos: null }] },
    )
    for (const id of ['5', 'gone']) setCartEntry(id, { count: 30 })
    // Date.now() counts whole milliseconds; the pause makes both entries clearly older than the
    // time at which the refresh asks.
    await new Promise((done) => setTimeout(done, 5))
    await $qiv.updateBuycartTotal()
    expect(Object.keys(proxyOrderInfos()[9])).toEqual(['5', 'p1'])
    expect(['5', 'gone'].map((id) => cartCountOf({ id }))).toEqual([30, 0])
  })

  it("stay as they were when they can't be read, or belong to a store that was left", async () => {
    answers({ success: false }, { success: false })
    await $qiv.updateBuycartTotal()
    answers({ success: true, data: [{ commodityId: '5', buyCount: 30 }] }, { success: false })
    // Not awaited yet: the call has already noted the current store and is waiting for its answer,
    // so the change of customer comes in between. The goods read itself succeeds, which leaves the
    // store check as the reason to discard it.
    const late = $qiv.updateBuycartTotal()
    $auth.setCustomerId('another')
    await late
    expect(proxyOrderInfos()).toEqual({ 9: { old: 1 } })
  })
})
