import { ladderPrice } from '@/core/activityPrice'
import {
  ACTIVITY_TYPE,
  type ActivityRecord,
  type CartAmounts,
  type CartLine,
  type CartPackage,
  type SettlementRequest,
} from '@/core/commerce'
import { sub } from '@/core/money'
import type { LogisticsConfig, Validation } from './cartData'

/**
 * A goods in the list. As on every card `buyCount` was its whole quantity when it came; `normalCount` cost the normal
 * price.
 */
export interface CartGoods extends CartLine {
  normalCount: number
  /** The quantity that the platform has set in place of the buyer's. */
  adjustedTo?: number
}

export const listed = (line: CartLine): CartGoods => ({
  ...line,
  normalCount: line.buyCount,
  buyCount: line.activityCount + line.buyCount,
})

export interface CartGroup {
  key: string
  activity: ActivityRecord | null
  goods: CartGoods[]
}

/** Goods that count together towards an activity's steps stand together, in the order in which their first one came. */
export function groupByActivity(goods: CartGoods[]): CartGroup[] {
  const groups = new Map<string, CartGroup>()
  for (const one of goods) {
    const key = one.activity ? `${one.activityId} ${one.subActivityId}` : ''
    const group = groups.get(key)
    if (group) group.goods.push(one)
    else groups.set(key, { key, activity: one.activity, goods: [one] })
  }
  return [...groups.values()]
}

/** What one piece costs now: under its activity, by the price ladder for this quantity, or plainly. */
export function unitPrice({ activityCount, priceLimit, priceLadder, price }: CartGoods, buyCount: number): number {
  if (activityCount) return priceLimit
  return ladderPrice(priceLadder, buyCount) ?? price
}

/** What the buyer must know of a goods before paying for it. */
export function noteOf(
  { adjustedTo, activityCount, normalCount, unit, addedPrice, priceLimit, activity }: CartGoods,
  buyCount: number,
): string {
  if (adjustedTo === buyCount) return `库存或活动有变化，已调整为${buyCount}${unit}`
  const change = sub(priceLimit, addedPrice)
  if (change) return `比加入时${change > 0 ? '涨' : '降'}了${Math.abs(change)}元`
  const changesPrice = activity && activity.activityType !== ACTIVITY_TYPE.CostEffective
  return changesPrice && activityCount && normalCount && activityCount + normalCount === buyCount
    ? `${activityCount}${unit}享活动，${normalCount}${unit}按原价`
    : ''
}

/** The ticked goods and packages as the platform settles them. */
export const settlementRequest = (
  goods: CartGoods[],
  packages: CartPackage[],
  { activities, totalAmount }: CartAmounts,
): SettlementRequest => ({
  commodities: goods.map(({ id, activityCount, normalCount }) => ({
    commodityId: id,
    activityCount,
    buyCount: normalCount,
  })),
  setMeals: packages.map(({ setMealId, count }) => ({ setMealId, count })),
  activities: activities.map(({ id, activityType, discountType, freebies }) => ({
    id,
    activityType,
    discountType,
    freebies,
  })),
  orderAmountSum: totalAmount,
})

/**
 * What stands in the way of settling; trial products come in ones and twos, so no starting price holds for them alone.
 */
export function obstacle(
  { totalAmount, isOnlyTrailProduct, hasGift, notSelectExchange }: CartAmounts,
  logistics: LogisticsConfig | null,
): Pick<Validation, 'failureType' | 'lessType'> {
  if (totalAmount <= 0) return { failureType: 'totalAmountError' }
  if (!logistics) return { failureType: 'noLogisticsConfig' }
  if (totalAmount < logistics.startingPrice && !isOnlyTrailProduct)
    return { failureType: 'lessThanStartingPrice', lessType: 'startingPrice' }
  return { failureType: hasGift || notSelectExchange ? 'giftOrExchange' : '' }
}
