import { phone, type Permission, type SafeArea } from './NativeBridge'

/**
 * The meeting point of the phone, the app and its frames: `window.page`. The entry page defines it
 * before the app's own script runs; the app fills in its hooks once it stands.
 */
export interface PageObject {
  safeArea: SafeArea & { width: number; height: number }
  liveRoomUrl: string
  appName: string
  /** A foreign page owns the whole window: the back key and the way back into the app are its own. */
  isOpenFrame: boolean
  isPause: boolean
  /** The phone is ready, and the app is awaited. */
  isReady: boolean
  addJs(url: string): Promise<void>
  getParentUtil(element: Element, className: string): HTMLElement | undefined
  getOffsetTop(element: HTMLElement): number
  RequestPower(
    permissions: Permission | Permission[],
    message: string,
    granted?: () => void,
    refused?: () => void,
  ): Promise<void>
  realReady(): void
  openNuxShop?(name: string, params: Record<string, unknown>): void

  // the app's hooks
  onAPIReady?(): void
  reshow?(): void
  onPageFocus?(area: HTMLElement | undefined, fieldBottom: number): void
  onWindowResize?(height: number, mode: 'blur' | 'focus'): void
}

declare global {
  var page: PageObject
}

/** Runs a call of the bridge whose failure changes nothing. */
export function quietly<T>(call: () => T): T | undefined {
  try {
    return call()
  } catch (problem) {
    console.warn(problem)
    return undefined
  }
}

/** Asks for the missing ones only; `explain` tells the user why while the system asks. */
export async function askPermissions(
  permissions: Permission | Permission[],
  explain: () => Promise<void> | void,
): Promise<boolean> {
  const bridge = phone()
  if (!bridge) return false
  const missing = bridge
    .checkPermissions([permissions].flat())
    .filter(({ granted }) => !granted)
    .map(({ name }) => name)
  if (!missing.length) return true
  if (bridge.systemType === 'android') await explain()
  const answer = await bridge.requestPermissions(missing)
  return !!answer?.length && answer.every(({ granted }) => granted)
}

export function addJs(url: string): Promise<void> {
  return new Promise((loaded, failed) => {
    const script = Object.assign(document.createElement('script'), {
      src: url,
      onload: () => loaded(),
      onerror: () => failed(new Error(`${url} did not load`)),
    })
    document.body.append(script)
  })
}
