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

/** By account; the empty key holds for everybody else. */
const faults = remember(() => new Map<string, Faults>())

export const setFaults = (next: Faults = {}) => void faults().set(next.phone ?? '', next)

export type Fault = 'drop' | 'dropAnswer' | 'error' | 'garbage'

export function faultsFor(path: string, phone = '') {
  const now = faults().get(phone) ?? faults().get('') ?? {}
  const hit = !now.path || path.toLowerCase().includes(now.path.toLowerCase())
  const happens = (share?: number) => hit && Math.random() < (share ?? 0)
  const kind = (['drop', 'dropAnswer', 'error', 'garbage'] as const).find((name) => happens(now[name]))
  return {
    kind,
    status: now.status ?? 500,
    refuse: hit ? now.refuse : undefined,
    delay: hit ? (now.delay ?? 0) + Math.random() * (now.jitter ?? 0) : 0,
  }
}
