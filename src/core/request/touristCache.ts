import { isRead, send, writeCount } from './client'
import type { Answer } from './envelope'

const CONFIG = '/query/system/cache-aging-config/info'
const CODES = '/query/system/cache-aging-config/code-infos'
const DEFAULT_VALIDITY = 180_000
const CODE_LIST_AGE = 2 * 60_000
const SERVE_AFTER = 200

const neverCached = [CONFIG, CODES, '/query/person/customer/customer-version']
/** Signing in, codes and tokens are different every time. */
const neverCachedParts = ['/login', 'token', 'captcha', 'sms', 'verif']

interface CodeRow {
  apiUrl: string
  [key: string]: unknown
}

/** Each token has a cache of its own; answers that come after a change fill one that nobody reads any more. */
const emptyCache = (token: string) => ({
  token,
  /** The last good answer as JSON text, so that nobody can change it, and when the server was last asked. */
  answers: new Map<string, { text?: string; time: number }>(),
  /** How much had been written when `answers` was begun: who changes something sees it at once. */
  writes: writeCount,
  validities: new Map<string, number>(),
  codes: [] as CodeRow[],
  codesTime: 0,
  codesUnderWay: false,
})
type Cache = ReturnType<typeof emptyCache>
let cache = emptyCache('')

async function refreshCodes(own: Cache) {
  if (!own.token || own.codesUnderWay || Date.now() - own.codesTime < CODE_LIST_AGE) return
  own.codesUnderWay = true
  const answer = await send<CodeRow[]>({ method: 'get', path: CODES, params: { pageIndex: 1, pageSize: 2000 } })
  own.codesUnderWay = false
  if (!answer?.success) return
  own.codes = answer.data ?? []
  own.codesTime = Date.now()
}

async function refreshValidity(own: Cache, path: string) {
  const row = own.codes.find(({ apiUrl }) => apiUrl === path)
  if (!row) return
  const answer = await send<{ duration: number }>({ method: 'get', path: CONFIG, params: row })
  if (answer?.success && answer.data) own.validities.set(path, answer.data.duration)
}

const isNeverCached = (path: string) =>
  !isRead({ method: 'get', path }) ||
  neverCached.includes(path) ||
  neverCachedParts.some((part) => path.toLowerCase().includes(part))

/** Reads of a tourist: a good answer serves again while the server's configuration calls it fresh. */
export async function cachedGet<T>(path: string, params: unknown, token: string): Promise<Answer<T>> {
  if (token !== cache.token) cache = emptyCache(token)
  const own = cache
  void refreshCodes(own)
  if (isNeverCached(path)) return send<T>({ method: 'get', path, params })

  if (own.writes !== writeCount) Object.assign(own, { answers: new Map(), writes: writeCount })
  const { answers } = own
  const key = JSON.stringify([path, params])
  const kept = answers.get(key)
  const validity = own.validities.get(path) ?? DEFAULT_VALIDITY
  void refreshValidity(own, path)
  if (kept?.text && kept.time + validity >= Date.now()) {
    await new Promise((done) => setTimeout(done, SERVE_AFTER))
    return JSON.parse(kept.text)
  }
  const answer = await send<T>({ method: 'get', path, params })
  // A failed read leaves the older answer in force for another while.
  answers.set(key, {
    text: answer?.success ? JSON.stringify(answer) : answers.get(key)?.text,
    time: Date.now(),
  })
  return answer
}
