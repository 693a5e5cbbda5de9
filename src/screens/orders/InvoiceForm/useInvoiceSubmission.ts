/*
 * Sends the title held by `titles`, in steps whose order matters: an application is confirmed
 * first, then the fields are checked, then the amount, and only then is anything written. The
 * answer leads to the mismatch state, a message or `onSuccess`. A kind must have been chosen
 * before `submit`, since `current` is undefined without one.
 */
import { confirm, toast } from '@/core/feedback'
import { writeAtOnce } from '@/core/request'
import { $auth } from '@/core/session'
import { _go } from '@/shell/navigation'
import { useAction, whileLoading } from '@/shell/screen'
import { ref } from 'vue'
import { isTooLittle } from './invoiceTitle'
import type { InvoiceFormProps, InvoiceTitles } from './useInvoiceTitles'

const APPLY = '/usecase/aftersale/orderinvoice/apply-orderinvoice'
const KEEP = '/usecase/aftersale/orderinvoice/set-coustomer-orderinvoiceinfo'
const OTHER_COMPANY = 66666
/** A first application; others ask for an invoice to be made out again. */
const FIRST = 2

/** Keeps the title, or applies for an order's invoice with it; `onSuccess` gets the kind's value. */
export function useInvoiceSubmission(
  props: Readonly<InvoiceFormProps>,
  titles: InvoiceTitles,
  onSuccess: (invoiceType: number) => void,
) {
  const { curInvoiceType, current, taxpayerFormPics, collectTaxFormPics } = titles
  const { run } = useAction()
  /** The company on the order's delivery note, when the title names another. */
  const outboundCompany = ref('')
  const isMismatchOpen = ref(false)

  // Pictures are joined with commas, as `setTitles` splits them: ['a', 'b'] becomes 'a,b'. Only
  // while an order is being placed can the title belong to another store; otherwise the own id is
  // sent.
  function body(invoiceType: number) {
    const own = $auth.getCustomerId()
    return {
      ...current.value!.form,
      orderId: props.orderId ?? '',
      makeInvoiceType: FIRST,
      taxpayerFormURL: taxpayerFormPics.value.join(),
      collectTaxFor: collectTaxFormPics.value[0],
      customerId: props.from === 'confirmOrder' ? props.invoiceCustomerId || own : own,
      isUpdate: props.from === 'invoiceInfo' || titles.checkModified(),
      invoiceType,
    }
  }

  async function send(isWanted: () => boolean) {
    const isApplication = props.from === 'orderList'
    if (isApplication && !(await confirm({ title: '', message: '是否确认开票', confirmText: '是', cancelText: '否' })))
      return
    if (!titles.validateFormData()) return
    if (curInvoiceType.value === 'dedicatedInvoice' && isTooLittle(props.info)) {
      // Each kind has its own form, so the plain title has to be submitted anew.
      curInvoiceType.value = 'plainInvoice'
      return toast('商品实付金额小于500，请申请普通发票')
    }
    const { value } = current.value!
    // The head store's title is only chosen here, so this must return before the write.
    if (props.from === 'confirmOrder' && props.isCheckedMainStoreInvoice) return onSuccess(value)

    const { success, code, msg } = await whileLoading(writeAtOnce(isApplication ? APPLY : KEEP, body(value)))
    // Tested before `success`, so that this refusal opens the mismatch instead of a toast; a
    // missing code becomes NaN and never matches.
    if (Number(code) === OTHER_COMPANY) {
      outboundCompany.value = msg ?? ''
      isMismatchOpen.value = true
    } else if (!success) {
      toast(msg)
    } else {
      toast(isApplication ? '开票申请已提交\n请耐心等待平台审核' : '提交成功', { position: 'middle' })
      // Neither branch is awaited, and `isWanted` holds back the navigation alone: `onSuccess` is
      // called in any case.
      if (!isApplication)
        void titles.load() // A changed title is under review from now on.
      else if (isWanted()) void _go('MyOrder', { Index: 0 })
      onSuccess(value)
    }
  }

  return { submit: () => run(send), outboundCompany, isMismatchOpen }
}
