/*
 * Follows the app from one start to the next and through trouble on the way: an expired sign-in, a
 * lost connection, a new release, and the place where a start leads. The journeys change the state
 * of the service, the network or the phone's stored preferences, then open a screen or reload, and
 * check which screen appears and what the history holds.
 */
import assert from 'node:assert/strict'
import type { Page } from 'playwright-core'
import { atHome, faults, lever, onScreen, openApp, tap, type Journeys } from '../app.ts'

const names = (page: Page) => page.evaluate(() => window.shell.$APP.history.map(({ href }) => href))
const go = (page: Page, name: string) => page.evaluate((to) => window.shell._go(to), name)
const says = (page: Page, text: string) => page.getByText(text).first().waitFor()
/**
 * A start has two possible ends: a screen on the stack or the embedded site in an iframe. With the
 * iframe the history stays empty, so waiting for a top screen alone would never finish.
 */
const restart = async (page: Page) => {
  await page.reload()
  await page.waitForFunction(() => window.shell?.$APP.topName() || document.querySelector('iframe'))
}
const keep = (page: Page, key: string, value: string) =>
  page.evaluate(([name, text]) => window.phone!.setPrefs(name, text), [key, value])

export const journeys: Journeys = {
  async 'an expired sign-in ends at the login page, and nothing of the former session is left'(page, base) {
    await atHome(page, base)
    await go(page, 'Msg')
    await onScreen(page, 'Msg')
    await lever(page, 'reset')
    await go(page, 'Cart')
    await says(page, '当前账号登录已过期，请重新登录')
    await onScreen(page, 'Login')
    assert.deepEqual(await names(page), ['Login'])
    // The history was already checked; a fresh start shows that no stored session leads back in
    // either.
    await restart(page)
    await onScreen(page, 'Login')
  },

  async 'without a connection the app says so and stays where it is; with one, everything is there again'(page, base) {
    const phone = await atHome(page, base)
    await page.context().setOffline(true)
    await go(page, 'Msg')
    await says(page, '页面加载失败，请检查你的网络设置')
    assert.deepEqual(await names(page), ['Home'])
    await page.context().setOffline(false)
    // A different failure from being offline: there the screen itself can't be loaded and the
    // history stays at Home, while here Msg does open and only a request of it is lost.
    await faults(page, { phone, drop: 1 })
    await go(page, 'Msg')
    await says(page, '连接失败，请检查你的网络设置')
    await onScreen(page, 'Msg')
    await faults(page, { phone })
    await page.evaluate(() => window.shell._back(true))
    await onScreen(page, 'Home')
    await go(page, 'Msg')
    await says(page, '今日秒杀已开抢')
  },

  async 'a new release asks for a restart at the next screen, and once it runs for nothing more'(page, base) {
    for (const [kind, how] of [
      ['', '重启APP'],
      ['h5/', '刷新页面'],
    ]) {
      await openApp(page, base + kind)
      // The release name differs in both rounds, "next 重启APP" and then "next 刷新页面", so the second
      // round also meets a release it doesn't know yet.
      await lever(page, 'state', { release: `next ${how}` })
      await go(page, 'Register')
      await says(page, `检测到系统升级，需要${how}进行更新。给您带来的不便深感抱歉`)
      // Listening starts together with the tap; waiting only afterwards could miss a load that is
      // already over.
      await Promise.all([page.waitForEvent('load'), tap(page, '确认')])
      await onScreen(page, 'Login')
      await go(page, 'Register')
      await onScreen(page, 'Register')
      assert.equal(await page.getByText('检测到系统升级').count(), 0)
    }
  },

  async "each start leads where the last one was left: the mall, the login page, or the salesmen's site"(page, base) {
    await atHome(page, base)
    await restart(page)
    await onScreen(page, 'Home')

    // A stored order account sends the next start to the salesmen's site. Leaving it from inside
    // the frame brings Home back and takes the iframe away.
    await keep(page, 'CustomerOrderInfo', '{"userAccount":"13800000006"}')
    await restart(page)
    const site = page.frameLocator('iframe[title=customerOrder]')
    await site.getByText('业务员下单网站').waitFor()
    assert.deepEqual(await names(page), [])
    await site.getByText('退出').tap()
    await onScreen(page, 'Home')
    assert.equal(await page.locator('iframe').count(), 0)

    // An empty customer id is enough to end at the login page; the other stored values are not
    // touched here.
    await keep(page, 'Access-CustomerId', '')
    await restart(page)
    await onScreen(page, 'Login')
  },
}
