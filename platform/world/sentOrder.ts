import type { SettlementRequest } from '../../src/core/commerce.ts'
import { mul, round, sum } from '../../src/core/money.ts'
import type { Basket } from './pricing.ts'
import { chargeFor } from './prizes.ts'
import type { Settled } from './settlement.ts'

/** The goods whose quantities a request states wrongly, or not at all. */
export const misstated = (lines: Basket['lines'], { commodities }: Pick<SettlementRequest, 'commodities'>) =>
  lines.filter(
    ({ goods, activityCount, buyCount }) =>
      !commodities.some(
        (sent) =>
          String(sent.commodityId) === goods.id &&
          Number(sent.activityCount) === activityCount &&
          Number(sent.buyCount) === buyCount,
      ),
  )

export const namesPackages = (packages: Basket['packages'], { setMeals }: Pick<SettlementRequest, 'setMeals'>) =>
  setMeals.length === packages.length &&
  packages.every(({ meal, count }) =>
    setMeals.some((sent) => String(sent.setMealId) === meal.id && Number(sent.count) === count),
  )

/** Whether a request is about exactly these goods. */
export const namesGoods = (
  { lines, packages }: Pick<Basket, 'lines' | 'packages'>,
  { commodities = [], setMeals = [] }: Partial<SettlementRequest>,
) =>
  commodities.length === lines.length &&
  !misstated(lines, { commodities }).length &&
  namesPackages(packages, { setMeals })

/**
 * Whether the sent sum is what the goods cost before deductions and freight. It may still include gifts that have just
 * run out. When the app asks again after such a shortage, it also includes the token prices of prizes.
 */
export function knowsAmount(sent: unknown, { priced, deductions }: Settled) {
  const runOut = sum(priced.rewards.map(({ price, due, count }) => mul(price, due - count)))
  const prizes = chargeFor(deductions.prizes.filter(({ kind }) => kind !== 'service'))
  return [0, runOut, prizes, sum([runOut, prizes])].some((more) => round(Number(sent)) === sum([priced.amount, more]))
}
