import { getClientType } from '@/core/brand'
import { $lang } from '@/core/lang'
import { add, round, sum } from '@/core/money'
import type { Corrected } from '../corrected'
import type { Choices } from './stacking'
import type { SettlementLine, SettlementResult } from './types'

/** Only the outermost level: a balance that is switched off still goes along. */
const withoutEmpty = (body: Record<string, unknown>) =>
  Object.fromEntries(Object.entries(body).filter(([, value]) => value))

/** `cartSum`: what the cart was settled for, without the picks. */
export const recomputeBody = (
  id: string,
  { params, discountCode, picks, receivingCustomerId, delivery }: Choices,
  cartSum: number,
  corrected?: Corrected,
): Record<string, unknown> => ({
  ...withoutEmpty({
    id,
    commodities: params.commodities,
    setMeals: params.setMeals,
    orderAmountSum: corrected?.orderAmountSum ?? add(cartSum, sum(picks.map(({ fees }) => fees))),
    logisticsDocmentId: delivery?.id,
    activities: corrected?.activities ?? params.activities,
    receivingCustomerId,
    returnOfMoneyId: params.returnOfMoneyId,
    couponId: params.couponId,
    watchword: discountCode,
    balancePay: params.balancePay,
  }),
  version: $lang.Version,
  clientType: getClientType(),
})

export interface Submission {
  order: SettlementResult
  choices: Choices
  /** The goods as they were settled, for a request that names none. */
  settledLines: SettlementLine[]
  invoiceType: number
  invoiceCustomerId: string
  guaranteedId: string
  /** When the expected rebate will come; 0: none is expected. */
  returnOfMoneyType: number
}

export const submitBody = (
  { order, choices, settledLines, invoiceType, invoiceCustomerId, guaranteedId, returnOfMoneyType }: Submission,
  corrected?: Corrected,
): Record<string, unknown> => ({
  ...withoutEmpty({
    ...choices.params,
    id: order.id,
    commodities: choices.params.commodities.length ? choices.params.commodities : settledLines,
    activities: corrected?.activities ?? order.activities,
    orderAmountSum: round(corrected?.orderAmountSum ?? order.orderAmountSum),
    logisticsDocmentId: choices.delivery?.id,
    receivingCustomerId: choices.receivingCustomerId,
    invoiceCustomerId,
    invoiceType,
    returnOfMoneyType,
  }),
  ...(guaranteedId && { guaranteedId }),
  ...(choices.discountCode && { watchword: choices.discountCode }),
})
