/*
 * Checks the rules of the registration form and the record made from it. A table of cases starts
 * from a complete form, changes a few answers and compares the first fault. Licence numbers are
 * tried on `refusedKind` alone, and `registerData` and `readApplication` run one after the other
 * to show that a refused application fills the form again.
 */
import { describe, expect, it, test } from 'vitest'
import {
  emptyBasic,
  emptyChoice,
  emptyLicences,
  readApplication,
  registerData,
  type LicenceInfo,
  type TypeChoice,
} from './application'
import { firstFault, refusedKind } from './rules'

/**
 * Complete on its own, so a case overrides only the field it is about.
 */
const basic = {
  ...emptyBasic(),
  customerName: '青羊沐禾诊所',
  address: '清溪东路18号',
  receivingAreaName: '四川省成都市青羊区',
  receivingAreaId: '46',
  street: '清溪东路18号',
}
const licence = (name: string) => ({ name, no: 'X1', imgList: ['/a.png'] })
/**
 * Every licence is there, and each question has the answer that asks for nothing further: 1 for no
 * devices, false for the other two.
 */
const all: LicenceInfo = {
  ...emptyLicences(),
  businessLincense: licence('营业执照'),
  pharmaceuticalTrading: licence('药品经营许可证'),
  medicalEstablishment: licence('医疗机构执业许可证'),
  customerSecondApparatusType: 1,
  isHasChineseMedicineDrink: false,
  isHasFood: false,
}
const none = { no: '', name: '', imgList: [] }
/**
 * For profit and self-run unless told otherwise, so `type(1, 2)` is a clinic not for profit.
 */
const type = (customerType: number, businessNature = 1, franchiseNature = 1): TypeChoice => ({
  customerType,
  businessNature,
  franchiseNature,
})

// The cells are the case's name, the choice, the changes to `basic`, the changes to `all` and the
// expected text, where undefined means no fault.
test.each<[string, TypeChoice, Partial<typeof basic>, Partial<LicenceInfo>, string | undefined]>([
  ['no type', emptyChoice(), {}, {}, '请选择门店类型'],
  ['a clinic without a nature', { ...emptyChoice(), customerType: 1 }, {}, {}, '请选择经营性质'],
  ['a chain without a nature', { ...emptyChoice(), customerType: 16, businessNature: 1 }, {}, {}, '请选择连锁性质'],
  ['a name of three characters', type(2), { customerName: '沐禾堂' }, {}, '客户名称有误，请检查'],
  ['a county without a street', type(2), { street: '' }, {}, '收货地址不能为空'],
  ['a clinic for profit shows its business licence', type(1), {}, { businessLincense: none }, '营业执照号不能为空'],
  ["one that is not doesn't", type(1, 2), {}, { businessLincense: none }, undefined],
  ['a hospital without its medical licence', type(32), {}, { medicalEstablishment: none }, '请填写医疗机构许可证证号'],
  ['a pharmacy without a drug licence', type(8), {}, { pharmaceuticalTrading: none }, '请填写药品经营许可证'],
  [
    'a drug licence of a kind that may not register',
    type(8),
    {},
    { pharmaceuticalTrading: { ...licence(''), no: '川a0028' } },
    '【药品批发类客户】暂不允许注册',
  ],
  ['devices without scopes', type(8), {}, { customerSecondApparatusType: 2 }, '请选择二类器械经营范围'],
  [
    'devices with a wrong number',
    type(8),
    {},
    { customerSecondApparatusType: 2, isSecondSizeName: '以上都没有', secondApparatusNo: '29088' },
    '二类医疗器械备案凭证号有误，请检查',
  ],
  [
    'devices in order',
    type(8),
    {},
    { customerSecondApparatusType: 2, isSecondSize: ['1'], secondApparatusNo: '辽金食药经营备29088号' },
    undefined,
  ],
  ['food without a scope', type(8), {}, { isHasFood: true, foodBusinessLincenseNo: 'JY1' }, '请填选择食品经营范围'],
  ['food not answered', type(2), {}, { isHasFood: '' }, '请选择是否经营食品'],
  ['subjects not answered', type(2), {}, { isHasChineseMedicineDrink: '' }, '请选择是否有中医类诊疗科目'],
])('%s', (_, choice, info, licences, fault) => {
  // The last argument holds the types that may not register. With 256 in it, the number 川a0028 is
  // refused as 药品批发类客户.
  expect(firstFault(choice, { ...basic, ...info }, { ...all, ...licences }, [256])).toBe(fault)
})

test('a drug licence is refused by the letter of its kind alone', () => {
  // An A is refused in either case, at the start or after a single Chinese character. 川C1 has
  // another letter, CA1 has a Latin letter in front and 四川A1 two characters, so these pass.
  expect(['A1', 'a1', '川A1', '川C1', 'CA1', '四川A1'].map((no) => !!refusedKind(no, [8, 256]))).toEqual([
    true,
    true,
    true,
    false,
    false,
    false,
  ])
  // The number refused above passes when no type is barred.
  expect(refusedKind('A1', [])).toBeUndefined()
})

describe('the record for the review', () => {
  const applicant = { divisionId: '1001', phone: '13800000004' }

  it("leaves out what the store doesn't have", () => {
    // `all` says no to food, so the food number and scope still in the form must not reach the
    // record.
    const record = registerData(
      type(2, 2),
      basic,
      { ...all, businessLincense: none, foodBusinessLincenseNo: 'JY1', foodBusinessLincense: ['3'] },
      applicant,
    )
    expect(record).toMatchObject({
      foodBusinessLincense: [],
      foodBusinessLincenseNo: '',
      medicalEstablishmentUrls: ['/a.png'],
    })
    // These keys have to be absent, not just empty. `toMatchObject` ignores extra keys, so it
    // wouldn't notice them.
    expect(record).not.toHaveProperty('businessLicenseUrls')
    expect(record).not.toHaveProperty('userId')
  })

  it('fills the form again when it was refused', () => {
    // Device type 2 without any scope has to come back as 以上都没有; the food text comes from the
    // parsed scopes added to the record below.
    const licences: LicenceInfo = {
      ...all,
      customerSecondApparatusType: 2,
      isSecondSizeName: '以上都没有',
      secondApparatusNo: '备1',
      isHasFood: true,
      foodBusinessLincense: ['3'],
      isHasFoodBusinessLincenseText: '保健食品',
    }
    // The record's own `areaId` holds 46, so 510105 returns only if it is read from `areaCode`.
    const record = registerData(type(8), { ...basic, areaId: '510105' }, licences, { ...applicant, userId: '20025' })
    expect(readApplication({ ...record, foodBusinessLicenseParse: [{ scopesName: '保健食品' }] })).toEqual({
      choice: type(8),
      basic: { ...basic, areaId: '510105' },
      licences,
    })
  })
})
