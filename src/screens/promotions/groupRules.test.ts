/*
 * Checks the line for each group size: several gifts, one gift, none, and no rules at all.
 */
import { expect, it } from 'vitest'
import { buildGroupRuleTexts } from './groupRules'

it('says what each size of a group brings', () => {
  const coupon = { freeGiftType: 1, freeGiftCount: 2, freeGiftName: '春季' }
  const money = { freeGiftType: 2, freeGiftCount: 5 }
  // A size without gifts keeps its line, which then ends after 获得.
  expect(
    buildGroupRuleTexts([
      { personCount: 3, activityFreeGiftDetailList: [coupon, money] },
      { personCount: 5, activityFreeGiftDetailList: [money] },
      { personCount: 9 },
    ]),
  ).toEqual([
    '3人成功拼团，您将获得2张“春季”优惠券、5元返利金',
    '5人成功拼团，您将获得5元返利金',
    '9人成功拼团，您将获得',
  ])
  expect(buildGroupRuleTexts()).toEqual([])
})
