/*
 * Gathers what is to be paid and derives from it the payment methods on offer. Calling
 * usePayChoice starts the requests at once: the order's payment info, and three answers about
 * loans and credit that may come late. They land in refs, from which choices is computed, and the
 * lists and flags follow from choices. choose and chooseMode change the selection, which the
 * payment code reads through the returned refs.
 */
import { toast } from '@/core/feedback'
import type { InstallmentPayment, PayInfo } from '@/core/orders'
import { read, readAtOnce } from '@/core/request'
import { _goHome } from '@/shell/navigation'
import { useScreen, whileLoading } from '@/shell/screen'
import { computed, ref, shallowRef } from 'vue'
import { payTypes, type PayPurpose } from '../payTypes'
import {
  creditFor,
  isPaidAlready,
  morePayMethodsFor,
  offersXsLoan,
  payButtonText,
  payMethods,
  payMethodsFor,
  takesTransferOnly,
  type PayChoices,
  type PayKey,
  type PayMode,
  type XsCreditInfo,
} from './payMethods'
import type { InstallmentRow } from './useOutcome'

/** How long the banks may hold up the ways to pay that are known already. */
const PATIENCE = 1500

/** What is to be paid, and the ways that this store may choose from. */
export function usePayChoice(orderId: string, type: PayPurpose) {
  const { isTop } = useScreen()
  const payType = payTypes[type]
  const payInfo = ref<PayInfo>()
  const checkedPayMethod = ref<PayKey | ''>('')
  const fullOrInstallments = ref<PayMode>('full')
  const installments = ref<InstallmentRow[]>([])
  const loan = shallowRef({ displayLoanPay: false, creditRate: 0 })
  const credit = shallowRef<ReturnType<typeof creditFor>>({ showApply: false, applied: false })
  // Loaded once and not worked out from the clock, so it holds the platform's word as of the time
  // the screen was opened.
  const isDarkness = ref(false)
  /** Nothing moves any more under a finger. */
  const isReady = ref(false)

  const choices = computed((): PayChoices => ({
    payInfo: payInfo.value,
    payType,
    mode: fullOrInstallments.value,
    displayLoanPay: loan.value.displayLoanPay,
    credit: credit.value,
  }))
  const displayPayMethods = computed(() => payMethodsFor(choices.value))
  const displayMorePayMethods = computed(() => morePayMethodsFor(choices.value))
  const showXsOffer = computed(() => offersXsLoan(choices.value))
  const transferOnly = computed(() => takesTransferOnly(choices.value))
  const isInstallment = computed(() => !!payInfo.value?.customerPayMode?.isInstallment)
  // Once a part has been paid, the full amount can no longer be asked for in one go.
  const fullPayModeDisabled = computed(
    () => !!payInfo.value?.payRecords?.length || installments.value.some(({ isComplete }) => isComplete),
  )
  const payBtnText = computed(() => payButtonText(checkedPayMethod.value))

  async function loadPayInfo() {
    const answer = await readAtOnce<PayInfo>('/query/pay/order/info', { orderId, payType })
    if (!answer.success) {
      // An order that is paid already keeps the user here, and so does another page lying on top;
      // payInfo stays undefined in both cases.
      if (!isPaidAlready(answer) && isTop()) void _goHome(4)
      return
    }
    payInfo.value = answer.data
    // A payment that was begun in parts goes on in parts. The rows are awaited, so isReady waits
    // for them too.
    if (isInstallment.value && answer.data.payRecords?.length) {
      fullOrInstallments.value = 'installments'
      await loadInstallments()
    } else if (transferOnly.value) checkedPayMethod.value = 'bankCard'
  }

  async function loadInstallments() {
    const answer = await whileLoading(
      read<InstallmentPayment[]>('/usecase/pay/order/order-ledger', {
        orderId,
        ...(type === 'recharge' && { payType }),
      }),
      true,
    )
    // Each load makes new rows, with no questions counted yet. Missing data gives an empty list.
    if (answer.success)
      installments.value = (answer.data ?? []).map((row) => ({ ...row, loading: false, checkTimes: 0 }))
  }

  const banks = [
    readAtOnce<typeof loan.value>('/query/customer/loan/display-loan-pay').then((answer) => {
      if (answer.success && answer.data) loan.value = answer.data
    }),
    readAtOnce<XsCreditInfo>('/query/person/customerxsd/credit-info').then((answer) => {
      // creditFor gets failed answers as well, unlike the two requests beside it, which then keep
      // their defaults.
      credit.value = creditFor(answer, payType)
    }),
    readAtOnce<{ isDarkness: boolean }>('/query/person/customerxsd/xsd-config').then((answer) => {
      if (answer.success) isDarkness.value = !!answer.data?.isDarkness
    }),
  ]
  const patience = new Promise((done) => setTimeout(done, PATIENCE))
  // The payment info is waited for however long it takes, the banks for 1500 ms at most. With the
  // info at 400 ms and a bank at 4000, isReady turns true at 1500. The race cancels nothing, so
  // the late answer still fills its ref.
  void Promise.all([loadPayInfo(), Promise.race([Promise.all(banks), patience])]).then(() => {
    isReady.value = true
  })

  function choose(key: PayKey) {
    // A refused method leaves the earlier choice as it was. Debt is checked first, so its message
    // wins when both reasons apply.
    if (key === 'xsLoan' && credit.value.record?.isOverdue)
      return toast('您当前有欠款逾期，请进入个人中心-我的授信还款后使用')
    if (key === 'xsLoan' && isDarkness.value) return toast('因银行方管理要求，每日23:00-次日02:00期间暂无法使用')
    checkedPayMethod.value = key
  }

  function chooseMode(mode: PayMode) {
    if (mode === fullOrInstallments.value || (mode === 'full' && fullPayModeDisabled.value)) return
    fullOrInstallments.value = mode
    // The lists of methods are computed from the mode too, so the user chooses afresh after a
    // change.
    checkedPayMethod.value = ''
    // Rows that are there are kept when the mode goes back and forth, along with their loading
    // state and checkTimes. An empty list is asked for again.
    if (mode === 'installments' && !installments.value.length) void loadInstallments()
  }

  // A copy, so that the shared payMethods table isn't changed by the credit text of one user.
  const methodOf = (key: PayKey) => ({ ...payMethods[key], ...(key === 'xsLoan' && { subText: credit.value.subText }) })

  return {
    orderId,
    type,
    payType,
    payInfo,
    checkedPayMethod,
    fullOrInstallments,
    installments,
    loan,
    credit,
    isReady,
    displayPayMethods,
    displayMorePayMethods,
    showXsOffer,
    transferOnly,
    isInstallment,
    fullPayModeDisabled,
    payBtnText,
    choose,
    chooseMode,
    methodOf,
  }
}
export type PayChoice = ReturnType<typeof usePayChoice>
