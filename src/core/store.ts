/*
 * Holds the reactive state that screens share, with the methods that change it. Most of it is made
 * inside the store, but tourist mode and the theme colour are refs of other modules, so a change
 * through either side is seen by both. The store is created as soon as this module loads, bound to
 * the exported `pinia`, which lets code outside components use `$store` directly.
 */
import { createPinia, defineStore } from 'pinia'
import { ref } from 'vue'
import { read } from './request'
import { $auth, sameStore } from './session'
import { themeColor } from './theme'
import { touristMode } from './tourist'

/** What an order has left of a goods in the cart. */
export interface GoodsCounts {
  /**
   * Optional, so a missing value has to be read as not settled.
   */
  hasSettled?: boolean
  count: number
  activityCount: number
  normalCount: number
}
/** By division, then by goods. */
export type GoodsCountsByDivision = Record<string, Record<string, GoodsCounts>>

export interface Salesman {
  id: string
  salesmanName: string
  phone: string
  idCard: string
  isLeader?: boolean
}
export interface ServiceLine {
  id: string
  customerServiceName: string
  phoneNumber: string
}
/**
 * Fields other than the two named ones are `unknown` and must be narrowed before use.
 */
export interface StoreContact {
  saleman?: Salesman
  customerService?: ServiceLine
  [key: string]: unknown
}

/**
 * `$store` lives in this instance; an app that installed another one would not share its state.
 */
export const pinia = createPinia()

/** What several screens share while the app runs. Only tourist mode outlives it. */
const useAppStore = defineStore('app', () => {
  const cartcount = ref(0)
  const productSysInfo = ref<GoodsCountsByDivision>({})
  const powercodes = ref<string[]>([])
  // Undefined until `_SETORDERTABS` is called, which tells "not loaded" from an empty list.
  const orderTabs = ref<{ Name: string; Count: number }[]>()
  // Its method flips it, so what a watcher can go by is the change, not whether it is true.
  const refreshAccountList = ref(false)
  const refreshChainStore = ref(false)
  const authIsControlGroupMan = ref(false)
  // An empty string stands for no contact, so test it before reading a field.
  const CustomerContact = ref<StoreContact | ''>('')
  const businessNature = ref<string | number>('')
  const selectOrderActivityId = ref<Record<string, string>>({})

  return {
    cartcount,
    productSysInfo,
    powercodes,
    orderTabs,
    refreshAccountList,
    refreshChainStore,
    authIsControlGroupMan,
    CustomerContact,
    businessNature,
    selectOrderActivityId,
    istouristmode: touristMode,
    themeColor,

    // Despite its name it sets the mode to what `on` says. The session keeps "1" or "0" as text,
    // and "0" is truthy when read back.
    _toggleTouristMode(on: unknown) {
      touristMode.value = !!on
      $auth.setIstouristmode(on ? 1 : 0)
    },
    _SETORDERTABS: (tabs: { Name: string; Count: number }[]) => {
      orderTabs.value = tabs
    },
    _toggleRefreshAccountList: () => {
      refreshAccountList.value = !refreshAccountList.value
    },
    _toggleRefreshChainStore: () => {
      refreshChainStore.value = !refreshChainStore.value
    },
    _setControlGroupMan: (flag: boolean) => {
      authIsControlGroupMan.value = flag
    },
    _setCustomerContact: (contact?: StoreContact) => {
      CustomerContact.value = contact ?? ''
    },
    _setBusinessNature: (nature: string | number) => {
      businessNature.value = nature
    },
    // Replaces the choice of this division and leaves those of the others.
    _setSelectOrderActivityId({ activityId, divisionId }: { activityId: string; divisionId: string }) {
      selectOrderActivityId.value[divisionId] = activityId
    },
    // One code or a list: 'a' becomes ['a'], and nothing or '' becomes [].
    setPowerCodes: (codes?: string | string[]) => {
      powercodes.value = codes ? [codes].flat() : []
    },
    updateCartCount: (count: number) => {
      cartcount.value = count
    },

    /** Keeps only the divisions that `counts` names; without it, none. */
    setProductSysInfo(counts?: GoodsCountsByDivision) {
      // With g1 held under d1, counts for d1/g2 and d2/g3 leave g1 and g2 under d1 and g3 under
      // d2. The counts of a goods named again are replaced whole, not field by field.
      productSysInfo.value = Object.fromEntries(
        Object.entries(counts ?? {}).map(([division, goods]) => [
          division,
          { ...productSysInfo.value[division], ...goods },
        ]),
      )
    },
    async onCustomerContact(params: Record<string, unknown> = {}) {
      // Taken before the request: afterwards it would describe the store switched to, and a late
      // answer would pass for a current one. A failed, empty or late answer leaves the old contact
      // in place.
      const isHere = sameStore()
      const answer = await read<StoreContact>('/query/person/customer/customer-contact', params)
      if (answer.success && answer.data && isHere()) CustomerContact.value = answer.data
    },
  }
})

export const $store = useAppStore(pinia)
