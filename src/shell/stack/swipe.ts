import { viewport } from '@/core/viewport'
import { phone } from '../NativeBridge'
import { backToPage, hasPopup } from '../popups'
import { isBottom, resetPage } from './back'
import { move } from './motion'
import { below, hears, raise, recordAddress, top } from './stack'

const EDGE = 30
/** The view moves this share of the finger's way. */
const GIVE = 0.4
const STILL = 8
/** A pop-up doesn't move with the finger; a swipe of this length closes it. */
const CLOSES = 60
const SAME_SWIPE = 500

let swiped = 0

let touch: { x: number; y: number; offset: number; scrolls?: boolean; closesPopup?: boolean } | undefined

function start({ touches: [finger] }: TouchEvent) {
  touch ??= { x: finger.clientX - viewport.left, y: finger.clientY, offset: 0 }
}

function follow({ touches: [finger] }: TouchEvent) {
  const [closed, next] = [top(), below()]
  if (!touch || touch.scrolls || touch.x > EDGE || !closed) return
  const [dx, dy] = [finger.clientX - viewport.left - touch.x, Math.abs(finger.clientY - touch.y)]
  if (!touch.offset && hasPopup(closed)) {
    touch.closesPopup = dx > CLOSES && dx > dy
    return
  }
  if (!next || isBottom(closed.href) || hears(closed, 'closeSwiper')) return
  if (!touch.offset) {
    // Scrolling along the edge is no swipe back.
    touch.scrolls = dy > STILL && dy > dx
    if (touch.scrolls || dx <= 0) return
    raise(closed)
  }
  touch.offset = Math.max(0, Math.floor(GIVE * dx))
  move(closed, `${touch.offset}px`)
  move(next, `${Math.floor(0.3 * (touch.offset - viewport.width))}px`)
}

function end() {
  const { offset = 0, closesPopup } = touch ?? {}
  touch = undefined
  if (closesPopup) {
    swiped = Date.now()
    backToPage(top())
  }
  if (offset) swiped = Date.now()
  resetPage(offset, true, true)
}

/** Some browsers take the same swipe for their own way back. Nobody else acts on it: a control that closed its pop-up
 * by itself would leave this one to close the page. */
function onPopState(event: PopStateEvent) {
  event.stopImmediatePropagation()
  if (Date.now() - swiped < SAME_SWIPE) return
  const page = top()
  if (!backToPage(page)) resetPage(1000, true)
  else if (page) recordAddress(page.href)
}

/** The system has taken over the touch: the page stays. */
function cancel() {
  const moved = !!touch?.offset
  touch = undefined
  if (moved) resetPage(1, false, true)
}

export const forgetSwipe = () => {
  touch = undefined
}

/** The swipe from the left edge, and the browser's own way back. */
export function followTouches() {
  const passive = { passive: true }
  document.addEventListener('touchstart', start, passive)
  document.addEventListener('touchmove', follow, passive)
  document.addEventListener('touchend', end, passive)
  document.addEventListener('touchcancel', cancel, passive)
  if (!phone()) window.addEventListener('popstate', onPopState, true)
}
