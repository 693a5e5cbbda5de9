/*
 * Answers the payment screens: what an order still costs, how it can be paid, and the parameters
 * or page address for each way to pay. Handlers that start or describe a payment go through
 * `payable`, which finds the buyer's order with `asked` and refuses it unless it is unpaid. Those
 * that look at installments use `asked` directly, so they also work for orders in another state.
 * The payment state itself lives in `world/payment`; here it is read and passed on.
 */
import { toDataURL } from 'qrcode'
import { ACTIVITY_TYPE } from '../../src/core/commerce.ts'
import type { PayInfo } from '../../src/core/orders.ts'
import { buyerOf, ownBuyer } from '../world/customers.ts'
import { isLedger } from '../world/offices.ts'
import { orderOf, toPay, type PlacedOrder } from '../world/orders.ts'
import {
  awaitTransfer,
  beginPayment,
  friendNumber,
  installmentsOf,
  outcomeOf,
  payee,
  payModes,
  paySignOf,
  preparePart,
} from '../world/payment.ts'
import { Refusal, serve, text, type Call } from '../services.ts'

/**
 * The order id in the query wins over the one in the body, so GET and POST routes share this
 * lookup. The body may be absent, and the search is tied to `ownBuyer` of the session.
 */
const asked = ({ query, body, session }: Call) =>
  orderOf(text(query.orderId) || String(body?.orderId ?? ''), ownBuyer(session))

function payable(call: Call): PlacedOrder {
  const order = asked(call)
  // Closed has to be tested first: the next check takes any other state than unpaid for a finished
  // payment and would tell a closed order's buyer that it was paid.
  if (order.state === 'closed') throw new Refusal('订单已关闭')
  if (order.state !== 'unpaid') throw new Refusal('订单支付完成')
  return order
}

function payInfo(call: Call): PayInfo {
  const order = payable(call)
  // One line under a `CostEffective` activity is enough to mark the whole order.
  const isJuhuasuan = order.settled.priced.lines.some(
    ({ activity }) => activity?.header.activityType === ACTIVITY_TYPE.CostEffective,
  )
  return {
    amount: toPay(order),
    paySign: paySignOf(order),
    payRecords: order.payments.map(({ amount, time }) => ({ amount, createTime: time })),
    customerPayMode: { ...payModes(order.settled.amounts.orderAmountSum), companyBankAccountInfo: payee },
    isLedger: isLedger(order.divisionId),
    isJuhuasuan,
    buyerType: 1,
    isDealersOffer: false,
  }
}

/**
 * Each mall has its own contract: 1 the pay mini programs, 3 the mini program for WeChat and a page for Alipay, 2 the
 * phone's pay modules.
 */
const platformOf = ({ divisionId }: PlacedOrder) => ({ 1002: 3, 1003: 2 })[divisionId] ?? 1

/** For the phone's own payment modules, which know an order by its number. */
const appPayment = (parameters: (number: string, order: PlacedOrder, amount: number) => unknown) => (call: Call) => {
  const order = payable(call)
  // The number and amount come from the part that `sort` selects, not from `toPay(order)`.
  // `parameters` then shapes them for the module in question, which is why both app routes can
  // share this function.
  const { number, amount } = preparePart(order, Number(call.body.sort))
  return { payParameter: parameters(number, order, amount) }
}

/**
 * Serves both QR code routes. The same `merOrderId` is returned and written into the address, so
 * the screen can ask about the payment that the page makes; the amount is what is still to pay on
 * the whole order.
 */
function friendPayment(call: Call) {
  const order = payable(call)
  const merOrderId = friendNumber(order)
  return { merOrderId, url: `/partner/pay?merOrderId=${merOrderId}&amount=${toPay(order)}` }
}

/**
 * Translates the words of `outcomeOf` into the numbers that `check-success` answers with; a new
 * outcome needs an entry here or the answer is undefined.
 */
const results = { pending: 1, paid: 2, failed: 3 }

/** Stores that have a credit line with one of the banks. */
const credit = (call: Call) =>
  ({ 20021: { creditAuditResult: 1, activateQuota: 100_000, usableQuota: 86_500, isOverdue: false } })[
    buyerOf(call.session).store.origin
  ]

serve({
  'GET /query/pay/order/info': payInfo,
  'GET /usecase/pay/order/order-ledger': (call) => installmentsOf(asked(call)),
  'GET /query/pay/pay-gradation-ledger-status': (call) =>
    installmentsOf(asked(call)).find(({ sort }) => sort === Number(text(call.query.sort))) ?? null,
  'GET /query/pay/check-success': ({ query }) => results[outcomeOf(text(query.expenseApplicationNo))],
  'GET /query/pay/success/tips-msg': () => '订单将在 17:00 前统一出库，可在“我的订单”中查看物流。',

  'POST /usecase/pay/order/get-payment-platform': (call) => {
    const order = payable(call)
    // Comes after `payable`, so a closed or paid order is refused before a payment is begun.
    beginPayment(order)
    return { enumPaymentPlatform: platformOf(order), weChatAppletId: 'gh_standin_pay', aliAppletId: '2021000000000001' }
  },
  'POST /usecase/pay/order/wechatpay-new': appPayment((prepayid) => ({
    appid: 'wxstandin',
    prepayid,
    partnerid: '1600000001',
    noncestr: prepayid,
    timestamp: String(Math.floor(Date.now() / 1000)),
    package: 'Sign=WXPay',
    sign: prepayid,
  })),
  'POST /usecase/pay/order/alipay-new': appPayment(
    (number, order, amount) => `${platformOf(order) === 3 ? '/partner/pay?' : ''}merOrderId=${number}&amount=${amount}`,
  ),
  'POST /usecase/pay/order/wechatpay-qrcode-new': friendPayment,
  'POST /usecase/pay/order/alipay-qrcode-new': friendPayment,
  'POST /usecase/pay/order/info': (call) => {
    const order = payable(call)
    return { orderId: order.id, amount: toPay(order), merchantId: order.divisionId, paySign: paySignOf(order) }
  },
  'POST /usecase/pay/order/bank-transfery': (call) => {
    awaitTransfer(payable(call))
    return true
  },
  'GET /api/basics/qr-code': ({ query }) => toDataURL(text(query.text), { margin: 1, width: 320 }),

  'GET /query/customer/loan/display-loan-pay': (call) => ({ displayLoanPay: !!credit(call), creditRate: 4.8 }),
  'GET /query/customer/loan/loan-pay': (call) => !!credit(call) && toPay(payable(call)) > 0,
  'GET /usecase/customer/loan/loanapply': (call) => ({
    success: true,
    refererUrl: `/partner/bank-loan?paySign=${paySignOf(payable(call))}&amount=${toPay(payable(call))}`,
    message: '',
  }),
  'GET /query/person/customerxsd/credit-info': (call) => {
    // `credit` finds nothing for a store whose origin is not in its table, and that becomes a
    // refusal here, while the two loan routes turn the same undefined into false.
    const own = credit(call)
    if (!own) throw new Refusal('门店暂不支持申请', 10002)
    return own
  },
  'GET /query/person/customerxsd/xsd-config': () => ({ isDarkness: false }),
  'POST /usecase/pay/order/xsd-pay-new': (call) => {
    const order = payable(call)
    // `URLSearchParams` escapes the values, so a `returnUrl` with its own `?` and `&` stays one
    // parameter instead of breaking up the address.
    const address = new URLSearchParams({
      paySign: paySignOf(order),
      amount: String(toPay(order)),
      returnUrl: String(call.body.returnUrl ?? ''),
    })
    return { success: true, data: { url: `/partner/xs-loan?${address}` }, msg: '' }
  },
})
