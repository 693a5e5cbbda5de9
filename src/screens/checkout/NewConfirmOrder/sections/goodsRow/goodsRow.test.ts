/*
 * Checks the view that a goods row is drawn from, for plain goods, gifts, exchange goods, package
 * goods and prizes. Each case changes a base line and passes flags for how the goods came into the
 * order. Only the fields that matter to a case are listed, since the match ignores the others, but
 * a listed array must match in full.
 */
import type { RowView } from '@/kit/GoodsRow/rowView'
import { expect, it } from 'vitest'
import { line } from '../../order.fixture'
import { rowView, serviceGiftView, type RowFlags } from './goodsRow'

/**
 * A marketing type of 2 turns an offer into one for goods never bought, which changes both the tag
 * and the badge.
 */
const activity = (type: number, activityMarketingType = 1) => ({ type, description: '满10盒赠', activityMarketingType })
/**
 * The figures in the cases follow from these: 8.5 times 3 is a subtotal of 25.5, and (12 - 8.5) /
 * 12 is a margin of 29 percent.
 */
const goods = (own = {}) => line({ price: 10, priceLimit: 8.5, retailPrice: 12, count: 3, ...own })

// Prices with many decimals are cut to four, so 12.345678 is paid as 12.3456, while the subtotal
// of one piece comes out as 12.35. That price lies above the retail price of 12, hence the margin
// of -3 percent.
it.each<[what: string, own: object, flags: RowFlags, view: Partial<RowView>]>([
  [
    'a special price',
    { activityInfo: activity(1) },
    {},
    {
      paid: '8.5',
      struck: '10',
      right: 'x 3',
      foot: ['最低零售价12 | 毛利率29%', '小计：¥25.5'],
      tags: [{ text: '特价', isStrong: true }],
    },
  ],
  [
    'a full reduction',
    { activityInfo: activity(2) },
    {},
    { paid: '8.5', struck: '', badge: { text: '满减', rule: '满10盒赠' } },
  ],
  [
    'an offer for goods never bought',
    { activityInfo: activity(2, 2) },
    {},
    { tags: [{ text: '未购进品满减', isStrong: true }], badge: { text: '未购满减', rule: '满10盒赠' } },
  ],
  ['a seckill', { activityInfo: activity(5) }, {}, { lead: '秒杀价', struck: '10' }],
  [
    'a price with many decimals, and one of nothing',
    { priceLimit: 12.345678, count: 1 },
    {},
    { paid: '12.3456', foot: ['最低零售价12 | 毛利率-3%', '小计：¥12.35'] },
  ],
  [
    'exchange goods',
    { goodsType: 1, activityInfo: activity(7) },
    { isGift: true },
    {
      badge: { text: '换购', isBlue: true, rule: '满10盒赠' },
      quantity: '数量：3',
      tags: [],
      struck: '10',
      right: '小计：¥25.5',
      foot: [],
    },
  ],
  [
    'a medicine as a gift',
    { goodsType: 2, priceLimit: 0.01 },
    { isGift: true },
    { lead: '', paid: '0.01', struck: '10', right: '小计：¥0.03' },
  ],
  [
    'another gift',
    { goodsType: 2, isDrug: false, price: 12, priceLimit: 0 },
    { isGift: true },
    { lead: '赠品价值：', paid: '', struck: '12', right: '小计：¥0.00' },
  ],
  [
    'a gift without a price',
    { goodsType: 2, isDrug: false, price: 0 },
    { isGift: true },
    { lead: '', paid: '', struck: '' },
  ],
  [
    'exchange goods for the whole order',
    { goodsType: 1, activityInfo: activity(7) },
    { isGift: true, isOrderGift: true },
    { badge: { text: '订单换购', isBlue: true, rule: undefined } },
  ],
  [
    'a gift for the whole order',
    { goodsType: 2, activityInfo: activity(3) },
    { isGift: true, isOrderExchange: true },
    { badge: { text: '订单赠品', isBlue: false, rule: undefined } },
  ],
  [
    'goods of a package',
    { commodityType: 5, expiryDate: '2028-01-01', healthCareType: 2 },
    { isGift: true, isSeal: true },
    { marks: ['套餐', '副品'], notes: [], tags: [], struck: '10', right: 'x 3', foot: [], quantity: '' },
  ],
  [
    'a prize',
    { priceLimit: 0.01 },
    { isGift: true, isReward: true },
    { badge: { text: '奖品', isBlue: false, rule: undefined }, paid: '0.01', struck: '' },
  ],
])('%s', (_, own, flags, view) => {
  // The last argument is false throughout this table; the mall that shows makers has a test of its
  // own below.
  expect(rowView(goods(own), flags, false)).toMatchObject(view)
})

// The same line is viewed both ways: with makers shown, the purchase limit becomes a strong tag
// and the margin line goes; without, maker and limit disappear.
it('malls that show makers and purchase limits keep margins to themselves', () => {
  const limited = goods({ manufacturer: '明湖制药', limitBuyCount: 20, healthCareType: 4 })
  expect(rowView(limited, {}, true)).toMatchObject({
    notes: ['明湖制药', '10g*20袋'],
    tags: [{ text: '限购20', isStrong: true }, { text: '乙类' }],
    foot: ['小计：¥25.5'],
  })
  expect(rowView(limited, {}, false)).toMatchObject({ notes: ['10g*20袋'], tags: [{ text: '乙类' }] })
})

it('a gift of a service shows both prices and what it costs', () => {
  // A service gift has its old price struck out even with no activity on the line, and at 0.01 for
  // each of 3 it costs 0.03.
  expect(serviceGiftView(goods({ priceLimit: 0.01 }), true)).toMatchObject({
    badge: { text: '赠品' },
    quantity: '数量：3',
    paid: '0.01',
    struck: '10',
    right: '小计：¥0.03',
    foot: [],
    tags: [],
  })
})
