import { $auth } from '../session'
import { settings } from '../settings'
import { readEnvelope, type Answer } from './envelope'
import { handleEnvelope } from './errorCodes'
import { encodeQuery } from './query'
import { addressOf, isServiceDesk } from './region'

export type Method = 'get' | 'post' | 'put' | 'delete'
export interface Request {
  method: Method
  path: string
  params?: unknown
  body?: unknown
  encode?: (params: unknown) => string
  token?: string
}

/**
 * A request as it goes out, settled when it was asked for: later changes of the record or of the store don't reach it.
 */
interface Outgoing {
  method: Method
  path: string
  url: string
  headers: Record<string, string>
  body?: string
  /** The session that asks: its end is told by any of its answers, one under another token included. */
  session: string
}

const RETRIES = 2
const RETRY_WAIT = 100

/** Requests to `usecase/…` change something, even those sent by GET. These three don't. */
const commandReads = ['/get-whole-order-activity', '/order-ledger', '/luckydraw']

/** Only what changes nothing may go twice, or be answered from a cache. */
export const isRead = ({ method, path }: Pick<Request, 'method' | 'path'>) =>
  (method === 'get' && (!/^\/?usecase\//.test(path) || commandReads.some((name) => path.includes(name)))) ||
  (method === 'post' && /^\/?query\//.test(path))

/** Grows with each write, and again when it has been answered: what was read earlier may be out of date. */
export let writeCount = 0

export function prepare({
  method,
  path,
  params,
  body,
  encode = encodeQuery,
  token = $auth.getToken(),
}: Request): Outgoing {
  const { url, own } = addressOf(path)
  const query = encode(params)
  const headers: Record<string, string> = {}
  if (body !== undefined)
    headers['Content-Type'] =
      typeof body === 'string' ? 'application/x-www-form-urlencoded' : 'application/json;charset=UTF-8'
  if (own && token) headers.Authorization = `Bearer ${token}`
  if (isServiceDesk(url)) {
    const time = (body as { _time?: unknown } | undefined)?._time ?? ''
    headers.Authorization = btoa(encodeURIComponent(`${settings.VUE_APP_SERVICE_DESK_ACCOUNT}:${time}`))
  }
  return {
    method,
    path,
    headers,
    session: $auth.getToken(),
    url: query ? `${url}${url.includes('?') ? '&' : '?'}${query}` : url,
    body: typeof body === 'string' ? body : JSON.stringify(body),
  }
}

function parse(text: string): unknown {
  try {
    const body: unknown = JSON.parse(text)
    return body && typeof body === 'object' ? readEnvelope(body) : body
  } catch {
    return text
  }
}

/** Nothing when the connection was lost, for a read on every try. */
async function exchange(
  request: Outgoing,
  retries = isRead(request) ? RETRIES : 0,
): Promise<{ ok: boolean; status: number; body: unknown } | undefined> {
  const { method, url, headers, body } = request
  try {
    const response = await fetch(url, { method: method.toUpperCase(), headers, body })
    return { ok: response.ok, status: response.status, body: parse(await response.text()) }
  } catch {
    if (!retries) return undefined
  }
  await new Promise((done) => setTimeout(done, RETRY_WAIT))
  return exchange(request, retries - 1)
}

/** Sends a request now. It never rejects: see `Answer`. */
export async function deliver<T>(request: Outgoing): Promise<Answer<T>> {
  const { path, session } = request
  const isWrite = !isRead(request)
  if (isWrite) writeCount++
  const response = await exchange(request)
  if (isWrite) writeCount++
  if (!response) {
    const failure = { success: false as const, msg: '连接失败，请检查你的网络设置', code: 500 }
    handleEnvelope(failure, path, session)
    return failure
  }
  const { ok, status, body } = response
  if (!ok) handleEnvelope({ success: false, code: status }, path, session)
  else if (typeof body !== 'object' || body === null) return undefined
  else handleEnvelope(body, path, session)
  return body as Answer<T>
}

export const send = <T>(request: Request) => deliver<T>(prepare(request))
