import { toast } from '@/core/feedback'
import { $qiv } from '@/core/qiv'
import { phone, type NativeBridge } from '@/shell/NativeBridge'
import { openOutside, openTab } from '@/shell/outside'
import { resumeEvent } from '@/shell/resumeEvents'
import { useScreen } from '@/shell/screen'
import { onScopeDispose } from 'vue'
import type { PayKey } from './payMethods'
import type { InstallmentRow } from './useOutcome'

const RESUME = 'selectPayResume'
/** In a browser these are paid on a page of their own. */
const onWebPages: PayKey[] = ['aliPay', 'loanPay', 'xsLoan']

interface Attempt {
  row?: InstallmentRow
  /** The platform knows the whole payment by it. */
  number: string
  /** The user still waits for it on this page. */
  isWanted(): boolean
  /** Where its page will show, in a browser. */
  tab?: Window | null
}

/** What the user is being sent away to pay, and the question that awaits them when they are back. */
export function useAttempt(check: (attempt: Attempt) => unknown) {
  const screen = useScreen()
  let attempt: Attempt = { number: '', isWanted: () => false }
  const forgetReturn = () => resumeEvent.removeResumeEvent(RESUME)
  onScopeDispose(forgetReturn)

  async function askWhetherPaid() {
    forgetReturn()
    const asked = attempt
    if (screen.isTop()) $qiv.clearLoading()
    const question = { title: '', message: '是否已完成支付？', confirmText: '已支付', cancelText: '未支付' }
    if (await screen.confirm(question)) await check(asked)
    else if (asked.row) asked.row.loading = false
  }

  function setBusy(isBusy: boolean) {
    if (attempt.row) attempt.row.loading = isBusy
    if (!attempt.isWanted()) return
    if (isBusy) $qiv.openLoading(true)
    else $qiv.clearLoading()
  }

  /** The payment has not begun: the user may choose again. */
  function giveUp(reason?: string) {
    forgetReturn()
    setBusy(false)
    if (attempt.isWanted()) toast(reason)
  }

  return {
    current: () => attempt,

    /** Within the tap, while a browser still lets a page be opened. */
    begin(key: PayKey, next: Omit<Attempt, 'tab'>) {
      attempt = next
      if (!phone() && onWebPages.includes(key)) attempt.tab = openTab()
    },
    /** A page that got no address is of no use. */
    end() {
      attempt.tab?.close()
      attempt.tab = undefined
    },
    setBusy,
    giveUp,
    awaitReturn() {
      forgetReturn()
      if (phone()) resumeEvent.addResumeEvent({ name: RESUME, cb: () => void askWhetherPaid() })
    },
    /** Opens the page of a payment. In a browser nothing tells when the user is done with it, so they are asked. */
    async openPage(
      url: string,
      onPhone: (url: string, bridge: NativeBridge) => unknown,
      tellsWhenDone = !!phone(),
    ): Promise<void> {
      if (!attempt.isWanted()) return giveUp()
      $qiv.clearLoading()
      if (!(await openOutside(url, onPhone, attempt.tab))) return giveUp()
      attempt.tab = undefined
      if (!tellsWhenDone) void askWhetherPaid()
    },
  }
}
export type PayAttempt = ReturnType<typeof useAttempt>
