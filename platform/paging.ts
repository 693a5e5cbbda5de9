import { Page, text, type Call } from './services.ts'

type Query = Call['query']

/** Screens write their parameters in several ways: `Offset`, `offset`. */
export const plain = (query: Query): Record<string, string | string[] | undefined> =>
  Object.fromEntries(Object.entries(query).map(([key, value]) => [key.toLowerCase(), value]))

/** The part of a list that a lazily loaded screen asks for. */
export function part<T>(list: T[], query: Query) {
  const { offset, size, takesize } = plain(query)
  const from = Math.max(0, Number(text(offset)) || 0)
  const to = from + (Number(text(size ?? takesize)) || 10)
  return {
    datas: list.slice(from, to),
    offset: Math.min(to, list.length),
    hasNext: to < list.length,
    total: list.length,
  }
}

/** The page that a numbered list asks for, with the number of entries in all. */
export function page<T>(list: T[], query: Query) {
  const { pageindex, pagesize } = plain(query)
  const size = Number(text(pagesize)) || 10
  const first = (Math.max(1, Number(text(pageindex)) || 1) - 1) * size
  return new Page(list.slice(first, first + size), list.length)
}
