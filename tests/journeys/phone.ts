/*
 * Checks the phone around the app: the back key, frames, pause and resume, patches and the
 * scanner. `window.standInPhone` plays the user's and the system's part, such as pressing back or
 * offering a patch, while `window.phone` is the interface that pages themselves call. Most
 * journeys need no account and begin at the login page. Since much happens in frames, they wait
 * for a frame's content before acting in it and check afterwards which frames or windows are left.
 */
import assert from 'node:assert/strict'
import type { Page } from 'playwright-core'
import type {} from '../../platform/phone/index.ts'
import { atHome, onScreen } from '../app.ts'

const started = (page: Page, address: string) => page.goto(address).then(() => page.getByText('登录').first().waitFor())
const noFrames = (page: Page) => page.waitForFunction(() => !window.standInPhone.frames().length)

export const journeys: Record<string, (page: Page, base: string) => Promise<void>> = {
  async 'the back key leaves the app at the second press, and the app can be opened again'(page, base) {
    await started(page, base)
    await page.evaluate(() => window.standInPhone.back())
    // The warning has to be seen before the second press, so the two presses are told apart.
    await page.getByText('再按一次返回键退出Muvora').waitFor()
    await page.evaluate(() => window.standInPhone.back())
    await page.getByText('应用已关闭').waitFor()
    await page.getByRole('button', { name: '重新打开' }).click()
    await page.getByText('登录').first().waitFor()
  },

  async "the browser's way back is the back key too, and leaves the page once the app has closed"(page, base) {
    await atHome(page, base)
    await page.evaluate(() => void window.shell._go('Msg'))
    await onScreen(page, 'Msg')
    await page.evaluate(() => window.phone!.openFrame({ name: 'guest', url: '/partner/live' }))
    const guest = page.frameLocator('iframe[title=guest]')
    await guest.getByText('领取直播间优惠券').tap()
    await guest.getByText('正在打开优惠券').waitFor()

    // The guest page has moved on by itself, yet going back must leave the app's screen and not
    // undo the guest's step. The guest's text is checked afterwards to prove it was untouched.
    await page.goBack()
    await onScreen(page, 'Home')
    await guest.getByText('正在打开优惠券').waitFor()
    // Removed so that the next step back falls on the home screen alone.
    await page.evaluate(() => window.phone!.closeFrame('guest'))
    await page.goBack()
    await page.getByText('再按一次返回键退出Muvora').waitFor()
    await page.goBack()
    await page.getByText('应用已关闭').waitFor()
    // Three steps from home: the first warns, the second closes the app, and the third finally
    // leaves for the blank page the browser began with.
    await page.goBack()
    assert.equal(page.url(), 'about:blank')
  },

  async 'pages hear of the pause before the resume, each with a handler of its own'(page, base) {
    await started(page, base)
    await page.evaluate(() => window.phone!.openFrame({ name: 'guest', url: '/partner/help' }))
    const guest = page.frameLocator('iframe[title=guest]')
    await guest.getByText('联系客服').waitFor()
    // The frame's text can be there before its `phone` object is, and registering a handler needs
    // that object.
    await page.waitForFunction(() => document.querySelector('iframe')!.contentWindow!.phone)
    await guest.locator('body').evaluate((body) => {
      // Each event adds its name and a space to the body, so 'pause resume ' proves the order and
      // that each was heard once.
      for (const name of ['pause', 'resume'] as const)
        window.phone!.onEngineEvent(name, () => {
          body.dataset.heard = `${body.dataset.heard ?? ''}${name} `
        })
    })
    await page.evaluate(() => window.standInPhone.background())
    // Coming back too early could overtake the pause, so the app must have noted it first.
    await page.waitForFunction(() => window.page.isPause)
    await page.evaluate(() => window.standInPhone.foreground())
    await guest.locator('body[data-heard="pause resume "]').waitFor()
  },

  async "the mall closes itself, and the back key is the app's again"(page, base) {
    await started(page, base)
    await page.evaluate(() => window.page.openNuxShop!('nuxShop', { url: '/partner/mall', account: '13800000001' }))
    const mall = page.frameLocator('iframe[title=kavShop]')
    await mall.getByText('13800000001').waitFor()
    // The mall gets a narrower `phone`: it can't read the preferences, where the app keeps its
    // session.
    assert.equal(await mall.locator('body').evaluate(() => 'getPrefs' in window.phone!), false)
    // Back only asks here. Cancelling keeps the mall open, so that its own button can then close
    // it.
    await page.evaluate(() => window.standInPhone.back())
    await page.getByText('该操作将关闭Kavemi商城!').waitFor()
    await page.getByRole('button', { name: '取消' }).click()
    await mall.getByText('返回商城首页').click()
    await noFrames(page)
    // Were this flag still set, the app would go on treating the mall as open.
    assert.equal(await page.evaluate(() => window.page.isOpenFrame), false)
  },

  async 'a patch of the app is offered at the start, applied, and not offered again'(page, base) {
    await started(page, base)
    // The tags are part of the test: they must appear as plain characters in the dialog, not as
    // bold text.
    await page.evaluate(() => window.standInPhone.offerPatch('<b>下单更快</b>'))
    const dialog = page.frameLocator('iframe[title=up]')
    await dialog.getByText('<b>下单更快</b>').waitFor()
    await dialog.getByText('立即更新').first().click()
    // Refusing the permission must not end the update. After the reset the phone asks again, and
    // the same dialog can be used for a second try.
    await page.getByRole('button', { name: '不允许' }).click()
    await page.evaluate(() => window.standInPhone.resetPermissions())
    await dialog.getByRole('button', { name: '立即更新' }).click()
    await page.getByRole('button', { name: '允许', exact: true }).click()
    await page.getByText('系统更新已完成，APP将重新打开').waitFor()
    // The confirmation reloads the page, so the wait for loading has to be in place before the
    // click.
    await Promise.all([page.waitForEvent('load'), page.getByRole('button', { name: '确定' }).click()])
    await page.getByText('登录').first().waitFor()
    // Leaves time for a second offer to appear; an empty list of frames then shows that none came.
    await page.waitForTimeout(500)
    assert.deepEqual(await page.evaluate(() => window.standInPhone.frames()), [])
  },

  async 'the scanner refuses foreign codes and hands over the first that begins with 69'(page, base) {
    await started(page, base)
    await page.evaluate(() => window.phone!.openWindow({ name: 'fnscanner_frm', url: 'fnscanner_frm' }))
    // This code begins with 40 and is refused. The scanner stays open and no value is handed over,
    // as the check below confirms.
    await page.getByText('4006381333931').click()
    await page.getByText('仅支持搜索69码').waitFor()
    assert.equal(await page.evaluate(() => window.phone!.getGlobalData('scanValue')), false)
    await page.getByLabel('条形码').fill('6901234567892')
    await page.getByRole('button', { name: '扫描' }).click()
    // The scanner closes itself on a fitting code, so its value is read only after the window has
    // gone.
    await page.waitForFunction(() => !window.phone!.listWindows().length)
    assert.equal(await page.evaluate(() => window.phone!.getGlobalData('scanValue')), '6901234567892')
  },
}
