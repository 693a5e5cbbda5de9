import { cartEntryOf, type CartEntry } from '@/core/cartCounts'
import type { CartChange } from './cartChanges'
import type { StoreCart } from './storeCart'

/** A goods in the cart of one store, while something about it is under way. */
export interface Line {
  key: string
  /** As the platform has it, by its last word. */
  settled: CartEntry
  /** What the buyer wants of it now, until that is answered. */
  latest?: CartChange
  tail: Promise<unknown>
}
const lines = new Map<string, Line>()

export function lineOf({ token }: Pick<StoreCart, 'token'>, goods: Parameters<typeof cartEntryOf>[0]): Line {
  const key = `${token} ${goods.id}`
  const line = lines.get(key) ?? { key, settled: cartEntryOf(goods), tail: Promise.resolve() }
  lines.set(key, line)
  return line
}

/** What concerns one goods goes one after the other. */
export function inLine<T>(line: Line, step: () => Promise<T>): Promise<T> {
  const result = line.tail.then(step)
  const tail: Promise<void> = result
    .catch(() => {})
    .then(() => {
      if (line.tail === tail) lines.delete(line.key)
    })
  line.tail = tail
  return result
}
