import { ACTIVITY_TYPE, CartCode, cartLimitGoodsCount } from '../../src/core/commerce.ts'
import { Refusal } from '../services.ts'
import { accountOf } from './accounts.ts'
import { activitiesOf, passes, termsOf } from './activities.ts'
import { cartOf, kindsIn, refusalFor, setQuantity } from './cart.ts'
import { customerOf, type Buyer } from './customers.ts'
import { goodsOf, growCatalogue, type Goods } from './goods.ts'
import { minimumOf } from './limits.ts'
import { storeOf } from './stores.ts'

/** How adding a whole list at once has gone. */
export const ListCode = { All: 200, Some: 10001, None: 10002, CartFull: 10003 } as const

/** Seckill goods and those that lack a filing are only added by hand. */
const isForHand = (goods: Goods, buyer: Buyer) =>
  activitiesOf(goods, buyer).some(({ header }) => header.activityType === ACTIVITY_TYPE.Seckill) ||
  (goods.needsFiling && buyer.customer.filings.get(goods.id) !== 2)

/** False: the goods has stayed behind, as one whose least quantity there isn't. */
function add(goods: Goods, count: number, buyer: Buyer) {
  // What renews an exclusive sale goes in at the normal price.
  const activity = count ? undefined : termsOf(goods, buyer).activities.find((one) => passes(one, buyer))
  try {
    const { code } = setQuantity(buyer, {
      commodityId: goods.id,
      countNew: count || minimumOf(goods),
      activityId: activity?.header.id,
    })
    return code !== CartCode.OverKindsLimit
  } catch (problem) {
    if (problem instanceof Refusal) return false
    throw problem
  }
}

/**
 * Puts a list of goods into the cart, the least quantity of each, or `count`. What is there already stays as it is, so
 * a second tap adds nothing. Without room for all of them nothing is added.
 */
export function addList(list: Goods[], buyer: Buyer, count = 0): { code: number; added: number } {
  const cart = cartOf(buyer)
  const missing = list.filter(({ id }) => !cart.lines.has(id))
  const able = missing.filter((goods) => goods.stock > 0 && !refusalFor(goods, buyer) && !isForHand(goods, buyer))
  if (kindsIn(cart) + able.length > cartLimitGoodsCount) return { code: ListCode.CartFull, added: 0 }
  const added = able.filter((goods) => add(goods, count, buyer)).length
  return {
    code: added === missing.length ? ListCode.All : added ? ListCode.Some : ListCode.None,
    added,
  }
}

/** Fills a cart up to so many kinds, as a buyer does who puts off ordering. */
export function fillCart(phone: string, kinds: number) {
  const store = storeOf(accountOf(phone)?.storeIds[0])
  if (!store) throw new Error(`no store for ${phone}`)
  const buyer = { store, divisionId: Object.keys(store.divisions)[0], customer: customerOf(store) }
  const most = Math.min(kinds, cartLimitGoodsCount)
  growCatalogue(most * 2)
  // From the end: what a store buys again and again stands at the front.
  for (const goods of goodsOf(buyer.divisionId).toReversed()) {
    if (kindsIn(cartOf(buyer)) >= most) break
    if (goods.stock > 0 && !refusalFor(goods, buyer) && !cartOf(buyer).lines.has(goods.id))
      setQuantity(buyer, { commodityId: goods.id, countNew: minimumOf(goods) })
  }
  return kindsIn(cartOf(buyer))
}
