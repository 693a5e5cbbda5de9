/*
 * Checks how far a place in a list moves when the list changes, and the search for a row around
 * its old index. Letters are rows and keys at once, so a case is two strings: `layoutOf` gives
 * each its positions, and the movement is the difference between two starts.
 */
import { expect, test } from 'vitest'
import { findNear, movementOfPlace } from './keepPlace'
import { SizeIndex } from './rowLayout'

/** Rows are letters, all 100 high but for capitals, which are 150. */
const layoutOf = (list: string) => new SizeIndex(list.length, (index) => (list[index] < 'a' ? 150 : 100))

// With `xabcefgh`, d is gone and e is found at index 4: 400 less d's old start of 300 gives 100.
// With `xab`, nothing from d on is left, so b tells: 200 less 100.
test.each([
  // From offset 250 the first row that begins on the screen is d.
  ['the same list', 'abcdefgh', 'abcdefgh', 250, 0],
  ['rows added above', 'abcdefgh', 'xyabcdefgh', 250, 200],
  ['rows removed above', 'abcdefgh', 'bcdefgh', 250, -100],
  ['rows added below', 'abcdefgh', 'abcdefghij', 250, 0],
  ['a row added on the screen', 'abcdefgh', 'abcdxefgh', 250, 0],
  ['the row itself removed: the next takes its place', 'abcdefgh', 'abcefgh', 250, 0],
  ['the row removed and one added above', 'abcdefgh', 'xabcefgh', 250, 100],
  ['all below removed', 'abcdefgh', 'xab', 250, 100],
  ['another list', 'abcdefgh', 'stuvw', 250, undefined],
  ['rows added above at the very top', 'abcdefgh', 'xyabcdefgh', 0, 0],
  ['an empty list', 'abcdefgh', '', 250, undefined],
])('%s', (_, before, now, top, movement) => {
  // b to f are in the page.
  const shown = [...'bcdef'].map((key, place) => ({ key, index: place + 1 }))
  expect(
    movementOfPlace(layoutOf(before), layoutOf(now), top, shown, ({ key, index }) =>
      findNear([...now], index, (letter) => letter === key),
    ),
  ).toBe(movement)
})

test('rows that a jump has left behind tell of their own movement', () => {
  // From 150 the boundary is row 2, yet g at index 6 is the first one asked. With x in front its
  // start goes from 600 to 700.
  const shown = [...'ghi'].map((key, place) => ({ key, index: place + 6 }))
  const movement = (now: string) =>
    movementOfPlace(layoutOf('abcdefghi'), layoutOf(now), 150, shown, ({ key }) => now.indexOf(String(key)))
  expect([movement('abcdefghijkl'), movement('xabcdefghi')]).toEqual([0, 100])
})

test('looks for a row in both directions, and in a list that has become shorter', () => {
  const find = (list: string, start: number, letter: string) => findNear([...list], start, (one) => one === letter)
  // From start 9 in a list of three, b is met only at distance 8, on the way back.
  expect([
    find('abcdef', 2, 'f'),
    find('abcdef', 4, 'a'),
    find('abc', 9, 'b'),
    find('abc', 9, 'z'),
    find('', 3, 'a'),
  ]).toEqual([5, 0, 1, -1, -1])
})
