import type { GoodsListQuery } from '../goodsQuery'

export type Sorting = Pick<GoodsListQuery, 'SortField' | 'OrderBy'>
export const PRICE = 1
export const SALES = 2

/** Each tap on an entry leads on: its upper arrow, its lower one, unsorted. */
export function nextSorting({ SortField, OrderBy }: Sorting, field: number): Sorting {
  if (SortField !== field) return { SortField: field, OrderBy: 0 }
  return OrderBy ? { SortField: 0, OrderBy: 0 } : { SortField, OrderBy: 1 }
}
