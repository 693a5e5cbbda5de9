/*
 * Turns a goods record into what the product page says about it: a row of tags and a table of
 * specifications. Both are built as fixed lists in display order, from which tags that don't apply
 * are dropped, while most rows stay even when empty. The insurance text is shared by the two, but
 * they treat goods without insurance differently.
 */
import { activityLabel, type ActivityRecord, type Commodity } from '@/core/commerce'
import { HEALTH_CARE_TYPE } from '@/core/enums/base'

export interface GoodsTag {
  text: string
  isStrong?: boolean
}

const NOT_INSURED = '非医保'
/**
 * Without a type, or with 0, the goods count as not insured; a type that the table doesn't name
 * gives an empty text.
 */
const insurance = ({ healthCareType }: Commodity) =>
  HEALTH_CARE_TYPE[healthCareType] || (healthCareType ? '' : NOT_INSURED)

/** What a goods is under and belongs to, the offers first. `showsLimit`: the division names purchase limits. */
export function goodsTags(
  goods: Commodity,
  activity: ActivityRecord | null | undefined,
  isGuaranteed: boolean,
  showsLimit: boolean,
): GoodsTag[] {
  // An activity limit of 0 or none falls back to that of the goods. The result serves as number
  // and as condition, so where it is false or 0 the text built from it below is never shown.
  const limit = showsLimit && (activity?.maxNumber || goods.maxNumber)
  const label =
    activity && activityLabel(activity.activityType, activity.activityInfo.activityMarketingType, '未购进品')
  const insured = insurance(goods)
  // The second entry decides by truthiness whether a tag is shown. Being not insured is left to
  // the specification table.
  const tags: [text: string, isShown: unknown, isStrong?: boolean][] = [
    ['买贵就赔', isGuaranteed, true],
    [`限购${limit}${goods.unit || '盒'}`, limit, true],
    [label ?? '', label, true],
    ['阶梯', goods.priceLadder, true],
    [insured, insured !== NOT_INSURED && insured],
    ['统筹', goods.isMedicalOverallPlanning],
    ['基药', goods.isMedicalBaseDrug],
    ['集采', goods.isMedicalGather],
    ['国家码', goods.countryCode],
    ['院线', goods.isCinemaLine],
  ]
  return tags.filter(([, isShown]) => isShown).map(([text, , isStrong]) => ({ text, isStrong }))
}

export interface SpecRow {
  label: string
  value: string
  canCopy?: boolean
  isRed?: boolean
}

/**
 * A value of 0 becomes empty as well, which is why 件装数量 is built without this function.
 */
const known = (value: unknown) => (value && value !== '/' ? String(value) : '')

export function specificationRows(goods: Commodity, showsMiddlePackage: boolean): SpecRow[] {
  const row = (label: string, value: unknown, more?: Partial<SpecRow>): SpecRow => ({
    label,
    value: known(value),
    ...more,
  })
  // Copying is offered just where a known value is left to copy.
  const code = (label: string, value: unknown) => row(label, value, { canCopy: !!known(value) })
  return [
    row('商品名称', goods.name),
    row('商品分类', goods.operationalClassifyParents?.map(({ name }) => name).join('>')),
    row('包装规格', goods.specifications),
    { label: '件装数量', value: String(goods.packageQuantity ?? '') },
    row('最小包装单位', goods.unit),
    ...(showsMiddlePackage ? [row('中包装数量', goods.middlePackaging)] : []),
    code('批准文号', goods.approvalNumber),
    code('条形编码', goods.barCodes),
    row('生产日期', goods.manufactureTime?.split(' ')[0]),
    row('效期优于', goods.expiryDate, { isRed: goods.isExpiryDateMarkRed }),
    row('医保类型', insurance(goods)),
    code('医保代码', goods.medicalInsuranceCode),
    row('经营范围', goods.businessScope?.join(',')),
    ...(goods.countryCode ? [row('国家码', goods.countryCode)] : []),
  ]
}
