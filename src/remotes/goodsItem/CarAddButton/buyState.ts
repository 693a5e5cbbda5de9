/*
 * Decides what the button of a goods says, how it looks and what a tap on it does. `buyState`
 * works from the goods' flags and the activity it is given, and changes neither.
 */
import type { Commodity } from '@/core/commerce'
import { PurchaseType } from '@/core/enums/goods'
import { FILING, needsFiling } from '../buying/filing'

type Bought = Partial<
  Pick<
    Commodity,
    | 'isPutaway'
    | 'isOutBusinessScope'
    | 'isSoldOut'
    | 'arrivalNotice'
    | 'isPurchaseRequired'
    | 'purchaseAuditStatus'
    | 'maxNumber'
  >
>

export interface BuyState {
  text: string
  /** What a tap does; none: nothing can be done now. */
  action?: 'verify' | 'subscribe' | 'file' | 'buy'
  look: 'plain' | 'outlined' | 'grey' | 'waiting' | 'red'
}

/** What stands between a store and a goods; the first that holds decides. */
export function buyState(goods: Bought, activity?: { activityType?: number; maxNumber?: number | null }): BuyState {
  const { purchaseAuditStatus: filing } = goods
  // Only an explicit false counts; a record without the flag goes on to the next checks.
  if (goods.isPutaway === false) return { text: '已下架', look: 'plain' }
  if (goods.isOutBusinessScope) return { text: '超出经营范围', look: 'plain', action: 'verify' }
  if (goods.isSoldOut && activity?.activityType) return { text: '补货中', look: 'grey' }
  if (goods.isSoldOut)
    return goods.arrivalNotice
      ? { text: '已订阅', look: 'plain', action: 'subscribe' }
      : { text: '到货通知', look: 'outlined', action: 'subscribe' }
  if (needsFiling(goods)) {
    // The status becomes a string key, so null is looked up as "null".
    const text = PurchaseType[String(filing)]
    if (filing === FILING.InReview) return { text, look: 'waiting' }
    return filing === FILING.Closed ? { text, look: 'grey' } : { text, look: 'red', action: 'file' }
  }
  // Zero on either side blocks buying, while null or a missing limit doesn't. The label and look
  // stay the same; just the action goes.
  const isForSale = activity?.maxNumber !== 0 && goods.maxNumber !== 0
  return { text: '立即下单参与', look: 'red', action: isForSale ? 'buy' : undefined }
}
