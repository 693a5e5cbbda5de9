/*
 * Checks which buttons an order offers, in what order and under which text, and when a collective
 * sale may be refunded. Orders are built by `inState` from one paid-by-WeChat order of the store
 * itself, and each case changes only what it is about. Button texts are joined into one string, so
 * a missing, extra or misplaced button fails alike. The same order is read in the details and in
 * the list, since the two offer different buttons.
 */
import { formatDate, parseDate } from '@/core/dates'
import { expect, test } from 'vitest'
import { getOperatingButton, judgeToShowRefundBtn, type ButtonContext, type ShownOrder } from './operatingButtons'

/**
 * Neither a ledger store nor the Dorv mall; the test of those two overrides one flag at a time.
 */
const usual = { isBloodAnalyseStore: false, isDorv: false }
/**
 * Sets both state fields to the same text. `more` comes last, so a case can override any default.
 */
const inState = (state: string, more: ShownOrder = {}): ShownOrder => ({
  orderStatusName: state,
  orderVirtualStatus: state,
  orderPayTypeName: '微信',
  payMethodName: '微信',
  buyerType: 1,
  invoiceType: 0,
  orderStatus: 2,
  completedAmount: 100,
  onlineIsBack: true,
  ...more,
})
const texts = (order: ShownOrder, context: ButtonContext = 'orderDetail', surroundings = usual) =>
  getOperatingButton(order, context, surroundings)
    .allBtn.map(({ text }) => text)
    .join(' ')

/**
 * Alone, this leaves an order awaiting payment with only the download.
 */
const dealer: ShownOrder = { buyerType: 2 }
/**
 * With the dealer discount applied, paying and cancelling come back, but a refund is still not
 * offered before shipment.
 */
const discounted: ShownOrder = { buyerType: 2, isApplyDealerDiscount: true }
const documents = [{ url: '/1.pdf', outboundFileName: '1' }]

// The third column is for the details, the fourth for the list. Cancelling, refunding and
// confirming receipt are expected only in the details, claims and first-purchase papers only in
// the list. An unknown way of paying takes away the pay button, a loan the cancel button. A
// running refund replaces both in the details, while the list still offers payment.
test.each<[string, ShownOrder, string, string]>([
  ['awaiting payment', inState('待付款'), '立即支付 取消订单 资料下载', '立即支付 资料下载'],
  [
    'paid by a loan',
    inState('待付款', { payMethodName: '锡商贷企业', orderPayTypeName: '锡商贷企业' }),
    '立即支付 资料下载',
    '立即支付 资料下载',
  ],
  [
    'with an unknown way of paying',
    inState('待付款', { payMethodName: '现金', orderPayTypeName: '现金' }),
    '取消订单 资料下载',
    '资料下载',
  ],
  ['being refunded', inState('待付款', { isRefunding: true }), '退款中 资料下载', '立即支付 资料下载'],
  ['of a dealer, awaiting payment', inState('待付款', dealer), '资料下载', '资料下载'],
  ['of a dealer, discounted', inState('待付款', discounted), '立即支付 取消订单 资料下载', '立即支付 资料下载'],
  [
    'of a group, awaiting payment',
    inState('待付款', { isGroupBuyActivity: true }),
    '立即支付 发起拼团 取消订单 资料下载',
    '立即支付 发起拼团 资料下载',
  ],
  ['awaiting shipment', inState('待发货'), '再次购买 申请开票 申请退款 资料下载', '再次购买 申请开票 资料下载'],
  [
    'of a dealer, awaiting shipment',
    inState('待发货', discounted),
    '再次购买 申请开票 资料下载',
    '再次购买 申请开票 资料下载',
  ],
  [
    'paid by transfer',
    inState('待发货', { payMethodName: '银行转账' }),
    '再次购买 申请开票 资料下载',
    '再次购买 申请开票 资料下载',
  ],
  [
    'on its way',
    inState('待收货', { outputPdf: documents }),
    '再次购买 确认收货 申请开票 查看物流 查看出库单 资料下载',
    '再次购买 申请开票 查看物流 资料下载',
  ],
  [
    'with claims and papers',
    inState('待收货', { isSettlementOfClaims: true, paperFirtAuthLogisticsNo: '1' }),
    '再次购买 确认收货 申请开票 查看物流 资料下载',
    '再次购买 申请开票 查看物流 破损赔付 首营物流 资料下载',
  ],
  [
    'with a claim under way',
    inState('已完成', { isSettlementOfClaims: true, damageCompensationId: '1', processingStatus: 1 }),
    '再次购买 申请开票 查看物流 资料下载',
    '再次购买 申请开票 查看物流 赔付处理中 资料下载',
  ],
  [
    'with a claim refused',
    inState('已完成', { isSettlementOfClaims: true, damageCompensationId: '1', processingStatus: 3 }),
    '再次购买 申请开票 查看物流 资料下载',
    '再次购买 申请开票 查看物流 赔付失败 资料下载',
  ],
  [
    'closed',
    inState('已关闭', { isPrescriptApply: true }),
    '再次购买 疗效反馈申请 资料下载',
    '再次购买 疗效反馈申请 资料下载',
  ],
  ['without a state', {}, '再次购买 查看发票 资料下载', '再次购买 查看发票 资料下载'],
])('an order %s', (_, order, detail, list) => {
  expect([texts(order), texts(order, 'orderList')]).toEqual([detail, list])
})

// The columns are the application's status, the invoice kind, the text and the handler. Without a
// status the kind decides: 0 applies for an invoice, while 1 or none looks at it. Statuses 0 and 1
// still apply, and from 2 on the button only opens the invoice, under a text that follows the
// status.
test.each<[number | undefined, number | undefined, string, string]>([
  [undefined, 0, '申请开票', 'goApplyInvoice'],
  [0, 0, '申请开票', 'goApplyInvoice'],
  [1, 1, '申请开票', 'goApplyInvoice'],
  [undefined, 1, '查看发票', 'handleLookInvoice'],
  [undefined, undefined, '查看发票', 'handleLookInvoice'],
  [2, 0, '开票中', 'handleLookInvoice'],
  [3, 0, '查看发票', 'handleLookInvoice'],
  [4, 0, '驳回修改', 'handleLookInvoice'],
])('an invoice in state %s of kind %s reads %s', (invoiceApplyStatus, invoiceType, text, handle) => {
  const { allBtn } = getOperatingButton(inState('已完成', { invoiceApplyStatus, invoiceType }), 'orderList', usual)
  // Index 1, because buying again comes first in a completed order.
  expect(allBtn[1]).toMatchObject({ text, handle })
})

// A refused application keeps its button even in a ledger store, since only applying anew is
// withheld. The order with `isDorv` has a papers number, which shows that the flag hides both the
// papers and the download.
test('a store with ledger payment sees invoices and applies for none; one brand has no papers', () => {
  const ledger = { ...usual, isBloodAnalyseStore: true }
  expect(texts(inState('已完成'), 'orderList', ledger)).toBe('再次购买 查看物流 资料下载')
  expect(texts(inState('已完成', { invoiceApplyStatus: 4 }), 'orderList', ledger)).toBe(
    '再次购买 驳回修改 查看物流 资料下载',
  )
  expect(texts(inState('已关闭', { paperFirtAuthLogisticsNo: '1' }), 'orderList', { ...usual, isDorv: true })).toBe(
    '再次购买',
  )
})

// Five buttons split into three and two, while exactly three leave the second list empty.
test('the first three buttons are seen at once', () => {
  const shown = (order: ShownOrder) => {
    const { showBtn, moreBtn } = getOperatingButton(order, 'orderDetail', usual)
    return [showBtn.length, moreBtn.map(({ text }) => text)]
  }
  expect(shown(inState('待收货'))).toEqual([3, ['查看物流', '资料下载']])
  expect(shown(inState('待付款'))).toEqual([3, []])
})

// `endedBefore` counts minutes back from `parseDate(undefined)`, so -10 is a sale that ends ten
// minutes later. The defaults meet every condition, with `onlineIsBack` off, and each further call
// breaks one of them.
test('a collective sale may be refunded between its end and the end of its window', () => {
  const sale = (endedBefore: number, more: ShownOrder = {}) =>
    judgeToShowRefundBtn(
      inState('待发货', {
        onlineIsBack: false,
        isJuhuasuan: true,
        isJuhuasuanFinish: true,
        juhuasuanIsExistFail: true,
        orderPayType: 1,
        juhuasuanRefundTime: 30,
        juhuasuanMaxEndTime: formatDate(parseDate(undefined).subtract(endedBefore, 'minute')),
        ...more,
      }),
    )
  // With a window of 30 minutes, 10 after the end is inside, 10 before it is too early and 31 too
  // late. A window of 0, payment type 3, nothing completed and an end time that is no date each
  // refuse the refund as well.
  expect([
    sale(10),
    sale(-10),
    sale(31),
    sale(10, { juhuasuanRefundTime: 0 }),
    sale(10, { orderPayType: 3 }),
    sale(10, { completedAmount: 0 }),
    sale(10, { juhuasuanMaxEndTime: '待定' }),
  ]).toEqual([true, false, false, false, false, false, false])
})
