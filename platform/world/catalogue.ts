/*
 * Turns stored goods into the view that one store gets, joining the goods' own data with the
 * activities open to the buyer, the cart line and the customer's history. commodityOf builds one
 * such view, and commoditiesOf maps it over a list, adding the matching rule when the list belongs
 * to an activity. The views are snapshots: a later change to the cart or stock doesn't reach them.
 * Building one calls cartOf, which creates an empty cart for a buyer who has none.
 */
import type { Commodity } from '../../src/core/commerce.ts'
import { parseDate } from '../../src/core/dates.ts'
import { sum } from '../../src/core/money.ts'
import { Refusal } from '../services.ts'
import { offerIn, termsOf, type Activity } from './activities.ts'
import { cartOf, packagingOf } from './cart.ts'
import { couponsFor } from './coupons.ts'
import type { Buyer } from './customers.ts'
import { categoriesOf, goodsById, goodsOf, isSold, type Goods } from './goods.ts'
import { select } from './goodsQuery.ts'
import { minimumOf } from './limits.ts'

/** The least quantity that renews an exclusive sale. */
export const renewingCount = 20

/** A goods as one store sees it. */
export function commodityOf(goods: Goods, buyer: Buyer): Commodity {
  const { store, customer } = buyer
  const { ladder, activities } = termsOf(goods, buyer)
  // This is the line as last stored. It is not split again as currentLines would do, so its counts
  // and activity can lag behind a change in stock.
  const line = cartOf(buyer).lines.get(goods.id)
  // Has three outcomes: undefined for no exclusive sale, 'other' for one that blocks this store,
  // and otherwise details of the store's own, which go out as controlInfo with the renewing
  // quantity.
  const exclusive = customer.exclusive.get(goods.id)
  const filing = customer.filings.get(goods.id) ?? 0
  const isNotPurchased = !customer.bought.has(goods.id)
  // Stock set aside for activities counts towards availability: with 0 in goods.stock and 5 in an
  // activity's own stock, isSoldOut stays false. Activities that draw on the common stock add 0,
  // or it would be counted twice.
  const ownStock = sum(
    activities.map((activity) => (activity.hasOwnStock ? (offerIn(activity, goods)?.stock ?? 0) : 0)),
  )
  const medicine = goods.kind === 'medicine'
  // Scope is a bit mask: scope 6 admits customer type 4, while scope 3 shares no bit with it and
  // is out. In isPurchasedRecently the test for a past purchase must come first, because a missing
  // date would reach parseDate as undefined, just like the present moment beside it, and would
  // pass as recent. A difference of 29 days is recent, 30 is not.
  return {
    id: goods.id,
    name: goods.name,
    logo: `/pictures/goods/${goods.id}.svg`,
    specifications: goods.packSize,
    unit: goods.unit,
    manufacturerName: goods.manufacturer,
    brandId: goods.brandId,
    brandName: goods.brandName,
    price: goods.price,
    priceLimit: goods.price,
    retailPrice: goods.retailPrice,
    settlementPrice: goods.settlementPrice,
    stock: goods.stock,
    inventoryDisplayValue: 1000,
    maxNumber: goods.maxNumber,
    limitBuyCount: goods.maxNumber ?? 0,
    purchaseNumber: minimumOf(goods),
    stepNumber: goods.byMiddlePackage ? goods.middlePackaging : goods.stepNumber,
    ...packagingOf(goods),
    buyCount: line ? line.activityCount + line.buyCount : 0,
    shoppingActivityId: line?.activityId ?? '',
    shoppingSubActivityId: line?.subActivityId ?? '',
    priceLadder: ladder,
    isPurchaseRequired: goods.needsFiling,
    purchaseAuditStatus: goods.needsFiling ? filing : null,
    notPurchaseAvailableBuy: goods.needsFiling && isNotPurchased,
    isPutaway: goods.onSale,
    isValid: goods.onSale,
    isSoldOut: goods.stock + ownStock <= 0,
    isOutBusinessScope: !(goods.scope & store.customerType),
    isControl: exclusive === 'other',
    ...(exclusive && exclusive !== 'other' && { controlInfo: exclusive, continueToControllCount: renewingCount }),
    isCollect: customer.favourites.has(goods.id),
    arrivalNotice: customer.awaited.has(goods.id),
    estimatedTimeOfArrival: goods.arrivesAt,
    isNotPurchased,
    isPurchasedRecently:
      !isNotPurchased && parseDate(undefined).diff(parseDate(customer.bought.get(goods.id)), 'day') < 30,
    canReceiveCoupons: couponsFor(goods).length > 0,
    activityInfo: { activityIds: activities.map(({ header }) => header.id) },
    healthCareType: goods.healthCareType,
    medicalInsuranceCode: medicine ? `XA02BC${goods.id}` : '/',
    approvalNumber: goods.approvalNumber,
    barCodes: goods.barcode,
    manufactureTime: `${goods.madeOn} 00:00:00`,
    expiryDate: goods.expiresOn,
    isExpiryDateMarkRed: goods.isNearExpiry,
    businessScope: goods.scopeNames,
    operationalClassifyParents: categoriesOf(goods).map(({ id, name }) => ({ id, name })),
    countryCode: goods.countryCode,
    isDrug: medicine,
    isMedicalOverallPlanning: goods.isPlanned,
    isOverallPlanning: goods.isPlanned,
    isMedicalBaseDrug: goods.isBaseDrug,
    isMedicalGather: goods.isGathered,
    isGather: goods.isGathered,
    isCinemaLine: goods.isHospitalLine,
    isNearExpiry: goods.isNearExpiry,
    isNewProduct: goods.isNew,
    commodityType: goods.isSecondary ? 5 : 0,
  }
}

/** What sells best and can be bought now. */
export const bestSellers = (buyer: Buyer) =>
  select(goodsOf(buyer.divisionId), { IsInBusinessScope: 'true', SortField: '2', OrderBy: '1' }, buyer).filter(
    ({ stock }) => stock > 0,
  )

/** Goods as a store sees them; in an activity's own list each says under which of its rules it falls. */
export const commoditiesOf = (list: Goods[], buyer: Buyer, activity?: Activity): Commodity[] =>
  list.map((goods) => {
    const offer = activity && offerIn(activity, goods)
    // Spreading an undefined offer adds nothing, so subActivityId is absent outside an activity's
    // list. It names the list's rule, whereas shoppingSubActivityId names the one in the cart.
    return { ...commodityOf(goods, buyer), ...(offer && { subActivityId: offer.subActivityId }) }
  })

/**
 * Gives the goods only if this mall sells it, and throws a Refusal otherwise, so callers need no
 * check for undefined. isSold also covers an unknown id and narrows the type for the return.
 */
export function goodsInMall(id: string, { divisionId }: Buyer): Goods {
  const goods = goodsById(id)
  if (!isSold(goods, divisionId)) throw new Refusal('该商品不存在或已下架')
  return goods
}
