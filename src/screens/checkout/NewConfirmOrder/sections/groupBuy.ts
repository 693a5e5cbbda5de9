import type { SettlementResult } from '@/core/orders'

/** Stores that order together: enough of them, and each gets coupons. */
export interface GroupBuy {
  /** The store starts the group, and joins none. */
  isInitiator: boolean
  minAmount: number
  activityName: string
  startTime: string
  endTime: string
  /** Stands beside the order's other activities. */
  isOverlay: boolean
  activityRuleList: {
    id: string
    ladderLevel: number
    personCount: number
    activityFreeGiftDetailList: {
      freeGiftId: string
      freeGiftType: number
      freeGiftCount: number
      freeGiftName: string
    }[]
  }[]
}

/** An order with a price or an activity of its own doesn't count towards a group, unless the balance pays it. */
export const countsForGroup = (
  { isOverlay }: GroupBuy,
  { activities, commodities }: Pick<SettlementResult, 'activities' | 'commodities'>,
  isUseBalances: boolean,
) => isOverlay || isUseBalances || (!activities.length && !commodities.some(({ priceLadderId }) => priceLadderId))

export const invitation = ({ isInitiator, minAmount }: GroupBuy) =>
  isInitiator ? '订单拼团活动火热进行中，拼团成功享优惠' : `您当前正在参与拼团，下单满${minAmount}元可享拼团优惠`

export const leastPersons = ({ activityRuleList }: GroupBuy) =>
  activityRuleList.find(({ ladderLevel }) => ladderLevel === 1)?.personCount

const COUPON = 1
export const levelText = ({ personCount, activityFreeGiftDetailList }: GroupBuy['activityRuleList'][number]) =>
  `满${personCount}人，每人可获得 ${activityFreeGiftDetailList
    .filter(({ freeGiftType }) => freeGiftType === COUPON)
    .map(({ freeGiftCount, freeGiftName }) => `${freeGiftCount} 张${freeGiftName}优惠券，`)
    .join('')}`
