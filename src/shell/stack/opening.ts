import { getLoginPageName } from '@/core/brand'
import { $bus } from '@/core/bus'
import { alert, toast } from '@/core/feedback'
import { $qiv } from '@/core/qiv'
import { nextTick, type Component } from 'vue'
import { appHooks } from '@/core/appHooks'
import { loadedScreen, loadScreen, registeredName } from '../registry'
import { isTouristBlocked, whenUnlocking } from '../touristGuard'
import { checkFederationVersion } from '../version'
import { forgetExit, isBottom } from './back'
import { ASIDE, blockTouches, cover, fromHere, move, slideHome, slideOff } from './motion'
import {
  asked,
  find,
  forget,
  history,
  newEntry,
  raise,
  recordAddress,
  remove,
  state,
  tell,
  top,
  visit,
  type Attrs,
  type PageEntry,
} from './stack'

const ACTIVITY_WAIT = 3000
const TOUCH_BLOCK = 800
const PATIENCE = 300
const FAILED = '页面加载失败，请检查你的网络设置'

const asJson = (value: unknown) => {
  try {
    return JSON.stringify(value) ?? ''
  } catch {
    return ''
  }
}

const keepRouterHistory = () => {
  $qiv.routerHistory = history.value.map(({ href, attrs }) => ({ href, attrs: JSON.parse(asJson(attrs) || '{}') }))
}

/** The screen that was on top slides off the one shown again. */
function showAgain(entry: PageEntry, attrs: Attrs) {
  const covered = top()
  entry.attrs = attrs
  keepRouterHistory()
  if (history.value.length < 2) return
  visit(entry.href)
  void nextTick(() => tell(entry, 'init'))
  if (!covered || covered === entry) return
  tell(covered, 'beforeHide')
  raise(covered)
  if (entry.hidden) move(entry, ASIDE)
  void fromHere(() => {
    slideOff(covered)
    slideHome(entry)
  })
}

function showNew(name: string, component: Component, attrs: Attrs, fades: boolean, covered?: PageEntry) {
  keepRouterHistory()
  const entry = newEntry(name, component, attrs, covered && !fades ? '100%' : '0px', fades)
  state.entries.push(entry)
  visit(name)
  if (!covered) return
  void fromHere(() => {
    slideHome(entry)
    cover(covered, fades ? '0px' : ASIDE, entry)
  })
}

/**
 * Carries out an opening: a new screen, one shown again, or one built afresh. With `replace` it takes the place of the
 * page that asked for it, which may be covered by now.
 */
function addPage(
  name: string,
  component: Component,
  attrs: Attrs,
  anim?: string | null,
  replace = false,
  reload = false,
  asker = top(),
) {
  const last = history.value.at(-1)
  if (history.value[0]?.href === 'StoreList') void appHooks.handleClipboard()
  const leavesCart = last?.href === 'Home' && [...last.parts].some((part) => part.tabActive?.() === 3)
  if (last && leavesCart && !state.appIsQuite && name !== 'OrderActivityList') tell(last, 'resetCart')

  const params = asJson(attrs)
  if ('_isReloadPage' in attrs && !attrs._isReloadPage) return
  if (name === asked.name && params === asked.attrs) return
  $bus.$emit('routechange', name)
  appHooks.$closeSignTip()
  blockTouches(TOUCH_BLOCK)
  forgetExit()
  Object.assign(asked, { name, attrs: params })
  recordAddress(name)

  const known = find(name)
  const rebuild = known && ((replace && history.value.length > 1) || asJson(known.attrs) !== params || reload)
  if (known && !rebuild) {
    showAgain(known, attrs)
  } else {
    const covered = top()
    if (known) forget(known)
    if (covered && covered !== known) tell(covered, 'beforeHide')
    if (replace && (!known || reload) && asker && !asker.leaving) forget(asker)
    showNew(name, component, attrs, !!anim?.startsWith('fade'), covered)
  }
  if (name === 'Home') keepOnly('Home')
}

/** Removes every other screen and shows this one. */
export function keepOnly(name: string) {
  const kept = find(name)
  const shown = top()
  for (const entry of history.value) if (entry !== kept) forget(entry)
  state.historyOrder = kept ? [name] : []
  if (!shown || shown === kept) return
  if (!kept) return cover(shown, shown.x)
  move(kept, '0px')
  remove(shown)
}

/** Settles when the store's activities are up to date, when that has failed, or after `ACTIVITY_WAIT`. */
const activitiesReady = (name: string) =>
  new Promise<void>((ready) => {
    setTimeout(ready, ACTIVITY_WAIT)
    appHooks.checkAndUpdateActivity(ready, ready, name)
  })

/** When a screen's code can't be fetched, the user stays where they are. At the start they can only try again. */
async function load(name: string): Promise<Component | undefined> {
  try {
    return await loadScreen(name)
  } catch (problem) {
    console.warn(problem)
    if (history.value.length) return void toast(FAILED)
    await alert({ message: FAILED, confirmText: '重试', mustAnswer: true })
    return load(name)
  }
}

/** Shows the loading indicator when it takes longer than `PATIENCE`. */
async function whileBusy<T>(work: Promise<T>): Promise<T> {
  let shown = false
  const later = setTimeout(() => {
    shown = true
    $qiv.openLoading()
  }, PATIENCE)
  const result = await work
  clearTimeout(later)
  if (shown) $qiv.clearLoading()
  return result
}

const prepare = async (name: string) =>
  (await Promise.all([loadedScreen(name) ?? load(name), name === 'LinkBloodPage' || activitiesReady(name)]))[0]

let turn = Promise.resolve(true)

/** Whether the screen stands in the end. */
export function newPage(
  wanted: string,
  attrs: Attrs = {},
  anim?: string | null,
  replace = false,
  reload = false,
  then?: () => void,
  asker = top(),
): Promise<boolean> {
  const asks = wanted.toLowerCase() === 'login' ? getLoginPageName() : wanted
  const name = registeredName(asks)
  if (!name) {
    console.warn(`没有名为 ${wanted} 的页面`)
    return Promise.resolve(false)
  }
  void checkFederationVersion()
  if (isTouristBlocked(name, 'route')) return Promise.resolve(false)
  if (asked.preparing === name) {
    then?.()
    return turn
  }
  asked.preparing = name
  const ready = whileBusy(prepare(name))
  // Screens open in the order in which they were asked for, however long each takes to load.
  return (turn = turn
    .then(async () => {
      const component = await ready
      if (asked.preparing === name) asked.preparing = ''
      // Nothing opens for a screen that its user has left by a way back, except `Home` and the login page.
      if (!component || (asker?.isLeft && !isBottom(name))) return false
      addPage(name, component, attrs, anim, replace, reload, asker)
      then?.()
      return true
    })
    .catch((problem) => {
      setTimeout(() => {
        throw problem
      })
      return false
    }))
}

whenUnlocking(() => void newPage('SubmitShopInfo'))
