/*
 * Takes a buyer from cart to order. Opening copies the chosen goods out of the cart into a map of
 * confirmations shared by all later steps, which find it again by id and store. No price is kept:
 * each step settles those goods anew with the choices in its own request, so a request has to
 * repeat the coupon, balance, rebate and freebies it still wants. Submitting runs the last checks,
 * places the order, records it on the confirmation and only then clears the cart.
 */
import type { SettlementRequest } from '../../src/core/commerce.ts'
import type { SettlementResult, SubmitResult } from '../../src/core/orders.ts'
import { add, cut, mul, sub } from '../../src/core/money.ts'
import { Refusal } from '../services.ts'
import { activityById, currentActivities, wholeOrder } from './activities.ts'
import { cartOf, currentLines, holds, takeOut } from './cart.ts'
import type { Buyer } from './customers.ts'
import { logisticsOf } from './delivery.ts'
import { invoiceTitleOf, isComplete } from './invoices.ts'
import { remember } from './memory.ts'
import { place, type PlacedOrder } from './orders.ts'
import { setMealById } from './packages.ts'
import { isOnlyTrial, type Basket } from './pricing.ts'
import { lineRefusal, packageRefusal } from './selection.ts'
import { best, deduct, overlayOf, settle, type Choices, type Settled } from './settlement.ts'
import { knowsAmount, misstated, namesGoods, namesPackages } from './sentOrder.ts'
import { missing, resultOf, type Guarantee } from './settlementResult.ts'

/** What a buyer is confirming: the goods are fixed, everything else may still be chosen. */
interface Confirmation {
  id: string
  storeId: string
  /**
   * Without freebie picks: those come with each request and are joined on by basketOf.
   */
  goods: Pick<Basket, 'lines' | 'packages'>
  wholeOrderActivityId: string
  guarantee?: Guarantee
  /**
   * Set once, by submit. From then on stillOpen refuses changes, and submit answers with this
   * order again.
   */
  order?: PlacedOrder
}

/** What comes back with every change, and with the submission. */
export interface ConfirmRequest extends Partial<SettlementRequest> {
  id: string
  couponId?: string
  watchword?: string
  balancePay?: { isBalancePay: boolean } | null
  returnOfMoneyId?: string
  receivingCustomerId?: string
  invoiceType?: number
  invoiceCustomerId?: string
  /**
   * The id that guarantee gave out. Submission compares it with the one on the confirmation, while
   * guaranteeCode is read only when a guarantee is asked for.
   */
  guaranteedId?: string
  guaranteeCode?: string
}

/** The codes of a refusal that screens know. */
const Code = {
  InvalidGoods: 80005,
  ChangedGoods: 80020,
  TooFewInStock: 80035,
  EndedActivity: 80040,
  Guarantee: 80045,
  NotAlone: 80050,
  TooFewExchanges: 80055,
  InvoiceData: 10099,
}

/** Goods cheaper than this don't pay their own way: they go with others only. */
const CHEAPEST_ALONE = 2

const confirmations = remember(() => new Map<string, Confirmation>())

/**
 * Activities without picked freebies are left out, so the map holds an entry only where something
 * was picked. No activities at all give an empty map.
 */
const picksOf = (activities: SettlementRequest['activities'] = []) =>
  new Map(activities.filter(({ freebies }) => freebies?.length).map(({ id, freebies }) => [id, freebies]))

const basketOf = (
  { goods, wholeOrderActivityId }: Confirmation,
  activities?: SettlementRequest['activities'],
): Basket => ({ ...goods, wholeOrderActivityId, picks: picksOf(activities) })

/** From the cart to the confirm-order page. */
export function openConfirmation(request: SettlementRequest, buyer: Buyer): SettlementResult {
  // A set, so goods named twice count once and its size can be compared with the number of cart
  // lines found. Ids are made strings because the lines are matched by string.
  const named = new Set(request.commodities.map(({ commodityId }) => String(commodityId)))
  const lines = currentLines(buyer).filter(({ goods }) => named.has(goods.id))
  // Fewer lines than names means that something named has left the cart. One refused line or
  // package is enough to turn the whole request down.
  const isInvalid =
    lines.length < named.size ||
    lines.some((line) => lineRefusal(line, buyer)) ||
    request.setMeals.some(({ setMealId, count }) => packageRefusal(setMealId, count, buyer))
  if (isInvalid) throw new Refusal('部分商品失效', Code.InvalidGoods)
  // An id that belongs to no activity is refused here as well, since undefined is not among the
  // current ones. The lookup of the whole-order activity below relies on that when it reads the
  // header.
  if (request.activities.some(({ id }) => !currentActivities().includes(activityById(id)!)))
    throw new Refusal('部分活动失效', Code.EndedActivity)

  // Ids count on from the size of the map, 770001 being the first, so they stay unique only as
  // long as no entry is removed. The whole-order activity chosen in the cart goes before one named
  // by the request.
  const confirmation: Confirmation = {
    id: String(770_001 + confirmations().size),
    storeId: buyer.store.id,
    wholeOrderActivityId:
      cartOf(buyer).wholeOrderActivityId ||
      (request.activities.find(({ id }) => activityById(id)!.header.activityShape === wholeOrder)?.id ?? ''),
    // The goods as they lie there now: the cart may change while the buyer still confirms.
    goods: {
      lines: lines.map((line) => ({ ...line })),
      packages: request.setMeals.map(({ setMealId }) => ({
        meal: setMealById(setMealId)!,
        count: cartOf(buyer).packages.get(String(setMealId))?.count ?? 0,
      })),
    },
  }
  const basket = basketOf(confirmation, request.activities)
  // Settled without any choices: the checks below look at the goods' own price, before a coupon
  // lowers it.
  const settled = settle(basket, {}, buyer)
  const changed = misstated(lines, request)
  const short = missing(settled.priced)
  if (short.length)
    throw new Refusal(
      short.map(({ name, stock, unit }) => `${name}（剩余${stock}${unit}）`).join('、'),
      Code.TooFewInStock,
    )
  if (!settled.priced.lines.length && !settled.priced.packages.length) throw new Refusal('请选择商品')
  // Trial products come in ones and twos: they may go alone.
  if (!isOnlyTrial(settled.priced) && settled.priced.amount < logisticsOf(buyer.store.areaId).startingPrice)
    throw new Refusal('总价低于起购价不能下单')
  // When lines differ from what the page stated, the amount is not compared: the buyer gets those
  // lines back as abnormalInfo instead of a refusal. With no such lines, the amount has to match.
  const isAsSeen = changed.length || knowsAmount(request.orderAmountSum, settled)
  if (!isAsSeen || !namesPackages(confirmation.goods.packages, request))
    throw new Refusal('商品信息有变更', Code.ChangedGoods)

  // Stored after the last check, so a refused opening leaves nothing behind and uses up no id.
  confirmations().set(confirmation.id, confirmation)
  // The page opens with the best usable coupon already chosen, which takes a second settlement. If
  // none is usable, the id is undefined and the price stays without a coupon.
  const coupon = best(deduct(settled.priced, {}, buyer).usableCoupons, settled.priced)
  return {
    ...resultOf(confirmation, settle(basket, { couponId: coupon?.id }, buyer), buyer),
    ...(changed.length && {
      isAbnormalInfo: true,
      abnormalInfo: changed.map(({ goods, activityCount, buyCount }) => ({
        commodityId: goods.id,
        activityCount,
        buyCount,
      })),
    }),
  }
}

/**
 * An unknown id and one of another store get the same refusal. The id is made a string first, so a
 * number finds its confirmation too.
 */
function known(id: unknown, buyer: Buyer): Confirmation {
  const confirmation = confirmations().get(String(id))
  if (!confirmation || confirmation.storeId !== buyer.store.id) throw new Refusal('订单信息已失效', Code.ChangedGoods)
  return confirmation
}

/** For whoever wants to change something: what has been ordered stays as it was. */
function stillOpen(id: unknown, buyer: Buyer): Confirmation {
  const confirmation = known(id, buyer)
  if (confirmation.order) throw new Refusal('订单已提交，不能再修改，请直接支付')
  return confirmation
}

/** What is combined must be allowed to be. */
function choicesOf(
  { couponId, watchword, balancePay, returnOfMoneyId, receivingCustomerId }: ConfirmRequest,
  { divisionId }: Buyer,
): Choices {
  const { isReturnOfMoneyWithCoupon, isAccountAmountWithCoupon, isReturnOfMoneyWithAccountAmount } =
    overlayOf(divisionId)
  // A watchword counts as a coupon here, so it is bound by the same rules of combination.
  const [coupon, balance, rebate] = [!!(couponId || watchword), !!balancePay?.isBalancePay, !!returnOfMoneyId]
  // Each pair has its own permission. Coupon and rebate without balance ask only for the second;
  // all three together need all three.
  const clashes =
    (coupon && balance && !isAccountAmountWithCoupon) ||
    (coupon && rebate && !isReturnOfMoneyWithCoupon) ||
    (balance && rebate && !isReturnOfMoneyWithAccountAmount)
  if (clashes) throw new Refusal('所选优惠不能同时使用')
  return { couponId, watchword, isBalancePay: balance, returnOfMoneyId, receivingCustomerId }
}

/**
 * Checks again what may have changed since opening, then prices the stored goods with this
 * request's choices. It doesn't compare amounts: change and submit each do that in their own way.
 */
function settleAgain(confirmation: Confirmation, request: ConfirmRequest, buyer: Buyer): Settled {
  const { lines, packages } = confirmation.goods
  if (!namesGoods(confirmation.goods, request)) throw new Refusal('订单商品有变更', Code.ChangedGoods)
  // Stored lines are shallow copies, so goods is still the object that the cart line pointed to,
  // and its onSale is read anew here.
  if (
    lines.some(({ goods }) => !goods.onSale) ||
    packages.some(({ meal, count }) => packageRefusal(meal.id, count, buyer))
  )
    throw new Refusal('部分商品失效', Code.InvalidGoods)
  // A line with an activityCount of 0 takes nothing at the activity's price, so the end of that
  // activity doesn't matter to it.
  if (
    lines.some(
      ({ activityId, activityCount }) => activityCount && !currentActivities().includes(activityById(activityId)!),
    )
  )
    throw new Refusal('部分活动失效', Code.EndedActivity)
  return settle(basketOf(confirmation, request.activities), choicesOf(request, buyer), buyer)
}

/** With other choices: what the goods come to has stayed as the page knows it. */
function change(confirmation: Confirmation, request: ConfirmRequest, buyer: Buyer): Settled {
  const settled = settleAgain(confirmation, request, buyer)
  if (!knowsAmount(request.orderAmountSum, settled)) throw new Refusal('订单金额有变更', Code.ChangedGoods)
  return settled
}

export function changeConfirmation(request: ConfirmRequest, buyer: Buyer): SettlementResult {
  const confirmation = stillOpen(request.id, buyer)
  return resultOf(confirmation, change(confirmation, request, buyer), buyer)
}

/** Codes come from the promotion managers; each vouches for a third of an order. */
const isGuaranteeCode = (code?: string) => /^DB\d{4}$/.test(code ?? '')

export function guarantee(request: ConfirmRequest, buyer: Buyer): SettlementResult {
  const confirmation = stillOpen(request.id, buyer)
  if (!isGuaranteeCode(request.guaranteeCode)) throw new Refusal('担保码无效，请联系推广经理')
  const settled = change(confirmation, request, buyer)
  // A sum of 1000 gives a guarantee of 300. It is set only after change has passed, so a refused
  // request leaves the earlier state, and before resultOf, which is handed the confirmation with
  // the guarantee on it.
  confirmation.guarantee = { id: `G${confirmation.id}`, amount: cut(mul(settled.amounts.orderAmountSum, 0.3, 4)) }
  return resultOf(confirmation, settled, buyer)
}

export function cancelGuarantee(request: ConfirmRequest, buyer: Buyer): SettlementResult {
  const confirmation = stillOpen(request.id, buyer)
  const settled = change(confirmation, request, buyer)
  confirmation.guarantee = undefined
  return resultOf(confirmation, settled, buyer)
}

/**
 * The shortage fields are fixed because submit comes here only with a placed order; shortages are
 * answered separately before that.
 */
const answerOf = (order: PlacedOrder, { activities }: Pick<SettlementResult, 'activities'>): SubmitResult => ({
  id: order.id,
  orderNo: order.orderNo,
  orderAmountSum: order.settled.amounts.orderAmountSum,
  activities,
  isCommodityUnderstock: false,
  isExchangeCommodityUnderstock: false,
  isFreebieCommodityUnderstock: false,
  exchangeCommodities: [],
  freebieCommodities: [],
})

/** Makes one order of a confirmation, however often it is asked; none while something is short. */
export function submit(request: ConfirmRequest, buyer: Buyer): SubmitResult {
  // Uses known rather than stillOpen, as an order already placed is no error here.
  const confirmation = known(request.id, buyer)
  // Has to come before the look into the cart: the first submission took the goods out, so a
  // repeated one would be refused there instead of getting its order.
  if (confirmation.order) return answerOf(confirmation.order, { activities: request.activities ?? [] })
  // Confirmed twice, a cart is ordered once.
  if (!holds(buyer, confirmation.goods)) throw new Refusal('商品已不在购物车中', Code.ChangedGoods)
  const settled = settleAgain(confirmation, request, buyer)
  const result = resultOf(confirmation, settled, buyer)
  const {
    isCommodityUnderstock,
    isExchangeCommodityUnderstock,
    isFreebieCommodityUnderstock,
    exchangeCommodities,
    freebieCommodities,
    activities,
    orderAmountSum,
  } = result
  // A shortage is an answer, not a refusal: it carries an empty orderNo and the goods concerned.
  // Nothing has been changed by then, so the same confirmation can be submitted again.
  if (isCommodityUnderstock || isExchangeCommodityUnderstock || isFreebieCommodityUnderstock) {
    return {
      id: confirmation.id,
      orderNo: '',
      orderAmountSum,
      activities,
      isCommodityUnderstock,
      isExchangeCommodityUnderstock,
      isFreebieCommodityUnderstock,
      exchangeCommodities,
      freebieCommodities,
    }
  }
  // Any difference refuses, up or down: 120 stated against 118 settled leaves 2. Here the sum
  // after all choices is compared, the one the order will carry.
  if (sub(request.orderAmountSum, orderAmountSum)) throw new Refusal('订单金额有变更', Code.ChangedGoods)
  // No guarantee on either side counts as equal. One that was added or cancelled since the page
  // last heard of it does not.
  if ((request.guaranteedId ?? '') !== (confirmation.guarantee?.id ?? ''))
    throw new Refusal('担保信息有变更', Code.Guarantee)
  const { order, lines, packages } = settled.priced
  // Judged by the price of a piece, not by the line's total: ten pieces at 1.5 are still refused.
  // One line priced at 2 or more, or any package, lets the rest through.
  if (!packages.length && lines.every(({ goods }) => goods.price < CHEAPEST_ALONE))
    throw new Refusal('以下品种无法单独下单', Code.NotAlone)
  // Counts the entries of exchangeCommodities, not their pieces: a preferentialValue of 2 with one
  // entry is refused. A step without that value asks for none.
  if (
    order?.step &&
    order.activity.header.isMustTradeIn &&
    exchangeCommodities.length < (order.step.preferentialValue ?? 0)
  ) {
    throw new Refusal('换购活动的换购品种数没有，达到活动要求，不能下单！', Code.TooFewExchanges)
  }
  // A missing or unreadable type becomes 0, which means no invoice and skips both checks below.
  const invoiceType = Number(request.invoiceType) || 0
  // Recharged money spent from the balance counts as paid: 450 left to pay and 80 from the
  // recharge make 530, enough for type 2.
  const paid = add(orderAmountSum, result.balancePay.isBalancePay ? result.balancePay.rechargeAmount : 0)
  if (invoiceType === 2 && paid < 500) throw new Refusal('商品实付金额小于500，请申请普通发票')
  if (invoiceType && !isComplete(invoiceTitleOf(request.invoiceCustomerId, buyer), invoiceType))
    throw new Refusal('请完善发票信息', Code.InvoiceData)

  // Nothing has been written before this point, so a refusal above leaves cart and confirmation as
  // they were. The order is recorded before the cart is emptied, and a repeated submission relies
  // on that record.
  confirmation.order = place(settled, buyer, {
    invoiceType,
    invoiceCustomerId: request.invoiceCustomerId,
    guaranteed: confirmation.guarantee?.amount,
  })
  takeOut(buyer, confirmation.goods)
  // The freebies picked for these activities belonged to this order; left in the cart, they would
  // carry over to the next one.
  result.activities.forEach(({ id }) => cartOf(buyer).picks.delete(id))
  return answerOf(confirmation.order, result)
}
