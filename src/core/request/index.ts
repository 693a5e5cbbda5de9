import { $auth } from '../session'
import { touristMode } from '../tourist'
import { appHooks } from '../appHooks'
import { send } from './client'
import { debouncedSend } from './debounce'
import { asEnvelope, type Answer, type ResponseEnvelope } from './envelope'
import { cleanParams } from './query'
import { cachedGet } from './touristCache'

export { isLost, type Answer, type Failure, type ResponseEnvelope, type Success } from './envelope'
export { region } from './region'

/** A read. Empty parameters are left out; the caller's record stays as it is. */
export function getAction<T = any>(path: string, params?: unknown): Promise<Answer<T>> {
  const wanted = cleanParams(params)
  if (touristMode.value) return cachedGet<T>(path, wanted, $auth.getToken())
  return appHooks.interceptGoodsListApi(debouncedSend<T>({ method: 'get', path, params: wanted }), path, 'get')
}

/** A write, or a read whose question is too long for an address (/query/…). The body is sent whole, as JSON. */
export const postAction = <T = any>(path: string, body: unknown = {}): Promise<Answer<T>> =>
  appHooks.interceptGoodsListApi(debouncedSend<T>({ method: 'post', path, body }), path, 'post')

export const putAction = <T = any>(path: string, body: unknown = {}): Promise<Answer<T>> =>
  debouncedSend<T>({ method: 'put', path, body })

/** Sends no body: what it needs stands in the path or in `params`. */
export const deleteAction = <T = any>(
  path: string,
  options: { params?: unknown; paramsSerializer?: (params: unknown) => string } = {},
): Promise<Answer<T>> =>
  debouncedSend<T>({ method: 'delete', path, params: options.params, encode: options.paramsSerializer })

/** The same four for callers that want an envelope in every case. */
export const read = <T = any>(path: string, params?: unknown): Promise<ResponseEnvelope<T>> =>
  asEnvelope(getAction<T>(path, params))
export const write = <T = any>(path: string, body?: unknown): Promise<ResponseEnvelope<T>> =>
  asEnvelope(postAction<T>(path, body))
export const update = <T = any>(path: string, body?: unknown): Promise<ResponseEnvelope<T>> =>
  asEnvelope(putAction<T>(path, body))
export const remove = <T = any>(path: string, params?: unknown): Promise<ResponseEnvelope<T>> =>
  asEnvelope(deleteAction<T>(path, { params }))

/** A read without the wait in which identical ones are joined: for what a screen begins with. */
export const readAtOnce = <T = any>(path: string, params?: unknown): Promise<ResponseEnvelope<T>> =>
  asEnvelope(getAtOnce<T>(path, params))

function getAtOnce<T>(path: string, params?: unknown): Promise<Answer<T>> {
  const wanted = cleanParams(params)
  return touristMode.value
    ? cachedGet<T>(path, wanted, $auth.getToken())
    : send<T>({ method: 'get', path, params: wanted })
}

/** A page of goods, marked with their activities. Lists ask for one at a time, so there is nothing to wait for. */
export const readGoods = <T = any>(path: string, params?: unknown): Promise<ResponseEnvelope<T>> =>
  touristMode.value
    ? readAtOnce(path, params)
    : asEnvelope(appHooks.interceptGoodsListApi(getAtOnce<T>(path, params), path, 'get'))

/** The same for a write whose caller sends one at a time. */
export const writeAtOnce = <T = any>(path: string, body: unknown = {}): Promise<ResponseEnvelope<T>> =>
  asEnvelope(send<T>({ method: 'post', path, body }))

/**
 * A read and a write under a token of their own, and at once: for the steps of an entry into a store, which follow
 * each other and are never asked for twice.
 */
export const readAs = <T = any>(token: string, path: string, params?: unknown): Promise<ResponseEnvelope<T>> =>
  asEnvelope(send<T>({ method: 'get', path, params: cleanParams(params), token }))
export const writeAs = <T = any>(token: string, path: string, body?: unknown): Promise<ResponseEnvelope<T>> =>
  asEnvelope(send<T>({ method: 'post', path, body, token }))
