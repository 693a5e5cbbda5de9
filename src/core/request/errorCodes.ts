import { alert, toast } from '../feedback'
import { $auth } from '../session'
import { settings } from '../settings'
import { resetThemeColor } from '../theme'
import { appHooks } from '../appHooks'
import { isServiceDesk } from './region'

interface CodeRow {
  codes: string[]
  toast: boolean
  text: string
  action?: (token: string) => void
}

/** The user already knows that this session is over: several answers at once report it. */
let toldOf = ''

export const errorCodeTable: CodeRow[] = [
  { codes: ['60001'], toast: true, text: '服务器异常，请联系管理员！' },
  {
    codes: ['10005'],
    toast: false,
    text: '',
    action: async (token) => {
      if (token === toldOf) return
      toldOf = token
      await alert({ message: '当前门店已在其他地方登录,若非本人操作,请及时修改登录密码', mustAnswer: true })
      logoutOnExpiry(token)
    },
  },
  {
    codes: ['401', '403'],
    toast: true,
    text: '当前账号登录已过期，请重新登录',
    action: (token) => void setTimeout(() => logoutOnExpiry(token), 1000),
  },
  // What 66666 says is a company's name, which tells the user nothing.
  { codes: ['50000', '66666'], toast: false, text: '' },
]

/** No toast for these: their callers tell the user themselves what has failed. */
export const quietUrls = [
  '/query/pay/check-success',
  settings.VUE_APP_SERVICE_DESK_HOST,
  '/query/person/externallottery/virtualwinners',
  '/usecase/customer/loan/creditapply',
  '/query/customer/loan/loan-credit-failure',
  '/usecase/order/submit',
  '/usecase/aftersale/compensation-apply/apply',
  '/query/activity/customer/check-join',
  '/api/burial/burial/add',
  '/query/order/confirm/settlement',
  '/query/order/order/check-order-commodity',
  '/query/person/customerxsd/credit-info',
  '/query/person/customerxsd/xsd-config',
  '/query/xs-loan/center/company/federated-login',
  '/query/xs-loan/center/person/union-login-path',
  '/query/xs-loan/center/person/entry-path',
  '/usecase/order/customer-shoppingcart/cart-quantity-new',
  '/usecase/order/customer-shoppingcart/activity-transformation',
].filter(Boolean)

const isQuiet = (address: string) => quietUrls.some((quiet) => address.includes(quiet) || quiet.includes(address))

/** What every answer goes through: its toast, and what its code asks for. `token` is the session's that asked. */
export function handleEnvelope(
  { success, msg, code }: { success?: boolean; msg?: string; code?: number | string },
  address: string,
  token = $auth.getToken(),
) {
  const row = errorCodeTable.find(({ codes }) => codes.includes(String(code)))
  if (!success && !isQuiet(address) && (row?.toast ?? true))
    toast((row ? row.text : msg) || '服务出问题了', { duration: 5000 })
  if (token === $auth.getToken() && !isServiceDesk(address)) row?.action?.(token)
}

/** Several expired answers log out once, and those of an earlier session don't end the present one. */
export function logoutOnExpiry(token = $auth.getToken()) {
  if (!token || token !== $auth.getToken()) return
  $auth.removeLoginDatas()
  appHooks.openLogin()
  appHooks.resetActivityInfo()
  resetThemeColor()
}
