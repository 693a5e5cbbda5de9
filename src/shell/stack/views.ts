import { markRaw, reactive, type Component } from 'vue'
import type { ScreenHooks } from '../screen'

/** One screen on the stack. Its place on the page is a horizontal offset, reached within `slide` ms. */
export interface PageEntry {
  readonly key: number
  readonly href: string
  readonly component: Component
  attrs: Record<string, any>
  anim: string
  hooks: ScreenHooks
  x: string
  slide: number
  /** Covered for good, until it is revealed again. */
  hidden: boolean
  /** No longer on the stack, and drawn only until it has slid away. */
  leaving: boolean
}

let keys = 0

export const newEntry = (href: string, component: Component, attrs: Record<string, any>, anim: string): PageEntry => reactive({
  key: ++keys, href, component: markRaw(component), attrs, anim, hooks: markRaw<ScreenHooks>({}), x: '0px', slide: 0, hidden: false, leaving: false,
})

export const SLIDE = 300

const outOfTheWay = '-30%'

export function moveTo(entry: PageEntry, x: string, slide = 0) {
  entry.hidden = false
  entry.slide = slide
  entry.x = x
}
export const moveAside = (entry: PageEntry) => moveTo(entry, outOfTheWay, SLIDE)
export const moveHome = (entry: PageEntry) => moveTo(entry, '0px', SLIDE)
/** From where a revealed screen starts its way back. */
export const placeAside = (entry: PageEntry) => moveTo(entry, outOfTheWay)
