/*
 * Translates placed orders into the records that order screens read. `brief` makes the short form
 * for lists, and `detail` spreads that form and adds or overrides fields for the order's own page.
 * Both draw their goods from `allLines` and their charges from the settlement stored with the
 * order, so amounts stay as they were when it was placed. Names, discounts and the carrier are
 * looked up at the time of asking. Nothing here alters an order.
 */
import { activityLabels, ACTIVITY_TYPE } from '../../src/core/commerce.ts'
import type { Order, OrderFee, OrderLine, SettlementLine } from '../../src/core/orders.ts'
import { parseDate } from '../../src/core/dates.ts'
import { add, sum } from '../../src/core/money.ts'
import { activityById, discountOf, offerIn } from './activities.ts'
import type { Buyer } from './customers.ts'
import { officesOf } from './offices.ts'
import { carrierOf, toPay, type OrderState, type PayChannel, type PlacedOrder } from './orders.ts'
import { chargeFor } from './prizes.ts'

/**
 * Each internal state has one name, a status code for the detail page, and the number of its tab.
 * Code and tab are separate numberings that agree for the first two states only.
 */
export const orderStates: Record<OrderState, { name: string; code: number; tab: number }> = {
  unpaid: { name: '待付款', code: 1, tab: 1 },
  toShip: { name: '待发货', code: 2, tab: 2 },
  shipped: { name: '待收货', code: 6, tab: 3 },
  done: { name: '已完成', code: 8, tab: 4 },
  closed: { name: '已关闭', code: 30, tab: 5 },
}
/**
 * An order without a channel has no entry here; `brief` then answers with code 0 and 待付款.
 */
export const payChannels: Record<PayChannel, { name: string; code: number }> = {
  wxPay: { name: '微信', code: 1 },
  aliPay: { name: '支付宝', code: 2 },
  bank: { name: '银行转账', code: 3 },
  balance: { name: '余额支付', code: 6 },
  loanPay: { name: '授信贷', code: 7 },
  xsLoan: { name: '锡商贷企业', code: 8 },
}
/**
 * Indexed by `invoiceType`, so the order of the names matters: 0 is 暂不开票.
 */
const invoiceKinds = ['暂不开票', '普通发票', '增值税专用发票']
/**
 * Any other number, such as the 1 that gifts outside the catalogue carry, yields an empty name.
 */
const insurance: Record<number, string> = { 2: '甲类', 4: '乙类', 8: '医保' }

/**
 * Serves all four kinds of line. The index in the id keeps two rows of the same goods apart within
 * one list; it starts again at 0 in the next list.
 */
export function orderLine(line: SettlementLine, index: number, isGift = false): OrderLine {
  const { activityInfo, activityId } = line
  // Lines keep only a short `activityInfo`, so the activity is looked up again for its discount
  // type and for the offer that covers these goods. Lines without one get 0 for both.
  const activity = activityById(activityId)
  return {
    id: `${line.id}-${index}`,
    commodityId: line.id,
    commodityName: line.name,
    logo: line.logo,
    specifications: line.specifications,
    unit: line.unit,
    manufacturer: line.manufacturer,
    expiryDate: line.expiryDate,
    buyCount: line.count,
    activityMethod: line.activityShape,
    activityType: activityInfo?.type ?? null,
    activityTypeName: activityInfo ? activityLabels[activityInfo.type] : '',
    activityMarketingType: activityInfo?.activityMarketingType ?? 0,
    activityRule: activityInfo?.description ?? '',
    discountType: activity?.header.discountType ?? 0,
    discount: activity ? discountOf(activity, offerIn(activity, line)) : 0,
    priceLadderId: line.priceLadderId,
    isGift,
    isSetMeal: !!line.setMealId,
    setMealId: line.setMealId,
    setMealCount: line.setMealCount,
    actualPrice: line.priceLimit,
    payablePrice: line.priceLimit,
    originalPrice: line.price,
    retailPrice: line.retailPrice,
    isDrug: line.isDrug,
    isNearExpiry: line.isNearExpiry,
    isNewProduct: line.isNewProduct,
    commodityType: line.commodityType,
    isPayHighApply: line.isPayHighApply,
    commodityHealthCareType: line.healthCareType,
    commodityHealthCareTypeName: insurance[line.healthCareType] ?? '',
    isMedicalOverallPlanning: line.isMedicalOverallPlanning,
    isMedicalBaseDrug: line.isMedicalBaseDrug,
    isMedicalGather: line.isMedicalGather,
    commodityCountryCode: line.countryCode,
    isCinemaLine: line.isCinemaLine,
  }
}

/**
 * Exchange goods are flagged `isGift` like real gifts, though the buyer may pay for them; the list
 * they are in tells them apart.
 */
export const linesIn = ({ lines }: PlacedOrder) => ({
  goodsList: lines.commodities.map((line, index) => orderLine(line, index)),
  setMealList: lines.setMeals.map((line, index) => orderLine(line, index)),
  exchangeList: lines.exchangeCommodities.map((line, index) => orderLine(line, index, true)),
  giftList: lines.freebieCommodities.map((line, index) => orderLine(line, index, true)),
})
/**
 * Follows the key order of `linesIn`: goods, packages, exchange goods, gifts. `brief` shows the
 * first four of these, so bought goods come before gifts in the preview.
 */
export const allLines = (order: PlacedOrder) => Object.values(linesIn(order)).flat()

/**
 * Charges for prizes of the kind `service` alone; other prizes that went along with the order
 * don't count here.
 */
const serviceCharge = ({ deductions }: PlacedOrder['settled']) =>
  chargeFor(deductions.prizes.filter(({ kind }) => kind === 'service'))

/** What the order takes from the money that the store has paid in before. */
const byBalance = ({ choices, deductions }: PlacedOrder['settled']) => (choices.isBalancePay ? deductions.recharge : 0)

/**
 * Spreads the settlement's amounts over the names that the fee table uses. Discounts that this
 * platform doesn't grant are answered with a fixed 0.
 */
function feeOf({ settled }: PlacedOrder): OrderFee {
  const { amounts } = settled
  // Stated beside the amounts and not added to them in this function.
  const freight = amounts.isFreeShipping ? 0 : amounts.payableFreight
  // Screens take the gifts of a service off again before they show what was paid for goods.
  const service = serviceCharge(settled)
  // The service charge goes into the goods amount, the payable and the actual amount alike, and
  // also stands by itself in `serviceAmount`. These have to change together: if one left it out, a
  // screen that subtracts it would show that figure too low.
  return {
    amountCommodity: add(amounts.commodityAmountSum, service),
    setMealAmount: amounts.setMealAmountSum,
    amountExchange: amounts.exchangeAmountSum,
    amountGift: amounts.freebieAmountSum,
    payableAmount: add(amounts.orderAmountSum, service),
    payableFreight: freight,
    serviceAmount: service,
    actualAmount: add(amounts.orderAmountSum, service),
    allDiscountAmount: amounts.totalPreferential,
    juhuasuanDiscountAmount: 0,
    specialOfferDiscount: sum([amounts.specialActivityPreferential, amounts.notPurchasedPreferential]),
    trialProductDiscountAmount: amounts.trialProductsPreferential,
    setMealPreferential: amounts.setMealPreferential,
    effectiveDiscount: amounts.effectiveActivityPreferential,
    secondsKillDiscount: amounts.seckillActivityPreferential,
    fullReductionDiscount: amounts.fullReductionActivityPreferential,
    exchangeDiscount: amounts.exchangePreferential,
    giftDiscount: amounts.freebiePreferential,
    orderFullReductionDiscount: amounts.order.reduction,
    orderExchangeDiscountAmount: amounts.order.exchange,
    orderGiftDiscountAmount: amounts.order.gift,
    couponDiscount: amounts.couponPreferential,
    watchwordPreferential: amounts.watchwordPreferential,
    otherDiscount: amounts.customerPreferential,
    otherDiscountRate: amounts.customerDiscount,
    paidBalanceReturnAmount: amounts.balanceReturnPreferentialTotalAmount,
    paidBalanceAmount: byBalance(settled),
    priceLadderAmount: amounts.tieredPricingPreferentialTotalAmount,
    returnOfMoney: amounts.returnOfMoneyPreferential,
    dealersOfferAmount: 0,
  }
}

/**
 * One header for each line sold in such an activity, so a sale with two goods in the order appears
 * twice. Callers ask only whether there is one, which ends last and whether some or all meet a
 * condition, and repeats don't alter those answers.
 */
const collectiveSales = ({ settled }: PlacedOrder) =>
  settled.priced.lines.flatMap(({ activity }) =>
    activity?.header.activityType === ACTIVITY_TYPE.CostEffective ? [activity.header] : [],
  )

/** The form in which lists carry an order. */
export function brief(order: PlacedOrder): Order {
  const { state, payChannel, settled, invoiceType, invoiceState } = order
  // Includes gifts and exchange goods, so they count towards the varieties below; the same goods
  // bought and given count once.
  const products = allLines(order)
  const pay = payChannel && payChannels[payChannel]
  const sales = collectiveSales(order)
  // `sales.length` of 0 spreads to nothing, so the end time is absent without such a sale. End
  // times are sorted as text and the last is taken. `isGuaranteedOrder` is false for a guaranteed
  // amount of 0 as well as for none.
  return {
    id: order.id,
    orderNo: order.orderNo,
    createTime: order.createdAt,
    customerId: order.storeId,
    invoiceCustomerId: order.invoiceCustomerId,
    orderStatusName: orderStates[state].name,
    orderPayType: pay?.code ?? 0,
    orderPayTypeName: pay?.name ?? '待付款',
    buyerType: 1,
    isApplyDealerDiscount: false,
    invoiceType,
    invoiceTypeName: invoiceKinds[invoiceType],
    ...(invoiceState && { invoiceApplyStatus: 2 }),
    isGroupBuyActivity: false,
    isJuhuasuan: sales.length > 0,
    ...(sales.length && {
      juhuasuanMaxEndTime: sales
        .map(({ endTime }) => endTime)
        .sort()
        .at(-1),
    }),
    isPrescriptApply: false,
    isPrescript: false,
    isSettlementOfClaims: false,
    isGuaranteedOrder: !!order.guaranteed,
    actualAmount: add(settled.amounts.orderAmountSum, serviceCharge(settled)),
    payableAmount: add(settled.amounts.orderAmountSum, serviceCharge(settled)),
    serviceAmount: serviceCharge(settled),
    allVarietyCount: new Set(products.map(({ commodityId }) => commodityId)).size,
    orderProducts: products.slice(0, 4),
  }
}

/** The form in which its own page carries it. */
export function detail(order: PlacedOrder, buyer: Buyer): Order {
  const { state, payments, settled, receiving, lines } = order
  // The office that is invoiced, which may be the head store. If none matches, `office` is
  // undefined and the buyer's own name stands in below.
  const [office] = officesOf(buyer).filter(({ customerId }) => customerId === order.invoiceCustomerId)
  const short = brief(order)
  // Counts money received through payments, not what was taken from the balance; that is added to
  // `completedAmount` further down.
  const paid = sum(payments.map(({ amount }) => amount))
  // A closed order counts as unpaid even though it is no longer waiting for money.
  const isPaid = state !== 'unpaid' && state !== 'closed'
  const sales = collectiveSales(order)
  // True for an order without sales too, since `every` holds for an empty list. That's why
  // `isJuhuasuanFinish` also asks for `isJuhuasuan`.
  const isSaleOver = sales.every(({ endTime }) => parseDate(endTime).isBefore(parseDate(undefined)))
  const { coupon } = settled.deductions
  // `short` comes first so that later fields win: `allVarietyCount` here is the number of bought
  // goods lines and replaces the distinct count over all lists. Pay status is 3 when paid, 2 when
  // part of the money has come, and 1 otherwise. An order paid with 421.2 from the balance has no
  // payments, so its `completedAmount` is 0 + 421.2. A coupon has either `yuan`, shown as
  // deduction type 1, or `tenths`, shown as type 2.
  return {
    ...short,
    orderInvoiceCustomerId: order.invoiceCustomerId,
    customerName: office?.customerName ?? buyer.store.name,
    isChainStore: office?.isMain !== undefined,
    chainStoreName: office?.isMain ? '总店' : '分店',
    orderVirtualStatus: short.orderStatusName,
    orderStatus: orderStates[state].code,
    orderPayStatus: isPaid ? 3 : paid ? 2 : 1,
    isRefunding: state === 'unpaid' && !!order.bankRefund,
    autoRefundType: 0,
    payEndTime: order.payBefore,
    payMethodName: short.orderPayTypeName,
    payTime: payments.at(-1)?.time ?? (state === 'unpaid' ? '' : order.createdAt),
    // An unpaid order only reserves the balance: cancelling it is no refund.
    completedAmount: isPaid ? add(paid, byBalance(settled)) : paid,
    amountGuaranteed: order.guaranteed ?? 0,
    hasPaid: !!order.guaranteed && toPay(order) <= 0,
    isJuhuasuanFinish: short.isJuhuasuan && isSaleOver,
    isJuhuasuanCalc: false,
    isExistJuhuasuanCutPrice: sales.some(({ discountType }) => discountType % 2 === 1),
    isExistJuhuasuanCoupon: sales.some(({ discountType }) => discountType % 2 === 0),
    juhuasuanIsExistFail: false,
    juhuasuanRefundTime: 0,
    onlineIsBack: state === 'toShip',
    isIntercept: false,
    fee: feeOf(order),
    productList: allLines(order),
    givesCouponList: coupon
      ? [
          {
            couponName: coupon.issue.name,
            lowestAmount: coupon.issue.from,
            deductionType: coupon.issue.yuan ? 1 : 2,
            deductionValue: coupon.issue.yuan ?? coupon.issue.tenths!,
          },
        ]
      : [],
    orderReturnCouponList: returnedCoupons(order),
    receivingName: receiving.address.receivingMan,
    receivingTel: receiving.address.phone,
    areaName: receiving.address.areaName,
    receivingAddress: receiving.address.address,
    expressCompanyName: carrierOf(order).logistics,
    allVarietyCount: lines.commodities.length,
  }
}

/**
 * Coupons that the order earns by its activities. Each ladder entry is multiplied by the times the
 * step was reached, as `finishPayment` does when it hands them out: 2 coupons reached 3 times are
 * shown as 6. A missing count means 1, and a step without a ladder gives none.
 */
const returnedCoupons = ({ settled }: PlacedOrder) =>
  settled.priced.taken
    .filter(({ activity, step }) => activity.header.activityType === ACTIVITY_TYPE.FullReturn && step)
    .flatMap(({ step, times }) =>
      ((step as { ladder?: { couponName?: string; freebieCount?: number }[] }).ladder ?? []).map(
        ({ couponName = '', freebieCount = 1 }) => ({ couponName, number: freebieCount * times }),
      ),
    )
