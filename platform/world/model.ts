/** What the platform knows: one consistent world in memory, made anew at each start and each reset. */

/** A mall. `name` and `avatar` are the names under which some answers carry its name and logo. */
export interface Division {
  id: string
  divisionName: string
  name: string
  logo: string
  avatar: string
  colorTheme: string
  mallSlogan: string
}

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

export interface Area {
  id: string
  areaCode: string
  province: string
  city: string
  county: string
}

export interface ReceivingAddress {
  receivingMan: string
  phone: string
  areaId: string
  areaName: string
  address: string
}

export interface Licences {
  businessLicenseNo: string
  businessLicenseImageUrl: string[]
  medicalInstitutionLicenseNo: string
  medicalInstitutionLicenseImageUrl: string[]
}

export interface Salesman {
  id: string
  salesmanName: string
  phone: string
  idCard: string
}

/** A customer's store. Its state and its right to buy differ by division. */
export interface Store {
  id: string
  name: string
  contact: string
  contactPhone: string
  /** 1: the account that entered it is its main one. */
  accountType: number
  /** A value of `CustomerTypeCode`: 1 clinic … 256 wholesale company. */
  customerType: number
  /** 1 for profit, 2 not. */
  businessNature: number
  /** A branch whose head store keeps the licences. */
  isSubCustomer: boolean
  areaId: string
  areaName: string
  address: string
  divisions: Record<string, StoreState>
  /** Why the review refused it. */
  message: string
  /** None yet: the store can't be entered before it has one. */
  receiving?: ReceivingAddress
  licences: Licences
  salesman: Salesman
  /**
   * The seeded store whose past (orders, cart, money) this one shares: its own id, or that of the store it was copied
   * from.
   */
  origin: string
}
