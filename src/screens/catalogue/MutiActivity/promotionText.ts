/*
 * Builds the short texts that describe a promotion from its activity record: the steps of a
 * collective sale, the amount off a price, and a tag. The functions share no state and don't call
 * each other; each picks its wording by the type codes in the record.
 */
import { ACTIVITY_TYPE, activityLabel, type ActivityRecord, type ActivityStep } from '@/core/commerce'
import { mul, sub, sum } from '@/core/money'

/** What a collective sale gives at each step, by pieces sold or by buyers. */
export function collectiveSteps({
  rule,
  subActivityId,
  activityInfo: { discountType },
}: Pick<ActivityRecord, 'rule' | 'subActivityId' | 'activityInfo'>): string[] {
  // A subActivityId without a rule, or a rule without a ladder, gives an empty list rather than an
  // error.
  const steps = rule.find(({ id }) => id === subActivityId)?.ladder ?? []
  return steps.map(({ limitValue, preferentialValue, coupons = [], rebateLadder = [] }: Partial<ActivityStep>) => {
    const reached = discountType === 53 || discountType === 54 ? `有${limitValue}笔参与` : `售${limitValue}盒`
    // Codes 51 and 53 end here with a lower price per box; all others go on to coupons and rebate.
    if (discountType === 51 || discountType === 53) return `${reached}每盒降至${preferentialValue}元`
    // Price times count for each entry, then added up: 3 at 2 and 1 at 5 make 11.
    const rebate = sum(rebateLadder.map(({ price, freebieCount }) => mul(price, freebieCount)))
    return `${reached}${coupons.map(({ freebieCount, couponName }) => `返${freebieCount}张 ${couponName}`).join('|')} 返 ${rebate}元返利金`
  })
}

/** "立减1.2元" or "打9折"; empty for activities whose rule says it. */
export function priceOffText({ activityPrice, discount, activityInfo }: ActivityRecord, price: number): string {
  const { activityType, discountType, activityCommodityConfig } = activityInfo
  if (activityType !== ACTIVITY_TYPE.SpecialPrice && activityType !== ACTIVITY_TYPE.Expiry) return ''
  // With discountType 1, a price of 10 and an activityPrice of 8.8 give 1.2, shown as 立减1.2元. A
  // missing value counts as 0.
  const value =
    {
      1: sub(price, activityPrice),
      2: discount,
      3: activityCommodityConfig?.discount,
      4: activityCommodityConfig?.discount,
    }[discountType] ?? 0
  return discountType === 1 || discountType === 3 ? `立减${value}元` : `打${value}折`
}

export const tagText = ({ activityType, activityInfo }: ActivityRecord) =>
  activityLabel(activityType, activityInfo.activityMarketingType) || '-'
