export interface RowRange {
  start: number
  end: number
}

/** Where the rows of a list lie along its scroll axis, and across it. */
export interface RowLayout {
  readonly count: number
  readonly total: number
  /** The smallest row: a shorter way than this changes nothing. */
  readonly smallest: number
  size(index: number): number
  start(index: number): number
  across(index: number): number
  /** The first row that begins at `position` or after it. */
  firstFrom(position: number): number
  /** The rows that touch the stretch between two positions. */
  between(from: number, to: number): RowRange
}

/** Rows of one size, several side by side if `perLine` says so. */
export function evenRows(count: number, size: number, perLine = 1, sizeAcross = size): RowLayout {
  const within = (index: number) => Math.min(Math.max(index, 0), count)
  return {
    count,
    total: Math.ceil(count / perLine) * size,
    smallest: size,
    size: () => size,
    start: (index) => Math.floor(index / perLine) * size,
    across: (index) => (index % perLine) * sizeAcross,
    firstFrom: (position) => within(Math.ceil(position / size) * perLine),
    between: (from, to) => ({
      start: within(Math.floor(from / size) * perLine),
      end: within(Math.ceil(to / size) * perLine),
    }),
  }
}

/**
 * Rows of differing sizes. Running totals give a row's place at once; a changed size renews those after it, which for
 * ten thousand rows takes less time than any cleverer structure.
 */
export class SizeIndex implements RowLayout {
  readonly count: number
  smallest = Infinity
  private readonly sizes: Float64Array
  private readonly ends: Float64Array

  /** `known` has the sizes of the first rows, where further ones have been added after them. */
  constructor(count: number, sizeOf: (index: number) => number, known?: SizeIndex) {
    this.count = count
    this.sizes = new Float64Array(count)
    this.ends = new Float64Array(count)
    if (known) {
      this.sizes.set(known.sizes)
      this.ends.set(known.ends)
      this.smallest = known.smallest
    }
    const first = known?.count ?? 0
    for (let index = first; index < count; index++) this.put(index, sizeOf(index))
    this.addUp(first)
  }

  get total() {
    return this.count ? this.ends[this.count - 1] : 0
  }

  size(index: number) {
    return this.sizes[index]
  }

  start(index: number) {
    return index > 0 ? this.ends[Math.min(index, this.count) - 1] : 0
  }

  end(index: number) {
    return this.ends[index]
  }

  across() {
    return 0
  }

  /** The first row whose far edge is at `position` or beyond; `count` if none reaches it. */
  firstReaching(position: number) {
    let low = 0
    let high = this.count
    while (low < high) {
      const middle = (low + high) >> 1
      if (this.ends[middle] < position) low = middle + 1
      else high = middle
    }
    return low
  }

  firstFrom(position: number) {
    return position <= 0 ? 0 : Math.min(this.firstReaching(position) + 1, this.count)
  }

  /** Begins one row early: the one that ends before the stretch. */
  between(from: number, to: number) {
    const start = Math.max(this.firstReaching(from) - 1, 0)
    return { start, end: Math.min(Math.max(this.firstReaching(to), start) + 1, this.count) }
  }

  /** Takes new sizes, and says by how much the rows that begin before `position` have grown together. */
  resize(changes: Iterable<readonly [index: number, size: number]>, position: number) {
    let growth = 0
    let first = this.count
    for (const [index, size] of changes) {
      if (this.start(index) < position) growth += size - this.sizes[index]
      first = Math.min(first, index)
      this.put(index, size)
    }
    this.addUp(first)
    return growth
  }

  private put(index: number, size: number) {
    this.sizes[index] = size
    if (size < this.smallest) this.smallest = size
  }

  private addUp(from: number) {
    let end = this.start(from)
    for (let index = from; index < this.count; index++) this.ends[index] = end += this.sizes[index]
  }
}
