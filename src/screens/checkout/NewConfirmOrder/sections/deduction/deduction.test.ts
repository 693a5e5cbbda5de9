/*
 * Checks which ways of paying less a buyer may choose and how each is worded. Accounts and
 * balances are built by hand and passed to the pure functions of deduction.ts. Every option list
 * is expected to start with the choice of using nothing, so the cases look at the second entry.
 */
import type { RebateAccount } from '@/core/orders'
import { expect, it } from 'vitest'
import { balanceOptions, exclusion, rebateOptions } from './deduction'

/**
 * By default an order rebate with 20 to take off and no uses granted, which is still open because
 * uses aren't counted for that type.
 */
const account = (own: Partial<RebateAccount>): RebateAccount => ({
  returnOfMoneyId: '1',
  accountType: 3,
  amount: 20,
  deductionNumber: 0,
  usedDeductionNumber: 0,
  items: [],
  ...own,
})

// Types 1 and 2 are limited by uses: 3 granted and 2 used leaves one, while 3 of 3, 4 of 3 or an
// unknown number closes the option.
it.each<[what: string, own: Partial<RebateAccount>, isOff: boolean]>([
  ['an order rebate is not counted', {}, false],
  ['nothing to take off', { amount: 0 }, true],
  ['uses left', { accountType: 1, deductionNumber: 3, usedDeductionNumber: 2 }, false],
  ['all uses used', { accountType: 1, deductionNumber: 3, usedDeductionNumber: 3 }, true],
  ['more used than granted', { accountType: 2, deductionNumber: 3, usedDeductionNumber: 4 }, true],
  ['uses unknown', { accountType: 2, deductionNumber: undefined }, true],
])('%s', (_, own, isOff) => {
  // An option that is off for want of money or uses carries no `refusal`; that text is kept for
  // orders that take no rebate at all.
  const [nothing, option] = rebateOptions([account(own)], false)
  expect([!!nothing.isOff, option.isOff, option.refusal]).toEqual([false, isOff, undefined])
})

it('an order that takes no rebate money says so, and still lets the buyer use none', () => {
  expect(rebateOptions([account({})], true)).toMatchObject([
    { label: '不使用' },
    { isOff: true, refusal: '当前订单不能使用返利金' },
  ])
})

it('rules are told for the combinations that there are', () => {
  const rule = (deductionType: number, deductionPercentage: number, singleHighestDeduction: number) => ({
    deductionType,
    deductionPercentage,
    singleHighestDeduction,
  })
  // The rule of type 7 has no text and vanishes without leaving an empty line. A limit of 0 reads
  // as unlimited, and 3.999 is cut to 3.99, not rounded up to 4.
  const [, order, insurance] = rebateOptions(
    [
      account({ amount: 3.999, items: [rule(1, 0, 50), rule(2, 50, 0), rule(7, 1, 1)] }),
      account({ accountType: 2, items: [rule(0, 20, 15)] }),
    ],
    false,
  )
  expect(order).toMatchObject({
    price: '-¥3.99',
    rules: [
      '抵扣平台商品时:每次下单最高可抵扣比例不限，每次下单最高可抵扣金额50元',
      '抵扣平台副品时:每次下单最高可抵扣比例50%，每次下单最高可抵扣金额不限',
    ],
  })
  expect(insurance.rules).toEqual(['下单可抵扣，20%,单次最高可抵扣15元, '])
})

it("a balance of which this order may use nothing can't be chosen", () => {
  // The total of 300 has no say; only the two parts for this order count, and 0.1 and 0.2 must
  // show as 0.3 without floating point residue.
  const balance = { totalAmount: 300, isBalancePay: false, rechargeAmount: 0.1, returnAmount: 0.2 }
  expect(balanceOptions(balance)[1]).toMatchObject({ price: '- ¥0.3', isOff: false })
  expect(balanceOptions({ ...balance, rechargeAmount: 0, returnAmount: 0 })[1].isOff).toBe(true)
})

it.each([
  [false, false, '不可与优惠券/返利金同时使用'],
  [true, false, '不可与返利金同时使用'],
  [true, true, ''],
])('coupons %s, rebates %s: %s', (coupons, rebates, hint) => {
  expect(
    exclusion([
      { name: '优惠券', rule: '', isAllowed: coupons },
      { name: '返利金', rule: '', isAllowed: rebates },
    ]),
  ).toBe(hint)
})
