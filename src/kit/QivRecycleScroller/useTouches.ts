import type { EmitFn } from 'vue'
import type { ScrollerEvents } from './types'

/** Only a drag that begins at rest at the top of the list may reach a pull-to-refresh around it. */
export function useTouches(
  isAtTop: () => boolean,
  emit: EmitFn<Pick<ScrollerEvents, 'scroll-start' | 'on-touch-end'>>,
) {
  let restedAtTop = true
  let pullsDown = false
  return {
    moved(touch: TouchEvent) {
      pullsDown = restedAtTop && isAtTop()
      if (!pullsDown) touch.stopPropagation()
    },
    ended(touch: TouchEvent) {
      if (pullsDown) emit('scroll-start', touch)
      emit('on-touch-end', touch)
      restedAtTop = isAtTop()
    },
  }
}
