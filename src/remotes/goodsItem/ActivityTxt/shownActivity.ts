import { ACTIVITY_TYPE, type ActivityRecord, type ActivityStep } from '@/core/commerce'
import { sum } from '@/core/money'
import { sortBy } from 'es-toolkit'

export interface ShownStep extends Partial<ActivityStep> {
  /** Rebate money of the step, all told. */
  ladderReturnOfMoneys?: number
}

/** An activity with its steps in the order in which they are shown. */
export interface ShownActivity extends ActivityRecord {
  /** The activity's own id; `id` may be that of the step under which the goods falls. */
  sortId: string
  activityRules: ShownStep[]
}

const inOrder = (steps: ShownStep[] = []) => sortBy(steps, [({ sort = 0 }) => sort])

/** A record of its own, the one given stays as it is. */
export function shownActivity(record: ActivityRecord): ShownActivity {
  const { id, activityType, subActivityId, rule = [], activityInfo } = record
  const shown = { ...record, sortId: id }
  if (activityType === ACTIVITY_TYPE.FullGift || activityType === ACTIVITY_TYPE.Exchange) {
    if (activityInfo.activityMarketingType === 2) return { ...shown, activityRules: inOrder(rule[0]?.ladder) }
    const own = rule.find((step) => step.id === subActivityId)
    return { ...shown, ...(own && { id: own.id }), activityRules: inOrder(own?.ladder) }
  }
  if (activityType !== ACTIVITY_TYPE.FullReturn) return { ...shown, activityRules: inOrder(rule) }
  return {
    ...shown,
    activityRules: inOrder(
      rule.map(({ ladder, ...step }) => ({
        ...step,
        details: ladder ?? [],
        ladderReturnOfMoneys: step.rebateLadder && sum(step.rebateLadder.map(({ price }) => price)),
      })),
    ),
  }
}
