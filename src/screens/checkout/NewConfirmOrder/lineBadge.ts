/*
 * Picks the badge of an order line: `goodsType` 1 or 2 decides it before the activity is looked
 * at, and other lines fall back to `activityBadge`.
 */
import { activityBadge, type Badge } from '@/core/goodsBadge'
import type { SettlementLine } from '@/core/orders'

/** How a line came into the order, else its activity. */
export function lineBadge({ goodsType, activityShape, activityInfo }: SettlementLine): Badge | undefined {
  if (goodsType === 1) return activityShape === 2 ? { text: '订单换购', isBlue: true } : { text: '换购', isBlue: true }
  if (goodsType === 2) return activityShape === 2 ? { text: '订单赠品', isBlue: true } : { text: '赠品' }
  return activityInfo ? activityBadge(activityInfo) : undefined
}
