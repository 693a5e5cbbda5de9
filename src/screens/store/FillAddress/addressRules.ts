/** A store's receiving address, with what its licences say about it. It goes back to the platform whole. */
export interface AddressRecord {
  customerType: number | ''
  customerTypeText: string
  /** 1 for-profit, 2 non-profit. */
  businessNature: number
  businessNatureText: string
  receivingMan: string
  phone: string
  areaId: string
  areaName: string
  areaCode: string
  address: string
  businessLicenseNo: string
  businessLicenseImageUrl: string[]
  medicalInstitutionLicenseNo: string
  medicalInstitutionLicenseImageUrl: string[]
  /** The licences are those of another store. */
  isSubCustomer: boolean
}

/** Until the platform's record is there, nothing is asked for that it may not need. */
export const emptyRecord = (): AddressRecord => ({
  customerType: '',
  customerTypeText: '',
  businessNature: 1,
  businessNatureText: '营利性',
  receivingMan: '',
  phone: '',
  areaId: '',
  areaName: '',
  areaCode: '',
  address: '',
  businessLicenseNo: '',
  businessLicenseImageUrl: [],
  medicalInstitutionLicenseNo: '',
  medicalInstitutionLicenseImageUrl: [],
  isSubCustomer: true,
})

export const CLINIC = 1
const medicalTypes = [CLINIC, 2, 4, 32, 64]

export const needsBusinessLicence = ({ isSubCustomer, businessNature }: AddressRecord) =>
  !isSubCustomer && Number(businessNature) === 1
export const needsMedicalLicence = ({ isSubCustomer, customerType }: AddressRecord) =>
  !isSubCustomer && medicalTypes.includes(Number(customerType))

/** What the user still has to fill in; nothing when the record is complete. */
export function whatIsMissing(record: AddressRecord): string | undefined {
  const business = needsBusinessLicence(record)
  const medical = needsMedicalLicence(record)
  const rules: [fails: boolean, text: string][] = [
    [!record.receivingMan, '请填写收货姓名'],
    [!record.phone, '请填写手机号码'],
    [!record.areaName, '请填写收货地址'],
    [!record.address, '请填写详细地址'],
    [business && !record.businessLicenseNo, '请填写营业执照证号'],
    [business && !record.businessLicenseImageUrl?.length, '请上传营业执照证件'],
    [medical && !record.medicalInstitutionLicenseNo, '请填写医疗机构许可证编号'],
    [medical && !record.medicalInstitutionLicenseImageUrl?.length, '请上传医疗机构许可证'],
  ]
  return rules.find(([fails]) => fails)?.[1]
}
