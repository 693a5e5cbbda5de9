/*
 * Keeps the orders of all stores and moves them through their states. `place` turns a settlement
 * into an order and at once takes its stock, coupon, balance, prizes and rebate through `move`;
 * `close` runs the same `move` the other way. `receivePayment` collects money until nothing is
 * left to pay, then `finishPayment` credits the customer and hands out earned coupons, and `ship`
 * follows. Reading through `ordersOf` or `orderOf` isn't passive: it first enters a seeded store's
 * past orders and closes overdue ones.
 */
import { formatDate, parseDate } from '../../src/core/dates.ts'
import { add, sub } from '../../src/core/money.ts'
import { Refusal } from '../services.ts'
import { offerIn } from './activities.ts'
import { give } from './coupons.ts'
import { customerOf, type Buyer } from './customers.ts'
import { deliveryOf } from './delivery.ts'
import { fundsOf } from './funds.ts'
import { goodsById, type Goods } from './goods.ts'
import { remember } from './memory.ts'
import { officesOf, type Office } from './offices.ts'
import { linesOf } from './orderLines.ts'
import { settle, type Settled } from './settlement.ts'
import { storeOf } from './stores.ts'

/**
 * Money moves an order from `unpaid` to `toShip`, and `ship` moves it to `shipped`. The seeded
 * past sets its states directly.
 */
export type OrderState = 'unpaid' | 'toShip' | 'shipped' | 'done' | 'closed'
export type PayChannel = 'wxPay' | 'aliPay' | 'bank' | 'balance' | 'loanPay' | 'xsLoan'

export interface BankAccount {
  receiver: string
  bank: string
  bankName: string
  cardNo: string
}

export interface PlacedOrder {
  id: string
  orderNo: string
  storeId: string
  divisionId: string
  createdAt: string
  state: OrderState
  /**
   * Kept whole, as `close` needs the same goods, choices and deductions to give back exactly what
   * was taken.
   */
  settled: Settled
  /** The goods as they were sold, whatever the catalogue says later. */
  lines: ReturnType<typeof linesOf>
  receiving: Office
  invoiceType: number
  invoiceCustomerId: string
  invoiceState?: 'applied'
  /**
   * The amount guaranteed, if the order was placed under a guarantee.
   */
  guaranteed?: number
  /**
   * 24 hours after `createdAt`; from then on an order without payments closes when it is next
   * read.
   */
  payBefore: string
  /** How the buyer means to pay, once that is known. */
  payChannel?: PayChannel
  /**
   * Each part of the money that has arrived. `sort` tells which part it is and is 0 for a payment
   * in one go.
   */
  payments: { amount: number; time: string; channel: PayChannel; serialNumber: string; sort: number }[]
  shippedAt?: string
  doneAt?: string
  refundedAt?: string
  /** Money sent by bank is asked back to this account; somebody has to look into it. */
  bankRefund?: BankAccount
}

const orders = remember(() => new Map<string, PlacedOrder>())

/**
 * What is still owed: 100 with payments of 60 and 30 leaves 10. Callers treat 0 or less as paid.
 */
export const toPay = ({ settled, payments }: PlacedOrder) =>
  payments.reduce((left, { amount }) => sub(left, amount), settled.amounts.orderAmountSum)

/** All goods that leave the stock with an order; what an activity keeps apart is taken from there. */
function* piecesOf({ priced }: Settled): Generator<[Goods, number, (stock: number) => void]> {
  for (const { goods, count, activity } of priced.lines) {
    const offer = activity && offerIn(activity, goods)
    // The third item applies a signed change to the stock. For 5 pieces ordered it is called with
    // -5: `sold` rises by 5, and the offer's own stock, if it has a limit, falls by 5. The shared
    // stock falls too, unless the activity holds its own.
    yield [
      goods,
      count,
      (change) => {
        if (offer) offer.sold -= change
        if (offer?.stock !== undefined) offer.stock += change
        if (!activity?.hasOwnStock) goods.stock += change
      },
    ]
  }
  // Rewards without `goods` are gifts from outside the catalogue and have no stock to change.
  // `count` is what is handed over, not what was due.
  for (const { goods, count } of [...priced.packages, ...priced.rewards])
    if (goods)
      yield [
        goods,
        count,
        (change) => {
          goods.stock += change
        },
      ]
}

/**
 * `direction` is -1 when an order takes things and 1 when it gives them back. Whatever is added
 * here has to work both ways, or closing an order won't undo placing it.
 */
function move(settled: Settled, store: Buyer['store'], direction: 1 | -1, orderId: string) {
  for (const [, count, change] of piecesOf(settled)) change(count * direction)
  const { deductions, choices } = settled
  const funds = fundsOf(store)
  // The order's id marks the coupon as used, and clearing it makes the coupon available again;
  // prizes below work the same way.
  if (deductions.coupon) deductions.coupon.usedBy = direction < 0 ? orderId : undefined
  if (choices.isBalancePay) {
    funds.recharge = add(funds.recharge, deductions.recharge * direction)
    funds.bonus = add(funds.bonus, deductions.bonus * direction)
  }
  for (const prize of deductions.prizes) prize.orderId = direction < 0 ? orderId : undefined
  const rebate = funds.rebates.find(({ id }) => id === choices.returnOfMoneyId)
  if (rebate && deductions.rebateOff) {
    rebate.amount = add(rebate.amount, deductions.rebateOff * direction)
    // The signs cancel: with direction -1 a granted rebate's `used` goes up by 1, and closing
    // brings it down again. Other rebates change in amount only.
    rebate.used -= rebate.granted ? direction : 0
  }
}

export interface Placing {
  invoiceType: number
  invoiceCustomerId?: string
  guaranteed?: number
  createdAt?: string
}

/** Makes the order: its goods, coupon and deductions are gone from here on, until it is closed unpaid. */
export function place(
  settled: Settled,
  buyer: Buyer,
  { invoiceType, invoiceCustomerId, guaranteed, createdAt = formatDate() }: Placing,
): PlacedOrder {
  // Orders are never removed from the map, closed ones included, so the size gives a fresh number.
  // The first order gets id 880001 and an order number ending in 0001.
  const number = orders().size + 1
  const offices = officesOf(buyer)
  // If the chosen receiving office isn't one of the buyer's, the first one, the store itself,
  // receives the order. An empty `invoiceCustomerId` also falls back to the store.
  const order: PlacedOrder = {
    id: String(880_000 + number),
    orderNo: `M${formatDate(createdAt, 'YYMMDDHHmm')}${String(number).padStart(4, '0')}`,
    storeId: buyer.store.id,
    divisionId: buyer.divisionId,
    createdAt,
    state: 'unpaid',
    settled,
    lines: linesOf(settled.priced, buyer),
    receiving: offices.find(({ customerId }) => customerId === settled.choices.receivingCustomerId) ?? offices[0],
    invoiceType,
    invoiceCustomerId: invoiceCustomerId || buyer.store.id,
    guaranteed,
    payBefore: formatDate(parseDate(createdAt).add(24, 'hour')),
    payments: [],
  }
  // Needs the order's id, which coupon and prizes are marked with.
  move(settled, buyer.store, -1, order.id)
  for (const { goods } of settled.priced.lines) buyer.customer.bought.set(goods.id, createdAt)
  orders().set(order.id, order)
  // When deductions cover the whole sum no payment will ever arrive, so the order must be finished
  // here or it would stay unpaid until it lapsed.
  if (settled.amounts.orderAmountSum <= 0) finishPayment(order, 'balance')
  return order
}

/**
 * Coupons earned by the order are given here and not in `place`, so an order that closes unpaid
 * yields none.
 */
function finishPayment(order: PlacedOrder, channel: PayChannel) {
  order.payChannel = channel
  order.state = 'toShip'
  const store = storeOf(order.storeId)!
  const customer = customerOf(store)
  customer.orderCount++
  customer.paidTotal = add(customer.paidTotal, order.settled.amounts.orderAmountSum)
  for (const { activity, step, times } of order.settled.priced.taken) {
    if (activity.header.activityType !== 4 || !step) continue
    const { ladder = [] } = step as { ladder?: { couponId?: string; freebieCount?: number }[] }
    // One `give` for each coupon: a count of 2 with the step reached 3 times makes 6 calls.
    for (const { couponId = '', freebieCount = 1 } of ladder)
      for (let i = 0; i < freebieCount * times; i++) give({ store, divisionId: order.divisionId, customer }, couponId)
  }
}

/** Money has arrived; with the last part of it the order goes to be shipped. */
export function receivePayment(order: PlacedOrder, amount: number, channel: PayChannel, sort = 0) {
  // Money for an order that is already paid or closed is not recorded, so a repeated notice can't
  // finish it twice.
  if (order.state !== 'unpaid') return
  order.payments.push({
    amount,
    channel,
    sort,
    time: formatDate(),
    serialNumber: `4200${order.id}${order.payments.length + 1}`,
  })
  if (toPay(order) <= 0) finishPayment(order, channel)
}

export function ship(id: string) {
  const order = orders().get(id)
  // An unknown id is refused the same way, since its state is undefined.
  if (order?.state !== 'toShip') throw new Refusal('没有待发货的订单')
  Object.assign(order, { state: 'shipped', shippedAt: formatDate() })
}

/**
 * Call it once for an order: it gives everything back each time, whatever the state. An order paid
 * from the balance can be closed like an unpaid one.
 */
export function close(order: PlacedOrder) {
  move(order.settled, storeOf(order.storeId)!, 1, order.id)
  order.state = 'closed'
}

/** An order that nobody has paid in time closes by itself. */
function current(order: PlacedOrder) {
  // There is no timer; the check runs when an order is read. An order with a first part paid stays
  // open past its time.
  if (order.state === 'unpaid' && !order.payments.length && parseDate(order.payBefore).isBefore(parseDate(undefined)))
    close(order)
  return order
}

const belongsTo =
  ({ store, divisionId }: Buyer) =>
  (order: PlacedOrder) =>
    order.storeId === store.id && order.divisionId === divisionId

/** What the seeded stores have ordered before: [days ago, state, goods and their counts]. */
const past: Record<string, [number, OrderState, [number, number][]][]> = {
  20011: [
    [
      26,
      'done',
      [
        [1, 20],
        [57, 10],
        [197, 5],
      ],
    ],
    [
      9,
      'done',
      [
        [97, 30],
        [37, 12],
      ],
    ],
    [
      3,
      'shipped',
      [
        [20, 20],
        [41, 10],
        [141, 10],
      ],
    ],
    [0, 'toShip', [[6, 40]]],
  ],
  20021: [
    [
      14,
      'done',
      [
        [2, 40],
        [29, 20],
      ],
    ],
    [
      2,
      'shipped',
      [
        [64, 30],
        [99, 20],
      ],
    ],
  ],
  20071: [
    [
      5,
      'done',
      [
        [176, 10],
        [191, 20],
      ],
    ],
  ],
}
/**
 * Stores whose past has been entered, by their own id; without it each reading would place those
 * orders again.
 */
const remembered = remember(() => new Set<string>())

function recallPast(buyer: Buyer) {
  const { store } = buyer
  if (remembered().has(store.id)) return
  remembered().add(store.id)
  // Looked up by `origin`, so a copied store gets the past of the store it was copied from, as
  // orders of its own.
  for (const [days, state, goods] of past[store.origin] ?? []) {
    // Minutes are counted from 40 before now on the given day: `time(0)` is 40 minutes back and
    // `time(2)`, the payment, 38.
    const time = (later: number) =>
      formatDate(
        parseDate(undefined)
          .subtract(days, 'day')
          .subtract(40 - later, 'minute'),
      )
    const lines = goods.map(([number, buyCount]) => ({
      goods: goodsById(String(500_000 + number))!,
      buyCount,
      activityCount: 0,
      activityId: '',
      subActivityId: '',
    }))
    // Past orders go through the ordinary settling and placing, so they take stock and count as
    // bought goods like new ones.
    const order = place(
      settle({ lines, packages: [], picks: new Map(), wholeOrderActivityId: '' }, {}, buyer, []),
      buyer,
      { invoiceType: 0, createdAt: time(0) },
    )
    const { orderAmountSum } = order.settled.amounts
    // Sets the outcome directly and not through `receivePayment`, which would stamp the present
    // time and leave the order waiting to be shipped.
    Object.assign(order, {
      state,
      payChannel: 'wxPay',
      payments: [
        { amount: orderAmountSum, time: time(2), channel: 'wxPay', serialNumber: `4200${order.id}1`, sort: 0 },
      ],
      shippedAt: state === 'toShip' ? undefined : formatDate(parseDate(time(0)).add(1, 'day')),
      doneAt: state === 'done' ? formatDate(parseDate(time(0)).add(3, 'day')) : undefined,
    })
  }
}

/** The store's orders, newest first. */
export function ordersOf(buyer: Buyer) {
  // The past belongs to mall 1001 whichever mall asks first; the filter below then hides it from
  // the others.
  recallPast({ ...buyer, divisionId: '1001' })
  return [...orders().values()]
    .filter(belongsTo(buyer))
    .map(current)
    .sort((one, other) => other.createdAt.localeCompare(one.createdAt) || Number(other.id) - Number(one.id))
}

/** One of the store's own orders; nobody sees those of others. */
export function orderOf(id: string, buyer: Buyer): PlacedOrder {
  recallPast({ ...buyer, divisionId: '1001' })
  const order = orders().get(String(id))
  if (!order || order.storeId !== buyer.store.id) throw new Refusal('订单不存在')
  return current(order)
}

export const carrierOf = ({ receiving }: PlacedOrder) => deliveryOf(receiving.address.areaId)
