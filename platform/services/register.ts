/*
 * Handles registration by phone, the picture captcha before it, and setting a new password with or
 * without being signed in. The captcha route stores the digits under a random id, and the check
 * compares an answer with them. Text codes are sent and checked under a purpose, `register` or
 * `password`, which must be the same in both steps. The handlers under `serveOpen` read no
 * session; changing a password takes the phone from it.
 */
import { randomUUID } from 'node:crypto'
import { captchaPicture } from '../pictures/captcha.ts'
import { Refusal, serve, serveOpen, text, type Call } from '../services.ts'
import { accountOf, addAccount } from '../world/accounts.ts'
import { checkCode, sendCode } from '../world/codes.ts'
import { divisionOf } from '../world/divisions.ts'
import { remember } from '../world/memory.ts'
import { stateNow } from '../world/state.ts'
import { isMobile, signedIn } from './login.ts'

const captchas = remember(() => new Map<string, string>())

/** The platforms on which people register themselves, by the number they send. */
const platforms: Record<string, string> = { 5: 'dorv' }

const newPhone = ({ query }: Call) => {
  const phone = text(query.phone)
  if (!isMobile(phone)) throw new Refusal('请输入正确的手机号码')
  return phone
}

serveOpen({
  'GET /query/person/customer-register/allow-register-self': () => true,

  'GET /query/person/customer-register/captcha': () => {
    const captchaId = randomUUID()
    // A captcha set in the state wins. Otherwise the sum stays between 1000 and 9999, so there are
    // four digits without padding: a random 0.5 gives 1000 + 4500 = 5500.
    const digits = stateNow().captcha || String(Math.floor(1000 + Math.random() * 9000))
    captchas().set(captchaId, digits)
    return { captchaBase64: captchaPicture(digits), captchaId }
  },
  'GET /usecase/person/customer-register/valid-captcha': ({ query }) => {
    // An unknown id yields undefined, which equals no text, so it is refused like a wrong answer.
    if (captchas().get(text(query.captchaId)) !== text(query.captcha)) throw new Refusal('图形验证码错误', -1)
    return true
  },
  'GET /usecase/person/customer-register/send-sms-code': (call) => {
    sendCode('register', newPhone(call))
    return true
  },

  /** A phone that has an account already is signed in. */
  'GET /usecase/person/customer-register/register': (call) => {
    const phone = newPhone(call)
    const platformInfo = divisionOf(platforms[text(call.query.platformType)])
    if (!platformInfo) throw new Refusal('该平台暂不支持自主注册')
    // Stands before the account is looked up or added, so that a refused code leaves no new
    // account behind.
    checkCode('register', phone, text(call.query.captcha))
    const known = accountOf(phone)
    // A known account is taken as it is: the contact sent and the platform's division are used
    // just for a new one.
    const account = known ?? addAccount(phone, text(call.query.contact), [platformInfo.id])
    return { ...signedIn(account), isRegister: !known, platformInfo }
  },
})

// --- passwords ---

function newPassword({ passWord, confirmPwd }: { passWord?: string; confirmPwd?: string }): string {
  // A missing password counts as empty and fails the length, which is why the return below can
  // assert that it is there.
  if (!/^[A-Za-z\d]{8,16}$/.test(passWord ?? '')) throw new Refusal('密码须为8-16位数字或字母')
  if (passWord !== confirmPwd) throw new Refusal('两次密码不一致')
  return passWord!
}

serveOpen({
  'GET /query/person/login/forget-send-smsverify': ({ query }) => {
    const phone = text(query.phone)
    if (!accountOf(phone)) throw new Refusal('该手机号未注册')
    sendCode('password', phone)
    return true
  },
  'PUT /usecase/person/customer/customer-forget-password': ({ body }) => {
    const phone = String(body?.Phone ?? '')
    checkCode('password', phone, String(body?.Verifycode ?? ''))
    Object.assign(accountOf(phone)!, { password: newPassword(body), ownPassword: true })
    return true
  },
})

serve({
  'PUT /usecase/person/customer/customer-change-password': ({ body, session }) => {
    const account = accountOf(session!.phone)
    if (!account) throw new Refusal('请先登录')
    // `newPassword` runs before the assignment, so a refused password leaves the account
    // untouched; a missing body is refused by the same rule.
    Object.assign(account, { password: newPassword(body ?? {}), ownPassword: true })
    return true
  },
})
