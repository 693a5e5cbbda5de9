import { expect, it } from 'vitest'
import { lists, texts } from './polyfills'

it('stands in for what older web views lack', () => {
  const row = [1, 2, 3, 4]
  const isOdd = (item: unknown) => (item as number) % 2 === 1
  expect([0, -1, 4, -5].map((index) => lists.at.call(row, index))).toEqual([1, 4, undefined, undefined])
  expect([
    lists.findLast.call(row, isOdd),
    lists.findLastIndex.call(row, isOdd),
    lists.findLast.call([], isOdd),
  ]).toEqual([3, 2, undefined])
  expect([lists.toReversed.call(row), lists.toSorted.call(row, (a, b) => Number(b) - Number(a)), row]).toEqual([
    [4, 3, 2, 1],
    [4, 3, 2, 1],
    [1, 2, 3, 4],
  ])
  // A text search is literal, so '.' matches only dots; '$&' puts the match back, so '$&$&'
  // doubles each.
  expect([
    texts.at.call('abc', -1),
    texts.replaceAll.call('a.b.c', '.', '$&$&'),
    texts.replaceAll.call('aXbX', /X/g, '-'),
  ]).toEqual(['c', 'a..b..c', 'a-b-'])
})
