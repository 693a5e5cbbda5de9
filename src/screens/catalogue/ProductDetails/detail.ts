import { offersFor } from '@/core/activityPrice'
import type { ActivityRecord, Commodity, ControlInfo, GoodsActivityInfo, PriceLadder } from '@/core/commerce'
import { ACTIVITY_TYPE } from '@/core/commerce'
import { formatDate, parseDate } from '@/core/dates'
import type { ActivitySchedule } from '@/screens/promotions/TeamDiscountSellList/collectiveSale'
import { shownActivity, type ShownActivity } from '@/remotes/goodsItem/ActivityTxt/shownActivity'
import { sortBy } from 'es-toolkit'

/** 1 a picture with its address, 2 a video with its id. */
export interface Preview {
  type: number
  icon: string
  sort: number
}
export interface Attribute {
  propertyName: string
  propertyValue: string
  sort: number
}

export interface CommodityDetail {
  commodityInfomation: Commodity
  commodityPreview?: Preview[]
  commodityIntroduction?: Attribute[]
  priceLadder?: PriceLadder | null
  controlInfo?: ControlInfo
  activitySchedules?: ActivitySchedule[]
  /** Set where goods outside the store's business scope show no price. */
  stock?: number
}

/** What prices a goods, its activities in the order in which they are offered. */
export function offersOf(
  { commodityInfomation: goods, priceLadder = null }: Pick<CommodityDetail, 'commodityInfomation' | 'priceLadder'>,
  candidates: ActivityRecord[],
) {
  const { ladder, activities } = offersFor({ ...goods, priceLadder }, candidates)
  const ids = goods.activityInfo?.activityIds ?? []
  return { ladder, activities: sortBy(activities.map(shownActivity), [({ sortId }) => ids.indexOf(sortId)]) }
}

/** The stock over the goods and its activities. */
export function displayedStock(
  { stock = 0 }: Pick<Commodity, 'stock'>,
  { activities, allCommodityStock = 0 }: GoodsActivityInfo,
) {
  return stock || activities.some(({ activityStock }) => activityStock) ? allCommodityStock || stock : 0
}

/** Until when the goods stays the store's own, by whole days. */
export function exclusiveSaleNote(
  { controlInfo, commodityInfomation }: CommodityDetail,
  today = formatDate(undefined, 'YYYY-MM-DD'),
) {
  const { isControl, releaseTime, loseTime = '', expirationDays = 0 } = controlInfo ?? {}
  if (!isControl || !releaseTime || commodityInfomation.isSoldOut) return undefined
  const daysTo = (date: string) => parseDate(date).diff(parseDate(today), 'day')
  if (today <= releaseTime)
    return { text: `距专销释放还剩：${daysTo(releaseTime)}天`, isUrgent: daysTo(releaseTime) <= expirationDays }
  return today <= loseTime ? { text: `已过释放期：${daysTo(loseTime)}天后将失去专销权`, isUrgent: true } : undefined
}

/** The zone that shows an activity: its overview, or the goods that it holds. */
export function zoneOf(
  { sortId, activityType, activityInfo }: ShownActivity,
  kind: 'more' | 'goods',
): [screen: string, attrs: Record<string, unknown>] {
  if (activityType === ACTIVITY_TYPE.Seckill) return ['SecKillActivity', { sourceId: sortId }]
  if (kind === 'goods') return ['PromotionProductList', { sourceId: sortId }]
  return activityInfo.activityMarketingType === 2
    ? ['UnpurchasedActivityZone', { sourceId: sortId }]
    : ['PromotionCollection', { activityId: sortId, activityType }]
}
