import { getAppType } from '@/core/brand'
import { CustomerTypeCode } from '@/core/enums/base'
import { read, writeAs } from '@/core/request'
import { $auth, type Division } from '@/core/session'
import { settingRecord } from '@/core/settings'
import { closeOpenPopups } from './popups'
import { floors } from './floors'
import { phone } from './NativeBridge'
import { _go, _goHome } from './navigation'
import { $APP } from './stack/pageStack'

const GROUP_COMMAND = 'qiv:/复制此消息打开'

/** A collective sale that somebody has shared. */
interface ClipboardShareRecord { platformCode?: string; activityType: string; divisionId: string; divisionName: string; commodityId: string; activityId: string }

/** A store of the account, as the sign-in lists it. */
interface CustomerStore { id: string; name: string; address: string; contact: string; accountType: number; customerType: number }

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
      platformCode, activityType: field(activityType), divisionId: field(divisionId), divisionName: field(divisionName),
      commodityId: field(commodityId), activityId: field(activityId),
    }
  } catch {
    return undefined
  }
}

/** The sale lies above `Home`, so that a back leads there. */
const openSale = (attrs: Record<string, string>) => _go('CollectiveSale', attrs, null, false, true)
const sale = ({ commodityId, activityId }: ClipboardShareRecord) => ({ commodityId, activityId })

async function getPlatformList(share: ClipboardShareRecord) {
  const answer = await read<Division[]>('/query/basics/division/all', { appType: getAppType() })
  if (!answer.success) return
  const divisions = answer.data ?? []
  $auth.setDivisionLength(divisions.length)
  const division = divisions.find(({ id }) => String(id) === share.divisionId)
  if (division) await getStoreList(share, division)
  else _go('Platform', { ...share }, null, true, true)
}

async function getStoreList(share: ClipboardShareRecord, division: Division) {
  const answer = await read<{ authorStoreList?: CustomerStore[]; notAuthorStoreList?: CustomerStore[] }>(
    '/query/person/account/account-customer-infos', { divisionId: share.divisionId })
  if (!answer.success) return
  const { authorStoreList = [], notAuthorStoreList = [] } = answer.data ?? {}
  if (authorStoreList.length === 1) return enterStore(authorStoreList[0], share, division)
  if (!authorStoreList.length && !notAuthorStoreList.length) return _go('NoStore')
  _go('StoreList', { division, storeData: answer.data, path: 'CollectiveSale', params: sale(share) }, null, true, true)
  await clear()
}

/** The new store's token counts only once the switch has succeeded. */
async function enterStore(store: CustomerStore, share: ClipboardShareRecord, division: Division) {
  const upgrade = await read<{ accessToken: string }>('/query/person/login/customer-upgrade-token', { lobId: division.id, institutionId: store.id, APP: 1 })
  if (!upgrade.success) return
  const address = await read<boolean>('/query/person/customer/check-recieve-address', { customerId: store.id })
  if (!address.success || !address.data) {
    return _go('FillAddress', {
      customerId: store.id, customerName: store.name, customerContact: store.contact, accountType: store.accountType, data: store, division,
    })
  }
  const { accessToken } = upgrade.data
  const switched = await writeAs(accessToken, '/usecase/person/userswitch/switch-division-customer', { divisionId: share.divisionId, customerId: store.id, APP: 1 })
  if (!switched.success) return
  $auth.setToken(accessToken, true)
  $auth.setServiceData({ 门店名称: store.name, 注册地址: store.address, 门店类型: CustomerTypeCode[store.customerType] ?? '全部' })
  floors.resetMessages()
  $auth.setCustomerType(store.customerType)
  $auth.setCustomerId(store.id)
  $auth.setCustomerName(store.name)
  $auth.setCustomerContact(store.contact)
  $auth.setAccountType(store.accountType)
  $auth.setDivision(division)
  $APP.removePageOtherPage()
  await clear()
  openSale(sale(share))
}

async function followShare(share: ClipboardShareRecord) {
  closeOpenPopups()
  const division = $auth.getDivision()
  if (division && String(division.id) === share.divisionId) return getStoreList(share, division)
  if (!division || Number($auth.getDivisionLength()) > 1) return getPlatformList(share)
  await clear()
  openSale({ ...sale(share), dialogType: 'nopermission', divisionName: share.divisionName })
}

/** Turns a share that somebody has copied into its place in the app. */
export async function handleClipboard() {
  if (!$auth.getToken()) return
  const text = await clipBoard()?.get()
  if (!text) return
  if (text.startsWith(GROUP_COMMAND)) {
    if ($auth.getCustomerId()) _goHome(1, { password: text, _isReloadPage: !$APP.isHomePage() })
    return
  }
  const share = readShare(text)
  if (share?.activityType !== 'jhs' || share.platformCode !== ownPlatformCode()) return
  await followShare(share)
}
$APP.handleClipboard = handleClipboard
