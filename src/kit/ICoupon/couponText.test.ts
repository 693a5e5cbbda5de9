/*
 * Checks a coupon's label, its rules and the screen it leads to, each from a base coupon with a
 * few fields changed.
 */
import { expect, it } from 'vitest'
import { placeOfUse, scopeLabel, usageRules, validity, type ListedCoupon } from './couponText'

/**
 * The base is a general coupon valid for 7 days after receipt; the cast allows leaving out fields
 * that these functions don't need.
 */
const coupon = (more: Partial<ListedCoupon>) =>
  ({
    isMultiCommodity: true,
    useScope: 0,
    type: 1,
    goods: [],
    issueId: 'i',
    validityMode: 2,
    failureDays: 7,
    ...more,
  }) as ListedCoupon
/**
 * Numbered names show by the end of a text which activity came last.
 */
const activities = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ id: `${index}`, activityName: `甲${index + 1}` }))

// A row without `attrs` leaves them unchecked. Those given are matched in part, so the changing
// `random` of a product link doesn't matter.
it.each<[more: Partial<ListedCoupon>, label: string, screen: string | undefined, attrs?: object]>([
  [{}, '全场通用', 'ProductList'],
  [{ type: undefined }, '', undefined],
  [{ type: 2, couponIssueId: 'c' }, '指定商品可用', 'ProductList', { sourceId: 'c', type: 4 }],
  [{ useScope: 1 }, '原价商品可用', 'ProductList', { sourceId: 'i', type: 4 }],
  [{ useScope: 2, specialActivityList: activities(1) }, '指定活动可用', 'PromotionCollection'],
  [{ useScope: 2, specialActivityList: [] }, '指定活动可用', 'ProductList', { sourceId: 'i', type: 4 }],
  [{ useScope: 3 }, '仅限部分商品使用', 'ProductList', { sourceId: 'i', type: 4 }],
  [{ useScope: 3, type: 2 }, '', undefined],
  [
    { isMultiCommodity: false, goods: [{ goodsSkuId: '5', goodsName: '体温计' }] },
    '仅限购买【体温计】商品',
    'ProductDetails',
    { goodsId: '5' },
  ],
  [{ isMultiCommodity: false }, '', undefined],
])('%j is labelled %s and leads to %s', (more, label, screen, attrs) => {
  expect(scopeLabel(coupon(more))).toBe(label)
  const place = placeOfUse(coupon(more))
  expect(place?.[0]).toBe(screen)
  if (attrs) expect(place?.[1]).toMatchObject(attrs)
})

// Ten names at most are listed. With 12 the tenth keeps its separator because more follow; with
// exactly 10 it has none, yet "等" is added.
it.each([
  [12, '甲10、等'],
  [10, '甲10等'],
  [3, '甲3'],
])('%i activities end with %s', (count, end) => {
  // The base coupon has no minimum, period or explanation, so the activities are the first line.
  const [text] = usageRules(coupon({ useScope: 2, specialActivityList: activities(count) }))
  expect(text.endsWith(end)).toBe(true)
})

it('days after receipt go before a period', () => {
  const period = {
    validityMode: 1,
    validityStartTime: '2026-05-01 00:00:00',
    validityEndTime: '2026-05-31 23:59:59',
    lowestAmount: 100,
  }
  expect(validity(coupon({ ...period, failureDays: 5 }))).toBe('领取后5天内有效')
  // Zero days count as none, which lets the period through.
  expect(validity(coupon({ ...period, failureDays: 0 }))).toBe('有效期至: 2026.05.31 23:59:59')
  expect(usageRules(coupon({ ...period, failureDays: 0 })).slice(0, 2)).toEqual([
    '使用说明：满100元可用',
    '有效期: 2026.05.01 00:00:00 - 2026.05.31 23:59:59',
  ])
})
