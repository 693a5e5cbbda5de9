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

const tell = (name: string, payload: Payload) =>
  subscriptions.filter((subscription) => subscription.name === name).forEach(({ cb }) => cb(payload))

function tellCart(payloads: Payload[]) {
  const _total = total()
  $store.updateCartCount(_total)
  for (const payload of payloads) tell('buycarChanged', { ...payload, _total })
}

export function $omitEvt(name: string, payload: Payload) {
  if (name === 'asyncGoodsCountNumber') $store.setProductSysInfo(payload?.payload as GoodsCountsByDivision | undefined)
  if (!payload?.from) return console.warn('警告：请提供事件发生地点,否则将无法注册与发射事件')
  if (!isHeard(name)) return console.warn(`警告：暂未注册 ${name} 事件`)
  if (name !== 'buycarChanged') return tell(name, payload)
  const changed = keepCartIds(payload) && Object.keys(cartIds).length
  if (changed || payload.isRest) tellCart([payload])
}

/**
 * Loads the cart id set and announces it. A set given with `replace` is the whole cart; without, one division of it.
 */
export function $manualRefreshOrder(set?: CartIdSet, replace = false) {
  if (set) localCache.setLocal(KEY, replace ? set : { ...stored(), ...set })
  cartIds = stored()
  const from = '手动刷新购物车'
  const ids = Object.entries(cartIds).flatMap(([divisionId, goods]) =>
    Object.keys(goods ?? {}).map((commodityId) => ({ divisionId, commodityId })),
  )
  tellCart(
    ids.length
      ? ids.map((id) => ({ from, type: 'add', ...id, isRest: false }))
      : [{ from, type: 'subtract', isRest: true }],
  )
}

/** The cart is empty, and everybody hears it. */
export function $clearGoodsCategory() {
  localCache.removeLocal(KEY)
  $manualRefreshOrder()
}
