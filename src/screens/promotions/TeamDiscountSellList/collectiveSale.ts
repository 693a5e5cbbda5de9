/*
 * Turns an activity and a sold count into a title, a sold text and a row for each step.
 * `collectiveSale` gets the ladder in ascending order from `stepsOf`, picks the highest step the
 * count has reached and lets `titleOf` word it, while `rewardsOf` fills the rows of sales that
 * don't lower a price. The ascending order is essential, because the first, the reached and the
 * last step are all found by position.
 */
import { lowersPrice } from '@/core/activityPrice'
import type { ActivityRecord, ActivityStep, Commodity } from '@/core/commerce'
import { mul, sum } from '@/core/money'
import { sortBy } from 'es-toolkit'

/** A text and the words in it that stand out. */
export interface Marked {
  content: string
  strongs: string[]
}
export type CollectiveActivity = Pick<ActivityRecord, 'id' | 'subActivityId' | 'rule' | 'activityInfo'>
/** How far an activity has come on a goods. */
export interface ActivitySchedule {
  activityId: string
  subActivityId: string
  soldStatistics: number
  jhsSchedule: number
}

type Step = Partial<ActivityStep> & { limitValue: number }

/** Its steps count orders, not pieces. */
export const countsOrders = ({ activityInfo }: Pick<ActivityRecord, 'activityInfo'>) =>
  [53, 54].includes(activityInfo.discountType)

/**
 * Uses the ladder of the rule whose id is the activity's `subActivityId`; a missing rule, match or
 * ladder gives an empty list. `sortBy` returns a new array, so the activity keeps its own order.
 */
const stepsOf = ({ rule, subActivityId }: CollectiveActivity) =>
  sortBy((rule?.find(({ id }) => id === subActivityId)?.ladder ?? []) as Step[], ['limitValue'])

export function lowestPriceOf(activity: CollectiveActivity): number | undefined {
  const prices = stepsOf(activity)
    .map(({ preferentialValue }) => preferentialValue)
    .filter((price) => price !== undefined)
  // `Math.min` without arguments is Infinity, so an empty list has to be caught first.
  return prices.length ? Math.min(...prices) : undefined
}

export interface SaleRow {
  limitValue: number
  /**
   * 0 when the step carries no `preferentialValue`.
   */
  price: number
  /**
   * Marks the step the sale stands at, not those it has passed: with 50 sold, the rows for 10 and
   * 20 are false.
   */
  isReached: boolean
  rewards: Marked[]
}

function rewardsOf({ coupons = [], rebateLadder = [] }: Step): Marked[] {
  // Price times count, added up over the ladder. A total of 0 adds no rebate entry below.
  const rebate = sum(rebateLadder.map(({ price, freebieCount }) => mul(price, freebieCount)))
  return [
    ...coupons.map(({ couponName = '', freebieCount }) => ({
      content: ` 返[${couponName}]券 * ${freebieCount}张`,
      strongs: [couponName],
    })),
    ...(rebate ? [{ content: ` 返 返利金${rebate}`, strongs: [`返利金${rebate}`] }] : []),
  ]
}

function titleOf(
  activity: CollectiveActivity,
  [first]: Step[],
  reached: Step | undefined,
  sold: number,
  unit: string,
): Marked {
  // Before any step is reached the first one is named as the goal: 9 sold of 10 reads 售10盒可降至9.5元,
  // while 20 sold reads 已售20盒, 降至9元. Needs at least one step, which the caller checks.
  const { sort, preferentialValue, limitValue } = reached ?? first
  const [price, level] = [`${preferentialValue}元`, `第${sort}档`]
  const how = reached ? `已售${sold}${unit}, ` : `售${limitValue}${unit}`
  return lowersPrice(activity)
    ? { content: `${how}${reached ? '降至' : '可降至'}${price}`, strongs: [price] }
    : { content: `${how}${reached ? '已' : '将'}达到${level}优惠`, strongs: [level] }
}

/** How far a collective sale has come, and what each of its steps gives; nothing without steps. */
export function collectiveSale(activity: CollectiveActivity, sold: number, goods: Pick<Commodity, 'unit'>) {
  const steps = stepsOf(activity)
  if (!steps.length) return undefined
  // The last match is the highest step only because the steps ascend. The limit itself counts: of
  // 10, 20 and 50, a count of 20 reaches 20 and a count of 9 none.
  const reached = steps.findLast(({ limitValue }) => limitValue <= sold)
  const unit = countsOrders(activity) ? '笔' : goods.unit
  const rows = steps.map((step): SaleRow => ({
    limitValue: step.limitValue,
    price: step.preferentialValue ?? 0,
    isReached: step.limitValue === reached?.limitValue,
    rewards: lowersPrice(activity) ? [] : rewardsOf(step),
  }))
  // The sale is finished when the reached step is the very object at the end of the list. Without
  // the early return for no steps, undefined would equal undefined here and read as finished.
  return {
    rows,
    title: titleOf(activity, steps, reached, sold, unit),
    sold: reached === steps.at(-1) ? '已完成' : `已售${sold}${unit}`,
  }
}

export const collectiveSaleRules = (startTime = '', endTime = ''): Marked[] => [
  { content: `活动时间：${startTime} 至 ${endTime}`, strongs: ['活动时间：'] },
  {
    content: '活动期间, 平台所有客户均可通过购买有“聚划算”标识的商品参与到活动中(以支付为准)',
    strongs: ['“聚划算”标识'],
  },
  {
    content:
      '活动期间下单先原价进行支付。待活动结束，根据活动期间所有参与客户累计达成情况平台退还优惠金额。注意：若未达成优惠条件则同样以原价直接发货',
    strongs: ['先原价进行支付', '注意：若未达成优惠条件则同样以原价直接发货'],
  },
  { content: '活动期间参与聚划算的订单再活动结束统计优惠档次后发货', strongs: [] },
  { content: '活动优惠标准详见商品详情描述', strongs: [] },
]
