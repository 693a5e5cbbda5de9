import { Refusal, serve, serveOpen, text, type Call } from '../services.ts'
import { accountOf } from '../world/accounts.ts'
import { checkCode, sendCode } from '../world/codes.ts'
import { divisionOf } from '../world/divisions.ts'
import { remember } from '../world/memory.ts'
import type { Account } from '../world/model.ts'
import { openSession } from '../world/sessions.ts'
import { stateNow } from '../world/state.ts'
import { stateIn, storeOf, TOURIST_STORE } from '../world/stores.ts'

export const isMobile = (phone: string) => /^1[02-9]\d{9}$/.test(phone)

const known = (phone: string): Account => {
  const account = accountOf(phone)
  if (!account) throw new Refusal('该手机号未注册，请联系业务员开通账号')
  return account
}

export interface LoginResult {
  accessToken: string
  /** 1 customer, 2 salesman, 3 either. */
  customerLoginType: number
  userAccount: string
  userName: string
  userId: string
  /** A salesman's post; 4000000000000000000 is a provincial manager. */
  post: string
  isResetPassword: boolean
  salesmanDivision?: { id: string; name: string; region: string }
}

const loginTypes = { customer: 1, salesman: 2, both: 3 }

export const signedIn = (
  account: Account,
  accessToken = openSession({ phone: account.phone, tourist: false }).token,
): LoginResult => ({
  accessToken,
  customerLoginType: loginTypes[account.kind],
  userAccount: account.phone,
  userName: account.name,
  userId: account.userId,
  post: account.kind === 'customer' ? '' : account.kind === 'salesman' ? '4000000000000000001' : '4000000000000000000',
  isResetPassword: account.ownPassword,
  ...(account.kind !== 'customer' && { salesmanDivision: { id: '1001', name: 'Muvora商城', region: '四川省区' } }),
})

serveOpen({
  'GET /query/person/anonymous/salesman-customerservice-telephone': () => '400-000-0000',

  'GET /query/person/login/send-smsverify': ({ query }) => {
    sendCode('login', known(text(query.phone)).phone)
    return true
  },
  'GET /query/person/login/customerlogin-verifycode-login-cs': ({ query }) => {
    const account = known(text(query.phonenumber))
    checkCode('login', account.phone, text(query.verifycode))
    return signedIn(account)
  },
  'GET /query/person/login/customerlogin-password-login-cs': ({ query }) => {
    const account = accountOf(text(query.phone))
    if (!account?.password || account.password !== text(query.passWord)) throw new Refusal('账号或密码错误，请重新输入')
    return signedIn(account)
  },

  'GET /query/system/wechat-login-version-control/version-info': () => ({ version: stateNow().wechatHiddenIn }),
  'POST /query/person/login/wechat': ({ body }) => {
    const phone = wechatBindings().get(wechatKey(body))?.phone
    const account = phone ? accountOf(phone) : undefined
    if (!account) return { isBindPhone: false, isBindCustomer: false, accountName: '', accessToken: '' }
    return {
      isBindPhone: true,
      isBindCustomer: account.storeIds.length > 0,
      accountName: account.phone,
      accessToken: signedIn(account).accessToken,
    }
  },

  /** Anyone may look around; who is signed in stays known, for the store form. */
  'GET /query/person/login/sightseer-token': ({ query, session }) => {
    const division = divisionOf(text(query.lobId))
    if (!division) throw new Refusal('商城不存在')
    const { id, name, address, customerType } = storeOf(TOURIST_STORE)!
    const phone = session?.phone ?? ''
    const { token } = openSession({ phone, tourist: true, divisionId: division.id, storeId: id })
    return { accessToken: token, accountName: phone, customer: { id, name, address, customerType } }
  },
})

serve({
  /** A host app brings its user's token along. */
  'GET /query/person/login/auto-login': ({ session }) => signedIn(known(session!.phone), session!.token),

  /** A token for one store. The one that asked stays good: the app keeps it until the switch has succeeded. */
  'GET /query/person/login/customer-upgrade-token': ({ query, session }) => {
    const [divisionId, storeId] = [text(query.lobId), text(query.institutionId)]
    const store = storeOf(storeId)
    if (!store || !accountOf(session!.phone)?.storeIds.includes(storeId)) throw new Refusal('该门店不属于当前账号')
    if (stateIn(store, divisionId) !== 'authorised') throw new Refusal('该门店未获得此商城的采购授权')
    return { accessToken: openSession({ phone: session!.phone, tourist: false, divisionId, storeId }).token }
  },
})

// --- WeChat ---

/** WeChat hands out a new code each time; what comes before its dot tells whose it is. */
const wechatKey = ({ code, wechatName }: { code?: string; wechatName?: string }) =>
  `${wechatName ?? ''} ${String(code ?? '').split('.')[0]}`
const wechatBindings = remember(
  () => new Map<string, { phone: string; wechatName: string; nikeName: string; bindTime: string }>(),
)

const bindingsOf = ({ session }: Call, wechatName: string) =>
  [...wechatBindings()].filter(([, binding]) => binding.phone === session!.phone && binding.wechatName === wechatName)

serve({
  'GET /query/person/account/wechat-info': (call) => bindingsOf(call, text(call.query.wechatName))[0]?.[1] ?? null,
  'POST /usecase/person/account/bindwechat/bind/wechat': (call) => {
    const { code, wechatName } = call.body ?? {}
    if (!code || !wechatName) throw new Refusal('微信授权失败，请重试')
    const key = wechatKey(call.body)
    const owner = wechatBindings().get(key)
    if (owner && owner.phone !== call.session!.phone) throw new Refusal('该微信已绑定其他账号')
    const account = known(call.session!.phone)
    wechatBindings().set(key, {
      phone: account.phone,
      wechatName,
      nikeName: account.name,
      bindTime: new Date().toISOString(),
    })
    return true
  },
  'POST /usecase/person/account/unbindwechat/un-bind/wechat': (call) => {
    const bindings = bindingsOf(call, String(call.body?.wechatName ?? ''))
    if (!bindings.length) throw new Refusal('当前账号未绑定微信')
    for (const [key] of bindings) wechatBindings().delete(key)
    return true
  },
})
