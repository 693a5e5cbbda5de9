import { alert, toast } from '../feedback'
import { $auth } from '../session'
import { settings } from '../settings'
import { resetThemeColor } from '../theme'
import { upper } from '../upper'

interface CodeRow { codes: string[]; toast: boolean; text: string; action?: (address: string) => void }

const isServiceDesk = (address: string) => !!settings.VUE_APP_SERVICE_DESK_HOST && address.includes(settings.VUE_APP_SERVICE_DESK_HOST)

export const errorCodeTable: CodeRow[] = [
  { codes: ['60001'], toast: true, text: '服务器异常，请联系管理员！' },
  {
    codes: ['10005'], toast: false, text: '',
    action: async (address) => {
      if (isServiceDesk(address)) return
      await alert({ message: '当前门店已在其他地方登录,若非本人操作,请及时修改登录密码' })
      logoutOnExpiry()
    },
  },
  {
    codes: ['401', '403'], toast: true, text: '当前账号登录已过期，请重新登录',
    action: (address) => { if (!isServiceDesk(address)) setTimeout(logoutOnExpiry, 1000) },
  },
  { codes: ['50000'], toast: false, text: '' },
]

/** Their callers say themselves what has failed. */
export const quietUrls = [
  '/query/pay/check-success', settings.VUE_APP_SERVICE_DESK_HOST, '/query/person/externallottery/virtualwinners',
  '/usecase/customer/loan/creditapply', '/query/customer/loan/loan-credit-failure', '/usecase/order/submit',
  '/usecase/aftersale/compensation-apply/apply', '/query/activity/customer/check-join', '/api/burial/burial/add',
  '/query/order/confirm/settlement', '/query/order/order/check-order-commodity', '/query/person/customerxsd/credit-info',
  '/query/person/customerxsd/xsd-config', '/query/xs-loan/center/company/federated-login',
  '/query/xs-loan/center/person/union-login-path', '/query/xs-loan/center/person/entry-path',
]

const isQuiet = (address: string) => quietUrls.some((quiet) => address.includes(quiet) || quiet.includes(address))

/** What every answer goes through: its toast, and what its code asks for. */
export function handleEnvelope(answer: { success?: boolean; msg?: string; code?: number | string }, address: string) {
  const row = errorCodeTable.find(({ codes }) => codes.includes(String(answer.code ?? '')))
  const text = (row ? row.text : answer.msg) || '服务出问题了'
  if (!answer.success && !isQuiet(address) && (row?.toast ?? true)) toast(text, { duration: 5000 })
  row?.action?.(address)
}

/** Once for a burst of expired answers: the second finds no token. */
export function logoutOnExpiry() {
  if (!$auth.getToken()) return
  $auth.removeLoginDatas()
  upper.openLogin()
  upper.resetActivityInfo()
  resetThemeColor()
}
