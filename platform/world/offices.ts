import type { Buyer } from './customers.ts'
import type { ReceivingAddress, Store } from './model.ts'

/** A store that may receive an order or have it invoiced: the buyer itself, and its head store. */
export interface Office {
  customerId: string
  customerName: string
  /** Absent for a store that belongs to no chain. */
  isMain?: boolean
  /** Known to the distributor's books, and with invoice data: only then it can be invoiced. */
  isBound: boolean
  hasInvoiceData: boolean
  address: ReceivingAddress
}

/** Branches by their seeded store: the head store's name, and whether it can be invoiced. */
const heads: Record<
  string,
  { name: string; isBound: boolean; hasInvoiceData: boolean; address: Partial<ReceivingAddress> }
> = {
  20021: {
    name: '成都杏澜大药房连锁有限公司',
    isBound: true,
    hasInvoiceData: true,
    address: { receivingMan: '许知夏', phone: '13700008888', address: '天府大道中段688号3栋12楼' },
  },
  20022: {
    name: '成都百苓医疗管理有限公司',
    isBound: false,
    hasInvoiceData: true,
    address: { receivingMan: '罗时雨', phone: '13700006666', address: '建设北路三段58号' },
  },
}

const addressOf = ({ receiving, contact, contactPhone, areaId, areaName, address }: Store): ReceivingAddress =>
  receiving ?? { receivingMan: contact, phone: contactPhone, areaId, areaName, address }

/** The store itself first. */
export function officesOf({ store }: Buyer): Office[] {
  const head = heads[store.origin]
  const own: Office = {
    customerId: store.id,
    customerName: store.name,
    ...(head && { isMain: false }),
    isBound: true,
    hasInvoiceData: true,
    address: addressOf(store),
  }
  return head
    ? [
        own,
        {
          customerId: `${store.id}0`,
          customerName: head.name,
          isMain: true,
          isBound: head.isBound,
          hasInvoiceData: head.hasInvoiceData,
          address: { ...own.address, ...head.address },
        },
      ]
    : [own]
}

/** Malls whose payments go through a ledger: no loans, and invoices only on request. */
export const isLedger = (divisionId: string) => divisionId === '1003'
