import { fullReductionDiscountPrice } from './activityText'
import { ACTIVITY_TYPE, type ActivityRecord, type Commodity, type PriceLadder } from './commerce'
import { div, mul, sub } from './money'

type Priced = Partial<Pick<Commodity, 'price' | 'priceLadder'>>

const isOnlyForNew = ({ activityType, activityInfo }: ActivityRecord) =>
  activityType === ACTIVITY_TYPE.TrialProduct || activityInfo.activityMarketingType === 2

/**
 * What sets the price of a goods: its ladder or its activities, never both. The first activity decides: an ordinary one
 * sets the ladder aside, one for goods never bought gives way to it.
 */
export function offersFor<Activity extends ActivityRecord>(
  { isNotPurchased, priceLadder }: Partial<Pick<Commodity, 'isNotPurchased' | 'priceLadder'>>,
  activities: Activity[],
): { ladder: PriceLadder | null; activities: Activity[] } {
  const offered = activities.filter((one) => isNotPurchased || !isOnlyForNew(one))
  const ladder = (offered[0]?.activityInfo.activityMarketingType !== 1 && priceLadder) || null
  return { ladder, activities: ladder ? [] : offered }
}

/** Collective sales that lower the price, by pieces sold or by buyers. */
export const lowersPrice = (activity?: Pick<ActivityRecord, 'activityInfo'> | null) =>
  [51, 53].includes(activity?.activityInfo.discountType ?? 0)

/** The price that a collective sale can reach. */
export const lowestPrice = ({ rule, subActivityId }: Pick<ActivityRecord, 'rule' | 'subActivityId'>) =>
  rule.find(({ id }) => id === subActivityId)?.ladder?.at(-1)?.preferentialValue

/** The discount in tenths, for activities that give one. */
export function discountOf({ activityType, discount, activityInfo }: ActivityRecord): number {
  const { discountType, activityCommodityConfig } = activityInfo
  if (activityType !== ACTIVITY_TYPE.SpecialPrice && activityType !== ACTIVITY_TYPE.Expiry) return 0
  return (discountType === 2 ? discount : discountType === 4 ? activityCommodityConfig?.discount : 0) || 0
}

/**
 * What a piece costs under an activity, before anything that depends on the rest of the order. A discount that isn't
 * named leaves the goods' own price.
 */
export function unitPriceUnder(activity: ActivityRecord | null | undefined, { price = 0 }: Priced): number {
  if (!activity) return price
  const {
    activityType,
    activityPrice,
    activityInfo: { discountType, activityCommodityConfig },
  } = activity
  const { SpecialPrice, Expiry, Seckill, TrialProduct } = ACTIVITY_TYPE
  if (activityType === SpecialPrice || activityType === Expiry) {
    const tenths = discountOf(activity)
    if (tenths) return mul(price, div(tenths, 10, 4))
    if (discountType === 3) return sub(price, activityCommodityConfig?.discount)
    return discountType === 1 ? activityPrice || price : price
  }
  return activityType === Seckill || activityType === TrialProduct ? activityPrice || price : price
}

/** What a piece costs when so many are bought; beyond the last step its price holds. Nothing without a ladder. */
export const ladderPrice = (ladder: PriceLadder | null | undefined, pieces: number): number | undefined =>
  (ladder?.find(({ count }) => pieces <= count) ?? ladder?.at(-1))?.price

/** Everything that a card says about its price. */
export interface PriceView {
  /** What is asked now, or with `from` the price that can be reached. */
  price: number
  from: boolean
  /** The price without the activity. */
  struck?: number
  /** Once the largest step of a full reduction is reached. */
  reduced?: number
  /** What the exchange goods of the activity cost. */
  exchange?: number
}

export function priceView(goods: Priced, activity?: ActivityRecord | null): PriceView {
  const { price = 0 } = goods
  if (!activity) return { price, from: false }
  const { activityType, activityInfo, rule, tradeInPrice } = activity
  if (activityType === ACTIVITY_TYPE.CostEffective) {
    const lowest = lowersPrice(activity) ? lowestPrice(activity) : undefined
    return lowest ? { price: lowest, from: true, struck: price } : { price, from: false }
  }
  const now = unitPriceUnder(activity, goods)
  return {
    price: now,
    from: false,
    struck: now < price ? price : undefined,
    reduced:
      activityType === ACTIVITY_TYPE.FullReduction
        ? fullReductionDiscountPrice(activityInfo.discountType, rule, price) || undefined
        : undefined,
    exchange: activityType === ACTIVITY_TYPE.Exchange ? tradeInPrice || undefined : undefined,
  }
}
