/*
 * Journeys over the home screen: its scrolling page, its tabs, its adverts and what different
 * stores meet there. The helpers find a tab, wait until it is the current one, and pull the page
 * down like a finger. Several journeys make one service slow or failing and check that the rest
 * still works. Such faults are set before the request they are meant for and, where the part has
 * to recover, lifted before the pull.
 */
import assert from 'node:assert/strict'
import type { Page } from 'playwright-core'
import { atHome, faults, lever, onScreen, openApp, screen, signIn, tap, type Journeys } from '../app.ts'

const tab = (page: Page, name: string) => page.locator('.home > footer nav').getByRole('button', { name })
/**
 * Only the end of the text counts, so "3购物车" passes for the cart. While no tab is marked as
 * current, it goes on waiting.
 */
const isCurrent = (page: Page, name: string) =>
  page.waitForFunction(
    (wanted) => document.querySelector('.home footer [aria-current=page]')?.textContent?.endsWith(wanted),
    name,
  )
const scroller = (page: Page) => page.locator('.home-page .scroller')

/**
 * Doesn't wait for `Home`, since not every account lands there: one has to choose a mall first.
 */
const ownAccount = async (page: Page, base: string, like: string) => {
  await openApp(page, base)
  const { phone } = await lever<{ phone: string }>(page, 'account', { like })
  await signIn(page, phone)
}

/**
 * Sends raw touches through the DevTools protocol, which needs a Chromium browser. The finger goes
 * from 250 to 480 in 12 moves and lifts only once the page says that letting go will refresh.
 */
async function pull(page: Page) {
  const client = await page.context().newCDPSession(page)
  const finger = (y: number) => [{ x: 200, y }]
  await client.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: finger(250) })
  for (let y = 260; y <= 480; y += 20)
    await client.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: finger(y) })
  await page.getByText('释放即可刷新...').waitFor()
  await client.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await client.detach()
}

export const journeys: Journeys = {
  async 'Home is read down to its end without a jump, and one tap leads back up'(page, base) {
    // Has to be added before the app is opened, so that it runs ahead of the page's own scripts
    // and counts shifts from the start.
    await page.addInitScript(() => {
      Object.assign(window, { shifted: 0 })
      new PerformanceObserver((list) =>
        list.getEntries().forEach((entry) => {
          const { value, hadRecentInput } = entry as PerformanceEntry & { value: number; hadRecentInput: boolean }
          // Shifts shortly after a tap or key are expected and left out. The others add up: 0.04
          // and 0.05 pass the check below, 0.04 and 0.07 don't.
          if (!hadRecentInput) (window as unknown as { shifted: number }).shifted += value
        }),
      ).observe({ type: 'layout-shift', buffered: true })
    })
    await atHome(page, base)
    // The last floor goes on by itself once all of it is in sight.
    const end = scroller(page).locator('.recycle-scroller.whole')
    while (!(await end.isVisible())) {
      // As fast as a finger flicks, so that goods can come before they are in sight.
      await scroller(page).evaluate((area) => area.scrollBy(0, 200))
      // With 200 pixels a turn, this makes at most 2000 pixels a second.
      await page.waitForTimeout(100)
    }
    // Read before the tap that leads back up, so only the way down is judged.
    const shifted = await page.evaluate(() => (window as unknown as { shifted: number }).shifted)
    assert.ok(shifted < 0.1, `layout shift ${shifted}`)
    await tap(page, page.getByLabel('回到顶部'))
    await page.waitForFunction(() => document.querySelector('.home-page .scroller')!.scrollTop === 0)
  },

  async 'tabs keep their place, the back key leads to the first, and unbuilt pages say so'(page, base) {
    await atHome(page, base)
    await scroller(page).evaluate((area) => area.scrollTo(0, 500))
    await tap(page, tab(page, '购物车'))
    await page.getByText('购物车空空如也').waitFor()
    await isCurrent(page, '购物车')
    await page.evaluate(() => window.standInPhone.back())
    await isCurrent(page, '首页')
    // The place set before leaving has to be exactly the same after coming back.
    assert.equal(await scroller(page).evaluate((area) => area.scrollTop), 500)
    await tap(page, tab(page, '我的'))
    await page.getByText('页面暂未开放').waitFor()
    await page.evaluate(() => window.shell._goHome(0))
    await isCurrent(page, '首页')
  },

  async 'a service that fails takes nothing else with it, and a pull brings its part back'(page, base) {
    await openApp(page, base)
    // Set before `atHome`, so the very first request for the navigation fails. No phone is given,
    // as the account is known only after that.
    await faults(page, { path: '/query/content/navigation', error: 1 })
    await atHome(page, base)
    await page.locator('.home-page').getByLabel('广告1').first().waitFor()
    await page.locator('[data-floor]').first().waitFor()
    // `count` doesn't wait. The advert and the floor above have to be there first, or an empty
    // page would pass too.
    assert.equal(await page.locator('.home-page nav').count(), 0)
    await faults(page)
    await pull(page)
    await page.locator('.home-page nav').getByText('品牌馆').waitFor()
  },

  async 'a pull that fails leaves what was there'(page, base) {
    const phone = await atHome(page, base)
    const goods = page.locator('[data-floor] article')
    await goods.first().waitFor()
    // Comes after the first goods, so the first load succeeds and only the pull meets the error.
    await faults(page, { phone, path: '/query/content/homepage-storey', error: 1 })
    await pull(page)
    await page.getByText('加载失败，点击重试').waitFor()
    assert.ok(await goods.count())
    await faults(page, { phone })
  },

  async 'whoever goes to the cart at once finds neither an advert nor shifted tabs there'(page, base) {
    await openApp(page, base)
    const { phone } = await lever<{ phone: string }>(page, 'account', { like: '13800000001' })
    // Holds the adverts back for 1.5 seconds, time enough to be at the cart before they come.
    await faults(page, { phone, path: 'advertisement/popup-list', delay: 1500 })
    const adverts = page.waitForRequest((request) => request.url().includes('popup-list'))
    await signIn(page, phone)
    const asked = await adverts
    await tap(page, tab(page, '购物车'))
    // The late answer must have arrived, or finding no advert below would prove nothing.
    await asked.response()
    await page.getByText('购物车空空如也').waitFor()
    // Tries to bring the first tab's page into view while the cart is current. If that could
    // scroll `main`, `scrollLeft` would no longer be 0.
    await page.locator('.home-page').evaluate((first) => first.scrollIntoView())
    await page.waitForTimeout(400)
    assert.equal(await page.locator('.van-overlay >> visible=true').count(), 0)
    assert.equal(await page.locator('.home main').evaluate((tabs) => tabs.scrollLeft), 0)
  },

  async 'each store is greeted by what is meant for it, and adverts close for good'(page, base) {
    await ownAccount(page, base, '13800000008')
    await page.getByText('检测到您还未设置登录密码，请设置').waitFor()
    await page.locator('.van-popup').getByLabel('关闭').tap()

    // The second store signs in on the same page, so the first one's session and stored data have
    // to go.
    await page.context().clearCookies()
    await page.evaluate(() => localStorage.clear())
    await ownAccount(page, base, '13800000001')
    const advert = page.locator('.popup-advert')
    await advert.getByText('下次不再弹窗提示').tap()
    const kept = page.waitForResponse((answer) => answer.url().includes('set-advertisement-close'))
    await advert.getByLabel('关闭').tap()
    // The reload must wait until the service has answered, or the choice might not be kept yet.
    await kept
    await page.reload()
    const asked = await page.waitForResponse((answer) => answer.url().includes('popup-list'))
    // Judged by the service's answer, not by a missing popup, which might merely be late.
    assert.deepEqual((await asked.json()).data, [])
  },

  async 'tourists look around, and are led to the store form where they need a store'(page, base) {
    await ownAccount(page, base, '13800000002')
    await tap(page, 'Muvora商城')
    await tap(page, '确认')
    await tap(page, '审核中')
    await tap(page, '游客访问商城')
    await onScreen(page, 'Home')
    await page.locator('.popup-advert').getByLabel('关闭').tap()
    await page.getByText('当前处于游客模式，提交门店资料后可解锁所有功能').waitFor()
    await tap(page, tab(page, '购物车'))
    await page.getByText('提交门店资料', { exact: true }).waitFor()
    await isCurrent(page, '首页')
    // Nor does a link of another screen lead past that.
    await page.getByRole('dialog').getByRole('button', { name: '取消' }).tap()
    // The old dialog has to be gone, or its text would satisfy the next wait.
    await page.getByRole('dialog').waitFor({ state: 'hidden' })
    await page.evaluate(() => window.shell._goHome(3))
    await page.getByText('提交门店资料', { exact: true }).waitFor()
    await isCurrent(page, '首页')
    // Being turned away must not leave a second `Home` on top of the first.
    assert.equal(await screen(page, 'Home').count(), 1)
  },
}
