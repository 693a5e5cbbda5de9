import { mul, sum } from '../../src/core/money.ts'
import { goodsById, type Goods } from './goods.ts'
import { remember } from './memory.ts'
import type { Store } from './model.ts'

/** Goods that a store has won, earned or exchanged: they go out with its next order, at a token price each. */
export interface Prize {
  kind: 'signIn' | 'task' | 'bonus' | 'service'
  goods: Goods
  count: number
  orderId?: string
}

export const TOKEN_PRICE = 0.01

const seeds: Record<string, [Prize['kind'], number, number][]> = {
  20021: [
    ['signIn', 199, 2],
    ['task', 202, 1],
    ['bonus', 211, 3],
    ['service', 61, 2],
  ],
}

const prizes = remember(() => new Map<string, Prize[]>())

export function prizesOf({ id, origin }: Store): Prize[] {
  const known =
    prizes().get(id) ??
    (seeds[origin] ?? []).map(([kind, number, count]) => ({ kind, count, goods: goodsById(String(500_000 + number))! }))
  prizes().set(id, known)
  return known
}

export const waitingPrizes = (store: Store) => prizesOf(store).filter(({ orderId }) => !orderId)
export const chargeFor = (list: Prize[]) => sum(list.map(({ count }) => mul(count, TOKEN_PRICE)))
