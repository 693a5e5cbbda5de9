import { getBrandAppId, loginPages } from '@/core/brand'
import { $omitEvt } from '@/core/events'
import { $qiv } from '@/core/qiv'
import { appHooks } from '@/core/appHooks'
import { $qivFrame, frameState } from '../frameWindow'
import { phone } from '../NativeBridge'
import { backToPage } from '../popups'
import { quietly } from '../page'
import { ASIDE, blockTouches, cover, fromHere, move, SLIDE, slideHome, slideOff } from './motion'
import {
  asked,
  below,
  find,
  forget,
  hears,
  raise,
  recordAddress,
  state,
  tell,
  top,
  visit,
  type PageEntry,
} from './stack'

const EXIT_AGAIN = 3000
const SNAPS_BACK = 6

/** A back on one of these leaves the app, whatever lies below. */
export const isBottom = (name: string) => name === 'Home' || (name !== 'DorvLogin' && loginPages.includes(name))

function reveal(closed: PageEntry, next: PageEntry, callHooks: boolean) {
  recordAddress(next.href)
  $qiv.clearLoading()
  blockTouches(SLIDE)
  raise(closed)
  if (next.hidden) move(next, ASIDE)
  void fromHere(() => {
    slideOff(closed)
    slideHome(next)
  })
  if (callHooks) tell(closed, 'beforeRemove')
  closed.isLeft = true
  forget(closed)
  visit(next.href)
  if (callHooks) tell(next, 'beforeReshow', closed.href)
  if (hears(next, 'showCountDownTag'))
    setTimeout(() => {
      if (top() === next) tell(next, 'showCountDownTag')
    }, SLIDE)
  else appHooks.$closeSignTip()
  tell(next, 'checkStatusBatStyle')
}

/** Ends every way back: `_back`, the back key, the browser's history and the swipe, each with its own offset. */
export function resetPage(offset: number, callHooks: unknown = false, keepMarker = false) {
  Object.assign(asked, { name: '', attrs: '' }, !keepMarker && { preparing: '' })
  if (!offset) return
  const [closed, next] = [top(), below()]
  if (!closed || !next) return closeApp()
  if (offset <= SNAPS_BACK) {
    slideHome(closed)
    cover(next)
  } else if (isBottom(closed.href)) {
    closeApp()
  } else {
    reveal(closed, next, !!callHooks)
  }
}

let exitArmed: ReturnType<typeof setTimeout> | undefined

export function regCloseEvent() {
  clearTimeout(exitArmed)
  exitArmed = undefined
  quietly(() => phone()?.onEngineEvent('keyback', onBackKey))
}

/** The phone's back key acts on what the user sees: a foreign page, a page in a frame window, or the top screen. */
function onBackKey() {
  if (page.isOpenFrame) return
  if (frameState.qivFrameVisible) $qivFrame.close()
  else if (!backToPage(top())) resetPage(999, true)
}

/** Another screen has been opened since: the next back key doesn't leave the app. */
export const forgetExit = () => {
  if (exitArmed) regCloseEvent()
}

/** `Home` first returns to its first tab; then a second press leaves the app. */
export function closeApp() {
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
  clearTimeout(exitArmed)
  exitArmed = setTimeout(regCloseEvent, EXIT_AGAIN)
}
