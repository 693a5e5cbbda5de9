import { deliver, prepare, type Request } from './client'
import type { Answer } from './envelope'

export const debounceTime = 300

/** Each tap on a quantity counts, and activities are wanted at once. */
export const filterDebounceUrls = [
  'query/commodity/commodity-activity',
  'query/commodity/commodity-payhigh-apply',
  'usecase/order/customer-shoppingcart/cart-quantity-new',
]

interface Waiting {
  timer: ReturnType<typeof setTimeout>
  callers: ((answer: Promise<Answer>) => void)[]
}

const waiting = new Map<string, Waiting>()

const copyOf = (answer: Answer): Answer => answer && JSON.parse(JSON.stringify(answer))

/**
 * Waits a moment, so that of several identical requests only the last is sent. Those that it
 * supersedes get copies of its answer.
 */
export function debouncedSend<T>(request: Request): Promise<Answer<T>> {
  const outgoing = prepare(request)
  if (filterDebounceUrls.some((part) => request.path.includes(part))) return deliver<T>(outgoing)
  const key = JSON.stringify(outgoing)
  return new Promise((resolve) => {
    const earlier = waiting.get(key)
    clearTimeout(earlier?.timer)
    const callers = [resolve as (answer: Promise<Answer>) => void, ...(earlier?.callers ?? [])]
    const timer = setTimeout(() => {
      waiting.delete(key)
      const answer = deliver(outgoing)
      callers.forEach((caller, index) => caller(index ? answer.then(copyOf) : answer))
    }, debounceTime)
    waiting.set(key, { timer, callers })
  })
}
