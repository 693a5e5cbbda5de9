/*
 * Leads buyers of different standing into the mall: with several stores, without an address,
 * waiting for a review, refused, newly registered, or sent by a host app. Most journeys get an
 * account from the service, sign in with its phone and walk the forms, while faults and levers
 * make the service slow, unwilling or silent. What counts at the end is the session in the phone's
 * preferences, the screen reached, or the requests that were really sent. Those are collected by a
 * listener that must be set up before the tap it is meant to observe.
 */
import assert from 'node:assert/strict'
import type { Page } from 'playwright-core'
import { faults, lever, onScreen, openApp, screen, signIn, tap, type Journeys } from '../app.ts'

/**
 * The number in like only describes the wanted kind of account. Signing in uses the phone that the
 * service gives back, and journeys must use that one too when they set faults for the account.
 */
async function enterAs(page: Page, base: string, like: string) {
  await openApp(page, base)
  const account = await lever<{ phone: string; storeIds: string[] }>(page, 'account', { like })
  await signIn(page, account.phone)
  return account
}

const says = (page: Page, text: string) => page.locator('.van-toast').getByText(text).waitFor()
/**
 * The order matters to callers: index 1 is the customer id, which is compared with the chosen
 * store.
 */
const session = (page: Page) =>
  page.evaluate(() => ['Access-Token', 'Access-CustomerId', 'Division'].map((key) => window.phone!.getPrefs(key)))
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const back = (page: Page) => page.evaluate(() => window.shell._back(true))

/** Counts what goes to a service while the journey lasts. */
function sentTo(page: Page, service: string) {
  // Returned at once while still empty and filled by the listener later, so callers read it only
  // after the action. A request without a body adds null but still counts.
  const sent: (string | null)[] = []
  page.on('request', (request) => {
    if (request.url().includes(service)) sent.push(request.postData())
  })
  return sent
}

export const journeys: Journeys = {
  async 'two malls, three stores: nothing is entered before the buyer has chosen'(page, base) {
    const { storeIds } = await enterAs(page, base, '13800000002')
    await onScreen(page, 'Platform')
    assert.equal(await button(page, '确认').isDisabled(), true)
    await tap(page, 'Muvora商城')
    await tap(page, '确认')
    await onScreen(page, 'StoreList')
    await page.getByText('已授权门店(3)').waitFor()
    assert.equal(await button(page, '请选择一个门店').isDisabled(), true)
    await tap(page, '成都成华百苓综合门诊部')

    // A look at the refused store in between must not disturb the choice made before: the mall is
    // entered with the store picked above.
    await tap(page, '审核驳回')
    await onScreen(page, 'StoreAudit')
    await page.getByText('营业执照照片不清晰，请重新拍摄后提交').waitFor()
    await back(page)
    await onScreen(page, 'StoreList')
    await tap(page, '进入商城')
    await onScreen(page, 'Home')
    assert.equal((await session(page))[1], storeIds[1])
  },

  async 'a store without an address asks for it, saves it once, and is entered'(page, base) {
    const { phone } = await enterAs(page, base, '13800000003')
    await onScreen(page, 'FillAddress')
    // Granted before the photo is taken further down, so that no question about permissions gets
    // in its way.
    await page.evaluate(() => window.standInPhone.grantPermissions())
    const form = screen(page, 'FillAddress')
    await form.getByText('营业执照证号').waitFor()
    await tap(page, '保存')
    await says(page, '请填写收货姓名')
    // Two fields share this placeholder: the first takes the name, the last the phone number.
    await form.getByPlaceholder('请输入', { exact: true }).first().fill('程以宁')
    await form.getByPlaceholder('请输入', { exact: true }).last().fill('13700000031')

    await form.getByPlaceholder('营业执照上的注册地址').tap()
    await page.getByText('请选择所在地区').waitFor()
    await page.getByText('确认', { exact: true }).tap()
    // The value of a textarea is no text in the document, so a text locator wouldn't find it, and
    // the values are polled instead. The picker was confirmed untouched, which gives its
    // preselected region.
    await page.waitForFunction(() =>
      [...document.querySelectorAll('textarea')].some(({ value }) => value === '北京市北京市东城区'),
    )
    await form.getByPlaceholder('乡镇、街道、小区、楼牌等').fill('珞喻路312号')

    // A clinic that isn't for profit has no business licence to show.
    await form.getByText('经营性质').tap()
    await button(page, '非营利性').tap()
    await button(page, '确定').tap()
    await form.getByText('营业执照证号').waitFor({ state: 'detached' })
    await form.getByPlaceholder('请输入（区分大小写)').fill('PDY 42/0111')
    await tap(page, '保存')
    await says(page, '请上传医疗机构许可证')
    await form.getByText('点击上传').first().tap()
    await page.getByText('拍摄', { exact: true }).tap()
    await form.getByRole('button', { name: '删除图片' }).waitFor()

    // Counting starts here, after the attempts that the form turned down, so just the final save
    // is expected.
    const saved = sentTo(page, 'edit-receive-address')
    // The delay keeps the first save under way while the other taps follow, about 100 and 200 ms
    // after it.
    await faults(page, { phone, delay: 300 })
    const box = await button(page, '保存').boundingBox()
    for (let impatient = 0; impatient < 3; impatient++) {
      // Raw taps at a measured spot, as a locator would wait until the button could be tapped
      // again and so be no impatient user.
      await page.touchscreen.tap(box!.x + 40, box!.y + 10)
      await page.waitForTimeout(100)
    }
    await onScreen(page, 'Home')
    assert.equal(saved.length, 1)
    // The number was typed as "PDY 42/0111"; the space and the slash must be gone from what is
    // sent.
    assert.equal(JSON.parse(saved[0]!).medicalInstitutionLicenseNo, 'PDY420111')
  },

  async 'who waits for the review looks around as a tourist, and is led to the store form'(page, base) {
    const { phone } = await enterAs(page, base, '13800000002')
    await onScreen(page, 'Platform')
    await tap(page, 'Muvora商城')
    await tap(page, '确认')
    await onScreen(page, 'StoreList')
    await tap(page, '审核中')
    await onScreen(page, 'StoreAudit')
    // Refuses only requests to this path. The fault is lifted before the second try, which shows
    // that a refusal leaves the button usable.
    await faults(page, { phone, path: 'sightseer-token', refuse: '暂不开放游客访问' })
    await tap(page, '游客访问商城')
    await says(page, '暂不开放游客访问')
    await faults(page, { phone })
    await tap(page, '游客访问商城')
    await onScreen(page, 'Home')
    await page.locator('.popup-advert').getByLabel('关闭').tap()
    await page.getByText('当前处于游客模式，提交门店资料后可解锁所有功能').waitFor()
    await tap(page, page.getByText('购物车', { exact: true }).last())
    await tap(page, button(page, '提交门店资料'))
    await onScreen(page, 'SubmitShopInfo')
  },

  async 'a refused store is corrected and goes back to the review, unless its name is taken'(page, base) {
    const { phone } = await enterAs(page, base, '13800000002')
    await tap(page, 'Muvora商城')
    await tap(page, '确认')
    await onScreen(page, 'StoreList')
    await tap(page, '审核驳回')
    await tap(page, '修改门店信息')
    await onScreen(page, 'SubmitShopInfo')
    const form = screen(page, 'SubmitShopInfo')
    // Waits for the stored name to arrive in the form, so that the changes below are made to
    // loaded data.
    await page.waitForFunction(() =>
      [...document.querySelectorAll('input')].some(({ value }) => value === '成都金牛济珩大药房'),
    )
    // With the other kind of institution the form asks for another name, which is still empty, as
    // the refused submission shows.
    await form.getByRole('button', { name: '卫生室/卫生站' }).tap()
    await tap(page, '提交审核')
    await says(page, '机构名称不能为空')

    const name = form.getByPlaceholder('医疗机构执业许可证上的名称')
    await name.fill('成都武侯杏澜大药房')
    // Leaving the field starts the check for a store of the same name; typing alone isn't relied
    // on.
    await name.blur()
    await page.getByText('检测到有相同门店，不能创建').waitFor()
    await tap(page, '好的')
    // The account's phone makes the name its own, so the check for equal stores doesn't stop it.
    await name.fill(`金牛济珩卫生室${phone}`)
    await form.getByPlaceholder('医疗机构执业许可证上的注册地址').fill('沙湾路 188号?')
    await form.getByPlaceholder('请选择省市区').tap()
    await page.getByText('确认', { exact: true }).last().tap()
    await form.getByPlaceholder('乡镇、街道、小区、楼牌号等').fill('沙湾路188号')

    await page.evaluate(() => window.standInPhone.grantPermissions())
    await form.getByText('医疗机构执业许可证', { exact: true }).tap()
    await form.getByPlaceholder('请输入 (区分字母大小写）').fill(`PDY${phone}`)
    await form.getByText('点击上传').first().tap()
    await page.getByText('拍摄', { exact: true }).tap()
    await form.getByRole('button', { name: '删除图片' }).waitFor()
    await form.getByText('是否经营食品', { exact: true }).tap()
    await form.getByText('无，食品经营许可证').tap()
    await tap(page, '提交审核')
    await says(page, '请选择是否有中医类诊疗科目')
    await form.getByText('是否有中医类诊疗科目', { exact: true }).tap()
    await form.getByText('没有，中医类诊疗科目').tap()
    const sent = sentTo(page, 'supp-customer-info')
    // The request goes out but its answer is lost once. The app must still arrive at the review,
    // and the count below shows that it didn't submit a second time.
    await faults(page, { phone, path: 'supp-customer-info', dropAnswer: 1 })
    await tap(page, '提交审核')
    await onScreen(page, 'StoreAudit')
    await page.getByText('您已提交资料，请等待后台人员审核').waitFor()
    assert.equal(sent.length, 1)
    assert.equal(JSON.parse(sent[0]!).address, '沙湾路188号')
  },

  async 'a new phone registers, and comes back from the store form as nobody'(page, base) {
    await openApp(page, base)
    // Fixes the picture code, so the journey can enter a wrong one first and then the right one.
    await lever(page, 'state', { captcha: '2468' })
    await page.evaluate(() => window.shell._go('DorvRegister'))
    await onScreen(page, 'DorvRegister')
    const form = screen(page, 'DorvRegister')
    // Eleven digits from the clock: at 1700000123456 ms the last eight are 00123456, which gives
    // 13900123456. Numbers repeat only after 100,000,000 ms, nearly 28 hours.
    const phone = `139${String(Date.now()).slice(-8)}`
    await form.getByPlaceholder('请输入手机号').fill(phone)
    assert.equal(await button(page, '发送验证码').isDisabled(), true)
    await form.getByPlaceholder('请输入联系人').fill('苏晚晴')
    await form.getByPlaceholder('请输入显示内容').fill('1111')
    await tap(page, '发送验证码')
    await says(page, '图形验证码错误')
    await form.getByPlaceholder('请输入显示内容').fill('2468')
    await tap(page, '发送验证码')
    await says(page, '发送成功')
    await form.getByPlaceholder('请输入验证码').fill('123456')
    await tap(page, '确认注册')
    await onScreen(page, 'FinishRegister')
    await page.getByText('恭喜您已注册成为Dorvani用户').waitFor()
    await tap(page, '提交门店资料')
    await onScreen(page, 'SubmitShopInfo')
    assert.equal(await page.evaluate(() => window.phone!.getPrefs('Istouristmode')), '1')
    await back(page)
    await onScreen(page, 'FinishRegister')
    // On the store form the tourist flag was 1. Going back must reset it and empty the token, so
    // the next step starts without any session.
    assert.deepEqual(
      await page.evaluate(() => ['Access-Token', 'Istouristmode'].map((key) => window.phone!.getPrefs(key))),
      ['', '0'],
    )
    await tap(page, '游客访问商城')
    await onScreen(page, 'Home')
  },

  async 'a host app brings its user straight into the store that it names'(page, base) {
    await openApp(page, base)
    const { phone, storeIds } = await lever<{ phone: string; storeIds: string[] }>(page, 'account', {
      like: '13800000002',
    })
    // Fetches a token outside the app's own login screen, as the host app would hand one over; the
    // page itself never signs in.
    const login = await page.request.get(
      `${base}query/person/login/customerlogin-password-login-cs?phone=${phone}&passWord=demo1234`,
    )
    const token = (await login.json()).data.accessToken
    // Merges into the parameters already there. The second launch therefore adds only a path and
    // keeps token, division and store of the first.
    const launch = (params: Record<string, unknown>) =>
      page.evaluate((given) => Object.assign(window.phone!.pageParam, given), params)
    await launch({ token, divisionId: '1001', storeId: storeIds[1] })
    await page.evaluate(() => window.shell._go('LinkBloodPage'))
    await onScreen(page, 'Home')
    assert.equal((await session(page))[1], storeIds[1])

    await launch({ path: 'Msg' })
    await page.evaluate(() => window.shell._go('LinkUrlPage'))
    // Unlike the first link, this one stops at the list of stores. The path waits until a store
    // has been chosen, and then leads to Msg instead of Home.
    await onScreen(page, 'StoreList')
    await tap(page, '成都武侯杏澜大药房')
    await tap(page, '进入商城')
    await onScreen(page, 'Msg')
    assert.equal((await session(page))[1], storeIds[0])
  },
}
