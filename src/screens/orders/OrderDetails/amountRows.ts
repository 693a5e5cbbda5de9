/*
 * Turns an order's fees and its prize amounts into the labelled rows that explain what was paid.
 * `amountRows` is the entry: it puts the goods row first, then branches on `buyerType` to the
 * store's own rows or a dealer's, and closes with prepaid principal and freight. The subtotals are
 * worked out from the raw amounts, not from the finished rows, so hiding a row leaves them as they
 * are. Amounts go through `abs` and `yuan` for display, and the minus sign of a deduction is
 * written by the row itself.
 */
import { add, cut, round, sub, sum } from '@/core/money'
import type { OrderFee } from '@/core/orders'
import type { AmountRow } from '@/kit/AmountList/amountRow'
import { isOwnOrder, type ShownOrder } from '../operatingButtons'

/** What prizes are worth, and what of it the store doesn't pay. */
export interface PrizeValue {
  commodityNum: number
  preferential: number
}
/** Amounts that other services know of an order. */
export interface PrizeAmounts {
  luckyDraw: { price: number; actual: number; discount: number }
  signIn: PrizeValue
  task: PrizeValue
  exchange: PrizeValue
}

/**
 * Missing, null and non-numeric amounts count as 0, and the sign is dropped: -5 becomes 5. A fee
 * therefore reads the same whether it comes as a negative or a positive number.
 */
const abs = (value?: number) => Math.abs(Number(value) || 0)
const yuan = (value?: number) => `￥${abs(value)}`
/**
 * The lucky draw is left out because its fields differ; both subtotals add it separately.
 */
const values = ({ signIn, task, exchange }: PrizeAmounts) => [signIn, task, exchange]

/**
 * The order here is the order on the screen. A new discount needs only a pair of label and fee
 * field, and `off` hides it while its amount is zero or missing.
 */
const goodsOff: [string, keyof OrderFee][] = [
  ['特价优惠', 'specialOfferDiscount'],
  ['试用品优惠', 'trialProductDiscountAmount'],
  ['套餐优惠', 'setMealPreferential'],
  ['效期优惠', 'effectiveDiscount'],
  ['秒杀优惠', 'secondsKillDiscount'],
  ['满减优惠', 'fullReductionDiscount'],
  ['换购优惠', 'exchangeDiscount'],
  ['赠品优惠', 'giftDiscount'],
  ['订单满减优惠', 'orderFullReductionDiscount'],
  ['订单满换优惠', 'orderExchangeDiscountAmount'],
  ['订单满赠优惠', 'orderGiftDiscountAmount'],
]
/**
 * Kept apart from `goodsOff` because these amounts are rounded before they are shown.
 */
const couponsOff: [string, keyof OrderFee][] = [
  ['优惠券', 'couponDiscount'],
  ['口令优惠', 'watchwordPreferential'],
]
/**
 * These follow the prize discount, so they can't simply be joined to `goodsOff`.
 */
const moneyOff: [string, keyof OrderFee][] = [
  ['充值返还优惠', 'paidBalanceReturnAmount'],
  ['阶梯优惠', 'priceLadderAmount'],
  ['返利金抵扣', 'returnOfMoney'],
]

/**
 * The amount is shown only once the sale is both finished and calculated. Until the first flag is
 * set the row says to wait for the end, and between the two that the calculation is running.
 */
const collectiveDiscount = ({ isJuhuasuanFinish, isJuhuasuanCalc }: ShownOrder, discount?: number) =>
  !isJuhuasuanFinish
    ? '活动结束后显示优惠金额'
    : isJuhuasuanCalc
      ? `- ${yuan(discount)}`
      : '聚划算活动已结束，正在计算中'

/**
 * What the rows above it come to. The parts are summed exactly before anything is cut: 0.7 and 0.1 are 0.8. The gifts of
 * a service, which the platform counts among the goods, have a row of their own further down.
 */
export const payableSubtotal = (
  { amountCommodity, amountExchange, amountGift, setMealAmount, serviceAmount }: Partial<OrderFee>,
  prizes: PrizeAmounts,
) =>
  sum([
    abs(cut(sub(sum([amountCommodity, amountExchange, amountGift, setMealAmount], -1), serviceAmount, -1))),
    prizes.luckyDraw.price,
    ...values(prizes).map(({ commodityNum }) => commodityNum),
  ])

/**
 * `allDiscountAmount` stands for all of the fee's own discounts and isn't added up from the rows;
 * only the prizes come on top. With 5 there, 2 from the lucky draw and 1 from signing in, the
 * result is 8.
 */
const discountSubtotal = ({ allDiscountAmount }: Partial<OrderFee>, prizes: PrizeAmounts) =>
  sum([abs(allDiscountAmount), prizes.luckyDraw.discount, ...values(prizes).map(({ preferential }) => preferential)])

/** What the store has paid for the order, without the gifts of a service. */
export function paidTotal(order: ShownOrder, { luckyDraw }: PrizeAmounts) {
  // An own order counts the actual amount, any other the payable one. With 100 paid, 5 for the
  // lucky draw and 3 of service gifts, the total is 100 + 5 - 3 = 102.
  const { actualAmount, payableAmount, serviceAmount } = order.fee ?? {}
  return sub(add(abs(isOwnOrder(order) ? actualAmount : payableAmount), luckyDraw.actual), serviceAmount)
}

/**
 * The rows for `buyerType` 1: what adds to the price, the payable subtotal, then what lowers it.
 * The payable subtotal stands even when all the rows around it are empty.
 */
function ownRows(order: ShownOrder, fee: Partial<OrderFee>, prizes: PrizeAmounts): AmountRow[] {
  const { luckyDraw, signIn, task, exchange } = prizes
  // An empty array spreads to nothing, which is how a zero or missing amount loses its row.
  const priced = (label: string, amount?: number): AmountRow[] => (amount ? [{ label, value: yuan(amount) }] : [])
  // `more` is spread last, so a caller can replace the value as well as add a tip or a flag.
  // Whether there is a row depends on `amount` alone, not on the replaced value.
  const off = (label: string, amount?: number, more: Partial<AmountRow> = {}): AmountRow[] =>
    amount ? [{ label, value: `- ${yuan(amount)}`, isOff: true, ...more }] : []
  // Replaces the value that `off` would write, with the rounded amount and no space after the
  // minus.
  const rounded = (amount?: number) => ({ value: `-${yuan(round(amount))}` })
  return [
    ...priced('换购金额', fee.amountExchange),
    ...priced('赠品金额', fee.amountGift),
    ...priced('奖品金额', luckyDraw.price),
    ...priced('签到奖品金额', signIn.commodityNum),
    ...priced('常规任务奖品金额', task.commodityNum),
    ...priced('兑换商品金额', exchange.commodityNum),
    { label: '应付小计', value: `¥${payableSubtotal(fee, prizes)}`, isBold: true, isDivided: true },
    ...(order.isJuhuasuan && order.isExistJuhuasuanCutPrice
      ? [{ label: '聚划算优惠', value: collectiveDiscount(order, fee.juhuasuanDiscountAmount) }]
      : []),
    ...goodsOff.flatMap(([label, key]) => off(label, fee[key])),
    ...couponsOff.flatMap(([label, key]) => off(label, fee[key], rounded(fee[key]))),
    ...off('客户折扣', fee.otherDiscount, {
      ...rounded(fee.otherDiscount),
      tip: Number(fee.otherDiscountRate) > 0 ? `享${fee.otherDiscountRate}折` : undefined,
    }),
    ...off('奖品优惠', luckyDraw.discount, { value: `- ￥${luckyDraw.discount}` }),
    ...moneyOff.flatMap(([label, key]) => off(label, fee[key])),
    ...off('签到奖品优惠', signIn.preferential),
    ...off('常规任务奖品优惠', task.preferential),
    ...off('兑换商品优惠', exchange.preferential),
    ...off('优惠小计', discountSubtotal(fee, prizes), {
      value: `-${yuan(discountSubtotal(fee, prizes))}`,
      isBold: true,
      isDivided: !!(fee.allDiscountAmount || luckyDraw.discount),
    }),
  ]
}

/**
 * Used for every `buyerType` other than 1. Once the dealer discount applies, both rows appear even
 * at zero, unlike those made by `off`.
 */
const dealerRows = (
  { isApplyDealerDiscount }: ShownOrder,
  { dealersOfferAmount, allDiscountAmount }: Partial<OrderFee>,
): AmountRow[] =>
  isApplyDealerDiscount
    ? [
        { label: '经销商优惠', value: `- ${yuan(dealersOfferAmount)}`, isOff: true },
        { label: '优惠小计', value: `-${yuan(allDiscountAmount)}`, isOff: true, isBold: true },
      ]
    : []

/** How the amount paid came about; what is nothing takes no row. */
export function amountRows(order: ShownOrder, prizes: PrizeAmounts): AmountRow[] {
  // Without a fee the conditional fee rows drop out, and freight still reads ￥0 with its
  // free-delivery tip.
  const fee: Partial<OrderFee> = order.fee ?? {}
  // For `buyerType` 2 the goods are worked back from what is payable: 120 less 10 freight and 5
  // service gifts is 105. For the others the goods amount only loses the service gifts.
  const goods =
    order.buyerType === 2
      ? sub(sub(fee.payableAmount, fee.payableFreight), fee.serviceAmount)
      : sub(fee.amountCommodity, fee.serviceAmount)
  // `amountCommodity` decides whether the goods row is there, even where the figure shown was
  // derived from `payableAmount`.
  return [
    ...(fee.amountCommodity ? [{ label: '商品金额', value: yuan(goods) }] : []),
    ...(fee.setMealAmount ? [{ label: '套餐金额', value: yuan(fee.setMealAmount) }] : []),
    ...(order.buyerType === 1 ? ownRows(order, fee, prizes) : dealerRows(order, fee)),
    ...(fee.paidBalanceAmount
      ? [{ label: '充值本金抵扣', value: `- ${yuan(fee.paidBalanceAmount)}`, isOff: true }]
      : []),
    { label: '运费', value: yuan(fee.payableFreight), tip: fee.payableFreight ? undefined : '包邮' },
  ]
}
