import { orderLimit } from '../buying/lineLimits'

/** What one order may hold of a package. */
export interface SetMealTerms {
  purchaseNumber: number
  stepNumber?: number
  /** Without one above 0 there is no limit but the stock. */
  maxNumber: number | null
  stock: number
}

/** As many as the stocks of its goods allow. */
export const wholeSets = (goods: { stock: number; quantity: number }[]) =>
  goods.length ? Math.min(...goods.map(({ stock, quantity }) => Math.floor(stock / quantity))) : 0

export const leastOf = (terms: SetMealTerms) => Math.min(terms.purchaseNumber, orderLimit(terms))

/** A tap goes as far as there is room. */
export function steppedCount(kind: 'add' | 'minus', now: number, terms: SetMealTerms) {
  const step = terms.stepNumber || 1
  return kind === 'add' ? Math.min(now + step, orderLimit(terms)) : Math.max(now - step, leastOf(terms))
}

/** A typed number goes down to the next step, but the most that can be had needn't lie on one. */
export function typedCount(typed: number, terms: SetMealTerms) {
  const [least, most, step] = [leastOf(terms), orderLimit(terms), terms.stepNumber || 1]
  return typed >= most ? most : least + Math.max(0, Math.floor((typed - least) / step)) * step
}
