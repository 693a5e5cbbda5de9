/*
 * Checks the package arithmetic without any screen: how many sets the stocks allow, and where
 * typed and tapped counts come to rest.
 */
import { expect, it } from 'vitest'
import { leastOf, steppedCount, typedCount, wholeSets } from './setMealCount'

/**
 * With these terms the steps lie at 3, 5, 7 and 9. A typed 8 becomes 3 + floor(5 / 2) * 2 = 7,
 * while 10 can be had although it lies on no step.
 */
const terms = { purchaseNumber: 3, stepNumber: 2, maxNumber: 10, stock: 20 }

it('counts whole packages', () =>
  expect([
    wholeSets([
      { stock: 10, quantity: 2 },
      { stock: 7, quantity: 1 },
    ]),
    wholeSets([{ stock: 1, quantity: 2 }]),
  ]).toEqual([5, 0]))

it.each([
  ['a typed number goes down to a step', () => typedCount(8, terms), 7],
  ['… up to the least', () => typedCount(2, terms), 3],
  ['… and down to the most', () => typedCount(12, terms), 10],
  ['the stock is less than the least', () => leastOf({ ...terms, purchaseNumber: 6, stock: 5 }), 5],
  ['plus takes what is left', () => steppedCount('add', 9, { ...terms, maxNumber: 20, stock: 10 }), 10],
  ['without a limit the stock counts', () => steppedCount('add', 18, { ...terms, maxNumber: 0 }), 20],
  ['minus stops at the least', () => steppedCount('minus', 4, terms), 3],
])('%s', (_what, count, expected) => expect(count()).toBe(expected))
