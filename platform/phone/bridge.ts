/*
 * Joins the phone's separate modules into one bridge object for each view, so a page reaches
 * frames, windows, dialogs, files and other apps through one surface. createBridge closes over its
 * view: names, the page parameter, event handlers and the default targets for closing come from
 * there, while preferences and global data are shared between bridges. createGuestBridge builds a
 * full bridge and passes on only a few of its members.
 */
import { settings } from '@/core/settings'
import type { NativeBridge } from '@/shell/NativeBridge'
import { version } from '../../package.json'
import { catchBack } from './browserBack'
import { device, insets, texts } from './device'
import { button, h } from './dom'
import { actionSheet, alert, APP_NAME, checkPermissions, confirm, requestPermissions, toast } from './dialogs'
import { download, saveToAlbum } from './files'
import { modules } from './modules'
import { closeApp, foreground, leaveFor, otherApp } from './otherApps'
import { takePicture } from './picture'
import { glass, move, tintStatusBar } from './screen'
import {
  announce,
  close,
  findView,
  framesOf,
  listen,
  openFrame,
  openWindow,
  openWindows,
  runIn,
  type WebView,
} from './webViews'

const prefs = texts('prefs')
const globals = new Map<string, unknown>()

/** All that this phone can do, for the app and its own pages. */
export const createBridge = (view: WebView): NativeBridge => ({
  get systemType() {
    return device.system
  },
  appId: settings.VUE_APP_APP_ID,
  appName: APP_NAME,
  appVersion: version,
  deviceId: device.id,
  // A getter, so that each read measures the glass as it is now; a plain property would keep the
  // width from when the bridge was made.
  get winWidth() {
    return glass.clientWidth
  },
  get winHeight() {
    return glass.clientHeight
  },
  get safeArea() {
    return insets()
  },
  frameName: view.name,
  pageParam: view.pageParam,

  getPrefs: prefs.get,
  setPrefs: prefs.set,
  removePrefs: prefs.remove,
  getGlobalData: <T>(key: string) => globals.get(key) as T | undefined,
  // The clone cuts the tie to the caller's object, so later changes to it don't reach the store.
  // Values that cannot be cloned, such as functions, throw here. Reading hands out the stored
  // object itself, so readers share it.
  setGlobalData: (key, value) => void globals.set(key, structuredClone(value)),

  onEngineEvent(name, handler) {
    view.engineEvents.set(name, handler)
    // Until a page handles the back key, the browser's back button keeps its usual effect.
    // Repeated calls do nothing, because catchBack acts only from its free state.
    if (name === 'keyback') catchBack()
  },
  listenAppEvent: (name, handler) => listen(view, name, handler),
  sendAppEvent: announce,

  openFrame: (options) => openFrame(view, options),
  closeFrame: (name = view.name) => close(framesOf(view.window).find((frame) => frame.name === name)),
  listFrames: () => framesOf(view.window).map(({ name }) => ({ name })),
  async moveFrame(name, { x = 0, y = 0 }, duration) {
    // Both keyframes count from the untransformed place, so x and y are offsets from there and
    // don't add up over several moves.
    const moved = findView(name)
    if (moved) await move(moved.element, [{ transform: 'none' }, { transform: `translate(${x}px, ${y}px)` }], duration)
  },
  onFrameClient(name, handler) {
    const frame = findView(name)
    if (frame) frame.client = handler
  },
  runInFrame: runIn,
  openWindow,
  closeWindow: (name = view.window.name) => close(openWindows().find((window) => window.name === name)),
  listWindows: () => openWindows().map(({ name }) => ({ name })),
  setStatusBar: tintStatusBar,
  clearCache: async () => {},

  toast,
  alert,
  confirm,
  actionSheet,
  checkPermissions,
  requestPermissions,

  takePicture,
  download,
  saveToAlbum,
  async call(number) {
    // The second label, 呼叫, answers 2; the first answers 1 and the back key 0, and neither places
    // the call. After a call the promise waits until the user is back in the app.
    if ((await confirm({ message: number, buttons: ['取消', '呼叫'] })) === 2) {
      await leaveFor(
        otherApp(
          '电话',
          h('p', {}, `正在呼叫 ${number}`),
          h('div', { className: 'phone-choices' }, button('挂断', foreground, 'main')),
        ),
      )
    }
  },
  request: async ({ url, method }) => (await fetch(url, { method })).json(),

  removeLaunchView: () => {},
  closeApp,
  restartApp: () => location.reload(),
  installApp: (address) => void alert({ title: '系统安装程序', message: `已收到安装请求：${address}` }),
  // Being async, it rejects instead of throwing at the call, so callers meet the failure where
  // they await it.
  openApp: async ({ package: name }) => {
    throw new Error(`${name} is not installed`)
  },

  require: (name) => modules[name],
})

/** What a partner's page needs: what it was opened with, events, and the way to close itself. */
export function createGuestBridge(view: WebView): Partial<NativeBridge> {
  // Taking safeArea out of the bridge runs its getter once, so a guest keeps the insets of this
  // moment, while the app's own bridge reads them afresh.
  const { pageParam, safeArea, onEngineEvent, listenAppEvent, sendAppEvent } = createBridge(view)
  return { pageParam, safeArea, onEngineEvent, listenAppEvent, sendAppEvent, closeFrame: () => close(view) }
}
