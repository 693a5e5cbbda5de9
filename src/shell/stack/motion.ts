import { nextTick } from 'vue'
import { remove, state, type PageEntry } from './stack'

export const SLIDE = 300
/** Where a covered screen waits, half hidden, while the other slides over it or off it. */
export const ASIDE = '-30%'
const FRAME = 20

/** Runs `atRest` when the view has arrived, unless something else has moved it since. */
export function move(entry: PageEntry, x: string, slide = 0, atRest?: () => void) {
  Object.assign(entry, { hidden: false, slide, x })
  const own = ++entry.moves
  // Counted from the first frame: a large screen takes a while to be drawn.
  if (atRest) requestAnimationFrame(() => setTimeout(() => { if (entry.moves === own) atRest() }, slide + FRAME))
}

export const cover = (entry: PageEntry, x = ASIDE) =>
  move(entry, x, SLIDE, () => { if (entry.leaving) remove(entry); else entry.hidden = true })
export const slideOff = (entry: PageEntry) => cover(entry, '100%')
export const slideHome = (entry: PageEntry) => move(entry, '0px', SLIDE)

/** Once the views stand where their slide begins. */
export async function fromHere(slides: () => void) {
  await nextTick()
  void document.body.offsetWidth
  slides()
}

let free = 0
let unblock: ReturnType<typeof setTimeout> | undefined

/** The second tap of a hurried finger would land on the next screen. */
export function blockTouches(duration: number) {
  free = Math.max(free, Date.now() + duration)
  state.touchBlocked = true
  clearTimeout(unblock)
  unblock = setTimeout(() => { state.touchBlocked = false }, free - Date.now())
}
