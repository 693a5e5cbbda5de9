/*
 * Checks the badge, the row and the package text of ordered goods. All cases start from one
 * complete line and change just the fields they are about, so a differing result comes from those.
 * `toMatchObject` compares only the named fields of a row; the rest may change unnoticed.
 */
import type { OrderLine } from '@/core/orders'
import { expect, test } from 'vitest'
import { orderBadge } from './orderBadge'
import { floorNumber, orderRow, sealTxt, type OrderRowFlags } from './orderRow'

/**
 * Three boxes of a drug at 12.5 without any activity; most expected figures below follow from
 * these.
 */
const line = (more: Partial<OrderLine> = {}) =>
  ({
    commodityName: '感冒灵颗粒',
    specifications: '10g*9袋',
    unit: '盒',
    manufacturer: '百川康业',
    expiryDate: '2028-01-01',
    buyCount: 3,
    actualPrice: 12.5,
    payablePrice: 13,
    originalPrice: 15,
    retailPrice: 25,
    isDrug: true,
    activityType: null,
    activityTypeName: '',
    activityMarketingType: 0,
    ...more,
  }) as OrderLine
/**
 * Defaults to the store's own order, which is what brings the margin into the foot.
 */
const row = (more: Partial<OrderLine> = {}, flags: OrderRowFlags = {}, hasDorv = false) =>
  orderRow(line(more), { buyerType: 1, ...flags }, hasDorv)

// The columns are the case, the changed fields, the caller's name for the place, and the expected
// text. The second case shows that a gift's own badge wins over that name.
test.each<[string, Partial<OrderLine>, string, string | undefined]>([
  ['a gift of the whole order', { isGift: true, activityType: 3, activityMethod: 2 }, '', '订单赠品'],
  ['a gift of a goods', { isGift: true, activityType: 3, activityMethod: 1 }, '奖品', '赠品'],
  ['an exchange goods', { isGift: true, activityType: 7 }, '', '换购品'],
  ['a prize', {}, '奖品', '奖品'],
  ['a discount in tenths', { activityType: 1, activityMarketingType: 1, discountType: 2, discount: 9 }, '', '9折特价'],
  ['a first purchase', { activityType: 2, activityMarketingType: 2 }, '', '未购满减'],
  ['a first purchase in a seckill', { activityType: 5, activityMarketingType: 2 }, '', undefined],
  ['a package', { isGift: true, isSetMeal: true, activityType: 3 }, '', undefined],
])('%s is marked', (_, product, tagName, text) => expect(orderBadge(product, tagName)?.text).toBe(text))

// Rounding would give 12.3457, so this tells cutting from rounding. Zero stays 0, while a missing
// value reads 0.00.
test('prices are cut to four decimals', () =>
  expect([12.345678, 12.3, 0, undefined].map(floorNumber)).toEqual(['12.3456', '12.3', '0', '0.00']))

test('a line says what was paid, and what it cost before', () => {
  // The margin is (25 - 12.5) / 25 = 50%, the subtotal 3 × 12.5 = 37.5.
  expect(row()).toMatchObject({
    paid: '12.5',
    struck: '',
    right: 'x 3',
    foot: ['最低零售价25 | 毛利率50%', '小计：¥37.5'],
  })
  expect(row({ activityType: 5 })).toMatchObject({ lead: '秒杀价', paid: '12.5', struck: '15' })
  // Activity 8 strikes the old price only because `isFinish` is set.
  expect(row({ activityType: 8 }, { isFinish: true })).toMatchObject({ paid: '12.5', struck: '15' })
  // Goods that are no drug show no paid price, and a gift moves its subtotal from the foot to the
  // right.
  expect(row({ isDrug: false, goodsType: 2 }, { isGift: true })).toMatchObject({
    lead: '价值',
    paid: '',
    struck: '15',
    quantity: '数量：3',
    right: '小计：¥37.5',
    foot: [],
  })
  // A salesman's row uses the payable price: 3 × 13 = 39.
  expect(row({}, { isSalesman: true, buyerType: 2 })).toMatchObject({ paid: '13', foot: ['最低零售价25', '小计：¥39'] })
  expect(row({}, {}, true)).toMatchObject({
    notes: ['百川康业', '10g*9袋/盒', '效期优于2028-01-01'],
    foot: ['小计：¥37.5'],
  })
})

test('a package says what it holds', () => {
  const meal = [
    line({ buyCount: 6, setMealCount: 2 }),
    line({ commodityName: '维生素C片', buyCount: 2, setMealCount: 2, unit: '瓶' }),
  ]
  // Bought in two packages, 6 boxes and 2 bottles make 3 and 1 in each.
  expect(sealTxt(meal)).toBe('感冒灵颗粒3盒;维生素C片1瓶;')
  expect(row({ setMealId: '1' }, { isGift: true, isSeal: true })).toMatchObject({
    marks: ['套餐'],
    notes: [],
    struck: '15',
    right: 'x 3',
    foot: [],
  })
})
