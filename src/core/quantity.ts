import { fullReductionDiscountPrice, getRule } from './activityText'
import type { ActivityRecord, Commodity, PackagingRule } from './commerce'
import { alert } from './feedback'
import { div, mul } from './money'

/**
 * How many pieces of a goods can be ordered. Quantities lie on a grid of start and step; above a threshold they are
 * whole middle packages, and further up whole cases. A line of the cart has an activity part, which fills first, and a
 * normal part; each is fitted by itself.
 */

/** Stands for "no limit". */
export const NO_LIMIT = 9_999_999

type Count = number | null | undefined
export type PurchaseType = 'add' | 'minus' | 'update'
export type Packaged = Partial<PackagingRule>

/** What holds for one part of a line. */
export interface PurchaseAgreement {
  stepNumber: number
  /** The least that can be bought. */
  purchaseNumber: number
  maxNumber: number
  stock: number
  /** The goods or the activity names a maximum of its own. */
  hasRealMaxNumber: boolean
}

/** What `adjustCount` has to say about a quantity. */
export const CountNote = { Accepted: 1, OrderLimit: 2, Largest: 3, Remove: 4 } as const
export interface AdjustedCount {
  cartNum: number
  type: number
}

interface Adjustment {
  purchaseType: PurchaseType
  /** Of this part alone. */
  value: number
  purchaseNumber: number
  stepNumber: number
  maxNumber: number | null
  stock: number
  min: number
  /** The most of the whole line. */
  commodityMax: number
  productInfo: Packaged & Partial<Pick<Commodity, 'name' | 'maxNumber'>>
  activityInfo: Partial<Pick<ActivityRecord, 'id' | 'maxNumber'>>
  adjustCountType: 'activityCountChange' | 'normalCountChange'
  isCanReduceToZero?: boolean
  agreement: Pick<PurchaseAgreement, 'hasRealMaxNumber'>
}

/** A line of the cart as the size of the next tap's step needs it. */
export interface SteppedLine {
  cartNum: number
  activityMin: number
  activityMax: number
  normalMin: number
  normalMax: number
  purchaseNumber: number
  stepNumber: number
  activityPurchaseNumber?: number
  activityStepNumber?: number
  activityInfo: { id?: string }
  productInfo: Packaged
}

const up = (value: number, size: number) => (size ? Math.ceil(value / size) * size : 0)
const down = (value: number, size: number) => (size ? Math.floor(value / size) * size : 0)
const rest = (value: number, size: number) => (size ? value % size : 0)

/** Sizes and thresholds in pieces. Infinity: nothing is rounded to this package. */
function packagesOf(goods: Packaged) {
  const { middlePackageThresholdNum, packageThresholdNum, middleMaxUnderPackage } = getPackageThresholdNum(goods)
  const [middle, whole] = [goods.middlePackaging ?? 0, goods.packageQuantity ?? 0]
  return {
    middle,
    whole,
    middleMaxUnderPackage,
    middleFrom: middle ? (middlePackageThresholdNum ?? Infinity) : Infinity,
    wholeFrom: whole ? (packageThresholdNum ?? Infinity) : Infinity,
  }
}

function getPackageThresholdNum(goods: Packaged) {
  const threshold = (isOn?: boolean, size?: number, percent?: number) =>
    isOn ? mul(size, div(percent, 100, -1), -1) : null
  const packageThresholdNum = threshold(
    goods.isAutoPackageQuantity,
    goods.packageQuantity,
    goods.autoPackageQuantityValue,
  )
  return {
    middlePackageThresholdNum: threshold(
      goods.isAutoMiddlePackaging,
      goods.middlePackaging,
      goods.autoMiddlePackagingValue,
    ),
    packageThresholdNum,
    middleMaxUnderPackage: calcMiddleMaxNumUnderPackage(goods.middlePackaging ?? 0, packageThresholdNum),
  }
}

/** The largest number of whole middle packages that isn't rounded up to a case. */
const calcMiddleMaxNumUnderPackage = (middle: number, threshold: Count) =>
  (threshold ?? 0) - rest(threshold ?? 0, middle)

/** The smallest grid value not below the value. */
const roundUp = (value: number, start: number, step: number) => start + up(value - start, step || 1)

/** The grid value next to a ceiling. */
const calcMaxNumUnderMiddlePackage = (start: number, step: number, ceiling: number) =>
  ceiling - rest(ceiling - start, step)

/** The next whole middle packages, or whole cases from the case threshold on. */
function adjustMiddleCount(value: number, goods: Packaged): number {
  const { middle, whole, wholeFrom } = packagesOf(goods)
  const loose = rest(value, whole)
  const rounded = value <= wholeFrom ? up(value, middle) : value
  if (rounded <= wholeFrom) return rounded
  return loose > wholeFrom ? up(rounded, whole) : down(rounded, whole) + up(rest(rounded, whole), middle)
}

/** The nearest quantity of one part that can be ordered, and what the buyer must be told. */
function adjustCount({
  purchaseType,
  value,
  purchaseNumber,
  stepNumber,
  maxNumber,
  stock,
  min,
  commodityMax,
  productInfo,
  activityInfo,
  adjustCountType,
  isCanReduceToZero = true,
  agreement,
}: Adjustment): AdjustedCount {
  const isActivityPart = adjustCountType === 'activityCountChange'
  const isMinus = purchaseType === 'minus'
  const originalMaxNumber =
    (isActivityPart ? (activityInfo.maxNumber ?? productInfo.maxNumber) : productInfo.maxNumber) ?? 0
  const { middleFrom } = packagesOf(productInfo)

  const fallback = activityInfo.id && !isActivityPart && isMinus ? 0 : min
  let count = fallback
  if (value)
    count = value <= middleFrom ? roundUp(value, purchaseNumber, stepNumber) : adjustMiddleCount(value, productInfo)
  else if (purchaseType === 'update') count = roundUp(0, purchaseNumber, stepNumber) || fallback
  // The grid may have lifted it over the threshold.
  if (count > middleFrom) count = adjustMiddleCount(count, productInfo)
  if (count) count = Math.max(Math.min(count, maxNumber ?? NO_LIMIT), min)

  let type: number = CountNote.Accepted
  if (!isMinus) {
    if (value >= stock) type = CountNote.Largest
    if (isActivityPart && !stock) type = CountNote.OrderLimit
    if (agreement.hasRealMaxNumber && maxNumber && maxNumber <= count && count <= stock) {
      type =
        originalMaxNumber > stock || (count === stock && originalMaxNumber < stock)
          ? CountNote.Largest
          : CountNote.OrderLimit
    }
  } else if (count <= 0) type = CountNote.Remove
  if (!value && purchaseType === 'update') {
    count = isCanReduceToZero ? 0 : min
    type = count ? CountNote.Accepted : CountNote.Remove
  }

  const { middlePackaging, packageQuantity, autoMiddlePackagingValue, autoPackageQuantityValue, name } = productInfo
  const { middlePackageThresholdNum, packageThresholdNum } = getPackageThresholdNum(productInfo)
  console.debug({
    adjustCountType,
    purchaseType,
    name,
    value,
    purchaseNumber,
    stepNumber,
    maxNumber,
    commodityMax,
    stock,
    min,
    middlePackaging,
    packageQuantity,
    autoMiddlePackagingValue,
    autoPackageQuantityValue,
    middlePackageThresholdNum,
    packageThresholdNum,
    countForAdjust: count,
    isCanReduceToZero,
    hasRealMaxNumber: agreement.hasRealMaxNumber,
    originalMaxNumber,
    type,
  })
  return { cartNum: count, type }
}

/** The least that a part can hold. */
function calcMinNumberWithMiddlePackage(
  purchaseNumber: Count,
  maxNumber: Count,
  stock: Count,
  goods: Packaged,
): number {
  const most = Math.min(maxNumber ?? 0, stock ?? 0)
  const { middle, middleFrom, whole, wholeFrom } = packagesOf(goods)
  let least = Math.min(purchaseNumber ?? 0, most)
  if (least > middleFrom) least = up(least, middle)
  if (least > wholeFrom) least = up(least, whole)
  return Math.max(0, Math.min(least, most))
}

/** The most that a part can hold. */
const checkMaxNumberOrStock = (maxNumber: Count, stock: number) =>
  maxNumber ? Math.max(0, Math.min(maxNumber, stock)) : stock

const toAddCarCheckLimit = (value: number, _start: Count, step: Count, limit: Count) =>
  limit && (!step || value >= limit) ? limit : value

/** By how much a tap on plus raises the quantity. */
function getPlusStepNumber(line: SteppedLine): number {
  const { cartNum, activityMin, activityMax, normalMin, stepNumber, activityStepNumber, activityInfo, productInfo } =
    line
  const fillsActivity = !!activityInfo.id && cartNum < activityMax
  const count = fillsActivity || !activityInfo.id ? cartNum : cartNum - activityMax
  const { middle, middleFrom } = packagesOf(productInfo)
  if (count > middleFrom) return middle
  if (count) return fillsActivity ? activityStepNumber || stepNumber : stepNumber
  return fillsActivity ? activityMin : normalMin
}

/** By how much a tap on minus lowers it. */
function getMinusStepNumber(line: SteppedLine): number {
  const { cartNum, activityMax, activityInfo, productInfo } = line
  const isActivityPart = !!activityInfo.id && cartNum <= activityMax
  const count = isActivityPart || !activityInfo.id ? cartNum : cartNum - activityMax
  const [min, max, step, start] = isActivityPart
    ? [
        line.activityMin,
        activityMax,
        line.activityStepNumber || line.stepNumber,
        line.activityPurchaseNumber || line.purchaseNumber,
      ]
    : [line.normalMin, line.normalMax, line.stepNumber, line.purchaseNumber]
  if (count <= min) return min

  const { middle, middleFrom, whole, wholeFrom, middleMaxUnderPackage } = packagesOf(productInfo)
  if (count <= middleFrom) return Math.abs(step)
  const largestLoose = calcMaxNumUnderMiddlePackage(start, step, middleFrom)
  const roundsCases = wholeFrom < Infinity
  if (count === max && count >= middle) {
    // The most that can be had needn't be whole packages; the next tap comes back to them.
    const loose = roundsCases ? rest(count, whole) : count
    const target = count - loose + (loose > wholeFrom ? middleMaxUnderPackage : down(loose, middle))
    return count - target || middle
  }
  if (count === middle) return middle - largestLoose
  if (roundsCases && !rest(count, whole))
    return whole - (count === whole && !middleMaxUnderPackage ? largestLoose : middleMaxUnderPackage)
  return count > middle ? middle : count - largestLoose
}

/** The cart is full. Nothing waits for the answer. */
const commodityTypeLimitAlert = () =>
  void alert({
    title: '购物车容量不足',
    message:
      '抱歉，本次商品加购后，购物车将达到最大商品品种数上限 （450 种）。\n请先将购物车内商品结算后，\n再加购新的商品。',
    confirmText: '好的',
    closeOnClickOverlay: true,
  })

export const purchaseMethod = {
  getPackageThresholdNum,
  roundUp,
  adjustMiddleCount,
  calcMaxNumUnderMiddlePackage,
  calcMiddleMaxNumUnderPackage,
  adjustCount,
  calcMinNumberWithMiddlePackage,
  checkMaxNumberOrStock,
  toAddCarCheckLimit,
  getPlusStepNumber,
  getMinusStepNumber,
  fullReductionDiscountPrice,
  getRule,
  commodityTypeLimitAlert,
}
