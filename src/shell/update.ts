/*
 * Decides at startup whether the update page opens, and for what. `checkForUpdate` asks the
 * service for the latest version through the bridge; a newer one opens the page for a
 * reinstallation and ends the check. A failed request, an unsuccessful answer or a version that is
 * not newer leads on to `checkSmartUpdate`, which opens the same page without an address if a
 * patch waits.
 */
import { settingRecord, settings } from '@/core/settings'
import { region } from '@/core/request/region'
import { phone } from './NativeBridge'

interface LatestVersion {
  success?: boolean
  data?: { version?: string; upgradeUrl: string; description: string }
}

const updateService = () =>
  settings.VUE_APP_SERVICE_ORIGIN
    ? region['query/system'].replace(/\/$/, '')
    : `${settings.VUE_APP_URL}:${settings.VUE_APP_UPDATE_PORT}`

/** Compared as far as the installed version is written out; what is no number decides nothing. */
export function isNewer(latest: string, installed: string): boolean {
  // The order matters: `ours` is the installed version and `theirs` the latest.
  const [ours, theirs] = [installed, latest].map((version) =>
    version.split('.').map((part) => Number.parseInt(part, 10)),
  )
  // Finds the first position where both sides are numbers and differ: 1.9.0 against 1.10.0 gives
  // index 1, and 10 > 9 means newer. With no such position the index is -1 and the answer is
  // false.
  const index = ours.findIndex(
    (part, at) => !Number.isNaN(part) && !Number.isNaN(theirs[at] ?? NaN) && part !== theirs[at],
  )
  return index >= 0 && theirs[index] > ours[index]
}

export function openUpdatePage(url = '', descn = '', isNeedReInstall = false) {
  phone()?.openFrame({
    name: 'up',
    url: 'update',
    pageParam: { descn: descn || '已知Bug修复', url, isNeedReInstall },
    background: 'rgba(0,0,0,0.7)',
    bounce: false,
    scroll: false,
  })
}

async function checkSmartUpdate() {
  const waiting = await phone()
    ?.require('mam')
    ?.checkSmartUpdate()
    .catch(() => undefined)
  if (waiting?.packages?.length) openUpdatePage('', waiting.packages[0].extra)
}

/** Once a start: a new installation goes before a patch of the web part. */
export async function checkForUpdate() {
  const bridge = phone()
  if (!bridge) return
  const appType = settingRecord<number>('VUE_APP_APP_IDS')[bridge.appId] ?? ''
  const url = `${updateService()}/query/system/appversionupdateinfo/latest-enable-info?appType=${appType}&deviceType=${bridge.systemType === 'ios' ? 2 : 1}`
  const answer = (await bridge.request({ url, method: 'get' }).catch(() => undefined)) as LatestVersion | undefined
  if (answer?.success && answer.data) {
    // Test packages are numbered 0.x and stay as they are.
    if (!(Number.parseInt(bridge.appVersion, 10) > 0)) return
    if (isNewer(answer.data.version ?? '', bridge.appVersion))
      return openUpdatePage(answer.data.upgradeUrl, answer.data.description, true)
  }
  await checkSmartUpdate()
}
