import { send, type Request } from './client'
import type { Answer } from './envelope'

export const debounceTime = 300

/** Each tap on a quantity counts, and activities are wanted at once. */
export const filterDebounceUrls = [
  'query/commodity/commodity-activity', 'query/commodity/commodity-payhigh-apply', 'usecase/order/customer-shoppingcart/cart-quantity-new',
]

interface Waiting { timer: ReturnType<typeof setTimeout>; callers: ((answer: Answer) => void)[] }

const waiting = new Map<string, Waiting>()

/**
 * Waits a moment, so that of several identical requests only the last is sent. Those that it
 * supersedes get copies of its answer.
 */
export function debouncedSend<T>(request: Request): Promise<Answer<T>> {
  if (filterDebounceUrls.some((part) => request.path.includes(part))) return send<T>(request)
  const key = JSON.stringify([request.method, request.path, request.params, request.body, request.token])
  return new Promise((resolve) => {
    const earlier = waiting.get(key)
    clearTimeout(earlier?.timer)
    const callers = [resolve as (answer: Answer) => void, ...(earlier?.callers ?? [])]
    const timer = setTimeout(async () => {
      waiting.delete(key)
      const answer = await send(request)
      callers.forEach((caller, index) => caller(index ? structuredClone(answer) : answer))
    }, debounceTime)
    waiting.set(key, { timer, callers })
  })
}
