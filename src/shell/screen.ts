import { inject, onScopeDispose, provide, type InjectionKey } from 'vue'

/** What the page stack calls on a screen; none is needed. */
export interface ScreenHooks {
  /** Shown again by an opening of its name. */
  init?(): void
  /** Covered by an opening. */
  beforeHide?(): void
  /** Closed by a back. */
  beforeRemove?(): void
  /** Revealed by a back. */
  beforeReshow?(closedName: string): void
  /** 300 ms after that. */
  showCountDownTag?(): void
  checkStatusBatStyle?(): void
  /** The screen can't be swiped away. */
  closeSwiper?: boolean
  /** `Home` alone: its tab, and its cart's reset before another screen covers it. */
  tabActive?(): number
  resetCart?(): void
}

/** A screen's place on the page stack, and the hooks of all its parts. */
export interface ScreenPlace {
  name: string
  parts: Set<ScreenHooks>
  isTop(): boolean
}

const PLACE: InjectionKey<ScreenPlace> = Symbol('screen')

export const providePlace = (place: ScreenPlace) => provide(PLACE, place)

/** Ties a screen, or a part of one, to its place on the page stack for as long as it lives. */
export function useScreen(hooks: ScreenHooks = {}) {
  const place = inject(PLACE, undefined)
  const timers = new Set<ReturnType<typeof setTimeout>>()
  let alive = true
  place?.parts.add(hooks)
  onScopeDispose(() => {
    alive = false
    place?.parts.delete(hooks)
    timers.forEach(clearTimeout)
  })

  const isTop = () => alive && (place?.isTop() ?? true)
  return {
    isTop,
    /** A step that comes later, and only if the user is still here: a way back after a toast, say. */
    later(delay: number, step: () => void) {
      const timer = setTimeout(() => {
        timers.delete(timer)
        if (isTop()) step()
      }, delay)
      timers.add(timer)
    },
  }
}
