import { shallowReactive } from 'vue'
import type { Commodity } from './commerce'
import { $subscribeEvt } from './events'
import { $auth, sameStore } from './session'

/** How a goods lies in the cart: its pieces, and the activity under which they were put there. */
export interface CartEntry {
  count: number
  activityId: string
  subActivityId: string
}

/**
 * The one place that knows how many pieces of a goods the cart holds now: all cards of a goods, on every screen, show
 * this. A goods record only says how it was when its list was loaded.
 */
const entries = shallowReactive(new Map<string, CartEntry>())
const changes = new Map<string, number>()
let isHere = sameStore()

type Counted = Partial<Pick<Commodity, 'id' | 'buyCount' | 'shoppingActivityId' | 'shoppingSubActivityId'>>

const listed = ({ buyCount, shoppingActivityId, shoppingSubActivityId }: Counted): CartEntry => ({
  count: Number(buyCount) || 0,
  activityId: shoppingActivityId ?? '',
  subActivityId: shoppingSubActivityId ?? '',
})

export const cartEntryOf = (goods: Counted): CartEntry => entries.get(String(goods.id)) ?? listed(goods)
export const cartCountOf = (goods: Counted): number =>
  entries.get(String(goods.id))?.count ?? (Number(goods.buyCount) || 0)

/** Another store has another cart. */
export function forgetCartEntries() {
  entries.clear()
  changes.clear()
  isHere = sameStore()
}

/**
 * For whoever changes the cart. What isn't named stays as it was; goods that aren't there lie under no activity.
 * While the platform hasn't answered yet, `isPending` keeps lists from bringing the old count back.
 */
export function setCartEntry(id: string, entry: Partial<CartEntry> & Pick<CartEntry, 'count'>, isPending = false) {
  if (!isHere()) forgetCartEntries()
  entries.set(
    String(id),
    entry.count > 0
      ? { activityId: '', subActivityId: '', ...entries.get(String(id)), ...entry }
      : { count: 0, activityId: '', subActivityId: '' },
  )
  changes.set(String(id), isPending ? Infinity : Date.now())
}

/** The platform hasn't answered yet to a change of the goods. */
export const isCountPending = (id: string) => changes.get(String(id)) === Infinity

/** Goods records that have just arrived are right, unless the cart has been changed since they were asked for. */
export function takeListedCounts(list: Counted[], askedAt: number) {
  for (const goods of list) {
    const id = String(goods.id)
    if ((entries.has(id) || goods.buyCount) && (changes.get(id) ?? 0) < askedAt) setCartEntry(id, listed(goods))
  }
}

/** The cart holds these goods and no others, but for those that have been changed since it was asked. */
export function takeWholeCart(ids: string[], askedAt: number) {
  const held = new Set(ids.map(String))
  for (const [id, { count }] of entries)
    if (count && !held.has(id) && (changes.get(id) ?? 0) < askedAt) setCartEntry(id, { count: 0 })
}

/** An order, or a screen that works on the cart, tells what it has left of its goods. */
$subscribeEvt(
  'asyncGoodsCountNumber',
  ({
    from,
    ids,
    payload,
  }: {
    from: string
    ids?: { id: string; buyCount?: number }[]
    payload?: Record<string, Record<string, { count: number }>>
  }) => {
    const isEmptied = from === 'newShoppingCar' || from === 'ConfirmOrder'
    for (const { id, buyCount = 0 } of ids ?? []) setCartEntry(id, { count: isEmptied ? 0 : buyCount })
    for (const [id, { count }] of Object.entries(payload?.[$auth.getDivisionId() ?? ''] ?? {}))
      if (!isCountPending(id)) setCartEntry(id, { count })
  },
)

$subscribeEvt('buycarChanged', ({ type, commodityId }: { type?: string; commodityId?: string }) => {
  if (type === 'subtract' && commodityId && cartCountOf({ id: commodityId })) setCartEntry(commodityId, { count: 0 })
})
