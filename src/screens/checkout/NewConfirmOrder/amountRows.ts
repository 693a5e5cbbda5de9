/*
 * Turns a settled order into the labelled rows of its price breakdown. The tables pair a label
 * with a numeric field of the order, and their sequence is the sequence on screen. `amountRows`
 * puts the goods sums first, then the subtotal, the deductions and last the freight, leaving out
 * goods sums and deductions that are zero. The dividing line goes under the subtotal or, without a
 * total deduction, under the last row before the freight.
 */
import type { AmountRow } from '@/kit/AmountList/amountRow'
import { judgeIsBackCash, plainAmount, roundedAmount } from './orderView'
import type { SettlementResult } from './types'

/**
 * Keeps just the keys whose value is a number, so that a table entry naming a text or list field
 * fails to compile.
 */
type Amount = keyof { [K in keyof SettlementResult as SettlementResult[K] extends number ? K : never]: true }

const parts: [string, Amount][] = [
  ['商品金额', 'commodityAmountSum'],
  ['套餐金额', 'setMealAmountSum'],
  ['换购金额', 'exchangeAmountSum'],
  ['赠品金额', 'freebieAmountSum'],
]
const offBeforeCash: [string, Amount][] = [
  ['套餐优惠', 'setMealPreferential'],
  ['试用品优惠', 'trialProductsPreferential'],
]
const offByActivity: [string, Amount][] = [
  ['特价优惠', 'specialActivityPreferential'],
  ['效期优惠', 'effectiveActivityPreferential'],
  ['秒杀优惠', 'seckillActivityPreferential'],
  ['满减优惠', 'fullReductionActivityPreferential'],
  ['换购优惠', 'exchangePreferential'],
  ['赠品优惠', 'freebiePreferential'],
  ['未购进优惠', 'notPurchasedPreferential'],
]
const offAtLast: [string, Amount][] = [
  ['阶梯优惠', 'tieredPricingPreferentialTotalAmount'],
  ['余额优惠', 'balanceReturnPreferentialTotalAmount'],
  ['返利金抵扣', 'returnOfMoneyPreferential'],
  ['口令优惠', 'watchwordPreferential'],
]

/** How the amount payable comes about, row by row; what is nothing takes no row. */
export function amountRows(order: SettlementResult): AmountRow[] {
  const {
    wholeOrder,
    customerDiscount,
    customerPreferential,
    couponPreferential,
    totalPreferential,
    isFreeShipping,
    payableFreight,
  } = order
  // Zero and undefined both give an empty list, which spreads into no row. `more` is spread last
  // and may therefore replace `value`: for 12.345 the default shows 12.34, while the coupon row
  // passes its own rounded 12.35.
  const off = (label: string, amount?: number, more: Partial<AmountRow> = {}): AmountRow[] =>
    amount ? [{ label, value: `- ￥${plainAmount(amount)}`, isOff: true, ...more }] : []
  const offs = (rows: [string, Amount][]) => rows.flatMap(([label, key]) => off(label, order[key]))
  const rows: AmountRow[] = [
    ...parts.filter(([, key]) => order[key]).map(([label, key]) => ({ label, value: `￥${plainAmount(order[key])}` })),
    {
      label: '应付小计',
      value: `￥${plainAmount(order.subtotalPayable)}`,
      isBold: true,
      isDivided: !!totalPreferential,
    },
    ...offs(offBeforeCash),
    ...(order.isJuhuasuan && judgeIsBackCash(order) ? [{ label: '聚划算优惠', value: '活动结束后显示优惠金额' }] : []),
    ...offs(offByActivity),
    ...off('订单满减优惠', wholeOrder?.fullReductionPreferential),
    ...off('订单满换优惠', wholeOrder?.fullExchangePreferential),
    ...off('订单满赠优惠', wholeOrder?.fullFreebiePreferential),
    ...offs(offAtLast),
    ...off('优惠券', couponPreferential, { value: `- ￥${roundedAmount(couponPreferential)}` }),
    ...off('客户打折', customerPreferential, customerDiscount > 0 ? { tip: `享${customerDiscount}折` } : {}),
    ...off('优惠小计', totalPreferential, { isBold: true }),
  ]
  // The subtotal row is pushed unconditionally, so `rows` has a last element here. The freight
  // must still be absent, or the line would end up beneath it.
  if (!totalPreferential) rows.at(-1)!.isDivided = true
  return [
    ...rows,
    {
      label: '运费',
      value: `￥${isFreeShipping ? 0 : plainAmount(payableFreight)}`,
      tip: isFreeShipping ? '包邮' : undefined,
    },
  ]
}
