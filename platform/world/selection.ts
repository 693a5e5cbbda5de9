/*
 * Turns the ticks and activity choices of a buyer's cart into a basket that can be ordered, and
 * prices that basket for the cart page. keepSelection writes the choices into the cart,
 * selectedBasket reads them back and leaves out what is refused at that moment, and amountsOf
 * works out the sums. They share the cart that cartOf returns, so a basket reflects a new
 * selection if it is built after keepSelection.
 */
import { ACTIVITY_TYPE, type CartActivity, type CartAmounts, type CartSelection } from '../../src/core/commerce.ts'
import { mul, sub, sum } from '../../src/core/money.ts'
import { wholeOrder } from './activities.ts'
import { cartOf, currentLines, refusalFor, type CartLine } from './cart.ts'
import type { Buyer } from './customers.ts'
import { packageLimit, packagePrice, setMealById } from './packages.ts'
import { freebiesOf, isOnlyTrial, lineAmount, price, type Basket, type Priced, type Taken } from './pricing.ts'

/**
 * An empty string means the line may be ordered; callers test the result for truth. The refusal
 * for this buyer comes before the one for stock, so that is the reason shown when both apply.
 */
export const lineRefusal = ({ goods }: Pick<CartLine, 'goods'>, buyer: Buyer) =>
  refusalFor(goods, buyer) || (goods.stock > 0 ? '' : '补货中')

export function packageRefusal(setMealId: string, count: number, buyer: Buyer) {
  const meal = setMealById(setMealId)
  if (!meal) return '套餐已下架'
  // find skips empty refusals and gives undefined when no part is refused, which lets ?? go on to
  // the stock check. With a limit of 5, a count of 5 passes and 6 is refused.
  return (
    meal.parts.map(({ goods }) => refusalFor(goods, buyer)).find(Boolean) ??
    (packageLimit(meal) < count ? '套餐库存不足' : '')
  )
}

/** Remembers what is ticked and chosen, so that the next load of the cart opens with it. */
export function keepSelection(buyer: Buyer, { commodityIds, setMealIds, activities, orderActivityId }: CartSelection) {
  const cart = cartOf(buyer)
  // The request is the full list of ticks: a line it doesn't name is unticked, and an id that
  // isn't in the cart has no effect.
  for (const [id, line] of cart.lines) line.selected = commodityIds.includes(id)
  for (const [id, one] of cart.packages) one.selected = setMealIds.includes(id)
  // Picks change just for the activities named here. An empty list deletes the entry, while an
  // activity left out keeps its earlier picks.
  for (const { id, freebies } of activities) {
    if (freebies.length) cart.picks.set(id, freebies)
    else cart.picks.delete(id)
  }
  cart.wholeOrderActivityId = orderActivityId
}

/** What is ticked and can be ordered. */
export function selectedBasket(buyer: Buyer): Basket {
  const { packages, picks, wholeOrderActivityId } = cartOf(buyer)
  // The assertion after setMealById holds because packageRefusal gives a reason for an unknown
  // package, so the filter has already dropped it.
  return {
    lines: currentLines(buyer).filter((line) => line.selected && !lineRefusal(line, buyer)),
    packages: [...packages]
      .filter(([id, { count, selected }]) => selected && !packageRefusal(id, count, buyer))
      .map(([id, { count }]) => ({ meal: setMealById(id)!, count })),
    picks,
    wholeOrderActivityId,
  }
}

function activityResult(taken: Taken, priced: Priced): CartActivity {
  const { activity, subActivityId, amount, count, step, times, off, next } = taken
  const { id, activityType, discountType, activityShape } = activity.header
  return {
    id,
    subActivityId,
    activityType,
    discountType,
    activityShape,
    amount,
    count,
    step: step ?? null,
    times,
    off,
    next: next ?? null,
    freebies: freebiesOf(taken, priced, 'due'),
  }
}

/**
 * An exchange whose step is reached, but for which no goods have been chosen yet.
 */
const hasOpenExchange = (taken: CartActivity[]) =>
  taken.some(({ activityType, step, freebies }) => activityType === ACTIVITY_TYPE.Exchange && step && !freebies.length)

export function amountsOf(basket: Basket, buyer: Buyer): CartAmounts {
  const priced = price(basket, buyer)
  const { lines, packages, rewards, taken, order } = priced
  const activities = [...taken, ...(order ? [order] : [])].map((one) => activityResult(one, priced))
  // One goods can be priced as several lines, say some pieces at a special price and the rest at
  // the normal one. So checkedNum counts the basket's entries, and lineAmounts adds up the priced
  // lines that hold the same goods object. counts covers the whole cart, ticked or not.
  return {
    totalAmount: priced.amount,
    totalProfit: sub(
      sum([...lines, ...packages].map(({ goods, count }) => mul(goods.retailPrice, count))),
      sum([...lines, ...packages].map(lineAmount)),
    ),
    totalSaved: sum([
      ...[...lines, ...packages].map(({ goods, price, count }) => mul(sub(goods.price, price), count)),
      ...taken.map(({ off }) => off),
      order?.off,
    ]),
    checkedNum: basket.lines.length + basket.packages.length,
    isOnlyTrailProduct: isOnlyTrial(priced),
    lineAmounts: Object.fromEntries([
      ...basket.lines.map(({ goods }) => [goods.id, sum(lines.filter((line) => line.goods === goods).map(lineAmount))]),
      ...basket.packages.map(({ meal, count }) => [meal.id, mul(packagePrice(meal, count), count)]),
    ]),
    counts: currentLines(buyer).map(({ goods: { id }, activityCount, buyCount }) => ({ id, activityCount, buyCount })),
    activities,
    hasGift: rewards.some(({ isGift, price }) => isGift && price > 0),
    // The exchange for the whole order is chosen on the confirm-order page.
    notSelectExchange: hasOpenExchange(activities.filter(({ activityShape }) => activityShape !== wholeOrder)),
  }
}
