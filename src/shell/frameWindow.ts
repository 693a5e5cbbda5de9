/*
 * Opens an outside page in a frame of the phone and keeps the state for what the app draws around
 * it. `open` checks its options, then `openOutside` supplies the address and the bridge to
 * `openInFrame`, which fills `frameState` before the frame's position is computed from it. `close`
 * restores the defaults that the next opening relies on and calls the stored callback. State and
 * callback exist once per module, so one frame is followed at a time.
 */
import { reactive } from 'vue'
import { phone, type FrameReport, type NativeBridge } from './NativeBridge'
import { openOutside } from './outside'
import { isTouristBlocked } from './touristGuard'

export interface FrameWindowOptions {
  url: string
  name: string
  /** A full page with a title bar; otherwise a sheet from the bottom. */
  type?: 'window' | 'popup'
  title?: string
  scaleEnabled?: boolean
  pageParam?: Record<string, unknown>
  callback?: (report: FrameReport) => void
  closeCallback?: () => void
}

const TITLE = 48

/** What the app draws around the phone's frame; `QivFrame` shows it. */
export const frameState = reactive({
  qivFrameVisible: false,
  name: 'QivFrame',
  type: 'popup' as 'window' | 'popup',
  title: '',
  scaleEnabled: false,
  url: '',
  safeTop: 0,
  outTop: 0,
  offsetTop: 48,
})
/**
 * Set by an opening that brings its own callback and emptied by `close`.
 */
let closeCallback: (() => void) | undefined

/** Past stale caches: the time as the last query parameter before any "#". */
export function stampAddress(url: string, time = Date.now()) {
  // Splits at the first `#`. Both groups may be empty, so every string matches and the `!` holds.
  // With a time of 7, `/draw/index?a=1#/p` becomes `/draw/index?a=1&time=7#/p`.
  const [, address, rest] = /^([^#]*)(.*)$/s.exec(url)!
  return `${address}${address.includes('?') ? '&' : '?'}time=${time}${rest}`
}

/** Where the frame begins, below what the app draws. */
export const frameTop = () =>
  frameState.type === 'window'
    ? Math.max(frameState.outTop, frameState.safeTop) + TITLE
    : frameState.safeTop + frameState.outTop + frameState.offsetTop + 16

function openInFrame(options: FrameWindowOptions, bridge: NativeBridge) {
  const { name, url, callback } = options
  if (options.closeCallback) closeCallback = options.closeCallback
  void bridge.clearCache()
  // Copies only the keys that are present; a missing type, title or scale setting keeps its
  // current value, which after a `close` is the default.
  for (const key of ['type', 'name', 'title', 'url', 'scaleEnabled'] as const)
    if (key in options) Object.assign(frameState, { [key]: options[key] })
  // This and the next two values must be set before `frameTop()` reads them. A phone window of 820
  // around a page of 800 gives an `outTop` of 20 and an `offsetTop` of 16; with no difference the
  // offset is 48.
  frameState.outTop = bridge.winHeight - window.innerHeight
  frameState.safeTop = bridge.safeArea.top
  frameState.offsetTop = frameState.outTop > 0 ? 16 : 48
  frameState.qivFrameVisible = true
  bridge.openFrame({
    name,
    url: stampAddress(url),
    pageParam: options.pageParam ?? {},
    rect: { x: 0, y: frameTop() },
    zoom: frameState.scaleEnabled,
    enter: frameState.type === 'window' ? 'right' : 'bottom',
    scrollToTop: true,
    editable: true,
    reload: true,
    background: '#FFFFFF',
  })
  if (callback) bridge.onFrameClient(name, callback)
}

export const $qivFrame = {
  open(options: Partial<FrameWindowOptions> = {}) {
    // Comes before the checks, so a blocked tourist gets neither a frame nor an error, even for
    // incomplete options.
    if (isTouristBlocked('', 'outside')) return
    const { url, name, callback } = options
    if (!url) throw new Error('url 参数为必传')
    if (!name) throw new Error('name 参数为必传')
    if (callback && typeof callback !== 'function') throw new Error('监听回调参数 callback 必须为 function')
    if (options.closeCallback && typeof options.closeCallback !== 'function')
      throw new Error('关闭回调参数 closeCallback 必须为 function')
    void openOutside(url, (address, bridge) => openInFrame({ ...options, name, url: address }, bridge))
  },
  close(name = '') {
    phone()?.closeFrame(name || frameState.name)
    Object.assign(frameState, { qivFrameVisible: false, type: 'popup', title: '', scaleEnabled: false })
    // Taken out before it is called, so that it runs once and may itself open a frame whose new
    // callback then stays.
    const closed = closeCallback
    closeCallback = undefined
    closed?.()
  },
}
