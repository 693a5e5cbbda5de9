/*
 * Works out how many pieces of a goods one cart line can hold when an activity takes part of them,
 * and where a change of the quantity ends. mostOf gives the upper bounds, limitsOf adds steps and
 * least quantities for both parts, and nextCount chooses the part that a change falls into and has
 * fitPart fit it through purchaseMethod. Nothing is remembered between calls, so the limits passed
 * along must come from the same goods and activity.
 */
import { ACTIVITY_TYPE, type ActivityRecord, type Commodity } from '@/core/commerce'
import {
  CountNote,
  NO_LIMIT,
  purchaseMethod,
  type AdjustedCount,
  type PurchaseAgreement,
  type PurchaseType,
  type SteppedLine,
} from '@/core/quantity'

export type GoodsTerms = Partial<Commodity> & Pick<Commodity, 'id'>
export type ActivityTerms = Partial<ActivityRecord>

/** The activity's stock is kept apart from the goods' stock. */
export const hasOwnStock = ({ isRealLock, isValidityPeriod, activityType }: ActivityTerms) =>
  !!isRealLock || !!isValidityPeriod || activityType === ACTIVITY_TYPE.CostEffective

/**
 * A missing, negative or unreadable number counts as 0, so unknown stock is treated as none.
 */
const positive = (value?: number | null) => Math.max(0, Number(value) || 0)

/**
 * The activity's stock is added only when it is kept apart; otherwise the same pieces would count
 * twice. With 100 and 10 the sum is 110 for isRealLock, and 100 without any of the marks.
 */
export const stockOf = (goods: GoodsTerms, activity: ActivityTerms) =>
  positive(goods.stock) + (hasOwnStock(activity) ? positive(activity.activityStock) : 0)

/** The most that one order may hold at the normal price. */
export const orderLimit = ({ maxNumber, stock }: Partial<Pick<Commodity, 'maxNumber' | 'stock'>>) =>
  purchaseMethod.checkMaxNumberOrStock(maxNumber ?? NO_LIMIT, positive(stock))

/** What the activity takes, and what the line can hold with it. Cheap: every card asks. */
export function mostOf(goods: GoodsTerms, activity: ActivityTerms) {
  const { checkMaxNumberOrStock } = purchaseMethod
  // Stock of its own that is missing means 0. Shared stock that is missing is taken from the
  // goods, while a given 0 stays 0.
  const activityStock = hasOwnStock(activity)
    ? positive(activity.activityStock)
    : positive(activity.activityStock ?? goods.stock)
  // Without an id there is no activity, and 0 here makes the whole line normal.
  const activityMax = activity.id
    ? checkMaxNumberOrStock(activity.maxNumber ?? goods.maxNumber ?? NO_LIMIT, activityStock)
    : 0
  const normalMax = orderLimit(goods)
  // Both parts may draw on the same stock: an activityMax of 10 and a normalMax of 100 add up to
  // 110, but with 100 in shared stock the line holds 100.
  return { activityStock, activityMax, normalMax, max: Math.min(activityMax + normalMax, stockOf(goods, activity)) }
}

/**
 * fitPart builds the keys from the part's name, so `activity` and `normal` need matching fields
 * that end in Max and Min.
 */
export interface LineLimits extends ReturnType<typeof mostOf> {
  normal: PurchaseAgreement
  activity: PurchaseAgreement
  normalMin: number
  activityMin: number
}

export function limitsOf(goods: GoodsTerms, activity: ActivityTerms): LineLimits {
  const { calcMinNumberWithMiddlePackage } = purchaseMethod
  const most = mostOf(goods, activity)
  // A middle package sets both the step and the least quantity: with packages of 10 and a
  // stepNumber of 5, both become 10. A 0 counts as missing and falls through to the goods' own
  // value, then to 1.
  const byPackage = goods.isMediumPacking ? goods.middlePackaging : 0
  const stepNumber = byPackage || goods.stepNumber || 1
  const purchaseNumber = byPackage || goods.purchaseNumber || 1
  // A limit of 0 is a real one. This is noted separately because a missing limit is replaced by
  // NO_LIMIT.
  const isReal = (value?: number | null) => value !== null && value !== undefined && value >= 0
  const normal = {
    stepNumber,
    purchaseNumber,
    maxNumber: goods.maxNumber ?? NO_LIMIT,
    stock: positive(goods.stock),
    hasRealMaxNumber: isReal(goods.maxNumber),
  }
  // What the activity leaves open it takes from the goods, package size included.
  const own = {
    stepNumber: activity.stepNumber || stepNumber,
    purchaseNumber: activity.purchaseNumber || purchaseNumber,
    maxNumber: activity.maxNumber ?? normal.maxNumber,
    stock: most.activityStock,
    hasRealMaxNumber: isReal(activity.maxNumber) || normal.hasRealMaxNumber,
  }
  return {
    ...most,
    normal,
    activity: own,
    normalMin: calcMinNumberWithMiddlePackage(purchaseNumber, normal.maxNumber, normal.stock, goods),
    activityMin: activity.id ? calcMinNumberWithMiddlePackage(own.purchaseNumber, own.maxNumber, own.stock, goods) : 0,
  }
}

/** The line as the size of a tap's step needs it. */
export const steppedLine = (
  goods: GoodsTerms,
  activity: ActivityTerms,
  limits: LineLimits,
  cartNum: number,
): SteppedLine => ({
  cartNum,
  activityMin: limits.activityMin,
  activityMax: limits.activityMax,
  normalMin: limits.normalMin,
  normalMax: limits.normalMax,
  purchaseNumber: limits.normal.purchaseNumber,
  stepNumber: limits.normal.stepNumber,
  activityPurchaseNumber: limits.activity.purchaseNumber,
  activityStepNumber: limits.activity.stepNumber,
  activityInfo: activity,
  productInfo: goods,
})

/** Fits one part of the line to what can be ordered. */
export function fitPart(
  part: 'activity' | 'normal',
  purchaseType: PurchaseType,
  value: number,
  goods: GoodsTerms,
  activity: ActivityTerms,
  limits: LineLimits,
  isCanReduceToZero: boolean,
): AdjustedCount {
  // stock, least and most are those of the one part, while commodityMax still bounds the whole
  // line.
  const { purchaseNumber, stepNumber, stock, hasRealMaxNumber } = limits[part]
  return purchaseMethod.adjustCount({
    purchaseType,
    value,
    purchaseNumber,
    stepNumber,
    stock,
    maxNumber: limits[`${part}Max`],
    min: limits[`${part}Min`],
    commodityMax: limits.max,
    productInfo: goods,
    activityInfo: activity,
    adjustCountType: `${part}CountChange`,
    isCanReduceToZero,
    agreement: { hasRealMaxNumber },
  })
}

export interface NextCount {
  /** 0: the goods leaves the cart. */
  count: number
  /** Why it went no further, for the buyer. */
  notice: string
}

/**
 * The quantity after a tap or a typed number. An increase fills the activity's part first and stops at its limit;
 * only the next one goes beyond.
 */
export function nextCount(
  kind: PurchaseType,
  change: number,
  now: number,
  goods: GoodsTerms,
  activity: ActivityTerms,
  limits: LineLimits,
): NextCount {
  const { activityMax, normalMax, max } = limits
  // A typed number replaces the quantity, a tap adds its signed change to it.
  let target = kind === 'update' ? change : now + change
  if (target <= 0) return { count: 0, notice: '' }
  // From 8 with an activityMax of 10, adding 4 gives 10 instead of 12. At 10 this no longer
  // applies, so the next tap reaches 11.
  if (now < activityMax) target = Math.min(target, activityMax)
  // Pieces past activityMax are fitted by themselves: a target of 11 over 10 fits 1 as normal.
  // With no activity activityMax is 0, and the whole target is normal.
  const isBeyond = target > activityMax
  const fitted = isBeyond
    ? fitPart('normal', kind, target - activityMax, goods, activity, limits, true)
    : fitPart('activity', kind, target, goods, activity, limits, true)
  // With an activity, a removal reported for the normal part doesn't empty the line, since the
  // activity's part is still in the cart.
  if (fitted.type === CountNote.Remove && (!activity.id || target < activityMax)) return { count: 0, notice: '' }

  const stock = stockOf(goods, activity)
  // The target is compared, not the fitted count. Going from 19 to 20 with a maxNumber of 20
  // reaches the limit of an order; reaching the stock takes precedence in the wording.
  const atLimit = kind !== 'minus' && target >= Math.min(stock, activity.id ? max : normalMax)
  const notice = !atLimit
    ? ''
    : fitted.type === CountNote.Largest || target >= stock
      ? '已达到最大加购数'
      : fitted.type === CountNote.OrderLimit
        ? `单笔订单限购(${max}${goods.unit || '盒'})`
        : ''
  // The activity's part was subtracted before fitting, so it is put back here.
  return { count: fitted.cartNum + (isBeyond ? activityMax : 0), notice }
}
