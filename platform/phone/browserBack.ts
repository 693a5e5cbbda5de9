/**
 * Each press of the browser's back button uses up one entry of its history. Browsers skip entries that a page adds
 * without a touch since the last press, so the page adds several at a time.
 */
const RESERVE = 12

const stepsLeft = () => Number(history.state?.backKeys) || 0
let known = stepsLeft()
let state: 'free' | 'caught' | 'over' = 'free'

function fillUp() {
  if (state !== 'caught') return
  for (let step = stepsLeft() + 1; step <= RESERVE; step++) history.pushState({ backKeys: step }, '')
  known = RESERVE
}

/** From now on the browser's back button is the phone's back key. */
export function catchBack() {
  if (state !== 'free') return
  state = 'caught'
  fillUp()
}

/** The app has closed: the next press leaves the page. */
export function releaseBack() {
  state = 'over'
  if (stepsLeft()) history.go(-stepsLeft())
}

export function passBackTo(press: () => void) {
  const pass = (event: PopStateEvent) => {
    event.stopImmediatePropagation()
    const isBack = stepsLeft() < known
    known = stepsLeft()
    if (isBack && state === 'caught') press()
  }
  window.addEventListener('popstate', pass, true)
  window.addEventListener('pointerup', fillUp, true)
}
