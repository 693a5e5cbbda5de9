import { getLoginPageName } from '@/core/brand'
import { $omitEvt, isHeard } from '@/core/events'
import { $qiv } from '@/core/qiv'
import { $auth } from '@/core/session'
import { brand } from '@/core/settings'
import { viewport } from '@/core/viewport'
import { nextTick } from 'vue'
import { $APP, type Attrs } from './stack/pageStack'
import { top } from './stack/stack'

/** What every screen gets, under its own attributes. */
export const _getBaseApplicationEnv = () => ({ useplatform: brand, divisionId: $auth.getDivisionId(), tempToken: '' })

/**
 * Opens a screen by its name. `replace` puts it in the place of the one that asks, `reload` builds one anew that is
 * there already, `cb` runs once it has been opened. Settles when the screen stands, or with false when nothing comes of
 * it: the name is unknown, its code can't be fetched, or the user has gone back meanwhile.
 */
export function _go(
  name: string,
  attrs?: Attrs | null,
  anim?: string | null,
  replace?: boolean,
  reload?: boolean,
  cb?: () => void,
): Promise<boolean> {
  $qiv.clearLoading()
  const asker = top()
  const screen = name === 'Login' ? getLoginPageName() : name
  return nextTick(() =>
    $APP.newPage(screen, { ..._getBaseApplicationEnv(), ...attrs }, anim, replace, reload, cb, asker),
  )
}

let tellHome: (() => void) | undefined

/** `Home` says when it begins and ends to listen. */
export function homeIsListening(listens: boolean) {
  if (!listens) return
  tellHome?.()
  tellHome = undefined
}

/** Tells `Home` its tab as soon as it listens, so that it slides in with the right one. */
function homeTab(activeTab: number, params?: Attrs | null) {
  tellHome = () => $omitEvt('homeChangeTab', { from: 'globalMixin', activeTab, animation: false, params })
  void nextTick(() => homeIsListening(isHeard('homeChangeTab')))
}

export const _goHome = (tab: number, attrs?: Attrs | null, anim?: string | null, replace?: boolean, reload?: boolean) =>
  _go('Home', attrs, anim, replace, reload, () => homeTab(tab, attrs))

/** Closes the top screen. With a true value both screens hear of it: `beforeRemove`, `beforeReshow`. */
export const _back = (callHooks?: unknown) => $APP.resetPage(1000, callHooks)

export const _remove = $APP.removePage
export const _openPopup = $APP.newPopup
export const _colsePopup = $APP.removePopup
export const _openDialog = $APP.newDialog
export const _colseDialog = $APP.removeDialog

export const _getSafeTop = () => $APP.getSafeAreaTop()
export const _getSafeBottom = () => $APP.getSafeAreaBottom()
/** The height left below a header of `n` px. */
export const _getSafeHeight = (n: number) => `${(viewport.height || window.innerHeight) - _getSafeTop() - n}px`
