/*
 * Picks the one badge that an ordered line wears. `orderBadge` tries the freebies first, then the
 * name given by the caller, and falls back to `activityTags`. Nothing fitting gives undefined.
 */
import { ACTIVITY_TYPE } from '@/core/commerce'
import { activityBadge, forNeverBought, type Badge } from '@/core/goodsBadge'
import type { OrderLine } from '@/core/orders'

const freebies: Record<number, Badge> = {
  [ACTIVITY_TYPE.FullGift]: { text: '赠品' },
  [ACTIVITY_TYPE.Exchange]: { text: '换购品', isBlue: true },
}
const discounted: number[] = [ACTIVITY_TYPE.SpecialPrice, ACTIVITY_TYPE.Expiry]
const NEVER_BOUGHT = 2

/** By its activity alone. */
export function activityTags({
  activityType,
  activityMarketingType,
  activityRule,
  discountType,
  discount,
}: Partial<OrderLine>): Badge | undefined {
  const type = activityType ?? 0
  // Marketing type 1 is marked for any activity, type 2 only for those in `forNeverBought`.
  const isMarked =
    activityMarketingType === 1 || (activityMarketingType === NEVER_BOUGHT && forNeverBought.includes(type))
  const badge = isMarked ? activityBadge({ type, activityMarketingType, description: activityRule ?? '' }) : undefined
  // Put before the badge's text: a discount of 9 and 特价 give 9折特价. It can also stand without a
  // badge.
  const off = discounted.includes(type) && discountType === 2 ? `${discount}折` : ''
  return badge || off ? { ...badge, text: `${off}${badge?.text ?? ''}` } : undefined
}

/** How an ordered goods came into its order; else what its place calls it, or its activity. */
export function orderBadge(product: Partial<OrderLine>, tagName = ''): Badge | undefined {
  // Goods of a package are no freebies here, even when flagged as gifts.
  const freebie = product.isGift && !product.isSetMeal ? freebies[product.activityType ?? 0] : undefined
  // Method 2 means the whole order earned it, so 赠品 becomes 订单赠品.
  if (freebie) return product.activityMethod === 2 ? { ...freebie, text: `订单${freebie.text}` } : freebie
  return tagName ? { text: tagName, isBlue: tagName.includes('换购') } : activityTags(product)
}
