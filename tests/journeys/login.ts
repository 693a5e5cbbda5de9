/*
 * Plays the ways into the app, by password, text message and WeChat, and what happens when one of
 * them is refused, slow or cut off. Accounts are made by a lever in the likeness of a demo
 * account, so the number passed to it selects the situation and the returned phone is the one to
 * sign in with. Failures are ordered through `faults` for that phone, and a later call with the
 * phone alone lifts them again. Several journeys also read the preferences kept on the phone,
 * because the screen doesn't show which session is in force.
 */
import assert from 'node:assert/strict'
import type { Page } from 'playwright-core'
import { faults, lever, onScreen, openApp, screen, signIn, tap, type Journeys } from '../app.ts'

/** A new account in the situation of a demo account. */
const accountLike = async (page: Page, like: string) =>
  (await lever<{ phone: string }>(page, 'account', { like })).phone

/**
 * Returns right after signing in without waiting for a screen, because accounts end up in
 * different places. The caller has to wait for the one it expects.
 */
async function enterAs(page: Page, base: string, like: string) {
  await openApp(page, base)
  const phone = await accountLike(page, like)
  await signIn(page, phone)
  return phone
}

const enterStore = async (page: Page) => {
  await onScreen(page, 'Home')
  // The three tabs prove that the mall itself is there. The last match is taken, as the same words
  // may also occur earlier on the page.
  for (const tab of ['首页', '购物车', '我的']) await page.getByText(tab, { exact: true }).last().waitFor()
}

/** As after a night: the session is over, the phone still knows who it was. */
async function signedOut(page: Page) {
  // Only the token and the customer id go. What else the phone has stored survives the reload, and
  // the WeChat journey relies on that when it finds the phone number filled in.
  await page.evaluate(() => ['Access-Token', 'Access-CustomerId'].forEach((key) => window.phone!.removePrefs(key)))
  await page.reload()
  await onScreen(page, 'Login')
}

const agree = (page: Page) => tap(page, page.getByRole('checkbox', { name: '同意用户协议及隐私政策' }))
const login = (page: Page) => tap(page, page.getByRole('button', { name: '登录', exact: true }))
const says = (page: Page, text: string) => page.locator('.van-toast').getByText(text).waitFor()

export const journeys: Journeys = {
  async 'a buyer with one store is in the mall after one tap, once the agreement is ticked'(page, base) {
    await openApp(page, base)
    await page.getByPlaceholder('请输入手机号').fill(await accountLike(page, '13800000001'))
    await page.getByPlaceholder('请输入登录密码').fill('demo1234')
    // Tapped with the box still unticked: the account and password are complete, so the agreement
    // is the one thing left to refuse.
    await login(page)
    await says(page, '必须同意“用户协议及隐私政策”方可继续使用')
    await agree(page)
    await login(page)
    await enterStore(page)
  },

  async 'a code by text message: its minute of waiting, a short one, a wrong one, an expired one, the right one'(
    page,
    base,
  ) {
    await openApp(page, base)
    const phone = await accountLike(page, '13800000001')
    await tap(page, '验证码登录')
    await page.getByPlaceholder('请输入手机号').fill(phone)
    await tap(page, '发送验证码')
    await says(page, '发送成功')
    // Accepts 59 down to 50 seconds, for instance '重新获取 57 s', so the check doesn't hang on the
    // exact second but still shows that the count began near a minute.
    await page.getByText(/^重新获取 5\d s$/).waitFor()
    assert.equal(await page.getByRole('button', { name: '重新获取' }).isDisabled(), true)
    // Ticked before the codes are tried; otherwise the message about the agreement would come in
    // place of the answers about the code.
    await agree(page)
    // The first code has five digits and is too short, the second has full length but is wrong;
    // each has a message of its own.
    for (const [code, answer] of [
      ['12345', '验证码输入错误'],
      ['654321', '验证码错误，请重新输入'],
    ]) {
      await page.getByPlaceholder('请输入验证码').fill(code)
      await page.getByPlaceholder('请输入验证码').press('Enter')
      await says(page, answer)
    }
    await page.getByPlaceholder('请输入验证码').fill('123456')
    // The code in the field is already the right one. The refusal is ordered for this phone, so
    // the same code passes as soon as the fault is lifted, without being typed again.
    await faults(page, { phone, refuse: '验证码已过期，请重新获取' })
    await login(page)
    await says(page, '验证码已过期，请重新获取')
    await faults(page, { phone })
    await login(page)
    await enterStore(page)
  },

  async 'every account finds its way: malls, address, no store, store under review, salesman, both'(page, base) {
    // Each row holds the demo account to copy, the screen on which the sign-in must end and a text
    // found there. The text is awaited first, then the screen.
    for (const [like, name, text] of [
      ['13800000002', 'Platform', '请选择商城平台'],
      ['13800000003', 'FillAddress', '填写门店信息'],
      ['13800000004', 'NoStore', '账号在该商城没有注册门店'],
      ['13800000005', 'Login', '未找到门店'],
      ['13800000007', 'SwitchAccount', '我是省区经理'],
    ]) {
      await enterAs(page, base, like)
      await page.getByText(text).first().waitFor()
      await onScreen(page, name)
      // Nothing of the sign-in lies under a login page.
      if (name === 'Login') assert.equal(await page.evaluate(() => window.shell.$APP.history.length), 1)
      // Ends the session so that the next account doesn't enter with the token of this one.
      await signedOut(page)
    }
    // Kept out of the table because this account lands in a frame with a site of its own, not on a
    // screen of the app.
    await enterAs(page, base, '13800000006')
    const site = page.frameLocator('iframe[title=customerOrder]')
    await site.getByText('业务员下单网站').waitFor()
    await site.getByText('退出').tap()
    // The frame must be gone before the login screen counts as reached, since that screen could
    // lie beneath it.
    await page.waitForFunction(() => !window.standInPhone.frames().length)
    await onScreen(page, 'Login')
  },

  async 'a switch that the platform refuses leaves the buyer in the former store'(page, base) {
    const phone = await enterAs(page, base, '13800000002')
    await onScreen(page, 'Platform')
    await tap(page, 'Muvora商城')
    await tap(page, '确认')
    await onScreen(page, 'StoreList')
    await page.getByText('请选择门店').first().waitFor()
    await tap(page, page.locator('[data-screen=StoreList] [aria-pressed]').first())
    await tap(page, '进入商城')
    await enterStore(page)
    // The three values that together say who is signed in and where. They are compared as a whole,
    // so a switch that was only half carried out would show.
    const session = () =>
      page.evaluate(() => ['Access-Token', 'Access-CustomerId', 'Division'].map((key) => window.phone!.getPrefs(key)))
    const before = await session()
    await page.evaluate(() => window.shell._go('Platform'))
    await onScreen(page, 'Platform')
    // Only the request that carries out the switch is refused; the choice of platform before it
    // works as usual.
    await faults(page, { phone, path: 'switch-division-customer', refuse: '暂时无法切换门店' })
    await tap(page, '基层诊疗馆')
    await tap(page, '确认')
    await says(page, '暂时无法切换门店')
    assert.deepEqual(await session(), before)
    // Stored values alone don't prove what is sent. Opening another screen makes the app send a
    // query, and its header must still bear the token from before the switch.
    const [next] = await Promise.all([
      page.waitForRequest(/\/query\//),
      page.evaluate(() => window.shell._go('WeChatBind')),
    ])
    assert.equal(next.headers().authorization, `Bearer ${before[0]}`)
  },

  async 'who is salesman and customer enters as either'(page, base) {
    await enterAs(page, base, '13800000007')
    await onScreen(page, 'SwitchAccount')
    assert.equal(await page.getByRole('button', { name: '确定' }).isDisabled(), true)
    await tap(page, '我是省区经理')
    await tap(page, '确定')
    await page.frameLocator('iframe[title=customerOrder]').getByText('退出').tap()
    await onScreen(page, 'Login')
    // A second new account of the same kind, so that the choice made above has no bearing on this
    // one.
    await enterAs(page, base, '13800000007')
    await tap(page, '我是客户')
    await tap(page, '确定')
    await onScreen(page, 'Platform')
    // Gathers the screen history and the whole markup in one text; the access token may appear in
    // neither.
    const kept = await page.evaluate(() => JSON.stringify([window.shell.$APP.history, document.body.innerHTML]))
    assert.equal(kept.includes(await page.evaluate(() => window.phone!.getPrefs('Access-Token'))), false)
  },

  async 'on a slow day impatient taps send one sign-in'(page, base) {
    await openApp(page, base)
    const phone = await accountLike(page, '13800000001')
    // Keeps the last part of each path, so a request to '/a/b/customer-upgrade-token' is noted as
    // 'customer-upgrade-token'. The order of arrival is kept as well.
    const sent: string[] = []
    page.on('request', (request) => {
      if (/password-login|customer-upgrade-token|switch-division/.test(request.url()))
        sent.push(new URL(request.url()).pathname.split('/').at(-1)!)
    })
    // Slow answers hold the login screen open long enough for many taps to fall into the running
    // sign-in.
    await faults(page, { phone, delay: 700 })
    await signIn(page, phone)
    // Measured once, so the taps can go to bare coordinates. A tap through a locator would wait
    // until the button is ready and so never be impatient.
    const button = await page.locator('.submit').boundingBox()
    await page.getByText('登录中…').waitFor()
    while ((await page.evaluate(() => window.shell.$APP.topName())) === 'Login') {
      await page.touchscreen.tap(button!.x + 50, button!.y + 10)
      await page.waitForTimeout(90)
    }
    // On a busy machine the last of the taps may already have led on from there.
    await screen(page, 'Home').waitFor({ state: 'attached' })
    // Comparing the whole list catches a repeated request as well as a missing one or a changed
    // order.
    assert.deepEqual(sent, ['customerlogin-password-login-cs', 'customer-upgrade-token', 'switch-division-customer'])
  },

  async 'a sign-in that stops half way starts again from the button'(page, base) {
    await openApp(page, base)
    const phone = await accountLike(page, '13800000001')
    // Strikes the last of the three sign-in requests, when the first two have already succeeded.
    await faults(page, { phone, path: 'switch-division-customer', dropAnswer: 1 })
    await signIn(page, phone)
    await says(page, '连接失败，请检查你的网络设置')
    // A customer id left behind here would make the phone look signed in although the sign-in
    // never finished.
    assert.equal(await page.evaluate(() => window.phone!.getPrefs('Access-CustomerId')), '')
    await faults(page, { phone })
    // Only the button is tapped; phone, password and agreement are still in place from the first
    // attempt.
    await login(page)
    await enterStore(page)
  },

  async 'a forgotten password is set anew, and the old one no longer opens'(page, base) {
    await openApp(page, base)
    const phone = await accountLike(page, '13800000001')
    await page.getByPlaceholder('请输入手机号').fill(phone)
    await tap(page, '忘记密码？')
    await onScreen(page, 'ChangePassword')
    const form = page.locator('[data-screen=ChangePassword]')
    // The number typed on the login page has to be carried over. The search is confined to this
    // screen because the login page has a field with the same placeholder.
    assert.equal(await form.getByPlaceholder('请输入手机号').inputValue(), phone)
    await tap(page, '发送验证码')
    await says(page, '发送成功')
    await form.getByPlaceholder('请输入验证码').fill('123456')
    await form.getByPlaceholder('请输入密码').fill('newpass99')
    await form.getByPlaceholder('请再次输入新密码').fill('newpass98')
    await tap(page, page.getByRole('button', { name: '确认' }))
    await says(page, '两次密码不一致，请重新录入！')
    await form.getByPlaceholder('请再次输入新密码').fill('newpass99')
    await tap(page, page.getByRole('button', { name: '确认' }))
    // Both pages have a field for the phone number, so the password page must have left the
    // document before the login form is filled again.
    await page.getByRole('heading', { name: '修改密码' }).waitFor({ state: 'detached' })
    await signIn(page, phone)
    // Signing in without naming a password uses the account's former one, which must now be
    // refused.
    await says(page, '账号或密码错误，请重新输入')
    await signIn(page, phone, 'newpass99')
    await enterStore(page)
  },

  async 'WeChat signs in once it is bound to the account'(page, base) {
    await openApp(page, base)
    const wechat = page.getByRole('button', { name: '微信登录' })
    const allow = () => page.getByRole('button', { name: '允许' }).tap()
    await agree(page)
    await tap(page, wechat)
    await allow()
    await page.getByText('该微信暂未绑定平台账号').waitFor()
    await page.getByRole('button', { name: '确认' }).tap()
    // The account is made only after WeChat has been turned away, so the first attempt can't find
    // a binding.
    const phone = await accountLike(page, '13800000001')
    await signIn(page, phone)
    await enterStore(page)
    await page.evaluate(() => window.shell._go('WeChatBind'))
    await tap(page, '立即绑定')
    await allow()
    await says(page, '绑定成功')
    await tap(page, '解除绑定')
    await page.getByText('确定要解除微信绑定吗？').waitFor()
    // The back key must close the question only. The screen stays, and the WeChat sign-in at the
    // end shows that the binding has stayed too.
    await page.evaluate(() => window.standInPhone.back())
    await page.getByText('确定要解除微信绑定吗？').waitFor({ state: 'hidden' })
    await onScreen(page, 'WeChatBind')
    await signedOut(page)
    assert.equal(await page.getByPlaceholder('请输入手机号').inputValue(), phone)
    // The page was loaded anew, so the agreement has to be ticked again before WeChat may be used.
    await agree(page)
    await tap(page, wechat)
    await allow()
    await enterStore(page)
  },

  async 'the agreements can be read before anybody agrees'(page, base) {
    await openApp(page, base)
    await tap(page, '《用户协议》')
    await page.frameLocator('iframe').getByText('一、协议范围').waitFor()
    await page.getByRole('button', { name: '返回' }).tap()
    await page.waitForFunction(() => !window.standInPhone.frames().length)
    await tap(page, '《隐私政策》')
    await page.frameLocator('iframe[title=Privacy]').locator('h1').waitFor()
    await page.evaluate(() => window.standInPhone.back())
    await page.waitForFunction(() => !window.standInPhone.frames().length)
    // `void` drops the result, so evaluate returns at once and the consent window can be worked
    // while it is open.
    await page.evaluate(() => void window.standInPhone.askForConsent())
    await page.getByText('《隐私协议》').tap()
    await page.frameLocator('iframe[title=privacypolicy]').getByText('一、我们收集的信息').waitFor()
    // The two titles differ: the agreement is read inside 'privacypolicy', but the way back is a
    // button in 'privacy'. The selector compares the whole title, so neither finds the other.
    await page.frameLocator('iframe[title=privacy]').getByRole('button', { name: '返回' }).tap()
    await page.waitForFunction(() => !window.standInPhone.windows().length)
  },
}
