/*
 * Builds the global `page` object through which the phone and the app meet, and signals when the
 * app may start. On a phone, `window.apiready` registers listeners, takes over the safe area and
 * then calls `realReady`; a plain browser gets that call directly. `realReady` goes on only if
 * `page.onAPIReady` has been set, so whoever sets it later has to call `realReady` again.
 * Listeners on the window and the document follow the soft keyboard.
 */
import '@/core/polyfills'
import { isAppKind, settings } from '@/core/settings'
import { phone } from './NativeBridge'
import { addJs, askPermissions, quietly, type PageObject } from './page'
import { followSafeArea } from './safeArea'
import { checkForUpdate } from './update'

const BLUR_AFTER = 100

function closeAllFrames() {
  phone()
    ?.listFrames()
    .forEach(({ name }) => phone()?.closeFrame(name))
}

/**
 * Clearing `isOpenFrame` matters beyond the frame itself: the app's resume handling stays out for
 * as long as the flag is set.
 */
function closeForeignFrame(name: string) {
  phone()?.closeFrame(name)
  page.isOpenFrame = false
}

/** The testing site has no scanner of its own and borrows the app's. */
async function scanForTestingSite() {
  const granted = await askPermissions(['camera', 'photos', 'storage-r'], () =>
    phone()?.alert({ title: '提示', message: '相机和相册权限用于扫码功能' }),
  )
  if (!granted) return
  const answer = await phone()?.require('FNScanner')?.scan({ album: true, autorotate: true })
  // The testing site hears only of a successful scan; a refusal or another scanner event sends
  // nothing back.
  if (answer?.eventType === 'success') phone()?.sendAppEvent('return_scan', { result: answer.content })
}

function afterHandOver() {
  const bridge = phone()
  if (!bridge) return
  bridge.setStatusBar('dark', true)
  if (isAppKind) bridge.listenAppEvent('get_scan', () => void scanForTestingSite())
  bridge.listenAppEvent('poct_closed', () => closeForeignFrame('poct'))
  bridge.listenAppEvent('closeChnMedicinePageEvt', () => closeForeignFrame('ZYPFKLFrame'))
}

const page: PageObject = {
  safeArea: { width: window.innerWidth, height: window.innerHeight, top: 0, right: 0, bottom: 0, left: 0 },
  liveRoomUrl: '',
  appName: settings.VUE_APP_APP_NAME,
  isOpenFrame: false,
  isPause: false,
  isReady: false,
  addJs,
  // The search begins at the parent, so an element that has the class itself is not its own
  // result.
  getParentUtil: (element, className) => element.parentElement?.closest<HTMLElement>(`.${className}`) ?? undefined,
  getOffsetTop(element) {
    let top = 0
    // Adds the offsets along the chain of `offsetParent`: an element 10 below a box that lies at
    // 200 gives 210. The chain ends at `null`, and scroll positions aren't taken off.
    for (let at: HTMLElement | null = element; at; at = at.offsetParent as HTMLElement | null) top += at.offsetTop || 0
    return top
  },
  async RequestPower(permissions, message, granted, refused) {
    const allowed = await askPermissions(permissions, () => phone()?.alert({ title: '提示', message }))
    if (allowed) granted?.()
    else refused?.()
  },
  realReady() {
    // Set before the check below, because `launch` reads it to learn that the ready call came
    // before its hooks.
    page.isReady = true
    // The app asks again as soon as it stands.
    if (!page.onAPIReady) return
    page.onAPIReady()
    // Reached only once the app has its hook, so a ready call that came too early registers none
    // of these listeners.
    quietly(afterHandOver)
  },
}
window.page = page

/** The phone calls this once its bridge is ready. */
window.apiready = () => {
  const bridge = phone()!
  // Not awaited, so the start doesn't depend on how long the update check takes.
  void checkForUpdate()
  bridge.listenAppEvent<{ name?: string }>('closeMiniNewShop', ({ name }) => {
    // Any other name closes the frames as well but leaves the flag as it is.
    if (name === 'nuxShop') page.isOpenFrame = false
    closeAllFrames()
  })
  bridge.listenAppEvent('XSDcloseEvent', () => {
    page.isOpenFrame = false
  })
  // Replaces the browser defaults with the phone's values. The height stored here is the one that
  // the resize listener compares with.
  page.safeArea = { width: bridge.winWidth, height: bridge.winHeight, ...bridge.safeArea }
  followSafeArea(bridge.safeArea)
  page.openNuxShop = (name, params) => {
    if (name === 'nuxShop') page.isOpenFrame = true
    bridge.openFrame({
      name,
      url: 'kavShop',
      pageParam: { name, params },
      enter: 'bottom',
      duration: 300,
      progress: '加载中',
      background: '#F6F6F6',
      bounce: false,
      zoom: false,
      editable: false,
      swipeBack: false,
    })
  }
  // Comes last, so that the safe area and `openNuxShop` are in place when `onAPIReady` opens a
  // screen.
  page.realReady()
}

// In a plain browser no ready call will come.
if (!phone() && !navigator.userAgent.includes(settings.VUE_APP_ENGINE_MARK)) page.realReady()

// A window as high as the stored height reports `blur`, any other height `focus`: with 800 stored,
// a shrink to 500 gives `focus` and the return to 800 gives `blur`.
window.addEventListener('resize', () =>
  page.onWindowResize?.(window.innerHeight, window.innerHeight === page.safeArea.height ? 'blur' : 'focus'),
)

// A touch beside the field that is being typed into puts the keyboard away.
document.addEventListener(
  'touchstart',
  ({ target }) => {
    // Remembered at the time of the touch. If another field has taken the focus when the timer
    // fires, the late `blur` on this one changes nothing.
    const field = document.activeElement
    if ((field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement) && field !== target)
      setTimeout(() => field.blur(), BLUR_AFTER)
  },
  { passive: true },
)
