/*
 * Answers what a store's app asks about activities: the offers on goods, the tabs to browse,
 * whether the store may join, and the freebies or coupons a step gives. Requests that depend on
 * the store find their buyer through the session, and the buyer decides the division, the goods
 * and the conditions. What runs now comes from the world's current activities, and steps are
 * looked up there by id. An ended activity therefore yields empty reward lists rather than an
 * error.
 */
import { ACTIVITY_TYPE, activityLabels, type FreebieGoods, type StoreActivities } from '../../src/core/commerce.ts'
import { activityById, currentActivities, passes, recordsOf, wholeOrder, type Activity } from '../world/activities.ts'
import { commodityOf } from '../world/catalogue.ts'
import { couponIssues, couponRecord, couponsOf } from '../world/coupons.ts'
import { buyerOf, type Buyer } from '../world/customers.ts'
import { goodsById, goodsOf } from '../world/goods.ts'
import { groupBuyIn } from '../world/groupBuy.ts'
import { part } from '../paging.ts'
import { Refusal, serve, text } from '../services.ts'

/**
 * The records of goods and buyer are worked out once and feed both the offers and the stocks. Rule
 * and header are taken off the offers, as the activities list carries them.
 */
function storeActivities(buyer: Buyer): StoreActivities {
  const records = goodsOf(buyer.divisionId).flatMap((goods) => recordsOf(goods, buyer))
  const stocks: StoreActivities['stocks'] = {}
  for (const { commodityId, isRealLock, isValidityPeriod, activityStock } of records) {
    // The goods' own stock is the start, and the stock of every record with one of the flags is
    // added: 100 in stock with two such records of 20 and 30 gives 150. Goods without such a
    // record get no entry.
    if (isRealLock || isValidityPeriod)
      stocks[commodityId] = (stocks[commodityId] ?? goodsById(commodityId)!.stock) + activityStock
  }
  return {
    activities: currentActivities().map(({ header, rule }) => ({ activityInfo: header, rule })),
    commodities: records.map(({ rule: _rule, activityInfo: _info, ...offer }) => offer),
    stocks,
  }
}

/**
 * Searches the steps of all current activities together with the rungs of their ladders, so an id
 * may name either. The first match wins, so ids have to be unique across activities.
 */
const stepById = (gradientId: string) =>
  currentActivities()
    .flatMap(({ rule }) => [...rule, ...rule.flatMap(({ ladder }) => ladder ?? [])])
    .find(({ id }) => id === gradientId)

/**
 * Gives an empty list for an unknown step and for one without details.
 */
function freebies(gradientId: string, buyer: Buyer): FreebieGoods[] {
  const step = stepById(gradientId)
  return (step && 'details' in step && step.details ? step.details : []).map(
    ({ commodityId, maxNumber, freebiePrice = 0, freebieCount = 0, ...thing }) => {
      const goods = goodsById(commodityId!)
      const terms = {
        freebiePrice,
        freebieCount,
        activityPurchaseNumber: 1,
        activityStepNumber: 1,
        activityMaxNumber: maxNumber ?? null,
        buyCount: 0,
      }
      // The terms come last so that they win over fields of the same name in the commodity.
      if (goods) return { ...commodityOf(goods, buyer), ...terms }
      // A freebie outside the goods is described by its own entry. The fixed values make it look
      // available, with ample stock and no restriction, because there are no goods to take them
      // from.
      return {
        id: commodityId!,
        name: thing.commodityName!,
        logo: thing.icon!,
        specifications: thing.specifications!,
        unit: thing.unit!,
        expiryDate: '',
        price: thing.originalPrice ?? 0,
        stock: 999,
        manufacturerName: '',
        isDrug: false,
        isSoldOut: false,
        isPutaway: true,
        isControl: false,
        isOutBusinessScope: false,
        isPurchaseRequired: false,
        notPurchaseAvailableBuy: false,
        ...terms,
      }
    },
  )
}

/**
 * Throws for an unknown id alone. Whether the activity is still on is left to joinCheck, which has
 * an answer of its own for that.
 */
const running = (id: string): Activity => {
  const activity = activityById(id)
  if (!activity) throw new Refusal('活动不存在')
  return activity
}

/** The zones open with it: 2 over, 4 welcome, 6 conditions not met. */
function joinCheck(activity: Activity, buyer: Buyer) {
  const { startTime, endTime } = activity.header
  // Compares objects, not ids, so the lookup by id must hand out the same objects as the current
  // list. Being over is decided first and outranks unmet conditions.
  const isOver = !currentActivities().includes(activity)
  return {
    checkResultEnum: isOver ? 2 : passes(activity, buyer) ? 4 : 6,
    startTime,
    endTime,
    areaList: [],
    customerTypeNames: [],
  }
}

serve({
  'GET /query/commodity/commodity-activity': ({ session }) => storeActivities(buyerOf(session)),
  'GET /query/commodity/commodity-payhigh-apply': ({ session }) =>
    goodsOf(buyerOf(session).divisionId)
      .filter(({ priceGuarantee }) => priceGuarantee)
      .map(({ id }) => id),

  'GET /query/activity/customer-activity-tab': ({ session }) => {
    const sold = new Set(goodsOf(buyerOf(session).divisionId).map(({ id }) => id))
    // An activity gets a tab only if the buyer can use it: it covers the whole order, or at least
    // one of its offers is for goods sold in the buyer's division.
    const offered = currentActivities().filter(
      ({ header, offers }) =>
        header.activityMarketingType === 1 &&
        header.activityType < ACTIVITY_TYPE.TrialProduct &&
        header.activityType !== ACTIVITY_TYPE.Seckill &&
        (header.activityShape === wholeOrder || offers.some(({ goodsId }) => sold.has(goodsId))),
    )
    // The set leaves each type once, in ascending order, and types without an activity on offer do
    // not appear.
    return [...new Set(offered.map(({ header }) => header.activityType))]
      .sort((one, other) => one - other)
      .map((activityType) => ({
        activityType,
        activityTypeName: activityLabels[activityType],
        activity: offered
          .filter(({ header }) => header.activityType === activityType)
          .map(({ header }) => ({ activityId: header.id, activityName: header.activityName })),
      }))
  },
  'GET /query/activity/customer/check-join': ({ query, session }) =>
    joinCheck(running(text(query.activityId)), buyerOf(session)),
  'GET /query/activity/activity-threshold': ({ query, session }) => {
    const activity = running(text(query.activityId))
    const { paidBefore, openTo } = activity
    // Customer types are single bits, and openTo is the sum of those let in: 12 admits types 4 and
    // 8 but not 16. Admitted stores get 0, others 2. Without an amount paid before, the list of
    // thresholds is empty.
    return {
      thresholds: paidBefore ? [{ thresholdType: 2, compareConditionType: 2, value: paidBefore }] : [],
      isCoreCustomer: 0,
      isDesignatedCustomer: openTo & buyerOf(session).store.customerType ? 0 : 2,
    }
  },
  'GET /query/activity/activityConfig/get-discount-overlay': () => ({
    isSingleItem: true,
    isAllPreferential: true,
    isPiecing: false,
    isWord: true,
    isPackageSuperWholeOrder: false,
  }),
  'GET /query/activity/groupbuyactivity/info': ({ session }) => groupBuyIn(buyerOf(session).divisionId),

  'GET /query/commodity/activity-freebie/commodities': ({ query, session }) =>
    part(freebies(text(query.gradientId), buyerOf(session)), query),
  'GET /query/coupon/coupons/activity/freebie': ({ query, session }) => {
    const step = stepById(text(query.gradientId))
    // Coupons are given by ladder rungs, so a step without a ladder has none.
    const rewards = step && 'ladder' in step ? (step.ladder ?? []) : []
    const own = couponsOf(buyerOf(session))
    // A rung whose coupon matches no issue drops out. The count of the rung is put on last, beside
    // the store's own view of the coupon.
    return part(
      rewards.flatMap(({ couponId, freebieCount }) =>
        couponIssues
          .filter(({ issueId }) => issueId === couponId)
          .map((issue) => ({ ...couponRecord(issue, own), freebieCount })),
      ),
      query,
    )
  },
})
