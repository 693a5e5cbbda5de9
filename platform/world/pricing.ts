import { ACTIVITY_TYPE, type ActivityStep, type LadderReward } from '../../src/core/commerce.ts'
import { div, mul, sub, sum } from '../../src/core/money.ts'
import {
  activityById,
  currentActivities,
  offerIn,
  passes,
  stepsOf,
  termsOf,
  unitPrice,
  wholeOrder,
  type Activity,
} from './activities.ts'
import type { CartLine, Picked } from './cart.ts'
import type { Buyer } from './customers.ts'
import { goodsById, type Goods } from './goods.ts'
import { partPrices, type SetMeal } from './packages.ts'

/** What is to be priced: lines of the cart, packages, and what the buyer chose among activities. */
export interface Basket {
  lines: Omit<CartLine, 'selected' | 'addedPrice'>[]
  packages: { meal: SetMeal; count: number }[]
  /** By activity: the exchange goods that the buyer chose, or the gifts as the platform last had them. */
  picks: Map<string, Picked[]>
  /** The whole-order activity that the buyer chose; without one, the first that the order reaches, or may reach. */
  wholeOrderActivityId: string
}

/** A goods at one price: a cart line gives one of these for each of its parts. */
export interface GoodsLine {
  goods: Goods
  count: number
  price: number
  activity?: Activity
  subActivityId: string
  ladderStep: number
}
export interface PackageLine {
  meal: SetMeal
  mealCount: number
  goods: Goods
  count: number
  price: number
}
/** Goods that come with an activity, for nothing or for little: `due` pieces, of which `count` are there. */
export interface RewardLine {
  activity: Activity
  isGift: boolean
  reward: LadderReward
  goods?: Goods
  due: number
  count: number
  price: number
  originalPrice: number
}

/** An activity that the basket takes part in, and how far it has come. */
export interface Taken {
  activity: Activity
  subActivityId: string
  /** What its goods cost and count together. */
  amount: number
  count: number
  step?: ActivityStep
  times: number
  /** The next step, for the hint what is missing. */
  next?: ActivityStep
  off: number
}

export interface Priced {
  lines: GoodsLine[]
  packages: PackageLine[]
  rewards: RewardLine[]
  taken: Taken[]
  order?: Taken
  /** After all activities, before coupons, deductions and freight: what the cart shows. */
  amount: number
  /** The part of it that coupons may count on: no packages, gifts or exchange goods. */
  goodsAmount: number
}

type Measure = 'amount' | 'count' | 'kinds'
const single: Record<string, Measure> = { 1: 'amount', 2: 'amount', 3: 'count', 4: 'count', 5: 'kinds', 6: 'kinds' }
const double: Measure[][] = [
  ['count', 'kinds'],
  ['count', 'amount'],
  ['kinds', 'amount'],
]

/**
 * What a discount type counts, from its digits: 11 "amount from", 14 "each so many pieces", 101 "pieces and amount" …
 */
function conditionOf(discountType: number): { measures: Measure[]; isPerFull: boolean } {
  const [, second, third] = String(discountType)
  return third === undefined
    ? { measures: [single[second]], isPerFull: Number(second) % 2 === 0 }
    : { measures: double[Number(third)], isPerFull: second === '5' }
}

type Totals = Record<Measure, number>

const totalsOf = (lines: GoodsLine[]): Totals => ({
  amount: sum(lines.map(lineAmount)),
  count: lines.reduce((total, line) => total + line.count, 0),
  kinds: new Set(lines.map(({ goods }) => goods.id)).size,
})

/** How often a step is reached; steps that don't repeat, once. */
function timesReached(step: ActivityStep, totals: Totals, discountType: number) {
  const { measures, isPerFull } = conditionOf(discountType)
  const times = Math.min(
    ...measures.map((measure, index) =>
      Math.floor(totals[measure] / ((index ? step.limitAmount : step.limitValue) || 1)),
    ),
  )
  return isPerFull ? times : Math.min(times, 1)
}

function take(activity: Activity, subActivityId: string, totals: Totals): Taken {
  const { activityType, discountType } = activity.header
  const { amount, count } = totals
  const steps = stepsOf(activity, subActivityId)
  const reached =
    activityType === ACTIVITY_TYPE.CostEffective ? [] : steps.map((step) => timesReached(step, totals, discountType))
  const last = reached.findLastIndex((times) => times > 0)
  const step = steps[last]
  const off =
    !step || activityType !== ACTIVITY_TYPE.FullReduction
      ? 0
      : step.preferentialType === 1
        ? mul(step.preferentialValue, reached[last])
        : sub(amount, mul(amount, div(step.preferentialValue, 10, 4)))
  return {
    activity,
    subActivityId,
    amount,
    count,
    step,
    times: step ? reached[last] : 0,
    next: steps[last + 1],
    off: Math.min(off, amount),
  }
}

export const lineAmount = ({ price, count }: { price: number; count: number }) => mul(price, count)

function goodsLines(
  { goods, activityCount, buyCount, activityId, subActivityId }: Basket['lines'][number],
  buyer: Buyer,
): GoodsLine[] {
  const activity = activityById(activityId)
  const offer = activity && offerIn(activity, goods)
  const { ladder } = termsOf(goods, buyer)
  const total = activityCount + buyCount
  const ladderStep = ladder ? ladder.findIndex(({ count }) => total <= count) + 1 || ladder.length : 0
  const parts: GoodsLine[] = [
    {
      goods,
      count: activityCount,
      price: activity && offer ? unitPrice(activity, offer, goods) : goods.price,
      activity,
      subActivityId,
      ladderStep: 0,
    },
    {
      goods,
      count: buyCount,
      price: ladder ? ladder[ladderStep - 1].price : goods.price,
      subActivityId: '',
      ladderStep,
    },
  ]
  return parts.filter(({ count }) => count > 0)
}

/** What the reached step gives: gifts by themselves, exchange goods as far as the buyer has chosen them. */
function rewardsOf(
  { activity, step, times }: Taken,
  picks: Picked[] | undefined,
  left: (goods: Goods) => number,
): RewardLine[] {
  const { activityType } = activity.header
  if (!step?.details) return []
  const isGift = activityType === ACTIVITY_TYPE.FullGift
  const wanted = isGift
    ? step.details.map((reward) => ({
        reward,
        due: Math.min(
          (reward.freebieCount ?? 0) * times,
          picks ? (picks.find(({ id }) => id === reward.commodityId)?.count ?? 0) : Infinity,
        ),
      }))
    : (picks ?? []).slice(0, step.preferentialValue).flatMap(({ id, count }) => {
        const reward = step.details!.find(({ commodityId }) => commodityId === String(id))
        return reward
          ? [{ reward, due: Math.min(Math.floor(Number(count)) || 0, (reward.maxNumber ?? Infinity) * times) }]
          : []
      })
  return wanted
    .filter(({ due }) => due > 0)
    .map(({ reward, due }) => {
      const goods = reward.freebieType === 0 ? goodsById(reward.commodityId!) : undefined
      return {
        activity,
        isGift,
        reward,
        goods,
        due,
        count: Math.max(0, Math.min(due, goods ? left(goods) : due)),
        price: reward.freebiePrice ?? 0,
        originalPrice: reward.originalPrice ?? 0,
      }
    })
}

/**
 * The chosen goods of an activity as requests carry them. Every gift is named, with 0 when none is left, so that nobody
 * asks for it again.
 */
export const freebiesOf = ({ activity, step }: Taken, { rewards }: Priced, which: 'due' | 'count'): Picked[] => {
  const given = rewards
    .filter((reward) => reward.activity === activity)
    .map((reward) => ({ id: reward.reward.commodityId!, count: reward[which] }))
  if (activity.header.activityType !== ACTIVITY_TYPE.FullGift) return given
  return (step?.details ?? []).map(
    ({ commodityId }) => given.find(({ id }) => id === commodityId) ?? { id: commodityId!, count: 0 },
  )
}

export const isOnlyTrial = ({ lines, packages }: Pick<Priced, 'lines' | 'packages'>) =>
  lines.length > 0 &&
  !packages.length &&
  lines.every(({ activity }) => activity?.header.activityType === ACTIVITY_TYPE.TrialProduct)

/** Activities for the whole order that this store may choose from. */
export const orderActivities = (buyer: Buyer) =>
  currentActivities().filter((activity) => activity.header.activityShape === wholeOrder && passes(activity, buyer))

/** The one place where amounts are made: the cart, the settlement and the order all ask here. */
export function price(basket: Basket, buyer: Buyer): Priced {
  const lines = basket.lines.flatMap((line) => goodsLines(line, buyer))
  const packages = basket.packages.flatMap(({ meal, count }) =>
    partPrices(meal, count).map((price, index): PackageLine => {
      const { goods, quantity } = meal.parts[index]
      return { meal, mealCount: count, goods, count: quantity * count, price }
    }),
  )

  const groups = new Map<string, GoodsLine[]>()
  for (const line of lines)
    if (line.activity) groups.set(line.subActivityId, [...(groups.get(line.subActivityId) ?? []), line])
  const taken = [...groups].map(([subActivityId, group]) => take(group[0].activity!, subActivityId, totalsOf(group)))

  const goodsAmount = sub(sum(lines.map(lineAmount)), sum(taken.map(({ off }) => off)))
  const choices = lines.length
    ? orderActivities(buyer).map((activity) =>
        take(activity, activity.rule[0].id, { ...totalsOf(lines), amount: goodsAmount }),
      )
    : []
  const order =
    choices.find(({ activity }) => activity.header.id === basket.wholeOrderActivityId) ??
    choices.find(({ step }) => step) ??
    choices[0]

  const sold = (goods: Goods) =>
    [...lines, ...packages].reduce((total, line) => total + (line.goods === goods ? line.count : 0), 0)
  const rewards = [...taken, ...(order ? [order] : [])].flatMap((one) =>
    rewardsOf(one, basket.picks.get(one.activity.header.id), (goods) => goods.stock - sold(goods)),
  )
  const afterOrder = sub(goodsAmount, order?.off)
  return {
    lines,
    packages,
    rewards,
    taken,
    order,
    goodsAmount: afterOrder,
    amount: sum([afterOrder, ...packages.map(lineAmount), ...rewards.map(lineAmount)]),
  }
}
