/*
 * Shows an account its malls and stores, and reads and edits a store's receiving address and
 * licences. Address routes go through `ownStore`, which decides whether the session may touch the
 * store named in the request. A store's standing is kept per division, so it can be authorised in
 * one mall and under review in another; `stateIn` answers for one of them. Edits are written
 * straight to the stored record and are seen by the next request.
 */
import { Refusal, serve, text, type Call } from '../services.ts'
import { accountOf } from '../world/accounts.ts'
import { areaById, areas, fullName } from '../world/areas.ts'
import { divisionOf, divisions, mallOfApp } from '../world/divisions.ts'
import type { Store } from '../world/model.ts'
import { stateIn, storeOf } from '../world/stores.ts'

/**
 * The keys are single bits, so a customer type can be tested against a mask of several; a name is
 * found here just for a type with one bit set.
 */
const typeNames: Record<number, string> = {
  1: '诊所',
  2: '卫生室/卫生站',
  4: '卫生院',
  8: '单体药店',
  16: '连锁药店',
  32: '民营医院',
  64: '公立医院',
  128: '连锁总部',
  256: '批发公司',
}

/** A store as the lists show it. */
export const customerStore = (
  { id, name, address, areaId, areaName, contact, accountType, customerType, message }: Store,
  status = 2,
) => ({ id, name, address: areaName + address, areaId, contact, accountType, customerType, status, message })

/** The store that a request may speak about: its token's own, or with an account's token one of the account's. */
export function ownStore({ session }: Call, id: string): Store {
  const store = storeOf(id)
  // A token bound to a store counts for that store alone, even if the account has others. Without
  // a store in the session the account's list decides, and a missing account gives undefined,
  // which is refused.
  const own = session!.storeId ? session!.storeId === id : accountOf(session!.phone)?.storeIds.includes(id)
  // An unknown store and one of somebody else get the same answer.
  if (!store || !own) throw new Refusal('无权访问该门店')
  return store
}

serve({
  'GET /query/basics/division/all': ({ query, session }) => {
    if (session!.tourist) return divisions.filter(({ id }) => id === session!.divisionId)
    const account = accountOf(session!.phone)
    const brandMall = mallOfApp(text(query.appType))
    // A brand's own app shows its mall or nothing, whatever divisions the account has; salesmen
    // and sessions without an account get nothing.
    if (brandMall) return account && account.kind !== 'salesman' ? [brandMall] : []
    return divisions.filter(({ id }) => account?.divisionIds.includes(id))
  },

  'GET /query/person/account/account-customer-infos': ({ query, session }) => {
    const division = divisionOf(text(query.divisionId))
    if (!division) throw new Refusal('商城不存在')
    const stores = (accountOf(session!.phone)?.storeIds ?? []).map((id) => storeOf(id)!)
    // A store without a state in this division is compared as an empty string and so appears in
    // none of the lists.
    const inState = (...states: string[]) =>
      stores.filter((store) => states.includes(stateIn(store, division.id) ?? ''))
    // Stores under review and rejected ones share a list and differ by status, 1 and 3. The other
    // two lists use the default of 2.
    return {
      platformInfo: division,
      authorStoreList: inState('authorised').map((store) => customerStore(store)),
      notAuthorStoreList: inState('notAuthorised').map((store) => customerStore(store)),
      toReviewStoreList: inState('review', 'rejected').map((store) =>
        customerStore(store, stateIn(store, division.id) === 'review' ? 1 : 3),
      ),
    }
  },

  'GET /query/person/customer/check-recieve-address': (call) => !!ownStore(call, text(call.query.customerId)).receiving,

  'GET /query/person/customer/recieve-address': (call) => {
    const store = ownStore(call, text(call.query.customerId))
    // A store with no address yet answers with empty strings rather than missing fields.
    const { receivingMan = '', phone = '', areaId = '', areaName = '', address = '' } = store.receiving ?? {}
    return {
      customerId: store.id,
      customerName: store.name,
      customerType: store.customerType,
      customerTypeText: typeNames[store.customerType],
      businessNature: store.businessNature,
      businessNatureText: store.businessNature === 1 ? '营利性' : '非营利性',
      isSubCustomer: store.isSubCustomer,
      receivingMan,
      phone,
      areaId,
      areaName,
      areaCode: areaById(areaId)?.areaCode ?? '',
      address,
      ...store.licences,
    }
  },

  /** Takes over what is sent; the rest of the record stays. */
  'POST /usecase/person/customer/edit-receive-address': (call) => {
    const { customerId, areaId, businessNature, ...given } = call.body ?? {}
    const store = ownStore(call, String(customerId ?? ''))
    // Sent fields lie over the stored ones: sending just a new phone keeps the receiver and
    // address. A field sent empty also replaces the stored value, and is then refused below.
    const { receivingMan, phone, address } = { ...store.receiving, ...given }
    const area = areaById(String(areaId ?? store.receiving?.areaId))
    if (!receivingMan || !phone || !address) throw new Refusal('收货信息不完整')
    if (!area) throw new Refusal('收货地区不存在')
    // The record is replaced as a whole after both checks, so a refused edit changes nothing. The
    // area's name is derived from its id and not taken from the body.
    store.receiving = { receivingMan, phone, areaId: area.id, areaName: fullName(area), address }
    if (businessNature) store.businessNature = Number(businessNature)
    // Goes through the licence fields the store already has, so other keys in the body are ignored
    // and cannot add fields to the record.
    for (const key of Object.keys(store.licences))
      if (key in given) Object.assign(store.licences, { [key]: given[key] })
    return true
  },

  'POST /usecase/person/userswitch/switch-division-customer': ({ body, session }) => {
    const { divisionId, customerId } = body ?? {}
    const store = storeOf(String(customerId))
    // The body has to agree with the session, which is not changed here. `divisionId` is compared
    // as it was sent, without conversion, whereas `customerId` is made a string first.
    if (!store || session!.storeId !== store.id || session!.divisionId !== divisionId)
      throw new Refusal('当前登录与所选门店不符，请重新选择门店')
    if (stateIn(store, session!.divisionId!) !== 'authorised') throw new Refusal('该门店未获得此商城的采购授权')
    if (!store.receiving) throw new Refusal('请先填写门店的收货信息')
    return true
  },

  /** The first-business documents: in order for most stores, not handed in yet by the newest. */
  'GET /query/person/customer-business-information/auth-status': ({ session }) => {
    // A session without a store has no origin to compare and therefore counts as in order.
    const isFirstAuthStatus = storeOf(session!.storeId)?.origin !== '20081'
    return {
      isFirstAuthStatus,
      isSubmitAudit: isFirstAuthStatus,
      auditStatus: isFirstAuthStatus ? 2 : 0,
      auditRemark: '',
    }
  },

  'GET /query/basics/areas/list': ({ query }) => {
    const name = text(query.name)
    // A level that is unknown or not a number gives an empty list. A name must equal the province,
    // city or county; part of one does not match.
    return (areas[Number(query.level)] ?? []).filter(
      ({ province, city, county }) => !name || [province, city, county].includes(name),
    )
  },
})
