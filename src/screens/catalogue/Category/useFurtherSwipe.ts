import type { Direction } from './categoryTree'

/** A tap trembles a little. */
const LEAST = 40

interface Ends {
  atTop: boolean
  atBottom: boolean
}

/**
 * A swipe that begins where a list has ended already, and goes on in that direction. `ends` tells where the list stands.
 */
export function useFurtherSwipe(ends: () => Ends | undefined, further: (direction: Direction) => void) {
  let start: { x: number; y: number; ends: Ends } | undefined
  return {
    touchstart({ touches: [{ clientX: x, clientY: y }] }: TouchEvent) {
      const now = ends()
      start = now && { x, y, ends: now }
    },
    touchend({ changedTouches: [{ clientX, clientY }] }: TouchEvent) {
      if (!start) return
      const [across, way] = [clientX - start.x, clientY - start.y]
      const { atTop, atBottom } = start.ends
      start = undefined
      if (Math.abs(way) < LEAST || Math.abs(across) > Math.abs(way)) return
      if (way < 0 && atBottom) further('up')
      else if (way > 0 && atTop) further('down')
    },
    touchcancel() {
      start = undefined
    },
  }
}
