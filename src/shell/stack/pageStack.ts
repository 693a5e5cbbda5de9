import { $bus } from '@/core/bus'
import { getBrandAppId, getLoginPageName, loginPages } from '@/core/brand'
import { $omitEvt } from '@/core/events'
import { toast } from '@/core/feedback'
import { $qiv } from '@/core/qiv'
import { viewport } from '@/core/viewport'
import { computed, markRaw, nextTick, reactive, type Component } from 'vue'
import { floors } from '../floors'
import { phone } from '../NativeBridge'
import { quietly } from '../page'
import { loadedScreen, loadScreen, registeredName } from '../registry'
import { isTouristBlocked, whenUnlocking } from '../touristGuard'
import { checkFederationVersion } from '../version'
import { moveAside, moveHome, moveTo, newEntry, placeAside, SLIDE, type PageEntry } from './views'

export type Attrs = Record<string, any>
export interface PopupEntry { key: number; href: string; component: Component; attrs: Attrs; anim: string }
export interface DialogEntry extends PopupEntry { cover: boolean; coverTap: boolean; show: boolean }

const ACTIVITY_WAIT = 3000
const TOUCH_BLOCK = 800
const EXIT_AGAIN = 3000
/** A back press on one of these leaves the app, whatever lies below. */
const bottomScreens = ['Home', ...loginPages.filter((name) => name !== 'DorvLogin')]

const state = reactive({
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
const history = computed(() => state.entries.filter(({ leaving }) => !leaving))

let keys = 0
let waitingFor = ''
let lastJumpPage = ''
let lastJumpParams = ''
let turn = Promise.resolve()
let unblock: ReturnType<typeof setTimeout> | undefined
let swipe: { from: number; offset: number } | undefined

const find = (name?: string) => history.value.find(({ href }) => href === name)
/** The screen that the user sees, and the one a back reveals: by visits, not by drawing order. */
const top = () => find(state.historyOrder.at(-1)) ?? history.value.at(-1)
const below = () => find(state.historyOrder.at(-2)) ?? history.value.filter((entry) => entry !== top()).at(-1)

const asJson = (value: unknown) => {
  try { return JSON.stringify(value) ?? '' } catch { return '' }
}

function recordAddress(name: string) {
  if (!phone()) quietly(() => window.history.pushState(null, '', `#/${name}`))
}

function blockTouches() {
  state.touchBlocked = true
  clearTimeout(unblock)
  unblock = setTimeout(() => { state.touchBlocked = false }, TOUCH_BLOCK)
}

/** Stays drawn until what covers it, or carries it away, has come to rest. */
function drop(entry: PageEntry, after = SLIDE) {
  entry.leaving = true
  state.historyOrder = state.historyOrder.filter((name) => name !== entry.href)
  setTimeout(() => { state.entries = state.entries.filter((other) => other !== entry) }, after)
}

const visit = (name: string) => { state.historyOrder = [...state.historyOrder.filter((known) => known !== name), name] }

function hideOthers(shown: PageEntry) {
  setTimeout(() => {
    if (top() === shown) for (const entry of history.value) if (entry !== shown) entry.hidden = true
  }, SLIDE)
}

function reshow(entry: PageEntry, attrs: Attrs) {
  const covered = top()
  entry.attrs = attrs
  if (history.value.length < 2) return
  if (covered && covered !== entry) {
    covered.hooks.beforeHide?.()
    placeAside(entry)
    // The screen shown again lies below the one that leaves it, so that one slides off it.
    moveTo(covered, '100%', SLIDE)
  }
  visit(entry.href)
  void nextTick(() => {
    entry.hooks.init?.()
    requestAnimationFrame(() => moveHome(entry))
  })
  hideOthers(entry)
}

/** Carries out an opening: a new screen, one shown again, or one built afresh. */
function addPage(name: string, component: Component, attrs: Attrs, anim?: string, replace = false, reload = false) {
  const last = history.value.at(-1)
  if (history.value[0]?.href === 'StoreList') void $APP.handleClipboard()
  if (last?.href === 'Home' && last.hooks.tabActive?.() === 3 && !state.appIsQuite && name !== 'OrderActivityList') last.hooks.resetCart?.()

  const params = asJson(attrs)
  if ('_isReloadPage' in attrs && !attrs._isReloadPage) return
  if (name === lastJumpPage && params === lastJumpParams) return
  $bus.$emit('routechange', name)
  floors.$closeSignTip()
  blockTouches()
  lastJumpPage = name
  lastJumpParams = params

  let known = find(name)
  const rebuild = known && ((replace && history.value.length > 1) || asJson(known.attrs) !== params || reload)
  const covered = top()
  if (known && rebuild) {
    drop(known)
    known = undefined
  }
  recordAddress(name)
  if (known) {
    reshow(known, attrs)
  } else {
    $qiv.routerHistory = structuredClone(history.value.map(({ href, attrs: own }) => ({ href, attrs: JSON.parse(asJson(own) || '{}') })))
    const entry = newEntry(name, component, attrs, anim || 'pageIn')
    if (covered && !covered.leaving) {
      covered.hooks.beforeHide?.()
      moveAside(covered)
      if (replace && (!rebuild || reload)) drop(covered)
    }
    state.entries.push(entry)
    visit(name)
    hideOthers(entry)
  }
  if (name === 'Home') removePageOtherPage()
}

function removePageOtherPage() {
  for (const entry of history.value) if (entry.href !== 'Home') drop(entry)
  state.historyOrder = find('Home') ? ['Home'] : []
}

/** Settles with the refresh, its failure, or the end of everybody's patience. */
const activitiesReady = (name: string) => new Promise<void>((ready) => {
  setTimeout(ready, ACTIVITY_WAIT)
  floors.checkAndUpdateActivity(ready, ready, name)
})

async function prepare(name: string): Promise<Component | undefined> {
  const loading = loadedScreen(name) ?? loadScreen(name)
  if (name !== 'LinkBloodPage') await activitiesReady(name)
  try {
    return await loading
  } catch (problem) {
    console.warn(problem)
    toast('页面加载失败，请检查你的网络设置')
    return undefined
  }
}

function newPage(wanted: string, attrs: Attrs = {}, anim?: string | null, replace = false, reload = false, then?: () => void) {
  const asked = wanted.toLowerCase() === 'login' ? getLoginPageName() : wanted
  const name = registeredName(asked)
  if (!name) return console.warn(`没有名为 ${wanted} 的页面`)
  void checkFederationVersion()
  if (isTouristBlocked(name, 'route')) return
  if (waitingFor === name) return then?.()
  waitingFor = name
  const ready = prepare(name)
  // Screens open in the order in which they were asked for, however long each takes to load.
  turn = turn.then(async () => {
    const component = await ready
    if (waitingFor === name) waitingFor = ''
    if (component) addPage(name, component, attrs, anim ?? undefined, replace, reload)
    then?.()
  })
}

function reveal(closed: PageEntry, next: PageEntry, callHooks: boolean) {
  recordAddress(next.href)
  $qiv.clearLoading()
  moveTo(closed, '100%', SLIDE)
  if (next.hidden) placeAside(next)
  requestAnimationFrame(() => moveHome(next))
  if (callHooks) {
    closed.hooks.beforeRemove?.()
    next.hooks.beforeReshow?.(closed.href)
  }
  if (next.hooks.showCountDownTag) setTimeout(() => next.hooks.showCountDownTag?.(), SLIDE)
  else floors.$closeSignTip()
  drop(closed)
  visit(next.href)
  next.hooks.checkStatusBatStyle?.()
}

/** Ends every way back: `_back`, the back key, the browser's history and the swipe, each with its own offset. */
function resetPage(offset: number, callHooks: unknown = false, keepMarker = false) {
  lastJumpPage = lastJumpParams = ''
  if (!keepMarker) waitingFor = ''
  if (!offset) return
  const [closed, next] = [top(), below()]
  if (!closed || !next) return closeApp()
  if (offset <= 6) {
    moveHome(closed)
    moveAside(next)
    return
  }
  if (bottomScreens.includes(closed.href)) return closeApp()
  reveal(closed, next, !!callHooks)
}

function regCloseEvent() {
  quietly(() => phone()?.onEngineEvent('keyback', () => { if (!page.isOpenFrame) resetPage(999, true) }))
}

/** `Home` first returns to its first tab; then a second press leaves the app. */
function closeApp() {
  if (find('Home') && state.homeIndex !== 0) {
    $qiv.clearLoading()
    return $omitEvt('homeChangeTab', { from: 'APP', activeTab: 0 })
  }
  const bridge = phone()
  if (!bridge) return
  quietly(() => {
    bridge.toast(`再按一次返回键退出${bridge.appName}`, { duration: 2000, position: 'bottom' })
    bridge.onEngineEvent('keyback', () => {
      if (!page.isOpenFrame) bridge.closeApp({ id: getBrandAppId(), retData: { name: 'closeWidget' } })
    })
  })
  setTimeout(regCloseEvent, EXIT_AGAIN)
}

whenUnlocking(() => newPage('SubmitShopInfo'))

// --- pop-ups and dialogs above all screens ---

async function layer(href: string) {
  const name = registeredName(href)
  if (!name) return void console.warn(`没有名为 ${href} 的组件`)
  return { href, component: markRaw(await loadScreen(name)) }
}

async function newPopup(href: string, attrs: Attrs = {}, anim = 'rightIn') {
  const found = await layer(href)
  if (found) state.popup.push({ key: ++keys, ...found, attrs, anim })
}
const removePopup = (name?: string) => { state.popup = name ? state.popup.filter(({ href }) => href !== name) : state.popup.slice(0, -1) }

async function newDialog(href: string, attrs: Attrs = {}, anim = 'topIn', cover = false, coverTap = false) {
  const found = await layer(href)
  if (found) state.dialog.push({ key: ++keys, ...found, attrs, anim, cover, coverTap, show: !cover })
}
const removeDialog = (name?: string) =>
  (name ? state.dialog.filter(({ href }) => href === name) : state.dialog.slice(-1)).forEach((dialog) => { dialog.show = false })
/** Its component has left: the cover follows, then the entry. */
function dialogLeft(dialog: DialogEntry) {
  if (dialog.cover) dialog.cover = false
  else forgetDialog(dialog)
}
const forgetDialog = ({ href }: DialogEntry) => { state.dialog = state.dialog.filter((other) => other.href !== href) }

// --- the swipe from the left edge ---

const SWIPE_EDGE = 30

const swipeHandlers = {
  touchstart: ({ touches }: TouchEvent) => { swipe ??= { from: touches[0].clientX - viewport.left, offset: 0 } },
  touchmove({ touches }: TouchEvent) {
    const [closed, next] = [top(), below()]
    if (!swipe || swipe.from > SWIPE_EDGE || !closed || !next || closed.hooks.closeSwiper || state.popup.length || state.dialog.length) return
    swipe.offset = Math.max(0, Math.floor(0.4 * (touches[0].clientX - viewport.left - swipe.from)))
    moveTo(closed, `${swipe.offset}px`)
    moveTo(next, `${Math.floor(0.3 * (swipe.offset - viewport.width))}px`)
  },
  touchend() {
    const offset = swipe?.offset ?? 0
    swipe = undefined
    resetPage(offset, true, true)
  },
}

function followTouches() {
  for (const [name, handler] of Object.entries(swipeHandlers)) document.addEventListener(name, handler as EventListener, { passive: true })
  document.addEventListener('touchcancel', swipeHandlers.touchend, { passive: true })
  if (!phone()) window.addEventListener('popstate', () => resetPage(1000, true))
}

const insets = () => quietly(() => phone()?.safeArea) ?? { top: 0, bottom: 0 }

/** The app's one page stack, as screens and services know it. */
export const $APP = {
  state,
  get history() { return history.value },
  get homeIndex() { return state.homeIndex },
  set homeIndex(index: number) { state.homeIndex = index },
  LiveRoomUrl: '',
  topName: () => top()?.href,
  isTopEntry: (entry: PageEntry) => top() === entry,
  newPage,
  resetPage,
  closeApp,
  removePage(name: string) {
    const entry = find(name)
    if (!entry) return
    const revealed = entry === top() ? below() : undefined
    drop(entry, 0)
    if (revealed) moveTo(revealed, '0px')
  },
  removePageOtherPage,
  clearAll() {
    state.entries = []
    state.popup = []
    state.dialog = []
    swipe = undefined
  },
  isHomePage: () => history.value.at(-1)?.href === 'Home',
  newPopup, removePopup, newDialog, removeDialog, dialogLeft, forgetDialog,
  getSafeAreaTop: () => state.safeAreaTop = insets().top,
  getSafeAreaBottom: () => state.safeAreaBottom = insets().bottom,
  checkLastPageStatusBar: () => quietly(() => top()?.hooks.checkStatusBatStyle?.()),
  regCloseEvent,
  followTouches,
  title: (text: string) => { document.title = text },
  /** Put in place by the launch. */
  handleClipboard: async () => {},
  openLive: () => {},
}
