/*
 * Runs the shared sign-in without a page or a server and checks what it sends, where it leads and
 * what stays in the session. Requests, navigation and notices are replaced, while the session, the
 * form and the handling of the answers are real. The last table tests `savePassword`, which
 * decides from the kind of answer whether the session survives.
 */
import { toast } from '@/core/feedback'
import { $auth } from '@/core/session'
import { createApp, effectScope, nextTick } from 'vue'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { undecidedAccount } from './signIn'
import { AGREE_FIRST, useLogin } from './useLogin'
import { PASSWORD_RULE, savePassword } from './passwords'

/**
 * `vi.mock` is moved above the imports, so the functions its factories use must be hoisted too, or
 * they wouldn't exist yet.
 */
const { _go, read, update, openCustomerOrder, enterMall } = vi.hoisted(() => ({
  _go: vi.fn(async () => {}),
  read: vi.fn(),
  update: vi.fn(),
  openCustomerOrder: vi.fn(),
  enterMall: vi.fn(async () => true),
}))
vi.mock('@/shell/navigation', () => ({ _go }))
vi.mock('@/shell/launch', () => ({ CheckAPPVersion: vi.fn() }))
vi.mock('@/shell/salesSite', () => ({ openCustomerOrder }))
// Only `enterMall` is replaced; the sign-in still needs the real `withToken` from this module.
vi.mock('@/shell/storeEntry', async (original) => ({ ...(await original<object>()), enterMall }))
// `read` and `readAtOnce` share one mock, so its calls list the requests of both kinds together.
vi.mock('@/core/request', async (original) => ({ ...(await original<object>()), read, readAtOnce: read, update }))
vi.mock('@/core/feedback', () => ({ toast: vi.fn(), alert: vi.fn(), confirm: vi.fn() }))

/**
 * The app's context lets `inject` work without a component, and the scope owns the watchers that
 * the composable creates.
 */
const open = () => createApp({}).runWithContext(() => effectScope().run(() => useLogin())!)
/**
 * Opening the form also asks for the service phone; both sign-in paths contain this piece of text,
 * so only they are counted.
 */
const sent = () => read.mock.calls.filter(([path]) => String(path).includes('-login-cs'))
const account = {
  accessToken: 'account',
  customerLoginType: 1,
  userAccount: '13800000001',
  userName: '林沐禾',
  userId: '6',
  isResetPassword: false,
}
const answerWith = (answer: object) =>
  read.mockImplementation(async (path: string) => (path.includes('-login-cs') ? answer : { success: false }))

beforeEach(() => {
  vi.clearAllMocks()
  $auth.removeLoginDatas()
  answerWith({ success: true, data: account })
})

/**
 * Switches to the code first, because `changeLogin` empties both secrets and would wipe what is
 * filled in afterwards. The given fields override the defaults, which alone make a form that
 * passes.
 */
function filled(fields: Partial<ReturnType<typeof open>['login']> = {}, byCode = false) {
  const page = open()
  if (byCode) page.changeLogin()
  Object.assign(page.login, {
    phonenumber: '13800000001',
    [byCode ? 'verifycode' : 'passWord']: byCode ? '123456' : 'demo1234',
    ...fields,
  })
  page.checked.value = true
  return page
}

describe('the form', () => {
  const PHONE = '请输入正确的手机号码！'
  // The second row has two faults, a phone one digit short and an empty password. Only the phone
  // is told and marked, because the check stops at the first fault.
  it.each([
    [{ phonenumber: '11800000001' }, false, PHONE, 'phone'],
    [{ phonenumber: '1380000000', passWord: '' }, false, PHONE, 'phone'],
    [{ passWord: 'demo123' }, false, PASSWORD_RULE, 'passWord'],
    [{ passWord: 'demo_1234' }, false, PASSWORD_RULE, 'passWord'],
    [{ verifycode: '12345' }, true, '验证码输入错误', 'code'],
  ] as const)('with %j is held back', async (fields, byCode, text, field) => {
    const page = filled(fields, byCode)
    await page.onLogin()
    expect(toast).toHaveBeenCalledExactlyOnceWith(text)
    expect(
      Object.entries(page.wrong)
        .filter(([, isWrong]) => isWrong)
        .map(([name]) => name),
    ).toEqual([field])
    expect(sent()).toEqual([])
  })

  it('asks for the agreement last', async () => {
    const page = filled()
    page.checked.value = false
    await page.onLogin()
    expect(toast).toHaveBeenCalledExactlyOnceWith(AGREE_FIRST)
    expect(sent()).toEqual([])
  })

  it('forgets the secrets and keeps the phone when the way to sign in changes', async () => {
    const { login, changeLogin } = filled()
    changeLogin()
    expect(login).toEqual({ phonenumber: '13800000001', passWord: '', verifycode: '' })
    // The watcher that stores the method runs after the current step, not at the moment of the
    // change.
    await nextTick()
    expect(localStorage.getItem('loginMethod')).toBe('code')
  })
})

describe('an answer', () => {
  it('of a customer leads into the mall, and nothing of the former account stays', async () => {
    // Stands for the account before this one; it must be gone once the new session begins.
    $auth.setCustomerId('old')
    const page = filled()
    // Two taps at once must send one request and enter the mall once.
    await Promise.all([page.onLogin(), page.onLogin()])
    expect(sent()).toEqual([[expect.any(String), { phone: '13800000001', passWord: 'demo1234', appType: 3 }]])
    expect(enterMall).toHaveBeenCalledOnce()
    expect([$auth.getToken(), $auth.getIsSecondToken(), $auth.getCustomerId(), $auth.getResetPassoword()]).toEqual([
      'account',
      'false',
      '',
      'false',
    ])
  })

  const division = { id: '1001' }
  // Both the type and a division count: without a division even a salesman goes into the mall as a
  // customer.
  it.each([
    [2, division, 'site'],
    [3, division, 'choice'],
    [2, undefined, 'mall'],
    [3, undefined, 'mall'],
  ])('of type %i with the division %j leads to the %s', async (customerLoginType, salesmanDivision, place) => {
    answerWith({ success: true, data: { ...account, customerLoginType, salesmanDivision } })
    await filled({}, true).onLogin()
    expect(sent()[0][1]).toEqual({ phonenumber: '13800000001', verifycode: '123456', platform: 1, appType: 3 })
    // Turns the expected place into calls: `choice` becomes 0, 1, 0, so the other two ways must
    // stay unused.
    expect([openCustomerOrder, _go, enterMall].map(({ mock }) => mock.calls.length)).toEqual(
      ['site', 'choice', 'mall'].map((name) => Number(name === place)),
    )
    if (place !== 'choice') return
    // The token in this test is the word `account`; the screen name `SwitchAccount` doesn't match,
    // because its A is a capital.
    expect(JSON.stringify(_go.mock.calls)).not.toContain('account')
    expect(undecidedAccount.get()?.accessToken).toBe('account')
  })

  it('that brings nothing is told in words, and the button works again', async () => {
    answerWith({ success: true, data: null })
    const page = filled()
    await page.onLogin()
    expect(toast).toHaveBeenCalledExactlyOnceWith('服务出问题了')
    expect([page.isLoging.value, $auth.getToken(), enterMall.mock.calls.length]).toEqual([false, '', 0])
  })

  it('for another number than the one that now stands there is dropped', async () => {
    const page = filled()
    // Not awaited yet, so the number changes while the answer is still on its way. The button is
    // free again at once, and the late answer must leave the session alone.
    const late = page.onLogin()
    page.login.phonenumber = '13800000002'
    expect(page.isLoging.value).toBe(false)
    await late
    expect([$auth.getToken(), enterMall.mock.calls.length]).toEqual(['', 0])
  })

  it('that refuses ends the session but for the phone', async () => {
    answerWith({ success: false, msg: '账号或密码错误', data: null })
    $auth.setToken('half')
    // Differs from the number in the form on purpose: a refused sign-in doesn't store the number
    // that was typed, and the stored one outlives the session.
    $auth.setLoginPhone('13800000009')
    const page = filled()
    await page.onLogin()
    expect([$auth.getToken(), $auth.getLoginPhone(), page.isLoging.value, page.wrong]).toEqual([
      '',
      '13800000009',
      false,
      { phone: true, code: true, passWord: true },
    ])
    expect(page.login.passWord).toBe('demo1234')
  })
})

// A refusal ends the session, whether it comes with a code or with its reason alone. A lost
// connection or an empty error page says nothing about the password, so token and flag stay as
// they were.
it.each([
  ['saved', { success: true, data: true }, 'account', 'true'],
  ['refused', { success: false, code: 400, msg: '不行', data: null }, '', ''],
  ['refused without a word more', { success: false, msg: '不行' }, '', ''],
  ['without an answer', { success: false, code: 500, msg: '连接失败' }, 'account', 'false'],
  ['answered by an error page', { success: false, msg: '' }, 'account', 'false'],
])('a new password that is %s', async (_name, answer, token, flag) => {
  $auth.setToken('account')
  $auth.setResetPassoword(false)
  update.mockResolvedValue(answer)
  await savePassword(
    'customer-change-password',
    { passWord: 'abcd1234', confirmPwd: 'abcd1234' },
    '修改成功',
    () => true,
  )
  expect([$auth.getToken(), $auth.getResetPassoword()]).toEqual([token, flag])
})
