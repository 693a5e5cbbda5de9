/*
 * Checks which values the limits leave in each picker column, and that replacing a part of a date
 * never spills into the next month.
 */
import { expect, it } from 'vitest'
import { optionsOf, withParts } from './dateColumns'

/**
 * Months count from 0 here: the limits are 10 February 2024, 08:30 and 20 May 2026, 17:45.
 */
const [min, max] = [new Date(2024, 1, 10, 8, 30), new Date(2026, 4, 20, 17, 45)]

// A limit cuts a column when all coarser parts equal its own: at 08:40 on the first day minutes
// start at 30, at 09:40 they start at 00.
it.each([
  ['year', new Date(2025, 5, 1), '2024', '2026'],
  ['month', new Date(2025, 5, 1), '01', '12'],
  ['month', new Date(2024, 5, 1), '02', '12'],
  ['month', new Date(2026, 1, 1), '01', '05'],
  ['day', new Date(2024, 1, 15), '10', '29'],
  ['day', new Date(2025, 1, 15), '01', '28'],
  ['day', new Date(2026, 4, 15), '01', '20'],
  ['hour', new Date(2024, 1, 10, 12), '08', '23'],
  ['minute', new Date(2024, 1, 10, 8, 40), '30', '59'],
  ['minute', new Date(2024, 1, 10, 9, 40), '00', '59'],
  ['minute', new Date(2026, 4, 20, 17, 0), '00', '45'],
] as const)('offers in the column %s at %s what the limits leave', (unit, date, first, last) => {
  const options = optionsOf(unit, date, min, max)
  expect([options[0], options.at(-1)]).toEqual([first, last])
})

it('keeps a date real when its month changes', () => {
  expect(withParts(new Date(2024, 0, 31, 9, 5), { month: '02' })).toEqual(new Date(2024, 1, 29, 9, 5))
  expect(withParts(new Date(2024, 1, 29), { year: '2025' })).toEqual(new Date(2025, 1, 28))
})
