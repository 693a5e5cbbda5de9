import { cartEntryOf, setCartEntry, type CartEntry } from '@/core/cartCounts'
import { CartCode, type CartQuantityRequest, type CartQuantityResult, type Commodity } from '@/core/commerce'
import { $omitEvt } from '@/core/events'
import { toast } from '@/core/feedback'
import { read, write } from '@/core/request'
import { isLost } from '@/core/request/envelope'
import { $auth, sameStore } from '@/core/session'

export const cartPaths = {
  quantity: '/usecase/order/customer-shoppingcart/cart-quantity-new',
  activity: '/usecase/order/customer-shoppingcart/activity-transformation',
  clear: '/usecase/order/customer-shoppingcart/cart-clear',
} as const

/** One change of one goods in the cart. */
export interface CartChange {
  goods: Partial<Commodity> & Pick<Commodity, 'id'>
  path: string
  body: Partial<CartQuantityRequest> | { commodityIds: string[] }
  /** What the cards show until the platform has answered. */
  shown: number
  /** Who tells the rest of the app. */
  from: string
}

/** What is known of a goods while changes of it are under way. */
interface Line {
  settled: CartEntry
  latest?: CartChange
  tail: Promise<unknown>
}
const lines = new Map<string, Line>()

/** The buyer must decide first, so what was tapped meanwhile is void. */
const isQuestion = ({ code }: CartQuantityResult) =>
  code === CartCode.OverActivityLimit || code === CartCode.OverKindsLimit

/** The cart badge and the screens around follow what is really there. */
export function tellCart(id: string, from: string) {
  const type = cartEntryOf({ id }).count > 0 ? 'add' : 'subtract'
  $omitEvt('buycarChanged', { from, type, commodityId: id, divisionId: $auth.getDivisionId() })
}

const TRIES = 5
const pause = (ms: number) => new Promise((done) => setTimeout(done, ms))

/** What the cart really holds of a goods; nothing when it can't be asked, or nobody wants to know any more. */
async function readCart(id: string, isWanted: () => boolean): Promise<number | undefined> {
  for (let attempt = 0; attempt < TRIES && isWanted(); attempt++) {
    if (attempt) await pause(500 * 2 ** attempt)
    const answer = await read<{ commodityId: string; buyCount: number }[]>('/query/order/shopping-cart/simpleinfo')
    if (answer.success) return answer.data?.find(({ commodityId }) => String(commodityId) === id)?.buyCount ?? 0
  }
  return undefined
}

async function deliver(line: Line, change: CartChange): Promise<CartQuantityResult | undefined> {
  const {
    goods: { id },
    path,
    body,
    shown,
    from,
  } = change
  const isHere = sameStore()
  const send = () => write<CartQuantityResult | null>(path, body)
  let answer = await send()
  // It names the whole quantity, so it may go twice.
  if (isLost(answer) && isHere()) answer = await send()
  if (!isHere()) return undefined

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
    const result = answer.data ?? undefined
    if (result && isQuestion(result)) line.latest = change
    settle(result ? result.buyCount + result.activityCount : 0, !!result?.activityCount)
    if (!isLatest()) return undefined
    // Under another activity the cart holds what it held.
    if (path !== cartPaths.activity && !(result && isQuestion(result))) tellCart(id, from)
    return result
  }
  if (!isLost(answer)) {
    if (!isLatest()) return undefined
    setCartEntry(id, line.settled)
    if (path !== cartPaths.clear) toast(answer.msg)
    return undefined
  }
  const count = await readCart(id, () => isLatest() && isHere())
  if (!isHere() || !isLatest()) return undefined
  if (count === shown) settle(count, true)
  else {
    setCartEntry(id, { ...line.settled, count: count ?? line.settled.count })
    toast(answer.msg || '网络不稳定，请重试')
  }
  tellCart(id, from)
  return undefined
}

/**
 * Brings a change to the cart: shown at once, sent after the goods' earlier changes, settled with what the platform
 * says. Resolves with that answer; with nothing when a later change took its place or it failed, which has been told.
 */
export function changeCart(change: CartChange): Promise<CartQuantityResult | undefined> {
  const { goods, shown } = change
  const now = cartEntryOf(goods)
  const line = lines.get(goods.id) ?? { settled: now, tail: Promise.resolve() }
  lines.set(goods.id, line)
  line.latest = change
  setCartEntry(goods.id, { ...now, count: shown }, true)
  const result = line.tail.then(() => (line.latest === change ? deliver(line, change) : undefined))
  line.tail = result.finally(() => {
    if (line.latest === change) lines.delete(goods.id)
  })
  return result
}
