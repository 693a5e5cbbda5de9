import { _toAddCarCheckLimit } from '@/core/texts'
import { orderLimit } from '../buying/lineLimits'

/** What one order may hold of a goods or a package. */
export interface StepTerms {
  purchaseNumber: number
  step: number
  /** Without one above 0 there is no limit but the stock. */
  maxNumber: number | null
  stock: number
}

/** The quantity after a change from `now`; a tap on minus may take the goods out of the cart. */
export function changedCount(kind: 'add' | 'minus' | 'update', wanted: number, now: number, terms: StepTerms): number {
  if (kind === 'minus' && wanted < terms.purchaseNumber) return 0
  return Math.min(wanted, Math.max(now, orderLimit(terms)))
}

/** What can be had of a typed number, and whether the limit of an order is why it's less. */
export function typedCount(typed: number, { purchaseNumber, step, maxNumber, stock }: StepTerms) {
  const inStock = Math.min(typed, stock)
  return {
    count: _toAddCarCheckLimit(inStock, purchaseNumber, step, maxNumber || undefined),
    isLimited: !!maxNumber && inStock > maxNumber,
  }
}
