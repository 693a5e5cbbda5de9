import type { RowLayout } from './rowLayout'

export interface PlacedRow {
  key: unknown
  index: number
}

/**
 * By how much the rows on the screen have moved because the list around them has changed: rows came or went above them,
 * or have other sizes. The first row that begins on the screen tells; if it's gone, the next one has taken its place.
 * Nothing if none of the rows is left.
 */
export function movementOfPlace(
  before: RowLayout,
  now: RowLayout,
  top: number,
  shown: PlacedRow[],
  find: (row: PlacedRow) => number,
): number | undefined {
  // At the very top one wants to see what is new.
  if (top <= 0) return 0
  const boundary = before.firstFrom(top)
  const rows = [...shown].sort((a, b) => a.index - b.index)
  const below = rows.filter((row) => row.index >= boundary)
  for (const row of below) {
    const index = find(row)
    // After a jump the rows in the page may still be far from the screen.
    if (index >= 0) return now.start(index) - before.start(below[0].index)
  }
  for (const row of rows.reverse()) {
    if (row.index >= boundary) continue
    const index = find(row)
    if (index >= 0) return now.start(index) - before.start(row.index)
  }
}

/** Looks for a row where it was and then ever further away, since rows seldom go far. */
export function findNear<T>(items: readonly T[], start: number, fits: (item: T, index: number) => boolean) {
  for (let distance = 0; distance < items.length + start; distance++) {
    const after = start + distance
    if (after < items.length && fits(items[after], after)) return after
    const before = start - distance
    if (before >= 0 && before < items.length && fits(items[before], before)) return before
    if (after >= items.length && before < 0) break
  }
  return -1
}
