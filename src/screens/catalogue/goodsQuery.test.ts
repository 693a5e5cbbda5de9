/*
 * Checks the query that a list of goods starts with, and the cycle of its sort arrows.
 */
import { expect, test } from 'vitest'
import { nextSorting, PRICE, SALES, type Sorting } from './GoodsFilterDropdown/sorting'
import { queryOf } from './goodsQuery'

test('a list begins with all goods that the store may buy, and only a false value turns that off', () => {
  expect(queryOf()).toMatchObject({ Keywords: '', IsInBusinessScope: true, BrandIds: null, SortField: 0 })
  expect(queryOf({ IsInBusinessScope: '' }).IsInBusinessScope).toBe(true)
  expect(queryOf({ IsInBusinessScope: false }).IsInBusinessScope).toBe(false)
  // The control states are left out for ordinary buyers, even when asked for.
  expect(queryOf({ IsMyControl: false })).not.toHaveProperty('IsMyControl')
  expect(queryOf({ IsMyControl: false }, true)).toMatchObject({ IsMyControl: false, CanControl: true })
})

test('taps on an order lead through its arrows and out again; another order takes its place', () => {
  let sorting: Sorting = { SortField: 0, OrderBy: 0 }
  // Each tap starts from the sorting that the one before left, so the order of the fields matters:
  // the third tap on the price clears it and the fourth begins again.
  const taps = [PRICE, PRICE, PRICE, PRICE, SALES].map((field) => {
    sorting = nextSorting(sorting, field)
    return [sorting.SortField, sorting.OrderBy]
  })
  expect(taps).toEqual([
    [1, 0],
    [1, 1],
    [0, 0],
    [1, 0],
    [2, 0],
  ])
})
