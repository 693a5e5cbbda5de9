/*
 * Compares the texts for promotions with fixed examples: what is taken off a price, the tag of an
 * activity and the steps of a collective sale. The records hold just the fields a case needs,
 * hence the casts.
 */
import type { ActivityRecord } from '@/core/commerce'
import { expect, it } from 'vitest'
import { collectiveSteps, priceOffText, tagText } from './promotionText'

/**
 * `more` is spread last, so an `activityInfo` in it replaces the whole default one. The configured
 * discount of 2 differs from the 9 in one case, which shows the value that the text was made from.
 */
const special = (discountType: number, more = {}, activityType = 1) =>
  ({
    activityType,
    activityInfo: { activityType, discountType, activityMarketingType: 2, activityCommodityConfig: { discount: 2 } },
    ...more,
  }) as unknown as ActivityRecord

it.each<[activity: ActivityRecord, text: string]>([
  [special(1, { activityPrice: 8.8 }), '立减1.2元'],
  [special(2, { discount: 9 }), '打9折'],
  [special(3), '立减2元'],
  [special(4, {}, 6), '打2折'],
  [special(31, {}, 3), ''],
])('what is taken off: %#', (activity, text) => expect(priceOffText(activity, 10)).toBe(text))

it('names activities for goods that were never bought', () => {
  expect(tagText(special(1))).toBe('未购进特价')
  expect(tagText(special(1, { activityInfo: { activityMarketingType: 1 } }, 10))).toBe('-')
})

const coupon = { freebieCount: 1, couponName: '五元券' }
it.each<[discountType: number, step: object, text: string]>([
  [
    52,
    { limitValue: 100, coupons: [coupon], rebateLadder: [{ price: 5, freebieCount: 2 }] },
    '售100盒返1张 五元券 返 10元返利金',
  ],
  [54, { limitValue: 100, coupons: [coupon, coupon] }, '有100笔参与返1张 五元券|返1张 五元券 返 0元返利金'],
  [53, { limitValue: 20, preferentialValue: 9.9 }, '有20笔参与每盒降至9.9元'],
])('a collective sale of kind %i', (discountType, step, text) => {
  const activity = {
    subActivityId: 's',
    rule: [{ id: 'other' }, { id: 's', ladder: [step] }],
    activityInfo: { discountType },
  } as unknown as ActivityRecord
  expect(collectiveSteps(activity)).toEqual([text])
})
