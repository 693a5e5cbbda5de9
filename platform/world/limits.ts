import type { Activity, Offer } from './activities.ts'
import type { Goods } from './goods.ts'

/** What one line may hold, at the activity's terms and at the normal price. */
export interface Part {
  min: number
  step: number
  max: number
}

const NO_LIMIT = 9_999_999

const stepOf = ({ byMiddlePackage, middlePackaging, stepNumber }: Goods) =>
  byMiddlePackage ? middlePackaging : stepNumber
export const minimumOf = ({ byMiddlePackage, middlePackaging, purchaseNumber }: Goods) =>
  byMiddlePackage ? middlePackaging : purchaseNumber

export const activityStock = (offer: Offer, goods: Goods) => offer.stock ?? goods.stock
export const activityLimit = (offer: Offer, goods: Goods) => offer.maxNumber ?? goods.maxNumber

const part = (goods: Goods, max: number): Part => ({ min: Math.min(minimumOf(goods), max), step: stepOf(goods), max })

export const activityPart = (goods: Goods, offer: Offer) =>
  part(goods, Math.max(0, Math.min(activityLimit(offer, goods) ?? NO_LIMIT, activityStock(offer, goods))))

/** What the activity takes of the goods' own stock can't be sold again at the normal price. */
export function normalPart(goods: Goods, activity: Activity | undefined, activityCount: number) {
  const left = goods.stock - (activity?.hasOwnStock ? 0 : activityCount)
  return part(goods, Math.max(0, Math.min(goods.maxNumber ?? NO_LIMIT, left)))
}

const up = (value: number, size: number) => (size ? Math.ceil(value / size) * size : 0)

/** Whole middle packages; from the case threshold on, whole cases. */
function wholePackages(count: number, { middlePackaging, packageQuantity, packageFrom }: Goods) {
  if (packageFrom === null || !packageQuantity) return up(count, middlePackaging)
  const threshold = (packageQuantity * packageFrom) / 100
  const rest = count % packageQuantity
  if (count <= threshold) count = up(count, middlePackaging)
  if (count <= threshold) return count
  return rest > threshold
    ? up(count, packageQuantity)
    : count - (count % packageQuantity) + up(count % packageQuantity, middlePackaging)
}

/** The nearest quantity that can be delivered: never less than the least, never more than there is. */
export function fit(count: number, goods: Goods, { min, step, max }: Part): number {
  if (count <= 0 || max <= 0) return 0
  const threshold = goods.middleFrom === null ? Infinity : (goods.middlePackaging * goods.middleFrom) / 100
  let fitted = count > threshold ? count : min + up(Math.max(0, count - min), step)
  if (fitted > threshold) fitted = wholePackages(fitted, goods)
  return Math.max(min, Math.min(fitted, max))
}

export interface Split {
  activityCount: number
  buyCount: number
}

/** The activity part fills first; what is beyond it costs the normal price. */
export function splitCount(count: number, goods: Goods, activity?: Activity, offer?: Offer): Split {
  if (!activity || !offer) return { activityCount: 0, buyCount: fit(count, goods, normalPart(goods, undefined, 0)) }
  const own = activityPart(goods, offer)
  if (count <= own.max) return { activityCount: fit(count, goods, own), buyCount: 0 }
  return { activityCount: own.max, buyCount: fit(count - own.max, goods, normalPart(goods, activity, own.max)) }
}
