import type { SafeArea } from './NativeBridge'

/** The phone knows its status and home bar better than its web view: styles follow the phone. */
export function followSafeArea({ top, bottom }: SafeArea) {
  const { style } = document.documentElement
  style.setProperty('--safe-top', `${top}px`)
  style.setProperty('--safe-bottom', `${bottom}px`)
}
