/*
 * Handles the applications by which stores ask to be let into a mall. It lists the customer types
 * and business scopes to choose from, looks for other stores with the same name or licence number,
 * shows an account its own application, and files new or repeated ones. The store in the world
 * holds the basic facts and a map by store id holds what was written in the form; reading lays the
 * second over the first. Filing makes all its checks before the first change, as nothing is undone
 * afterwards.
 */
import { Refusal, serve, serveOpen, text, type Call } from '../services.ts'
import { accountOf } from '../world/accounts.ts'
import { areaById } from '../world/areas.ts'
import { remember } from '../world/memory.ts'
import type { Store } from '../world/model.ts'
import { addStore, allStores, makeStore, stateIn, storeOf } from '../world/stores.ts'

/** What a store has written into its application for a mall, by the store. */
const applications = remember(() => new Map<string, Record<string, any>>())

/**
 * The numbers are powers of two, so that a set of types fits into one number and can be tested bit
 * by bit.
 */
const types = [
  '1 诊所',
  '2 卫生室/卫生站',
  '4 卫生院',
  '8 单体药店',
  '16 连锁药店',
  '32 民营医院',
  '64 公立医院',
  '128 连锁总部',
  '256 批发公司',
]
/**
 * Kept as text, because they are compared before the value is turned into a number. These types
 * are still listed, marked as not open to registration.
 */
const closedTypes = ['128', '256']

const scopeLists: Record<string, string[]> = {
  1: [
    '6815 注射穿刺器械',
    '6820 普通诊察器械',
    '6826 物理治疗设备',
    '6840 体外诊断试剂',
    '6854 手术室急救设备',
    '6864 医用卫生材料及敷料',
    '6866 医用高分子材料及制品',
  ],
  2: ['预包装食品销售', '散装食品销售', '保健食品销售', '特殊医学用途配方食品销售', '婴幼儿配方乳粉销售'],
}
/**
 * Ids are built from the position: the second scope of list 1 is 102. Filed applications keep
 * these ids, so new scopes belong at the end; reordering would change what old ids mean.
 */
const scopes = (type: string) =>
  (scopeLists[type] ?? []).map((scopesName, index) => ({ valueId: `${type}0${index + 1}`, scopesName }))
/**
 * The result follows the order of the list, not of the ids, and unknown ids are dropped.
 */
const scopesOf = (type: string, ids: string[] = []) => scopes(type).filter(({ valueId }) => ids.includes(valueId))

/** Numbers of which no two stores have the same, by their code. */
const numbers: Record<string, [key: string, name: string]> = {
  1: ['secondApparatusNo', '第二类医疗器械经营备案凭证'],
  2: ['foodBusinessLincenseNo', '食品经营许可证'],
  3: ['medicalEstablishmentNo', '医疗机构执业许可证'],
  6: ['pharmaceuticalTradingNo', '药品经营许可证'],
  7: ['businessLicenseNo', '营业执照证号'],
}

/**
 * The form is spread last, so what was written wins over the store's own facts. A store without an
 * application shows the facts alone.
 */
const applicationOf = (store: Store): Record<string, any> => ({
  customerType: store.customerType,
  businessNature: store.businessNature,
  franchiseNature: '',
  phone: store.contactPhone,
  customerName: store.name,
  areaId: store.areaId,
  areaCode: areaById(store.areaId)?.areaCode.slice(2),
  address: store.address,
  receivingAreaId: store.areaId,
  receivingAreaName: store.areaName,
  receivingAddressName: store.address,
  businessLicenseNo: store.licences.businessLicenseNo,
  businessLicenseUrls: store.licences.businessLicenseImageUrl,
  medicalEstablishmentNo: store.licences.medicalInstitutionLicenseNo,
  medicalEstablishmentUrls: store.licences.medicalInstitutionLicenseImageUrl,
  ...applications().get(store.id),
})

/** Copies of a demo account share its stores' names and numbers; they are no rivals. */
const rivals = (key: string, value: unknown, own = '') =>
  !value
    ? []
    : allStores()
        .filter(
          (store) =>
            store.origin === store.id &&
            store.id !== own &&
            store.id !== storeOf(own)?.origin &&
            applicationOf(store)[key] === value,
        )
        .map(({ id, name }) => ({ id, name }))

function ownApplication({ query, session }: Call) {
  const store = storeOf(text(query.userId))
  // An unknown store and one of another account get the same refusal, so the answer does not tell
  // whether the store exists.
  if (!store || !accountOf(session!.phone)?.storeIds.includes(store.id)) throw new Refusal('未找到该门店的申请')
  const application = applicationOf(store)
  return {
    ...application,
    message: store.message,
    secondApparatusScopeParse: scopesOf('1', application.secondApparatusScopeList),
    foodBusinessLicenseParse: scopesOf('2', application.foodBusinessLincense),
  }
}

/**
 * Refuses at the first double, the name before the numbers, and the message is the label of the
 * field at fault. The application's userId is left out of the search, so a store filing again does
 * not clash with itself. Empty fields have no rivals.
 */
function refuseTwins(application: Record<string, any>) {
  if (rivals('customerName', application.customerName, application.userId).length) throw new Refusal('机构名称', 80008)
  for (const [key, name] of Object.values(numbers))
    if (rivals(key, application[key], application.userId).length) throw new Refusal(name, 80008)
}

serveOpen({
  'GET /query/basics/division/division-customer-types-anonymous': () =>
    types
      .map((type) => type.split(' '))
      .map(([value, name]) => ({ value: Number(value), name, isRegister: !closedTypes.includes(value) })),
})

serve({
  'GET /query/person/customer/get-business-scope-by-type': ({ query }) => scopes(text(query.credentialsType)),
  'GET /query/person/customer/get-groupattr-values-v3': ({ query }) =>
    rivals(numbers[text(query.codeType)]?.[0], text(query.value)),
  'GET /query/person/customer/create-customer-check-name-v3': ({ query }) =>
    rivals('customerName', text(query.customerName)),
  'GET /query/person/account/customer-register-info': ownApplication,

  'POST /query/person/customer/create-customer-check-v2': ({ body }) => {
    // A request without a body arrives as undefined and passes as an application with nothing
    // filled in.
    refuseTwins(body ?? {})
    return true
  },

  /** Whoever applies has the store among their own at once, under review. */
  'POST /usecase/person/customer-register/supp-customer-info': ({ body, session }) => {
    // Store id and division are taken out here so that they do not end up in the filed form; the
    // phone is put back when it is stored.
    const { userId = '', divisionId, phone, ...application } = body ?? {}
    // The phone of the session wins over the one in the form.
    const account = accountOf(session!.phone || String(phone))
    const area = areaById(String(application.receivingAreaId))
    if (!account) throw new Refusal('该手机号未注册')
    if (!application.customerName || !area) throw new Refusal('门店资料不完整')
    if (userId && !account.storeIds.includes(userId)) throw new Refusal('未找到该门店的申请')
    // Gets the whole body, as the rest no longer has the userId that keeps a store from being its
    // own rival.
    refuseTwins(body)
    const known = storeOf(userId)
    // Approval counts by division: a store approved in one may still apply to another.
    if (known && stateIn(known, divisionId) === 'authorised') throw new Refusal('该门店已通过审核')
    // A known store keeps its id. A new one gets a 5 and the last nine digits of the time in
    // milliseconds: 1700000123456 gives 5000123456.
    const id = known?.id ?? `5${String(Date.now()).slice(-9)}`
    // The store is made anew from the form, but its states in other divisions are carried over and
    // just the one applied for goes under review.
    const store = makeStore(id, {
      name: application.customerName,
      type: application.customerType,
      contact: account.name,
      area: area.areaCode.slice(2),
      street: application.address,
      divisions: { ...known?.divisions, [divisionId]: 'review' },
      nature: application.businessNature || 1,
    })
    // A new store is its own origin, which makes it count as a rival to later ones. A copy from a
    // demo account keeps the origin it had.
    addStore({ ...store, origin: known?.origin ?? id })
    applications().set(id, { ...application, phone })
    // The account already lists a known store, so adding it again would show it twice.
    if (!known) account.storeIds.push(id)
    return true
  },
})
