/*
 * Maps a settlement line to the texts and tags of a goods row, without drawing anything. Flags
 * tell how the line came into the order, and they decide which badge, marks, prices and subtotal
 * it gets. `rowView` gathers the results of small helpers, one for each area of the row, so a rule
 * for one area can change without touching the others. Gifts of a platform service have a simpler
 * view of their own, which shares the marks, the paid price and the subtotal.
 */
import { ACTIVITY_TYPE, activityLabel } from '@/core/commerce'
import { HEALTH_CARE_TYPE } from '@/core/enums/base'
import { activityBadge, type Badge } from '@/core/goodsBadge'
import { cut, mul } from '@/core/money'
import type { SettlementLine } from '@/core/orders'
import { _showProductProfit } from '@/core/priceText'
import type { RowView } from '@/kit/GoodsRow/rowView'

/** How a line came into the order. Plain goods have no flag; all others are `isGift`. */
export interface RowFlags {
  isGift?: boolean
  /** Exchange goods … */
  isOrderGift?: boolean
  /** … and gifts of an activity for the whole order. */
  isOrderExchange?: boolean
  /** One goods of a package. */
  isSeal?: boolean
  /**
   * A prize sets `isGift` as well, so its badge has to be decided before the gift branches.
   */
  isReward?: boolean
}

/**
 * Cuts to four decimals without rounding up, so 12.345678 shows as 12.3456.
 */
const amount = (value: number) => String(cut(value, 4))
/**
 * A price of 0 or a missing one shows as 0.00, not as a bare 0.
 */
const paidPrice = ({ priceLimit }: SettlementLine) => (priceLimit ? amount(priceLimit) : '0.00')
const subtotal = ({ priceLimit, count }: SettlementLine) =>
  `小计：¥${priceLimit ? amount(mul(priceLimit, count)) : '0.00'}`

/**
 * Under these activities the normal price is struck out beside the paid one; a full reduction
 * isn't among them, so its row shows one price.
 */
const loweredPrice: number[] = [ACTIVITY_TYPE.SpecialPrice, ACTIVITY_TYPE.Seckill, ACTIVITY_TYPE.Expiry]
const isForWholeOrder = ({ isOrderGift, isOrderExchange }: RowFlags) => !!(isOrderGift || isOrderExchange)

/**
 * The order of the checks matters. A prize wins over everything, plain and package goods keep
 * their activity's badge, and the flags for the whole order come before the goods type, because
 * exchange goods for the whole order also have `goodsType` 1.
 */
function badgeOf({ goodsType, activityInfo }: SettlementLine, flags: RowFlags): Badge | undefined {
  // For goods of a whole-order activity this stays undefined, so their badge carries no rule text.
  const activity = activityInfo && !isForWholeOrder(flags) ? activityBadge(activityInfo) : undefined
  // Replaces the badge's text but keeps the activity's rule, or its text where it has no rule, so
  // the buyer can still read the terms.
  const own = (text: string, isBlue = false): Badge => ({ text, isBlue, rule: activity?.rule ?? activity?.text })
  if (flags.isReward) return own('奖品')
  if (!flags.isGift || flags.isSeal) return activity
  if (flags.isOrderGift) return own('订单换购', true)
  if (flags.isOrderExchange) return own('订单赠品')
  return goodsType === 1 ? own('换购', true) : goodsType === 2 ? own('赠品') : activity
}

function marksOf({ isNearExpiry, isNewProduct, commodityType }: SettlementLine, { isGift, isSeal }: RowFlags) {
  // Gifts show no marks, except goods of a package, which are flagged as gifts too but need the
  // package mark.
  if (isGift && !isSeal) return []
  return [
    isSeal && '套餐',
    !isSeal && isNearExpiry && '近效期',
    !isSeal && isNewProduct && '新品',
    commodityType === 5 && '副品',
  ].filter((mark) => typeof mark === 'string')
}

function tagsOf(line: SettlementLine, { isGift }: RowFlags, showsMaker: boolean): RowView['tags'] {
  const { activityInfo: activity, healthCareType } = line
  // Gifts get no activity tag, as their badge already names the activity.
  const label = !isGift && activity && activityLabel(activity.type, activity.activityMarketingType, '未购进品')
  // Strong tags come before plain ones in the row, and entries that are false or empty are
  // filtered out at the end.
  const strong = [
    line.isPayHighApply && '买贵就赔',
    showsMaker && line.limitBuyCount > 0 && `限购${line.limitBuyCount}`,
    label,
  ]
  const plain = [
    healthCareType > 1 && HEALTH_CARE_TYPE[healthCareType],
    line.isMedicalOverallPlanning && '统筹',
    line.isMedicalBaseDrug && '基药',
    line.isMedicalGather && '集采',
    line.countryCode && '国家码',
    line.isCinemaLine && '院线',
  ]
  return [...strong.map((text) => ({ text, isStrong: true })), ...plain.map((text) => ({ text }))].filter(
    (tag): tag is RowView['tags'][number] => !!tag.text,
  )
}

/**
 * Gives the paid and the struck price. For exchange goods at 8.5 with a normal price of 10, 8.5 is
 * paid and 10 is struck.
 */
function pricesOf(line: SettlementLine, flags: RowFlags): Pick<RowView, 'lead' | 'paid' | 'struck'> {
  const { goodsType, isDrug, price, activityInfo } = line
  const lead = activityInfo?.type === ACTIVITY_TYPE.Seckill ? '秒杀价' : ''
  // Medicines can't be given away, so a price is asked for them.
  if (goodsType === 2 && !isDrug)
    return { lead: `${lead}${price ? '赠品价值：' : ''}`, paid: '', struck: price ? amount(price) : '' }
  // Exchange goods, gifts, package goods and goods of a whole-order activity have the normal price
  // struck out whatever their activity type is.
  const isLowered =
    !!goodsType || flags.isSeal || isForWholeOrder(flags) || loweredPrice.includes(activityInfo?.type ?? 0)
  return { lead, paid: paidPrice(line), struck: isLowered ? amount(price) : '' }
}

/** `showsMaker`: the mall shows makers and purchase limits, and keeps margins to itself. */
export function rowView(line: SettlementLine, flags: RowFlags, showsMaker: boolean): RowView {
  const { manufacturer, specifications, expiryDate, retailPrice, priceLimit, count } = line
  // Package goods are flagged as gifts but are laid out like plain goods on the right, with a
  // count in place of a subtotal; their tags and foot stay empty.
  const { isGift, isSeal } = flags
  return {
    badge: badgeOf(line, flags),
    marks: marksOf(line, flags),
    quantity: isGift && !isSeal ? `数量：${count}` : '',
    notes: [
      showsMaker && manufacturer,
      !isSeal && specifications,
      !isSeal && expiryDate && `效期优于${expiryDate}`,
    ].filter((note) => !!note) as string[],
    tags: isSeal ? [] : tagsOf(line, flags, showsMaker),
    ...pricesOf(line, flags),
    right: isGift && !isSeal ? subtotal(line) : `x ${count}`,
    foot: isGift
      ? []
      : [
          ...(showsMaker
            ? []
            : [`最低零售价${amount(retailPrice)} | 毛利率${_showProductProfit(retailPrice, priceLimit)}%`]),
          subtotal(line),
        ],
  }
}

/** A gift that comes with a service of the platform. */
export function serviceGiftView(line: SettlementLine, isGift: boolean): RowView {
  // Near expiry is cleared before the marks are worked out, so that mark never shows here. With
  // `isGift` the count moves to the quantity text and the subtotal to the right; without it the
  // subtotal stands in the foot.
  const { specifications, expiryDate, healthCareType, countryCode, count, price } = line
  return {
    badge: { text: '赠品' },
    marks: marksOf({ ...line, isNearExpiry: false }, { isGift }),
    quantity: isGift ? `数量：${count}` : '',
    notes: [specifications, expiryDate && `效期优于${expiryDate}`].filter(Boolean),
    tags: [healthCareType > 1 && HEALTH_CARE_TYPE[healthCareType], countryCode && '国家码']
      .filter((text) => typeof text === 'string' && !!text)
      .map((text) => ({ text: text as string })),
    lead: '',
    paid: paidPrice(line),
    struck: String(price),
    right: isGift ? subtotal(line) : `x ${count}`,
    foot: isGift ? [] : [subtotal(line)],
  }
}
