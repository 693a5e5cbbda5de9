/*
 * Builds cards from sample goods and offers and compares single parts of the result: price, tags,
 * barrier, progress and ladder text. No page is needed, since cardView and ladderText turn plain
 * records into plain values. The two helpers supply the inputs, and the expected texts are spelt
 * out in full, so a change of wording shows up here.
 */
import type { Commodity } from '@/core/commerce'
import { describe, expect, it } from 'vitest'
import { activity, goods } from '../buying/samples'
import { cardView, ladderText } from './cardView'

const view = (record: Partial<Commodity> = {}, offer?: ReturnType<typeof activity>, isTourist = false) =>
  cardView(goods(record), offer, isTourist, false)
/**
 * Two steps, 18 from 100 sold and 16 from 500. The rule's id has to equal the sample's
 * subActivityId, or progress finds no ladder.
 */
const collective = (discountType: number) =>
  activity({
    activityType: 8,
    activityInfo: { discountType },
    rule: [
      {
        id: 'a1',
        sort: 1,
        ladder: [
          { limitValue: 100, preferentialValue: 18 },
          { limitValue: 500, preferentialValue: 16 },
        ],
      },
    ],
  })

describe('the price of a card', () => {
  // The sample goods cost 20: at 8.5 tenths that is 17, less 2.5 it is 17.5, and 30 off every 100
  // brings it to 14. Only the keys named in a case are compared.
  it.each([
    ['without an activity', undefined, { price: 20, from: false }],
    ['special', activity(), { price: 15, from: false, struck: 20 }],
    ['special, but not said', activity({ activityPrice: 0 }), { price: 20, from: false, struck: undefined }],
    [
      'in tenths',
      activity({ discount: 8.5, activityInfo: { discountType: 2 } }),
      { price: 17, from: false, struck: 20 },
    ],
    [
      'less an amount',
      activity({ activityInfo: { discountType: 3, activityCommodityConfig: { discount: 2.5 } } }),
      { price: 17.5, from: false, struck: 20 },
    ],
    [
      'after a full reduction',
      activity({
        activityType: 2,
        activityInfo: { discountType: 11 },
        rule: [{ id: '1', sort: 1, limitValue: 100, preferentialType: 1, preferentialValue: 30 }],
      }),
      { price: 20, from: false, reduced: 14 },
    ],
    ['that buyers can reach together', collective(51), { price: 16, from: true, struck: 20 }],
    ['of a sale that returns coupons', collective(52), { price: 20, from: false }],
  ])('%s', (_what, offer, expected) => expect(view({}, offer).price).toEqual(expect.objectContaining(expected)))
})

it('tags the goods and its offer', () => {
  const tags = (record: Partial<Commodity>, offer?: ReturnType<typeof activity>) =>
    view(record, offer).tags.map(({ text }) => text)
  const ladder = [{ count: 10, price: 20 }]
  const forNew = activity({ activityInfo: { activityMarketingType: 2 } })
  expect(tags({ isOverallPlanning: true, healthCareType: 4, isGather: true }, activity())).toEqual([
    '统筹',
    '特价',
    '乙类',
    '集采',
  ])
  expect(tags({}, forNew)).toEqual(['未购进品特价'])
  // The ladder takes the place of the label 未购进品特价.
  expect(tags({ priceLadder: ladder }, forNew)).toEqual(['阶梯'])
  expect(tags({ countryCode: 'XJ', canReceiveCoupons: true, healthCareType: 1 }, forNew)).toContain('国家码')
  // Type 1 has no insurance tag and leaves room for the code; type 2 adds 甲类 beside coupon and
  // offer, and the code gives way.
  expect(tags({ countryCode: 'XJ', canReceiveCoupons: true, healthCareType: 2 }, forNew)).not.toContain('国家码')
})

it('says why a goods can’t be bought, the strongest reason first', () => {
  const sold = { isSoldOut: true }
  expect(
    [
      view(),
      view(sold),
      view({ ...sold, isOutBusinessScope: true }),
      view({ ...sold, isControl: true }),
      view({ ...sold, isValid: false }),
    ].map(({ barrier }) => barrier),
  ).toEqual(['', '补货中', '超出经营范围', '商品已被专销', '该商品平台不再销售'])
})

it('tells how far a collective sale has come', () => {
  const text = (discountType: number, more: Partial<Commodity> = {}, isTourist = false) =>
    view({ soldStatistics: 250, jhsSchedule: 50, ...more }, collective(discountType), isTourist).progress?.text
  // 250 sold passes the step at 100 but not the one at 500, hence the first place and 18; 3 sold
  // reaches neither, so no step is named.
  expect([
    text(51),
    text(52),
    text(53),
    text(51, { jhsSchedule: 100 }),
    text(51, {}, true),
    text(51, { soldStatistics: 3 }),
  ]).toEqual([
    '已降至18元 已售250盒',
    '已达第1档优惠 已售250盒',
    '已降至18元 已有250人参与',
    '已降至18元 已完成',
    '已降至???元 已售250盒',
    '已售3盒',
  ])
})

it('writes a price ladder from the largest quantity down', () => {
  const ladder = [
    { count: 10, price: 5 },
    { count: 50, price: 4.5 },
    { count: 100, price: 4 },
  ]
  expect(ladderText(ladder, false)).toBe('单价4~5元，大于50盒4元，小于等于50盒4.5元，小于等于10盒5元')
  expect(ladderText(ladder.slice(0, 1), false)).toBe('单价5元')
})
