import type { ControlInfo } from '../../src/core/commerce.ts'
import { formatDate, parseDate } from '../../src/core/dates.ts'
import { Refusal } from '../services.ts'
import { remember } from './memory.ts'
import type { Store } from './model.ts'
import type { Session } from './sessions.ts'
import { storeOf, TOURIST_STORE } from './stores.ts'

/** What a store has done and may do as a buyer. */
export interface Customer {
  /** Goods that it has bought, with the time of the last order. */
  bought: Map<string, string>
  orderCount: number
  paidTotal: number
  favourites: Set<string>
  /** Sold-out goods whose arrival it wants to hear of. */
  awaited: Set<string>
  /** What it has searched for, the newest first. */
  searches: string[]
  /** Filings of controlled goods, by `PurchaseType`. */
  filings: Map<string, number>
  /** Goods under exclusive sale: its own, and those that belong to another store. */
  exclusive: Map<string, ControlInfo | 'other'>
  /** Its documents have run out: it can't order medicines before they are renewed. */
  documentsExpired: boolean
}

/** Who buys: a store in one of its malls. */
export interface Buyer {
  store: Store
  divisionId: string
  customer: Customer
}

const day = (days: number) => formatDate(parseDate(undefined).add(days, 'day'), 'YYYY-MM-DD')
const number = (goods: number) => String(500_000 + goods)

/** What the seeded stores have bought so far, and their standing. */
interface History {
  bought: number[]
  orderCount: number
  paidTotal: number
  /** Of what it has bought, the first so many. */
  favourites?: number
  /** Filings of controlled goods, by `PurchaseType`. */
  filings?: [goods: number, state: number][]
  /** Goods whose exclusive sale ends in so many days, beside those that every store has. */
  exclusive?: [goods: number, days: number][]
}
const run = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, index) => from + index)

const histories: Record<string, History> = {
  20011: {
    bought: [1, 6, 20, 37, 41, 57, 97, 141, 197, 207, 39, 94, 226, 227, 228, 229, 230, 231],
    orderCount: 18,
    paidTotal: 12_680.5,
    // 226 has been bought once without any.
    filings: [
      [227, 1],
      [228, 2],
      [229, 3],
      [230, 4],
      [231, 5],
    ],
  },
  20021: { bought: [2, 29, 64, 99, 109, 118, 136, 199], orderCount: 42, paidTotal: 58_210 },
  20022: { bought: [3, 26, 101, 163, 191], orderCount: 7, paidTotal: 4_920 },
  20071: {
    bought: [1, 2, 3, 20, 26, 64, 97, 141, 176, 191, 207, ...run(103, 111), ...run(150, 170)],
    orderCount: 166,
    paidTotal: 812_400,
    favourites: 36,
    exclusive: run(150, 170).map((goods, index) => [goods, 4 + index * 3]),
  },
}

function seed(store: Store): Customer {
  const {
    bought = [],
    orderCount = 0,
    paidTotal = 0,
    favourites = 5,
    filings = [],
    exclusive = [],
  }: Partial<History> = histories[store.origin] ?? {}
  return {
    bought: new Map(
      bought.map((goods, index) => [number(goods), formatDate(parseDate(undefined).subtract(3 + index * 6, 'day'))]),
    ),
    orderCount,
    paidTotal,
    documentsExpired: store.origin === '20023',
    favourites: new Set(bought.slice(0, favourites).map(number)),
    awaited: new Set(),
    searches: bought.length ? ['阿莫西林', '感冒灵颗粒', '血压计'] : [],
    filings: new Map([
      [number(69), store.customerType === 32 ? 2 : 0],
      ...filings.map(([goods, state]) => [number(goods), state] as const),
    ]),
    exclusive: new Map<string, ControlInfo | 'other'>([
      [number(67), { isControl: true, releaseTime: day(12), loseTime: day(42), expirationDays: 15 }],
      [number(121), { isControl: true, releaseTime: day(-3), loseTime: day(27), expirationDays: 15 }],
      [number(135), { isControl: false, releaseTime: day(60), loseTime: day(90), expirationDays: 15 }],
      [number(138), 'other'],
      ...exclusive.map(
        ([goods, days]) =>
          [
            number(goods),
            { isControl: true, releaseTime: day(days), loseTime: day(days + 30), expirationDays: 15 },
          ] as const,
      ),
    ]),
  }
}

/** A store's own exclusive sale of a goods, while it lasts. */
export function ownSaleOf({ id }: { id: string }, { customer }: Pick<Buyer, 'customer'>): ControlInfo | undefined {
  const control = customer.exclusive.get(id)
  return control && control !== 'other' && control.isControl ? control : undefined
}

const customers = remember(() => new Map<string, Customer>())

export function customerOf(store: Store): Customer {
  const known = customers().get(store.id) ?? seed(store)
  customers().set(store.id, known)
  return known
}

/** A visitor without a store sees the mall as the tourists' store does. */
export function buyerOf(session?: Session): Buyer {
  const store = storeOf(session?.storeId ?? TOURIST_STORE)!
  return { store, divisionId: session?.divisionId ?? '1001', customer: customerOf(store) }
}

/** The same for what only a store of one's own may do. */
export function ownBuyer(session?: Session): Buyer {
  if (!session?.storeId || session.tourist) throw new Refusal('请先登录并选择门店')
  return buyerOf(session)
}
