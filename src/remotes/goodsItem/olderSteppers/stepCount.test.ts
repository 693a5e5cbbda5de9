/*
 * Checks the plain arithmetic of the older steppers: where a wanted quantity ends, and what a
 * typed number is fitted to.
 */
import { expect, it } from 'vitest'
import { changedCount, typedCount } from './stepCount'

const terms = { purchaseNumber: 10, step: 5, maxNumber: 33, stock: 100 }

// The first number is the whole quantity wanted, not the step: 35 from 30 gives min(35, max(30,
// 33)) = 33.
it.each([
  ['the first tap puts one step in', 'add', 5, 0, {}, 5],
  ['plus stops at the limit of an order', 'add', 35, 30, {}, 33],
  ['… and at the stock, also where 0 means no limit', 'add', 35, 30, { maxNumber: 0, stock: 32 }, 32],
  ['minus goes down a step', 'minus', 15, 20, {}, 15],
  ['below the least, the goods leaves the cart', 'minus', 9, 14, {}, 0],
  ['a typed number may be below the least', 'update', 4, 20, {}, 4],
] as const)('%s', (_what, kind, wanted, now, more, count) =>
  expect(changedCount(kind, wanted, now, { ...terms, ...more })).toBe(count),
)

// 40 exceeds the limit of 33, and steps of 5 from 10 reach 30 below it.
it.each([
  [12, {}, 12, false],
  [40, {}, 30, true],
  [200, { maxNumber: null }, 100, false],
  [40, { step: 0 }, 33, true],
  [7, { step: 0 }, 7, false],
])('of %j typed with %j, %j can be had', (typed, more, count, isLimited) =>
  expect(typedCount(typed, { ...terms, ...more })).toEqual({ count, isLimited }),
)
