import { remember } from './memory.ts'

/** What can be changed from outside while the platform runs: `POST /platform/state`. */
export interface State {
  /** Version of the published web part; another one asks running apps to restart. Empty: the build's own. */
  release: string
  /** The newest installable app, for the update page. */
  app: { version: string; upgradeUrl: string; description: string }
  /** Newest and oldest client version that may order. */
  client: { currVersion: string; minVersion: string }
  /** The iOS version whose login page hides WeChat. */
  wechatHiddenIn: string
  /** Days of mourning: `Home` turns grey. */
  grey: boolean
  /** What captchas show; empty: four digits of their own. */
  captcha: string
  /** Values of the configuration codes. */
  config: Record<string, string>
}

const state = remember<State>(() => ({
  release: '',
  app: { version: '2.7.43', upgradeUrl: '/partner/download', description: '1. 首页加载更快\n2. 修复已知问题' },
  client: { currVersion: '2.7.43', minVersion: '2.0.0' },
  wechatHiddenIn: '',
  grey: false,
  captcha: '',
  config: {
    AuditAccount: '13800000099',
    CompressRatioSize: '2',
    CompressRatio: '0.5',
    KavemiMall: '/partner/mall',
    MsgMaxSize: '1',
    Acu_back: '180',
  },
}))

export const stateNow = state

/** Takes over what is given; records are merged. */
export function changeState(changes: Partial<State>) {
  for (const [key, value] of Object.entries(changes)) {
    const now = state() as unknown as Record<string, unknown>
    if (!(key in now)) throw new Error(`no such state: ${key}`)
    now[key] = typeof value === 'object' ? { ...(now[key] as object), ...value } : value
  }
}
