import { toast } from '@/core/feedback'
import type { InvoiceTitle, InvoiceTitleFields } from '@/core/orders'
import { readAtOnce } from '@/core/request'
import { $auth } from '@/core/session'
import { whileLoading } from '@/shell/screen'
import { isEqual } from 'es-toolkit'
import { computed, ref, watch } from 'vue'
import {
  fits,
  invoiceKinds,
  isRequired,
  problemOf,
  titleFields,
  type InvoiceKind,
  type PaidAmounts,
  type TitleField,
} from './invoiceTitle'

export interface InvoiceFormProps {
  /**
   * Choosing the invoice of an order being placed, applying for that of a placed one, or keeping the store's titles.
   */
  from: 'confirmOrder' | 'orderList' | 'invoiceInfo'
  checkedInvoiceType?: InvoiceKind | ''
  /** Whose titles they are; empty: the store's own. */
  invoiceCustomerId?: string
  /** They are the head store's, and only used here. */
  isCheckedMainStoreInvoice?: boolean
  /** There are several units in whose name the order can be invoiced. */
  isChain?: boolean
  orderId?: string
  info?: PaidAmounts
  serviceTel?: string
}

interface Audit {
  auditStatus: number
  reason: string
}
const UNDER_REVIEW = 1
const REJECTED = 3

const emptyTitle = (): InvoiceTitleFields => ({
  companyName: '',
  taxpayerNo: '',
  address: '',
  phone: '',
  bankOfDeposit: '',
  bankAccount: '',
})
const emptyKind = (kind: (typeof invoiceKinds)[number]) => ({
  ...kind,
  auditData: undefined as Audit | undefined,
  form: emptyTitle(),
  tempFormData: undefined as InvoiceTitleFields | undefined,
})

/** The two invoice titles of a store, as loaded and as changed since. */
export function useInvoiceTitles(props: Readonly<InvoiceFormProps>) {
  const kinds = ref(invoiceKinds.map(emptyKind))
  const curInvoiceType = ref<InvoiceKind | ''>('')
  const taxpayerFormPics = ref<string[]>([])
  const collectTaxFormPics = ref<string[]>([])
  const ownNature = ref<number>()
  /** A head store's own, which its branches go by. */
  const headNature = ref<number>()
  const businessNature = computed(() => headNature.value || ownNature.value)

  const current = computed(() => kinds.value.find(({ key }) => key === curInvoiceType.value))
  const isUnderReview = computed(() => current.value?.auditData?.auditStatus === UNDER_REVIEW)
  const disableEdit = computed(() => !!props.isCheckedMainStoreInvoice || isUnderReview.value)
  const isNeeded = ({ name }: TitleField) =>
    !!curInvoiceType.value && isRequired(name, curInvoiceType.value, businessNature.value)

  /** With the special kind go its pictures. */
  const snapshot = ({ key, form }: ReturnType<typeof emptyKind>) => ({
    ...form,
    ...(key === 'dedicatedInvoice' && {
      taxpayerFormPics: [...taxpayerFormPics.value],
      collectTaxFormPics: [...collectTaxFormPics.value],
    }),
  })

  function setTitles({ isMain, businessNature: nature, ...titles }: InvoiceTitle) {
    const { taxpayerFormURL, collectTaxFor } = titles.dedicatedInvoice ?? {}
    if (taxpayerFormURL) taxpayerFormPics.value = taxpayerFormURL.split(',')
    if (collectTaxFor) collectTaxFormPics.value = [collectTaxFor]
    if (isMain && nature) headNature.value = nature
    for (const kind of kinds.value) {
      const loaded = titles[kind.key]
      for (const { name } of titleFields) kind.form[name] = loaded?.[name] || kind.form[name]
      if (kind.key === 'plainInvoice' && !loaded?.companyName) kind.form.companyName = $auth.getCustomerName()
      kind.tempFormData = snapshot(kind)
    }
  }

  let loads = 0
  /** Whether its answers are those of the latest load; others are let go. */
  async function load() {
    const number = ++loads
    const isLatest = () => number === loads
    const params = { customerId: props.invoiceCustomerId || $auth.getCustomerId() }
    await Promise.all([
      readAtOnce<Record<`${InvoiceKind}Audit`, Audit>>(
        '/query/aftersale/orderinvoice/coustomer-invoice-audit',
        params,
      ).then(({ success, data }) => {
        if (success && data && isLatest()) for (const kind of kinds.value) kind.auditData = data[`${kind.key}Audit`]
      }),
      readAtOnce<InvoiceTitle>('/query/aftersale/orderinvoice/search-coustomer-orderinvoiceinfo', params).then(
        ({ success, data, msg }) => {
          if (!isLatest()) return
          if (!success) toast(msg)
          else if (data) setTitles(data)
        },
      ),
    ])
    return isLatest()
  }

  async function init() {
    curInvoiceType.value = props.checkedInvoiceType || (props.from === 'confirmOrder' ? '' : 'plainInvoice')
    await whileLoading(load())
  }

  watch(
    () => props.invoiceCustomerId,
    () => {
      // Nothing of one store's titles may end up in another's.
      kinds.value = invoiceKinds.map(emptyKind)
      taxpayerFormPics.value = []
      collectTaxFormPics.value = []
      headNature.value = undefined
      void init()
    },
  )

  void readAtOnce<{ businessNature: number }>('/query/person/customer/base-audit-info').then(
    ({ success, data, msg }) => {
      if (success) ownNature.value = data?.businessNature
      else toast(msg)
    },
  )
  void init()

  return {
    kinds,
    curInvoiceType,
    current,
    taxpayerFormPics,
    collectTaxFormPics,
    businessNature,
    disableEdit,
    isUnderReview,
    load,
    isRejected: computed(() => current.value?.auditData?.auditStatus === REJECTED),
    /** What a kind's button says about the review of its title. */
    tagOf: ({ auditData }: { auditData?: Audit }) =>
      props.isCheckedMainStoreInvoice
        ? undefined
        : {
            [UNDER_REVIEW]: { text: '审核中', colour: '#FF7012' },
            [REJECTED]: { text: '审核驳回', colour: '#FF3939' },
          }[auditData?.auditStatus ?? 0],
    isNeeded,
    validateRules: (field: TitleField) => fits(field, current.value?.form[field.name] ?? '', isNeeded(field)),
    isAllFilled: computed(() => {
      const { key, form } = current.value ?? {}
      return (
        !!form &&
        titleFields.every((field) => form[field.name] || !isNeeded(field)) &&
        (key === 'plainInvoice' || !!taxpayerFormPics.value.length)
      )
    }),
    /** Says what is wrong, if anything. */
    validateFormData() {
      const { key, form } = current.value!
      const problem = problemOf(form, key, businessNature.value)
      toast(problem)
      return !problem
    },
    checkModified: () =>
      !current.value!.tempFormData || !isEqual(current.value!.tempFormData, snapshot(current.value!)),
  }
}
export type InvoiceTitles = ReturnType<typeof useInvoiceTitles>
