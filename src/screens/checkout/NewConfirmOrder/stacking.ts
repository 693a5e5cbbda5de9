import type { DeductionEntry, DeliveryMethod, ExchangePick, OrderParams, OverlayRules } from './types'

/** All that the platform works an order out with. */
export interface Choices {
  params: OrderParams
  discountCode: string
  /** Exchange goods for the whole order, with their prices. */
  picks: ExchangePick[]
  receivingCustomerId: string
  delivery?: DeliveryMethod
}

export type Deduction = 'coupon' | 'watchword' | 'balance' | 'returnOfMoney'
/** A coupon and a discount code may always stand beside each other. */
type Group = 'coupon' | 'balance' | 'rebate'

const groups: Record<Deduction | DeductionEntry, Group> = {
  coupon: 'coupon',
  watchword: 'coupon',
  isUseWatchword: 'coupon',
  balance: 'balance',
  BalancePay: 'balance',
  returnOfMoney: 'rebate',
}

const allowed: Record<Group, Partial<Record<Group, keyof OverlayRules>>> = {
  coupon: { rebate: 'isReturnOfMoneyWithCoupon', balance: 'isAccountAmountWithCoupon' },
  balance: { coupon: 'isAccountAmountWithCoupon', rebate: 'isReturnOfMoneyWithAccountAmount' },
  rebate: { coupon: 'isReturnOfMoneyWithCoupon', balance: 'isReturnOfMoneyWithAccountAmount' },
}

const pushedOutBy = (kind: Deduction | DeductionEntry, rules: OverlayRules) =>
  (Object.entries(allowed[groups[kind]]) as [Group, keyof OverlayRules][])
    .filter(([, flag]) => !rules[flag])
    .map(([group]) => group)

const isInForce: Record<Group, (choices: Choices) => boolean> = {
  coupon: ({ params, discountCode }) => !!(params.couponId || discountCode),
  balance: ({ params }) => !!params.balancePay?.isBalancePay,
  rebate: ({ params }) => !!params.returnOfMoneyId,
}

const questions: Record<DeductionEntry, string> = {
  coupon: '因平台规定优惠券不能与其他优惠类型叠加，确定是否使用？',
  returnOfMoney: '因平台规定返利金账户不能与其他优惠类型叠加，确定是否使用？',
  BalancePay: '因平台规定充值账户不能与其他优惠类型叠加，确定是否使用？',
  isUseWatchword: '因平台规定优惠口令不能与其他优惠类型叠加，确定是否使用？',
}

/** What to ask before a deduction is chosen that would push out another; nothing when all may stay. */
export const stackingQuestion = (entry: DeductionEntry, choices: Choices, rules: OverlayRules) =>
  pushedOutBy(entry, rules).some((group) => isInForce[group](choices)) ? questions[entry] : undefined

export const withParams = (choices: Choices, params: Partial<OrderParams>): Choices => ({
  ...choices,
  params: { ...choices.params, ...params },
})

const dropped: Record<Group, (choices: Choices) => Choices> = {
  coupon: (choices) => ({ ...withParams(choices, { couponId: '' }), discountCode: '' }),
  balance: (choices) => withParams(choices, { balancePay: { isBalancePay: false } }),
  rebate: (choices) => withParams(choices, { returnOfMoneyId: '' }),
}

const applied: Record<Deduction, (choices: Choices, value: string) => Choices> = {
  coupon: (choices, couponId) => withParams(choices, { couponId }),
  watchword: (choices, discountCode) => ({ ...choices, discountCode }),
  balance: (choices) => withParams(choices, { balancePay: { isBalancePay: true } }),
  returnOfMoney: (choices, returnOfMoneyId) => withParams(choices, { returnOfMoneyId }),
}

/** Applies a deduction; those that it doesn't go with are gone. */
export const withDeduction = (choices: Choices, deduction: Deduction, value: string, rules: OverlayRules): Choices =>
  pushedOutBy(deduction, rules).reduce((rest, group) => dropped[group](rest), applied[deduction](choices, value))

/**
 * The deductions as the request that applies one of them names them, empty ones included: the platform is to drop
 * those.
 */
export function deductionFields(
  { params: { couponId, balancePay, returnOfMoneyId }, discountCode: watchword }: Choices,
  deduction: Deduction,
) {
  const others = { balancePay, returnOfMoneyId }
  if (deduction === 'coupon') return { couponId, ...others }
  return deduction === 'watchword' ? { watchword, ...others } : { couponId, watchword, ...others }
}
