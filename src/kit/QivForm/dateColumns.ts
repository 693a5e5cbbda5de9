/*
 * Turns a date into the text columns of a picker and the chosen texts back into a date. `parts`
 * splits a date into numbers with months from 1, `optionsOf` lists what a column offers between
 * two limits, and `withParts` puts chosen texts into a date. Column texts have at least two
 * digits, so `textOf` matches an entry of `optionsOf`.
 */
import { parseDate } from '@/core/dates'
import { range } from 'es-toolkit'

export type Unit = 'year' | 'month' | 'day' | 'hour' | 'minute'
export type PickerType = 'date' | 'time' | 'year-month' | 'month-day' | 'datehour' | 'datetime'

/**
 * Must stay ordered from coarse to fine: `optionsOf` takes everything before a unit as its coarser
 * units.
 */
const all: Unit[] = ['year', 'month', 'day', 'hour', 'minute']
export const unitsOf: Record<PickerType, Unit[]> = {
  date: ['year', 'month', 'day'],
  time: ['hour', 'minute'],
  'year-month': ['year', 'month'],
  'month-day': ['month', 'day'],
  datehour: ['year', 'month', 'day', 'hour'],
  datetime: all,
}

const two = (number: number) => String(number).padStart(2, '0')
const parts = (date: Date): Record<Unit, number> => ({
  year: date.getFullYear(),
  month: date.getMonth() + 1,
  day: date.getDate(),
  hour: date.getHours(),
  minute: date.getMinutes(),
})

export const textOf = (date: Date, unit: Unit) => two(parts(date)[unit])
export const within = (date: Date, min: Date, max: Date) => (date < min ? min : date > max ? max : date)

/** What can be chosen in one column: the limits count only where the coarser columns touch them. */
export function optionsOf(unit: Unit, date: Date, min: Date, max: Date): string[] {
  const [at, least, most] = [date, min, max].map(parts)
  // For 'year' nothing is coarser, so `every` is true on the empty list and both limits count; the
  // 0 given for the year below is never used.
  const touches = (limit: Record<Unit, number>) =>
    all.slice(0, all.indexOf(unit)).every((coarser) => limit[coarser] === at[coarser])
  const from = touches(least) ? least[unit] : { year: 0, month: 1, day: 1, hour: 0, minute: 0 }[unit]
  const to = touches(most)
    ? most[unit]
    : { year: 0, month: 12, day: parseDate(date).daysInMonth(), hour: 23, minute: 59 }[unit]
  // `range` leaves out its end, hence the + 1: from 8 to 23 gives '08' to '23'.
  return range(from, to + 1).map(two)
}

/** The date with some of its parts replaced. A day that the month doesn't have becomes its last. */
export function withParts(date: Date, replaced: Partial<Record<Unit, string>>): Date {
  const { year, month, day, hour, minute } = {
    ...parts(date),
    ...Object.fromEntries(Object.entries(replaced).map(([unit, text]) => [unit, Number(text)])),
  }
  // Day 0 is the last day of the month before, and `month` counts from 1, so this is the length of
  // the chosen month. 31 January with month '02' in 2024 gives min(31, 29), 29 February; without
  // the limit it would roll over into March.
  return new Date(year, month - 1, Math.min(day, new Date(year, month, 0).getDate()), hour, minute)
}
