/** An answer that hasn't been given yet is an empty text. */
export type Answer<T> = T | ''
/**
 * A licence as the form holds it. `registerData` passes on the number and the pictures but not
 * `name`, so `readApplication` has to supply the name again.
 */
export interface LicenceEntry {
  no: string
  name: string
  imgList: string[]
}

export interface TypeChoice {
  /** A `CustomerTypeCode`. */
  customerType: Answer<number>
  /** 1 self-run, 2 franchise. */
  franchiseNature: Answer<number>
  /** 1 for profit, 2 not. */
  businessNature: Answer<number>
}

/**
 * The names shift on the way to the record: `areaId` is sent as `areaCode`, while
 * `receivingAreaId` fills both `areaId` and `receivingAreaId`. Mixing them up would swap two
 * different codes.
 */
export interface BasicInfo {
  customerName: string
  address: string
  /** Six digits. */
  areaId: string
  receivingAreaId: string
  receivingAreaName: string
  /**
   * Called `receivingAddressName` in the record.
   */
  street: string
}

export interface LicenceInfo {
  businessLincense: LicenceEntry
  pharmaceuticalTrading: LicenceEntry
  medicalEstablishment: LicenceEntry
  /** Class II devices: 1 none, 2 a filing of their own, 3 merged into the business licence. */
  customerSecondApparatusType: Answer<number>
  /**
   * The chosen scopes as they are sent, under the name `secondApparatusScopeList`.
   */
  isSecondSize: string[]
  /**
   * The same choice in words. It isn't sent, so a refused application gets it back from
   * `secondApparatusScopeParse`.
   */
  isSecondSizeName: string
  secondApparatusNo: string
  /** For traders a scope of herbal pieces, for institutions a subject of Chinese medicine. */
  isHasChineseMedicineDrink: Answer<boolean>
  isHasFood: Answer<boolean>
  /**
   * Sent only while `isHasFood` is true; otherwise the record carries an empty list, whatever is
   * still in the form.
   */
  foodBusinessLincense: string[]
  isHasFoodBusinessLincenseText: string
  foodBusinessLincenseNo: string
}

/**
 * Says that no scope applies, which is an answer, whereas an empty text means that nothing has
 * been chosen.
 */
export const NO_SCOPE = '以上都没有'

export const emptyChoice = (): TypeChoice => ({ customerType: '', franchiseNature: '', businessNature: '' })
export const emptyBasic = (): BasicInfo => ({
  customerName: '',
  address: '',
  areaId: '',
  receivingAreaId: '',
  receivingAreaName: '',
  street: '',
})
const entry = (name: string): LicenceEntry => ({ no: '', name, imgList: [] })
/**
 * Builds new objects and arrays on each call, so two forms never share a picture or scope list.
 */
export const emptyLicences = (): LicenceInfo => ({
  businessLincense: entry('营业执照'),
  pharmaceuticalTrading: entry('药品经营许可证'),
  medicalEstablishment: entry('医疗机构执业许可证'),
  customerSecondApparatusType: '',
  isSecondSize: [],
  isSecondSizeName: '',
  secondApparatusNo: '',
  isHasChineseMedicineDrink: '',
  isHasFood: '',
  foodBusinessLincense: [],
  isHasFoodBusinessLincenseText: '',
  foodBusinessLincenseNo: '',
})

// --- what a store of each type has to show ---

const traders = [8, 16, 128, 256]
/**
 * An unanswered type becomes 0 through `Number('')` and is in neither list, so it is neither a
 * trader nor an institution.
 */
export const isTrader = ({ customerType }: TypeChoice) => traders.includes(Number(customerType))
export const isInstitution = ({ customerType }: TypeChoice) => [1, 2, 4, 32, 64].includes(Number(customerType))
/**
 * Traders and types 32 and 64 need it whatever their nature, type 1 only when for profit. Type 1
 * with nature 2 needs none, nor do types 2 and 4.
 */
export const needsBusinessLicence = (choice: TypeChoice) =>
  isTrader(choice) ||
  [32, 64].includes(Number(choice.customerType)) ||
  (choice.customerType === 1 && choice.businessNature === 1)

/** A clinic's nature is its own to say; the others' follows from their type. */
export const natureOf = (customerType: number): Answer<number> =>
  customerType === 1 ? '' : [2, 4].includes(customerType) ? 2 : 1

// --- the record that goes to the review ---

const withPictures = (key: string, { imgList }: LicenceEntry) => (imgList.length ? { [key]: imgList } : {})

/**
 * Flattens the form into the record for the review. Food details go along only if food was
 * answered with true, and the key of a picture list is left out when there are no pictures.
 */
export function registerData(
  choice: TypeChoice,
  basic: BasicInfo,
  licences: LicenceInfo,
  applicant: { divisionId: string; phone: string; userId?: string },
) {
  const { businessLincense, pharmaceuticalTrading, medicalEstablishment, isHasFood } = licences
  // Split off so that an absent or empty `userId` leaves no key in the record; the other applicant
  // fields go in unchanged.
  const { userId, ...from } = applicant
  return {
    ...from,
    ...choice,
    customerName: basic.customerName,
    areaId: basic.receivingAreaId,
    areaCode: basic.areaId,
    address: basic.address,
    receivingAreaId: basic.receivingAreaId,
    receivingAreaName: basic.receivingAreaName,
    receivingAddressName: basic.street,
    businessLicenseNo: businessLincense.no,
    pharmaceuticalTradingNo: pharmaceuticalTrading.no,
    medicalEstablishmentNo: medicalEstablishment.no,
    secondApparatusNo: licences.secondApparatusNo,
    secondApparatusScopeList: licences.isSecondSize,
    customerSecondApparatusType: licences.customerSecondApparatusType,
    isHasFood,
    foodBusinessLincenseNo: isHasFood === true ? licences.foodBusinessLincenseNo : '',
    foodBusinessLincense: isHasFood === true ? licences.foodBusinessLincense : [],
    isHasChineseMedicineDrink: licences.isHasChineseMedicineDrink,
    ...withPictures('businessLicenseUrls', businessLincense),
    ...withPictures('pharmaceuticalTradingUrls', pharmaceuticalTrading),
    ...withPictures('medicalEstablishmentUrls', medicalEstablishment),
    ...(userId && { userId }),
  }
}

/** A refused application as the platform gives it back. */
export type StoredApplication = Partial<ReturnType<typeof registerData>> & {
  message?: string
  /**
   * `withPictures` builds its keys from plain strings, which the compiler can't name in the return
   * type of `registerData`, so the three picture lists are declared by hand.
   */
  businessLicenseUrls?: string[]
  pharmaceuticalTradingUrls?: string[]
  medicalEstablishmentUrls?: string[]
  secondApparatusScopeParse?: { scopesName: string }[]
  foodBusinessLicenseParse?: { scopesName: string }[]
}

/**
 * Names are joined with commas. Without any, `asked` decides: device type 2 without scopes reads
 * 以上都没有, type 1 stays empty.
 */
const scopeText = (scopes: { scopesName: string }[] | undefined, asked: boolean) =>
  scopes?.length ? scopes.map(({ scopesName }) => scopesName).join(',') : asked ? NO_SCOPE : ''

/** The platform keeps some refusals to answer as null, which means no. */
const answered = (answer?: Answer<boolean> | null) => (answer === null ? false : (answer ?? ''))

/**
 * The way back from `registerData`: each renamed field has to be undone here, such as `areaCode`
 * to `areaId`, or a refused application returns with a gap. Absent fields become the form's empty
 * values, so they count as unanswered.
 */
export function readApplication(given: StoredApplication): {
  choice: TypeChoice
  basic: BasicInfo
  licences: LicenceInfo
} {
  // The name comes from the caller because the record has none; empty entries among the pictures
  // are dropped.
  const filled = (name: string, no?: string, urls?: string[]): LicenceEntry => ({
    name,
    no: no ?? '',
    imgList: (urls ?? []).filter(Boolean),
  })
  return {
    choice: {
      customerType: given.customerType ?? '',
      franchiseNature: given.franchiseNature ?? '',
      businessNature: given.businessNature ?? '',
    },
    basic: {
      customerName: given.customerName ?? '',
      address: given.address ?? '',
      areaId: given.areaCode ?? '',
      receivingAreaId: given.receivingAreaId ?? '',
      receivingAreaName: given.receivingAreaName ?? '',
      street: given.receivingAddressName ?? '',
    },
    licences: {
      businessLincense: filled('营业执照', given.businessLicenseNo, given.businessLicenseUrls),
      pharmaceuticalTrading: filled('药品经营许可证', given.pharmaceuticalTradingNo, given.pharmaceuticalTradingUrls),
      medicalEstablishment: filled('医疗机构执业许可证', given.medicalEstablishmentNo, given.medicalEstablishmentUrls),
      customerSecondApparatusType: given.customerSecondApparatusType ?? '',
      isSecondSize: given.secondApparatusScopeList ?? [],
      isSecondSizeName: scopeText(given.secondApparatusScopeParse, given.customerSecondApparatusType === 2),
      secondApparatusNo: given.secondApparatusNo ?? '',
      isHasChineseMedicineDrink: answered(given.isHasChineseMedicineDrink),
      isHasFood: answered(given.isHasFood),
      foodBusinessLincense: given.foodBusinessLincense ?? [],
      isHasFoodBusinessLincenseText: scopeText(given.foodBusinessLicenseParse, given.isHasFood === true),
      foodBusinessLincenseNo: given.foodBusinessLincenseNo ?? '',
    },
  }
}
