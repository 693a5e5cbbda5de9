/*
 * Checks which deductions push each other out, what the buyer is asked beforehand, and which
 * fields the request then carries. Choices are built from an empty base, so each case has just the
 * deductions it names. The first table covers the question, the second the result of applying a
 * deduction to an order that already uses everything.
 */
import { expect, test } from 'vitest'
import { cartParam } from './order.fixture'
import { deductionFields, stackingQuestion, withDeduction, type Choices, type Deduction } from './stacking'
import type { DeductionEntry, OverlayRules } from './types'

/**
 * `balancePay` is null as long as the buyer has never touched the balance, which differs from an
 * explicit false.
 */
const none: Choices = {
  params: { ...cartParam, couponId: '', returnOfMoneyId: '', balancePay: null },
  discountCode: '',
  picks: [],
  receivingCustomerId: '',
}
/**
 * Merges over the empty base and makes new objects, so cases don't influence each other.
 */
const chosen = (params: Partial<Choices['params']>, discountCode = ''): Choices => ({
  ...none,
  params: { ...none.params, ...params },
  discountCode,
})
const [coupon, code, balance, rebate] = [
  chosen({ couponId: 'C' }),
  chosen({}, '早安'),
  chosen({ balancePay: { isBalancePay: true } }),
  chosen({ returnOfMoneyId: 'R' }),
]
const everything = chosen({ couponId: 'C', returnOfMoneyId: 'R', balancePay: { isBalancePay: true } }, '早安')
/**
 * With all three flags set nothing is pushed out; a flag left out counts as forbidden.
 */
const all: OverlayRules = {
  isReturnOfMoneyWithCoupon: true,
  isAccountAmountWithCoupon: true,
  isReturnOfMoneyWithAccountAmount: true,
}

// A row without a last element expects no question. A coupon and a discount code share a group, so
// neither asks about the other, and a flag helps only the pair it is for: coupon with balance
// allowed still asks when a rebate is in force.
test.each<[DeductionEntry, Choices, OverlayRules, string?]>([
  ['coupon', rebate, {}, '优惠券'],
  ['coupon', balance, {}, '优惠券'],
  ['coupon', code, {}],
  ['coupon', balance, { isAccountAmountWithCoupon: true }],
  ['coupon', rebate, { isAccountAmountWithCoupon: true }, '优惠券'],
  ['isUseWatchword', coupon, {}],
  ['isUseWatchword', rebate, {}, '优惠口令'],
  ['returnOfMoney', code, {}, '返利金账户'],
  ['returnOfMoney', balance, { isReturnOfMoneyWithCoupon: true }, '返利金账户'],
  ['returnOfMoney', rebate, {}],
  ['BalancePay', coupon, {}, '充值账户'],
  ['BalancePay', rebate, { isAccountAmountWithCoupon: true }, '充值账户'],
  ['BalancePay', everything, all],
  ['BalancePay', none, {}],
])('%s is asked about only when it pushes something out', (entry, choices, rules, name) => {
  expect(stackingQuestion(entry, choices, rules)).toBe(
    name && `因平台规定${name}不能与其他优惠类型叠加，确定是否使用？`,
  )
})

/**
 * A balance that is pushed out is sent as an explicit false, not as null.
 */
const off = { isBalancePay: false }
// Every row starts from an order with a coupon, a code, a balance and a rebate. Applying rebate S
// where only rebate and balance may combine empties both coupon and code, keeps the balance and
// replaces R by S.
test.each<[Deduction, string, OverlayRules, Record<string, unknown>]>([
  ['coupon', 'D', {}, { couponId: 'D', balancePay: off, returnOfMoneyId: '' }],
  ['coupon', '', all, { couponId: '', balancePay: { isBalancePay: true }, returnOfMoneyId: 'R' }],
  [
    'watchword',
    '秋收',
    { isReturnOfMoneyWithCoupon: true },
    { watchword: '秋收', balancePay: off, returnOfMoneyId: 'R' },
  ],
  ['balance', '', {}, { couponId: '', watchword: '', balancePay: { isBalancePay: true }, returnOfMoneyId: '' }],
  [
    'balance',
    '',
    { isAccountAmountWithCoupon: true },
    { couponId: 'C', watchword: '早安', balancePay: { isBalancePay: true }, returnOfMoneyId: '' },
  ],
  [
    'returnOfMoney',
    'S',
    { isReturnOfMoneyWithAccountAmount: true },
    { couponId: '', watchword: '', balancePay: { isBalancePay: true }, returnOfMoneyId: 'S' },
  ],
])('applying %s "%s" names the others, those that must go as empty', (deduction, value, rules, fields) => {
  // The fields are compared in full, so a coupon request must not name the code, nor a code
  // request the coupon.
  expect(deductionFields(withDeduction(everything, deduction, value, rules), deduction)).toEqual(fields)
})

test('a coupon leaves the code that was typed before, and a balance never chosen is sent as null where it may stay', () => {
  expect(withDeduction(everything, 'coupon', 'D', {}).discountCode).toBe('早安')
  // Nothing is pushed out under these rules, so the null passes through untouched.
  expect(deductionFields(withDeduction(none, 'coupon', 'D', all), 'coupon').balancePay).toBeNull()
})
