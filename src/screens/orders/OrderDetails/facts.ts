/*
 * Builds the label and value pairs that describe an order: the choices made for it, its own data,
 * its payments and its refund. A payment is told either within `orderFacts` or one record at a
 * time by `paymentFacts`, and `hasHistory` tells when the second way is due. Conditions are
 * written inline as `condition && fact`, and `facts` throws out those that fail.
 */
import { cut } from '@/core/money'
import type { PaymentRecord } from '@/core/orders'
import { isOwnOrder, type ShownOrder } from '../operatingButtons'
import type { Fact } from './FactList.vue'

const PAID_IN_PART = 2
const SALESMAN = '业务员'
/**
 * Drops only false and undefined entries. A fact whose value is missing stays in the list.
 */
const facts = (...list: (Fact | false | undefined)[]) => list.filter((fact): fact is Fact => !!fact)

/** "满200元立减20元" or "满100元立享9.5折". */
const couponRule = ({ givesCouponList: [first] = [] }: ShownOrder) => {
  // Only the first coupon is described; an empty or missing list gives an empty text.
  if (!first) return ''
  // Type 1 takes off an amount in yuan; any other is read as a discount in tenths, so 9.5 leaves
  // 95% of the price.
  const isYuan = first.deductionType === 1
  return `满${first.lowestAmount}元立${isYuan ? '减' : '享'}${first.deductionValue}${isYuan ? '元' : '折'}`
}

export const invoiceFact = ({ invoiceTypeName }: ShownOrder): Fact => ({ label: '发票', value: invoiceTypeName })

export function choiceFacts(order: ShownOrder, isLedgerStore: boolean): Fact[] {
  // Stays undefined when the order has no coupon list, which `facts` drops just like false.
  const hasCouponNames = order.givesCouponList?.some(({ couponName }) => couponName)
  return facts(
    order.isChainStore && { label: '开票单位', value: order.customerName, tag: order.chainStoreName },
    !isLedgerStore && invoiceFact(order),
    { label: '配送方式', value: order.expressCompanyName },
    hasCouponNames && { label: '优惠券', value: couponRule(order), tag: '已选推荐优惠' },
  )
}

/** Several payments, or one of several: then each is told by itself. */
export const hasHistory = ({ orderPayStatus, orderVirtualStatus }: ShownOrder, payments: PaymentRecord[]) =>
  payments.length > 0 && (payments.length > 1 || orderPayStatus === PAID_IN_PART) && orderVirtualStatus !== '已关闭'

export function orderFacts(order: ShownOrder, payments: PaymentRecord[]): Fact[] {
  // Two or more payments leave the payment rows out here, since a single method, time and serial
  // number couldn't describe them. The list may also be empty, hence the optional access to its
  // first record below.
  const isPaid = ['待发货', '待收货', '已完成'].includes(order.orderVirtualStatus ?? '') && payments.length < 2
  return facts(
    { label: '订单编号', value: order.orderNo, canCopy: true },
    { label: '下单时间', value: order.createTime },
    isPaid && { label: '支付方式', value: order.payMethodName },
    isPaid && { label: '支付时间', value: order.payTime },
    isPaid && !isOwnOrder(order) && { label: '付款方', value: payments[0]?.salesManName, tag: SALESMAN },
    isPaid && { label: '交易流水号', value: payments[0]?.serialNumber },
  )
}

/**
 * Tells one record by its own fields rather than the order's. The amount loses its sign, and the
 * payer is named only when the order isn't the store's own.
 */
export const paymentFacts = (
  order: ShownOrder,
  { payMethodName, amount, createTime, salesManName, serialNumber }: PaymentRecord,
): Fact[] =>
  facts(
    { label: '支付方式', value: payMethodName },
    { label: '支付金额', value: `￥${Math.abs(cut(amount))}` },
    { label: '支付时间', value: createTime },
    !isOwnOrder(order) && { label: '付款方', value: salesManName },
    { label: '交易流水号', value: serialNumber },
  )

/**
 * An order without refund data gives an empty list, so callers need no check of their own.
 */
export const refundFacts = ({ juhuasuanRefundInfo: refund }: ShownOrder): Fact[] =>
  refund
    ? [
        { label: '聚划算退款单号', value: refund.juhuasuanOrderSubNo, canCopy: true },
        { label: '退还金额', value: `¥${refund.juhuasuanRefundAmount}` },
        { label: '退还时间', value: refund.juhuasuanRefundTime },
      ]
    : []
