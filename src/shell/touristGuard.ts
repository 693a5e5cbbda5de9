import { confirm } from '@/core/feedback'
import { $store } from '@/core/store'

const openScreens = [
  'home',
  'firstorderverify',
  'login',
  'platform',
  'storelist',
  'searchpage',
  'productlist',
  'submitshopinfo',
  'storeaudit',
  'filladdress',
  'dorvlogin',
  'tzulogin',
  'pyxlogin',
]
const closedTabs = ['mycart']

let openStoreForm = () => {}
export const whenUnlocking = (open: () => void) => {
  openStoreForm = open
}

async function offerStoreForm() {
  const agreed = await confirm({
    message: '你当前处于游客模式，部分功能无法使用。完善门店资料后解锁所有功能',
    confirmText: '提交门店资料',
  })
  if (agreed) openStoreForm()
}

/** Whether a tourist may not go there; says so, and how to get in. */
export function isTouristBlocked(name = '', mode: 'tab' | 'route' | 'outside' = 'tab'): boolean {
  if (!$store.istouristmode) return false
  const wanted = name.toLowerCase()
  const blocked = mode === 'tab' ? closedTabs.includes(wanted) : mode === 'outside' || !openScreens.includes(wanted)
  if (wanted.includes('login')) $store._toggleTouristMode(false)
  if (blocked) void offerStoreForm()
  return blocked
}

/** Before an action that needs a store of one's own, such as adding to the cart. */
export const checkTouristAction = () => !isTouristBlocked('', 'outside')
