/*
 * Pins down how amounts, margins and coupon names are turned into what is shown, with most weight
 * on empty and unusable input.
 */
import { describe, expect, it } from 'vitest'
import { _getCouponName, _moneyFormat, _showProductProfit } from './priceText'

describe('prices', () => {
  it.each([
    [12.5, '12.50'],
    [0.5, '0.50'],
    [8.165, '8.17'],
    ['3', '3.00'],
    [-3, 0],
    ['x', 0],
    [undefined, 0],
  ])('%j as money is %j', (value, shown) => expect(_moneyFormat(value)).toBe(shown))

  // 20 bought at 15 leaves 5 of 20, hence 25; a zero or missing price gives 0 before any division.
  it('margins', () => {
    expect([
      _showProductProfit(20, 15),
      _showProductProfit(3, 2),
      _showProductProfit(0, 15),
      _showProductProfit(15, undefined),
    ]).toEqual([25, 33, 0, 0])
  })
})

it('coupon names stop at ten', () => {
  const names = (count: number) =>
    Array.from({ length: count }, (_, index) => (index ? { name: `n${index}` } : { goodsName: 'g' }))
  expect(_getCouponName(names(3))).toBe('g、n1、n2')
  // n9 is the tenth name, so a list of exactly ten already gets the suffix.
  expect(_getCouponName(names(10))).toMatch(/n9等$/)
  expect(_getCouponName(names(11))).toMatch(/n9等$/)
})
