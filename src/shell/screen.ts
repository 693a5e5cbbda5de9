import { alert, confirm, type DialogOptions } from '@/core/feedback'
import { $qiv } from '@/core/qiv'
import { sameStore } from '@/core/session'
import { inject, onScopeDispose, provide, ref, watch, type InjectionKey, type WatchSource } from 'vue'
import { state, top, type PageEntry } from './stack/stack'

declare module 'vue' {
  interface ComponentCustomOptions {
    /** The screen reaches under the phone's status bar and keeps that room free by itself. */
    drawsOwnTop?: boolean
  }
}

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
  /** Something is being paid or filled in here: what was copied to the clipboard doesn't lead away from it. */
  holdsWork?(): boolean
  /** The screen can't be swiped away. */
  closeSwiper?: boolean
  /** `Home` alone: its tab, and its cart's reset before another screen covers it. */
  tabActive?(): number
  resetCart?(): void
}

const PAGE: InjectionKey<PageEntry | undefined> = Symbol('page')

/** To all that a page shows. Without one: for what serves all pages. */
export const providePage = (page?: PageEntry) => provide(PAGE, page)

/**
 * Whatever is begun belongs to a session, a store and a page. Call this when it begins; the given function tells
 * whether its answer is still wanted: after a way back, another opening, a switch of the store or a sign-out it no
 * longer is.
 */
export function begin(page = top()): () => boolean {
  const isHere = sameStore()
  const tab = state.homeIndex
  return () => isHere() && top() === page && (page?.href !== 'Home' || state.homeIndex === tab)
}

/** Shows that the app is at work, for as long as the user waits for it on the page to which it belongs. */
export async function whileLoading<T>(work: Promise<T>, isShowMask = false, page = top()): Promise<T> {
  const isWaitedFor = begin(page)
  if (isWaitedFor()) $qiv.openLoading(isShowMask)
  try {
    return await work
  } finally {
    if (isWaitedFor()) $qiv.clearLoading()
  }
}

/** Ties a screen, or a part of one, to its place on the page stack for as long as it lives. */
export function useScreen(hooks: ScreenHooks = {}) {
  /** None for what serves all pages: it belongs to the one that the user sees. */
  const page = inject(PAGE, undefined)
  const timers = new Set<ReturnType<typeof setTimeout>>()
  let alive = true
  page?.parts.add(hooks)
  onScopeDispose(() => {
    alive = false
    page?.parts.delete(hooks)
    timers.forEach(clearTimeout)
  })

  const isTop = () => alive && (!page || top() === page)
  return {
    page,
    isTop,
    /** As above, for this screen. */
    begin() {
      const isWanted = begin(page)
      return () => alive && isWanted()
    },
    /**
     * The app's questions, for those that come after an answer: while another page covers this one they wait, and once
     * it has gone nobody is asked.
     */
    confirm: async (question: DialogOptions) => alive && confirm({ ...question, page }),
    alert: async (question: DialogOptions) => alive && alert({ ...question, page }),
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

/**
 * What a tap begins, one at a time: further taps do nothing while `isBusy`, and however it ends, it lets go. The work
 * is told by `isWanted` whether its answer still belongs here. Where it depends on a `choice`, another one drops it: it is
 * no longer wanted, and the next may begin.
 */
export function useAction(choice?: WatchSource) {
  const screen = useScreen()
  const isBusy = ref(false)
  let latest = 0
  function drop() {
    latest++
    isBusy.value = false
  }
  if (choice) watch(choice, drop, { flush: 'sync' })
  return {
    isBusy,
    drop,
    async run<T>(work: (isWanted: () => boolean) => Promise<T>): Promise<T | undefined> {
      if (isBusy.value) return undefined
      const [own, isHere] = [++latest, screen.begin()]
      isBusy.value = true
      try {
        return await work(() => own === latest && isHere())
      } finally {
        if (own === latest) isBusy.value = false
      }
    },
  }
}
export type Action = ReturnType<typeof useAction>
