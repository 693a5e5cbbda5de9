/*
 * Starts the phone when it is loaded: it sets up the bridges, the back key and the panel, and
 * calls the page's apiready once the document is parsed. standInPhone is the set of controls that
 * the panel and tests use from outside. Its settings go through change, and those that need a
 * fresh start also reload the page.
 */
import type { Permission } from '@/shell/NativeBridge'
import { createBridge, createGuestBridge } from './bridge'
import { passBackTo } from './browserBack'
import { change } from './device'
import { askForConsent } from './consent'
import { allPermissions, decidePermissions } from './dialogs'
import { background, foreground } from './otherApps'
import { addPanel } from './panel'
import { openMiniProgram, pay } from './payment'
import './phone.css'
import { backOnCover, lightUp } from './screen'
import { app, backOnPages, bridgesBy, framesOf, openWindows } from './webViews'

const restart = () => location.reload()
/**
 * Storing comes first, because the reloaded page builds its device from storage.
 */
const restartWith = (changes: Parameters<typeof change>[0]) => {
  change(changes)
  restart()
}

/** What a person's hands do to the phone, for the panel and for tests. */
const standInPhone = {
  back: () => {
    // A cover lies over the pages, so it gets the press first; the pages get it only when no cover
    // has taken it.
    if (!backOnCover()) backOnPages()
  },
  background,
  foreground,
  restart,
  setClipboard: (clipboard: string) => change({ clipboard }),
  grantPermissions: (names: Permission[] = allPermissions) => decidePermissions(names, true),
  refusePermissions: (names: Permission[] = allPermissions) => decidePermissions(names, false),
  /** The app asks again. */
  resetPermissions: () => change({ permissions: {} }),
  setWechatInstalled: (wechat: boolean) => change({ wechat }),
  setSystem: (system: 'android' | 'ios') => restartWith({ system }),
  setSafeArea: (safeArea: boolean) => restartWith({ safeArea }),
  /** A patch of the app that waits from the next start on. */
  offerPatch: (patch: string) => restartWith({ patch }),
  askForConsent,
  frames: () => framesOf(app).map(({ name }) => name),
  windows: () => openWindows().map(({ name }) => name),
}
export type StandInPhone = typeof standInPhone

declare global {
  interface Window {
    standInPhone: StandInPhone
  }
}

/** Addresses that belong to other apps open there, and ours stays where it was. */
window.navigation?.addEventListener('navigate', (event) => {
  const { protocol, pathname, searchParams } = new URL(event.destination.url)
  const ownPage = protocol !== 'alipays:'
  if (ownPage && pathname !== '/partner/pay') return
  // Cancels the navigation, so the app's page stays loaded while the payment or mini program lies
  // over it.
  event.preventDefault()
  if (ownPage) return void pay(Object.fromEntries(searchParams), 'aliPay')
  const page = searchParams.get('page') ?? ''
  // The page may bring its own query, which is then kept whole. Otherwise the separate query is
  // joined on: page “pages/pay/x” with query “a=1” becomes “pages/pay/x?a=1”.
  openMiniProgram(page.includes('?') ? page : `${page}?${searchParams.get('query') ?? ''}`, 'aliPay')
})

bridgesBy({ own: createBridge, guest: createGuestBridge })
window.phone = createBridge(app)
window.standInPhone = standInPhone
passBackTo(standInPhone.back)
lightUp()
addPanel(standInPhone)
// apiready is looked up when the event fires, so scripts that run before then can still define it;
// a page without one is skipped.
document.addEventListener('DOMContentLoaded', () => window.apiready?.())
