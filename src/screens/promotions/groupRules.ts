/**
 * Turns group rules into one sentence per group size, with the gifts joined by 、.
 */
export interface GroupRule {
  personCount: number
  activityFreeGiftDetailList?: { freeGiftType: number; freeGiftCount: number; freeGiftName?: string }[]
}

/** What each size of a group brings, a line each. */
export const buildGroupRuleTexts = (rules?: GroupRule[]) =>
  (rules ?? []).map(({ personCount, activityFreeGiftDetailList }) => {
    // Type 1 reads as a coupon with its name, any other type as rebate money.
    const gifts = (activityFreeGiftDetailList ?? []).map(({ freeGiftType, freeGiftCount, freeGiftName }) =>
      freeGiftType === 1 ? `${freeGiftCount}张“${freeGiftName}”优惠券` : `${freeGiftCount}元返利金`,
    )
    return `${personCount}人成功拼团，您将获得${gifts.join('、')}`
  })
