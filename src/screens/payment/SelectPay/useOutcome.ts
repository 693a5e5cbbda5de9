import { $qiv } from '@/core/qiv'
import { readAtOnce } from '@/core/request'
import type { InstallmentPayment } from '@/core/orders'
import { _go } from '@/shell/navigation'
import { useScreen } from '@/shell/screen'
import { onScopeDispose, type Ref } from 'vue'
import type { PayPurpose } from '../payTypes'
import type { PayKey } from './payMethods'
import { useWhenOnTop } from './useWhenOnTop'

export interface InstallmentRow extends InstallmentPayment {
  loading: boolean
  checkTimes: number
}

const RETRIES = 10
const PAUSE = 1000
const pause = () => new Promise((done) => setTimeout(done, PAUSE))

const enum Result {
  Paid = 2,
  Failed = 3,
}

interface Payment {
  orderId: string
  type: PayPurpose
  checkedPayMethod: Ref<PayKey | ''>
  installments: Ref<InstallmentRow[]>
}

/** Asks the platform what became of a payment. The first outcome opens its page and ends all asking. */
export function useOutcome({ orderId, type, checkedPayMethod, installments }: Payment) {
  const { isTop, alert } = useScreen()
  const whenOnTop = useWhenOnTop()
  /** The latest question about each number; an older one about the same falls silent. */
  const asking = new Map<string, symbol>()
  let over = false
  onScopeDispose(() => {
    over = true
  })

  /** Another page may have an indicator of its own. */
  const letGo = () => {
    if (isTop()) $qiv.clearLoading()
  }

  function end(screen: 'PaySuccess' | 'PayFail', attrs: Record<string, unknown> = {}) {
    over = true
    letGo()
    /** On a bad line the page may fail to load. Who has paid isn't left with a button that pays once more. */
    async function open() {
      if (await _go(screen, { type, orderId, ...attrs }, null, true)) return
      await alert({ message: '支付结果加载失败，请检查你的网络设置', confirmText: '重试' })
      whenOnTop(open)
    }
    whenOnTop(open)
  }
  const paid = () => end('PaySuccess', { payMethod: checkedPayMethod.value })

  async function checkFullPayResult(number: string) {
    const own = Symbol(number)
    asking.set(number, own)
    const isWanted = () => !over && asking.get(number) === own
    for (let retries = 0; retries <= RETRIES; retries++) {
      if (retries) await pause()
      if (!isWanted()) return
      if (isTop()) $qiv.openLoading(true)
      const answer = await readAtOnce<number>('/query/pay/check-success', { expenseApplicationNo: number })
      if (!isWanted()) return
      if (answer.success && answer.data === Result.Paid) return paid()
      if (answer.success && answer.data === Result.Failed) return end('PayFail')
    }
    asking.delete(number)
    // Another number may still bring an answer.
    if (asking.size) return
    if (checkedPayMethod.value === 'bankCard') letGo()
    else end('PaySuccess', { payMethod: 'noResult' })
  }

  async function checkInstallmentsPayResult(row: InstallmentRow) {
    const key = `installment ${row.sort}`
    const own = Symbol(key)
    asking.set(key, own)
    const isWanted = () => !over && asking.get(key) === own
    while (isWanted()) {
      const answer = await readAtOnce<InstallmentPayment | null>('/query/pay/pay-gradation-ledger-status', {
        orderId,
        sort: row.sort,
      })
      if (!isWanted()) return
      if (!answer.success || !answer.data) break
      if (answer.data.isComplete) {
        Object.assign(row, answer.data, { loading: false })
        if (installments.value.every(({ isComplete }) => isComplete)) return paid()
        break
      }
      if (row.checkTimes >= RETRIES) {
        row.loading = false
        break
      }
      row.checkTimes++
      await pause()
    }
    if (asking.get(key) === own) asking.delete(key)
  }

  return { checkFullPayResult, checkInstallmentsPayResult }
}
