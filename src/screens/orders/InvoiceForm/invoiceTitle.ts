import { invoiceFieldValidators as validators } from '@/core/invoiceFieldValidators'
import { add } from '@/core/money'
import type { InvoiceTitleFields, SettlementResult } from '@/core/orders'
import { $qiv } from '@/core/qiv'
import { strSimilarity2Number } from '@/core/texts'

export type InvoiceKind = 'plainInvoice' | 'dedicatedInvoice'
export type FieldName = keyof InvoiceTitleFields

export const invoiceKinds = [
  { key: 'plainInvoice', text: '普通发票', value: 1 },
  { key: 'dedicatedInvoice', text: '增值税专用发票', value: 2 },
] as const

export interface TitleField {
  name: FieldName
  label: string
  placeholder: string
  accepts(text: string): boolean
  /** What never gets into the field. */
  filter(text: string): string
  /** Shown when the title is sent and the field doesn't fit. */
  problem: string
}

const { replaceBlankAndSpecial, ValidateTel } = $qiv
const field = (
  name: FieldName,
  label: string,
  placeholder: string,
  accepts: TitleField['accepts'],
  problem: string,
  filter = replaceBlankAndSpecial,
): TitleField => ({ name, label, placeholder, accepts, problem, filter })

/** In the order in which they are shown and checked. */
export const titleFields: readonly TitleField[] = [
  field('companyName', '发票抬头', '请输入需要开具发票的企业名称', validators.validateName, '请输入正确的发票抬头'),
  field(
    'taxpayerNo',
    '纳税人识别号',
    '请输入营业执照上的统一信用代码',
    validators.validateTaxpayerNo,
    '请输入规范的纳税人识别号',
  ),
  field('address', '地址', '请输入门店地址', validators.validateAddress, '请输入正确的地址'),
  field('phone', '电话', '请输入联系人电话', validators.validateTel, '请输入正确的电话', ValidateTel),
  field('bankOfDeposit', '开户银行', '请输入开户银行', validators.validateBankName, '请输入正确的开户银行'),
  field('bankAccount', '银行账号', '请输入银行账号', validators.validateBankAccount, '请输入正确的银行账户'),
]

const NON_PROFIT = 2

export const isOffered = (kind: InvoiceKind, businessNature?: number) =>
  kind === 'plainInvoice' || businessNature !== NON_PROFIT

export function isRequired(name: FieldName, kind: InvoiceKind, businessNature?: number) {
  if (kind === 'dedicatedInvoice') return true
  return name === 'companyName' || (name === 'taxpayerNo' && businessNature !== NON_PROFIT)
}

export const fits = ({ accepts }: Pick<TitleField, 'accepts'>, text: string, required: boolean) =>
  text ? accepts(text) : !required

/** Why the title can't be sent, by its first field that doesn't fit. */
export function problemOf(title: InvoiceTitleFields, kind: InvoiceKind, businessNature?: number): string | undefined {
  const wrong = titleFields.find((one) => !fits(one, title[one.name], isRequired(one.name, kind, businessNature)))
  return wrong?.name === 'taxpayerNo' && !title.taxpayerNo ? '请输入纳税人识别号' : wrong?.problem
}

/** How far a title is from the store's name, in per cent of the longer one. */
export const differenceOf = (reference: string, title: string) =>
  (100 * strSimilarity2Number(reference, title)) / Math.max(reference.length, title.length, 1)

export type PaidAmounts = Pick<SettlementResult, 'orderAmountSum' | 'balancePay'>
const SPECIAL_FROM = 500

/** A special VAT invoice is made out from 500 yuan; 0 says that no amount is known. */
export function isTooLittle({ orderAmountSum = 0, balancePay }: Partial<PaidAmounts> = {}) {
  const paid = balancePay?.isBalancePay ? add(balancePay.rechargeAmount, orderAmountSum) : orderAmountSum
  return paid !== 0 && paid < SPECIAL_FROM
}
