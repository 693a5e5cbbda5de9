import { cartCountOf, cartEntryOf, setCartEntry, type CartEntry } from '@/core/cartCounts'
import { $omitEvt } from '@/core/events'
import { $qiv } from '@/core/qiv'
import { $auth } from '@/core/session'
import { cartPaths, tellCart } from './cartChanges'
import { inLine, lineOf, type Line } from './lines'
import { storeCart } from './storeCart'

/** What has become of an attempt to order. */
export type Outcome = 'ordered' | 'refused' | 'unknown'

const from = 'ConfirmOrder'

interface Held {
  id: string
  line: Line
  /** As it lay in the cart before, and how much of that is being ordered. */
  was: CartEntry
  pieces: number
}

/** The pieces are in the cart after all: what the buyer has put there meanwhile comes on top. */
function returnPieces({ line, pieces }: Held) {
  const { latest } = line
  if (!latest) return
  if (latest.path === cartPaths.clear) line.latest = undefined
  latest.shown += pieces
  if ('countNew' in latest.body) latest.body = { ...latest.body, countNew: latest.shown }
}

/**
 * The goods and packages of one order on their way out of the cart. While an attempt to order them is under way they are shown as
 * taken out, and changes of them wait: a change names the whole quantity, and nobody knows yet what is left.
 */
export function orderedGoods(goods: { id: string; count: number }[]) {
  const cart = storeCart()
  let held: Held[] | undefined
  let letGo = () => {}
  let isOrdered = false
  let attempts = 0

  function tell() {
    goods.forEach(({ id }) => tellCart(id, from))
    if (!isOrdered) return
    const counts = goods.map(({ id }) => {
      const count = cartCountOf({ id })
      return [id, { hasSettled: true, count, activityCount: 0, normalCount: count }]
    })
    $omitEvt('asyncGoodsCountNumber', { from, payload: { [$auth.getDivisionId() ?? '']: Object.fromEntries(counts) } })
  }

  async function takeOut() {
    if (held || isOrdered) return
    await Promise.all(goods.map(({ id }) => lineOf(cart, { id }).tail))
    const known = new Promise<void>((resolve) => {
      letGo = resolve
    })
    held = goods.map(({ id, count }) => {
      const was = cartEntryOf({ id })
      const pieces = Math.min(count, was.count)
      const line = lineOf(cart, { id })
      void inLine(line, () => known)
      setCartEntry(id, { count: was.count - pieces }, true)
      return { id, line, was, pieces }
    })
    tell()
  }

  function settle(outcome: Exclude<Outcome, 'unknown'>) {
    const taken = held ?? []
    held = undefined
    isOrdered ||= outcome === 'ordered'
    for (const one of taken) {
      const { id, line, was, pieces } = one
      line.settled = isOrdered ? { ...was, count: was.count - pieces } : was
      if (!isOrdered) returnPieces(one)
      if (!cart.isHere()) continue
      const now = cartEntryOf({ id })
      setCartEntry(id, line.latest ? { ...now, count: line.latest.shown } : isOrdered ? now : was, !!line.latest)
    }
    letGo()
    if (taken.length && cart.isHere()) tell()
  }

  /** The order may have been made all the same: the cart knows. */
  async function findOut(attempt: number) {
    const counts = await cart.counts(() => attempt === attempts)
    if (attempt !== attempts) return
    settle(counts && held?.some(({ id, was }) => (counts[id] ?? 0) < was.count) ? 'ordered' : 'refused')
    if (cart.isHere()) void $qiv.updateBuycartTotal()
  }

  /** Carries out an attempt to make the order. */
  return async function during<T>(attempt: () => Promise<T>, outcomeOf: (answer: T) => Outcome): Promise<T> {
    const own = ++attempts
    await takeOut()
    let outcome: Outcome = 'unknown'
    try {
      const answer = await attempt()
      outcome = outcomeOf(answer)
      return answer
    } finally {
      if (outcome === 'unknown') void findOut(own)
      else settle(outcome)
    }
  }
}
