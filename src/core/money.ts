import Decimal from 'decimal.js-light'

type Amount = number | string | null | undefined

/** What is no number counts as 0. */
const decimal = (value: Amount) => {
  const number = Number(value)
  return new Decimal(Number.isFinite(number) ? number : 0)
}

/** To `decimals` places, half up, below zero too; exact for −1. No tiny rests, no −0. */
const settle = (value: Decimal, decimals: number) =>
  (decimals < 0 ? value : value.toDecimalPlaces(decimals, Decimal.ROUND_HALF_CEIL)).toNumber() + 0

export const add = (a: Amount, b: Amount, decimals = 2) => settle(decimal(a).plus(decimal(b)), decimals)
export const sub = (a: Amount, b: Amount, decimals = 2) => settle(decimal(a).minus(decimal(b)), decimals)
export const mul = (a: Amount, b: Amount, decimals = 2) => settle(decimal(a).times(decimal(b)), decimals)
/** Nothing can be shared among none: dividing by 0 gives 0. */
export const div = (a: Amount, b: Amount, decimals = 2) =>
  decimal(b).isZero() ? 0 : settle(decimal(a).dividedBy(decimal(b)), decimals)

export const round = (value: Amount, decimals = 2) => settle(decimal(value), decimals)
/** Cut, not rounded: 0.799 is 0.79. */
export const cut = (value: Amount, decimals = 2) =>
  decimal(value).toDecimalPlaces(decimals, Decimal.ROUND_DOWN).toNumber() + 0
export const sum = (values: Amount[], decimals = 2) =>
  settle(
    values.reduce<Decimal>((total, value) => total.plus(decimal(value)), new Decimal(0)),
    decimals,
  )
/** The amount with exactly so many decimals: 8.165 reads 8.17. */
export const fixed = (value: Amount, decimals = 2) => new Decimal(round(value, decimals)).toFixed(decimals)
/** 1234567.891 reads 1,234,567.89. */
export const formatThousands = (value: Amount) => fixed(value).replace(/\B(?=(\d{3})+(?!\d))/g, ',')
