import { nextTick, onScopeDispose, readonly, shallowRef } from 'vue'

const REST = 150

/**
 * When rows above the screen grow, shrink, come or go, what the user looks at stays where it is. To set the scroll offset
 * while a finger drags the list or a fling carries it would stop it or make it jump, so until it rests the rows are
 * drawn shifted; only then does the scroll offset follow.
 */
export function useSteadyRows(scrollBy: (distance: number) => void) {
  const shift = shallowRef(0)
  /** No longer in the shift, not yet in the scroll offset: that waits until the page is redrawn. */
  let owed = 0
  let touched = false
  let timer: ReturnType<typeof setTimeout> | undefined

  function settle() {
    if (!shift.value) return
    owed += shift.value
    shift.value = 0
    void nextTick(() => {
      const distance = owed
      owed = 0
      if (distance) scrollBy(distance)
    })
  }

  function scrolled() {
    clearTimeout(timer)
    timer = setTimeout(() => {
      timer = undefined
      if (!touched) settle()
    }, REST)
  }

  onScopeDispose(() => clearTimeout(timer))

  return {
    shift: readonly(shift),
    /** What the scroll offset lacks. */
    lag: () => shift.value + owed,
    moved(distance: number) {
      shift.value += distance
      if (!touched && !timer) settle()
    },
    settle,
    /** There is no place to keep any more. */
    forget() {
      shift.value = owed = 0
    },
    scrolled,
    touched() {
      touched = true
    },
    released() {
      touched = false
      scrolled()
    },
  }
}
