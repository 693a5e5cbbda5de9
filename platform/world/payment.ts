import type { InstallmentPayment } from '../../src/core/orders.ts'
import { formatDate, parseDate } from '../../src/core/dates.ts'
import { cut, div, mul, sub } from '../../src/core/money.ts'
import { Refusal } from '../services.ts'
import { remember } from './memory.ts'
import { receivePayment, toPay, type PayChannel, type PlacedOrder } from './orders.ts'

type Outcome = 'pending' | 'paid' | 'failed'

/** One number under which money may come in; the buyer's own and each friend's have one of their own. */
interface Attempt {
  number: string
  order: PlacedOrder
  isFriend: boolean
  outcome: Outcome
  /** The part that a pay module was last asked for. */ sort?: number
}

const attempts = remember(() => new Map<string, Attempt>())

function begin(order: PlacedOrder, isFriend: boolean) {
  const number = `${isFriend ? 'F' : 'P'}${order.id}${String(attempts().size + 1).padStart(4, '0')}`
  attempts().set(number, { number, order, isFriend, outcome: 'pending' })
  return number
}

/** The number that the order is paid under now; after a failure, a new one. */
export const paySignOf = (order: PlacedOrder) =>
  [...attempts().values()].find(
    (attempt) => attempt.order === order && !attempt.isFriend && attempt.outcome === 'pending',
  )?.number ?? begin(order, false)

/** The buyer pays: after a failure once more, under the number that they still hold. */
export function beginPayment(order: PlacedOrder) {
  const own = [...attempts().values()].filter((attempt) => attempt.order === order && !attempt.isFriend)
  if (own.length && !own.some(({ outcome }) => outcome === 'pending')) own.at(-1)!.outcome = 'pending'
}

export const friendNumber = (order: PlacedOrder) => begin(order, true)

export const outcomeOf = (number: string): Outcome => attempts().get(number)?.outcome ?? 'pending'

const AT_ONCE = 10_000
const BY_TRANSFER_ONLY = 50_000

/** Which ways to pay an amount leaves. */
export const payModes = (amount: number) => ({
  isAllowThirdPay: amount <= BY_TRANSFER_ONLY,
  isAllowBankTransfery: true,
  isInstallment: amount > AT_ONCE && amount <= BY_TRANSFER_ONLY,
})

/** An order that is too dear for one payment, in equal parts; the last takes the rest. */
export function installmentsOf({ settled, payments }: PlacedOrder): InstallmentPayment[] {
  const total = settled.amounts.orderAmountSum
  const count = Math.max(1, Math.ceil(total / AT_ONCE))
  const each = cut(div(total, count, 4))
  return Array.from({ length: count }, (_, index) => ({
    sort: index + 1,
    amount: index + 1 < count ? each : sub(total, mul(each, count - 1)),
    isComplete: payments.some(({ sort }) => sort === index + 1),
  }))
}

/** What a pay module is told, which knows nothing of parts. */
export function preparePart(order: PlacedOrder, sort: number) {
  const number = paySignOf(order)
  attempts().get(number)!.sort = sort
  return { number, amount: installmentsOf(order).find((part) => part.sort === sort)?.amount ?? toPay(order) }
}

export interface PaymentNotice {
  paySign?: string
  merOrderId?: string
  sort?: string | number
  channel: PayChannel
  outcome: 'paid' | 'failed'
}

/** What WeChat, Alipay or a bank tells the platform. */
export function settlePayment({ paySign, merOrderId, sort, channel, outcome }: PaymentNotice) {
  const attempt = attempts().get(merOrderId || paySign || '')
  if (!attempt) throw new Refusal('支付单不存在')
  const { order } = attempt
  if (order.state === 'closed') throw new Refusal('订单已关闭')
  if (order.state !== 'unpaid') throw new Refusal('订单已支付，请勿重复付款')
  if (outcome !== 'paid' && outcome !== 'failed') throw new Refusal('支付结果未知')
  const paidPart = Number(sort ?? attempt.sort)
  const part = paidPart ? installmentsOf(order).find((row) => row.sort === paidPart) : undefined
  if (part?.isComplete) throw new Refusal('该笔已支付')
  // A part that fails leaves the others open.
  if (!part || outcome === 'paid') attempt.outcome = part ? 'pending' : outcome
  if (outcome === 'paid') receivePayment(order, part ? part.amount : toPay(order), channel, part?.sort)
  if (toPay(order) <= 0) attempt.outcome = 'paid'
}

/** Money by transfer takes its time. */
export function awaitTransfer(order: PlacedOrder) {
  if (order.payChannel !== 'bank') order.payBefore = formatDate(parseDate(order.payBefore).add(3, 'day'))
  order.payChannel = 'bank'
}

export const payee = {
  receiver: 'Muvora医药供应链有限公司',
  bank: '中国工商银行',
  bankName: '中国工商银行成都高新支行',
  cardNo: '4402 2300 0910 0088 776',
}
