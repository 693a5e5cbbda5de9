import { cartEntryOf, setCartEntry } from '@/core/cartCounts'
import {
  CartCode,
  type CartCountRequest,
  type CartCountResult,
  type CartQuantityRequest,
  type CartQuantityResult,
  type Commodity,
} from '@/core/commerce'
import { $omitEvt } from '@/core/events'
import { toast } from '@/core/feedback'
import { isLost } from '@/core/request/envelope'
import { $auth } from '@/core/session'
import { inLine, lineOf, type Line } from './lines'
import { storeCart, type StoreCart } from './storeCart'

export const cartPaths = {
  quantity: '/usecase/order/customer-shoppingcart/cart-quantity-new',
  activity: '/usecase/order/customer-shoppingcart/activity-transformation',
  clear: '/usecase/order/customer-shoppingcart/cart-clear',
  /** The older services, for goods and for packages: they know no parts. */
  count: '/usecase/order/customer-shoppingcart/cart-quantity',
  setMealCount: '/usecase/order/customer-shoppingcart/cart-quantity-setmeal',
} as const

/** One change of one goods, or package, in the cart. */
export interface CartChange {
  goods: Partial<Commodity> & Pick<Commodity, 'id'>
  path: string
  body: Partial<CartQuantityRequest> | CartCountRequest | { commodityIds: string[] } | { setMealIds: string[] }
  /** What the cards show until the platform has answered. */
  shown: number
  /** Who tells the rest of the app. */
  from: string
}

/** How a goods lies in the cart now, and what can be had of it as far as that is known. */
export type CartAnswer = Pick<CartQuantityResult, 'code' | 'buyCount' | 'activityCount'> &
  Partial<CartQuantityResult & CartCountResult>

const asAnswer = (result: CartQuantityResult | CartCountResult): CartAnswer =>
  'count' in result ? { ...result, code: CartCode.Done, buyCount: result.count, activityCount: 0 } : result

/** The buyer must decide first, so what was tapped meanwhile is void. */
const isQuestion = ({ code }: CartAnswer) => code === CartCode.OverActivityLimit || code === CartCode.OverKindsLimit

/** The cart badge and the screens around follow what is really there. */
export function tellCart(id: string, from: string) {
  const type = cartEntryOf({ id }).count > 0 ? 'add' : 'subtract'
  $omitEvt('buycarChanged', { from, type, commodityId: id, divisionId: $auth.getDivisionId() })
}

async function deliver(line: Line, change: CartChange, cart: StoreCart): Promise<CartAnswer | undefined> {
  const { id } = change.goods
  const { path, from } = change
  const body = 'countOld' in change.body ? { ...change.body, countOld: line.settled.count } : change.body
  const answer = await cart.change<CartQuantityResult | CartCountResult | null>(path, body)
  if (!cart.isHere()) return undefined

  const isLatest = () => line.latest === change
  const { activityId, subActivityId } = body as Partial<CartQuantityRequest>
  const settle = (count: number, isUnderActivity: boolean) => {
    line.settled = {
      count,
      activityId: (isUnderActivity && activityId) || '',
      subActivityId: (isUnderActivity && subActivityId) || '',
    }
    if (isLatest()) setCartEntry(id, line.settled)
  }

  if (answer.success) {
    const result = answer.data ? asAnswer(answer.data) : undefined
    if (result && isQuestion(result)) line.latest = change
    settle(result ? result.buyCount + result.activityCount : 0, !!result?.activityCount)
    if (!isLatest()) return undefined
    // Under another activity the cart holds what it held.
    if (path !== cartPaths.activity) tellCart(id, from)
    return result
  }
  if (!isLost(answer)) {
    if (!isLatest()) return undefined
    setCartEntry(id, line.settled)
    if (path !== cartPaths.clear) toast(answer.msg)
    return undefined
  }
  const isWanted = () => isLatest() && cart.isHere()
  const counts = await cart.counts(isWanted)
  if (!isWanted()) return undefined
  const count = counts && (counts[id] ?? 0)
  const isDone = count === change.shown
  if (isDone) settle(count, true)
  else {
    setCartEntry(id, { ...line.settled, count: count ?? line.settled.count })
    toast(answer.msg || '网络不稳定，请重试')
  }
  tellCart(id, from)
  return isDone ? { code: CartCode.Done, buyCount: count, activityCount: 0 } : undefined
}

/**
 * Brings a change to the cart of the store in which it was tapped: shown at once, sent after the goods' earlier changes,
 * settled with what the platform says. Resolves with that answer; with nothing when a later change took its place, the
 * buyer has gone to another store, or it failed, which has been told.
 */
export function changeCart(wanted: CartChange): Promise<CartAnswer | undefined> {
  const cart = storeCart()
  const change = { ...wanted }
  const { goods, shown } = change
  const line = lineOf(cart, goods)
  line.latest = change
  setCartEntry(goods.id, { ...cartEntryOf(goods), count: shown }, true)
  return inLine(line, async () => {
    if (line.latest !== change) return undefined
    try {
      return await deliver(line, change, cart)
    } finally {
      if (line.latest === change) line.latest = undefined
    }
  })
}

/**
 * Takes goods or packages out of the cart, whatever was still to become of them. Whether they are out; nothing when
 * that can't be said.
 */
export async function clearCart(field: 'commodityIds' | 'setMealIds', ids: string[]): Promise<boolean | undefined> {
  const cart = storeCart()
  const lines = ids.map((id) => lineOf(cart, { id }))
  for (const line of lines) line.latest = undefined
  const sent = Promise.all(lines.map(({ tail }) => tail)).then(() => cart.change(cartPaths.clear, { [field]: ids }))
  lines.forEach((line) => void inLine(line, () => sent))
  const answer = await sent
  if (!cart.isHere()) return false
  ids.forEach((id, index) => {
    setCartEntry(id, answer.success ? { count: 0 } : lines[index].settled)
    if (answer.success) tellCart(id, 'cartList')
  })
  return answer.success || (isLost(answer) ? undefined : false)
}
