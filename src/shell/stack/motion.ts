import { nextTick } from 'vue'
import { remove, state, type PageEntry } from './stack'

export const SLIDE = 300
/** Where a covered screen waits, half hidden, while the other slides over it or off it. */
export const ASIDE = '-30%'

/** On a slow phone a slide begins late: only the view itself knows when it is over. */
async function still({ view }: PageEntry, slide: number) {
  await nextTick()
  const running = view?.getAnimations?.() ?? []
  await Promise.all([
    new Promise((over) => setTimeout(over, slide)),
    ...running.map(({ finished }) => finished.catch(() => {})),
  ])
}

/** Runs `atRest` when the view has arrived, or the one that comes over it, unless something else has moved it since. */
export function move(entry: PageEntry, x: string, slide = 0, atRest?: () => void, over = entry) {
  Object.assign(entry, { hidden: false, slide, x })
  const own = ++entry.moves
  if (atRest)
    void still(over, slide).then(() => {
      if (entry.moves === own) atRest()
    })
}

export const cover = (entry: PageEntry, x = ASIDE, over?: PageEntry) =>
  move(
    entry,
    x,
    SLIDE,
    () => {
      if (entry.leaving) remove(entry)
      else entry.hidden = true
    },
    over,
  )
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

/** Ignores taps while screens change: the second tap of a double tap would hit the next screen. */
export function blockTouches(duration: number) {
  free = Math.max(free, Date.now() + duration)
  state.touchBlocked = true
  clearTimeout(unblock)
  unblock = setTimeout(() => {
    state.touchBlocked = false
  }, free - Date.now())
}
