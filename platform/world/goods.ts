import type { PriceLadder } from '../../src/core/commerce.ts'
import { remember } from './memory.ts'
import { goodsOfEntry, readPriceList, type Entry } from './priceList.ts'
import { makers } from './seed/goods.ts'

export type GoodsKind = 'medicine' | 'herb' | 'device' | 'supply' | 'care'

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
  /** Of the second level … */
  categoryId: string
  /** … and of the deepest; its id begins with those of the categories above. */
  classId: string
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

interface Catalogue {
  categories: Map<string, Category>
  entries: Entry[]
  goods: Goods[]
  byId: Map<string, Goods>
  /** What each mall sells: the same list for as long as nothing is added. */
  sold: Map<string, Goods[]>
}

function seed(): Catalogue {
  const { categories, entries } = readPriceList()
  const goods = entries.map((entry, index) => goodsOfEntry(index + 1, entry))
  return {
    categories: new Map(categories.map((one) => [one.id, one])),
    entries,
    goods,
    byId: new Map(goods.map((one) => [one.id, one])),
    sold: new Map(),
  }
}

const catalogue = remember(seed)

/** Adds goods of further makers until there are so many. */
export function growCatalogue(count: number) {
  const { entries, goods, byId, sold } = catalogue()
  while (goods.length < count) {
    const [place, variant] = [goods.length % entries.length, Math.floor(goods.length / entries.length)]
    const one = goodsOfEntry(goods.length + 1, entries[place], variant)
    goods.push(one)
    byId.set(one.id, one)
  }
  sold.clear()
  return goods.length
}

/** What each mall sells, by top category; malls that aren't named sell everything. */
const assortments: Record<string, string[]> = {
  1002: ['西药', '中成药', '中药饮片', '医用耗材'],
  1003: ['医疗器械', '医用耗材'],
  pyx: ['西药', '中成药'],
}

export const goodsById = (id: string) => catalogue().byId.get(String(id))
export const categories = () => [...catalogue().categories.values()]
export const categoryById = (id: string) => catalogue().categories.get(id)!
/** From the top down to the goods' own class. */
export const categoriesOf = ({ classId }: Pick<Goods, 'classId'>) =>
  [2, 4, 6].filter((length) => length <= classId.length).map((length) => categoryById(classId.slice(0, length)))

/** Whether a mall has such a category at all, empty or not. */
export const keepsCategory = (divisionId: string, id: string) =>
  assortments[divisionId]?.includes(categoryById(id.slice(0, 2)).name) ?? true

/** The goods of a mall, in the catalogue's order. Numbers run from 500001; the price list's are the first. */
export function goodsOf(divisionId: string): Goods[] {
  const { goods, sold } = catalogue()
  const list = sold.get(divisionId) ?? goods.filter(({ classId }) => keepsCategory(divisionId, classId))
  sold.set(divisionId, list)
  return list
}

export const isSold = (goods: Goods | undefined, divisionId: string): goods is Goods =>
  !!goods && keepsCategory(divisionId, goods.classId)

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
