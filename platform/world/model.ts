/** What the platform knows: one consistent world in memory, made anew at each start. */

export interface Division { id: string; divisionName: string; logo: string; colorTheme: string; mallSlogan: string }

export type AccountKind = 'customer' | 'salesman' | 'both'

export interface Account {
  phone: string
  userId: string
  name: string
  password: string
  /** Whether the account has chosen its password itself. */
  ownPassword: boolean
  kind: AccountKind
  divisionIds: string[]
  storeIds: string[]
}

export type StoreState = 'authorised' | 'review' | 'rejected' | 'notAuthorised'

export interface ReceivingAddress { receivingMan: string; phone: string; areaId: string; areaName: string; address: string }

/** A customer's store. Its state and its right to buy differ by division. */
export interface Store {
  id: string
  name: string
  contact: string
  contactPhone: string
  accountType: number
  /** A value of `CustomerTypeCode`: 1 clinic … 256 wholesale company. */
  customerType: number
  areaId: string
  areaName: string
  address: string
  divisions: Record<string, StoreState>
  receiving?: ReceivingAddress
}

export type Tag = 'new' | 'hot' | 'trial' | 'insured'

/** A goods as the catalogue keeps it; what a store sees of it is worked out by division, store type and activities. */
export interface Goods {
  id: string
  name: string
  specification: string
  unit: string
  manufacturer: string
  brandId: string
  categoryId: string
  barcode: string
  approvalNumber: string
  price: number
  retailPrice: number
  stock: number
  middlePackaging: number
  packageQuantity: number
  /** Least quantity of a purchase, its steps, and the most of one order (0: no limit). */
  purchaseNumber: number
  stepNumber: number
  maxNumber: number
  healthCareType: number
  /** Store types that may buy it, as the sum of `CustomerTypeCode` values. */
  businessScope: number
  needsFiling: boolean
  divisionIds: string[]
  tags: Tag[]
}
