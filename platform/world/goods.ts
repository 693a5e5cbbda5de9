import type { PriceLadder } from '../../src/core/commerce.ts'
import { formatDate, parseDate } from '../../src/core/dates.ts'
import { cut, mul, round } from '../../src/core/money.ts'
import { remember } from './memory.ts'
import { makers, range } from './seed/goods.ts'

export type GoodsKind = 'medicine' | 'herb' | 'device' | 'supply'

/**
 * A goods as the catalogue keeps it; what a store sees of it is worked out by its type, its history and the activities.
 */
export interface Goods {
  id: string
  name: string
  kind: GoodsKind
  packSize: string
  /** Smallest package: 盒, 瓶, 袋 … */
  unit: string
  manufacturer: string
  brandId: string
  brandName: string
  categoryId: string
  barcode: string
  approvalNumber: string
  price: number
  retailPrice: number
  settlementPrice: number
  ladder: PriceLadder | null
  stock: number
  onSale: boolean
  middlePackaging: number
  packageQuantity: number
  /** Sold in whole middle packages only. */
  byMiddlePackage: boolean
  /** Quantities above these percentages of a package are rounded to whole ones; null: never. */
  middleFrom: number | null
  packageFrom: number | null
  /** Least quantity of a purchase, its steps, and the most of one order. */
  purchaseNumber: number
  stepNumber: number
  maxNumber: number | null
  healthCareType: number
  countryCode: string
  /** Store types that may buy it, as the sum of `CustomerTypeCode` values. */
  scope: number
  scopeNames: string[]
  needsFiling: boolean
  isNew: boolean
  isNearExpiry: boolean
  isSecondary: boolean
  priceGuarantee: boolean
  /** Overall planning, essential drugs, central procurement and the hospital line. */
  isPlanned: boolean
  isBaseDrug: boolean
  isGathered: boolean
  isHospitalLine: boolean
  /** Pieces sold last month. */
  sales: number
  madeOn: string
  expiresOn: string
  /** Expected arrival of sold-out goods. */
  arrivesAt?: string
}

export interface Category {
  id: string
  name: string
  parentId: string
}

const EVERYBODY = 511
const MEDICAL = 1 + 2 + 4 + 32 + 64

const kinds: Record<string, GoodsKind> = {
  西药: 'medicine',
  中成药: 'medicine',
  中药饮片: 'herb',
  医疗器械: 'device',
  医用耗材: 'supply',
}
const scopes: Record<string, string> = {
  西药: '化学药制剂',
  中成药: '中成药',
  中药饮片: '中药饮片',
  医疗器械: '二类医疗器械',
  医用耗材: '二类医疗器械',
}
/** What a package is called that the price list counts by its contents. */
const packages: Record<string, string> = {
  片: '盒',
  粒: '盒',
  袋: '盒',
  丸: '盒',
  支: '盒',
  贴: '盒',
  瓶: '盒',
  套: '盒',
  卷: '包',
  只: '盒',
  个: '包',
}

/** EAN-13: 69, the goods' number and the check digit. */
function barcodeOf(number: number) {
  const digits = `69${String(4_120_000_000 + number * 7919).padStart(10, '0')}`
  const sum = [...digits].reduce((total, digit, index) => total + Number(digit) * (index % 2 ? 3 : 1), 0)
  return digits + ((10 - (sum % 10)) % 10)
}

function approvalOf(top: string, number: number) {
  const serial = String(20_013_000 + number * 137)
  if (top === '中药饮片') return '/'
  return top === '西药'
    ? `国药准字H${serial}`
    : top === '中成药'
      ? `国药准字Z${serial}`
      : `川械注准2021${String(2_140_000 + number)}`
}

const pick = <T>(list: readonly T[], number: number) => list[number % list.length]
/** One in `count`, spread over the range; `shift` keeps the marks from falling on the same goods. */
const oneIn = (count: number, number: number, shift: number) => (number + shift) % count === 0

function goodsOfLine(number: number, top: string, categoryId: string, name: string, size: string): Goods {
  const [, contents, text, marks] = /^(.+)@([\d.]+)([!^#]*)$/.exec(size)!
  const price = Number(text)
  const kind = kinds[top]
  const counted = /^(\S)\*/.exec(contents)?.[1]
  const unit = counted ? packages[counted] : contents.split(' ')[0]
  const packSize = counted
    ? contents.replace(/^(\S)\*(\d+) ?(.*)$/, (_, one, count, each) => `${each ? `${each}*` : ''}${count}${one}`)
    : contents.split(' ').slice(1).join(' ')
  const [manufacturer, brandName] =
    kind === 'medicine' || kind === 'herb' ? pick(makers.slice(0, 9), number * 5) : pick(makers.slice(9), number)
  const dear = price > 40
  const packaged = !dear && !oneIn(3, number, 0)
  const soldOut = oneIn(31, number, 7)
  const isNearExpiry = kind === 'medicine' && oneIn(17, number, 5)
  const today = parseDate(undefined)
  return {
    id: String(500_000 + number),
    name,
    kind,
    packSize,
    unit,
    manufacturer,
    brandName,
    brandId: String(8001 + makers.findIndex(([maker]) => maker === manufacturer)),
    categoryId,
    barcode: barcodeOf(number),
    approvalNumber: approvalOf(top, number),
    price,
    retailPrice: round(mul(price, 1.22 + (number % 5) * 0.07, 1), 1),
    settlementPrice: kind === 'medicine' && oneIn(6, number, 2) ? mul(price, 1.12) : 0,
    ladder: oneIn(19, number, 3)
      ? [
          { count: 10, price },
          { count: 50, price: cut(mul(price, 0.97, 4)) },
          { count: 9999, price: cut(mul(price, 0.93, 4)) },
        ]
      : null,
    stock: soldOut ? 0 : oneIn(23, number, 11) ? 36 : 3000 + ((number * 373) % 9000),
    onSale: number !== 96,
    middlePackaging: packaged ? 10 : 1,
    packageQuantity: packaged ? 100 : dear ? 20 : 200,
    byMiddlePackage: packaged && oneIn(29, number, 1),
    middleFrom: packaged && oneIn(4, number, 1) ? 50 : null,
    packageFrom: packaged && oneIn(8, number, 1) ? 80 : null,
    purchaseNumber: price < 3 ? 5 : oneIn(13, number, 4) ? 2 : 1,
    stepNumber: price < 3 ? 5 : 1,
    maxNumber: oneIn(11, number, 6) ? pick([20, 50, 100], number) : null,
    healthCareType: kind === 'medicine' ? pick([2, 4, 1, 4, 8], number) : 1,
    countryCode: kind === 'medicine' && oneIn(4, number, 0) ? `XJ01CA04${String(number).padStart(4, '0')}` : '',
    scope: marks.includes('!') ? MEDICAL : EVERYBODY,
    scopeNames: [scopes[top]],
    needsFiling: marks.includes('^'),
    isSecondary: marks.includes('#'),
    isNew: oneIn(12, number, 8),
    isNearExpiry,
    priceGuarantee: oneIn(9, number, 5),
    isPlanned: kind === 'medicine' && oneIn(9, number, 0),
    isBaseDrug: kind === 'medicine' && oneIn(5, number, 0),
    isGathered: kind === 'medicine' && oneIn(14, number, 0),
    isHospitalLine: kind === 'medicine' && oneIn(16, number, 0),
    sales: ((number * 7919) % 4800) + 120,
    madeOn: formatDate(today.subtract(40 + (number % 200), 'day'), 'YYYY-MM-DD'),
    expiresOn: formatDate(isNearExpiry ? today.add(5, 'month') : today.add(14 + (number % 16), 'month'), 'YYYY-MM-DD'),
    arrivesAt: soldOut && number % 2 ? formatDate(today.add(2 + (number % 3), 'day')) : undefined,
  }
}

function seed() {
  const categories: Category[] = []
  const goods: Goods[] = []
  let top = ''
  for (const line of range.trim().split('\n')) {
    const [name, ...sizes] = line.split('|')
    if (sizes.length) {
      const categoryId = categories.at(-1)!.id
      for (const size of sizes) goods.push(goodsOfLine(goods.length + 1, top, categoryId, name, size))
      continue
    }
    const [parent, child] = name.split('/')
    if (parent !== top)
      categories.push({
        id: String(11 + categories.filter(({ parentId }) => !parentId).length),
        name: (top = parent),
        parentId: '',
      })
    const parentId = categories.findLast((category) => !category.parentId)!.id
    const count = categories.filter((category) => category.parentId === parentId).length
    categories.push({ id: `${parentId}${String(count + 1).padStart(2, '0')}`, name: child, parentId })
  }
  return { categories, goods, byId: new Map(goods.map((one) => [one.id, one])) }
}

const catalogue = remember(seed)

/** What each mall sells, by top category; malls that aren't named sell everything. */
const assortments: Record<string, string[]> = {
  1002: ['西药', '中成药', '中药饮片', '医用耗材'],
  1003: ['医疗器械', '医用耗材'],
  pyx: ['西药', '中成药'],
}

export const goodsById = (id: string) => catalogue().byId.get(String(id))
export const categories = () => catalogue().categories
export const topCategoryOf = (goods: Goods) => categories().find(({ id }) => id === goods.categoryId.slice(0, 2))!

/** The goods of a mall, in the catalogue's order. Numbers run from 500001; the later ones are devices and supplies. */
export function goodsOf(divisionId: string): Goods[] {
  const sold = assortments[divisionId]
  return sold ? catalogue().goods.filter((goods) => sold.includes(topCategoryOf(goods).name)) : catalogue().goods
}

export interface Brand {
  id: string
  name: string
  manufacturer: string
  logo: string
}
export const brands: Brand[] = makers.map(([manufacturer, name], index) => ({
  id: String(8001 + index),
  name,
  manufacturer,
  logo: `/pictures/brand/${8001 + index}.svg`,
}))
