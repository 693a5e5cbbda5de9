/*
 * Works out which buttons an order gets, from its record, the screen it is shown on and the
 * surroundings. `getOperatingButton` asks the rules one after the other; a rule gives a button or
 * something falsy, the falsy results are dropped and the rest is split after the third. The order
 * of the rules is therefore also the priority on screen. A button carries no code, just a
 * `handle`, under which `useOrderActions` keeps the handler. Nothing is stored between calls, and
 * apart from the present time, which the collective refund window needs, the arguments decide
 * everything.
 */
import { parseDate } from '@/core/dates'
import type { Order } from '@/core/orders'

export type ButtonContext = 'orderDetail' | 'orderList'

/** What a button does; its host has a method of that name. */
export type ButtonMethod =
  | 'onPay'
  | 'handleRepurchaseV2'
  | 'handleShare'
  | 'handleConfirmGoods'
  | 'goApplyInvoice'
  | 'handleLookInvoice'
  | 'handleViewLogistics'
  | 'toApplyForDamage'
  | 'toDamagePayRecordDetail'
  | 'checkOutputPdf'
  | 'applicationTarget'
  | 'cancelOrder'
  | 'handleApplyRefund'
  | 'handleFirstCampLogistics'
  | 'showDownloadPopup'

export interface OrderButton {
  text: string
  handle: ButtonMethod
  /** What matters now is in the theme colour; grey is what has to wait. */
  look?: 'theme' | 'grey'
}

/**
 * `satisfies` checks the entries against `OrderButton` yet keeps the exact keys, from which the
 * type of `buttons` is derived further down.
 */
export const operationButtonMethod = {
  ImmediatePayment: { text: '立即支付', handle: 'onPay', look: 'theme' },
  PurchaseAgain: { text: '再次购买', handle: 'handleRepurchaseV2' },
  InitiateTeamBuild: { text: '发起拼团', handle: 'handleShare', look: 'theme' },
  ConfirmReceipt: { text: '确认收货', handle: 'handleConfirmGoods' },
  Invoice: { text: '申请开票', handle: 'goApplyInvoice', look: 'theme' },
  ViewLogistics: { text: '查看物流', handle: 'handleViewLogistics' },
  CompensationDamages: { text: '破损赔付', handle: 'toApplyForDamage' },
  CheckOutputPdf: { text: '查看出库单', handle: 'checkOutputPdf', look: 'theme' },
  ApplicationLowered: { text: '疗效反馈申请', handle: 'applicationTarget' },
  CancelOrder: { text: '取消订单', handle: 'cancelOrder' },
  RequestRefund: { text: '申请退款', handle: 'handleApplyRefund' },
  FirstCampLogistics: { text: '首营物流', handle: 'handleFirstCampLogistics' },
  profileDownload: { text: '资料下载', handle: 'showDownloadPopup' },
} satisfies Record<string, OrderButton>

/** An order with what its page knows beyond the record. */
export type ShownOrder = Partial<Order> & { outputPdf?: { url: string; outboundFileName: string }[] }
export interface Surroundings {
  /**
   * Takes away the request for an invoice; an existing invoice can still be looked at.
   */
  isBloodAnalyseStore: boolean
  isDorv: boolean
}

const loans = ['锡商贷企业', '锡商贷个人']
const payMethods = ['待付款', '微信', '支付宝', '银行转账', '余额支付', ...loans]
/**
 * Like `payMethods` but without 银行转账, so a transfer can be used to pay and yet doesn't pass the
 * first way to a refund. The collective way looks at `orderPayType` instead of this name.
 */
const refundableMethods = ['待付款', '微信', '支付宝', '余额支付', ...loans]
const collectiveRefundPayTypes = [1, 2, 6]

/**
 * A missing text becomes '' and is in none of the lists used here, so an absent state simply
 * doesn't match.
 */
const isOneOf = (texts: string[], text = '') => texts.includes(text)
/** Lists and pages name the state in a field of their own. */
const isIn = ({ orderStatusName, orderVirtualStatus }: ShownOrder, ...states: string[]) =>
  isOneOf(states, orderStatusName) || isOneOf(states, orderVirtualStatus)

/** The store pays for it itself: its own order, or a dealer's that is discounted for it. */
export const isOwnOrder = ({ buyerType, isApplyDealerDiscount }: ShownOrder) =>
  buyerType === 1 || !!isApplyDealerDiscount
/**
 * Phrased as an exclusion: an order without `orderStatusName` counts as settled.
 */
const isSettled = ({ orderStatusName }: ShownOrder) => !isOneOf(['待付款', '已关闭'], orderStatusName)

/** With the order's state: an invoice may be asked for. */
export const mayApplyInvoice = (order: ShownOrder) =>
  isSettled(order) && (order.invoiceApplyStatus === 1 || (!order.invoiceApplyStatus && order.invoiceType === 0))
/**
 * The counterpart of `mayApplyInvoice`; the two are never both true. Status 1 means asking, 2 to 4
 * means looking. With status 0 or none, `invoiceType` decides: 0 leads to asking, anything else to
 * looking.
 */
const hasInvoice = (order: ShownOrder) =>
  isSettled(order) &&
  ([2, 3, 4].includes(order.invoiceApplyStatus ?? 0) || (!order.invoiceApplyStatus && order.invoiceType !== 0))
/**
 * Status 3, or no status at all, falls back to 查看发票 in the rule that uses this.
 */
const invoiceTexts: Record<number, string> = { 2: '开票中', 4: '驳回修改' }

/**
 * Both ends are excluded. With an end at 10:00 and a refund time of 30 minutes, 10:10 is inside,
 * while 10:00 and 10:30 are not. The default of 0 minutes leaves no window at all.
 */
function isInCollectiveRefundWindow({ juhuasuanMaxEndTime, juhuasuanRefundTime = 0 }: ShownOrder) {
  // A missing end is passed as null, because undefined is what asks for the present moment here.
  const [now, end] = [parseDate(undefined), parseDate(juhuasuanMaxEndTime ?? null)]
  return now.isAfter(end) && now.isBefore(end.add(juhuasuanRefundTime, 'minute'))
}

export function judgeToShowRefundBtn(order: ShownOrder): boolean {
  const {
    orderVirtualStatus,
    onlineIsBack,
    buyerType,
    payMethodName,
    completedAmount,
    isIntercept,
    orderStatus = 0,
    isJuhuasuan,
    orderPayType = 0,
    isJuhuasuanFinish,
    juhuasuanIsExistFail,
  } = order
  // Holds for both ways below: goods still to be sent, and some amount paid. An amount of 0 or
  // none ends it here.
  if (orderVirtualStatus !== '待发货' || !completedAmount) return false
  // Either way is enough. The first is for a direct buyer whose payment can go back online; a
  // missing `orderStatus` counts as 0 and passes. The second is for a finished collective sale
  // with a failure in it, and holds just inside its time window.
  return (
    (!!onlineIsBack &&
      buyerType === 1 &&
      isOneOf(refundableMethods, payMethodName) &&
      !isIntercept &&
      orderStatus <= 2) ||
    (!!isJuhuasuan &&
      !!isJuhuasuanFinish &&
      !!juhuasuanIsExistFail &&
      collectiveRefundPayTypes.includes(orderPayType) &&
      isInCollectiveRefundWindow(order))
  )
}

/**
 * `inDetail` matters for more than visibility: the payment rule reads `orderVirtualStatus` and
 * `payMethodName` on the detail page, but `orderStatusName` and `orderPayTypeName` in a list.
 * `undefined` is allowed because a rule may stop at an optional field the order lacks.
 */
type Rule = (order: ShownOrder, inDetail: boolean, surroundings: Surroundings) => false | undefined | OrderButton
const buttons: Record<keyof typeof operationButtonMethod, OrderButton> = operationButtonMethod

/** In the order in which the buttons are offered; the first three are seen at once. */
const rules: Rule[] = [
  (order, inDetail) =>
    (inDetail
      ? order.orderVirtualStatus === '待付款' && !order.isRefunding && isOneOf(payMethods, order.payMethodName)
      : order.orderStatusName === '待付款' && isOneOf(payMethods, order.orderPayTypeName)) &&
    isOwnOrder(order) &&
    buttons.ImmediatePayment,
  (order, inDetail) =>
    (inDetail ? order.orderVirtualStatus : order.orderStatusName) !== '待付款' && buttons.PurchaseAgain,
  (order) => order.isGroupBuyActivity && isIn(order, '待发货', '待收货', '已完成') && buttons.InitiateTeamBuild,
  (order) => order.isGroupBuyActivity && isIn(order, '待付款') && { ...buttons.InitiateTeamBuild, look: 'grey' },
  (order, inDetail) => inDetail && order.orderVirtualStatus === '待收货' && buttons.ConfirmReceipt,
  (order, _, { isBloodAnalyseStore }) =>
    mayApplyInvoice(order) && !isBloodAnalyseStore && isOwnOrder(order) && buttons.Invoice,
  (order) =>
    hasInvoice(order) && {
      text: invoiceTexts[order.invoiceApplyStatus ?? 0] ?? '查看发票',
      handle: 'handleLookInvoice',
    },
  (order) => isIn(order, '待收货', '已完成') && buttons.ViewLogistics,
  (order, inDetail) =>
    !inDetail &&
    isOneOf(['待收货', '已完成'], order.orderStatusName) &&
    order.isSettlementOfClaims &&
    damageButton(order),
  (order, inDetail) => inDetail && !!order.outputPdf?.length && buttons.CheckOutputPdf,
  (order) => order.isPrescriptApply && buttons.ApplicationLowered,
  (order, inDetail) =>
    inDetail &&
    order.orderVirtualStatus === '待付款' &&
    !isOneOf(loans, order.payMethodName) &&
    isOwnOrder(order) &&
    !order.isRefunding &&
    buttons.CancelOrder,
  (order, inDetail) => inDetail && order.buyerType === 1 && judgeToShowRefundBtn(order) && buttons.RequestRefund,
  (order, inDetail) =>
    inDetail &&
    order.buyerType === 1 &&
    order.orderVirtualStatus === '待付款' &&
    order.isRefunding && { ...buttons.RequestRefund, text: '退款中', look: 'grey' },
  (order, inDetail, { isDorv }) =>
    !inDetail && !isDorv && !!order.paperFirtAuthLogisticsNo && buttons.FirstCampLogistics,
  (_order, _, { isDorv }) => !isDorv && buttons.profileDownload,
]

/**
 * No status, or status 2, lets the buyer apply. Status 1 and 3 lead to the existing record, and
 * other values give no button.
 */
function damageButton({ processingStatus, damageCompensationId }: ShownOrder): false | OrderButton {
  if (!processingStatus || processingStatus === 2) return buttons.CompensationDamages
  // The record's page is opened by `damageCompensationId`, so without one there is nothing to lead
  // to.
  if (!damageCompensationId || ![1, 3].includes(processingStatus)) return false
  return { text: processingStatus === 1 ? '赔付处理中' : '赔付失败', handle: 'toDamagePayRecordDetail' }
}

const SHOWN = 3

/** What the buyer may do with an order: `showBtn` stand as buttons, `moreBtn` wait behind "更多". */
export function getOperatingButton(order: ShownOrder, context: ButtonContext, surroundings: Surroundings) {
  const allBtn = rules
    .map((rule) => rule(order, context === 'orderDetail', surroundings))
    .filter((button): button is OrderButton => !!button)
  // An unpaid own order on the detail page, by 微信, without refund and with `isDorv` false, gives
  // 立即支付, 取消订单 and 资料下载, so `moreBtn` is empty. Were it a group buy too, the grey 发起拼团 would come
  // second and push 资料下载 into `moreBtn`.
  return { allBtn, showBtn: allBtn.slice(0, SHOWN), moreBtn: allBtn.slice(SHOWN) }
}
