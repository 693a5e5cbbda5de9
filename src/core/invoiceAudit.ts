/*
 * Holds one shared audit record that starts at status 0 and is replaced whole, either by a
 * caller's own record or by a successful answer.
 */
import { defineStore } from 'pinia'
import { ref } from 'vue'
import { read } from './request'
import { sameStore } from './session'
import { pinia } from './store'

export interface InvoiceAudit {
  auditStatus: number
  [key: string]: unknown
}

/** The review of the store's invoice titles, as several screens show it. */
const useInvoiceAudit = defineStore('invoice', () => {
  const auditData = ref<InvoiceAudit>({ auditStatus: 0 })
  const setAuditData = (audit: InvoiceAudit) => {
    auditData.value = { ...audit }
  }
  async function onAuditData(params: Record<string, unknown> = {}) {
    // Taken before the wait: an answer counts only if this check still holds when it arrives, and
    // a failed one leaves the record as it was.
    const isHere = sameStore()
    const answer = await read<InvoiceAudit>('/query/aftersale/orderinvoice/coustomer-invoice-audit', params)
    if (answer.success && isHere()) setAuditData(answer.data)
  }
  return { auditData, setAuditData, onAuditData }
})

export const $invoice = useInvoiceAudit(pinia)
