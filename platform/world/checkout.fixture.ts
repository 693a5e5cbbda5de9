/*
 * Drives the checkout from a filled cart to a placed order, for tests that need real request
 * bodies. The order of calls matters: fill the cart, settle it, change the confirmation if wanted,
 * then submit. settle remembers each cart request under its order's id, and the later steps read
 * it back from there, so they work only on orders that were settled here. expectSound then checks
 * a result's amounts in two independent ways.
 */
import type { CartSelection, SettlementRequest } from '@/core/commerce'
import { mul, sum } from '@/core/money'
import type { SettlementResult } from '@/core/orders'
import { recomputeBody, submitBody, type Submission } from '@/screens/checkout/NewConfirmOrder/requestBodies'
import type { Choices } from '@/screens/checkout/NewConfirmOrder/stacking'
import type { OrderParams } from '@/screens/checkout/NewConfirmOrder/types'
import type { Corrected } from '@/screens/checkout/corrected'
import { expect } from 'vitest'
import { cartOf, currentLines, setQuantity } from './cart.ts'
import { changeConfirmation, openConfirmation, submit, type ConfirmRequest } from './confirmations.ts'
import { customerOf, type Buyer } from './customers.ts'
import { orderOf } from './orders.ts'
import { amountsOf, keepSelection, selectedBasket } from './selection.ts'
import { storeOf } from './stores.ts'

/** Buyers who go through the checkout with the request bodies that the app builds. */
export const as = (storeId: string, divisionId = '1001'): Buyer => {
  const store = storeOf(storeId)!
  return { store, divisionId, customer: customerOf(store) }
}

export type Contents = [goods: number, count: number, activityId?: string][]
/**
 * Goods are given by short numbers: [1, 3] means three pieces of '500001'. The prompt counts as
 * answered, so pieces beyond an activity's limit go in at the normal price instead of being held
 * back.
 */
export const fill = (buyer: Buyer, contents: Contents) =>
  contents.forEach(([goods, countNew, activityId = '']) =>
    setQuantity(buyer, { commodityId: String(500_000 + goods), countNew, activityId, isHavePrompted: true }),
  )

/** Everything ticked, priced, and sent to be settled. */
export function request(buyer: Buyer, choices: Partial<CartSelection> = {}): SettlementRequest {
  // The selection must be stored before the amounts are worked out, because selectedBasket takes
  // only the buyer and not these choices. Spread last, choices can replace any default.
  keepSelection(buyer, {
    commodityIds: [...cartOf(buyer).lines.keys()],
    setMealIds: [...cartOf(buyer).packages.keys()],
    activities: [],
    orderActivityId: '',
    ...choices,
  })
  const amounts = amountsOf(selectedBasket(buyer), buyer)
  return {
    commodities: currentLines(buyer).map(({ goods, activityCount, buyCount }) => ({
      commodityId: goods.id,
      activityCount,
      buyCount,
    })),
    setMeals: [...cartOf(buyer).packages].map(([setMealId, { count }]) => ({ setMealId, count })),
    activities: amounts.activities.map(({ id, activityType, discountType, freebies }) => ({
      id,
      activityType,
      discountType,
      freebies,
    })),
    orderAmountSum: amounts.totalAmount,
  }
}

const carts = new Map<string, SettlementRequest>()

/**
 * The default request is built at the time of the call, so it ticks everything then in the cart,
 * including lines left from earlier steps.
 */
export function settle(buyer: Buyer, cart = request(buyer)): SettlementResult {
  const order = openConfirmation(cart, buyer)
  // The id exists only once the confirmation is open, so the cart can't be remembered sooner.
  carts.set(order.id, cart)
  return order
}

type Chosen = Partial<OrderParams & Pick<Choices, 'discountCode' | 'picks'>>
/**
 * Starts from the remembered cart and the coupon that the confirmation selected. The params come
 * last, so passing couponId '' gives the coupon up.
 */
const choicesFor = (order: SettlementResult, { discountCode = '', picks = [], ...params }: Chosen): Choices => ({
  params: {
    ...carts.get(order.id)!,
    couponId: order.coupons.find(({ isSelected }) => isSelected)?.id ?? '',
    returnOfMoneyId: '',
    balancePay: null,
    ...params,
  },
  discountCode,
  picks,
  receivingCustomerId: '',
})

/**
 * The sum sent along is the cart's from before settlement, not the order's current one.
 */
export const changed = (order: SettlementResult, chosen: Chosen = {}, corrected?: Corrected) =>
  recomputeBody(
    order.id,
    choicesFor(order, chosen),
    carts.get(order.id)!.orderAmountSum,
    corrected,
  ) as unknown as ConfirmRequest
export const change = (buyer: Buyer, order: SettlementResult, chosen?: Chosen, corrected?: Corrected) =>
  changeConfirmation(changed(order, chosen, corrected), buyer)

/**
 * chosen is used twice: choicesFor picks out the choices, and the last spread lets it override
 * invoiceType and guaranteedId.
 */
export const ordered = (
  order: SettlementResult,
  chosen: Chosen & Partial<Pick<Submission, 'invoiceType' | 'guaranteedId'>> = {},
  corrected?: Corrected,
) =>
  submitBody(
    {
      order,
      choices: choicesFor(order, chosen),
      settledLines: order.commodities,
      invoiceType: 0,
      invoiceCustomerId: '',
      guaranteedId: '',
      returnOfMoneyType: 0,
      ...chosen,
    },
    corrected,
  ) as unknown as ConfirmRequest

export function buy(buyer: Buyer, contents: Contents, chosen?: Chosen) {
  fill(buyer, contents)
  const settled = settle(buyer)
  // Choices are not stored between steps, so the same chosen goes into both the change and the
  // submission; without the second, the order would be sent with the defaults.
  const order = chosen ? change(buyer, settled, chosen) : settled
  return orderOf(submit(ordered(order, chosen), buyer).id, buyer)
}

/** Kinds less deductions, and lines at their own prices, both give what is to be paid. */
export function expectSound(result: SettlementResult) {
  const {
    commodities,
    setMeals,
    exchangeCommodities,
    freebieCommodities,
    balancePay,
    isFreeShipping,
    payableFreight,
    orderAmountSum,
    subtotalPayable,
    totalPreferential,
  } = result
  const { signInTaskActualAmount, conventionTaskActualPayAmount, bonusExchangeActualAmount } = result.prizeInfo
  const prizes = [
    signInTaskActualAmount,
    conventionTaskActualPayAmount,
    bonusExchangeActualAmount,
    result.serviceFreebieAmountSum,
  ]
  // Freight counts only when shipping isn't free, but the prize amounts are owed either way. Both
  // checks below use this sum.
  const freight = sum([isFreeShipping ? 0 : payableFreight, ...prizes])
  const byBalance = balancePay.isBalancePay ? balancePay.rechargeAmount : 0
  // For example, 100 less 10 off, plus 8 freight, less 20 from the balance, must give 78.
  expect(sum([subtotalPayable, -totalPreferential, freight, -byBalance])).toBe(orderAmountSum)
  const lines = sum(
    [...commodities, ...setMeals, ...exchangeCommodities, ...freebieCommodities].map(({ priceLimit, count }) =>
      mul(priceLimit, count),
    ),
  )
  // Only deductions that priceLimit doesn't already contain belong here, or they would count
  // twice. In the same example, lines worth 95 with 5 listed here also come to 78.
  const off = sum([
    result.fullReductionActivityPreferential,
    result.wholeOrder.fullReductionPreferential,
    result.couponPreferential,
    result.watchwordPreferential,
    result.customerPreferential,
    result.returnOfMoneyPreferential,
    result.balanceReturnPreferentialTotalAmount,
  ])
  expect(sum([lines, -off, freight, -byBalance])).toBe(orderAmountSum)
}
