/*
 * Turns the text of the price list into categories and entries, and an entry into complete goods.
 * The two exported functions don't call each other: a caller reads the list first and then passes
 * each entry on with a number of its choice. Nearly all properties that the entry lacks are worked
 * out from that number by remainders, so the same number and entry give the same goods again,
 * apart from dates, which count from the day of the call.
 */
import { formatDate, parseDate } from '../../src/core/dates.ts'
import { cut, mul, round } from '../../src/core/money.ts'
import type { Category, Goods, GoodsKind } from './goods.ts'
import { makers, range } from './seed/goods.ts'

/** A line of the price list for one size, with its place in the tree. */
export interface Entry {
  /**
   * Must be a key of `kinds` and `scopes`, because both are looked up by it.
   */
  top: string
  categoryId: string
  classId: string
  name: string
  /**
   * Still unparsed: contents, `@`, price and optional marks, which `goodsOfEntry` takes apart.
   */
  size: string
}

const EVERYBODY = 511
const MEDICAL = 1 + 2 + 4 + 32 + 64

const kinds: Record<string, GoodsKind> = {
  西药: 'medicine',
  中成药: 'medicine',
  中药饮片: 'herb',
  医疗器械: 'device',
  医用耗材: 'supply',
  营养保健: 'care',
  个人护理: 'care',
}
const scopes: Record<string, string> = {
  西药: '化学药制剂',
  中成药: '中成药',
  中药饮片: '中药饮片',
  医疗器械: '二类医疗器械',
  医用耗材: '二类医疗器械',
  营养保健: '保健食品',
  个人护理: '日用百货',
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
  // Number 1 gives 694120007919 with a weighted sum of 104, so the check digit is 6. The outer
  // remainder turns a 10 into 0 when the sum ends in 0.
  return digits + ((10 - (sum % 10)) % 10)
}

function approvalOf(top: string, number: number) {
  const serial = String(20_013_000 + number * 137)
  const numbers: Record<string, string> = {
    西药: `国药准字H${serial}`,
    中成药: `国药准字Z${serial}`,
    中药饮片: '/',
    营养保健: `国食健注G${serial}`,
    个人护理: '/',
  }
  // Only device and supply categories get here; '/' is a value of its own and does not fall
  // through.
  return numbers[top] ?? `川械注准2021${String(2_140_000 + number)}`
}

const pick = <T>(list: readonly T[], number: number) => list[number % list.length]
/** One in `count`, spread over the range; `shift` keeps the marks from falling on the same goods. */
const oneIn = (count: number, number: number, shift: number) => (number + shift) % count === 0

/** Whose goods are of which kind. */
const makersOf = (top: string) =>
  top === '营养保健'
    ? makers.slice(12, 14)
    : top === '个人护理'
      ? makers.slice(14)
      : top.startsWith('医')
        ? makers.slice(9, 12)
        : makers.slice(0, 9)

/**
 * `variant` 1 and on: the same goods from another maker and, once every maker has had its turn, in larger packs, for
 * catalogues larger than the price list.
 */
export function goodsOfEntry(number: number, { top, categoryId, classId, name, size }: Entry, variant = 0): Goods {
  // A size that doesn't fit this pattern throws here, so each one needs a price after `@`.
  const [, contents, text, marks] = /^(.+)@([\d.]+)([!^#]*)$/.exec(size)!
  const kind = kinds[top]
  const pool = makersOf(top)
  // With nine makers, variants 0 to 8 are single packs and 9 to 17 double ones; the price grows
  // with them.
  const packs = 1 + Math.floor(variant / pool.length)
  const price = mul(Number(text), packs)
  // Set when the contents start with one character and `*`, meaning that pieces are counted. 片*24
  // becomes 24片 in a 盒, and 支*6 10ml becomes 10ml*6支. Otherwise the first word is the unit and the
  // remainder the pack size.
  const counted = /^(\S)\*/.exec(contents)?.[1]
  const unit = counted ? packages[counted] : contents.split(' ')[0]
  const onePack = counted
    ? contents.replace(/^(\S)\*(\d+) ?(.*)$/, (_, one, count, each) => `${each ? `${each}*` : ''}${count}${one}`)
    : contents.split(' ').slice(1).join(' ')
  const packSize = packs > 1 ? `${onePack}*${packs}${unit}` : onePack
  // In leaps among the many: two sizes of a medicine rarely come from one maker.
  const leap = kind === 'medicine' || kind === 'herb' ? 5 : 1
  const [manufacturer, brandName] = pick(pool, number * leap + variant)
  const dear = price > 40
  // Goods above 40, and every third number, have no middle package; the rules about middle and
  // whole packages below hold only where this is true.
  const packaged = !dear && !oneIn(3, number, 0)
  const soldOut = oneIn(31, number, 7)
  const isNearExpiry = kind === 'medicine' && oneIn(17, number, 5)
  const today = parseDate(undefined)
  // The id is 500000 plus the number, which the package seeds rely on, so renumbering entries
  // changes what packages contain. Sold-out goods get an arrival date only for odd numbers: 55 is
  // sold out, since 55 + 7 divides by 31, and arrives after 2 + 1 days.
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
    classId,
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

/** The price list as it reads: its categories, and its goods in their order. */
export function readPriceList() {
  const categories: Category[] = []
  const entries: Entry[] = []
  // Returns the id of a category under its parent and adds it only when the name is new there, so
  // repeated headings share one. Ids extend the parent's: the first top category is 11, its first
  // child 1101. Filters by the start of `classId` depend on this.
  const open = (name: string, parentId = '') => {
    const siblings = categories.filter((one) => one.parentId === parentId)
    const known = siblings.find((one) => one.name === name)
    if (known) return known.id
    const id = parentId ? parentId + String(siblings.length + 1).padStart(2, '0') : String(11 + siblings.length)
    categories.push({ id, name, parentId })
    return id
  }
  // These three carry the latest headings from line to line, so a goods line belongs to whatever
  // was opened above it.
  let top = ''
  let categoryId = ''
  let classId = ''
  for (const line of range.trim().split('\n')) {
    const [name, ...sizes] = line.split('|')
    // A line with `|` is goods, one entry for each size.
    if (sizes.length) entries.push(...sizes.map((size) => ({ top, categoryId, classId, name, size })))
    else if (name.startsWith('- ')) classId = open(name.slice(2), categoryId)
    else {
      const [parent, child] = name.split('/')
      top = parent
      // The parent is opened first, as the child needs its id. Resetting `classId` puts goods that
      // come before any "- " line directly under the child, not under the previous class.
      categoryId = classId = open(child, open(parent))
    }
  }
  return { categories, entries }
}
