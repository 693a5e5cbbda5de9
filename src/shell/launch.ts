import { appHooks } from '@/core/appHooks'
import { getBrandPlatform } from '@/core/brand'
import { $qiv } from '@/core/qiv'
import { encodePart } from '@/core/request/query'
import { $auth } from '@/core/session'
import { settings } from '@/core/settings'
import { $store } from '@/core/store'
import { handleClipboard } from './clipboard'
import { openForeignFrame } from './foreignFrame'
import { openLive } from './liveRoom'
import { catchMarkupLinks } from './markupLinks'
import { phone } from './NativeBridge'
import { _go } from './navigation'
import { openOutside } from './outside'
import { quietly } from './page'
import { addResumeEvent } from './resumeEvents'
import { $APP } from './stack/pageStack'
import { followTouches } from './stack/swipe'

const FADE = 500

const isTourist = () => Number($auth.getIstouristmode()) === 1

/** Forgets the unread messages, so that they are counted anew. */
export function CheckAPPVersion(_ignored?: unknown, then?: () => void) {
  quietly(() => $auth.removeMessageCount())
  then?.()
}

/** The site on which salesmen order for their customers. While it is open, a restart leads back into it. */
export async function openCustomerOrder(params: Record<string, unknown>) {
  const { name, id } = getBrandPlatform()
  const all: Record<string, unknown> = { ...params, appName: name, appId: id }
  $auth.setCustomerOrderInfo(all)
  const query = Object.entries(all).map(
    ([key, value]) => `${key}=${encodePart(typeof value === 'object' ? JSON.stringify(value) : value)}`,
  )
  const site = settings.VUE_APP_SALES_ORDER_H5
  await openOutside(phone() ? site : `${site}?${query.join('&')}`, async (url, bridge) => {
    await bridge.clearCache()
    openForeignFrame(
      bridge,
      {
        name: 'customerOrder',
        url,
        pageParam: all,
        reload: true,
        background: '#FFFFFF',
        editable: true,
        keyboardMode: 'pan',
        progress: '加载中',
        scrollToTop: true,
      },
      leaveCustomerOrder,
    )
  })
}

const openLoginPage = () => _go('Login', {}, 'fade', true, true)

/** Behind the site there is always a screen: the one it was opened from, else `Home` or the login page. */
function leaveCustomerOrder() {
  $auth.removeCustomerOrderInfo()
  phone()?.closeFrame('customerOrder')
  page.isOpenFrame = false
  $APP.regCloseEvent()
  if (Number($auth.getCustomerLoginType()) === 3) openLoginPage()
  else if (!$APP.history.length) openFirstScreen()
}

/** With a token but no store the sign-in wasn't finished, except for tourists, who need no store. */
const hasEntered = () => !!$auth.getToken() && (!!$auth.getCustomerId() || isTourist())

function openFirstScreen() {
  if (!hasEntered()) return openLoginPage()
  _go('Home', {}, 'fade', true, false, () => void handleClipboard())
}

function checkBearAndJump() {
  const bridge = phone()
  if (bridge?.pageParam.token && !/[?&]closeXSD=[^&]/i.test(location.href)) $auth.setToken('')
  setTimeout(() => quietly(() => bridge?.removeLaunchView(FADE)), FADE)
  const order = $auth.getCustomerOrderInfo()
  if (order) {
    const params = quietly(() => JSON.parse(order))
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
  const frame = phone()?.listFrames().at(-1)?.name
  if (frame === 'app') $APP.checkLastPageStatusBar()
  else if (frame)
    for (const path of ['page.checkStatusBarStyle', 'MiniProgram.checkStatusBarStyle', 'MiniProgram.onResume'])
      phone()?.runInFrame(frame, path)
}

// --- the soft keyboard ---

let field: { area: HTMLElement; bottom: number; scroll: number; top: number } | undefined

function onPageFocus(area: HTMLElement | undefined, bottom: number) {
  field = area && { area, bottom, scroll: area.scrollTop, top: page.getOffsetTop(area) }
}

function onWindowResize(height: number, mode: 'blur' | 'focus') {
  if (!field) return
  const { area, bottom, scroll, top } = field
  if (mode === 'blur') {
    area.style.height = `${area.parentElement?.clientHeight ?? 0}px`
    area.scrollTop = scroll
  } else if (bottom + top >= height + scroll) {
    area.style.height = `${height - top}px`
    area.scrollTop = bottom - height + top
  }
}

function onAPIReady() {
  quietly(() => {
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
  Object.assign(page, { onAPIReady, onPageFocus, onWindowResize, reshow: () => $APP.checkLastPageStatusBar() })
  if (page.isReady) page.realReady()
}
