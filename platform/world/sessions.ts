import { randomUUID } from 'node:crypto'
import { remember } from './memory.ts'

/**
 * Who is signed in: a token stands for an account or, from the store-level token on, for one of its stores in one
 * division.
 */
export interface Session {
  token: string
  /** Empty for a tourist who hasn't signed in. */
  phone: string
  tourist: boolean
  divisionId?: string
  storeId?: string
  /** Somebody else has entered the store since. */
  takenOver?: boolean
}

const sessions = remember(() => new Map<string, Session>())

export function openSession(fields: Omit<Session, 'token'>): Session {
  const session = { ...fields, token: randomUUID() }
  sessions().set(session.token, session)
  return session
}

export const sessionOf = (authorization?: string) => sessions().get(String(authorization ?? '').replace(/^Bearer /, ''))

/** Ends the account's stay in its stores, as a sign-in on another phone does. */
export function takeOver(phone: string) {
  for (const session of sessions().values()) if (session.phone === phone && session.storeId) session.takenOver = true
}
