/*
 * Turns an ordered line into the texts of a goods row. `orderRow` chooses the price that counts
 * and passes it to `pricesOf`, while `marksOf`, `tagsOf` and `orderBadge` fill the labels from the
 * same line and flags. The flags say where the line is shown, and `isSeal` takes precedence over
 * `isGift` wherever the two differ, because goods of a package carry both. `sealTxt` stands apart
 * and describes a whole package from its lines.
 */
import { ACTIVITY_TYPE } from '@/core/commerce'
import { cut, div, mul } from '@/core/money'
import type { OrderLine } from '@/core/orders'
import { _showProductProfit } from '@/core/priceText'
import type { RowView } from '@/kit/GoodsRow/rowView'
import { orderBadge } from './orderBadge'

export interface OrderRowFlags {
  /** The order's collective sale has been worked out, and has lowered its price. */
  isFinish?: boolean
  /** A gift, exchange goods or one of a package. */
  isGift?: boolean
  /** 1: the store ordered for itself. */
  buyerType?: number
  /** A salesman pays, so what counts is what is due. */
  isSalesman?: boolean
  /** One goods of a package. */
  isSeal?: boolean
  /**
   * Passed to `orderBadge`, where it names lines that have no freebie badge.
   */
  tagName?: string
}

/**
 * These activities strike the original price at once, without waiting for `isFinish`.
 */
const loweredPrice: number[] = [ACTIVITY_TYPE.SpecialPrice, ACTIVITY_TYPE.Seckill, ACTIVITY_TYPE.Expiry]
/**
 * Lets conditions be written inline: false, null, numbers and empty texts all fall out.
 */
const texts = (...list: unknown[]) => list.filter((text): text is string => typeof text === 'string' && !!text)

/** At most four decimals, cut. */
export const floorNumber = (value?: number | null) =>
  value === undefined || value === null ? '0.00' : String(cut(value, 4))
/**
 * A zero or missing price reads 0.00; otherwise 12.5 for 3 pieces gives 37.5.
 */
export const subtotalText = (price: number | undefined, count: number) =>
  `小计：¥${price ? floorNumber(mul(price, count)) : '0.00'}`

/**
 * Goods of a package show only that mark, and other gifts show none.
 */
function marksOf({ isNearExpiry, isNewProduct, commodityType }: OrderLine, { isGift, isSeal }: OrderRowFlags) {
  if (isSeal) return ['套餐']
  return isGift ? [] : texts(isNearExpiry && '近效期', isNewProduct && '新品', commodityType === 5 && '副品')
}

function tagsOf(line: OrderLine, { isGift, isSeal }: OrderRowFlags): RowView['tags'] {
  // Inside a package all other tags, the activity included, are left out.
  if (isSeal) return line.isOverallPlanning ? [{ text: '统筹' }] : []
  // Marketing type 2 puts 未购进品 before the activity's name. Gifts skip this, as their badge already
  // tells how they came.
  const activity =
    !isGift && line.activityType ? `${line.activityMarketingType === 2 ? '未购进品' : ''}${line.activityTypeName}` : ''
  const plain = texts(
    line.commodityHealthCareType > 1 && line.commodityHealthCareTypeName,
    line.isMedicalOverallPlanning && '统筹',
    line.isMedicalBaseDrug && '基药',
    line.isMedicalGather && '集采',
    line.commodityCountryCode && '国家码',
    line.isCinemaLine && '院线',
  )
  return [
    ...texts(line.isPayHighApply && '买贵就赔', activity).map((text) => ({ text, isStrong: true })),
    ...plain.map((text) => ({ text })),
  ]
}

function pricesOf(
  line: OrderLine,
  price: number,
  { isFinish, isSeal }: OrderRowFlags,
): Pick<RowView, 'lead' | 'paid' | 'struck'> {
  const { activityType, isDrug, originalPrice, goodsType } = line
  // Marked exchanges and gifts and the goods of a package count as lowered whatever their
  // activity.
  const isLowered = loweredPrice.includes(activityType ?? 0) || !!goodsType || !!isSeal
  // This activity lowers the price only afterwards, so the original is struck once `isFinish` is
  // set and not before.
  const wasLoweredLater = activityType === ACTIVITY_TYPE.CostEffective && !!isFinish
  // Goods that are no drug get an empty `paid`, and 价值 as their lead if the price was lowered.
  // Both leads can apply, and are then joined without a space.
  return {
    lead: texts(activityType === ACTIVITY_TYPE.Seckill && '秒杀价', isLowered && !isDrug && '价值').join(''),
    paid: isDrug ? floorNumber(price) : '',
    struck: isLowered || wasLoweredLater ? floorNumber(originalPrice) : '',
  }
}

/** `hasDorv`: the mall shows makers, and keeps margins to itself. */
export function orderRow(line: OrderLine, flags: OrderRowFlags, hasDorv: boolean): RowView {
  const {
    isDrug,
    manufacturer,
    specifications,
    unit,
    expiryDate,
    isExpiryDateMarkRed,
    retailPrice,
    actualPrice,
    payablePrice,
    buyCount,
  } = line
  const { isGift, isSeal, isSalesman, buyerType, tagName } = flags
  // Affects the paid price and the subtotal; the margin below still uses `actualPrice`.
  const price = isSalesman ? payablePrice : actualPrice
  const subtotal = subtotalText(price, buyCount)
  // The margin is shown only to a store that ordered for itself.
  const retail = `最低零售价${floorNumber(retailPrice)}${buyerType === 1 ? ` | 毛利率${_showProductProfit(retailPrice, actualPrice)}%` : ''}`
  // Goes either to the notes or, when marked red, to the warning, never to both.
  const expiry = !isSeal && expiryDate ? `效期优于${expiryDate}` : ''
  // A gift outside a package has its count in `quantity` and its subtotal on the right. All others
  // show the count on the right, and any gift, packaged or not, has an empty foot.
  return {
    badge: orderBadge(line, tagName),
    marks: marksOf(line, flags),
    quantity: isGift && !isSeal ? `数量：${buyCount}` : '',
    notes: texts(
      hasDorv && isDrug && manufacturer,
      !isSeal && (isDrug || specifications) && `${specifications}/${unit}`,
      !isExpiryDateMarkRed && expiry,
    ),
    warning: isExpiryDateMarkRed ? expiry : '',
    tags: tagsOf(line, flags),
    ...pricesOf(line, price, flags),
    right: isGift && !isSeal ? subtotal : `x ${buyCount}`,
    foot: isGift ? [] : texts(!hasDorv && retail, subtotal),
  }
}

/** What one package holds. */
export const sealTxt = (lines: OrderLine[]) =>
  lines
    .map(
      ({ commodityName, buyCount, setMealCount, unit }) =>
        `${commodityName}${div(buyCount, setMealCount || 1)}${unit};`,
    )
    .join('')
