import type { ActivityRecord, CartAmounts, CartLine, CartPackage, SettlementRequest } from '@/core/commerce'

export type OrderActivity = Pick<ActivityRecord, 'id' | 'activityType' | 'activityShape' | 'rule' | 'activityInfo'>
export interface LogisticsConfig {
  startingPrice: number
  freePostagePrice: number
  trialProductFree: boolean
}

/**
 * The cart as its screen and its list share it: the screen loads it, the list says what is ticked and what that costs.
 */
export interface CartData {
  /** Anew with every load: the list begins anew with it. */
  updateKey: number
  /** When what lies here was asked for. */
  askedAt: number
  divisionId?: string
  loading: boolean
  productList: CartLine[]
  setList: { setMealInfos: CartPackage[] }[]
  orderActivityList: OrderActivity[]
  /** The activity that the buyer chose for the whole order; empty: the platform takes one. */
  selectOrderActivityId: string
  logisticsConfig: LogisticsConfig | null

  isCheckedAll: boolean
  checkedNum: number
  totalAmount: number
  totalProfit: number
  totalSaved: number
  totalCount: number
  isOnlyTrailProduct: boolean
  /** The platform's last word on the selection. */
  amounts?: CartAmounts
  /** The sums belong to what is ticked now. */
  hasCalcFinish: boolean
  /** The sums couldn't be had; they are asked for again when the buyer says so. */
  hasCalcFailed: boolean
  /** No settlement is on its way. */
  canSubmit: boolean
}

export const packagesIn = (groups: CartData['setList']) => groups.flatMap(({ setMealInfos }) => setMealInfos)

let lastKey = Math.floor(Math.random() * 1000)
export const newKey = () => ++lastKey

export const emptyCart = (): CartData => ({
  updateKey: newKey(),
  askedAt: 0,
  loading: false,
  productList: [],
  setList: [],
  orderActivityList: [],
  selectOrderActivityId: '',
  logisticsConfig: null,
  isCheckedAll: false,
  checkedNum: 0,
  totalAmount: 0,
  totalProfit: 0,
  totalSaved: 0,
  totalCount: 0,
  isOnlyTrailProduct: false,
  hasCalcFinish: false,
  hasCalcFailed: false,
  canSubmit: true,
})

/** Whether the selection may be settled, and if not, why. */
export interface Validation {
  validate: boolean
  failureType: '' | 'totalAmountError' | 'noLogisticsConfig' | 'lessThanStartingPrice' | 'giftOrExchange'
  lessType?: 'startingPrice'
  /** Medicine among the gifts, which can't be given for nothing. */
  hasGift: boolean
  /** An exchange is open from which nothing has been chosen. */
  notSelectExchange: boolean
  params: SettlementRequest
}

export interface ProductCheck {
  validate: boolean
  failureType: '' | 'requestFail' | 'firstCamp' | 'invalidCommodity'
  message: string
  commodityList: { commodityName: string; specifications: string }[]
  params: SettlementRequest
}

/** What the platform found changed when a cart was to be settled. */
export type ChangedCounts = Pick<CartLine, 'activityCount' | 'buyCount'> & { commodityId: string }

/** What the cart screen asks of its list. */
export interface CartListOperations {
  toggleAllChecked(isChecked: boolean): void
  delBatch(): Promise<void>
  validate(): Promise<Validation>
  verifyProduct(params: SettlementRequest): Promise<ProductCheck>
  checkBuyCount(changed: ChangedCounts[]): void
  recalculate(): void
}
