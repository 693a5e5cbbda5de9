type Params = Record<string, unknown>

const isRecord = (value: unknown): value is Params =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
const counts = (value: unknown) => typeof value === 'number' || typeof value === 'boolean' || !!value

/** A copy without what says nothing: empty texts and absent values, at every depth. 0 and false stay. */
export function cleanParams<T>(params: T): T {
  if (Array.isArray(params)) return params.filter(counts).map(cleanParams) as T
  if (!isRecord(params)) return params
  return Object.fromEntries(
    Object.entries(params)
      .filter(([, value]) => counts(value))
      .map(([key, value]) => [key, cleanParams(value)]),
  ) as T
}

/** A value as one part of an address. Half a character, as a text cut to its length may end with, can't be encoded. */
export const encodePart = (value: unknown) => encodeURIComponent(String(value ?? '').replace(/[\uD800-\uDFFF]/gu, ''))

/** Lists as repeated keys: `ids=1&ids=2`; records as `a[b]=1`. */
export function encodeQuery(params: unknown): string {
  const pairs: string[] = []
  const put = (key: string, value: unknown): void => {
    if (value === undefined || value === null) return
    if (Array.isArray(value)) value.forEach((item) => put(key, item))
    else if (isRecord(value)) Object.entries(value).forEach(([inner, item]) => put(`${key}[${inner}]`, item))
    else pairs.push(`${encodePart(key)}=${encodePart(value)}`)
  }
  if (isRecord(params)) Object.entries(params).forEach(([key, value]) => put(key, value))
  return pairs.join('&')
}
