/*
 * Checks the wording of activity rules as a buyer reads it, in one running line and as a list of
 * blocks. Each case builds a raw record and sends it through `shownActivity` and then `stepText`,
 * so the expected strings depend on the order and regrouping of the steps as well as on the words.
 * The last test looks at `shownActivity` alone.
 */
import type { ActivityRecord, ActivityRule } from '@/core/commerce'
import { expect, it } from 'vitest'
import { stepText } from './ruleText'
import { shownActivity } from './shownActivity'

const gift = {
  commodityId: '9',
  commodityName: '体温计',
  specifications: '1支',
  unit: '盒',
  freebieCount: 2,
  maxNumber: 3,
  freebiePrice: 1.5,
}
const coupon = { couponName: '五元券', freebieCount: 1 }
/**
 * The sub-activity is fixed at s2, so a gift rule is found by that id. Marketing type 2 takes the
 * ladder of the first rule instead, which is why the exchange case needs no id.
 */
const record = (activityType: number, discountType: number, rule: Partial<ActivityRule>[], activityMarketingType = 1) =>
  ({
    id: 'a',
    subActivityId: 's2',
    activityType,
    rule,
    activityInfo: { discountType, activityMarketingType },
  }) as unknown as ActivityRecord
/**
 * A bar marks where the start ends and each block begins; a result without a bar has no blocks.
 */
const text = (activity: ActivityRecord, isList = false) => {
  const shown = shownActivity(activity)
  const { text: start, blocks } = stepText(shown, shown.activityRules[0], isList)
  return [start.map((one) => one.text).join(''), ...blocks.map((one) => one.text)].join('|')
}

// In the first case the step with sort 1 wins though it is listed second, hence 100 and not 300.
// The rebates 0.1 and 0.2 must read 0.3, which plain floating-point addition would not give.
it.each<[activity: ActivityRecord, line: string, list: string]>([
  [
    record(2, 21, [
      { sort: 2, limitValue: 300 },
      { sort: 1, limitValue: 100, preferentialType: 1, preferentialValue: 10 },
    ]),
    '金额满100元,减免10元',
    '金额满100元,减免10元',
  ],
  [
    record(2, 251, [{ limitValue: 10, limitAmount: 100, preferentialType: 2, preferentialValue: 9 }]),
    '数量每满10盒且金额每满100元,打9折',
    '数量每满10盒且金额每满100元,打9折',
  ],
  [
    record(3, 33, [{ id: 's1' }, { id: 's2', ladder: [{ limitValue: 10, details: [gift, gift] }] }]),
    '数量满10盒可享以下赠品[体温计(1支)]*2盒;[体温计(1支)]*2盒',
    '数量满10盒可享以下赠品|[体温计(1支)]*2盒|[体温计(1支)]*2盒',
  ],
  [
    record(4, 41, [
      {
        limitValue: 100,
        ladder: [coupon, coupon],
        rebateLadder: [
          { price: 0.1, freebieCount: 1 },
          { price: 0.2, freebieCount: 1 },
        ],
        rewardAmount: 5,
      },
    ]),
    '金额满100元 ,返[五元券]*1张,[五元券]*1张[返利金]0.3[奖励金]5',
    '金额满100元 ,返|[ 五元券 ] *1张|[ 五元券 ] *1张|[返利金]0.3|[奖励金]5',
  ],
  [
    record(4, 41, [{ limitValue: 100, rebateLadder: [{ price: 3, freebieCount: 1 }] }]),
    '金额满100元 ,返[返利金]3',
    '金额满100元 ,返|[返利金]3',
  ],
  [
    record(7, 71, [{ ladder: [{ limitValue: 100, details: [gift] }] }], 2),
    '金额满100元可从以下商品中选择换购 [体温计(1支)*3盒*1.5元/盒]',
    '金额满100元可从以下商品中选择换购 |[体温计(1支)]*3盒*1.5元/盒 ',
  ],
])('rules in one line and in a list: %#', (activity, line, list) => {
  expect(text(activity)).toBe(line)
  expect(text(activity, true)).toBe(list)
})

it('shows a record of its own, under the step of the goods', () => {
  const activity = record(3, 33, [{ id: 's2', ladder: [{ limitValue: 1 }] }])
  expect(shownActivity(activity)).toMatchObject({ id: 's2', sortId: 'a' })
  expect(activity.id).toBe('a')
  expect(shownActivity(record(3, 33, [{ id: 'other' }])).activityRules).toEqual([])
})
