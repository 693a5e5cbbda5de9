import { getClientType } from '@/core/brand'
import { $lang } from '@/core/lang'
import { $qiv } from '@/core/qiv'
import { read } from '@/core/request'
import { $auth, sameStore } from '@/core/session'
import { $store } from '@/core/store'
import { applyThemeColor } from '@/core/theme'
import { trackEvent } from '@/core/tracking'
import { CheckAPPVersion } from '@/shell/launch'
import { phone } from '@/shell/NativeBridge'
import { addResumeEvent } from '@/shell/resumeEvents'
import { queryAuditAccount } from '../reviewAccount'

async function queryPowerCode() {
  const isHere = sameStore()
  const answer = await read<{ code: string }[]>('/query/system/config/get-field-display-config', {
    divisionId: $auth.getDivisionId(),
  })
  if (isHere()) $store.setPowerCodes(answer.success ? answer.data?.map(({ code }) => code) : [])
}

async function checkVersion() {
  const answer = await read<{ currVersion?: string }>('/query/system/clientversion', {
    enumClientType: getClientType(),
  })
  if (answer.success && answer.data?.currVersion && $qiv.compareVersion(answer.data.currVersion, $lang.Version) === 1)
    CheckAPPVersion()
}

/** The contact comes from another system, which is sometimes late. */
async function loadContact() {
  if (!$store.CustomerContact) await $store.onCustomerContact()
  if (!$store.CustomerContact) await $store.onCustomerContact()
}

/** What is asked and noted once, when a user has entered a store. */
export function useStartup() {
  void queryPowerCode()
  void queryAuditAccount()
  $store._setCustomerContact()
  applyThemeColor($auth.getDivision()?.colorTheme)

  return {
    /** What can wait until `Home` is drawn. Settles when the store's contact is there, or can't be had. */
    checkLater() {
      trackEvent()
      if (phone()) {
        addResumeEvent({ name: 'buryingPoint', isAllRegister: true, cb: () => trackEvent() })
        void checkVersion()
      }
      return loadContact()
    },
  }
}
