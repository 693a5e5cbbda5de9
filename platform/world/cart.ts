import {
  CartCode,
  cartLimitGoodsCount,
  type CartCountResult,
  type CartQuantityRequest,
  type CartQuantityResult,
} from '../../src/core/commerce.ts'
import { Refusal } from '../services.ts'
import { offerIn, passes, termsOf, unitPrice, type Activity, type Offer } from './activities.ts'
import type { Buyer } from './customers.ts'
import { goodsById, isSold, type Goods } from './goods.ts'
import { activityLimit, activityStock, minimumOf, splitCount, type Split } from './limits.ts'
import { remember } from './memory.ts'
import { packageLimit, setMealById } from './packages.ts'
import type { Basket } from './pricing.ts'

/** An exchange goods that the buyer chose. */
export interface Picked {
  id: string
  count: number
}

/** A goods in the cart: a part at the terms of its activity, and a part at the normal price. */
export interface CartLine extends Split {
  goods: Goods
  activityId: string
  subActivityId: string
  selected: boolean
  addedPrice: number
}

export interface Cart {
  lines: Map<string, CartLine>
  packages: Map<string, { count: number; selected: boolean }>
  /** Exchange goods that the buyer chose, by activity. */
  picks: Map<string, Picked[]>
  wholeOrderActivityId: string
}

const carts = remember(() => new Map<string, Cart>())

/** One cart for each store and mall. */
export function cartOf({ store, divisionId }: Buyer): Cart {
  const key = `${store.id}/${divisionId}`
  const cart = carts().get(key) ?? { lines: new Map(), packages: new Map(), picks: new Map(), wholeOrderActivityId: '' }
  carts().set(key, cart)
  return cart
}

const piecesIn = ({ activityCount, buyCount }: Split = { activityCount: 0, buyCount: 0 }) => activityCount + buyCount

export const kindsIn = ({ lines, packages }: Cart) => lines.size + packages.size

/** Why a store can't buy a goods now; empty: it can. */
export function refusalFor(goods: Goods | undefined, { store, divisionId, customer }: Buyer): string {
  if (!isSold(goods, divisionId)) return '商品不存在'
  if (!goods.onSale) return '商品已下架'
  if (!(goods.scope & store.customerType)) return '该商品已超出您的经营范围'
  if (customer.exclusive.get(goods.id) === 'other') return '商品已被专销'
  // One order goes without the filing.
  if (goods.needsFiling && customer.filings.get(goods.id) !== 2 && customer.bought.has(goods.id))
    return '该商品需要备案成功后才可购买'
  return ''
}

/** The activity that a request names, when this store gets the goods under it. */
function termsFor(goods: Goods, buyer: Buyer, activityId?: string | null): { activity?: Activity; offer?: Offer } {
  const activity = activityId
    ? termsOf(goods, buyer).activities.find(({ header }) => header.id === activityId)
    : undefined
  return activity && passes(activity, buyer) ? { activity, offer: offerIn(activity, goods) } : {}
}

/** The other goods that the cart holds under an activity. */
const companions = (cart: Cart, goods: Goods, activity: Activity) =>
  [...cart.lines.values()].filter(
    (line) => line.goods !== goods && line.activityId === activity.header.id && line.activityCount,
  )

function answer(
  goods: Goods,
  offer: Offer | undefined,
  split: Split,
  code: number,
  more: Partial<CartQuantityResult> = {},
): CartQuantityResult {
  const [purchaseNumber, stepNumber] = [
    minimumOf(goods),
    goods.byMiddlePackage ? goods.middlePackaging : goods.stepNumber,
  ]
  return {
    code,
    ...split,
    ...packagingOf(goods),
    maxNumber: goods.maxNumber,
    activityMaxNumber: offer ? activityLimit(offer, goods) : null,
    stock: goods.stock,
    activityStock: offer ? activityStock(offer, goods) : 0,
    purchaseNumber,
    stepNumber,
    activityPurchaseNumber: purchaseNumber,
    activityStepNumber: stepNumber,
    ...more,
  }
}

export const packagingOf = (goods: Goods) => ({
  middlePackaging: goods.middlePackaging,
  packageQuantity: goods.packageQuantity,
  isMediumPacking: goods.byMiddlePackage,
  isAutoMiddlePackaging: goods.middleFrom !== null,
  autoMiddlePackagingValue: goods.middleFrom ?? 0,
  isAutoPackageQuantity: goods.packageFrom !== null,
  autoPackageQuantityValue: goods.packageFrom ?? 0,
})

/**
 * Sets a goods' quantity. What an activity doesn't cover goes in at the normal price once the buyer knows
 * (`isHavePrompted`).
 */
export function setQuantity(
  buyer: Buyer,
  { commodityId, countNew, activityId, isHavePrompted }: CartQuantityRequest,
): CartQuantityResult {
  const cart = cartOf(buyer)
  const goods = goodsById(commodityId)
  const known = cart.lines.get(String(commodityId))
  const refusal = refusalFor(goods, buyer)
  if (refusal || !goods) throw new Refusal(refusal)
  const wanted = Math.floor(Number(countNew)) || 0
  if (wanted <= 0) {
    cart.lines.delete(goods.id)
    return answer(goods, undefined, { activityCount: 0, buyCount: 0 }, CartCode.Done)
  }
  if (!known && kindsIn(cart) >= cartLimitGoodsCount) throw new Refusal('购物车商品品种数已达上限')

  const { activity, offer } = termsFor(goods, buyer, activityId)
  const keep = (split: Split, under?: Activity) => {
    if (!split.activityCount && !split.buyCount) throw new Refusal('商品库存不足')
    cart.lines.set(goods.id, {
      goods,
      ...split,
      selected: known?.selected ?? true,
      addedPrice: under && offer ? unitPrice(under, offer, goods) : goods.price,
      activityId: under ? under.header.id : '',
      subActivityId: under && offer ? offer.subActivityId : '',
    })
  }
  if (!activity || !offer) {
    const split = splitCount(wanted, goods)
    keep(split)
    return answer(goods, undefined, split, CartCode.Done)
  }

  const others = companions(cart, goods, activity)
  const { purchaseLimit } = activity.header
  if (purchaseLimit && others.length >= purchaseLimit) {
    const commodityNames = others.map((line) => line.goods.name)
    if (!isHavePrompted) {
      const split = { activityCount: known?.activityCount ?? 0, buyCount: known?.buyCount ?? 0 }
      return answer(goods, offer, split, CartCode.OverKindsLimit, {
        inputBuyCount: wanted,
        purchaseLimit,
        commodityNames,
      })
    }
    const split = splitCount(wanted, goods)
    keep(split)
    return answer(goods, offer, split, CartCode.Done)
  }
  if (activityStock(offer, goods) <= 0) {
    const split = splitCount(wanted, goods)
    keep(split)
    return answer(goods, offer, split, isHavePrompted ? CartCode.Done : CartCode.NoActivityStock)
  }
  const split = splitCount(wanted, goods, activity, offer)
  const isOver = wanted > split.activityCount && split.buyCount > 0
  if (isOver && !isHavePrompted) {
    const filled = { ...split, buyCount: 0 }
    keep(filled, activity)
    return answer(goods, offer, filled, CartCode.OverActivityLimit, { inputBuyCount: wanted })
  }
  keep(split, activity)
  return answer(goods, offer, split, CartCode.Done)
}

/** Moves a goods in the cart to another activity, or to none. */
export function changeActivity(buyer: Buyer, request: Omit<CartQuantityRequest, 'countNew'>): CartQuantityResult {
  const line = cartOf(buyer).lines.get(String(request.commodityId))
  if (!line) throw new Refusal('购物车中没有该商品')
  return setQuantity(buyer, { ...request, countNew: piecesIn(line) })
}

/** The older exchange: all at the activity's terms as far as they go, the rest at the normal price. */
export function setCount(buyer: Buyer, request: CartQuantityRequest): CartCountResult {
  const { activityCount, buyCount, stock } = setQuantity(buyer, { ...request, isHavePrompted: true })
  return { count: activityCount + buyCount, totalNumber: stock }
}

export function setPackageCount(buyer: Buyer, setMealId: string, countNew: number): CartCountResult {
  const { packages } = cartOf(buyer)
  const meal = setMealById(setMealId)
  if (!meal) throw new Refusal('套餐不存在')
  const refusal = meal.parts.map(({ goods }) => refusalFor(goods, buyer)).find(Boolean)
  if (refusal) throw new Refusal(refusal)
  const totalNumber = packageLimit(meal)
  const count = Math.max(0, Math.min(Math.floor(Number(countNew)) || 0, totalNumber))
  if (countNew > 0 && !count) throw new Refusal('套餐库存不足')
  if (count) packages.set(meal.id, { count, selected: packages.get(meal.id)?.selected ?? true })
  else packages.delete(meal.id)
  return { count, totalNumber }
}

export function clear(
  buyer: Buyer,
  { commodityIds = [], setMealIds = [] }: { commodityIds?: string[]; setMealIds?: string[] },
) {
  const { lines, packages } = cartOf(buyer)
  commodityIds.forEach((id) => lines.delete(String(id)))
  setMealIds.forEach((id) => packages.delete(String(id)))
}

/** Puts so many pieces in a line: what its activity no longer covers goes to the normal price. */
function refill(line: CartLine, count: number, buyer: Buyer) {
  const { activity, offer } = termsFor(line.goods, buyer, line.activityId)
  const split = splitCount(count, line.goods, activity, offer)
  if (!offer) Object.assign(line, { activityId: '', subActivityId: '' })
  // What has run out stays as it is, until there is some again.
  Object.assign(line, split.activityCount + split.buyCount ? split : { activityCount: 0, buyCount: count })
}

/** The lines as they hold today. */
export function currentLines(buyer: Buyer): CartLine[] {
  const { lines } = cartOf(buyer)
  for (const line of lines.values()) if (line.activityId) refill(line, piecesIn(line), buyer)
  return [...lines.values()]
}

type Contents = Pick<Basket, 'lines' | 'packages'>

/** Whether all this still lies in the cart. */
export function holds(buyer: Buyer, { lines, packages }: Contents) {
  const cart = cartOf(buyer)
  return (
    lines.every((line) => piecesIn(cart.lines.get(line.goods.id)) >= piecesIn(line)) &&
    packages.every(({ meal, count }) => (cart.packages.get(meal.id)?.count ?? 0) >= count)
  )
}

/** Takes out what has been ordered. What has been added meanwhile stays. */
export function takeOut(buyer: Buyer, { lines, packages }: Contents) {
  const cart = cartOf(buyer)
  for (const ordered of lines) {
    const line = cart.lines.get(ordered.goods.id)
    const left = piecesIn(line) - piecesIn(ordered)
    if (line && left > 0) refill(line, left, buyer)
    else cart.lines.delete(ordered.goods.id)
  }
  for (const { meal, count } of packages) {
    const one = cart.packages.get(meal.id)
    if (one && one.count > count) one.count -= count
    else cart.packages.delete(meal.id)
  }
}
