import { sub } from '@/core/money'
import type { CartData } from '@/remotes/cartList/cartData'

type Sums = Pick<CartData, 'logisticsConfig' | 'checkedNum' | 'totalAmount' | 'isOnlyTrailProduct'>

/** How much more makes an order that is delivered, or delivered for nothing; empty when there is nothing to gain. */
export function logisticsTip({ logisticsConfig, checkedNum, totalAmount, isOnlyTrailProduct }: Sums): string {
  if (!logisticsConfig || !checkedNum || !totalAmount) return ''
  const { startingPrice, freePostagePrice, trialProductFree } = logisticsConfig
  if (isOnlyTrailProduct && !trialProductFree) return ''
  if (totalAmount < startingPrice && !isOnlyTrailProduct) return `再买${sub(startingPrice, totalAmount)}元可发货`
  return totalAmount < freePostagePrice ? `再买${sub(freePostagePrice, totalAmount)}元就可以包邮啦～` : ''
}
