import { ACTIVITY_TYPE, activityLabel } from './commerce'
import type { LineActivity } from './orders'

/** What lies over a goods' picture. */
export interface Badge {
  text: string
  isBlue?: boolean
  /** What the activity gives, along the picture's foot. */ rule?: string
}

const withRule: number[] = [
  ACTIVITY_TYPE.FullReduction,
  ACTIVITY_TYPE.FullReturn,
  ACTIVITY_TYPE.FullGift,
  ACTIVITY_TYPE.Exchange,
]
/** The activities that there are also for goods that the store has never bought. */
export const forNeverBought: number[] = [...withRule, ACTIVITY_TYPE.SpecialPrice]

export function activityBadge({ type, activityMarketingType, description }: LineActivity): Badge | undefined {
  const text = activityLabel(type, activityMarketingType, forNeverBought.includes(type) ? '未购' : '')
  return text ? { text, rule: withRule.includes(type) ? description : undefined } : undefined
}
