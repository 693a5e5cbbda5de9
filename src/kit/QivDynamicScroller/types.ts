import type { RowId } from './useMeasuredRows'

/** What a reference to a dynamic scroller can do. */
export interface DynamicScroller<T = unknown> {
  scrollToItem(index: number): void
  scrollToPosition(position: number): void
  scrollToBottom(): void
  /** Measures the rows in the page again; `clear` doubts the sizes of all others too. */
  forceUpdate(clear?: boolean): void
  /** 0 if the row hasn't been drawn yet. */
  getItemSize(item: T, index?: number): number
}

export interface ItemWithSize<T> {
  item: T
  id: RowId
  size: number | undefined
}
