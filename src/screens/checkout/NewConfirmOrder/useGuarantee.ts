/*
 * Applies for a guarantee with a code, cancels it by its id, and takes over the order that comes
 * back. Both requests run through one sender that takes its turn with the order's other work, and
 * the guarantee held here is what locks the deductions elsewhere.
 */
import { confirm } from '@/core/feedback'
import { writeAtOnce } from '@/core/request'
import { whileLoading } from '@/shell/screen'
import { computed, ref } from 'vue'
import { orderFrom, type Page } from './orderAnswers'
import type { SettlementResult } from './types'
import type { WorkedOrder } from './useWorkedOrder'

const APPLY = '/usecase/order/submit/guarantee'
const CANCEL = '/usecase/order/submit/cancel-guarantee'

/** A promotion manager vouches for part of the order; while one does, its deductions stay as they are. */
export function useGuarantee({ choices, inTurn, takeOver, bodyFor }: WorkedOrder, page: Page) {
  const guarantee = ref<{ id: string; amount: number }>()
  // Stays after a refusal, so that applyAgain can repeat the request without the code being
  // entered again.
  let guaranteedCode = ''

  const send = (path: string, proof: Record<string, string>) =>
    inTurn(async () => {
      // Read once, when the turn has come: the request, any corrected body and the takeover must
      // all rest on the same choices.
      const by = choices.value
      const answer = await whileLoading(writeAtOnce<SettlementResult>(path, { ...proof, ...bodyFor(by) }))
      if (!answer.success) {
        // A failed application leaves no guarantee, whereas a failed cancellation leaves the
        // existing one standing. A shortage of goods changes neither.
        if (path === APPLY) guarantee.value = undefined
      } else if (!answer.data.isCommodityUnderstock) {
        const { guaranteedId, amountGuaranteed = 0 } = answer.data
        guarantee.value = path === APPLY && guaranteedId ? { id: guaranteedId, amount: amountGuaranteed } : undefined
      }
      // Refusals pass through here too; when no order results, the previous one stays in place.
      const order = await orderFrom(answer, page, (corrected) => bodyFor(by, corrected))
      if (order) takeOver(order, by)
    })

  const applyAgain = () => send(APPLY, { guaranteeCode: guaranteedCode })
  return {
    guaranteedId: computed(() => guarantee.value?.id ?? ''),
    isGuaranteed: computed(() => !!guarantee.value),
    amountGuaranteed: computed(() => guarantee.value?.amount ?? 0),
    applyAgain,
    guaranteedConfirmHandle(code: string) {
      guaranteedCode = code
      return applyAgain()
    },
    async guaranteedCancelHandle() {
      const isSure = await confirm({
        title: '系统提示',
        message: '确认要取消担保吗？\n取消后可重新申请担保，但原担保码已作废，需要重新新担保码。',
        confirmText: '继续',
        cancelText: '取消',
        closeOnClickOverlay: true,
      })
      // Looked at after the question, since the guarantee may have gone while it was open.
      if (isSure && guarantee.value) await send(CANCEL, { guaranteedId: guarantee.value.id })
    },
  }
}
