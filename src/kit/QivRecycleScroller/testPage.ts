/*
 * Lets scroller tests run in a page without layout or real time. `standInPage` sets up faked
 * timers, sizes and resize observers before each test and clears them after it; `show` mounts a
 * component, and `scroll` moves it. What follows from a change is seen once the returned `frame`
 * function has been awaited.
 */
import { afterEach, beforeEach, vi } from 'vitest'
import { createApp, h, nextTick, shallowReactive, type App, type Component } from 'vue'

let app: App

/**
 * Each test of the file has a page of its own, with a layout and a clock that stand still: `frame` lets the page be
 * drawn once.
 */
export function standInPage() {
  let frame: () => Promise<void>
  beforeEach(() => {
    vi.useFakeTimers()
    frame = standInLayout()
  })
  afterEach(() => {
    // Unmounting comes first, so that cleanup hooks still meet the faked timers and observers.
    app.unmount()
    document.body.innerHTML = ''
    vi.useRealTimers()
    vi.restoreAllMocks()
    vi.unstubAllGlobals()
  })
  // `frame` is set only when a test begins, so it must be looked up at the call, not here.
  return () => frame()
}

/**
 * A page without layout gets what the scrollers ask of one: a view 600 high, and rows that have the height that they
 * name.
 */
function standInLayout() {
  const observers = new Set<Observer>()
  class Observer {
    /**
     * The height last reported for each element; `undefined` makes the first report go out even
     * for a height of 0.
     */
    targets = new Map<Element, number | undefined>()
    constructor(private callback: ResizeObserverCallback) {
      observers.add(this)
    }
    observe(element: Element) {
      this.targets.set(element, undefined)
    }
    unobserve(element: Element) {
      this.targets.delete(element)
    }
    disconnect() {
      this.targets.clear()
    }
    report() {
      const entries = [...this.targets].flatMap(([target, last]) => {
        const blockSize = heightOf(target)
        if (blockSize === last) return []
        this.targets.set(target, blockSize)
        return [{ target, borderBoxSize: [{ blockSize, inlineSize: 390 }] } as unknown as ResizeObserverEntry]
      })
      if (entries.length) this.callback(entries, this)
    }
  }
  const heightOf = (element: Element) =>
    Number(element.querySelector('[data-height]')?.getAttribute('data-height') ?? 0)
  vi.stubGlobal('ResizeObserver', Observer)
  vi.spyOn(HTMLElement.prototype, 'clientHeight', 'get').mockReturnValue(600)
  vi.spyOn(HTMLElement.prototype, 'offsetHeight', 'get').mockImplementation(function (this: HTMLElement) {
    return heightOf(this)
  })
  vi.spyOn(HTMLElement.prototype, 'scrollHeight', 'get').mockImplementation(function (this: HTMLElement) {
    return parseFloat(this.querySelector<HTMLElement>('.list')?.style.minHeight ?? '0')
  })
  // The order is that of a browser: pending changes are drawn, frame callbacks run, their changes
  // are drawn, and only then are heights compared. The last two ticks let the answer to a report
  // be drawn and work put off with `nextTick` be done.
  return async function frame() {
    await nextTick()
    vi.advanceTimersToNextFrame()
    await nextTick()
    observers.forEach((observer) => observer.report())
    await nextTick()
    await nextTick()
  }
}

export function show<E>(
  component: Component,
  given: Record<string, unknown>,
  slots: Record<string, (scope: any) => unknown>,
) {
  // Tests change fields of the returned `props`; the render function spreads them, so each change
  // draws the component anew.
  const props = shallowReactive(given)
  let exposed: E | undefined
  app = createApp({
    render: () => h(component, { ...props, ref: (instance: unknown) => (exposed = instance as E) }, slots),
  })
  app.mount(document.body.appendChild(document.createElement('div')))
  return { app, props, exposed: exposed!, root: document.querySelector<HTMLElement>('.recycle-scroller')! }
}

export function scroll(root: HTMLElement, top: number) {
  root.scrollTop = top
  // The event is sent by hand. The scroller only asks for an update in the next frame, so `frame`
  // must follow.
  root.dispatchEvent(new Event('scroll'))
}
