/**
 * Builds SVG markup as plain strings. The small helpers return one element apiece, callers join
 * these into a body, and the body goes into a full document that sets the font list for the texts
 * inside it. Text content is escaped on the way, while ids, colours, paths and extra attributes go
 * in as given, so callers must pass values fit for an attribute. The font names stand in single
 * quotes because the list sits inside a double-quoted attribute.
 */
const fonts = "'PingFang SC','Noto Sans CJK SC','Source Han Sans SC','Microsoft YaHei',sans-serif"

/** In a place of other proportions it stays whole, or is cut where it `covers` its place; it is never stretched. */
export const svg = (width: number, height: number, body: string, covers = false) =>
  `<svg xmlns="http://www.w3.org/2000/svg" preserveAspectRatio="xMidYMid ${covers ? 'slice' : 'meet'}" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}" font-family="${fonts}">${body}</svg>`

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' }
/**
 * One pass replaces every special character once, so the ampersand of an entity just written is
 * not escaped again.
 */
export const escape = (text: string) => text.replace(/[&<>"]/g, (letter) => entities[letter])

/** The same text always gives the same number. */
export const numberOf = (text: string) =>
  [...text].reduce((sum, letter) => (sum * 31 + letter.codePointAt(0)!) >>> 0, 7)
/**
 * The remainder wraps the number round the list: 7 with three entries gives index 1. It must be
 * whole and not negative, and an empty list gives undefined.
 */
export const pick = <T>(list: readonly T[], number: number) => list[number % list.length]

/** Width of a text in units of its type size. */
export const widthOf = (text: string) =>
  [...text].reduce((sum, letter) => sum + (letter.codePointAt(0)! > 0x2e7f ? 1 : 0.58), 0)

interface Type {
  size: number
  colour: string
  weight?: number
  anchor?: 'start' | 'middle' | 'end'
  spacing?: number
  opacity?: number
}
export const write = (
  x: number,
  y: number,
  text: string,
  { size, colour, weight = 400, anchor = 'start', spacing, opacity }: Type,
) =>
  `<text x="${x}" y="${y}" font-size="${size}" fill="${colour}" font-weight="${weight}" text-anchor="${anchor}"${spacing ? ` letter-spacing="${spacing}"` : ''}${opacity ? ` opacity="${opacity}"` : ''}>${escape(text)}</text>`

/** From top to bottom, or from left to right. */
export const gradient = (id: string, from: string, to: string, across = false) =>
  `<linearGradient id="${id}" x1="0" y1="0" x2="${across ? 1 : 0}" y2="${across ? 0 : 1}"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`

export const box = (x: number, y: number, width: number, height: number, fill: string, radius = 0, more = '') =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${fill}" ${more}/>`
export const dot = (x: number, y: number, radius: number, fill: string, more = '') =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}" ${more}/>`
export const shape = (path: string, fill: string, more = '') => `<path d="${path}" fill="${fill}" ${more}/>`
export const line = (path: string, colour: string, width: number, more = '') =>
  `<path d="${path}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" ${more}/>`
/**
 * Transforms act from right to left: the body is scaled, turned about its own origin, then moved,
 * so x and y are not scaled themselves.
 */
export const at = (x: number, y: number, body: string, turn = 0, scale = 1) =>
  `<g transform="translate(${x} ${y})${turn ? ` rotate(${turn})` : ''}${scale === 1 ? '' : ` scale(${scale})`}">${body}</g>`
