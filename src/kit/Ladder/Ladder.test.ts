/*
 * Checks the quantity labels for ladders of three, two and one steps; the last count itself never
 * appears.
 */
import { expect, it } from 'vitest'
import { ladderRange } from './ladderRange'

it.each([
  [[10, 20, 9999], '1-10盒 11-20盒 20盒以上'],
  [[10, 9999], '1-10盒 10盒以上'],
  [[9999], '1盒起'],
])('steps up to %j', (counts, ranges) => {
  const ladder = counts.map((count) => ({ count, price: 1 }))
  expect(ladder.map((_, index) => ladderRange(ladder, index, '盒')).join(' ')).toBe(ranges)
})
