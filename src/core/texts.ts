import { uniqBy } from 'es-toolkit'
import { parseDate } from './dates'
import { fixed } from './money'

/** Template helpers for numbers, dates and texts that must fit their place. */
export const money = (value: unknown) => (typeof value === 'number' ? fixed(value) : value)

export function max(value: unknown, length: number) {
  const text = value ? String(value) : ''
  return text.length > length ? `${text.slice(0, length)}..` : text
}

/** Large numbers as people say them: 12345 is 1.2万+, 1500 is 1000+. */
export function count(value: unknown) {
  if (typeof value !== 'number' || value <= 9) return value
  if (value > 9999) return `${Math.round(value / 1000) / 10}万+`
  const unit = value > 999 ? 1000 : value > 99 ? 100 : 10
  return `${Math.floor(value / unit) * unit}+`
}

export function fomatDate(value?: string | number) {
  if (!value) return undefined
  const date = parseDate(value)
  return date.isSame(parseDate(undefined), 'day') ? `今天 ${date.format('HH:mm')}` : date.format('MM-DD HH:mm')
}

/** Latin letters and the first number of a text: what is drawn half as wide. */
export const getCharNumCount = (text: string) =>
  (text.match(/[A-Za-z]/g)?.length ?? 0) + (/\d+(\.\d+)?/.exec(text)?.[0].length ?? 0)

export function _truncature(text?: string, limit?: number) {
  if (!text || !limit) return undefined
  return text.length - getCharNumCount(text) / 2 > limit ? `${text.slice(0, limit)}...` : text
}

export function _showProductTitle(name = '', operationName = '', length = 10) {
  const title = operationName || name
  return title.length > length ? `${title.slice(0, length)}...` : title
}

export const _showProductPicture = (picture?: string, fallback?: string) => picture || fallback || ''
export const _getPic = (address: string, _size?: unknown) => address

/** The part of a text between the first two occurrences of a marker. */
export const getQueryString = (text: string, marker: string): string | undefined => text.split(marker)[1]

export const Minimum = (a: number, b: number, c: number) => Math.min(a, b, c)

/** How many characters must change to turn one text into the other. */
export function strSimilarity2Number(first: string, second: string) {
  let row = Array.from({ length: second.length + 1 }, (_, index) => index)
  for (let i = 1; i <= first.length; i++) {
    const next = [i]
    for (let j = 1; j <= second.length; j++) {
      next[j] = Minimum(row[j] + 1, next[j - 1] + 1, row[j - 1] + (first[i - 1] === second[j - 1] ? 0 : 1))
    }
    row = next
  }
  return row[second.length]
}

export function removeDuplicateObj<T extends Record<string, any>>(list: T[], listWanted: true, key?: string): T[]
export function removeDuplicateObj<T extends Record<string, any>>(list: T[], listWanted?: false, key?: string): number
export function removeDuplicateObj<T extends Record<string, any>>(list: T[], listWanted = false, key = 'commodityId') {
  const first = uniqBy(list, (item) => item[key])
  return listWanted ? first : first.length
}

/** Fits a typed quantity to the goods' limits; never to more than was asked. */
export function _toAddCarCheckLimit(wanted: number, minimum = 0, step?: number, maximum?: number) {
  if (!maximum || wanted < maximum || wanted === minimum) return wanted
  if (!step || wanted === maximum) return maximum
  return minimum + step * Math.floor((maximum - minimum) / step)
}

/** An older list item as the record that goods cards take. */
export function _itemToGoods(item: Record<string, any>) {
  const goods = item.Goods ?? item
  return Object.assign(goods, {
    Id: goods.Id,
    cartNum: 0,
    img: item.Goods ? item.ItemImage || goods.Logo : item.Logo,
    name: _showProductTitle(goods.SkuName, goods.OperationName),
  })
}
