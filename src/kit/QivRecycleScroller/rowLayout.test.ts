/*
 * Holds both row layouts against results reckoned slowly or by hand. The long test keeps a plain
 * array of sizes beside one `SizeIndex`, compares totals, ranges and first rows in 50 rounds, and
 * after each gives both the same changes. The shorter ones settle the edges: empty lists, places
 * outside, unfilled grid lines and lists that grow at the end.
 */
import { expect, test } from 'vitest'
import { evenRows, SizeIndex } from './rowLayout'

test('places rows of differing sizes as one after the other, also after sizes have changed', () => {
  let seed = 7
  // The fixed seed makes every run use the same numbers, so a failure can be repeated.
  const random = (below: number) => (seed = (seed * 48271) % 2147483647) % below
  const sizes = Array.from({ length: 300 }, () => (random(5) ? 50 + random(200) : 0))
  const rows = new SizeIndex(sizes.length, (index) => sizes[index])

  for (let round = 0; round < 50; round++) {
    const ends = sizes.map((_, index) => sizes.slice(0, index + 1).reduce((sum, size) => sum + size, 0))
    const total = ends.at(-1)!
    expect(rows.total).toBe(total)
    const [from, length] = [random(total), random(2000)]
    const { start, end } = rows.between(from, from + length)
    // Rows of size 0 are left out, as they show nothing; an edge that just meets the stretch
    // counts as touching.
    const touching = sizes.flatMap((size, index) =>
      size && ends[index] >= from && ends[index] - size <= from + length ? [index] : [],
    )
    expect(start).toBeLessThanOrEqual(touching[0])
    expect(end).toBeGreaterThanOrEqual(Math.min(touching.at(-1)!, sizes.length))
    // One row more at the beginning, none that is shown at the end.
    expect(
      sizes
        .slice(start + 1, end - 1)
        .every((_, place) => ends[start + 1 + place] >= from && ends[start + place] <= from + length),
    ).toBe(true)
    expect(rows.firstFrom(from)).toBe(from ? ends.findIndex((edge) => edge >= from) + 1 : 0)

    // An index may come only once: `resize` would reckon a second change from the size the first
    // one set, while the sum below knows only the old sizes.
    const changes = Array.from({ length: 3 }, () => [random(sizes.length), 50 + random(200)] as const).filter(
      ([index], place, all) => all.findIndex(([other]) => other === index) === place,
    )
    const above = changes.reduce(
      (sum, [index, size]) => (ends[index] - sizes[index] < from ? sum + size - sizes[index] : sum),
      0,
    )
    expect(rows.resize(changes, from)).toBe(above)
    for (const [index, size] of changes) sizes[index] = size
  }
})

test('an empty list and places beyond a list have an answer', () => {
  const none = new SizeIndex(0, () => 0)
  expect([none.total, none.start(0), none.firstFrom(100), none.between(-200, 900)]).toEqual([
    0,
    0,
    0,
    { start: 0, end: 0 },
  ])
  const three = new SizeIndex(3, () => 100)
  // Even a stretch wholly before the list gives one row, since the end is always one past the row
  // reached.
  expect(three.between(-500, -200)).toEqual({ start: 0, end: 1 })
  expect(three.between(900, 1800).end).toBe(3)
})

test('a grid shows whole lines', () => {
  const grid = evenRows(10, 100, 3, 120)
  expect(grid.total).toBe(400)
  expect([grid.start(5), grid.across(5)]).toEqual([100, 240])
  // 110 reaches into the second line, so both lines count in full: two times three items.
  expect(grid.between(-200, 110)).toEqual({ start: 0, end: 6 })
  expect(grid.between(250, 900)).toEqual({ start: 6, end: 10 })
  expect(evenRows(100, 50).start(5)).toBe(250)
})

test('rows added after known ones lie as if all were new, and the known list stays as it was', () => {
  const sizes = [100, 40, 160, 80, 30]
  const known = new SizeIndex(3, (index) => sizes[index])
  const asked: number[] = []
  // `asked` notes which sizes are requested: only rows 3 and 4, as the first three are copied from
  // `known`.
  const longer = new SizeIndex(5, (index) => (asked.push(index), sizes[index]), known)
  expect(longer).toEqual(new SizeIndex(5, (index) => sizes[index]))
  expect([asked, known.total]).toEqual([[3, 4], 300])
})
