import { $isDorv, getAppType } from '@/core/brand'
import { forgetCartEntries } from '@/core/cartCounts'
import { CustomerTypeCode } from '@/core/enums/base'
import { $clearGoodsCategory } from '@/core/events'
import { toast } from '@/core/feedback'
import { $msgUtils } from '@/core/messages'
import { readAs, writeAs, type ResponseEnvelope } from '@/core/request'
import { $auth, type Division } from '@/core/session'
import { $store } from '@/core/store'
import { appHooks } from '@/core/appHooks'
import { _go } from './navigation'
import { begin } from './screen'
import { $APP } from './stack/pageStack'

/** A store of the account, as the platform lists it. */
export interface CustomerStore {
  id: string
  name: string
  address: string
  contact: string
  accountType: number
  customerType: number
  status?: number
  areaId?: string
  message?: string
}
/** A division as registration and the store list know it. */
export interface PlatformInfo extends Division {
  name?: string
  avatar?: string
}
export interface StoreListResult {
  authorStoreList: CustomerStore[]
  notAuthorStoreList: CustomerStore[]
  toReviewStoreList: CustomerStore[]
  platformInfo?: PlatformInfo
}

/** What an account's stores in a division lead to: one of them at once, a page, or nothing. */
export type Choice = CustomerStore | 'StoreList' | 'NoStore' | 'tourist' | undefined

/** A way into the mall. All take the same steps; here is where they differ. */
export interface EntryKind {
  phoneInQuery?: boolean
  choose?: (stores: StoreListResult) => Choice
  /** Without a former store, the division's colour and name are there before its stores are. */
  keepsDivisionFirst?: boolean
  /** An address check without an answer: ask for the address, or stop. */
  addressUnknown?: 'ask' | 'stop'
  /** The store list takes the place of the page that led to it. */
  replacedByList?: boolean
  /** The screen that the entry leads to, and what it gets. */
  path?: string
  params?: Record<string, unknown>
  /** In place of opening that screen. */
  arrive?: () => Promise<boolean>
  onList?: () => void | Promise<void>
}

const sole = ({ authorStoreList }: StoreListResult) => (authorStoreList.length === 1 ? authorStoreList[0] : undefined)
const anyDecided = ({ authorStoreList, notAuthorStoreList }: StoreListResult) =>
  !!(authorStoreList.length || notAuthorStoreList.length)
const any = (stores: StoreListResult) => anyDecided(stores) || !!stores.toReviewStoreList.length

const leadingTo =
  (offersList: typeof any, otherwise: 'NoStore' | 'tourist') =>
  (stores: StoreListResult): Choice =>
    sole(stores) ?? (offersList(stores) ? 'StoreList' : otherwise)

const signIn = {
  phoneInQuery: $isDorv,
  choose: leadingTo(any, $isDorv ? 'tourist' : 'NoStore'),
  addressUnknown: 'ask',
} satisfies EntryKind
const host = {
  choose: leadingTo(anyDecided, 'NoStore'),
  addressUnknown: 'ask',
  keepsDivisionFirst: true,
  replacedByList: true,
} satisfies EntryKind

export const entryKinds = {
  login: { ...signIn, keepsDivisionFirst: true },
  wechat: signIn,
  platform: { phoneInQuery: true, choose: leadingTo(anyDecided, 'NoStore'), addressUnknown: 'stop' },
  storeList: { addressUnknown: 'stop' },
  /** Wherever the entry came from, the address form leads home. */
  address: {},
  clipboard: { choose: leadingTo(anyDecided, 'NoStore'), addressUnknown: 'ask' },
  host,
  hostWithStore: (id: string) => ({
    ...host,
    choose: ({ authorStoreList }) => authorStoreList.find((store) => String(store.id) === String(id)) ?? 'NoStore',
  }),
  register: {
    phoneInQuery: true,
    addressUnknown: 'ask',
    keepsDivisionFirst: true,
    choose: (stores) =>
      (!stores.notAuthorStoreList.length && !stores.toReviewStoreList.length && sole(stores)) ||
      (any(stores) ? 'StoreList' : 'tourist'),
  },
} satisfies Record<string, EntryKind | ((id: string) => EntryKind)>

/** A store on the way in: its token is held here, and the session stays as it was, until the platform has switched. */
export interface StoreEntry {
  kind: EntryKind
  division: Division
  store: CustomerStore
  token: string
}
let waitingForAddress: StoreEntry | undefined

/** The entry that stopped for want of this store's receiving address; the address form carries it on. */
export const entryWithoutAddress = (storeId: string) =>
  waitingForAddress?.store.id === storeId ? waitingForAddress : undefined

/**
 * An entry belongs to the session, the page and the choice that began it: `isWanted` speaks for the latter two. Whoever
 * signs out meanwhile, or in as somebody else, has left it too.
 */
const goesOn = (token: string, isWanted: () => boolean) => token === $auth.getToken() && isWanted()

/** What an answer brings that has to hold a token. One that agrees and brings none is a fault, and the user is told. */
export function withToken<T extends { accessToken: string }>(answer: ResponseEnvelope<T>): T | undefined {
  if (answer.success && answer.data?.accessToken) return answer.data
  if (answer.success) toast('服务出问题了')
  return undefined
}

/**
 * From the account's divisions on. Each step ends the entry quietly when the platform refuses it: the request layer has
 * said why. Like the steps below it takes until the next screen stands, and tells whether one does.
 */
export async function enterMall(kind: EntryKind, isWanted = begin()): Promise<boolean> {
  const token = $auth.getToken()
  const answer = await readAs<Division[]>(token, '/query/basics/division/all', { appType: getAppType() })
  if (!answer.success || !goesOn(token, isWanted)) return false
  const divisions = answer.data ?? []
  if (!divisions[0]?.id) {
    toast('未找到授权的事业部')
    return false
  }
  $auth.setDivisionLength(divisions.length)
  return divisions.length === 1 ? enterDivision(kind, divisions[0], isWanted) : _go('Platform', {}, null, true)
}

export async function enterDivision(kind: EntryKind, division: Division, isWanted = begin()): Promise<boolean> {
  if (kind.keepsDivisionFirst && !$auth.getCustomerId()) $auth.setDivision(division)
  const token = $auth.getToken()
  const answer = await readAs<Partial<StoreListResult>>(token, '/query/person/account/account-customer-infos', {
    divisionId: division.id,
    ...(kind.phoneInQuery && { phone: $auth.getLoginPhone() }),
  })
  if (!answer.success || !goesOn(token, isWanted)) return false
  const { authorStoreList, notAuthorStoreList, toReviewStoreList } = answer.data ?? {}
  const stores: StoreListResult = {
    ...answer.data,
    authorStoreList: authorStoreList ?? [],
    notAuthorStoreList: notAuthorStoreList ?? [],
    toReviewStoreList: toReviewStoreList ?? [],
  }
  const choice = kind.choose?.(stores)
  if (choice === 'tourist') return enterAsTourist(division, isWanted)
  if (choice === 'StoreList') {
    await kind.onList?.()
    const { path, params, replacedByList } = kind
    return _go('StoreList', { division, storeData: stores, path, params }, null, replacedByList)
  }
  if (choice === 'NoStore') return _go('NoStore')
  return !!choice && enterStore(kind, division, choice, isWanted)
}

export async function enterStore(
  kind: EntryKind,
  division: Division,
  store: CustomerStore,
  isWanted = begin(),
): Promise<boolean> {
  const account = $auth.getToken()
  const upgrade = await readAs<{ accessToken: string }>(account, '/query/person/login/customer-upgrade-token', {
    lobId: division.id,
    institutionId: store.id,
    APP: 1,
  })
  if (!goesOn(account, isWanted)) return false
  const token = withToken(upgrade)?.accessToken
  if (!token) return false
  const entry: StoreEntry = { kind, division, store, token }
  const address = await readAs<boolean>(token, '/query/person/customer/check-recieve-address', { customerId: store.id })
  if (!goesOn(account, isWanted)) return false
  if (address.success && address.data) return switchStore(entry, isWanted)
  if (!address.success && kind.addressUnknown === 'stop') return false
  waitingForAddress = { ...entry, kind: entryKinds.address }
  return _go('FillAddress', {
    customerId: store.id,
    customerName: store.name,
    customerContact: store.contact,
    accountType: store.accountType,
    data: store,
    division,
  })
}

/** The last step: only now the store is the session's. */
export async function switchStore({ kind, division, store, token }: StoreEntry, isWanted = begin()): Promise<boolean> {
  const account = $auth.getToken()
  const answer = await writeAs(token, '/usecase/person/userswitch/switch-division-customer', {
    divisionId: division.id,
    customerId: store.id,
    APP: 1,
  })
  if (!answer.success || !goesOn(account, isWanted)) return false
  waitingForAddress = undefined
  $auth.setToken(token, true)
  $auth.setServiceData({
    门店名称: store.name,
    注册地址: store.address,
    门店类型: CustomerTypeCode[store.customerType] ?? '全部',
  })
  $auth.setCustomerType(store.customerType)
  $auth.setCustomerId(store.id)
  $auth.setCustomerName(store.name)
  $auth.setCustomerContact(store.contact)
  $auth.setAccountType(store.accountType)
  $auth.setDivision(division)
  $store._toggleTouristMode(false)
  forgetFormerStore()
  return kind.arrive ? kind.arrive() : arriveAt(kind.path || 'Home', kind.params)
}

/** Its messages, cart and activities are never shown as another's, not even until the new ones are there. */
function forgetFormerStore() {
  $auth.removeMessageCount()
  $msgUtils.unreadCount = 0
  $clearGoodsCategory()
  forgetCartEntries()
  appHooks.resetActivityInfo()
}

/** A `Home` that lies beneath is the former store's. */
function arriveAt(path: string, params: Record<string, unknown> = {}) {
  const aboveHome = path !== 'Home' && $APP.history.some(({ href }) => href === 'Home')
  if (aboveHome) void _go('Home', {}, null, true, true)
  return _go(path, params, null, !aboveHome, true)
}

/** A tourist's token, and the store that tourists see as theirs. */
export interface TouristVisit {
  accessToken: string
  customer: Pick<CustomerStore, 'id' | 'name' | 'address' | 'customerType'>
}

export async function enterAsTourist(
  division: Division,
  isWanted = begin(),
  open: (visit: TouristVisit) => Promise<boolean> = () => _go('Home', {}, null, true, true),
): Promise<boolean> {
  const token = $auth.getToken()
  const answer = await readAs<TouristVisit>(token, '/query/person/login/sightseer-token', {
    lobId: division.id,
    app: 1,
  })
  if (!goesOn(token, isWanted)) return false
  const visit = withToken(answer)
  if (!visit) return false
  $auth.setToken(visit.accessToken)
  $auth.setDivision(division)
  $store._toggleTouristMode(true)
  forgetFormerStore()
  return open(visit)
}
