import { $isDorv, getAppType } from '@/core/brand'
import { CustomerTypeCode } from '@/core/enums/base'
import { toast } from '@/core/feedback'
import { read, readAs, writeAs } from '@/core/request'
import { $auth, type Division } from '@/core/session'
import { $store } from '@/core/store'
import { floors } from './floors'
import { _go } from './navigation'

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
export interface StoreListResult {
  authorStoreList: CustomerStore[]
  notAuthorStoreList: CustomerStore[]
  toReviewStoreList: CustomerStore[]
  platformInfo?: Division
}

/** A way into the mall. All take the same steps; here is where they differ. */
export interface Road {
  phoneInQuery?: boolean
  /** The store that is entered without asking. */
  sole?: (stores: StoreListResult) => CustomerStore | undefined
  /** Whether the store list offers what there is. */
  offersList?: (stores: StoreListResult) => boolean
  /** The division is the session's before its stores are shown. */
  keepsDivisionFirst?: boolean
  noStore?: 'NoStore' | 'tourist'
  /** An address check without an answer: ask for the address, or stop. */
  addressUnknown?: 'ask' | 'stop'
  /** The screen that the entry leads to, and what it gets. */
  path?: string
  params?: Record<string, unknown>
  /** In place of opening that screen. */
  arrive?: () => void | Promise<void>
  onList?: () => void | Promise<void>
}

export const onlyAuthorised = ({ authorStoreList }: StoreListResult) => authorStoreList.length === 1 ? authorStoreList[0] : undefined
export const anyStore = (stores: StoreListResult) => !!(stores.authorStoreList.length || stores.notAuthorStoreList.length || stores.toReviewStoreList.length)
export const anyDecidedStore = (stores: StoreListResult) => !!(stores.authorStoreList.length || stores.notAuthorStoreList.length)

export const roads = {
  login: { phoneInQuery: $isDorv, offersList: anyStore, noStore: $isDorv ? 'tourist' : 'NoStore', addressUnknown: 'ask', keepsDivisionFirst: true },
  wechat: { phoneInQuery: $isDorv, offersList: anyStore, noStore: $isDorv ? 'tourist' : 'NoStore', addressUnknown: 'ask' },
  platform: { phoneInQuery: true, offersList: anyDecidedStore, noStore: 'NoStore', addressUnknown: 'stop' },
  storeList: { addressUnknown: 'stop' },
  clipboard: { offersList: anyDecidedStore, noStore: 'NoStore', addressUnknown: 'ask' },
  host: { offersList: anyDecidedStore, noStore: 'NoStore', addressUnknown: 'ask', keepsDivisionFirst: true },
  register: {
    phoneInQuery: true, offersList: anyStore, noStore: 'tourist', addressUnknown: 'ask', keepsDivisionFirst: true,
    sole: (stores) => anyStore({ ...stores, authorStoreList: [] }) ? undefined : onlyAuthorised(stores),
  },
} satisfies Record<string, Road>

/** A store on the way in: its token is held here, and the session stays as it was, until the platform has switched. */
export interface StoreEntry { road: Road; division: Division; store: CustomerStore; token: string }
let waitingForAddress: StoreEntry | undefined

/** The entry that stopped for want of a receiving address; the address form carries it on. */
export const entryWithoutAddress = () => waitingForAddress

/** From the account's divisions on. Each step ends the entry quietly when the platform refuses it: the request layer has said why. */
export async function enterMall(road: Road): Promise<void> {
  const answer = await read<Division[]>('/query/basics/division/all', { appType: getAppType() })
  if (!answer.success) return
  const divisions = answer.data ?? []
  if (!divisions[0]?.id) return toast('未找到授权的事业部')
  $auth.setDivisionLength(divisions.length)
  if (divisions.length > 1) return _go('Platform', {}, null, true)
  await enterDivision(road, divisions[0])
}

export async function enterDivision(road: Road, division: Division): Promise<void> {
  const answer = await read<Partial<StoreListResult>>('/query/person/account/account-customer-infos', {
    divisionId: division.id, ...(road.phoneInQuery && { phone: $auth.getLoginPhone() }),
  })
  if (!answer.success) return
  const { authorStoreList, notAuthorStoreList, toReviewStoreList } = answer.data ?? {}
  const stores: StoreListResult = {
    ...answer.data, authorStoreList: authorStoreList ?? [], notAuthorStoreList: notAuthorStoreList ?? [], toReviewStoreList: toReviewStoreList ?? [],
  }
  const sole = (road.sole ?? onlyAuthorised)(stores)
  if (sole) return enterStore(road, division, sole)
  if (road.offersList?.(stores)) {
    if (road.keepsDivisionFirst && !$auth.getCustomerId()) $auth.setDivision(division)
    _go('StoreList', { division, storeData: stores, ...(road.path && { path: road.path, params: road.params }) })
    return void await road.onList?.()
  }
  if (road.noStore === 'tourist') return enterAsTourist(division)
  _go('NoStore')
}

export async function enterStore(road: Road, division: Division, store: CustomerStore): Promise<void> {
  const upgrade = await read<{ accessToken: string }>('/query/person/login/customer-upgrade-token', { lobId: division.id, institutionId: store.id, APP: 1 })
  if (!upgrade.success) return
  const entry: StoreEntry = { road, division, store, token: upgrade.data.accessToken }
  const address = await readAs<boolean>(entry.token, '/query/person/customer/check-recieve-address', { customerId: store.id })
  if (address.success && address.data) return switchStore(entry)
  if (!address.success && road.addressUnknown === 'stop') return
  waitingForAddress = entry
  _go('FillAddress', {
    customerId: store.id, customerName: store.name, customerContact: store.contact, accountType: store.accountType, data: store, division,
  })
}

/** The last step: only now the store is the session's. */
export async function switchStore({ road, division, store, token }: StoreEntry): Promise<void> {
  const answer = await writeAs(token, '/usecase/person/userswitch/switch-division-customer', { divisionId: division.id, customerId: store.id, APP: 1 })
  if (!answer.success) return
  waitingForAddress = undefined
  $auth.setToken(token, true)
  $auth.setServiceData({ 门店名称: store.name, 注册地址: store.address, 门店类型: CustomerTypeCode[store.customerType] ?? '全部' })
  $auth.setCustomerType(store.customerType)
  $auth.setCustomerId(store.id)
  $auth.setCustomerName(store.name)
  $auth.setCustomerContact(store.contact)
  $auth.setAccountType(store.accountType)
  $auth.setDivision(division)
  $store._toggleTouristMode(false)
  floors.storeEntered()
  if (road.arrive) return void await road.arrive()
  _go(road.path ?? 'Home', road.params ?? {}, null, true, true)
}

export async function enterAsTourist(division: Division): Promise<void> {
  const answer = await read<{ accessToken: string }>('/query/person/login/sightseer-token', { lobId: division.id, app: 1 })
  if (!answer.success) return
  $auth.setToken(answer.data.accessToken)
  $auth.setDivision(division)
  $store._toggleTouristMode(true)
  _go('Home')
}
