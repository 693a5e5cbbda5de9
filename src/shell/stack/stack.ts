import { computed, markRaw, reactive, type Component } from 'vue'
import { phone } from '../NativeBridge'
import { closePopupsOf } from '../popups'
import { quietly } from '../page'
import type { ScreenHooks } from '../screen'

export type Attrs = Record<string, any>

/** One screen on the stack, and where its view is: a horizontal offset, reached within `slide` ms. */
export interface PageEntry {
  readonly key: number
  readonly href: string
  readonly component: Component
  attrs: Attrs
  readonly fades: boolean
  /** What the parts of the screen want to hear from the stack. */
  readonly parts: Set<ScreenHooks>
  x: string
  slide: number
  /** Views lie above each other by the order in which they last came to the front. */
  layer: number
  moves: number
  view?: HTMLElement
  /** Covered and at rest. */
  hidden: boolean
  /** No longer on the stack, and drawn only until it is out of sight. */
  leaving: boolean
  /** Closed by a way back: what it has asked to be opened is no longer wanted. */
  isLeft: boolean
}
export interface PopupEntry {
  key: number
  href: string
  component: Component
  attrs: Attrs
  anim: string
  /** It no longer stands over its page. */
  forget(): void
}
export interface DialogEntry extends PopupEntry {
  cover: boolean
  coverTap: boolean
  show: boolean
}

export const state = reactive({
  entries: [] as PageEntry[],
  historyOrder: [] as string[],
  popup: [] as PopupEntry[],
  dialog: [] as DialogEntry[],
  homeIndex: 0,
  appIsQuite: false,
  touchBlocked: false,
  safeAreaTop: 0,
  safeAreaBottom: 0,
})

export const history = computed(() => state.entries.filter(({ leaving }) => !leaving))
export const find = (name?: string) => history.value.find(({ href }) => href === name)
/** The screen that the user sees, and the one that a back reveals: by visits, not by drawing order. */
export const top = () => find(state.historyOrder.at(-1)) ?? history.value.at(-1)
export const below = () => find(state.historyOrder.at(-2)) ?? history.value.filter((entry) => entry !== top()).at(-1)

/** The last opening that was carried out, and the one that is being prepared: a second tap for the same is ignored. */
export const asked = { name: '', attrs: '', preparing: '' }

let keys = 0
let layers = 0

export const nextKey = () => ++keys

export const newEntry = (href: string, component: Component, attrs: Attrs, x: string, fades: boolean): PageEntry =>
  reactive({
    key: nextKey(),
    href,
    component: markRaw(component),
    attrs,
    fades,
    parts: markRaw(new Set<ScreenHooks>()),
    x,
    slide: 0,
    layer: ++layers,
    moves: 0,
    hidden: false,
    leaving: false,
    isLeft: false,
  })

export const raise = (entry: PageEntry) => {
  entry.layer = ++layers
}
export const visit = (name: string) => {
  state.historyOrder = [...state.historyOrder.filter((known) => known !== name), name]
}

/** Off the stack at once; its view goes when it is out of sight. */
export function forget(entry: PageEntry) {
  entry.leaving = true
  state.historyOrder = state.historyOrder.filter((name) => name !== entry.href)
  closePopupsOf(entry)
  if (entry.hidden) remove(entry)
}
export const remove = (entry: PageEntry) => {
  state.entries = state.entries.filter((other) => other !== entry)
}

/** In a browser each change of the top screen is a step of its history. */
export function recordAddress(name: string) {
  if (!phone()) quietly(() => window.history.pushState(null, '', `#/${name}`))
}

type Hook =
  'init' | 'beforeHide' | 'beforeRemove' | 'beforeReshow' | 'showCountDownTag' | 'checkStatusBatStyle' | 'resetCart'

export const hears = (entry: PageEntry, hook: keyof ScreenHooks) => [...entry.parts].some((part) => part[hook])

/** A fault of one screen must not keep the user from another: it is reported, and the stack goes on. */
export function tell(entry: PageEntry, hook: Hook, closedName = '') {
  for (const part of entry.parts) {
    try {
      part[hook]?.(closedName)
    } catch (problem) {
      setTimeout(() => {
        throw problem
      })
    }
  }
}
