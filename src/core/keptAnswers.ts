import { localCache } from './localCache'
import { readAtOnce, type Success } from './request'
import { $auth, sameStore } from './session'

interface Kept<T> { store: string; answer: Success<T> }

const place = (path: string, params?: unknown) => `kept ${path} ${JSON.stringify(params)}`
const store = () => `${$auth.getCustomerId()} ${$auth.getDivisionId()}`

/** The store's last good answer to a question that `readKept` asks. */
export function keptAnswer<T>(path: string, params?: unknown): Success<T> | undefined {
  const kept = localCache.getLocal<Kept<T>>(place(path, params))
  return kept?.store === store() ? kept.answer : undefined
}

/** For what a screen begins with: asked at once, and kept, so that it can begin with it the next time. */
export async function readKept<T>(path: string, params?: unknown) {
  const isHere = sameStore()
  const answer = await readAtOnce<T>(path, params)
  if (answer.success && isHere()) localCache.setLocal(place(path, params), { store: store(), answer } satisfies Kept<T>)
  return answer
}
