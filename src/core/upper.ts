import type { Answer } from './request/envelope'

/** What the floors above do for the core. Start-up hands it over; until then nothing happens. */
interface UpperFloors {
  /** Values that outlive a restart, kept by the phone; absent in a plain browser. */
  preferences():
    | { getPrefs(key: string): string; setPrefs(key: string, value: string): void; removePrefs(key: string): void }
    | undefined
  /** Opens the login page in place of everything but `Home`. */
  openLogin(): void
  resetActivityInfo(): void
  interceptGoodsListApi<T>(pending: Promise<Answer<T>>, path: string, method: 'get' | 'post'): Promise<Answer<T>>
}

export const upper: UpperFloors = {
  preferences: () => undefined,
  openLogin: () => {},
  resetActivityInfo: () => {},
  interceptGoodsListApi: (pending) => pending,
}

export const provideUpperFloors = (floors: Partial<UpperFloors>) => void Object.assign(upper, floors)
