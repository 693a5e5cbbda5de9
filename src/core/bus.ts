type Handler = (...args: any[]) => void

const handlers = new Map<string, Handler[]>()

/** A bare event bus. A screen takes off its own handlers, not everybody's. */
export const $bus = {
  $on(name: string, handler: Handler) {
    handlers.set(name, [...(handlers.get(name) ?? []), handler])
  },
  $off(name: string, handler?: Handler) {
    handlers.set(name, handler ? (handlers.get(name) ?? []).filter((known) => known !== handler) : [])
  },
  $emit(name: string, ...args: unknown[]) {
    handlers.get(name)?.forEach((handler) => handler(...args))
  },
}
