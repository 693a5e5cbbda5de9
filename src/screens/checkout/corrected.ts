import { sum } from '@/core/money'
import type { SettlementResult } from '@/core/orders'

/** What the app asks for after a shortage of gifts or exchange goods. */
export type Corrected = Pick<SettlementResult, 'activities' | 'orderAmountSum'>

/**
 * The activities as the platform could fill them, and what the goods cost. The platform works out deductions and freight
 * anew, so none of them may be in the sum.
 */
export function correctedBy(answer: SettlementResult): Corrected {
  const { activities, balancePay, isFreeShipping } = answer
  return {
    activities,
    orderAmountSum: sum([
      answer.orderAmountSum,
      answer.couponPreferential,
      answer.customerPreferential,
      answer.watchwordPreferential,
      answer.returnOfMoneyPreferential,
      answer.balanceReturnPreferentialTotalAmount,
      balancePay?.isBalancePay ? balancePay.rechargeAmount : 0,
      -answer.serviceFreebieAmountSum,
      isFreeShipping ? 0 : -answer.payableFreight,
    ]),
  }
}
