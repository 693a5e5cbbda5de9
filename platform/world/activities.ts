import {
  ACTIVITY_TYPE,
  type ActivityHeader,
  type ActivityRecord,
  type ActivityRule,
  type ActivityStep,
  type LadderReward,
} from '../../src/core/commerce.ts'
import { formatDate, parseDate } from '../../src/core/dates.ts'
import { div, mul, sub } from '../../src/core/money.ts'
import type { Buyer } from './customers.ts'
import { goodsById, type Goods } from './goods.ts'
import { remember } from './memory.ts'
import { activitySeeds, type ActivitySeed } from './seed/activities.ts'

/** One goods under one activity. */
export interface Offer {
  goodsId: string
  subActivityId: string
  price?: number
  discount?: number
  maxNumber: number | null
  /** Its own stock for the activity; absent: the goods' stock. */
  stock?: number
  sold: number
}

export interface Activity {
  header: ActivityHeader
  rule: ActivityRule[]
  offers: Offer[]
  from: number
  until: number
  /** Its stock is kept apart from the goods' own. */
  hasOwnStock: boolean
  openTo: number
  paidBefore: number
}

export const wholeOrder = 2

function complete(reward: LadderReward): LadderReward {
  const goods = reward.freebieType === 0 ? goodsById(reward.commodityId!) : undefined
  if (!goods) return { id: reward.commodityId, icon: '/pictures/icon/gift.svg', ...reward }
  const isDrug = goods.kind === 'medicine'
  return {
    id: goods.id,
    icon: `/pictures/goods/${goods.id}.svg`,
    commodityName: goods.name,
    specifications: goods.packSize,
    unit: goods.unit,
    originalPrice: goods.price,
    isDrug,
    // Medicine must not be given away: a gift of it costs a token price.
    freebiePrice: isDrug && reward.freebieCount ? 0.01 : 0,
    ...reward,
  }
}

const completeRule = (rule: ActivityRule): ActivityRule => ({
  ...rule,
  ladder: rule.ladder?.map((step) => (step.details ? { ...step, details: step.details.map(complete) } : step)),
})

function plan(seed: ActivitySeed): Activity {
  const { id, type, name, discountType, shape = 1, days } = seed
  const now = parseDate(undefined)
  const end = type === ACTIVITY_TYPE.Seckill ? now.endOf('day') : now.startOf('day').add(days, 'day')
  const start = now.startOf('day').subtract(3, 'day')
  const time = (value: typeof now) => formatDate(value)
  const ruleId = (step: number) => `${id}${String(step).padStart(2, '0')}`
  return {
    header: {
      id,
      activityName: name,
      activityType: type,
      activityShape: shape,
      activityMarketingType: seed.neverBought ? 2 : 1,
      discountType,
      ...(seed.configDiscount !== undefined && { activityCommodityConfig: { discount: seed.configDiscount } }),
      startTime: time(start),
      endTime: time(end),
      isDisplayCountdown: !!seed.countdown,
      countdownStartTime: time(now.startOf('day').subtract(1, 'day')),
      countdownEndTime: time(end),
      appImgUrl: `/pictures/activity/${id}.svg`,
      purchaseLimit: seed.purchaseLimit ?? 0,
      isMustTradeIn: !!seed.mustTradeIn,
      growthIncentive: false,
      activityExtend: null,
    },
    rule: (seed.rule?.(ruleId) ?? []).map(completeRule),
    offers: (seed.offers ?? []).map(({ goods, sub: rule = 0, price, discount, max = null, stock, sold = 0 }) => ({
      goodsId: String(500_000 + goods),
      subActivityId: ruleId(rule),
      price,
      discount,
      maxNumber: max,
      stock,
      sold,
    })),
    from: start.valueOf(),
    until: end.valueOf(),
    hasOwnStock: !!seed.locked || type === ACTIVITY_TYPE.CostEffective,
    openTo: seed.openTo ?? 511,
    paidBefore: seed.paidBefore ?? 0,
  }
}

const activities = remember(() => activitySeeds.map(plan))

const isOn = ({ from, until }: Activity) => from <= Date.now() && until > Date.now()

/** The activities of each goods, in their order. */
const byGoods = remember(() => {
  const found = new Map<string, Activity[]>()
  for (const activity of activities())
    for (const { goodsId } of activity.offers) found.set(goodsId, [...(found.get(goodsId) ?? []), activity])
  return found
})

export const currentActivities = () => activities().filter(isOn)
export const activityById = (id?: string | null) => activities().find(({ header }) => header.id === id)
export const offerIn = ({ offers }: Activity, { id }: Pick<Goods, 'id'>) => offers.find(({ goodsId }) => goodsId === id)

export const passes = ({ openTo, paidBefore }: Activity, { store, customer }: Buyer) =>
  !!(openTo & store.customerType) && customer.paidTotal >= paidBefore

const onlyForNew = ({ header }: Activity) =>
  header.activityMarketingType === 2 || header.activityType === ACTIVITY_TYPE.TrialProduct

/** The running activities under which a store may be offered a goods, in their order. */
export function activitiesOf(goods: Goods, buyer: Buyer) {
  return (byGoods().get(goods.id) ?? []).filter(
    (activity) => isOn(activity) && !(onlyForNew(activity) && buyer.customer.bought.has(goods.id)),
  )
}

/**
 * A price ladder and activities exclude each other, and the first activity decides: an ordinary one sets the ladder
 * aside, one for goods never bought gives way to it.
 */
export function termsOf(goods: Goods, buyer: Buyer) {
  const running = activitiesOf(goods, buyer)
  const ladderHolds = goods.ladder && running[0]?.header.activityMarketingType !== 1
  return ladderHolds ? { ladder: goods.ladder, activities: [] } : { ladder: null, activities: running }
}

/** In tenths of the price, or in yuan; a goods may have one of its own. */
export const discountOf = ({ header }: Activity, offer?: Offer) =>
  offer?.discount ?? header.activityCommodityConfig?.discount ?? 0

/** What one piece costs under an activity, before anything that depends on the rest of the order. */
export function unitPrice(activity: Activity, offer: Offer, goods: Goods): number {
  const { activityType, discountType } = activity.header
  const { SpecialPrice, Expiry, Seckill, TrialProduct } = ACTIVITY_TYPE
  if (activityType === Seckill || activityType === TrialProduct) return offer.price ?? goods.price
  if (activityType !== SpecialPrice && activityType !== Expiry) return goods.price
  if (discountType === 3) return sub(goods.price, discountOf(activity, offer))
  if (discountType === 2 || discountType === 4) return mul(goods.price, div(discountOf(activity, offer), 10, 4))
  return offer.price ?? goods.price
}

/** The steps that a sub-activity's goods can reach. */
export function stepsOf({ rule }: Activity, subActivityId?: string): ActivityStep[] {
  const own = rule.find(({ id }) => id === subActivityId) ?? rule[0]
  const nested = own?.ladder?.some((step) => step.limitValue !== undefined)
  return (nested ? own.ladder : rule) as ActivityStep[]
}

const progress = (activity: Activity, offer: Offer) => {
  const top =
    activity.header.activityType === ACTIVITY_TYPE.CostEffective
      ? stepsOf(activity, offer.subActivityId).at(-1)?.limitValue
      : offer.sold + (offer.stock ?? 0)
  return top ? Math.min(100, Math.floor((offer.sold / top) * 100)) : 0
}

/** The activity as one goods is offered under it. */
export function recordOf(activity: Activity, offer: Offer, goods: Goods, buyer: Buyer): ActivityRecord {
  const { header, rule, hasOwnStock } = activity
  const exchange =
    header.activityType === ACTIVITY_TYPE.Exchange ? stepsOf(activity, offer.subActivityId)[0]?.details?.[0] : undefined
  return {
    id: header.id,
    activityId: header.id,
    subActivityId: offer.subActivityId,
    commodityId: goods.id,
    activityType: header.activityType,
    activityShape: header.activityShape,
    sort: 0,
    activityPrice: unitPrice(activity, offer, goods),
    discount: discountOf(activity, offer),
    tradeInPrice: exchange?.freebiePrice ?? 0,
    activityStock: offer.stock ?? goods.stock,
    maxNumber: offer.maxNumber,
    purchaseNumber: goods.purchaseNumber,
    stepNumber: goods.stepNumber,
    isRealLock: hasOwnStock && header.activityType !== ACTIVITY_TYPE.Expiry,
    isValidityPeriod: header.activityType === ACTIVITY_TYPE.Expiry,
    passThreshold: passes(activity, buyer),
    hasMoreActivity: false,
    salesVolume: offer.sold,
    activitySalesVolume: offer.sold,
    soldStatistics: offer.sold,
    jhsSchedule: progress(activity, offer),
    rule,
    activityInfo: header,
  }
}

/** All activities of a goods as a store sees them: those that it can take part in first. */
export function recordsOf(goods: Goods, buyer: Buyer): ActivityRecord[] {
  const records = activitiesOf(goods, buyer).map((activity) =>
    recordOf(activity, offerIn(activity, goods)!, goods, buyer),
  )
  return records
    .map((record, index) => ({ ...record, sort: index + 1, hasMoreActivity: records.length > 1 }))
    .sort((one, other) => Number(other.passThreshold) - Number(one.passThreshold))
}
