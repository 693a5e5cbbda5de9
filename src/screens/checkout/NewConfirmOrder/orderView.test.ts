/*
 * Checks the functions that derive what the confirm screen shows from a settled order: lists,
 * counts, rebate rules, amounts, badges and coupon texts. They are called directly on fixture
 * records, without mounting anything. Most expectations compare complete results, so the sequence
 * of rows and lines is tested along with their content.
 */
import { expect, test, vi } from 'vitest'
import { amountRows } from './amountRows'
import { lineBadge } from './lineBadge'
import { line, order } from './order.fixture'
import {
  couponText,
  getProductsCount,
  getSealTxt,
  goodsListOf,
  packagesOf,
  plainAmount,
  rebateTip,
  refusesRebate,
  roundedAmount,
} from './orderView'

// `orderView` imports `activity`, but of its functions only `matchedExchange` uses it, and that
// isn't called here; an empty object will do.
vi.mock('@/remotes/activityUtils', () => ({ activity: {} }))

const under = (type: number) => ({ type, description: '', activityMarketingType: 1 })

test('lines are listed by ladder price, counted by goods, and packages kept together', () => {
  const part = (id: string, setMealId: string, own = {}) => line({ id, setMealId, setMealCount: 2, ...own })
  const mixed = order({
    commodities: [line({ id: '1' }), line({ id: '2', priceLadderId: 2 })],
    freebieCommodities: [line({ id: '1' })],
    setMeals: [
      part('5', '900', { name: 'A', count: 4 }),
      part('6', '7'),
      part('5', '900', { name: 'B', count: 2, unit: '瓶' }),
    ],
  })
  expect(goodsListOf(mixed).map(({ id }) => id)).toEqual(['2', '1', '1', '5', '6', '5'])
  expect(getProductsCount(mixed)).toBe(4)
  expect(packagesOf(mixed).map((lines) => lines.map(({ id }) => id))).toEqual([['5', '5'], ['6']])
  expect(getSealTxt(packagesOf(mixed)[0])).toBe('A2盒;B1瓶;')
})

test('rebate money is refused for trial products alone, and for collective sales alone that pay back in cash', () => {
  // Two lines and two activities, as the cash-back rule needs equally many of both.
  const collective = (discountType: number) => ({
    commodities: [line(), line()],
    activities: [1, 2].map((id) => ({ id: String(id), activityType: 8, discountType, freebies: [] })),
  })
  expect(refusesRebate(order({ commodities: [line({ activityInfo: under(9) })] }))).toBe(true)
  expect(refusesRebate(order({ commodities: [line({ activityInfo: under(9) }), line()] }))).toBe(false)
  expect(refusesRebate(order(collective(51)))).toBe(true)
  expect(refusesRebate(order(collective(52)))).toBe(false)
  // `every` is true for an empty list, so without its early return an order with no commodities
  // would count as trial products alone.
  expect(refusesRebate(order({ commodities: [] }))).toBe(false)
})

// A tie of 8 and 8 goes to the activities, type 1. An estimate of 9 beats 8 and brings its own
// scenario, 2. Kind 52 pays back in coupons, so the activities' 3 is announced although 9 was
// estimated.
test.each([
  [{ activityReturnOfMoneysAmount: 8 }, [{ returnOfMoney: 8, obtainingScenarios: 2 }], { type: 1, count: 8 }],
  [
    { activityReturnOfMoneysAmount: 8 },
    [
      { returnOfMoney: 3, obtainingScenarios: 1 },
      { returnOfMoney: 9, obtainingScenarios: 2 },
    ],
    { type: 2, count: 9 },
  ],
  [
    { activityReturnOfMoneysAmount: 3, isJuhuasuan: true, juhuasuanActivityTypeList: [52] },
    [{ returnOfMoney: 9, obtainingScenarios: 2 }],
    { type: 1, count: 3 },
  ],
  [{}, [], { type: 0, count: 0 }],
])('the better of the rebates is announced: %o', (own, estimates, tip) =>
  expect(rebateTip(order(own), estimates)).toEqual(tip),
)

test('amounts are cut, coupons rounded, and neither has a sign or needless zeros', () => {
  expect([12.345, 12.5, -3, undefined].map(plainAmount)).toEqual(['12.34', '12.5', '3', '0'])
  expect([12.345, 12.5].map(roundedAmount)).toEqual(['12.35', '12.5'])
})

// The fixture's total deduction is 0, so the line falls to the last row before the freight, here
// the subtotal itself.
test('an order without deductions shows what is due, one line, and the freight', () => {
  expect(amountRows(order())).toEqual([
    { label: '商品金额', value: '￥10' },
    { label: '应付小计', value: '￥10', isBold: true, isDivided: true },
    { label: '运费', value: '￥8', tip: undefined },
  ])
})

// The same 12.345 appears as 12.34 for the flash sale and as 12.35 for the coupon. Kind 51 in the
// list is enough for the 聚划算 row. The total is shown as given, not added up from the rows above
// it.
test('deductions stand in their order under one line', () => {
  const rows = amountRows(
    order({
      isJuhuasuan: true,
      juhuasuanActivityTypeList: [51, 52],
      couponPreferential: 12.345,
      seckillActivityPreferential: 12.345,
      customerPreferential: 2,
      customerDiscount: 9.8,
      totalPreferential: 26.7,
      isFreeShipping: true,
    }),
  )
  expect(rows.map(({ label, value, tip = '' }) => `${label} ${value} ${tip}`.trim())).toEqual([
    '商品金额 ￥10',
    '应付小计 ￥10',
    '聚划算优惠 活动结束后显示优惠金额',
    '秒杀优惠 - ￥12.34',
    '优惠券 - ￥12.35',
    '客户打折 - ￥2 享9.8折',
    '优惠小计 - ￥26.7',
    '运费 ￥0 包邮',
  ])
  expect(rows.filter(({ isDivided }) => isDivided).map(({ label }) => label)).toEqual(['应付小计'])
})

// The order-wide variants need `activityShape` 2, while the fixture line has 1. The last mark has
// neither a goods type nor an activity and so gets no badge.
test('a line is marked by how it came into the order, else by its activity', () => {
  const marks = [
    { goodsType: 1 },
    { goodsType: 2 },
    { goodsType: 2, activityShape: 2 },
    { goodsType: 1, activityShape: 2 },
    { activityInfo: under(5) },
    { activityInfo: { ...under(1), activityMarketingType: 2 } },
    {},
  ]
  expect(marks.map((own) => lineBadge(line(own))?.text)).toEqual([
    '换购',
    '赠品',
    '订单赠品',
    '订单换购',
    '秒杀',
    '未购特价',
    undefined,
  ])
})

test('coupons say what they take off', () => {
  expect(couponText({ lowestAmount: 200, deductionType: 1, deductionValue: 20 })).toBe('满200元立减20元')
  expect(couponText({ lowestAmount: 100, deductionType: 2, deductionValue: 9.5 })).toBe('满100元立享9.5折')
})
