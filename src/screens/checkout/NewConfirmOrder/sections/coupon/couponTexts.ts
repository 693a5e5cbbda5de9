/*
 * Turns a coupon's scope, period and minimum amount into the Chinese lines that a buyer reads.
 * Each exported function takes the coupon as it came and returns finished text, with no state kept
 * between calls. The rule lines end with what the coupon applies to, and long name lists go
 * through the shared name helper.
 */
import { _setTimeStr } from '@/core/dates'
import { _getCouponName } from '@/core/priceText'
import { scopeLabel } from '@/kit/ICoupon/couponText'
import type { OrderCoupon } from '../../types'

const time = (text?: string) => _setTimeStr(text, 'dateAndTime')

/** What it counts for, in a word. */
export function scopeText(coupon: OrderCoupon, isUsable: boolean): string {
  // From here on the coupon is for one kind of goods, so the first entry names it; an empty list
  // gives an empty text.
  if (coupon.isMultiCommodity) return scopeLabel(coupon)
  const [goods] = coupon.goods as { name?: string; goodsName?: string }[]
  return goods ? `${isUsable ? '仅限购买' : ''}【${goods.name || goods.goodsName || '无名'}】可用` : ''
}

export const validityTexts = ({ validityEndTime, failureDays }: OrderCoupon) =>
  [validityEndTime && `有效期至: ${time(validityEndTime)}`, failureDays && `领取后${failureDays}天有效`].filter(
    (text): text is string => !!text,
  )

const named = (activities: { activityName: string }[] = []) =>
  _getCouponName(activities.map(({ activityName: name }) => ({ name })))

function appliesTo({
  useScope,
  type,
  isMultiCommodity,
  notSpecialActivityList,
  specialActivityList,
  goods,
}: OrderCoupon): string {
  // An exclusion is told only when its list is there; without one, a coupon of scope 3 falls
  // through to the goods line.
  if (useScope === 3 && type === 1 && notSpecialActivityList) return `不适用活动：${named(notSpecialActivityList)}`
  if (isMultiCommodity && useScope === 2) return `适用活动：${named(specialActivityList)}`
  const general =
    isMultiCommodity && useScope === 0 && type === 1
      ? '全场通用'
      : isMultiCommodity && useScope === 1
        ? '原价商品可用'
        : ''
  return `适用商品：${general}${goods?.length ? _getCouponName(goods) : ''}`
}

/**
 * The period needs `validityMode` 1 and no `failureDays`; otherwise the list has two lines instead
 * of three. A `lowestAmount` of 0 leaves the first line with its heading alone.
 */
export const ruleTexts = (coupon: OrderCoupon): string[] => [
  `使用说明：${coupon.lowestAmount ? `满${coupon.lowestAmount}元可用` : ''}`,
  ...(!coupon.failureDays && coupon.validityMode === 1
    ? [`有效期: ${time(coupon.validityStartTime)} - ${time(coupon.validityEndTime)}`]
    : []),
  appliesTo(coupon),
]
