import { remember } from './world/memory.ts'

/**
 * Makes the platform as bad as a real day: `POST /platform/faults {"delay": 2000, "drop": 0.2}`.
 * Shares are chances per request; `path` limits them to paths that contain it, `phone` to one account, beside
 * whatever holds for others; a record without anything else heals.
 */
export interface Faults {
  /** ms before each answer; `jitter` adds up to that many more, so that answers overtake each other. */
  delay?: number
  jitter?: number
  /** So many answers are held back, once the platform has done everything, until the next faults come. */
  hold?: number
  /** Share of requests whose connection is cut before the platform has done anything … */
  drop?: number
  /** … and after it has done everything. */
  dropAnswer?: number
  /** Share of answers with an HTTP error status, and that status. */
  error?: number
  status?: number
  /** Share of answers that are no JSON. */
  garbage?: number
  /** Refuses, with this message, without doing anything. */
  refuse?: string
  path?: string
  phone?: string
}

interface Today extends Faults {
  /** Lets the answers go that are held back. */
  held: (() => void)[]
}

/** By account; the empty key holds for everybody else. */
const faults = remember(() => new Map<string, Today>())

export function setFaults(next: Faults = {}) {
  const account = next.phone ?? ''
  faults()
    .get(account)
    ?.held.forEach((letGo) => letGo())
  faults().set(account, { ...next, held: [] })
}

/** Over when an answer may go. */
function lateness(now: Today) {
  if (now.hold) {
    now.hold--
    return new Promise<void>((letGo) => now.held.push(letGo))
  }
  const delay = (now.delay ?? 0) + Math.random() * (now.jitter ?? 0)
  return new Promise<void>((done) => setTimeout(done, delay))
}

export type Fault = 'drop' | 'dropAnswer' | 'error' | 'garbage'

export function faultsFor(path: string, phone = '') {
  const now = faults().get(phone) ?? faults().get('') ?? { held: [] }
  const hit = !now.path || path.toLowerCase().includes(now.path.toLowerCase())
  const happens = (share?: number) => hit && Math.random() < (share ?? 0)
  const kind = (['drop', 'dropAnswer', 'error', 'garbage'] as const).find((name) => happens(now[name]))
  return {
    kind,
    status: now.status ?? 500,
    refuse: hit ? now.refuse : undefined,
    late: hit ? lateness(now) : undefined,
  }
}
