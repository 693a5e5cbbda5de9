/*
 * Pins down the rules for choosing exchange goods: which quantity a wanted one becomes, what the
 * choice costs, and the words shown to the buyer. Each case calls plain functions with literal
 * records, so none depends on another.
 */
import { describe, expect, it } from 'vitest'
import type { FreebieGoods } from '@/core/commerce'
import { feesOf, fitCount, invitation, isShort, pickOf, refusalInCart, refusalInChoice, subtotal } from './exchange'

const goods = { activityPurchaseNumber: 3, activityStepNumber: 2, activityMaxNumber: 10, stock: 99 }

// Columns are the wanted count, the current one and the result. The steps are 3, 5, 7 and 9, yet
// 12 gives 10, since the most may be taken off a step. Below the least the direction decides: 2
// coming from 0 rises to 3, 1 coming from 3 falls to 0.
it.each([
  ['the first plus', 2, 0, 3],
  ['the next', 5, 3, 5],
  ['typed between two steps', 8, 5, 7],
  ['typed beyond the most', 12, 3, 10],
  ['typed as the most', 10, 3, 10],
  ['minus from the least', 1, 3, 0],
  ['nothing typed', 0, 5, 0],
])('fits %s', (_, wanted, current, count) =>
  expect(fitCount(wanted, current, goods)).toEqual({ count, isMost: count === 10 }),
)

it('never takes more than there is', () => {
  // With no maximum the stock is the limit, though 6 is not on a step either.
  expect(fitCount(9, 0, { ...goods, activityMaxNumber: null, stock: 6 })).toEqual({ count: 6, isMost: true })
  expect(fitCount(9, 0, { ...goods, activityMaxNumber: null, stock: 0 })).toEqual({ count: 0, isMost: false })
})

it('adds up what is chosen, to the cent', () => {
  const picks = [
    pickOf({ id: '1', chooseCount: 2, freebiePrice: 3.35 }),
    pickOf({ id: '2', chooseCount: 1, freebiePrice: 0.99 }),
  ]
  // 2 × 3.35 + 0.99 = 7.69. Fees are numbers, subtotals are text.
  expect([feesOf(picks), feesOf([]), subtotal(3.35, 2), subtotal(3.35, 0)]).toEqual([7.69, 0, '6.7', '0.00'])
})

describe('in words', () => {
  // `order` counts from zero, so 1 reads as the second step; for 9 the numeral is left out. A full
  // loop drops the step altogether, and a compulsory exchange turns "0-3" into "3".
  it.each([
    [{ order: 1, isLoopFull: false, isMustTradeIn: false }, '已达到“优惠阶梯二”,请从12种换购品中选择0-3种'],
    [{ order: 1, isLoopFull: true, isMustTradeIn: true }, '请从12种换购品中选择3种'],
    [{ order: 9, isLoopFull: false, isMustTradeIn: true }, '已达到“优惠阶梯”,请从12种换购品中选择3种'],
  ])('%o', (ladder, text) => expect(invitation({ ...ladder, totalGoods: 12, pickLimitNumber: 3 })).toBe(text))

  // 5 less 3 leaves 2, fewer than the 3 promised; 5 less 2 leaves just enough; a total of 2 is
  // short from the start.
  it('tells when there is less to choose from than promised', () =>
    expect([
      isShort(3, { totalGoods: 5, pickLimitNumber: 3 }),
      isShort(2, { totalGoods: 5, pickLimitNumber: 3 }),
      isShort(0, { totalGoods: 2, pickLimitNumber: 3 }),
    ]).toEqual([true, false, true]))

  const sound = {
    isPutaway: true,
    isSoldOut: false,
    isControl: false,
    isOutBusinessScope: false,
    isPurchaseRequired: false,
    stock: 5,
  } as FreebieGoods
  // Where two reasons hold, one is told: off the shelf goes before sold out, `isControl` before
  // business scope. `notPurchaseAvailableBuy` lifts the refusal in the choice but not in the cart.
  it.each<[Partial<FreebieGoods> & { count?: number }, string, string]>([
    [{}, '', ''],
    [{ isPutaway: false, isSoldOut: true }, '因换购品下架不能享受此换购品', '因换购品下架不能享受此换购品'],
    [{ isSoldOut: true, stock: 0, count: 1 }, '库存不足，无法换购', '库存不足'],
    [{ isControl: true, isOutBusinessScope: true }, '因专销不能享受此换购品', '因专销不能享受此换购品'],
    [{ isPurchaseRequired: true }, '因未申购备案不能享受此换购品', '因未申购备案不能享受此换购品'],
    [{ isPurchaseRequired: true, notPurchaseAvailableBuy: true }, '', '因未申购备案不能享受此换购品'],
  ])('says why a goods can’t be taken: %o', (more, inChoice, inCart) => {
    const one = { ...sound, ...more }
    expect([refusalInChoice(one), refusalInCart(one)]).toEqual([inChoice, inCart])
  })
})
