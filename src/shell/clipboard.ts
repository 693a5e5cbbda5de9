import { appHooks } from '@/core/appHooks'
import { getAppType } from '@/core/brand'
import { read } from '@/core/request'
import { $auth, type Division } from '@/core/session'
import { settingRecord } from '@/core/settings'
import { closeOpenPopups } from './popups'
import { phone } from './NativeBridge'
import { _go, _goHome } from './navigation'
import { $APP } from './stack/pageStack'
import { enterDivision, roads, type Road } from './storeEntry'

const GROUP_COMMAND = 'qiv:/复制此消息打开'

/** A collective sale that somebody has shared. */
interface ClipboardShareRecord {
  platformCode?: string
  activityType: string
  divisionId: string
  divisionName: string
  commodityId: string
  activityId: string
}

const clipBoard = () => phone()?.require('clipBoard')
const clear = () => clipBoard()?.set('')

/** Shares name the app that they are meant for; the apps of the other brands have no name there. */
const ownPlatformCode = () => {
  const code = settingRecord<string>('VUE_APP_SHARE_APPS')[phone()?.appId ?? ''] ?? 'muv'
  return ['muv', 'dorv', 'rhq', 'qiv'].includes(code) ? code : undefined
}

/** Only the fields that a share has; whatever else somebody copied stays outside. */
function readShare(text: string): ClipboardShareRecord | undefined {
  try {
    const { platformCode, activityType, divisionId, divisionName, commodityId, activityId } = JSON.parse(text) ?? {}
    const field = (value: unknown) => String(value ?? '')
    return {
      platformCode,
      activityType: field(activityType),
      divisionId: field(divisionId),
      divisionName: field(divisionName),
      commodityId: field(commodityId),
      activityId: field(activityId),
    }
  } catch {
    return undefined
  }
}

/** The sale lies above `Home`, so that a back leads there. */
const openSale = (attrs: Record<string, string>) => _go('CollectiveSale', attrs, null, false, true)
const sale = ({ commodityId, activityId }: ClipboardShareRecord) => ({ commodityId, activityId })

const roadOf = (share: ClipboardShareRecord): Road => ({
  ...roads.clipboard,
  path: 'CollectiveSale',
  params: sale(share),
  onList: clear,
  async arrive() {
    $APP.removePageOtherPage()
    if (!$APP.isHomePage()) _go('Home', {}, null, true)
    await clear()
    openSale(sale(share))
  },
})

async function getPlatformList(share: ClipboardShareRecord) {
  const answer = await read<Division[]>('/query/basics/division/all', { appType: getAppType() })
  if (!answer.success) return
  const divisions = answer.data ?? []
  $auth.setDivisionLength(divisions.length)
  const division = divisions.find(({ id }) => String(id) === share.divisionId)
  if (division) await enterDivision(roadOf(share), division)
  else _go('Platform', { ...share }, null, true, true)
}

async function followShare(share: ClipboardShareRecord) {
  closeOpenPopups()
  const division = $auth.getDivision()
  if (division && String(division.id) === share.divisionId) return enterDivision(roadOf(share), division)
  if (!division || Number($auth.getDivisionLength()) > 1) return getPlatformList(share)
  await clear()
  openSale({ ...sale(share), dialogType: 'nopermission', divisionName: share.divisionName })
}

let following = false

/** Turns a share that somebody has copied into its place in the app. */
export async function handleClipboard() {
  if (following || !$auth.getToken()) return
  const text = await clipBoard()?.get()
  if (!text) return
  if (text.startsWith(GROUP_COMMAND)) {
    if ($auth.getCustomerId()) _goHome(1, { password: text, _isReloadPage: !$APP.isHomePage() })
    return
  }
  const share = readShare(text)
  if (following || share?.activityType !== 'jhs' || share.platformCode !== ownPlatformCode()) return
  following = true
  await followShare(share).finally(() => {
    following = false
  })
}
appHooks.handleClipboard = handleClipboard
