import { appHooks } from '@/core/appHooks'
import { getAppType } from '@/core/brand'
import { localCache } from '@/core/localCache'
import { read } from '@/core/request'
import { $auth, type Division } from '@/core/session'
import { settingRecord } from '@/core/settings'
import { closeOpenPopups } from './popups'
import { phone } from './NativeBridge'
import { _go, _goHome } from './navigation'
import { begin } from './screen'
import { $APP } from './stack/pageStack'
import { enterDivision, entryKinds, type EntryKind } from './storeEntry'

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

const kindOf = (share: ClipboardShareRecord): EntryKind => ({
  ...entryKinds.clipboard,
  path: 'CollectiveSale',
  params: sale(share),
  onList: clear,
  async arrive() {
    void _go('Home', {}, null, true, true)
    await clear()
    return openSale(sale(share))
  },
})

async function findDivision(share: ClipboardShareRecord): Promise<boolean> {
  const isWanted = begin()
  const answer = await read<Division[]>('/query/basics/division/all', { appType: getAppType() })
  if (!answer.success || !isWanted()) return false
  const divisions = answer.data ?? []
  $auth.setDivisionLength(divisions.length)
  const division = divisions.find(({ id }) => String(id) === share.divisionId)
  return division ? enterDivision(kindOf(share), division) : _go('Platform', { ...share }, null, true, true)
}

async function followShare(share: ClipboardShareRecord): Promise<boolean> {
  closeOpenPopups()
  const division = $auth.getDivision()
  if (division && String(division.id) === share.divisionId) return enterDivision(kindOf(share), division)
  if (!division || Number($auth.getDivisionLength()) > 1) return findDivision(share)
  await clear()
  return openSale({ ...sale(share), dialogType: 'nopermission', divisionName: share.divisionName })
}

/** `Home` shows the group that the command invites to. */
function followCommand(password: string): Promise<boolean> {
  return _goHome(1, { password, _isReloadPage: !$APP.isHomePage() })
}

/** What it leads to, if it is meant for this app and its user can go there now. */
function readCopied(text: string): (() => Promise<boolean>) | undefined {
  if (text.startsWith(GROUP_COMMAND)) return $auth.getCustomerId() ? () => followCommand(text) : undefined
  const share = readShare(text)
  if (share?.activityType !== 'jhs' || share.platformCode !== ownPlatformCode()) return undefined
  return () => followShare(share)
}

const holdsWork = () => $APP.history.some(({ parts }) => [...parts].some((part) => part.holdsWork?.()))

const FOLLOWED = 'followedCopy'
let isFollowing = false

/**
 * Turns what somebody has copied into its place in the app: once, although the text stays on the clipboard, and never
 * away from something that is being paid or filled in. What led nowhere is tried again at the next chance. `isAsked`:
 * the user has just been sent here with it, for the first time or not.
 */
export async function handleClipboard(isAsked = false) {
  if (isFollowing || !$auth.getToken()) return
  isFollowing = true
  try {
    const text = await clipBoard()?.get()
    if (!text || (text === localCache.getText(FOLLOWED) && !isAsked) || holdsWork()) return
    if (await readCopied(text)?.()) localCache.setLocal(FOLLOWED, await clipBoard()?.get())
  } finally {
    isFollowing = false
  }
}
appHooks.handleClipboard = () => handleClipboard()
