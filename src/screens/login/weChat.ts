import { $lang } from '@/core/lang'
import { read } from '@/core/request'
import type { Division } from '@/core/session'
import { brand, settingRecord, settings } from '@/core/settings'
import { phone } from '@/shell/NativeBridge'

/** The running app's name at WeChat's sign-in; some apps have none, and a browser neither. */
export const wechatName = () => settingRecord<string>('VUE_APP_WECHAT_APPS')[phone()?.appId ?? ''] ?? ''

/** The one-time code of a user who has agreed. */
export async function authoriseWeChat(options?: { scope: string; state: string }): Promise<string | undefined> {
  const answer = await phone()
    ?.require('wxPlus')
    ?.auth(options)
    .catch(() => undefined)
  return answer?.code
}

/** How the check of the hidden version numbers the brands' apps. */
const appTypes: Record<string, number> = { dorv: 8, tzu: 6, muv: 1 }

/** The platform names one version of the iOS app in which WeChat isn't offered. */
export async function isOpenWxLogin(): Promise<boolean> {
  const answer = await read<{ version: string }>('/query/system/wechat-login-version-control/version-info', {
    appType: appTypes[brand],
  })
  return !(answer.success && answer.data?.version === $lang.Version)
}

/** The division of the brand whose WeChat users enter without choosing one. */
export const ownDivision: Division = {
  id: settings.VUE_APP_DIVISION_ID,
  divisionName: 'Dorvani',
  colorTheme: '#FF3939',
  logo: settings.VUE_APP_DIVISION_LOGO,
  mallSlogan: 'Dorvani'.repeat(8),
}
