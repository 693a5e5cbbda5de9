/*
 * Holds the stores of the platform's world and tells what state a store has in a division. The
 * seeds go through `makeStore` when the remembered map is built; lookups, lists and additions then
 * share that map. `stateIn` takes the store's own entry first, and for an existing brand mall
 * without one the store's first entry: 20071 gets what it has for 1001. A store with no divisions,
 * like the tourists', gets undefined.
 */
import { areaByCode, fullName } from './areas.ts'
import { divisionOf, isBrandMall } from './divisions.ts'
import { remember } from './memory.ts'
import type { Licences, Salesman, Store, StoreState } from './model.ts'

/**
 * Picked by the parity of the store's id: 20022 gets the first, 20011 the second. The `% 2` in
 * `makeStore` has to follow the length of this list.
 */
const salesmen: Salesman[] = [
  { id: '7001', salesmanName: '周亦安', phone: '13900000001', idCard: '510100199001010011' },
  { id: '7002', salesmanName: '沈若溪', phone: '13900000002', idCard: '510100199202020022' },
]

/**
 * Spreading this copies the record but not its two lists, which stores without an address share:
 * give such a store new lists instead of pushing into these.
 */
const noLicences: Licences = {
  businessLicenseNo: '',
  businessLicenseImageUrl: [],
  medicalInstitutionLicenseNo: '',
  medicalInstitutionLicenseImageUrl: [],
}
/**
 * The numbers are derived from the id, so they differ between stores: 20011 with a medical licence
 * gets 92510100MA6C20011X and PDY20011510111D2112.
 */
const licencesOf = (id: string, medical: boolean): Licences => ({
  businessLicenseNo: `92510100MA6C${id}X`,
  businessLicenseImageUrl: ['/pictures/licence/business.svg'],
  medicalInstitutionLicenseNo: medical ? `PDY${id}5101${id.slice(-2)}D2112` : '',
  medicalInstitutionLicenseImageUrl: medical ? ['/pictures/licence/medical.svg'] : [],
})

/**
 * Customer types with a medical licence besides the business one; seeds of type 8 and 128 go
 * without.
 */
const medicalTypes = [1, 2, 4, 32, 64]

/**
 * `addressless` takes away the receiving address and the licences; area and street are needed all
 * the same, for the store's own address.
 */
interface Seed {
  name: string
  type: number
  contact: string
  area: string
  street: string
  divisions: Record<string, StoreState>
  message?: string
  nature?: number
  addressless?: true
  branch?: true
}

/** A store from what is known of it; its licences are in order unless it still lacks an address. */
export function makeStore(
  id: string,
  { name, type, contact, area, street, divisions, message = '', nature = 1, addressless, branch }: Seed,
): Store {
  const place = areaByCode(area)
  const contactPhone = `1370000${id.slice(-4)}`
  return {
    id,
    name,
    contact,
    contactPhone,
    accountType: 1,
    customerType: type,
    businessNature: nature,
    isSubCustomer: !!branch,
    areaId: place.id,
    areaName: fullName(place),
    address: street,
    divisions,
    message,
    receiving: addressless
      ? undefined
      : { receivingMan: contact, phone: contactPhone, areaId: place.id, areaName: fullName(place), address: street },
    licences: addressless ? { ...noLicences } : licencesOf(id, medicalTypes.includes(type)),
    salesman: salesmen[Number(id) % 2],
    origin: id,
  }
}

/**
 * Keys that are whole numbers are walked in ascending order, wherever they are written: 20000
 * stands last here but comes first in `allStores`.
 */
const seeds: Record<string, Seed> = {
  20011: {
    name: '成都青羊沐禾中医诊所',
    type: 1,
    contact: '林沐禾',
    area: '510105',
    street: '清溪东路18号附6号',
    divisions: { 1001: 'authorised' },
  },
  20021: {
    name: '成都武侯杏澜大药房',
    type: 8,
    contact: '许知夏',
    area: '510107',
    street: '桐梓林北路27号',
    divisions: { 1001: 'authorised', 1002: 'notAuthorised' },
  },
  20022: {
    name: '成都成华百苓综合门诊部',
    type: 1,
    contact: '许知夏',
    area: '510108',
    street: '建设中路59号2楼',
    divisions: { 1001: 'authorised', 1002: 'authorised' },
  },
  20023: {
    name: '郫都安靖和苡卫生院',
    type: 4,
    contact: '何青禾',
    area: '510117',
    street: '安靖街道正义路6号',
    nature: 2,
    divisions: { 1001: 'authorised' },
  },
  20024: {
    name: '绵阳涪城允棠口腔诊所',
    type: 1,
    contact: '许知夏',
    area: '510703',
    street: '临园路东段72号',
    divisions: { 1001: 'review' },
  },
  20025: {
    name: '成都金牛济珩大药房',
    type: 8,
    contact: '许知夏',
    area: '510106',
    street: '沙湾路188号1层',
    divisions: { 1001: 'rejected' },
    message: '营业执照照片不清晰，请重新拍摄后提交',
  },
  20031: {
    name: '武汉洪山木樨诊所',
    type: 1,
    contact: '程以宁',
    area: '420111',
    street: '珞喻路312号',
    divisions: { 1001: 'authorised' },
    addressless: true,
  },
  20051: {
    name: '长沙岳麓松间大药房',
    type: 8,
    contact: '唐松年',
    area: '430104',
    street: '麓山路88号',
    divisions: { 1001: 'review' },
  },
  20052: {
    name: '长沙开福云岫卫生室',
    type: 2,
    contact: '唐松年',
    area: '430105',
    street: '湘春路115号',
    divisions: { 1001: 'review' },
    nature: 2,
  },
  20071: {
    name: '杭州拱墅南枝连锁药房总部',
    type: 128,
    contact: '陆南枝',
    area: '330105',
    street: '湖墅南路260号',
    divisions: { 1001: 'authorised', 1003: 'authorised' },
  },
  20081: {
    name: '广州天河明济民营医院',
    type: 32,
    contact: '梁景明',
    area: '440106',
    street: '天河北路471号',
    divisions: { 1001: 'authorised' },
  },
  // Where tourists look around.
  20000: { name: '游客体验门店', type: 1, contact: '游客', area: '510104', street: '春熙路1号', divisions: {} },
}

const stores = remember(() => new Map(Object.entries(seeds).map(([id, seed]) => [id, makeStore(id, seed)])))

export const TOURIST_STORE = '20000'
export const storeOf = (id?: string) => (id === undefined ? undefined : stores().get(id))
/**
 * A new array at each call, but of the stores themselves: a change to one is seen by everybody.
 */
export const allStores = () => [...stores().values()]
/**
 * A known id replaces its store in the same place; a new one goes to the end.
 */
export const addStore = (store: Store) => void stores().set(store.id, store)

/** A brand's own mall knows a store as the first mall of the main brand does. */
export const stateIn = (store: Store, divisionId: string): StoreState | undefined =>
  store.divisions[divisionId] ??
  (isBrandMall(divisionId) && divisionOf(divisionId) ? Object.values(store.divisions)[0] : undefined)
