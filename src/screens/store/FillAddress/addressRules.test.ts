/*
 * Lays partial records over `emptyRecord` and checks which text `whatIsMissing` gives first. The
 * cases follow the order of the rules, so each one fills in whatever the earlier rules ask for.
 */
import { expect, test } from 'vitest'
import { emptyRecord, whatIsMissing } from './addressRules'

const address = { receivingMan: '程以宁', phone: '13700000031', areaName: '湖北省武汉市洪山区', address: '珞喻路312号' }
const business = { businessLicenseNo: '92420111X', businessLicenseImageUrl: ['/a.png'] }
const medical = { medicalInstitutionLicenseNo: 'PDY420111', medicalInstitutionLicenseImageUrl: ['/b.png'] }
/**
 * An empty record counts as a sub-customer, which waives the licences, so the licence cases have
 * to switch that off.
 */
const own = { ...address, isSubCustomer: false }

test.each([
  ['nothing yet', {}, '请填写收货姓名'],
  ['no phone', { receivingMan: '程以宁' }, '请填写手机号码'],
  ['no area', { ...address, areaName: '' }, '请填写收货地址'],
  ['no street', { ...address, address: '' }, '请填写详细地址'],
  ['a sub-customer needs no licences', { ...address, customerType: 1 }, undefined],
  ['a pharmacy needs a business licence', { ...own, customerType: 8 }, '请填写营业执照证号'],
  ['with a picture', { ...own, customerType: 8, businessLicenseNo: '9242' }, '请上传营业执照证件'],
  ['and no medical one', { ...own, ...business, customerType: 8 }, undefined],
  ['a clinic needs both', { ...own, ...business, customerType: 1 }, '请填写医疗机构许可证编号'],
  [
    'a non-profit clinic the medical one alone',
    { ...own, customerType: 1, businessNature: 2, medicalInstitutionLicenseNo: 'PDY' },
    '请上传医疗机构许可证',
  ],
  ['a public hospital that is complete', { ...own, ...medical, customerType: 64, businessNature: 2 }, undefined],
])('%s', (_, given, missing) => {
  // The given fields must come last to override the empty ones. `businessNature` stays 1 unless a
  // case sets it, which is why type 8 is asked for a business licence.
  expect(whatIsMissing({ ...emptyRecord(), ...given })).toBe(missing)
})
