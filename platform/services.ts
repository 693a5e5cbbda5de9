import type { IncomingHttpHeaders } from 'node:http'
import type { Session } from './world/sessions.ts'

/** One request to a service of the platform. */
export interface Call {
  query: Record<string, string | string[]>
  body: any
  headers: IncomingHttpHeaders
  /** Who asks: absent without a token that counts. */
  session?: Session
}

/** Thrown by a service: the platform says no, in an answer like any other. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly code: number | string = 400,
    readonly data: unknown = null,
  ) {
    super(message)
  }
}

/** An answer whose list is a page of a longer one. */
export class Page {
  constructor(
    readonly data: unknown,
    readonly count: number,
  ) {}
}

/** A success with a code that says more than that. */
export class Coded {
  constructor(
    readonly data: unknown,
    readonly code: number,
  ) {}
}

/** An answer sent as it stands, without the platform's envelope (older services, the object store). */
export class Raw {
  constructor(readonly body: unknown) {}
}

/** What the platform answers outside its services: pages, pictures, stored files. */
export interface Reply {
  status?: number
  type: string
  body: string | Buffer
  /** Seconds for which browsers may keep it. */ maxAge?: number
}

export type Service = (call: Call) => unknown

const services = new Map<string, Service>()
const open = new Set<string>()

/**
 * Puts services on the platform: `'GET /query/system/config/dispose-by-code': ({ query }) => …`.
 * What a service returns is the `data` of the answer. Without a session it is refused with 401.
 */
export function serve(table: Record<string, Service>) {
  for (const [name, service] of Object.entries(table)) services.set(name.toLowerCase(), service)
}

/** The same for services that answer without a sign-in. */
export function serveOpen(table: Record<string, Service>) {
  serve(table)
  for (const name of Object.keys(table)) open.add(name.toLowerCase())
}

export const findService = (method: string, path: string) => {
  const name = `${method} ${path}`.toLowerCase()
  const service = services.get(name)
  return service && { service, needsSession: !open.has(name) }
}

/** A query value as one text, whatever the sender made of it. */
export const text = (value: string | string[] | undefined) => String((Array.isArray(value) ? value[0] : value) ?? '')
