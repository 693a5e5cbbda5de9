const looksLikeJson = /[[\]{}]/

/** Local storage with texts as they are and records as JSON. */
export const localCache = {
  setLocal(key: string, value: unknown, lifetime?: number | string) {
    if (!key) return
    localStorage.setItem(key, typeof value === 'string' ? value : JSON.stringify(value))
    const seconds = Number.parseInt(String(lifetime), 10)
    if (!Number.isNaN(seconds)) localStorage.setItem(`${key}_expire`, String(Math.floor(Date.now() / 1000) + seconds))
  },
  getLocal<T = any>(key: string): T | undefined {
    const text = key ? localStorage.getItem(key) : null
    if (text === null) return undefined
    if (looksLikeJson.test(text)) try { return JSON.parse(text) } catch { /* a text that merely holds a bracket */ }
    return text as T
  },
  removeLocal(key: string) {
    localStorage.removeItem(key)
    localStorage.removeItem(`${key}_expire`)
  },
}
