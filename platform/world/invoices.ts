/*
 * Keeps the invoice titles of each office in memory and decides whether a submitted title may
 * replace the kept one. Reading titles, reading audits and keeping a title all go through
 * `titlesOf`, which refuses an id that isn't among the buyer's offices and makes the titles at
 * first request. It hands out the kept object itself, so `keepTitle` changes it in place and later
 * reads see the result.
 */
import type { InvoiceTitle, InvoiceTitleFields } from '../../src/core/orders.ts'
import { Refusal } from '../services.ts'
import type { Buyer } from './customers.ts'
import { remember } from './memory.ts'
import { officesOf } from './offices.ts'

interface Titles extends Pick<InvoiceTitle, 'plainInvoice' | 'dedicatedInvoice'> {
  /** 1 under review, 3 refused, 0 neither. */
  audits: Record<'plainInvoice' | 'dedicatedInvoice', { auditStatus: number; reason: string }>
}

const titles = remember(() => new Map<string, Titles>())
const nothing: InvoiceTitleFields = {
  companyName: '',
  taxpayerNo: '',
  address: '',
  phone: '',
  bankOfDeposit: '',
  bankAccount: '',
}
/**
 * These names drive trimming, comparing and the completeness check alike, so a field added to
 * `nothing` joins all three.
 */
const fields = Object.keys(nothing) as (keyof InvoiceTitleFields)[]

/** An office's titles: the store's own, or those of its head store. */
function titlesOf(customerId: string | undefined, buyer: Buyer): Titles {
  // An undefined or empty id both stand for the store itself, hence `||`.
  const office = officesOf(buyer).find((one) => one.customerId === (customerId || buyer.store.id))
  if (!office) throw new Refusal('开票单位不存在')
  const known = titles().get(office.customerId)
  if (known) return known
  const plainInvoice = {
    companyName: office.customerName,
    taxpayerNo: buyer.store.businessNature === 2 ? '' : `92510100MA6C${office.customerId.slice(0, 6)}`,
    address: office.address.areaName + office.address.address,
    phone: office.address.phone,
    bankOfDeposit: '',
    bankAccount: '',
  }
  // Only the main office starts with a bank and a form picture; for others `isComplete` rejects
  // the special invoice until the missing fields are handed in.
  const dedicatedInvoice = office.isMain
    ? {
        ...plainInvoice,
        bankOfDeposit: '工商银行成都高新支行',
        bankAccount: '4402230009100012345',
        taxpayerFormURL: '/pictures/licence/business.svg',
        collectTaxFor: '',
      }
    : { ...nothing, address: plainInvoice.address, taxpayerFormURL: '', collectTaxFor: '' }
  // Status 3 doesn't block a new attempt; in `keepTitle` only 1 does.
  const refused = buyer.store.origin === '20023'
  const made: Titles = {
    plainInvoice,
    dedicatedInvoice,
    audits: {
      plainInvoice: {
        auditStatus: refused ? 3 : 0,
        reason: refused ? '发票抬头与营业执照不一致，请修改后重新提交' : '',
      },
      dedicatedInvoice: { auditStatus: 0, reason: '' },
    },
  }
  titles().set(office.customerId, made)
  return made
}

export function invoiceTitleOf(customerId: string | undefined, buyer: Buyer): InvoiceTitle {
  const { plainInvoice, dedicatedInvoice } = titlesOf(customerId, buyer)
  // `titlesOf` has already thrown if there is no such office, so this search finds one.
  const office = officesOf(buyer).find((one) => one.customerId === (customerId || buyer.store.id))
  return { plainInvoice, dedicatedInvoice, isMain: !!office?.isMain, businessNature: buyer.store.businessNature }
}

export const auditsOf = (customerId: string | undefined, buyer: Buyer) => titlesOf(customerId, buyer).audits

const keyOf = (invoiceType: number) => (invoiceType === 2 ? 'dedicatedInvoice' : 'plainInvoice')

/** Whether an invoice of the kind can be made out: 1 plain, 2 special VAT. */
export function isComplete(title: InvoiceTitle, invoiceType: number): boolean {
  const { companyName, taxpayerNo } = title.plainInvoice
  // Stores of nature 2 need no taxpayer number, which matches the empty one that `titlesOf` gives
  // them.
  if (invoiceType === 1) return !!companyName && (title.businessNature === 2 || !!taxpayerNo)
  // `collectTaxFor` isn't required here.
  return fields.every((name) => title.dedicatedInvoice[name]) && !!title.dedicatedInvoice.taxpayerFormURL
}

export type TitleRequest = Partial<InvoiceTitle['dedicatedInvoice']> & { customerId?: string; invoiceType: number }

/** Keeps a title; a changed one is reviewed before it may change again. */
export function keepTitle(
  { customerId, invoiceType, taxpayerFormURL = '', collectTaxFor = '', ...given }: TitleRequest,
  buyer: Buyer,
) {
  const own = titlesOf(customerId, buyer)
  const key = keyOf(invoiceType)
  // A field left out of the request becomes empty instead of keeping its old value, so a request
  // has to carry the whole title.
  const texts = Object.fromEntries(
    fields.map((name) => [name, String(given[name] ?? '').trim()]),
  ) as unknown as InvoiceTitleFields
  const kept = { ...texts, taxpayerFormURL, collectTaxFor }
  // The new title is laid over the kept ones and checked before anything is written, so a refusal
  // leaves the old title and its audit as they were.
  if (!isComplete({ ...invoiceTitleOf(customerId, buyer), [key]: kept }, invoiceType))
    throw new Refusal('发票信息不完整，请完善')
  // Must be worked out before the assignments below, which overwrite the values compared here.
  // Sending the same texts again during a review passes and leaves the audit alone.
  const isChanged = fields.some((name) => own[key][name] !== kept[name])
  if (isChanged && own.audits[key].auditStatus === 1) throw new Refusal('发票信息审核中，不能修改')
  if (isChanged) own.audits[key] = { auditStatus: 1, reason: '' }
  if (key === 'dedicatedInvoice') own.dedicatedInvoice = kept
  else own.plainInvoice = texts
}
