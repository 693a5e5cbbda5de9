import { sum } from '@/core/money'
import type { SettlementResult } from '@/core/orders'

/** What an order is asked for again with, once gifts or exchange goods have turned out to be short. */
export type Corrected = Pick<SettlementResult, 'activities' | 'orderAmountSum'>

/**
 * As far as the platform could fill it, at what its goods come to: deductions and freight are worked out anew, whichever
 * of them are in force.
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
