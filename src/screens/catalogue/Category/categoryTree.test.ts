/*
 * Checks the tree functions on two small trees, one with two levels and one with three. `way`
 * feeds each place that `placeAfter` returns back into it and collects the ids met, so a whole
 * series of swipes is compared with one list. The cases cover both directions, starts in a tab,
 * and trees in which no goods have been seen.
 */
import { expect, it } from 'vitest'
import { categoryAt, hasThirdLevel, listsAt, placeAfter, type CategoryNode, type Place } from './categoryTree'

const node = (id: string, children: CategoryNode[] = []): CategoryNode => ({ id, name: id, children })
const two = [node('a', [node('a1'), node('a2')]), node('b')]
/**
 * `B` has no children, so its sidebar holds `B` alone and a swipe up leaves it at once.
 */
const three = [node('A', [node('a', [node('a1'), node('a2')]), node('b')]), node('B'), node('C', [node('c')])]

/** The ids on the way from a place, each found by the same swipe. */
function way(
  tree: CategoryNode[],
  from: Place,
  direction: 'up' | 'down',
  isByHand = true,
  hasSeenGoods = true,
  most = 9,
) {
  const ids: (string | undefined)[] = []
  // With goods seen, the way up goes round without end, so `most` cuts it off. 'refresh' or
  // undefined ends it sooner and stands last in the list.
  for (let place: Place | 'refresh' | undefined = from; ids.length < most;) {
    place = placeAfter(tree, place as Place, direction, isByHand, hasSeenGoods)
    ids.push(typeof place === 'object' ? categoryAt(tree, place)?.id : place)
    if (typeof place !== 'object') break
  }
  return ids
}
const start = { first: 0, second: 0, third: 0 }

it('one node with grandchildren makes three levels of the whole tree', () => {
  expect([hasThirdLevel(two), hasThirdLevel(three)]).toEqual([false, true])
  const names = (tree: CategoryNode[], place: Place) => {
    const { strip, sidebar, tabs } = listsAt(tree, place)
    return [strip, sidebar, tabs].map((list) => list.map(({ id }) => id).join(''))
  }
  expect(names(two, start)).toEqual(['', 'ab', 'a1a2'])
  expect(names(three, start)).toEqual(['ABC', 'Aab', ''])
  expect(names(three, { ...start, second: 1 })).toEqual(['ABC', 'Aab', 'a1a2'])
})

it.each<[string, CategoryNode[], Place, 'up' | 'down', string[]]>([
  ['two levels', two, start, 'up', ['b', 'a', 'b']],
  ['two levels, from a tab', two, { ...start, third: 1 }, 'up', ['a2', 'b', 'a']],
  ['two levels, back', two, { first: 0, second: 1, third: 0 }, 'down', ['a', 'refresh']],
  ['three levels: a strip entry shows all below it', three, start, 'up', ['B', 'C', 'A']],
  ['three levels, from a tab', three, { first: 0, second: 1, third: 1 }, 'up', ['a2', 'b', 'B']],
  ['three levels, back', three, { first: 1, second: 0, third: 0 }, 'down', ['A', 'refresh']],
  ['three levels, back from a tab', three, { first: 0, second: 1, third: 2 }, 'down', ['a1', 'a', 'A']],
])('a swipe leads on: %s', (_, tree, from, direction, ids) => {
  expect(way(tree, from, direction, true, true, 3)).toEqual(ids)
})

it('without goods anywhere the way ends, in both directions', () => {
  // From `C`, the last of the strip, the way would lead back to `A`, but not while no goods have
  // been seen.
  expect(way(three, start, 'up', false, false)).toEqual(['B', 'C', undefined])
  expect(way(two, start, 'up', false, false)).toEqual(['b', undefined])
  // A step back that isn't made by hand gets nothing at the first category, where a buyer's own
  // swipe gets 'refresh'.
  expect(way(two, start, 'down', false)).toEqual([undefined])
})
