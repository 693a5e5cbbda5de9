/*
 * Puts activities into words for the cart. `progressText` joins what is reached with what is still
 * missing, taking the gap from `missing` and the wording from `rewards`. `termsOf` works apart
 * from them: it cuts a rule into single steps and has `getRule` word them one by one. No state is
 * kept between calls.
 */
import { getDiscountTypeConfig, getRule } from '@/core/activityText'
import { ACTIVITY_TYPE, type ActivityRecord, type ActivityStep, type CartActivity } from '@/core/commerce'
import { mul, sub } from '@/core/money'

const { FullReduction, FullGift, FullReturn, Exchange } = ACTIVITY_TYPE

const reduction = ({ preferentialType, preferentialValue }: ActivityStep) =>
  preferentialType === 1 ? `减${preferentialValue}元` : `打${preferentialValue}折`
/** What the next step gives, and what it adds to a step that is reached already. */
const rewards: Record<number, (step: ActivityStep, isMore: boolean) => string> = {
  [FullReduction]: reduction,
  [FullGift]: (_, isMore) => (isMore ? '得更多赠品' : '得赠品'),
  [FullReturn]: (_, isMore) => (isMore ? '享更多返利' : '享返利'),
  [Exchange]: (_, isMore) => (isMore ? '换购更多' : '换购'),
}

const reachedText = ({ activityType, off }: CartActivity) =>
  ({ [FullReduction]: `已减${off}元`, [FullGift]: '已得赠品', [FullReturn]: '已享返利', [Exchange]: '已可换购' })[
    activityType
  ] ?? ''

/** What is missing for the next step, "3盒" or "3盒、20元"; empty when nothing more can be reached. */
function missing({ discountType, step, next, times, amount, count }: CartActivity, kinds: number): string {
  const config = getDiscountTypeConfig(discountType)
  // Without a next step, a discount given per full amount goes on with its last step, reached once
  // more.
  const target = next ?? (config?.isPerFull ? step : null)
  if (!config || !target) return ''
  const have: Record<string, number> = { amount, quantity: count, breed: kinds }
  // With a limit of 10 reached twice and 23 pieces, the target is 10 × 3, so 7 are missing.
  const wantedTimes = next ? 1 : times + 1
  return config.baseOn
    .split('_')
    .map((measure, index) => {
      // The first measure is held against `limitValue`, a second one against `limitAmount`; a
      // measure that is met leaves an empty string, filtered out below.
      const gap = sub(mul(index ? target.limitAmount : target.limitValue, wantedTimes), have[measure])
      return gap > 0 ? `${gap}${config.baseOnUnit[index]}` : ''
    })
    .filter(Boolean)
    .join('、')
}

/** How far the ticked goods have come in an activity: "已减30元，再买85元可减75元". */
export function progressText(progress: CartActivity, kinds: number): string {
  const { activityType, step, next } = progress
  const gap = missing(progress, kinds)
  // An activity type without an entry gives no reward, and so no second half of the sentence.
  const reward = rewards[activityType]?.((next ?? step)!, !!step)
  const more = gap && reward && `再买${gap}可${!next && activityType === FullReduction ? '再' : ''}${reward}`
  return [step && reachedText(progress), more].filter(Boolean).join('，')
}

type Described = Pick<ActivityRecord, 'activityType' | 'rule' | 'activityInfo'> & { subActivityId?: string }

/** An activity's terms, a line a step. */
export function termsOf({ subActivityId, ...activity }: Described): string[] {
  const { rule } = activity
  // An unknown or absent id falls back on the first entry.
  const own = rule.find(({ id }) => id === subActivityId) ?? rule[0]
  if (!own) return []
  const text = (one: Described['rule']) =>
    getRule({ ...activity, subActivityId: own.id, rule: one }).replace(/[;；]$/, '')
  // Limits inside `ladder` mean that the entry's own ladder holds the steps, and other entries are
  // left out; otherwise each entry of the rule is a step itself.
  const isNested = own.ladder?.some(({ limitValue }) => limitValue !== undefined)
  return (
    isNested ? own.ladder!.map((step) => text([{ ...own, ladder: [step] }])) : rule.map((step) => text([step]))
  ).filter(Boolean)
}
