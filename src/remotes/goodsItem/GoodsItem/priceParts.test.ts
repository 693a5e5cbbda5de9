/*
 * Checks the price line of a goods card across activities and places. Each row runs twice, for a
 * buyer and for a tourist, whose line may differ in nothing but the hidden amounts. Parts are
 * compared by their text, joined with spaces, so their `look` isn't covered.
 */
import { expect, it } from 'vitest'
import { activity, goods } from '../buying/samples'
import { priceParts, type CardPlace, type GoodsItemRecord } from './priceParts'

/**
 * The two prices differ so that the expected text shows which one was used: 15 is the current one,
 * 20 the one struck out.
 */
const record = (more: Partial<GoodsItemRecord> = {}) =>
  goods({ price: 20, priceLimit: 15, ...more } as GoodsItemRecord) as GoodsItemRecord
/**
 * The step's value of 12 appears where a collective sale lowers the price, as with discount types
 * 51 and 53; with 52 the line stays at 20.
 */
const under = (activityType: number, discountType = 1) =>
  activity({
    activityType,
    activityInfo: { discountType },
    rule: [{ id: 'a1', sort: 1, ladder: [{ preferentialValue: 12 }] }],
  })
/**
 * An empty place falls back to a horizontal card in a list.
 */
const row: CardPlace = {}
const cart: CardPlace = { fromPage: 'cart' }
const tile: CardPlace = { mode: 'vertical', fromPage: 'floor' }
const reduced = record({ discountPrice: 9.5 })

it.each<[string, GoodsItemRecord, ReturnType<typeof under> | undefined, CardPlace, string]>([
  ['no activity', record(), undefined, row, '¥15'],
  ['special price', record(), under(1), row, '特价 ¥15 ¥20'],
  ['special price on a seckill floor', record(), under(1), { isSkillFloor: true }, '特价 ¥15'],
  ['full reduction', reduced, under(2), row, '¥15 折后¥9.5起'],
  ['exchange', record({ tradeInPrice: 3 }), under(7), row, '¥15 换购价¥3'],
  ['seckill in the cart', record(), under(5), cart, '秒杀价 ¥15 ¥20'],
  ['price ladder in the cart', record({ priceLadder: [{ count: 1, price: 15 }] }), undefined, cart, '¥15 ¥20'],
  ['collective sale that lowers the price', record(), under(8, 51), row, '最低 ¥12 起 ¥20'],
  ['collective sale that returns coupons', record(), under(8, 52), row, '¥20'],
  ['no longer valid', record(), under(1), { ...cart, isInvalid: true }, '¥15'],
  ['tile: collective sale', record(), under(8, 53), tile, '¥12 起'],
  ['tile: full reduction on a narrow one', reduced, under(2), { ...tile, floorModel: 'card' }, '折后\n¥9.5起'],
  ['tile: special price on a floor', record({ originalPrice: 21 }), under(1), tile, '¥15 原供货价¥21'],
  ['tile: special price elsewhere', record(), under(1), { mode: 'vertical' }, '¥15 ¥20'],
  ['tile: seckill floor', record(), under(5), { ...tile, isSkillFloor: true, floorModel: 'card' }, '¥15.00'],
  ['tile: sold to another store', record({ isControl: true }), under(1), tile, '商品已被专销'],
])('%s', (_, goods, offer, place, text) => {
  const parts = (isTourist: boolean) => priceParts(goods, offer, place, isTourist).map((part) => part.text)
  expect(parts(false).join(' ')).toBe(text)
  // The pattern replaces digits and points after each ¥, so labels, spaces and line breaks must be
  // the same for a tourist; ¥15.00 becomes ¥??? as a whole.
  expect(parts(true).join(' ')).toBe(text.replace(/¥[\d.]+/g, '¥???'))
})
