import { localCache } from './localCache'
import { $store, type GoodsCountsByDivision } from './store'

export type Payload = { from: string; [key: string]: any }
type Listener = (payload: any) => void
/** The goods in the cart, by division; what stands behind a goods id means nothing. */
export type CartIdSet = Record<string, Record<string, unknown>>

const KEY = 'orderinfo'
let subscriptions: { id: string; name: string; cb: Listener }[] = []
let count = 0
let cartIds: CartIdSet = {}

export const proxyOrderInfos = () => cartIds

const stored = (): CartIdSet => {
  const set = localCache.getLocal(KEY)
  return set && typeof set === 'object' && !Array.isArray(set) ? set : {}
}

const total = () => Object.values(cartIds).reduce((sum, goods) => sum + Object.keys(goods ?? {}).length, 0)

export function $subscribeEvt(name: string, cb: Listener): string | undefined {
  if (typeof cb !== 'function') return undefined
  const id = `evt-${++count}`
  subscriptions.push({ id, name, cb })
  return id
}

export const isHeard = (name: string) => subscriptions.some((subscription) => subscription.name === name)

/** By its id: one subscription. By an event's name: those of every screen. */
export function $destoryEvt(nameOrId?: string) {
  subscriptions = subscriptions.filter(({ id, name }) => id !== nameOrId && name !== nameOrId)
}

/** Whether the set has changed. */
function keepCartIds({ type, divisionId, commodityId }: Payload): boolean {
  if (!divisionId || !commodityId || (type !== 'add' && type !== 'subtract')) return false
  if (type === 'add') cartIds[divisionId] = { ...cartIds[divisionId], [commodityId]: 1 }
  else delete cartIds[divisionId]?.[commodityId]
  localCache.setLocal(KEY, cartIds)
  return true
}

export function $omitEvt(name: string, payload: Payload) {
  if (name === 'asyncGoodsCountNumber') $store.setProductSysInfo(payload?.payload as GoodsCountsByDivision | undefined)
  if (!payload?.from) return console.warn('警告：请提供事件发生地点,否则将无法注册与发射事件')
  const listeners = subscriptions.filter((subscription) => subscription.name === name)
  if (!listeners.length) return console.warn(`警告：暂未注册 ${name} 事件`)
  let sent = payload
  if (name === 'buycarChanged') {
    const changed = keepCartIds(payload)
    if ((!changed || !Object.keys(cartIds).length) && !payload.isRest) return
    sent = { ...payload, _total: total() }
    $store.updateCartCount(sent._total)
  }
  listeners.forEach(({ cb }) => cb(sent))
}

/** Loads the cart id set and announces it. A set given with `replace` is the whole cart; without, one division of it. */
export function $manualRefreshOrder(set?: CartIdSet, replace = false) {
  if (set && replace) localCache.setLocal(KEY, set)
  else if (set) {
    const [first] = Object.entries(set)
    if (first) cartIds[first[0]] = first[1]
    localCache.setLocal(KEY, cartIds)
  }
  cartIds = stored()
  const ids = Object.entries(cartIds).flatMap(([divisionId, goods]) => Object.keys(goods ?? {}).map((commodityId) => ({ divisionId, commodityId })))
  const from = '手动刷新购物车'
  if (!ids.length) return $omitEvt('buycarChanged', { from, type: 'subtract', isRest: true, _total: 0 })
  ids.forEach((id) => $omitEvt('buycarChanged', { from, type: 'add', ...id, isRest: false }))
}

/** The cart is empty, and everybody hears it. */
export function $clearGoodsCategory() {
  localCache.removeLocal(KEY)
  cartIds = {}
  $store.updateCartCount(0)
  $manualRefreshOrder()
}
