/*
 * Builds packages from fixed seeds by looking up the goods of each part and lowering their prices
 * by the seed's rate. The lookups by id and division read that list; the price functions then
 * apply a second reduction that depends on how many packages are bought. Stock and sale status are
 * read from the goods objects at each call.
 */
import type { PriceLadder } from '../../src/core/commerce.ts'
import { mul, sum } from '../../src/core/money.ts'
import { goodsById, goodsOf, type Goods } from './goods.ts'
import { remember } from './memory.ts'

/** Goods that are sold together; each has its own price in the package, so that the parts add up to the whole. */
export interface SetMeal {
  id: string
  name: string
  content: string
  /**
   * `price` is for one piece, already lowered by the package's rate but not yet by `shares`.
   */
  parts: { goods: Goods; quantity: number; price: number }[]
  /** The more packages, the smaller the share of their prices that is paid. */
  shares: { count: number; share: number }[]
  /**
   * With null, only the stock of the parts limits the number.
   */
  maxNumber: number | null
}

type Seed = Omit<SetMeal, 'parts' | 'shares' | 'maxNumber'> & {
  /**
   * Pairs of goods number and pieces per package: [57, 10] is ten pieces of goods 500057.
   */
  goods: [number, number][]
  rate: number
  max?: number
  shares?: SetMeal['shares']
}

const seeds: Seed[] = [
  {
    id: '6001',
    name: '诊所开业常备套餐',
    goods: [
      [1, 10],
      [57, 10],
      [97, 10],
      [198, 20],
    ],
    rate: 0.88,
    content: '诊所日常接诊的四样常用品，一次备齐。',
  },
  {
    id: '6002',
    name: '换药包扎套餐',
    goods: [
      [197, 5],
      [200, 10],
      [213, 5],
      [203, 2],
    ],
    rate: 0.9,
    content: '小外伤处理所需的敷料与消毒液。',
    shares: [
      { count: 5, share: 1 },
      { count: 20, share: 0.97 },
      { count: 9999, share: 0.94 },
    ],
  },
  {
    id: '6003',
    name: '慢病随访套餐',
    goods: [
      [21, 5],
      [64, 5],
      [26, 5],
    ],
    rate: 0.92,
    max: 20,
    content: '高血压、糖尿病、高血脂常用药组合。',
  },
  {
    id: '6004',
    name: '居家检测套餐',
    goods: [
      [176, 1],
      [178, 1],
      [182, 2],
    ],
    rate: 0.86,
    max: 10,
    content: '血压、血糖、体温，一套测齐。',
  },
  {
    id: '6005',
    name: '感冒季家庭套餐',
    goods: [
      [99, 6],
      [101, 6],
      [148, 2],
    ],
    rate: 0.9,
    content: '感冒季高频用药。',
  },
]

const packages = remember(() =>
  seeds.map(({ goods, rate, max = null, shares = [], ...seed }): SetMeal => ({
    ...seed,
    shares,
    maxNumber: max,
    parts: goods.map(([number, quantity]) => {
      // Each seed number must belong to existing goods, because the price is read from the result
      // at once.
      const one = goodsById(String(500_000 + number))!
      return { goods: one, quantity, price: mul(one.price, rate) }
    }),
  })),
)

export const setMealById = (id: string) => packages().find((one) => one.id === String(id))
export const setMealsOf = (divisionId: string) => {
  const sold = new Set(goodsOf(divisionId))
  // Goods are compared as objects, not by id, and a single part that the division lacks hides the
  // whole package.
  return packages().filter(({ parts }) => parts.every(({ goods }) => sold.has(goods)))
}

/**
 * The scarcest part decides: 36 in stock at 5 per package allow 7 packages. One part that is off
 * sale makes it 0.
 */
export const packageStock = ({ parts }: SetMeal) =>
  Math.min(...parts.map(({ goods, quantity }) => (goods.onSale ? Math.floor(goods.stock / quantity) : 0)))
export const packageLimit = (meal: SetMeal) => Math.min(meal.maxNumber ?? Infinity, packageStock(meal))

/** Each part's unit price when so many packages are bought. */
export function partPrices({ parts, shares }: SetMeal, count: number) {
  // Steps must rise by `count`, since the first one that fits wins: with steps 5, 20 and 9999, 6
  // packages get the share of step 20. Beyond the last step its share stays; without steps the
  // share is 1.
  const { share } = shares.find((step) => count <= step.count) ?? shares.at(-1) ?? { share: 1 }
  return parts.map(({ price }) => mul(price, share))
}
/**
 * The price of one package; `count` only picks the step and does not multiply the result.
 */
export const packagePrice = (meal: SetMeal, count = 1) =>
  sum(partPrices(meal, count).map((price, index) => mul(price, meal.parts[index].quantity)))
export const originalPackagePrice = ({ parts }: SetMeal) =>
  sum(parts.map(({ goods, quantity }) => mul(goods.price, quantity)))
export const packageLadder = (meal: SetMeal): PriceLadder =>
  meal.shares.map(({ count }) => ({ count, price: packagePrice(meal, count) }))
