/*
 * Works out what an order costs and how that sum comes about. settle prices the basket, deduct
 * takes the buyer's chosen deductions off and adds freight and prize charges, and amountsBy sorts
 * the same figures into the fields of the result. The order of the deductions matters, since each
 * one can take no more than the earlier ones left. A coupon is measured on the goods in its scope,
 * after their share of the reductions.
 */
import { ACTIVITY_TYPE } from '../../src/core/commerce.ts'
import type { SettlementResult } from '../../src/core/orders.ts'
import { add, div, mul, round, sub, sum } from '../../src/core/money.ts'
import { couponsOf, isUsable, type HeldCoupon } from './coupons.ts'
import type { Buyer } from './customers.ts'
import { logisticsOf } from './delivery.ts'
import { fundsOf, rebatesFor } from './funds.ts'
import { officesOf } from './offices.ts'
import { lineAmount, price, type Basket, type GoodsLine, type Priced, type Taken } from './pricing.ts'
import { chargeFor, waitingPrizes, type Prize } from './prizes.ts'

/** What the buyer has chosen to pay with, and where the order goes. */
export interface Choices {
  couponId?: string
  watchword?: string
  isBalancePay?: boolean
  returnOfMoneyId?: string
  receivingCustomerId?: string
}

/**
 * A code word worth a fixed sum once the goods reach the amount in from. One marked isOver stays
 * in the list so that it can be told apart from an unknown word.
 */
export interface Watchword {
  word: string
  yuan: number
  from: number
  isOver?: true
}
const watchwords: Watchword[] = [
  { word: '早安诊所', yuan: 8, from: 100 },
  { word: '秋收', yuan: 5, from: 0, isOver: true },
]

/** Which deductions a mall lets stand beside each other. */
export const overlayOf = (divisionId: string) => {
  // Mall 1002 allows all three combinations, any other mall none. deduct doesn't look at these
  // flags and would take a coupon and a rebate together, so a forbidden combination has to be
  // refused before it is called.
  const all = divisionId === '1002'
  return { isReturnOfMoneyWithCoupon: all, isAccountAmountWithCoupon: all, isReturnOfMoneyWithAccountAmount: all }
}

export interface Deductions {
  coupon?: HeldCoupon
  /**
   * What was really taken, which is less than the coupon's worth if less was left to pay.
   */
  couponOff: number
  usableCoupons: HeldCoupon[]
  word?: Watchword
  wordOff: number
  customerRate: number
  customerOff: number
  rebates: ReturnType<typeof rebatesFor>
  rebateOff: number
  /**
   * recharge and bonus say what the balance could pay. They are filled in even if the buyer
   * doesn't pay by balance; payable tells whether they were used.
   */
  recharge: number
  bonus: number
  /**
   * The freight for the address, stated even when isFreeShipping is true, so check that flag
   * before adding it to a sum.
   */
  freight: number
  isFreeShipping: boolean
  /** What goes out with the order besides. */
  prizes: Prize[]
  /** What remains to be paid. */
  payable: number
}

/**
 * Takes off the amount's proportional share of a reduction: 100 yuan out of 300 with 30 off bear
 * 10 and leave 90. Six decimals are kept so that the rounding can wait until the shares are added
 * up.
 */
const without = (amount: number, { off, amount: whole }: Taken) => sub(amount, div(mul(amount, off, -1), whole, 6), 6)

/** A line's amount less its share of the reductions. */
function reduced(line: GoodsLine, { taken, order }: Priced) {
  // The line's own activity comes first and the one for the whole order second, on what the first
  // has left. A line without an activity skips the first step.
  const own = line.activity && taken.find(({ subActivityId }) => subActivityId === line.subActivityId)
  const amount = own ? without(lineAmount(line), own) : lineAmount(line)
  return order ? without(amount, order) : amount
}

/** The amount that counts for a coupon: that of the goods in its scope. */
function coveredBy({ scope, ids }: HeldCoupon['issue'], priced: Priced): number {
  // Rounds once, after adding. Three shares of 33.333333 come to 100.00 this way, but to 99.99 if
  // each were rounded first.
  const amountWhere = (holds: (line: GoodsLine) => boolean) =>
    round(
      sum(
        priced.lines.filter(holds).map((line) => reduced(line, priced)),
        6,
      ),
    )
  const isUnder = ({ activity }: GoodsLine) => !!activity && ids.includes(activity.header.id)
  if (scope === 'all') return priced.goodsAmount
  // A price ladder counts as a reduced price too, so its lines are left out along with those in an
  // activity.
  if (scope === 'normalPrice') return amountWhere(({ activity, ladderStep }) => !activity && !ladderStep)
  if (scope === 'activities') return amountWhere(isUnder)
  // Any scope not handled above is taken as a list of goods ids.
  return scope === 'notActivities'
    ? amountWhere((line) => !isUnder(line))
    : amountWhere(({ goods }) => ids.includes(goods.id))
}

function couponOff({ issue }: HeldCoupon, priced: Priced): number {
  const covered = coveredBy(issue, priced)
  // Without covered goods the coupon is worth nothing, even if its threshold is 0. Reaching the
  // threshold exactly is enough.
  if (!covered || covered < issue.from) return 0
  // A coupon in yuan can't exceed the goods it covers: 20 yuan on 15 gives 15. One in tenths gives
  // the difference to the reduced price: 9.5 on 200 leaves 190, so 10 off.
  return issue.yuan ? Math.min(issue.yuan, covered) : sub(covered, mul(covered, div(issue.tenths, 10, 4)))
}

/** A discount agreed with the customer, in tenths of the price. */
const agreedRates: Record<string, number> = { 20071: 9.8 }

/**
 * Of two coupons worth the same, the earlier one stays, because a later one has to be worth more.
 * Coupons worth nothing aren't sorted out here, so pass a filtered list; an empty one gives
 * undefined.
 */
export const best = (coupons: HeldCoupon[], priced: Priced) =>
  coupons.reduce<HeldCoupon | undefined>(
    (found, coupon) => (!found || couponOff(coupon, priced) > couponOff(found, priced) ? coupon : found),
    undefined,
  )

/**
 * settle passes prizes on as undefined when its caller names none, and the default then puts in
 * the waiting ones. An empty list means no prizes.
 */
export function deduct(
  priced: Priced,
  choices: Choices,
  buyer: Buyer,
  prizes = waitingPrizes(buyer.store),
): Deductions {
  const { store } = buyer
  const customerRate = agreedRates[store.origin] ?? 0
  // With a rate of 9.8, goods for 500 yuan cost 490, so 10 come off. A rate of 0 stands for no
  // agreement.
  const customerOff = customerRate ? sub(priced.goodsAmount, mul(priced.goodsAmount, div(customerRate, 10, 4))) : 0
  const usableCoupons = couponsOf(buyer).filter((coupon) => isUsable(coupon) && couponOff(coupon, priced) > 0)
  // Searched among the usable coupons, so the id of one that no longer applies counts as no coupon
  // and raises no error.
  const coupon = usableCoupons.find(({ id }) => id === choices.couponId)
  const word = watchwords.find((one) => one.word === choices.watchword)
  // Freight and prize charges aren't in this sum yet, so coupon, watchword and rebate can't pay
  // for them.
  let left = sub(priced.amount, customerOff)
  // Keeps left from going below zero: with 15 yuan left, a wanted 23 takes 15. The calls below
  // must stay in this order, as each changes what the next can take.
  const take = (wanted: number) => {
    const taken = Math.min(wanted, left)
    left = sub(left, taken)
    return taken
  }
  const byCoupon = take(coupon ? couponOff(coupon, priced) : 0)
  // The threshold is compared with the goods amount and not with what is left, so using a coupon
  // doesn't cost the buyer the watchword.
  const wordOff = take(word && !word.isOver && priced.goodsAmount >= word.from ? word.yuan : 0)
  const rebates = rebatesFor(store, priced.lines, left)
  const rebateOff = take(
    rebates.find(({ returnOfMoneyId }) => returnOfMoneyId === choices.returnOfMoneyId)?.amount ?? 0,
  )

  // An unknown or absent choice falls back to the first office, so the buyer needs at least one.
  const address =
    officesOf(buyer).find(({ customerId }) => customerId === choices.receivingCustomerId) ?? officesOf(buyer)[0]
  const { freePostagePrice, freight } = logisticsOf(address.address.areaId)
  // Measured before the deductions, so a coupon doesn't lose the buyer free shipping.
  const isFreeShipping = priced.amount >= freePostagePrice
  const due = sum([left, isFreeShipping ? 0 : freight, chargeFor(prizes)])

  // The bonus pays a tenth at most; what was paid in covers the rest as far as it goes.
  const funds = fundsOf(store)
  // The tenth is taken from the sum with freight and prize charges. If 507 yuan are due and the
  // funds suffice, the bonus pays 50.70 and the rest is 456.30.
  const bonus = Math.min(funds.bonus, mul(due, 0.1))
  const recharge = Math.min(funds.recharge, sub(due, bonus))
  return {
    coupon,
    couponOff: byCoupon,
    usableCoupons,
    word,
    wordOff,
    customerRate,
    customerOff,
    rebates,
    rebateOff,
    recharge,
    bonus,
    freight,
    isFreeShipping,
    prizes,
    payable: choices.isBalancePay ? sum([due, -bonus, -recharge]) : due,
  }
}

/** What the activities of one kind take off the goods' own prices. */
function offByType({ lines, taken }: Priced) {
  const prices: Record<number, number> = {}
  let neverBought = 0
  for (const { goods, price, count, activity } of lines) {
    const off = mul(sub(goods.price, price), count)
    // These reductions are kept out of prices, or the same yuan would count under the activity's
    // type as well and the total would be too high.
    if (activity?.header.activityMarketingType === 2) neverBought = add(neverBought, off)
    else if (activity) prices[activity.header.activityType] = add(prices[activity.header.activityType], off)
  }
  const reductions = sum(taken.map(({ off }) => off))
  return {
    prices,
    neverBought,
    reductions,
    ladder: sum(
      lines.map(({ goods, price, count, ladderStep }) => (ladderStep ? mul(sub(goods.price, price), count) : 0)),
    ),
  }
}

/**
 * order holds the figures of the whole-order activity apart from the rest; resultOf moves them
 * into wholeOrder.
 */
type Amounts = Pick<
  SettlementResult,
  | 'isFreeShipping'
  | 'payableFreight'
  | 'orderAmountSum'
  | 'commodityAmountSum'
  | 'setMealAmountSum'
  | 'exchangeAmountSum'
  | 'freebieAmountSum'
  | 'subtotalPayable'
  | 'totalPreferential'
  | 'couponPreferential'
  | 'watchwordPreferential'
  | 'customerPreferential'
  | 'customerDiscount'
  | 'setMealPreferential'
  | 'trialProductsPreferential'
  | 'specialActivityPreferential'
  | 'effectiveActivityPreferential'
  | 'seckillActivityPreferential'
  | 'fullReductionActivityPreferential'
  | 'exchangePreferential'
  | 'freebiePreferential'
  | 'notPurchasedPreferential'
  | 'tieredPricingPreferentialTotalAmount'
  | 'balanceReturnPreferentialTotalAmount'
  | 'returnOfMoneyPreferential'
> & { order: Record<'reduction' | 'exchange' | 'gift', number> }

/** Every amount of the order by its kind; kinds and deductions together give what is to be paid. */
export function amountsBy(priced: Priced, deductions: Deductions, isBalancePay: boolean): Amounts {
  const { lines, packages, rewards, order } = priced
  const { prices, neverBought, reductions, ladder } = offByType(priced)
  const original = (list: { price: number; count: number }[]) => sum(list.map(lineAmount))
  const rewardSum = (isGift: boolean) =>
    original(
      rewards
        .filter((one) => one.isGift === isGift)
        .map(({ originalPrice, count }) => ({ price: originalPrice, count })),
    )
  // Splits rewards between the whole-order activity and the others by comparing activity objects,
  // so that no reward is counted in both.
  const rewardOff = (isGift: boolean, ofOrder: boolean) =>
    sum(
      rewards
        .filter((one) => one.isGift === isGift && (one.activity === order?.activity) === ofOrder)
        .map(({ originalPrice, price, count }) => mul(sub(originalPrice, price), count)),
    )

  const commodityAmountSum = original(lines.map(({ goods, count }) => ({ price: goods.price, count })))
  const setMealAmountSum = original(packages.map(({ goods, count }) => ({ price: goods.price, count })))
  const [exchangeAmountSum, freebieAmountSum] = [rewardSum(false), rewardSum(true)]
  // All values in this object are added into totalPreferential, so a field that isn't a reduction
  // in yuan must stay outside, as customerDiscount does. The bonus counts just when the balance is
  // used; money the buyer paid in is a payment and isn't listed.
  const off = {
    setMealPreferential: sub(setMealAmountSum, original(packages)),
    trialProductsPreferential: prices[ACTIVITY_TYPE.TrialProduct] ?? 0,
    specialActivityPreferential: prices[ACTIVITY_TYPE.SpecialPrice] ?? 0,
    effectiveActivityPreferential: prices[ACTIVITY_TYPE.Expiry] ?? 0,
    seckillActivityPreferential: prices[ACTIVITY_TYPE.Seckill] ?? 0,
    fullReductionActivityPreferential: reductions,
    exchangePreferential: rewardOff(false, false),
    freebiePreferential: rewardOff(true, false),
    notPurchasedPreferential: neverBought,
    tieredPricingPreferentialTotalAmount: ladder,
    couponPreferential: deductions.couponOff,
    watchwordPreferential: deductions.wordOff,
    customerPreferential: deductions.customerOff,
    returnOfMoneyPreferential: deductions.rebateOff,
    balanceReturnPreferentialTotalAmount: isBalancePay ? deductions.bonus : 0,
  }
  const ofOrder = { reduction: order?.off ?? 0, exchange: rewardOff(false, true), gift: rewardOff(true, true) }
  return {
    ...off,
    order: ofOrder,
    commodityAmountSum,
    setMealAmountSum,
    exchangeAmountSum,
    freebieAmountSum,
    subtotalPayable: sum([commodityAmountSum, setMealAmountSum, exchangeAmountSum, freebieAmountSum]),
    totalPreferential: sum([...Object.values(off), ...Object.values(ofOrder)]),
    customerDiscount: deductions.customerRate,
    isFreeShipping: deductions.isFreeShipping,
    payableFreight: deductions.freight,
    orderAmountSum: deductions.payable,
  }
}

/**
 * The parts belong to one calculation: amounts comes from priced and deductions, so a changed
 * choice needs a new settle and not an edit to one part.
 */
export interface Settled {
  basket: Basket
  choices: Choices
  priced: Priced
  deductions: Deductions
  amounts: Amounts
}

export function settle(basket: Basket, choices: Choices, buyer: Buyer, prizes?: Prize[]): Settled {
  const priced = price(basket, buyer)
  const deductions = deduct(priced, choices, buyer, prizes)
  return { basket, choices, priced, deductions, amounts: amountsBy(priced, deductions, !!choices.isBalancePay) }
}
