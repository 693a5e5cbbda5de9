/*
 * Keeps the units an order can be invoiced to, the one chosen, and the type of invoice. A single
 * unit is settled without asking, while several bring up the chooser, where a choice is
 * provisional until confirmed and cancelling restores the last confirmed one. The chooser can only
 * be toggled from here, so a flag tracks whether it is open and every way out of it has to reset
 * or keep that flag correctly.
 */
import { toast } from '@/core/feedback'
import { readAtOnce } from '@/core/request'
import { $auth } from '@/core/session'
import { computed, nextTick, ref } from 'vue'
import type { Page } from './orderAnswers'
import { shorten } from './orderView'
import type { InvoicingUnit } from './types'

/**
 * Both lists are indexed by the invoice type, so their order must match: 2 gives the third entry
 * of each.
 */
const typeNames = ['暂不开票', '普通发票', '增值税专用发票']
const typeCodes = ['', 'plainInvoice', 'dedicatedInvoice']
/** The chooser opens by itself once the page, or the form, has come to rest. */
const REST = 500
const NAME_LENGTH = 14

/** In whose name the order is invoiced, and how. */
export function useInvoicing(page: Page, later: (delay: number, step: () => void) => void, toggleChooser: () => void) {
  const invoiceCustomerList = ref<InvoicingUnit[]>([])
  /** Confirmed in the chooser. */
  const lastPickId = ref('')
  /** 0 none, 1 plain, 2 special VAT; undefined: not chosen yet. */
  const selected_canuse_receipt = ref<number>()
  const unit = computed(() => invoiceCustomerList.value.find(({ choose }) => choose))
  // Compares by identity, so the unit must be taken from the reactive list and not from the raw
  // answer. Without an argument it clears the choice.
  const mark = (chosen?: InvoicingUnit) =>
    invoiceCustomerList.value.forEach((one) => {
      one.choose = one === chosen
    })
  // A unit goes by its id, or by its customerId when it has none.
  const find = (wanted: string) => invoiceCustomerList.value.find(({ id, customerId }) => (id || customerId) === wanted)

  let isChooserOpen = false
  function chooseInviceType() {
    // A second toggle would close the chooser again.
    if (isChooserOpen) return
    isChooserOpen = true
    lastPickId.value = unit.value?.customerId ?? ''
    toggleChooser()
  }

  const isFormOpen = ref(false)
  const showNotification = ref(false)
  const choose = (type: number) => {
    selected_canuse_receipt.value = type
    isFormOpen.value = false
  }

  async function getCustomerList() {
    const answer = await readAtOnce<Omit<InvoicingUnit, 'choose'>[]>(
      '/query/person/customer/get-issuing-offices-customer',
    )
    // The list stays empty here, which is what lets loadMissingUnits try again later.
    if (!answer.success || !answer.data?.length) return
    invoiceCustomerList.value = answer.data.map((one) => ({ ...one, choose: false }))
    // Nothing is chosen until the buyer confirms, and the type stays undefined.
    if (answer.data.length > 1) return later(REST, chooseInviceType)
    const [only] = invoiceCustomerList.value
    only.choose = only.isLastInvoice || only.isDefault
    // A chosen unit with type 2 gives 2; one without a type, or one that is not chosen, gives 0.
    selected_canuse_receipt.value = (only.choose && only.orderInvoiceType) || 0
  }

  const rejectInvoiceInfo = ref<{ invoiceType: number }>()
  void readAtOnce<{ invoiceType: number }>('/query/aftersale/customerinvoice/status').then(({ success, data }) => {
    if (success) rejectInvoiceInfo.value = data
  })

  return {
    invoiceCustomerList,
    selected_canuse_receipt,
    isFormOpen,
    showNotification,
    getCustomerList,
    chooseInviceType,
    /** What the page began without, because it couldn't be had then. */
    loadMissingUnits: () => (invoiceCustomerList.value.length ? undefined : getCustomerList()),
    hasRejected: computed(() => !!rejectInvoiceInfo.value?.invoiceType),
    OrderInvoiceCustomerId: computed(() => unit.value?.customerId ?? ''),
    /** Another store's titles are only used, not changed. */
    isOtherStore: computed(() => !!unit.value && String(unit.value.customerId) !== $auth.getCustomerId()),
    getStoreType: computed(() => (unit.value?.isMain ? '总店' : '分店')),
    getStoreName: computed(() => (lastPickId.value ? shorten(unit.value?.customerName, NAME_LENGTH) : '')),
    invoiceType: computed(() => typeNames[selected_canuse_receipt.value ?? -1] ?? '请选择'),
    checkedInvoiceType: computed(() => typeCodes[selected_canuse_receipt.value ?? 0]),

    setInvoiceChoose(id: string) {
      const wanted = find(id)
      // Tapping the chosen unit again does not clear it.
      if (!wanted || wanted.choose) return
      const isRefused = wanted.isMain && !wanted.isSelect
      // A refused head store also clears the earlier choice, so the buyer has to pick anew before
      // confirming.
      mark(isRefused ? undefined : wanted)
      if (isRefused) toast('该门店暂无开票信息，无法选择')
    },
    /** The chooser closes itself; without a choice it is opened again before anybody sees it closed. */
    sureInvoiceChoose() {
      if (!unit.value) return void nextTick(toggleChooser)
      isChooserOpen = false
      lastPickId.value = unit.value.customerId
      // The type belongs to the unit, so it starts again at no invoice, even if the same unit is
      // confirmed.
      selected_canuse_receipt.value = 0
    },
    setDefaultInvoiceList() {
      isChooserOpen = false
      // With nothing ever confirmed there is no unit to return to, so cancelling leaves the page.
      if (lastPickId.value) mark(invoiceCustomerList.value.find(({ customerId }) => customerId === lastPickId.value))
      else page.backToCart()
    },

    showApplyInvoice() {
      showNotification.value = false
      isFormOpen.value = true
    },
    submitInvoice: choose,
    noInvoice: () => choose(0),
    changeInvoiceStore() {
      isFormOpen.value = false
      later(REST, chooseInviceType)
    },
  }
}
