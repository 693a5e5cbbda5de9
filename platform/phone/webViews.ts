/*
 * Keeps the list of open pages and loads each one except the app itself into an iframe.
 * `openFrame` and `openWindow` add a view and animate it in, `show` creates the iframe, and on
 * each load `arrived` hands the page its `phone` bridge, calls `apiready` and reports the state.
 * Messages reach pages through the handlers on each view and through the shared `listeners`, both
 * emptied for a view when it loads anew or closes. `bridgesBy` has to run before the first
 * readable page arrives.
 */
import { standalonePages } from '@/frames/pages'
import {
  FRAME_FAILED,
  type EngineEvent,
  type FrameOptions,
  type FrameReport,
  type NativeBridge,
} from '@/shell/NativeBridge'
import { h, place } from './dom'
import { ground, move } from './screen'

/** A page that runs on this phone: the app's own, a frame, or a window with frames of its own. */
export interface WebView {
  name: string
  kind: 'app' | 'frame' | 'window'
  window: WebView
  element: HTMLElement
  frame?: HTMLIFrameElement
  url: string
  pageParam: Record<string, unknown>
  /**
   * One handler per event: setting a second for the same event replaces the first.
   */
  engineEvents: Map<EngineEvent, (report: unknown) => void>
  client?: (report: FrameReport) => void
  /**
   * Where the view slides in from and out to. Without it the view appears in place and is removed
   * without a slide.
   */
  leave?: Keyframe
}

interface Listener {
  view: WebView
  name: string
  handler: (extra: any) => void
}

/** What a page is given as `phone`: the app's own pages everything, a partner's page a small part. */
interface Bridges {
  own: (view: WebView) => NativeBridge
  guest: (view: WebView) => Partial<NativeBridge>
}
let bridges: Bridges
export const bridgesBy = (make: Bridges) => {
  bridges = make
}

const surface = h('div', { className: 'phone-layer' })
// Placed in `ground` first, so windows appended later come after the app and its frames.
ground.append(surface)

export const app = {
  name: 'app',
  kind: 'app',
  element: surface,
  url: location.href,
  engineEvents: new Map(),
  pageParam: Object.fromEntries(new URLSearchParams(location.search)),
} as unknown as WebView
// A view's `window` is the one that holds it; the app and windows point to themselves, which lets
// `openFrame` take either a frame or a window as opener.
app.window = app

const views = [app]
let listeners: Listener[] = []

/**
 * Names need not be unique; the view opened last wins.
 */
export const findView = (name: string) => views.findLast((view) => view.name === name)
export const framesOf = (window: WebView) => views.filter((view) => view.kind === 'frame' && view.window === window)
export const openWindows = () => views.filter(({ kind }) => kind === 'window')

/** A page's own faults stay its own. */
const call = <T>(handler: ((value: T) => void) | undefined, value: T) => {
  // The timeout keeps an exception in one handler from stopping the caller or the other handlers.
  // It also means a handler runs only after the current code has finished.
  if (handler) setTimeout(() => handler(value))
}

export const engineEvent = (name: EngineEvent) =>
  views.forEach(({ engineEvents }) => call(engineEvents.get(name), undefined))

export function listen(view: WebView, name: string, handler: Listener['handler']) {
  const listener = { view, name, handler }
  listeners.push(listener)
  return () => {
    listeners = listeners.filter((other) => other !== listener)
  }
}

export function announce(name: string, extra: Record<string, unknown> = {}) {
  // Each listener parses its own copy, so one page can't change what another receives. Functions
  // and undefined values don't survive the trip through JSON.
  const copy = JSON.stringify(extra)
  for (const listener of listeners) if (listener.name === name) call(listener.handler, JSON.parse(copy))
}

const ownPages = new URL('src/frames/', document.baseURI).href
const absolute = (url: string) =>
  (standalonePages as readonly string[]).includes(url) ? `${ownPages}${url}.html` : new URL(url, document.baseURI).href

/** The page's own window, where the browser lets us in. */
function pageOf({ frame }: WebView): Window | undefined {
  try {
    // Reading `href` is the test: on a page of another origin it throws, whereas `contentWindow`
    // alone would be handed out without complaint.
    return frame?.contentWindow?.location.href ? frame.contentWindow : undefined
  } catch {
    return undefined
  }
}

/** Links in a frame add nothing to the browser's history: its back button is the phone's back key. */
function keepOffHistory({ navigation, location }: Window) {
  navigation?.addEventListener('navigate', (event) => {
    // Only plain pushes are turned into replacements. The `replace` below raises a navigation of
    // type 'replace', which this line lets pass, so it doesn't loop. Form posts and downloads go
    // their normal way.
    if (event.navigationType !== 'push' || !event.cancelable || event.formData || event.downloadRequest !== null) return
    event.preventDefault()
    location.replace(event.destination.url)
  })
}

function forgetPage(view: WebView) {
  view.engineEvents.clear()
  listeners = listeners.filter((listener) => listener.view !== view)
}

function arrived(view: WebView) {
  const page = pageOf(view)
  const status =
    (page?.performance.getEntriesByType('navigation')[0] as PerformanceNavigationTiming | undefined)?.responseStatus ??
    0
  // A readable page fails from status 400 on, so 404 fails while a missing status, taken as 0,
  // passes. A page that can't be read counts as failed only if its address starts with our own
  // origin, where reading is expected to work.
  const failed = page ? status >= 400 : view.url.startsWith(location.origin)
  const report = () => call(view.client, { state: failed ? FRAME_FAILED : 4, url: page?.location.href ?? view.url })
  // Must come before `apiready`, in which the new page may register its handlers; clearing
  // afterwards would lose them. What goes here belongs to the previous document.
  forgetPage(view)
  view.element.querySelector('.phone-progress')?.remove()
  if (failed) view.element.append(h('div', { className: 'phone-progress failed' }, '页面加载失败，请检查网络设置'))
  else if (page) {
    // The bridge depends on the address the page has now, not the one requested, so a frame that
    // moved elsewhere is judged afresh on each load.
    Object.assign(page, { phone: bridges[page.location.href.startsWith(ownPages) ? 'own' : 'guest'](view) })
    page.apiready?.()
    page.addEventListener('hashchange', report)
    keepOffHistory(page)
  }
  report()
}

function show(view: WebView, scrolling = true) {
  view.frame = h('iframe', {
    title: view.name,
    src: view.url,
    scrolling: scrolling ? 'auto' : 'no',
    onload: () => arrived(view),
  })
  // Put first, so that a progress note already in the element stays after the iframe.
  view.element.prepend(view.frame)
}

/** As the app's own sheets move, which frames lie on. */
const SLIDE = 'cubic-bezier(0.25, 0.8, 0.35, 1)'
const entrances = { bottom: 'translateY(100%)', right: 'translateX(100%)' }

export function openFrame(opener: WebView, options: FrameOptions) {
  const {
    name,
    pageParam = {},
    rect = {},
    enter,
    duration = 300,
    background = '#fff',
    progress,
    reload,
    scroll,
  } = options
  const url = absolute(options.url)
  const known = framesOf(opener.window).find((frame) => frame.name === name)
  // The same name with the same address leaves the open frame as it is, including its old
  // `pageParam` and `rect`. A different address or `reload` replaces it.
  if (known && known.url === url && !reload) return
  close(known)

  const element = place(h('div', { className: 'phone-web-view' }), rect)
  element.style.background = background
  if (progress) element.append(h('div', { className: 'phone-progress' }, h('i'), progress))
  const view: WebView = {
    name,
    kind: 'frame',
    window: opener.window,
    element,
    url,
    pageParam,
    engineEvents: new Map(),
    leave: enter && { transform: entrances[enter] },
  }
  views.push(view)
  view.window.element.append(element)
  show(view, scroll)
  if (view.leave) void move(element, [view.leave, { transform: 'none' }], duration, SLIDE)
}

export function openWindow({ name, url, pageParam = {} }: Parameters<NativeBridge['openWindow']>[0]) {
  const element = h('div', { className: 'phone-web-view window' })
  const leave = { transform: entrances.right }
  const view = {
    name,
    kind: 'window',
    element,
    url: absolute(url),
    pageParam,
    engineEvents: new Map(),
    leave,
  } as unknown as WebView
  view.window = view
  views.push(view)
  ground.append(element)
  show(view)
  void move(element, [leave, { transform: 'none' }], 300, SLIDE)
}

/** Gone at once for every page; what is left of it on the screen leaves as it came. */
export function close(view: WebView | undefined) {
  if (!view || view === app) return
  // `framesOf` returns a new array, so the nested calls can take views out of `views` while this
  // loop runs.
  if (view.kind === 'window') framesOf(view).forEach(close)
  views.splice(views.indexOf(view), 1)
  forgetPage(view)
  view.element.classList.add('leaving')
  const left = view.leave ? move(view.element, [{ transform: 'none' }, view.leave], 300, SLIDE) : Promise.resolve()
  // The element outlives its view until the slide ends, though `findView` no longer finds it.
  void left.then(() => view.element.remove())
}

export function runIn(name: string, path: string) {
  const view = findView(name)
  const page = view && (view === app ? window : pageOf(view))
  const steps = path.split('.')
  // Walks to the object before the last step, so the function keeps its `this`: 'a.b.c' calls `c`
  // on `a.b`. A missing step gives undefined and nothing runs.
  const owner = steps.slice(0, -1).reduce<any>((at, step) => at?.[step], page)
  const run = owner?.[steps.at(-1)!]
  if (typeof run === 'function') call(() => run.call(owner), undefined)
}

/** The topmost page that listens gets the back key; a window that doesn't closes. */
export function backOnPages() {
  // Bottom to top, each window followed by its frames. With frame f in the app and window w
  // holding frame g, the reversed order asked is g, w, f, app.
  const stacked = [app, ...openWindows()].flatMap((window) => [window, ...framesOf(window)])
  for (const view of stacked.reverse()) {
    const handler = view.engineEvents.get('keyback')
    if (handler) return call(handler, undefined)
    if (view.kind === 'window') return close(view)
  }
}
