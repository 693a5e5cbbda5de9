import { activitiesOf, offerIn, termsOf, unitPrice } from './activities.ts'
import { ownSaleOf, type Buyer } from './customers.ts'
import type { Goods } from './goods.ts'
import { matcher } from './spelling.ts'

/** A list's question, as the client sends it; which of the many fields come depends on the screen. */
export interface GoodsQuery {
  Keywords?: string
  OperationalClassifyId?: string
  BrandIds?: string | string[]
  InventoryIsEnough?: string
  IsPromotion?: string
  IsInBusinessScope?: string
  IsNewProduct?: string
  /** 1 normal price, 2 on offer, 3 with a ladder. */
  PriceType?: string
  /** Sum of the wanted insurance classes. */
  HealthCareTypes?: string
  isMedicalOverallPlanning?: string
  isMedicalBaseDrug?: string
  isMedicalGather?: string
  commodityType?: string | string[]
  isOverallPlanning?: string | string[]
  /** Exclusive sales: what could become the store's, what is, and all the rest; false leaves them out. */
  CanControl?: string
  IsMyControl?: string
  Uncontrolled?: string
  /** 1 price, 2 sales; `OrderBy` 0 rising, 1 falling. */
  SortField?: string
  OrderBy?: string
}

type Condition = (goods: Goods) => boolean

/** Every word must be found, in the name, with the maker or as a number on the package. */
const conditionsOfWords = (keywords = ''): Condition[] =>
  keywords
    .split(/\s+/)
    .filter(Boolean)
    .map((word) => {
      const has = matcher(word)
      const isNumber = /\d{3}/.test(word)
      return ({ name, manufacturer, brandName, barcode, approvalNumber }) =>
        has(name) ||
        manufacturer.includes(word) ||
        brandName.includes(word) ||
        (isNumber && (barcode.includes(word) || approvalNumber.toUpperCase().includes(word.toUpperCase())))
    })

function exclusiveState(goods: Goods, buyer: Buyer): 'CanControl' | 'IsMyControl' | 'Uncontrolled' {
  if (ownSaleOf(goods, buyer)) return 'IsMyControl'
  return (buyer.customer.exclusive.get(goods.id) ?? 'other') === 'other' ? 'Uncontrolled' : 'CanControl'
}

function priceKind(goods: Goods, buyer: Buyer) {
  const { ladder, activities } = termsOf(goods, buyer)
  return ladder ? '3' : activities.length ? '2' : '1'
}

/** Only what is asked for costs time. */
function conditionsOf(query: GoodsQuery, buyer: Buyer): Condition[] {
  const on = (flag?: string) => flag === 'true'
  const insurance = Number(query.HealthCareTypes) || 0
  const among = (wanted: string | string[] | undefined, valueOf: (goods: Goods) => string): [boolean, Condition] => {
    const values = [wanted ?? []].flat().filter(Boolean)
    return [values.length > 0, (goods) => values.includes(valueOf(goods))]
  }
  const asked: [boolean, Condition][] = [
    [!!query.OperationalClassifyId, ({ classId }) => classId.startsWith(query.OperationalClassifyId!)],
    among(query.BrandIds, ({ brandId }) => brandId),
    [on(query.InventoryIsEnough), ({ stock }) => stock >= 1000],
    [on(query.IsInBusinessScope), ({ scope }) => !!(scope & buyer.store.customerType)],
    [on(query.IsNewProduct), ({ isNew }) => isNew],
    [insurance > 0, ({ healthCareType }) => !!(insurance & healthCareType)],
    [on(query.isMedicalOverallPlanning), ({ isPlanned }) => isPlanned],
    [on(query.isMedicalBaseDrug), ({ isBaseDrug }) => isBaseDrug],
    [on(query.isMedicalGather), ({ isGathered }) => isGathered],
    among(query.commodityType, ({ isSecondary }) => (isSecondary ? '5' : '0')),
    among(query.isOverallPlanning, ({ isPlanned }) => String(isPlanned)),
    [on(query.IsPromotion), (goods) => priceKind(goods, buyer) === '2'],
    [!!query.PriceType, (goods) => priceKind(goods, buyer) === query.PriceType],
    [
      [query.CanControl, query.IsMyControl, query.Uncontrolled].includes('false'),
      (goods) => query[exclusiveState(goods, buyer)] !== 'false',
    ],
  ]
  return [
    ({ onSale }) => onSale,
    ...asked.flatMap(([isAsked, condition]) => (isAsked ? condition : [])),
    ...conditionsOfWords(query.Keywords),
  ]
}

/** The price that the goods' card shows. */
function priceNow(goods: Goods, buyer: Buyer) {
  const [activity] = termsOf(goods, buyer).activities
  const offer = activity && offerIn(activity, goods)
  return offer ? unitPrice(activity, offer, goods) : goods.price
}

const sorted = { price: new WeakMap<Goods[], Goods[]>(), sales: new WeakMap<Goods[], Goods[]>() }
/** A mall's list stays the same for long: it is sorted once. */
function inOrder(from: Goods[], by: 'price' | 'sales') {
  const list = sorted[by].get(from) ?? [...from].sort((one, other) => one[by] - other[by])
  sorted[by].set(from, list)
  return list
}

/** From the order of their normal prices: only what is on offer has left its place. */
function byPriceNow(sorted: Goods[], buyer: Buyer) {
  const offered: { goods: Goods; price: number }[] = []
  const others: Goods[] = []
  for (const goods of sorted) {
    if (activitiesOf(goods, buyer).length) offered.push({ goods, price: priceNow(goods, buyer) })
    else others.push(goods)
  }
  offered.sort((one, other) => one.price - other.price)
  const merged: Goods[] = []
  for (const goods of others) {
    while (offered[0]?.price < goods.price) merged.push(offered.shift()!.goods)
    merged.push(goods)
  }
  return [...merged, ...offered.map(({ goods }) => goods)]
}

/** Of some goods, those that a list's filters let through, in the list's order. */
export function select(from: Goods[], query: GoodsQuery, buyer: Buyer): Goods[] {
  const field = ({ 1: 'price', 2: 'sales' } as const)[Number(query.SortField)]
  const conditions = conditionsOf(query, buyer)
  const found = (field ? inOrder(from, field) : from).filter((goods) => conditions.every((holds) => holds(goods)))
  const list = field === 'price' ? byPriceNow(found, buyer) : found
  return field && query.OrderBy === '1' ? list.reverse() : list
}
