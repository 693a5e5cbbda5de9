/*
 * Gathers the stack's functions into the single object through which other code opens, closes and
 * inspects screens. It holds hardly any state of its own: `history` and `homeIndex` pass through
 * to the shared `state` and its history, so a reader gets the present value.
 */
import { appHooks } from '@/core/appHooks'
import { phone } from '../NativeBridge'
import { quietly } from '../page'
import { closeApp, regCloseEvent, resetPage } from './back'
import { newDialog, newPopup, removeDialog, removePopup } from './layers'
import { move } from './motion'
import { keepOnly, newPage } from './opening'
import { below, find, forget, history, remove, state, tell, top } from './stack'
import { forgetSwipe } from './swipe'

export type { Attrs, DialogEntry, PopupEntry } from './stack'

const insets = () => quietly(() => phone()?.safeArea) ?? { top: 0, bottom: 0 }

/** The app's one page stack, as screens and services know it. */
export const $APP = {
  state,
  get history() {
    return history.value
  },
  get homeIndex() {
    return state.homeIndex
  },
  set homeIndex(index: number) {
    state.homeIndex = index
  },
  LiveRoomUrl: '',
  topName: () => top()?.href,
  isHomePage: () => history.value.at(-1)?.href === 'Home',
  newPage,
  resetPage,
  closeApp,
  regCloseEvent,
  /** Without a slide. */
  removePage(name: string) {
    const entry = find(name)
    if (!entry) return
    // Must be asked before `forget`, which changes what is on top and below.
    const revealed = entry === top() ? below() : undefined
    forget(entry)
    remove(entry)
    // A covered screen waits aside and hidden; this puts it back in place.
    if (revealed) move(revealed, '0px')
  },
  keepOnly,
  removePageOtherPage: () => keepOnly('Home'),
  clearAll() {
    // The order of visits in `historyOrder` is left as it is.
    Object.assign(state, { entries: [], popup: [], dialog: [] })
    forgetSwipe()
  },
  newPopup,
  removePopup,
  newDialog,
  removeDialog,
  // Stores the inset in `state` as well as returning it; without a phone it is 0.
  getSafeAreaTop: () => (state.safeAreaTop = insets().top),
  getSafeAreaBottom: () => (state.safeAreaBottom = insets().bottom),
  checkLastPageStatusBar() {
    const entry = top()
    if (entry) tell(entry, 'checkStatusBatStyle')
  },
  title: (text: string) => {
    document.title = text
  },
  handleClipboard: () => appHooks.handleClipboard(),
  openLive: () => appHooks.openLive(),
}
