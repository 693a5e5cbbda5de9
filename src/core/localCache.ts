const looksLikeJson = /[[\]{}]/

/** Where a browser refuses its storage (private, blocked, full), values last as long as the page. */
const memory = new Map<string, string>()

function onStorage<T>(use: (storage: Storage) => T, otherwise: () => T): T {
  try {
    return use(localStorage)
  } catch {
    return otherwise()
  }
}

function write(key: string, text: string) {
  memory.delete(key)
  onStorage(
    (storage) => storage.setItem(key, text),
    () => void memory.set(key, text),
  )
}

function remove(key: string) {
  memory.delete(key)
  onStorage(
    (storage) => storage.removeItem(key),
    () => {},
  )
}

/** Local storage with texts as they are and records as JSON. */
export const localCache = {
  setLocal(key: string, value: unknown, lifetime?: number | string) {
    if (!key) return
    write(key, typeof value === 'string' ? value : JSON.stringify(value))
    const seconds = Number.parseInt(String(lifetime), 10)
    if (!Number.isNaN(seconds)) write(`${key}_expire`, String(Math.floor(Date.now() / 1000) + seconds))
  },
  /** The text as it was stored. */
  getText: (key: string): string | undefined =>
    memory.get(key) ??
    onStorage(
      (storage) => storage.getItem(key),
      () => null,
    ) ??
    undefined,
  getLocal<T = any>(key: string): T | undefined {
    const text = key ? localCache.getText(key) : undefined
    if (text && looksLikeJson.test(text))
      try {
        return JSON.parse(text)
      } catch {
        /* a text that merely holds a bracket */
      }
    return text as T | undefined
  },
  removeLocal(key: string) {
    remove(key)
    remove(`${key}_expire`)
  },
}
