/*
 * Turns a filled-in application into at most one refusal text. The conditions stand in a table
 * whose order decides what is reported, and the first row that both fails and has a text wins. The
 * row for the drug licence number gets its text from a lookup by letter, and it drops out when the
 * lookup finds nothing.
 */
import {
  isInstitution,
  isTrader,
  needsBusinessLicence,
  NO_SCOPE,
  type BasicInfo,
  type LicenceInfo,
  type TypeChoice,
} from './application'

/** The letter that the number of a drug licence carries for each kind of business. */
const letters: Record<number, [letter: string, refusal: string]> = {
  8: ['D', '【药品单体药店类客户】暂不允许注册'],
  16: ['C', '【药品连锁药店类客户】暂不允许注册'],
  128: ['B', '【药品连锁总部类客户】暂不允许注册'],
  256: ['A', '【药品批发类客户】暂不允许注册'],
}
/**
 * True for the four keys of the table alone. The lookup below indexes the table unchecked, so a
 * closed type that doesn't pass this test would throw there.
 */
export const mayBeClosed = (type: number) => type in letters

/** Why a drug licence may not register: its number tells a kind of business that the mall doesn't take. */
export function refusedKind(no: string, closedTypes: number[]): string | undefined {
  // One Chinese character may stand before the letter, and case doesn't count: with 8 closed,
  // "粤D01" and "d01" are both refused, "粤C01" is not. An empty number matches nothing.
  const closed = closedTypes.find((type) => new RegExp(`^[\\u4e00-\\u9fa5]?${letters[type][0]}`, 'i').test(no))
  return closed === undefined ? undefined : letters[closed][1]
}

/** The first thing that keeps an application from the review. */
export function firstFault(
  choice: TypeChoice,
  basic: BasicInfo,
  licences: LicenceInfo,
  closedTypes: number[],
): string | undefined {
  const { businessLincense, pharmaceuticalTrading, medicalEstablishment, customerSecondApparatusType } = licences
  const [business, trader, institution] = [needsBusinessLicence(choice), isTrader(choice), isInstitution(choice)]
  const hasDevices = trader && customerSecondApparatusType === 2
  const hasFood = licences.isHasFood === true
  // The whole table is evaluated before a row is picked, so conditions further down also run on an
  // empty form and must not throw.
  const rules: [fails: boolean, text: string | undefined][] = [
    [!choice.customerType, '请选择门店类型'],
    [choice.customerType === 1 && !choice.businessNature, '请选择经营性质'],
    [choice.customerType === 16 && !choice.franchiseNature, '请选择连锁性质'],
    [!basic.customerName, '机构名称不能为空'],
    [basic.customerName.length < 4, '客户名称有误，请检查'],
    [!basic.address, '注册地址不能为空'],
    [!basic.receivingAreaName || !basic.street, '收货地址不能为空'],
    [business && !businessLincense.no, '营业执照号不能为空'],
    [business && !businessLincense.imgList.length, '请上传营业执照证件'],
    [trader && !pharmaceuticalTrading.no, '请填写药品经营许可证'],
    [trader, refusedKind(pharmaceuticalTrading.no, closedTypes)],
    [trader && !pharmaceuticalTrading.imgList.length, '请上传药品经营许可证件照'],
    [institution && !medicalEstablishment.no, '请填写医疗机构许可证证号'],
    [institution && !medicalEstablishment.imgList.length, '请上传医疗机构许可证件照'],
    [trader && !customerSecondApparatusType, '请选择二类医疗器械'],
    [hasDevices && !licences.isSecondSize.length && licences.isSecondSizeName !== NO_SCOPE, '请选择二类器械经营范围'],
    [hasDevices && !licences.secondApparatusNo.includes('备'), '二类医疗器械备案凭证号有误，请检查'],
    [trader && licences.isHasChineseMedicineDrink === '', '请选择是否有中药饮片经营范围'],
    [hasFood && !licences.foodBusinessLincenseNo, '请填写食品经营证号'],
    [
      hasFood && !licences.foodBusinessLincense.length && licences.isHasFoodBusinessLincenseText !== NO_SCOPE,
      '请填选择食品经营范围',
    ],
    [licences.isHasFood === '', '请选择是否经营食品'],
    [institution && licences.isHasChineseMedicineDrink === '', '请选择是否有中医类诊疗科目'],
  ]
  // A failing row without a text is passed over. A name of three characters passes the row for an
  // empty name and stops at the one for length.
  return rules.find(([fails, text]) => fails && text)?.[1]
}
