import { ACTIVITY_TYPE, type Commodity } from '../../src/core/commerce.ts'
import { parseDate } from '../../src/core/dates.ts'
import { sum } from '../../src/core/money.ts'
import { Refusal } from '../services.ts'
import { activitiesOf, activityById, offerIn, termsOf, unitPrice, type Activity } from './activities.ts'
import { cartOf, packagingOf } from './cart.ts'
import { couponsFor } from './coupons.ts'
import type { Buyer } from './customers.ts'
import { categories, goodsById, goodsOf, topCategoryOf, type Goods } from './goods.ts'
import { goodsBehind } from './home.ts'
import { minimumOf } from './limits.ts'

/** A goods as one store sees it. */
export function commodityOf(goods: Goods, buyer: Buyer): Commodity {
  const { store, customer } = buyer
  const { ladder, activities } = termsOf(goods, buyer)
  const line = cartOf(buyer).lines.get(goods.id)
  const exclusive = customer.exclusive.get(goods.id)
  const filing = customer.filings.get(goods.id) ?? 0
  const isNotPurchased = !customer.bought.has(goods.id)
  const ownStock = sum(
    activities.map((activity) => (activity.hasOwnStock ? (offerIn(activity, goods)?.stock ?? 0) : 0)),
  )
  const medicine = goods.kind === 'medicine'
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
    ...(exclusive && exclusive !== 'other' && { controlInfo: exclusive, continueToControllCount: 20 }),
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
    operationalClassifyParents: [topCategoryOf(goods), categories().find(({ id }) => id === goods.categoryId)!].map(
      ({ id, name }) => ({ id, name }),
    ),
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

/** A list's question, as the client sends it; which of the many fields come depends on the screen. */
export interface GoodsQuery {
  Keywords?: string
  OperationalClassifyId?: string
  BrandIds?: string | string[]
  InventoryIsEnough?: string
  IsPromotion?: string
  IsInBusinessScope?: string
  IsNewProduct?: string
  /** 1 normal price, 2 on offer, 3 with a ladder. */
  PriceType?: string
  /** Sum of the wanted insurance classes. */
  HealthCareTypes?: string
  isMedicalOverallPlanning?: string
  isMedicalBaseDrug?: string
  isMedicalGather?: string
  commodityType?: string | string[]
  isOverallPlanning?: string | string[]
  /** 1 price, 2 sales; `OrderBy` 0 rising, 1 falling. */
  SortField?: string
  OrderBy?: string
}

const words = ({ name, manufacturer, brandName, barcode, approvalNumber }: Goods) =>
  [name, manufacturer, brandName, barcode, approvalNumber].join(' ').toLowerCase()
const listed = (wanted: string | string[] | undefined, value: string) =>
  !wanted?.length || [wanted].flat().includes(value)

/** The price that the goods' card shows. */
function priceNow(goods: Goods, buyer: Buyer) {
  const [activity] = termsOf(goods, buyer).activities
  const offer = activity && offerIn(activity, goods)
  return offer ? unitPrice(activity, offer, goods) : goods.price
}

/** Of some goods, those that a list's filters let through, in the list's order. */
export function select(from: Goods[], query: GoodsQuery, buyer: Buyer): Goods[] {
  const on = (flag?: string) => flag === 'true'
  const keywords = (query.Keywords ?? '').toLowerCase().split(/\s+/).filter(Boolean)
  const insurance = Number(query.HealthCareTypes) || 0
  const found = from.filter((goods) => {
    const { ladder, activities } = termsOf(goods, buyer)
    const kind = ladder ? '3' : activities.length ? '2' : '1'
    return (
      goods.onSale &&
      keywords.every((word) => words(goods).includes(word)) &&
      (!query.OperationalClassifyId || goods.categoryId.startsWith(query.OperationalClassifyId)) &&
      listed(query.BrandIds, goods.brandId) &&
      (!on(query.InventoryIsEnough) || goods.stock >= 1000) &&
      (!on(query.IsPromotion) || kind === '2') &&
      (!on(query.IsInBusinessScope) || !!(goods.scope & buyer.store.customerType)) &&
      (!on(query.IsNewProduct) || goods.isNew) &&
      (!query.PriceType || query.PriceType === kind) &&
      (!insurance || !!(insurance & goods.healthCareType)) &&
      (!on(query.isMedicalOverallPlanning) || goods.isPlanned) &&
      (!on(query.isMedicalBaseDrug) || goods.isBaseDrug) &&
      (!on(query.isMedicalGather) || goods.isGathered) &&
      listed(query.commodityType, goods.isSecondary ? '5' : '0') &&
      listed(query.isOverallPlanning, String(goods.isPlanned))
    )
  })
  const sort = { 1: (goods: Goods) => priceNow(goods, buyer), 2: ({ sales }: Goods) => sales }[Number(query.SortField)]
  return sort ? found.sort((one, other) => (sort(one) - sort(other)) * (query.OrderBy === '1' ? -1 : 1)) : found
}

/** What sells best and can be bought now. */
export const bestSellers = (buyer: Buyer) =>
  select(goodsOf(buyer.divisionId), { IsInBusinessScope: 'true', SortField: '2', OrderBy: '1' }, buyer).filter(
    ({ stock }) => stock > 0,
  )

/** `kind` is one of `placeKinds`; any other is a floor or topic with goods of its own. */
export interface Place {
  kind: number
  id: string
  specialType?: number
}

/** The goods of a place in the app that is no filter: an activity, a brand, a floor … */
export function goodsIn(buyer: Buyer, place: Place): Goods[] {
  const all = goodsOf(buyer.divisionId)
  const { Activity, ChildActivity, CouponBag, CouponIssue, Maker, Brand, Category, Special, NeverBought } = placeKinds
  switch (place.kind) {
    case Activity:
    case ChildActivity:
      return all.filter((goods) => activityById(place.id) && offerIn(activityById(place.id)!, goods))
    case CouponBag:
    case CouponIssue:
      return all.filter((goods) =>
        couponsFor(goods).some(({ issueId, packageId }) => issueId === place.id || packageId === place.id),
      )
    case Maker:
    case Brand:
      return all.filter(({ brandId }) => brandId === place.id)
    case Category:
      return all.filter(({ categoryId }) => categoryId.startsWith(place.id))
    case NeverBought:
      return all.filter(({ id }) => !buyer.customer.bought.has(id))
    case Special:
      return specialGoods(buyer, place.specialType, place.id)
    default:
      return goodsBehind(place.id, buyer.divisionId) ?? bestSellers(buyer)
  }
}

/** Where a list comes from, as screens name it (`LocalizeType`). */
const placeKinds = {
  Activity: 1,
  ChildActivity: 2,
  CouponBag: 3,
  CouponIssue: 4,
  Maker: 5,
  Brand: 6,
  Category: 7,
  Special: 9,
  NeverBought: 20,
}

function specialGoods(buyer: Buyer, specialType: number | undefined, id: string) {
  const all = goodsOf(buyer.divisionId)
  if (specialType === 1) return all.filter(({ isNew }) => isNew)
  if (specialType === 3) return all.filter(({ brandId }) => brandId === id)
  if (specialType === 9)
    return all.filter((goods) =>
      activitiesOf(goods, buyer).some(({ header }) => header.activityType === ACTIVITY_TYPE.TrialProduct),
    )
  return goodsBehind(id, buyer.divisionId) ?? bestSellers(buyer)
}

/** Goods as a store sees them; in an activity's own list each says under which of its rules it falls. */
export const commoditiesOf = (list: Goods[], buyer: Buyer, activity?: Activity): Commodity[] =>
  list.map((goods) => {
    const offer = activity && offerIn(activity, goods)
    return { ...commodityOf(goods, buyer), ...(offer && { subActivityId: offer.subActivityId }) }
  })

export function goodsInMall(id: string, { divisionId }: Buyer): Goods {
  const goods = goodsById(id)
  if (!goods || !goodsOf(divisionId).includes(goods)) throw new Refusal('该商品不存在或已下架')
  return goods
}
