import type { Permission } from '@/shell/NativeBridge'

/** What this phone keeps when its apps end: settings, decisions, the clipboard. */
export interface Device {
  id: string
  system: 'android' | 'ios'
  /** With a status bar and a home bar that lie over the page. */
  safeArea: boolean
  wechat: boolean
  permissions: Partial<Record<Permission, boolean>>
  clipboard: string
  /** Text of a patch that waits for the app; empty: none. */
  patch: string
}

const KEY = 'phone.device'
const fresh = (): Device => ({
  id: Math.random().toString(36).slice(2, 12),
  system: 'android',
  safeArea: false,
  wechat: true,
  permissions: {},
  clipboard: '',
  patch: '',
})

export const device: Readonly<Device> = { ...fresh(), ...JSON.parse(localStorage.getItem(KEY) ?? '{}') }

export function change(changes: Partial<Device>) {
  Object.assign(device, changes)
  localStorage.setItem(KEY, JSON.stringify(device))
}
change({})

export const insets = () =>
  device.safeArea ? { top: 44, right: 0, bottom: 34, left: 0 } : { top: 0, right: 0, bottom: 0, left: 0 }

/** Texts under a prefix of their own, so that they outlive the page. */
export const texts = (prefix: string) => ({
  get: (name: string) => localStorage.getItem(`phone.${prefix}.${name}`) ?? '',
  has: (name: string) => localStorage.getItem(`phone.${prefix}.${name}`) !== null,
  set: (name: string, text: string) => localStorage.setItem(`phone.${prefix}.${name}`, text),
  remove: (name: string) => localStorage.removeItem(`phone.${prefix}.${name}`),
})
