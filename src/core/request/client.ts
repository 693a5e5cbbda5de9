import { $auth } from '../session'
import { settings } from '../settings'
import type { Answer } from './envelope'
import { handleEnvelope } from './errorCodes'
import { encodeQuery } from './query'
import { addressOf } from './region'

export type Method = 'get' | 'post' | 'put' | 'delete'
export interface Request { method: Method; path: string; params?: unknown; body?: unknown; encode?: (params: unknown) => string; token?: string }

const RETRIES = 2
const RETRY_WAIT = 100

/** Only what changes nothing may go twice. */
const isRead = ({ method, path }: Request) => method === 'get' || (method === 'post' && /^\/?query\//.test(path))

function headersFor({ body, token = $auth.getToken() }: Request, url: string, own: boolean): Record<string, string> {
  const headers: Record<string, string> = {}
  if (typeof body === 'string') headers['Content-Type'] = 'application/x-www-form-urlencoded'
  else if (body !== undefined) headers['Content-Type'] = 'application/json;charset=UTF-8'
  if (own && token) headers.Authorization = `Bearer ${token}`
  const desk = settings.VUE_APP_SERVICE_DESK_HOST
  if (desk && url.includes(desk)) {
    const time = (body as { _time?: unknown } | undefined)?._time ?? ''
    headers.Authorization = btoa(encodeURIComponent(`${settings.VUE_APP_SERVICE_DESK_ACCOUNT}:${time}`))
  }
  return headers
}

function parse(text: string): unknown {
  try { return JSON.parse(text) } catch { return text }
}

async function exchange(request: Request): Promise<{ status: number; body: unknown }> {
  const { url, own } = addressOf(request.path)
  const query = (request.encode ?? encodeQuery)(request.params)
  const address = query ? `${url}${url.includes('?') ? '&' : '?'}${query}` : url
  const { body } = request
  const response = await fetch(address, {
    method: request.method.toUpperCase(),
    headers: headersFor(request, url, own),
    body: body === undefined || typeof body === 'string' ? body : JSON.stringify(body),
  })
  return { status: response.status, body: parse(await response.text()) }
}

/** Sends a request now. It never rejects: see `Answer`. */
export async function send<T>(request: Request): Promise<Answer<T>> {
  for (let tries = 0; ; tries++) {
    try {
      const { status, body } = await exchange(request)
      if (status < 200 || status >= 300) {
        handleEnvelope({ success: false, code: status }, request.path)
        return body as Answer<T>
      }
      if (typeof body !== 'object' || body === null) return undefined
      handleEnvelope(body, request.path)
      return body as Answer<T>
    } catch {
      if (isRead(request) && tries < RETRIES) {
        await new Promise((done) => setTimeout(done, RETRY_WAIT))
        continue
      }
      const failure = { success: false as const, msg: '连接失败，请检查你的网络设置', code: 500 }
      handleEnvelope(failure, request.path)
      return failure
    }
  }
}
