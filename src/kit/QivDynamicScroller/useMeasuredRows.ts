import { nextTick, onScopeDispose, type InjectionKey } from 'vue'

export type RowId = PropertyKey

/** What the rows of a dynamic scroller find in it. */
export interface VscrollParent {
  /** Whether the page itself tells of changed sizes. */
  readonly observes: boolean
  idOf(item: unknown, index?: number): RowId
  /** This element shows this row from now on; `resized` is called whenever the row has a new size. */
  show(element: HTMLElement, id: RowId, resized: () => void): void
  measure(element: HTMLElement): void
  forget(element: HTMLElement): void
}

export const vscrollParent: InjectionKey<VscrollParent> = Symbol('vscrollParent')

interface ShownRow {
  id: RowId
  resized: () => void
}

/** Keeps the drawn sizes of rows by their ids, so that a row that comes back has its size at once. */
export function useMeasuredRows(isHorizontal: () => boolean, changed: () => void) {
  const sizes = new Map<RowId, number>()
  const validSizes = new Set<RowId>()
  const shown = new Map<Element, ShownRow>()

  /** Whether that is new. A row that isn't laid out has no size to tell. */
  function record(element: Element, length: number) {
    const row = shown.get(element)
    const size = Math.floor(length)
    if (!row || !size) return false
    validSizes.add(row.id)
    if (sizes.get(row.id) === size) return false
    sizes.set(row.id, size)
    row.resized()
    return true
  }

  const observer =
    'ResizeObserver' in window
      ? new ResizeObserver((entries) => {
          if (entries.filter((entry) => record(entry.target, lengthOf(entry, isHorizontal()))).length) changed()
        })
      : undefined
  onScopeDispose(() => observer?.disconnect())

  function measure(element: HTMLElement) {
    if (observer) {
      // Who is observed anew is told the size before the page is painted, changed or not.
      observer.unobserve(element)
      observer.observe(element)
    } else
      void nextTick(() => record(element, isHorizontal() ? element.offsetWidth : element.offsetHeight) && changed())
  }

  return {
    sizes,
    observes: !!observer,
    measure,
    show(element: HTMLElement, id: RowId, resized: () => void) {
      shown.set(element, { id, resized })
      measure(element)
    },
    forget(element: HTMLElement) {
      shown.delete(element)
      observer?.unobserve(element)
    },
    measureAll(anew: boolean) {
      if (anew) validSizes.clear()
      for (const element of shown.keys()) measure(element as HTMLElement)
    },
    /** Rows that are laid out but not measured yet. */
    isWaiting: () =>
      [...shown].some(([element, { id }]) => !validSizes.has(id) && (element as HTMLElement).offsetHeight > 0),
  }
}

function lengthOf({ borderBoxSize, contentRect }: ResizeObserverEntry, horizontal: boolean) {
  const box = borderBoxSize?.[0]
  if (horizontal) return box?.inlineSize ?? contentRect.width
  return box?.blockSize ?? contentRect.height
}
