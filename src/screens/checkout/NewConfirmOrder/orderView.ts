import { ACTIVITY_TYPE, type ActivityStep } from '@/core/commerce'
import { cut, mul, round } from '@/core/money'
import { activity } from '@/remotes/activityUtils'
import { groupBy, uniqBy } from 'es-toolkit'
import type {
  ConfirmOrderInfo,
  ExchangePick,
  MatchedStep,
  OrderCoupon,
  SettlementLine,
  SettlementResult,
} from './types'

const isForWholeOrder = ({ activityShape }: SettlementLine) => activityShape === 2

/** The exchange goods for the whole order that an order holds, however they were chosen. */
export const exchangePicks = ({ exchangeCommodities }: SettlementResult): ExchangePick[] =>
  exchangeCommodities
    .filter(isForWholeOrder)
    .map(({ id, count, priceLimit }) => ({ id, count, freebiePrice: priceLimit, fees: mul(count, priceLimit) }))

/** The coupons that the store holds, sorted by whether this order can use them. */
export function sortCoupons(held: OrderCoupon[], { coupons }: SettlementResult, tickedId: string) {
  const usable = new Set(coupons.map(({ id }) => id))
  return {
    CouponsCanUse: held
      .filter(({ id }) => usable.has(id))
      .map((coupon) => ({ ...coupon, isSelected: coupon.id === tickedId })),
    CouponsCanNotUse: held.filter(({ id }) => !usable.has(id)),
  }
}

export function orderInfoOf(order: SettlementResult, held: OrderCoupon[], tickedId: string): ConfirmOrderInfo {
  const exchanges = order.exchangeCommodities.map((line) => ({ ...line, goodsType: 1 }))
  const gifts = order.freebieCommodities.map((line) => ({ ...line, goodsType: 2 }))
  return {
    ...order,
    exchangeCommodities: exchanges,
    freebieCommodities: gifts,
    ...sortCoupons(held, order, tickedId),
    OrderExchangeCommodities: exchanges.filter(isForWholeOrder),
    exchangeCommoditiesNormal: exchanges.filter((line) => !isForWholeOrder(line)),
    OrderFreebieCommodities: gifts.filter(isForWholeOrder),
    freebieCommoditiesNormal: gifts.filter((line) => !isForWholeOrder(line)),
  }
}

/** Each package's lines, in the order in which the packages first occur. */
export const packagesOf = ({ setMeals }: SettlementResult): SettlementLine[][] =>
  Object.values(groupBy(setMeals, ({ setMealId }) => `#${setMealId}`))

/** What one package holds. */
export const getSealTxt = (lines: SettlementLine[]) =>
  lines.map(({ name, count, setMealCount, unit }) => `${name}${round(count / (setMealCount || 1))}${unit};`).join('')

const allLines = ({ commodities, exchangeCommodities, freebieCommodities, setMeals }: SettlementResult) => [
  ...commodities,
  ...exchangeCommodities,
  ...freebieCommodities,
  ...setMeals,
]

/** Ladder prices first. */
export const goodsListOf = (order: SettlementResult) =>
  allLines(order).toSorted((a, b) => (b.priceLadderId || 0) - (a.priceLadderId || 0))
export const getProductsCount = (order: SettlementResult) => uniqBy(allLines(order), ({ id }) => id).length

const hasKind = ({ juhuasuanActivityTypeList }: SettlementResult, ...kinds: number[]) =>
  (juhuasuanActivityTypeList ?? []).some((kind) => kinds.includes(kind))
/** Collective sales give the difference back afterwards, in cash or in coupons. */
export const judgeIsBackCash = (order: SettlementResult) => hasKind(order, 51, 53)
export const judgeIsBackCoupon = (order: SettlementResult) => hasKind(order, 52, 54)

/** Orders of trial products alone, or of collective sales alone that return cash, can't be paid with rebate money. */
export function refusesRebate({ commodities, activities }: SettlementResult) {
  if (!commodities.length) return false
  const isTrial = commodities.every(({ activityInfo }) => activityInfo?.type === ACTIVITY_TYPE.TrialProduct)
  const isCashBack =
    activities.length === commodities.length &&
    activities.every(
      ({ activityType, discountType }) =>
        activityType === ACTIVITY_TYPE.CostEffective && (discountType === 51 || discountType === 53),
    )
  return isTrial || isCashBack
}

/** Rewards that are charged for don't count towards coupons and activities; the buyer is told. */
export const isShowTxtTip = (order: SettlementResult) =>
  order.freebieAmountSum > order.freebiePreferential ||
  order.exchangeAmountSum > order.exchangePreferential ||
  !!order.serviceFreebieAmountSum ||
  order.setMealAmountSum > order.setMealPreferential

/** A plain amount is cut to cents, a rounded one rounded to them; both without sign and needless zeros. */
export const plainAmount = (value?: number) => String(Math.abs(cut(value)))
export const roundedAmount = (value?: number) => String(Math.abs(round(value)))

export interface RebateEstimate {
  returnOfMoney: number
  obtainingScenarios: number
}
/** Type 1: comes 30 minutes after payment; else once it has been reviewed. Count 0: nothing comes. */
export interface RebateTip {
  type: number
  count: number
}

export const rebateQuestion = ({ commodities, setMeals }: SettlementResult) => ({
  subGoodsList: [
    ...commodities.map(({ id, count, activityId, priceLimit }) => ({
      commodityId: id,
      qty: count,
      ...(activityId && { activityId }),
      actualPrice: priceLimit,
    })),
    ...setMeals.map(({ id, count, priceLimit }) => ({ commodityId: id, qty: count, actualPrice: priceLimit })),
  ],
})

export function rebateTip(order: SettlementResult, estimates: RebateEstimate[]): RebateTip {
  const byActivities = order.activityReturnOfMoneysAmount || 0
  const best = estimates.toSorted((a, b) => b.returnOfMoney - a.returnOfMoney)[0]
  const count = Math.max(byActivities, best?.returnOfMoney ?? 0)
  if (!count) return { type: 0, count: 0 }
  if (order.isJuhuasuan && judgeIsBackCoupon(order)) return { type: 1, count: byActivities }
  return { type: count === byActivities ? 1 : best.obtainingScenarios, count }
}

/** The exchange activity for the whole order whose step this order reaches, and what has been chosen from it. */
export function matchedExchange({ wholeOrder, activities }: SettlementResult) {
  const entry = wholeOrder?.isWholeOrder
    ? activity.getActivityWithId(wholeOrder.activityId)[wholeOrder.activityId]
    : undefined
  if (entry?.activityShape !== 2 || entry.activityType !== ACTIVITY_TYPE.Exchange) return undefined
  const { isMustTradeIn, discountType, activityName } = entry.activityInfo
  const step = entry.rule
    .find(({ id }) => id === wholeOrder.subActivityId)
    ?.ladder?.find(({ id }) => id === wholeOrder.activityGradientsId) as ActivityStep | undefined
  return {
    activity: entry,
    times: wholeOrder.times,
    chosen: activities.find(({ id }) => id === entry.id)?.freebies ?? [],
    step: step && ({ ...step, isMustTradeIn, isLoopFull: discountType % 2 === 0, activityName } satisfies MatchedStep),
  }
}

export const shorten = (text = '', length: number) => (text.length > length ? `${text.slice(0, length)}...` : text)

/** What a coupon takes off, from which amount on. */
export function couponText({
  lowestAmount,
  deductionType,
  deductionValue,
}: Pick<OrderCoupon, 'lowestAmount' | 'deductionType' | 'deductionValue'>) {
  return `满${lowestAmount}元立${deductionType === 1 ? `减${deductionValue}元` : `享${deductionValue}折`}`
}
