/*
 * Tables of inputs and expected results for the money helpers. `toBe` compares exactly, so a rest
 * such as 0.30000000000000004 would fail.
 */
import { expect, it } from 'vitest'
import { add, cut, div, fixed, formatThousands, mul, round, sub, sum } from './money'

// A −1 skips rounding. 1.005 × 3 is 3.015, exactly half, and becomes 3.02, while −8.165 goes up to
// −8.16. '0x10' reads as 16, which with 5 gives 21.
it.each([
  ['0.1 + 0.2', add(0.1, 0.2, -1), 0.3],
  ['texts', add('1.1', ' 2.2 '), 3.3],
  ['1 − 0.9', sub(1, 0.9, -1), 0.1],
  ['1.005 × 3', mul(1.005, 3), 3.02],
  ['a third', div(1, 3), 0.33],
  ['a share among none', div(5, 0), 0],
  ['half up', round(8.165), 8.17],
  ['half up below zero', round(-8.165), -8.16],
  ['cut', cut(0.799), 0.79],
  ['a sum', sum([0.1, 0.2, null, undefined, '', 'abc', 0.3]), 0.6],
  ['no number', add(Number.NaN, Infinity), 0],
  ['odd texts', add('+5', '0x10'), 21],
  ['no −0', Object.is(round(-0.001), 0), true],
])('%s', (_name, result, expected) => expect(result).toBe(expected))

it.each([
  [8.165, '8.17'],
  [12, '12.00'],
  [-0.001, '0.00'],
  [null, '0.00'],
  ['', '0.00'],
  ['abc', '0.00'],
  [1e21, '1000000000000000000000.00'],
])('%j reads %s', (value, text) => expect(fixed(value)).toBe(text))

// −123456 shows that no comma slips in between the minus and the first digit.
it.each([
  [1234567.891, '1,234,567.89'],
  [12, '12.00'],
  [-1234.5, '-1,234.50'],
  [-123456, '-123,456.00'],
  [0, '0.00'],
  ['0', '0.00'],
  [undefined, '0.00'],
])('%j in thousands reads %s', (value, text) => expect(formatThousands(value)).toBe(text))
