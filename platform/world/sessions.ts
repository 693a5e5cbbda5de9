/** Who is signed in: a token stands for an account and, once chosen, its division and store. */
export interface Session {
  token: string
  phone: string
  tourist: boolean
  divisionId?: string
  storeId?: string
}

const sessions = new Map<string, Session>()
let count = 0

export function openSession(fields: Omit<Session, 'token'>): Session {
  const session = { ...fields, token: `standin-${Date.now().toString(36)}-${++count}` }
  sessions.set(session.token, session)
  return session
}

export const sessionOf = (authorization?: string) => sessions.get(String(authorization ?? '').replace(/^Bearer /, ''))

export const closeSession = (token: string) => sessions.delete(token)
