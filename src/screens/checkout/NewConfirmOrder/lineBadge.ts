import { ACTIVITY_TYPE, activityLabels } from '@/core/commerce'
import type { LineActivity, SettlementLine } from '@/core/orders'

export interface Badge { text: string; isBlue?: boolean; /** What the activity gives, along the picture's foot. */ rule?: string }

const withRule: number[] = [ACTIVITY_TYPE.FullReduction, ACTIVITY_TYPE.FullReturn, ACTIVITY_TYPE.FullGift, ACTIVITY_TYPE.Exchange]
const forNeverBought: number[] = [...withRule, ACTIVITY_TYPE.SpecialPrice]

export function activityBadge({ type, activityMarketingType, description }: LineActivity): Badge | undefined {
  const text = activityLabels[type]
  return text ? { text: activityMarketingType === 2 && forNeverBought.includes(type) ? `未购${text}` : text, rule: withRule.includes(type) ? description : undefined } : undefined
}

/** How a line came into the order, else its activity. */
export function lineBadge({ goodsType, activityShape, activityInfo }: SettlementLine): Badge | undefined {
  if (goodsType === 1) return activityShape === 2 ? { text: '订单换购', isBlue: true } : { text: '换购', isBlue: true }
  if (goodsType === 2) return activityShape === 2 ? { text: '订单赠品', isBlue: true } : { text: '赠品' }
  return activityInfo ? activityBadge(activityInfo) : undefined
}
