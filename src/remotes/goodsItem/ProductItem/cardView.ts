/*
 * Turns a goods, its activity and two display flags into the texts, tags and numbers that a card
 * shows. cardView works out the price first, because the retail line needs it for the margin, and
 * hands most other parts to a helper of their own. The helpers keep no state; a part that doesn't
 * apply comes back as an empty text or undefined. Prices in the ladder and in the collective
 * progress become ??? for a tourist.
 */
import { lowersPrice, priceView, type PriceView } from '@/core/activityPrice'
import { ACTIVITY_TYPE, activityLabel, type ActivityRecord, type Commodity } from '@/core/commerce'
import { parseDate } from '@/core/dates'
import { fixed } from '@/core/money'
import { _showProductProfit } from '@/core/priceText'

/** `strong` tags speak of a price, the others of the goods. */
export interface CardTag {
  text: string
  strong?: boolean
}

/** Everything that a goods card says, worked out once for each record. */
export interface CardView {
  marks: string[]
  tags: CardTag[]
  price: PriceView
  /** Why the store can't buy it; empty: it can. */
  barrier: string
  /** How far a seckill or a collective sale has come, in percent. */
  progress?: { percent: number; text: string }
  ladder: string
  retail: string
  /** Until the store's exclusive sale ends. */
  release?: { days: number; isSoon: boolean; isNear: boolean }
}

const insurance: Record<number, string> = { 2: '甲类', 4: '乙类', 8: '医保' }

/**
 * The first match wins, so a withdrawn goods that is also sold out reads 该商品平台不再销售. The comparison
 * with false matters: a record that lacks isValid or isPutaway isn't taken for a withdrawn one.
 */
function barrierOf(goods: Commodity): string {
  if (goods.isValid === false || goods.isPutaway === false) return '该商品平台不再销售'
  if (goods.isControl) return '商品已被专销'
  if (goods.isOutBusinessScope) return '超出经营范围'
  return goods.isSoldOut ? '补货中' : ''
}

export function tagsOf(goods: Commodity, activity: ActivityRecord | null | undefined, showsLimit: boolean): CardTag[] {
  const isForNew = activity?.activityInfo.activityMarketingType === 2
  const label =
    activity && activityLabel(activity.activityType, activity.activityInfo.activityMarketingType, '未购进品')
  // A ladder is announced where there is no offer label, or where the offer has marketing type 2;
  // any other label keeps its place.
  const offer = goods.priceLadder && (!label || isForNew) ? '阶梯' : (label ?? '')
  const isCrowded = goods.canReceiveCoupons && isForNew && goods.healthCareType > 1
  // Conditions leave false, 0, undefined or an empty text in the array, and an unknown
  // healthCareType a tag without text; the filter below drops them all. The order here is the
  // order of the result.
  const tags: (CardTag | false | '' | 0 | undefined)[] = [
    goods.isOverallPlanning && { text: '统筹' },
    goods.isPayHighApply && { text: '买贵就赔', strong: true },
    showsLimit && goods.limitBuyCount > 0 && { text: `限购${goods.limitBuyCount}${goods.unit || '盒'}`, strong: true },
    offer && { text: offer, strong: true },
    goods.canReceiveCoupons && { text: '优惠券', strong: true },
    { text: insurance[goods.healthCareType] ?? '' },
    goods.countryCode && !isCrowded && { text: '国家码' },
    goods.isGather && { text: '集采' },
    goods.isCinemaLine && { text: '院线' },
  ]
  return tags.filter((tag): tag is CardTag => !!tag && !!tag.text)
}

/** The step of a collective sale that is reached: a price, or its place. */
function levelText(activity: ActivityRecord, sold: number, isTourist: boolean) {
  const steps = activity.rule.find(({ id }) => id === activity.subActivityId)?.ladder ?? []
  // Needs the steps in rising order of limitValue, since the last match counts. With steps at 100
  // and 500, 250 sold gives index 0 and so the first step's price, or 第1档.
  const reached = steps.findLastIndex(({ limitValue = 0 }) => limitValue <= sold)
  if (reached < 0) return ''
  return lowersPrice(activity)
    ? `已降至${isTourist ? '???' : steps[reached].preferentialValue}元 `
    : `已达第${reached + 1}档优惠 `
}

function progressOf(
  goods: Commodity,
  activity: ActivityRecord | null | undefined,
  isTourist: boolean,
): CardView['progress'] {
  if (!activity) return undefined
  // The goods' own figures go before the activity's, and ?? lets a 0 of the goods stand.
  const percent = goods.jhsSchedule ?? activity.jhsSchedule ?? 0
  if (activity.activityType === ACTIVITY_TYPE.Seckill)
    return { percent, text: `已售${goods.activitySalesVolume ?? activity.activitySalesVolume ?? 0} ${percent}%` }
  if (activity.activityType !== ACTIVITY_TYPE.CostEffective) return undefined
  const sold = goods.soldStatistics ?? activity.soldStatistics ?? 0
  const isBySales = [51, 52].includes(activity.activityInfo.discountType)
  const text = percent >= 100 ? '已完成' : isBySales ? `已售${sold}${goods.unit || '盒'}` : `已有${sold}人参与`
  return { percent: Math.min(100, percent), text: levelText(activity, sold, isTourist) + text }
}

/** "单价4~5元，大于50盒4元，小于等于50盒4.5元，小于等于10盒5元" */
export function ladderText(ladder: Commodity['priceLadder'], isTourist: boolean): string {
  if (!ladder?.length) return ''
  // A copy, because reversing in place would turn round the ladder of the record itself. The
  // largest quantity now comes first.
  const steps = ladder.toReversed()
  const price = (value: number) => (isTourist ? '???' : `${value}`)
  const range = isTourist ? '???' : `${steps[0].price}~${steps.at(-1)!.price}`
  if (steps.length === 1) return `单价${price(steps[0].price)}元`
  // The top step is worded by the count of the next one: steps at 10, 50 and 100 give 大于50盒, then
  // 小于等于50盒 and 小于等于10盒. The return above guarantees that steps[1] exists.
  return `单价${range}元，${steps.map((step, index) => `${index ? `小于等于${step.count}` : `大于${steps[1].count}`}盒${price(step.price)}元`).join('，')}`
}

function releaseOf({ controlInfo }: Commodity): CardView['release'] {
  if (!controlInfo?.isControl || !controlInfo.releaseTime) return undefined
  const [release, now] = [parseDate(controlInfo.releaseTime), parseDate(undefined)]
  if (!release.isAfter(now)) return undefined
  // A day count from midnight is at least as long as one from now, so isNear doesn't hold without
  // isSoon. A missing expirationDays counts as 0.
  const isWithin = (from: typeof now) => release.diff(from, 'day') <= (controlInfo.expirationDays ?? 0)
  return { days: release.diff(now, 'day'), isSoon: isWithin(now), isNear: isWithin(now.startOf('day')) }
}

export const retailText = (retail: number, price: number, showsProfit: boolean) =>
  `最低零售¥${fixed(retail)}${showsProfit ? ` | 毛利率${_showProductProfit(retail, price)}%` : ''}`

export function cardView(
  goods: Commodity,
  activity: ActivityRecord | null | undefined,
  isTourist: boolean,
  showsMaker: boolean,
): CardView {
  const price = priceView(goods, activity)
  const marks = [
    goods.isNearExpiry && '近效期',
    goods.isNewProduct && '新品',
    goods.commodityType === 5 && '副品',
  ].filter((mark): mark is string => !!mark)
  return {
    marks,
    price,
    tags: tagsOf(goods, activity, showsMaker),
    barrier: barrierOf(goods),
    progress: progressOf(goods, activity, isTourist),
    ladder: ladderText(goods.priceLadder, isTourist),
    retail:
      showsMaker || isTourist || !goods.retailPrice
        ? ''
        : retailText(goods.retailPrice, price.price, !goods.priceLadder),
    release: releaseOf(goods),
  }
}
