/*
 * Answers the cart's requests by mapping each route onto the cart state kept in world/cart. Reads
 * turn the stored lines and packages into the shapes that the client shows. Writes work out the
 * buyer first and then hand the request's values to one world function, which does the change.
 * Most reads find their buyer with buyerOf, while the sums, the settlement check and a customer's
 * own changes use ownBuyer; a salesman's change gets its buyer from customerServed.
 */
import type { CartLine, CartPackage, CartSelection, SettlementRequest } from '../../src/core/commerce.ts'
import { accountOf } from '../world/accounts.ts'
import { activityById, offerIn, recordOf } from '../world/activities.ts'
import {
  cartOf,
  changeActivity,
  clear,
  currentLines,
  kindsIn,
  setCount,
  setPackageCount,
  setQuantity,
} from '../world/cart.ts'
import { commodityOf } from '../world/catalogue.ts'
import { buyerOf, customerOf, ownBuyer, type Buyer } from '../world/customers.ts'
import { logisticsOf } from '../world/delivery.ts'
import { originalPackagePrice, packageLimit, packagePrice, setMealById } from '../world/packages.ts'
import { orderActivities } from '../world/pricing.ts'
import { amountsOf, keepSelection, lineRefusal, packageRefusal, selectedBasket } from '../world/selection.ts'
import { storeOf } from '../world/stores.ts'
import { Refusal, serve, type Call } from '../services.ts'

/**
 * Gives the lines in the reverse of currentLines' order. The reversal happens in place, so
 * currentLines must hand out an array that nobody else relies on.
 */
function cartLines(buyer: Buyer): CartLine[] {
  return currentLines(buyer)
    .reverse()
    .map((line) => {
      // An id that finds no activity, or an activity with no offer for these goods, leaves record
      // null. The line then still appears, with goods.price as its priceLimit and whatever reason
      // lineRefusal gives.
      const { goods, activityId, subActivityId, activityCount, buyCount, selected, addedPrice } = line
      const activity = activityById(activityId)
      const offer = activity && offerIn(activity, goods)
      const record = offer ? recordOf(activity, offer, goods, buyer) : null
      return {
        ...commodityOf(goods, buyer),
        activityCount,
        buyCount,
        activityId,
        subActivityId,
        activity: record,
        priceLimit: record?.activityPrice ?? goods.price,
        addedPrice,
        isSelected: selected,
        invalidReason: lineRefusal(line, buyer),
      }
    })
}

/**
 * The entries are copied before they are reversed, so the cart keeps its own order. Only the price
 * depends on the count; the original price and the limit come from the package alone. The picture
 * is that of the first part, so a package needs at least one.
 */
function cartPackages(buyer: Buyer): CartPackage[] {
  return [...cartOf(buyer).packages].reverse().map(([id, { count, selected }]) => {
    // Relies on each package id in the cart being known to setMealById, since the name and parts
    // are read without a test.
    const meal = setMealById(id)!
    return {
      setMealId: id,
      setMealName: meal.name,
      imageUrl: `/pictures/goods/${meal.parts[0].goods.id}.svg`,
      count,
      price: packagePrice(meal, count),
      originalPrice: originalPackagePrice(meal),
      maxNumber: packageLimit(meal),
      isSelected: selected,
      invalidReason: packageRefusal(id, count, buyer),
      setMealCommodityList: meal.parts.map(({ goods, quantity }) => ({
        commodityId: goods.id,
        commodityName: goods.name,
        specifications: goods.packSize,
        unit: goods.unit,
        quantity,
      })),
    }
  })
}

/** Whether a selection can be settled: the store's documents must hold, and all its goods be there. */
function check(buyer: Buyer, { commodities, setMeals }: SettlementRequest) {
  // Lines are keyed by string, hence the conversion. An id that is not in the cart adds nothing,
  // so this list can be shorter than the one asked for, and the length test below depends on that:
  // three ids with two found gives 2 < 3, which counts as missing.
  const lines = commodities.flatMap(({ commodityId }) => cartOf(buyer).lines.get(String(commodityId)) ?? [])
  const named = (list: typeof lines) =>
    list.map(({ goods }) => ({ commodityName: goods.name, specifications: goods.packSize }))
  // Expired documents bar medicines only; a selection of other goods goes on to the next test.
  const barred = buyer.customer.documentsExpired ? lines.filter(({ goods }) => goods.kind === 'medicine') : []
  // This answer comes first, so a selection that has both problems reports firstCamp and names
  // just the medicines.
  if (barred.length)
    return { failureType: 'firstCamp', message: '您的首营资料已过期，请重新提交审核。', commodityList: named(barred) }
  // Goods can be in the cart and still be refused. These are kept apart from the absent ones
  // because they can be named to the customer.
  const invalid = lines.filter((line) => lineRefusal(line, buyer))
  const isMissing =
    lines.length < commodities.length ||
    setMeals.some(({ setMealId, count }) => packageRefusal(setMealId, count, buyer))
  // Absent goods and refused packages fail the check without being named, so commodityList may be
  // empty beside invalidCommodity. Callers must go by failureType, where an empty one means that
  // the selection passes.
  return invalid.length || isMissing
    ? { failureType: 'invalidCommodity', message: '', commodityList: named(invalid) }
    : { failureType: '', message: '', commodityList: [] }
}

/** A salesman fills the cart of a store that he looks after. */
function customerServed({ body, session }: Call): Buyer {
  // The store comes from the body, not from the session, so it has to be matched with the salesman
  // before a buyer is made of it.
  const store = storeOf(String(body?.customerId))
  const account = accountOf(session!.phone)
  // An unknown store, a missing account, a customer's account and another salesman's store all end
  // in the same refusal. The match is on the name, so account.name and salesmanName must be spelt
  // alike.
  if (!store || !account || account.kind === 'customer' || store.salesman.salesmanName !== account.name)
    throw new Refusal('该门店不由您负责')
  // The division is the salesman's own, or 1001 if his session has none, while the customer
  // belongs to the store served.
  return { store, divisionId: session!.divisionId ?? '1001', customer: customerOf(store) }
}

serve({
  'GET /query/order/shopping-cart/info-v27-0': ({ session }) => ({ commodityList: cartLines(buyerOf(session)) }),
  'GET /query/order/shopping-cart/info-setmeal': ({ session }) => {
    // A cart without packages gives an empty list, not one entry with an empty setMealInfos.
    const setMealInfos = cartPackages(buyerOf(session))
    return setMealInfos.length ? [{ setMealInfos }] : []
  },
  'GET /query/order/shopping-cart/simpleinfo': ({ session }) =>
    [...cartOf(buyerOf(session)).lines.values()].map(({ goods, activityCount, buyCount }) => ({
      commodityId: goods.id,
      buyCount: activityCount + buyCount,
    })),
  'GET /query/order/shopping-cart/total': ({ session }) => ({ productCount: kindsIn(cartOf(buyerOf(session))) }),
  'GET /query/order/shopping-cart/order-activity': ({ session }) =>
    orderActivities(buyerOf(session)).map(({ header, rule }) => ({
      id: header.id,
      activityType: header.activityType,
      activityShape: header.activityShape,
      rule,
      activityInfo: header,
    })),
  'GET /usecase/order/customer-shoppingcart/get-whole-order-activity': ({ session }) =>
    cartOf(buyerOf(session)).wholeOrderActivityId,
  'GET /query/aftersale/logistics/cost': ({ session }) => logisticsOf(buyerOf(session).store.areaId),

  /** Sums for what is ticked. Asking again changes nothing, so a lost answer may be asked for anew. */
  'POST /query/order/shopping-cart/calculate': ({ body, session }) => {
    const buyer = ownBuyer(session)
    // Must come before the sums: selectedBasket is given only the buyer, so it works from the
    // stored ticks, and in the other order the answer would be for the previous selection.
    keepSelection(buyer, body as CartSelection)
    return amountsOf(selectedBasket(buyer), buyer)
  },
  'POST /query/order/shopping-cart/check': ({ body, session }) => check(ownBuyer(session), body),

  'POST /usecase/order/customer-shoppingcart/cart-quantity-new': ({ body, session }) =>
    setQuantity(ownBuyer(session), body),
  'POST /usecase/order/customer-shoppingcart/activity-transformation': ({ body, session }) =>
    changeActivity(ownBuyer(session), body),
  'POST /usecase/order/customer-shoppingcart/cart-clear': ({ body, session }) => clear(ownBuyer(session), body),
  'POST /usecase/order/customer-shoppingcart/cart-quantity': ({ body, session }) => setCount(ownBuyer(session), body),
  'POST /usecase/order/salesman-shoppingcart/cart-quantity': (call) => setCount(customerServed(call), call.body),
  'POST /usecase/order/customer-shoppingcart/cart-quantity-setmeal': ({ body, session }) =>
    setPackageCount(ownBuyer(session), body.setMealId, body.countNew),
})
