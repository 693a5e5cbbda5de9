/*
 * Puts together the product page from the catalogue, activities, coupons and videos. Most routes
 * start with asked, which finds the goods and the buyer. detailOf then builds the full answer,
 * which the plain detail route sends as it is and the cost-effective route takes apart to add one
 * activity's price. A detail request that carries setMealId goes to packageDetail instead and
 * never looks up single goods.
 */
import { ACTIVITY_TYPE } from '../../src/core/commerce.ts'
import { activitiesOf, activityById, offerIn, recordOf, stepsOf } from '../world/activities.ts'
import { bestSellers, commoditiesOf, commodityOf, goodsInMall } from '../world/catalogue.ts'
import { couponRecord, couponsFor, couponsOf } from '../world/coupons.ts'
import { buyerOf, type Buyer } from '../world/customers.ts'
import { goodsOf, type Goods } from '../world/goods.ts'
import { packageDetail } from './packages.ts'
import { videoOf } from './videos.ts'
import { page } from '../paging.ts'
import { Refusal, serve, text, type Call } from '../services.ts'

/**
 * Takes either spelling of the parameter, with commodityId first. The pair is in the order of
 * detailOf's parameters, so that a route can spread it straight into the call.
 */
const asked = ({ query, session }: Call): [Goods, Buyer] => {
  const buyer = buyerOf(session)
  return [goodsInMall(text(query.commodityId ?? query.CommodityId), buyer), buyer]
}

/** What is bought beside it. */
const related = (goods: Goods, buyer: Buyer) =>
  bestSellers(buyer)
    .filter((other) => other !== goods && other.categoryId === goods.categoryId)
    .slice(0, 6)

/**
 * The order of the keys matters: detailOf numbers the entries from 1 as Object.entries gives them,
 * so moving a key moves it on the page.
 */
const attributes = ({ kind, packSize, manufacturer }: Goods) =>
  kind === 'medicine'
    ? {
        适应症: '请按说明书所列适应症，在医师或药师指导下使用。',
        用法用量: '详见说明书，或遵医嘱。',
        贮藏: '密封，置阴凉干燥处。',
        生产企业: manufacturer,
      }
    : { 产品规格: packSize, 使用说明: '请仔细阅读产品说明书，或在医务人员的指导下使用。', 生产企业: manufacturer }

function detailOf(goods: Goods, buyer: Buyer) {
  const commodity = commodityOf(goods, buyer)
  // The pictures take sort 1 to 3 and a video takes 4, which puts it behind them. Wrapping and
  // flattening make a missing video add no entry at all.
  return {
    commodityInfomation: commodity,
    commodityPreview: [
      ...['', '-2', '-3'].map((view, index) => ({
        type: 1,
        icon: `/pictures/goods/${goods.id}${view}.svg`,
        sort: index + 1,
      })),
      ...[videoOf(goods) ?? []].flat().map((video) => ({ type: 2, icon: video, sort: 4 })),
    ],
    commodityIntroduction: Object.entries(attributes(goods)).map(([propertyName, propertyValue], index) => ({
      propertyName,
      propertyValue,
      sort: index + 1,
    })),
    priceLadder: commodity.priceLadder,
    controlInfo: commodity.controlInfo,
    activitySchedules: activitiesOf(goods, buyer).map((activity) => {
      // Counts on activitiesOf giving only activities that have an offer for these goods, since
      // the offer is passed on without a test.
      const { activityId, subActivityId, soldStatistics, jhsSchedule } = recordOf(
        activity,
        offerIn(activity, goods)!,
        goods,
        buyer,
      )
      return { activityId, subActivityId, soldStatistics, jhsSchedule }
    }),
  }
}

function coupons(call: Call) {
  const [goods, buyer] = asked(call)
  // The issues depend on the goods, but each record is judged against the buyer's own coupons, so
  // two stores may get different answers for the same goods.
  return couponsFor(goods).map((issue) => couponRecord(issue, couponsOf(buyer)))
}

serve({
  'GET /query/commodity/commodity-detail': (call) =>
    call.query.setMealId ? packageDetail(text(call.query.setMealId), buyerOf(call.session)) : detailOf(...asked(call)),
  'GET /query/commodity/commodity-detail-information': (call) =>
    ['detail-1', 'detail-2'].map((view) => `<img src="/pictures/goods/${asked(call)[0].id}-${view}.svg">`).join(''),
  'GET /query/commodity/recommend-commodities': (call) => {
    // related leaves out the goods themselves and keeps best sellers of the same category, six at
    // most, so a small category gives fewer.
    const [goods, buyer] = asked(call)
    return commoditiesOf(related(goods, buyer), buyer)
  },
  'GET /query/commodity/liveinfo': () => ({ isLiveRoom: false, isReview: false, liveRoomUrl: '' }),
  'GET /query/coupon/coupons/commodity-coupon-outline': (call) => ({ items: coupons(call) }),
  'GET /query/coupon/coupons/commodity-coupons': coupons,

  'GET /query/commodity/special-topic-commodity/cost-effective-commodity': ({ query, session }) => {
    const buyer = buyerOf(session)
    // One entry stands for one pair of goods and activity: goods in two such activities appear
    // twice and goods in none disappear. Paging counts these pairs.
    return page(
      goodsOf(buyer.divisionId).flatMap((goods) =>
        activitiesOf(goods, buyer)
          .filter(({ header }) => header.activityType === ACTIVITY_TYPE.CostEffective)
          .map(({ header }) => ({
            commodityId: goods.id,
            activityId: header.id,
            icon: `/pictures/goods/${goods.id}.svg`,
          })),
      ),
      query,
    )
  },
  'GET /query/commodity/special-topic-commodity/cost-effective-commodity-detail': (call) => {
    const [goods, buyer] = asked(call)
    const activity = activityById(text(call.query.activityId))
    const offer = activity && offerIn(activity, goods)
    // An unknown activity and one that doesn't offer these goods end in the same refusal. Past
    // this line both activity and offer are known to exist.
    if (!offer) throw new Refusal('活动已结束')
    const { commodityInfomation, commodityPreview, commodityIntroduction } = detailOf(goods, buyer)
    // subActivityId has to be read first, because it picks the steps that the price below is taken
    // from.
    const { subActivityId, soldStatistics, jhsSchedule } = recordOf(activity, offer, goods, buyer)
    // The commodity's fields are spread first, so the activity's values replace those of the same
    // name. activityPrice is the value of the last step: steps of 9, 8 and 7.5 give 7.5, and
    // without steps it is goods.price.
    return {
      ...commodityInfomation,
      commodityPreview,
      commodityIntroduction,
      commodityId: goods.id,
      commodityName: goods.name,
      originalPrice: goods.price,
      activityId: activity.header.id,
      activityPrice: stepsOf(activity, subActivityId).at(-1)?.preferentialValue ?? goods.price,
      discountType: activity.header.discountType,
      subActivityId,
      soldStatistics,
      jhsSchedule,
    }
  },
})
