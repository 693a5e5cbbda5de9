import type { ActivityHeader } from '@/core/commerce'
import { parseDate } from '@/core/dates'

/** When the count-down of an activity ends; nothing while it isn't shown. */
export function countdownEnd(
  { isDisplayCountdown, countdownStartTime, countdownEndTime, endTime }: ActivityHeader,
  now = Date.now(),
): number | undefined {
  const isShown =
    isDisplayCountdown && parseDate(countdownStartTime).valueOf() < now && now < parseDate(countdownEndTime).valueOf()
  return isShown ? parseDate(endTime).valueOf() : undefined
}
