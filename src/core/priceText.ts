import { div, fixed, mul, round, sub } from './money'

type Price = number | undefined | null

/** Two decimals; 0 for everything that is no amount above zero. */
export const _moneyFormat = (value: unknown) => (Number(value) > 0 ? fixed(value as number) : 0)

/** The gross margin in whole percent. */
export const _showProductProfit = (retail: Price, price: Price) =>
  Number(retail) && Number(price) ? round(mul(div(sub(retail, price, -1), retail, 10), 100, -1), 0) : 0

/** The first ten names; from ten on, "等" says that there may be more. */
export function _getCouponName(list: { name?: string; goodsName?: string }[]) {
  const names = list
    .slice(0, 10)
    .map(({ name, goodsName }) => name || goodsName)
    .filter(Boolean)
    .join('、')
  return list.length >= 10 ? `${names}等` : names
}
