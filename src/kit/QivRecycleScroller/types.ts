import type { RowRange } from './rowLayout'

export interface RecycleScrollerProps<T> {
  items: readonly T[]
  /** What tells records apart: a field, or a function. A list of plain values needs none. */
  keyField?: string | ((item: T, index: number) => unknown)
  direction?: 'vertical' | 'horizontal'
  listTag?: string
  itemTag?: string
  /** One size for all rows, in px along the scroll axis. */
  itemSize?: number
  /** Items side by side; needs `itemSize`. */
  gridItems?: number
  /** An item's size across the scroll axis in a grid, if it isn't `itemSize`. */
  itemSecondarySize?: number
  /** Counts for a row whose own size isn't known. */
  minItemSize?: number | string
  /** A row's own size: a field, or a function, whose changes `refreshSizes` makes known. */
  sizeField?: string | ((item: T, index: number) => number | undefined)
  /** Only rows of one type take each other's place in the page. */
  typeField?: string
  /** How far beyond the screen rows are drawn, in px. */
  buffer?: number
  /** What is around the list scrolls, not the list. */
  pageMode?: boolean
  /** Rows to draw before the list is in the page. */
  prerender?: number
  emitUpdate?: boolean
  skipHover?: boolean
  listClass?: unknown
  itemClass?: unknown
}

export interface ScrollerEvents {
  /** The rows in the page, at every update. */
  getVisibleItemIndex: [range: RowRange]
  /** The last row has come into view; may repeat. */
  'scroll-end': []
  /** The scroll offset, if `emitUpdate` asks for it. */
  update: [offset: number]
  /** Scrolled further than 100 px, or back. */
  'scroll-top-change': [scrolled: boolean]
  'reach-bottom': [reached: boolean]
  /** A drag that began at the top has ended. */
  'scroll-start': [touch: TouchEvent]
  'on-touch-end': [touch: TouchEvent]
  visible: []
  hidden: []
}

/** What a reference to a recycle scroller can do. */
export interface RecycleScroller {
  scrollToItem(index: number): void
  scrollToPosition(position: number): void
  updateVisibleItems(skipSmallMoves?: boolean): void
  /** Reads the sizes of the rows in the page anew. */
  refreshSizes(): void
}
