/*
 * Turns a coupon into the texts and the link that its lists show. Whether it is for a single
 * product (`isMultiCommodity` false) is mostly decided first, then `useScope` and `type` choose
 * among the rest. Label, rules and link each make that choice for themselves, so a new scope has
 * to be added to all three.
 */
import type { Coupon } from '@/core/commerce'
import { _setTimeStr } from '@/core/dates'
import { _getCouponName } from '@/core/priceText'
import { _truncature } from '@/core/texts'

/** A coupon as its lists get it; while it is received, `loading`. */
export interface ListedCoupon extends Omit<Coupon, 'goods'> {
  /**
   * Goes before `issueId` when the coupon's goods are looked up. The goods below may carry either
   * of two names for their id and for their title.
   */
  couponIssueId?: string
  goods: { id?: string; goodsSkuId?: string; name?: string; goodsName?: string }[]
  isReceive?: boolean
  loading?: boolean
}

/** Where it counts, in a word. */
export function scopeLabel({ isMultiCommodity, useScope, type, goods }: ListedCoupon): string {
  // Just the first product is named, cut by `_truncature`. Without goods the label is empty; a
  // product without a name is called "无名".
  if (!isMultiCommodity) {
    const name = goods?.[0] && (goods[0].name || goods[0].goodsName || '无名')
    return name ? `仅限购买【${_truncature(name, 18)}】商品` : ''
  }
  const labels: Record<number, string> = {
    0: type === 1 ? '全场通用' : type === 2 ? '指定商品可用' : '',
    1: '原价商品可用',
    2: '指定活动可用',
    3: type === 1 ? '仅限部分商品使用' : '',
  }
  // Scopes outside the table, or none at all, give an empty label.
  return labels[useScope] ?? ''
}

const time = (value?: string) => _setTimeStr(value, 'dateAndTime')

/** Between two dates, not for some days after receipt. */
const hasPeriod = ({ failureDays, validityMode }: ListedCoupon) => !failureDays && validityMode === 1

/**
 * Any number of days other than 0 wins over the dates: 5 days with a period still reads
 * "领取后5天内有效".
 */
export const validity = (coupon: ListedCoupon) =>
  hasPeriod(coupon) ? `有效期至: ${time(coupon.validityEndTime)}` : `领取后${coupon.failureDays ?? ''}天内有效`

/**
 * The separator is judged by the full list, not by the ten names kept: of 12 activities the tenth
 * still gets "、" before "等".
 */
const activityNames = (activities: { activityName: string }[] = []) =>
  activities
    .slice(0, 10)
    .map(({ activityName }, index) => activityName + (index < activities.length - 1 ? '、' : ''))
    .join('') + (activities.length >= 10 ? '等' : '')

function appliesTo({
  isMultiCommodity,
  useScope,
  type,
  goods,
  specialActivityList,
  notSpecialActivityList,
}: ListedCoupon): string {
  // Here the activities are exceptions, so this comes before the lines that say where the coupon
  // does apply.
  if (useScope === 3 && type === 1 && notSpecialActivityList)
    return `不适用活动： ${activityNames(notSpecialActivityList)}`
  if (isMultiCommodity && useScope === 2) return `适用活动： ${activityNames(specialActivityList)}`
  const general =
    isMultiCommodity && useScope === 0 && type === 1
      ? '全场通用'
      : isMultiCommodity && useScope === 1
        ? '原价商品可用'
        : ''
  // The general words and the product names may both appear, one after the other.
  return `适用商品： ${general}${goods?.length ? _getCouponName(goods) : ''}`
}

/**
 * Empty lines are dropped, so a rule has no fixed index; the line from `appliesTo` always has its
 * heading and stays last.
 */
export const usageRules = (coupon: ListedCoupon): string[] =>
  [
    coupon.lowestAmount ? `使用说明：满${coupon.lowestAmount}元可用` : '',
    hasPeriod(coupon) ? `有效期: ${time(coupon.validityStartTime)} - ${time(coupon.validityEndTime)}` : '',
    coupon.receiveExplain ? `领券说明：${coupon.receiveExplain}` : '',
    appliesTo(coupon),
  ].filter(Boolean)

/** The screen with what it can be spent on; nothing for coupons without such a place. */
export function placeOfUse({
  isMultiCommodity,
  useScope,
  type,
  goods,
  specialActivityList,
  couponIssueId,
  issueId,
}: ListedCoupon): [screen: string, attrs?: Record<string, unknown>, anim?: string] | undefined {
  // A coupon for one product leads to that product, or nowhere if it has none. `random` gives
  // links made at different times different attributes.
  if (!isMultiCommodity)
    return goods?.length
      ? ['ProductDetails', { goodsId: goods[0].id ?? goods[0].goodsSkuId, random: Date.now() }]
      : undefined
  // The list of goods that belong to this coupon, used by several scopes below.
  const ownGoods: [string, Record<string, unknown>] = ['ProductList', { sourceId: couponIssueId ?? issueId, type: 4 }]
  if (useScope === 0) return type === 1 ? ['ProductList'] : type === 2 ? ownGoods : undefined
  // Without activities to show, scope 2 falls through to the coupon's own goods.
  if (useScope === 2 && specialActivityList?.length) return ['PromotionCollection', undefined, 'fade']
  return useScope === 1 || useScope === 2 || (useScope === 3 && type === 1) ? ownGoods : undefined
}
