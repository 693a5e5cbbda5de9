import { fixed } from './money'

/** Template helpers for numbers and texts that must fit their place. */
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

/** Latin letters and the first number of a text: what is drawn half as wide. */
const getCharNumCount = (text: string) =>
  (text.match(/[A-Za-z]/g)?.length ?? 0) + (/\d+(\.\d+)?/.exec(text)?.[0].length ?? 0)

export function _truncature(text?: string, limit?: number) {
  if (!text || !limit) return undefined
  return text.length - getCharNumCount(text) / 2 > limit ? `${text.slice(0, limit)}...` : text
}

export function _showProductTitle(name = '', operationName = '', length = 10) {
  const title = operationName || name
  return title.length > length ? `${title.slice(0, length)}...` : title
}

/** How many characters must change to turn one text into the other. */
export function strSimilarity2Number(first: string, second: string) {
  let row = Array.from({ length: second.length + 1 }, (_, index) => index)
  for (let i = 1; i <= first.length; i++) {
    const next = [i]
    for (let j = 1; j <= second.length; j++) {
      next[j] = Math.min(row[j] + 1, next[j - 1] + 1, row[j - 1] + (first[i - 1] === second[j - 1] ? 0 : 1))
    }
    row = next
  }
  return row[second.length]
}

/** Fits a typed quantity to the goods' limits; never to more than was asked. */
export function _toAddCarCheckLimit(wanted: number, minimum = 0, step?: number, maximum?: number) {
  if (!maximum || wanted < maximum || wanted === minimum) return wanted
  if (!step || wanted === maximum) return maximum
  return minimum + step * Math.floor((maximum - minimum) / step)
}
