/*
 * Helps a buyer search: offers names while a word is typed, keeps the words searched before, and
 * picks some good sellers. Names come from the makers or goods of the buyer's division. The
 * searched words live on the customer, so buyers that share one customer share them too.
 */
import { bestSellers } from './catalogue.ts'
import type { Buyer } from './customers.ts'
import { goodsOf } from './goods.ts'
import { brandsOf } from './makers.ts'
import { matcher } from './spelling.ts'

const MOST_SEARCHES = 20

export interface Word {
  id: string
  value: string
}

/** Names that hold what was typed so far, those that begin with it first. */
export function suggestions(typed: string, kind: 'goods' | 'makers', { divisionId }: Buyer): Word[] {
  const wanted = typed.trim()
  if (!wanted) return []
  const has = matcher(wanted)
  // Keyed by the name, so it comes up once: of makers with the same name the last id stays, of
  // goods the first on sale.
  const found = new Map<string, Word>()
  if (kind === 'makers')
    for (const { id, manufacturer } of brandsOf(divisionId))
      if (has(manufacturer)) found.set(manufacturer, { id, value: manufacturer })
  if (kind === 'goods')
    for (const { id, name, onSale } of goodsOf(divisionId))
      if (onSale && !found.has(name) && has(name)) found.set(name, { id, value: name })
  const words = [...found.values()]
  const begins = ({ value }: Word) => value.startsWith(wanted)
  return [...words.filter(begins), ...words.filter((word) => !begins(word))]
}

/** The newest first, each word once. */
export function rememberSearch({ customer }: Buyer, word: unknown) {
  const searched = String(word ?? '').trim()
  if (!searched) return
  customer.searches = [searched, ...customer.searches.filter((one) => one !== searched)].slice(0, MOST_SEARCHES)
}

/** What sells best, each goods in one size. */
export function hotGoods(buyer: Buyer) {
  // A later entry replaces an earlier one of the same name. Turned round first, the list ends with
  // its front, so the size that stood nearest the front of `bestSellers` is the one kept.
  const names = new Map(
    bestSellers(buyer)
      .slice(0, 60)
      .toReversed()
      .map((goods) => [goods.name, goods]),
  )
  return [...names.values()].toReversed().slice(0, 12)
}
