import { Raw, serveOpen, text, type Call, type Service } from '../services.ts'
import { accountOf, addAccount } from '../world/accounts.ts'
import { checkCode, sendCode } from '../world/codes.ts'
import { sessionOf } from '../world/sessions.ts'
import { addStore, makeStore, storeOf } from '../world/stores.ts'
import { isMobile, signedIn } from './login.ts'

/** The older services answer with an envelope of their own, refusals too. */
const older =
  (run: Service): Service =>
  async (call) => {
    try {
      return new Raw({ IsSuccess: true, Msg: '', Data: (await run(call)) ?? null })
    } catch (problem) {
      return new Raw({ IsSuccess: false, Msg: (problem as Error).message, Data: null })
    }
  }

const customers = ({ headers }: Call) => {
  const account = accountOf(sessionOf(headers.authorization)?.phone ?? '')
  if (!account) throw new Error('请先登录')
  return account.storeIds.map((id) => storeOf(id)!)
}

serveOpen({
  'GET /clientapi_customer/login/sendregisterphonemessage': older(({ query }) => {
    const phone = text(query.phone)
    if (!isMobile(phone)) throw new Error('请输入正确的手机号码')
    if (accountOf(phone)) throw new Error('该手机号已注册，请直接登录')
    sendCode('register', phone)
  }),
  'POST /clientapi_customer/login/register': older(({ body }) => {
    const { phone, validcode, name, contactsname, password, confirmpassword, address } = body ?? {}
    if (accountOf(phone)) throw new Error('该手机号已注册，请直接登录')
    checkCode('register', String(phone), String(validcode))
    if (!password || password !== confirmpassword) throw new Error('两次密码输入不同')
    const account = Object.assign(addAccount(phone, contactsname, ['1001']), { password, ownPassword: true })
    const store = makeStore(`4${String(phone).slice(-8)}`, {
      name,
      type: 1,
      contact: contactsname,
      area: '510105',
      street: address,
      divisions: { 1001: 'authorised' },
    })
    addStore(store)
    account.storeIds.push(store.id)
    return { AccessToken: signedIn(account).accessToken, UserId: account.userId }
  }),
  'GET /api_customers/customer/getbycontact': older((call) =>
    customers(call).map(({ id, customerType, name }) => ({
      Id: id,
      ContactsId: accountOf(call.session!.phone)!.userId,
      CustomerType: customerType,
      CustomerName: name,
    })),
  ),
  /** The token that asks is the store's from here on. */
  'GET /clientapi_contacts/contacts/selectcustomer': older((call) => {
    const store = customers(call).find(({ id }) => id === text(call.query.customerid))
    if (!store) throw new Error('该客户不属于当前账号')
    Object.assign(sessionOf(call.headers.authorization)!, {
      storeId: store.id,
      divisionId: Object.keys(store.divisions)[0],
    })
  }),
})
