/*
 * Starts the app once it is mounted and the ready call has come, in either order. `launch` puts
 * its hooks on the shared `page` object; `onAPIReady` then sets the tourist mode, opens a stored
 * order or the first screen, and registers for pause and resume. Those two work together through
 * `page.isPause`, which makes a resume within a second of the pause pass without effect.
 */
import { appHooks } from '@/core/appHooks'
import { $qiv } from '@/core/qiv'
import { $auth } from '@/core/session'
import { settings } from '@/core/settings'
import { $store } from '@/core/store'
import { handleClipboard } from './clipboard'
import { isTourist, openFirstScreen } from './firstScreen'
import { openLive } from './liveRoom'
import { catchMarkupLinks } from './markupLinks'
import { phone } from './NativeBridge'
import { quietly } from './page'
import { addResumeEvent } from './resumeEvents'
import { leaveCustomerOrder, openCustomerOrder } from './salesSite'
import { onPageFocus, onWindowResize } from './softKeyboard'
import { $APP } from './stack/pageStack'
import { followTouches } from './stack/swipe'

const FADE = 500

/** Forgets the unread messages, so that they are counted anew. */
export function CheckAPPVersion(_ignored?: unknown, then?: () => void) {
  quietly(() => $auth.removeMessageCount())
  then?.()
}

function checkBearAndJump() {
  const bridge = phone()
  // Has to happen before `openFirstScreen`, which reads the token. A `closeXSD` in the address
  // counts only with a value: `?closeXSD=1` leaves the token alone, `?closeXSD=` doesn't.
  if (bridge?.pageParam.token && !/[?&]closeXSD=[^&]/i.test(location.href)) $auth.setToken('')
  // `FADE` serves twice, as the wait before the launch view is removed and as the argument of its
  // removal.
  setTimeout(() => quietly(() => bridge?.removeLaunchView(FADE)), FADE)
  const order = $auth.getCustomerOrderInfo()
  if (order) {
    const params = quietly(() => JSON.parse(order))
    // Parameters that come out empty, such as a stored `null`, lead on to the first screen.
    if (params) return void openCustomerOrder(params)
  }
  openFirstScreen()
}

function listenToThePhone() {
  const bridge = phone()
  if (!bridge) return
  bridge.onEngineEvent('pause', () => {
    page.isPause = true
    setTimeout(() => {
      page.isPause = false
    }, 1000)
    if (!page.isOpenFrame) $APP.state.appIsQuite = true
  })
  addResumeEvent({ name: 'appResume', isAllRegister: true, cb: onResume })
  bridge.onEngineEvent('appintent', () => {})
}

function onResume() {
  // A system dialog pauses the app too, for a moment.
  if (page.isPause || page.isOpenFrame) return
  setTimeout(() => {
    $APP.state.appIsQuite = false
  }, 800)
  void handleClipboard()
  CheckAPPVersion()
  // Only the last frame in the list is served: for `app` the page stack sets the status bar, for
  // another name three functions are run by path inside that frame. Without a phone or a frame
  // nothing happens.
  const frame = phone()?.listFrames().at(-1)?.name
  if (frame === 'app') $APP.checkLastPageStatusBar()
  else if (frame)
    for (const path of ['page.checkStatusBarStyle', 'MiniProgram.checkStatusBarStyle', 'MiniProgram.onResume'])
      phone()?.runInFrame(frame, path)
}

function onAPIReady() {
  quietly(() => {
    // A copy of the settings that plain assignment can't replace; `configurable` allows it to be
    // defined again.
    Object.defineProperty(window, 'processenv', { value: { ...settings }, configurable: true })
    $store._toggleTouristMode(isTourist())
    $APP.regCloseEvent()
    phone()?.listenAppEvent('closeValue', () => {})
    phone()?.listenAppEvent('customerOrderH5Close', leaveCustomerOrder)
  })
  CheckAPPVersion(false, () => {
    checkBearAndJump()
    listenToThePhone()
  })
}

/** Called once the app is mounted. The phone's ready call then opens the first screen. */
export function launch() {
  appHooks.openLive = openLive
  $APP.title('首页')
  followTouches()
  catchMarkupLinks()
  $qiv.clearLoading()
  // Must come before the next line: `realReady` returns early while `onAPIReady` is missing, which
  // is also why a ready call that came too soon has to be repeated.
  Object.assign(page, { onAPIReady, onPageFocus, onWindowResize, reshow: () => $APP.checkLastPageStatusBar() })
  if (page.isReady) page.realReady()
}
