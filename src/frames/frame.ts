import '@/kit/styles/tokens.css'
import type { NativeBridge } from '@/shell/NativeBridge'
import { followSafeArea } from '@/shell/safeArea'
import './frame.css'

export const part = <T extends HTMLElement = HTMLElement>(id: string) => document.getElementById(id) as T

/** Runs once the phone has given this page its bridge. */
export function onReady(start: (phone: NativeBridge) => void) {
  window.apiready = () => {
    followSafeArea(window.phone!.safeArea)
    start(window.phone!)
  }
}
