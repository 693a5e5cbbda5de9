/*
 * Drives a pool through successive windows of a list and reads its `views` after each. Rows come
 * from letters, which set key, index and position at once, so that 'c' is row 2 at 200.
 */
import { expect, test } from 'vitest'
import { ViewPool, type Row } from './viewPool'

const rowsOf = (keys: string, typeOf: (key: string) => string = () => ''): Row<string>[] =>
  [...keys].map((key) => ({
    item: key,
    key,
    index: key.charCodeAt(0) - 97,
    type: typeOf(key),
    position: (key.charCodeAt(0) - 97) * 100,
    offset: 0,
  }))
const shown = (pool: ViewPool<string>) =>
  pool.views.value
    .filter((view) => view.active)
    .map((view) => view.item)
    .sort()
    .join('')

test('rows that stay keep their views, rows that enter take those of rows that leave', () => {
  const pool = new ViewPool<string>()
  pool.show(rowsOf('abcd'))
  const viewOfC = pool.views.value.find((view) => view.item === 'c')
  // Four views serve every window: a's goes to e, b's to f, then all four change hands, and for
  // 'c' alone three lie idle.
  for (const keys of ['bcde', 'cdef', 'vwxy', 'c']) {
    pool.show(rowsOf(keys))
    expect(shown(pool)).toBe(keys)
    expect(pool.views.value).toHaveLength(4)
    if (keys === 'cdef') expect(pool.views.value.find((view) => view.item === 'c')).toBe(viewOfC)
  }
  expect(pool.views.value.filter((view) => !view.active).every((view) => view.position < 0)).toBe(true)
})

test("rows of differing types never take each other's views", () => {
  const pool = new ViewPool<string>()
  const type = (key: string) => ('aeiou'.includes(key) ? 'vowel' : 'consonant')
  pool.show(rowsOf('abc', type))
  const vowels = pool.views.value.filter((view) => view.type === 'vowel')
  pool.show(rowsOf('def', type))
  expect(pool.views.value.filter((view) => view.type === 'vowel')).toEqual(vowels)
  // `vowels` was taken before the second show and still holds a's view, which e has been given
  // since.
  expect(vowels.map((view) => view.item)).toEqual(['e'])
})

test('a record that comes twice is shown twice', () => {
  const pool = new ViewPool<string>()
  // Gives each copy its own index; from the letter alone both would get 0, and the second key
  // would be 'a at 0' instead of 'a at 2'.
  const twice = rowsOf('abab').map((row, index) => ({ ...row, index }))
  pool.show(twice)
  pool.show(twice)
  expect(pool.views.value.map((view) => [view.item, view.index])).toEqual([
    ['a', 0],
    ['b', 1],
    ['a', 2],
    ['b', 3],
  ])
})

test("the page's order follows the list's", () => {
  const pool = new ViewPool<string>()
  pool.show(rowsOf('cde'))
  pool.show(rowsOf('bcd'))
  // b has taken over e's view, which stands last, so that the order is c, d, b until it is sorted.
  pool.sort()
  expect(pool.views.value.map((view) => view.item).join('')).toBe('bcd')
})
