import type { DialogOptions } from './feedback'
import type { Answer } from './request/envelope'

/** Values that outlive a restart, kept by the phone. */
export interface Preferences {
  getPrefs(key: string): string
  setPrefs(key: string, value: string): void
  removePrefs(key: string): void
}

/**
 * What core and shell call although it is built above them. Start-up hands it over (`src/main.ts`); until then nothing
 * happens.
 */
export interface AppHooks {
  /** Absent in a plain browser. */
  preferences(): Preferences | undefined
  /** Opens the login page in place of everything else. */
  openLogin(): void
  /** Whether the user has agreed. */
  ask(question: DialogOptions, isAlert: boolean): Promise<boolean>
  interceptGoodsListApi<T>(pending: Promise<Answer<T>>, path: string, method: 'get' | 'post'): Promise<Answer<T>>
  /** Brings the store's activities up to date for a screen, then calls exactly one of the two. */
  checkAndUpdateActivity(done: () => void, failed: () => void, screen?: string): void
  /** Another store, or none: it has activities of its own. */
  resetActivityInfo(): void
  /** A browse task counts goods, and the list that it leads to has only so many. */
  updateTaskNumber(task: { taskId?: string; taskType?: number; commodityNum?: number }, count: number): void
  /** Hides the tip of a browse task. */
  $closeSignTip(): void
  handleClipboard(): Promise<void>
  openLive(): void
}

export const appHooks: AppHooks = {
  preferences: () => undefined,
  openLogin: () => {},
  ask: async () => false,
  interceptGoodsListApi: (pending) => pending,
  checkAndUpdateActivity: (done) => done(),
  resetActivityInfo: () => {},
  updateTaskNumber: () => {},
  $closeSignTip: () => {},
  handleClipboard: async () => {},
  openLive: () => {},
}

export const provideHooks = (hooks: Partial<AppHooks>) => void Object.assign(appHooks, hooks)
