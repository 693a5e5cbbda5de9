import type { ActivityRecord, Commodity } from '@/core/commerce'
import { _toAddCarCheckLimit } from '@/core/texts'
import { orderLimit } from '../buying/lineLimits'

/** The activity of a goods, as whoever opens the sheet knows it. */
export type OfferTerms = Partial<ActivityRecord> & { stock?: number }

export interface PurchaseAgreement {
  stepLengthNumber: number
  maxNumber: number
  purchaseNumber: number
}

/** The most at the activity's terms. */
export const mostOfOffer = ({ maxNumber, activityStock = Infinity, stock = activityStock }: OfferTerms) =>
  Math.min(maxNumber ?? Infinity, stock)

export function agreementFor(
  goods: Pick<Commodity, 'stock' | 'maxNumber' | 'stepNumber' | 'purchaseNumber'>,
  activity?: OfferTerms,
): PurchaseAgreement {
  const offer = activity?.activityType ? activity : {}
  const maxNumber = Math.min(mostOfOffer(offer) || Infinity, orderLimit(goods))
  return {
    maxNumber,
    stepLengthNumber: offer.stepNumber || goods.stepNumber || 1,
    purchaseNumber: Math.min(offer.purchaseNumber || goods.purchaseNumber || 1, maxNumber),
  }
}

/**
 * Brings a quantity to the nearest step. The most that can be had needn't lie on one, and who asks for that much is
 * told that it's the most.
 */
export function fitCount(
  value: number,
  { stepLengthNumber: step, maxNumber: most, purchaseNumber: least }: PurchaseAgreement,
) {
  const nearest = value === most ? most : least + step * Math.max(0, Math.round((value - least) / step))
  const wanted = Math.max(value, nearest)
  const isAtLimit = most > 0 && wanted >= most
  return { count: isAtLimit ? _toAddCarCheckLimit(wanted, least, step, most) : Math.min(nearest, most), isAtLimit }
}
