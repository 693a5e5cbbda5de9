import { send } from './client'
import type { Answer } from './envelope'

const CONFIG = '/query/system/cache-aging-config/info'
const CODES = '/query/system/cache-aging-config/code-infos'
const DEFAULT_VALIDITY = 180_000
const CODE_LIST_AGE = 2 * 60_000
const SERVE_AFTER = 200

const neverCached = [CONFIG, CODES, '/query/person/customer/customer-version']
/** Signing in, codes and tokens are different every time. */
const neverCachedParts = ['/login', 'token', 'captcha', 'sms', 'verif']

interface Entry { answer: Answer; time: number }
interface CodeRow { apiUrl: string; [key: string]: unknown }

let owner = ''
let entries = new Map<string, Entry>()
let validities = new Map<string, number>()
let codes: CodeRow[] = []
let codesTime = 0
let codesUnderWay = false

function reset(token: string) {
  owner = token
  entries = new Map()
  validities = new Map()
  codes = []
  codesTime = 0
  codesUnderWay = false
}

async function refreshCodes() {
  if (!owner || codesUnderWay || Date.now() - codesTime < CODE_LIST_AGE) return
  codesUnderWay = true
  const asker = owner
  const answer = await send<CodeRow[]>({ method: 'get', path: CODES, params: { pageIndex: 1, pageSize: 2000 } })
  if (asker !== owner) return
  codesUnderWay = false
  if (answer?.success) {
    codes = answer.data ?? []
    codesTime = Date.now()
  }
}

async function refreshValidity(path: string) {
  const row = codes.find(({ apiUrl }) => apiUrl === path)
  if (!owner || !row) return
  const answer = await send<{ duration: number }>({ method: 'get', path: CONFIG, params: row })
  if (answer?.success && answer.data) validities.set(path, answer.data.duration)
}

const isNeverCached = (path: string) =>
  neverCached.includes(path) || neverCachedParts.some((part) => path.toLowerCase().includes(part))

/** Reads of a tourist: a good answer serves again while the server's configuration calls it fresh. */
export async function cachedGet<T>(path: string, params: unknown, token: string): Promise<Answer<T>> {
  if (token !== owner) reset(token)
  void refreshCodes()
  if (isNeverCached(path)) return send<T>({ method: 'get', path, params })

  const key = `${path.split('?')[0]} ${JSON.stringify(params ?? '')}`
  const kept = entries.get(key)
  const fresh = kept?.answer && kept.time + (validities.get(path) ?? DEFAULT_VALIDITY) >= Date.now()
  void refreshValidity(path)
  if (fresh) {
    await new Promise((done) => setTimeout(done, SERVE_AFTER))
    return structuredClone(kept.answer)
  }
  const answer = await send<T>({ method: 'get', path, params })
  // A failed read leaves the older answer in force for another while.
  if (token === owner) entries.set(key, { answer: answer?.success ? structuredClone(answer) : kept?.answer, time: Date.now() })
  return answer
}
