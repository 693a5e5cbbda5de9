/**
 * Reads and sets the scroll offset for a list that scrolls itself or, in page mode, is carried by
 * an ancestor or the page. Positions count from the list's own beginning, so in page mode they are
 * translated through bounding boxes.
 */
export interface ScrollInfo {
  start: number
  end: number
  height?: number
}

export interface Axis {
  horizontal: boolean
  pageMode?: boolean
}

/** What of the list is in view, measured from its own beginning. */
export function measureScroll(root: HTMLElement, { horizontal, pageMode }: Axis): ScrollInfo {
  if (!pageMode) {
    return horizontal
      ? { start: root.scrollLeft, end: root.scrollLeft + root.clientWidth }
      : { start: root.scrollTop, end: root.scrollTop + root.clientHeight, height: root.scrollHeight }
  }
  const box = root.getBoundingClientRect()
  const [size, gone, view] = horizontal
    ? [box.width, -box.left, window.innerWidth]
    : [box.height, -box.top, window.innerHeight]
  // A list 1000 high whose top is 300 above a window of 600 gives 300 to 900. If it's still wholly
  // below the window, `end` is negative.
  return { start: Math.max(gone, 0), end: Math.min(gone + view, size) }
}

/** The element that carries the list along, or the page itself. */
export function scrollingAncestor(element: Element, horizontal: boolean): Element {
  for (let parent = element.parentElement; parent && parent !== document.body; parent = parent.parentElement) {
    const { overflowX, overflowY } = getComputedStyle(parent)
    if (/auto|scroll|overlay/.test(horizontal ? overflowX : overflowY)) return parent
  }
  return document.documentElement
}

export function scrollTo(root: HTMLElement, { horizontal, pageMode }: Axis, position: number) {
  const offset = horizontal ? 'scrollLeft' : 'scrollTop'
  if (!pageMode) {
    root[offset] = position
    return
  }
  const scroller = scrollingAncestor(root, horizontal)
  const edge = horizontal ? 'left' : 'top'
  // The box of the document element moves as the page scrolls, so its edge already holds the
  // offset; adding it would count it twice. Another scroller's box stays put: scrolled 200, edges
  // at -30 and 50, the list begins at 120.
  const scrolled = scroller === document.documentElement ? 0 : scroller[offset]
  scroller[offset] = position + scrolled + root.getBoundingClientRect()[edge] - scroller.getBoundingClientRect()[edge]
}

export function scrollBy(root: HTMLElement, { horizontal, pageMode }: Axis, distance: number) {
  const scroller = pageMode ? scrollingAncestor(root, horizontal) : root
  scroller[horizontal ? 'scrollLeft' : 'scrollTop'] += distance
}
