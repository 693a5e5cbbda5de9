/**
 * Makes the platform as bad as a real day: `POST /platform/faults {"delay": 2000, "drop": 0.2}`.
 * Shares are chances per request; `path` limits them to paths that contain it; `{}` heals everything.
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
  path?: string
}

let faults: Faults = {}
export const setFaults = (next: Faults) => { faults = next ?? {} }

export type Fault = 'drop' | 'dropAnswer' | 'error' | 'garbage'

export function faultsFor(path: string) {
  const hit = !faults.path || path.includes(faults.path)
  const happens = (share?: number) => hit && Math.random() < (share ?? 0)
  const kind = (['drop', 'dropAnswer', 'error', 'garbage'] as const).find((name) => happens(faults[name]))
  return { kind, status: faults.status ?? 500, delay: hit ? (faults.delay ?? 0) + Math.random() * (faults.jitter ?? 0) : 0 }
}
