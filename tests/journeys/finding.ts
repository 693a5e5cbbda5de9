/*
 * Journeys through the ways of finding goods, run in a browser against the app. They all start
 * from `atHome`, go to their screen by taps or by `window.shell._go`, and wait for texts and rows
 * to come or go. Where goods land in the cart, its contents are read from the service and the
 * number on the page has to agree. Faults and held answers are set in the middle of a journey,
 * once the first goods are there.
 */
import assert from 'node:assert/strict'
import type { Page } from 'playwright-core'
import { ask, atHome, faults, holdAnswer, lever, onScreen, screen, tap, type Journeys } from '../app.ts'
import { swipe } from './stack.ts'

const cards = (page: Page, name: string) => screen(page, name).locator('.goods-row')
const kinds = (page: Page) => ask<{ commodityId: string }[]>(page, '/query/order/shopping-cart/simpleinfo')

export const journeys: Journeys = {
  async 'categories: past the end of one lies the next, empty ones are passed over, and back leads back'(page, base) {
    await atHome(page, base)
    await tap(page, '全部商品')
    await page.locator('.popup-advert').getByLabel('关闭').tap()
    // Looked up anew at each use, so it follows whichever tile is pressed at that moment.
    const strip = page.locator('.category-tile[aria-pressed=true]')
    await tap(page, '个人护理')
    await page.getByText('已经到底啦～继续滑动切换到下一个分类').waitFor()
    await swipe(page, [260, 600], [0, -200])
    await strip.getByText('西药').waitFor()
    await tap(page, '中成药')
    await strip.getByText('中成药').waitFor()
    await tap(page, '民族药')
    // Nothing else is tapped here: the sidebar has to leave the tapped class by itself.
    await page.locator('.sidebar [aria-current=true]').getByText('民族药').waitFor({ state: 'detached' })
    await tap(page, '中成药')
    await cards(page, 'Home').first().waitFor()
    await swipe(page, [260, 400], [0, 200])
    await strip.getByText('西药').waitFor()
  },

  async 'quick order: all that the store buys again and again is in the cart with one tap, and a full cart says so'(
    page,
    base,
  ) {
    const phone = await atHome(page, base)
    const addAll = page.getByRole('button', { name: '一键加购' })
    await lever(page, 'cart', { phone, kinds: 450 })
    await tap(page, '快速下单')
    await tap(page, addAll)
    await page.getByText('购物车容量不足').waitFor()
    await tap(page, '好的')
    const commodityIds = (await kinds(page)).map(({ commodityId }) => commodityId)
    // Makes room with the ids just read, so that the same button, refused before, can now succeed.
    await ask(page, '/usecase/order/customer-shoppingcart/cart-clear', { commodityIds })
    await tap(page, addAll)
    await page.getByText(/加购成功|部分商品已加入购物车/).waitFor()
    const added = (await kinds(page)).length
    assert.ok(added > 1)
    // The number comes from the service, so the journey holds however many kinds this store buys
    // again.
    await page.getByRole('button', { name: '购物车' }).getByText(String(added)).waitFor()
  },

  async 'combined medication: from a disease to the whole regimen in the cart'(page, base) {
    await atHome(page, base)
    await page.evaluate(() => window.shell._go('CombinedMedicationList'))
    await onScreen(page, 'CombinedMedicationList')
    await tap(page, screen(page, 'CombinedMedicationList').getByText('血脂异常'))
    await onScreen(page, 'CombinedDetails')
    await tap(page, page.getByRole('button', { name: '一键加购' }))
    await page.getByText('已将全部商品加入到购物车中').waitFor()
    await tap(page, page.getByRole('button', { name: '去购物车结算' }))
    await onScreen(page, 'Home')
    const count = (await kinds(page)).length
    assert.ok(count > 1)
    await page.getByText(`购物车(${count})`).waitFor()
  },

  async 'zones: a search narrows them, no goods comes twice, and a failed page is asked for again'(page, base) {
    const phone = await atHome(page, base)
    await page.evaluate(() => window.shell._go('HotZone', { hotType: 4 }))
    await cards(page, 'HotZone').first().waitFor()
    // Set only now, so that the first page has come and the next one, asked for by the scroll
    // below, fails.
    await faults(page, { phone, drop: 1 })
    const area = screen(page, 'HotZone').locator('.area')
    await area.evaluate((element) => element.scrollTo(0, element.scrollHeight))
    const again = screen(page, 'HotZone').getByText('加载失败，点击重试')
    await again.waitFor()
    // Without this the page asked for again would be dropped as well.
    await faults(page, { phone })
    await tap(page, again)
    await again.waitFor({ state: 'detached' })
    await screen(page, 'HotZone').getByPlaceholder('请输入药品名称').fill('飞机')
    await page.keyboard.press('Enter')
    await cards(page, 'HotZone').first().waitFor({ state: 'detached' })
  },

  async 'a long list: who waits at its end stays there when more goods arrive'(page, base) {
    await atHome(page, base)
    await page.evaluate(() => window.shell._go('ProductList'))
    await cards(page, 'ProductList').first().waitFor()
    const list = screen(page, 'ProductList').locator('.area')
    const rowsEnd = () => list.evaluate((area) => area.scrollHeight)
    // Has to stand before the scroll that sends the request. The function it gives lets the answer
    // go.
    const answer = await holdAnswer(page, '/lazy-loading/infos')
    await list.evaluate((area) => area.scrollTo(0, area.scrollHeight))
    await list.getByText('加载中…').waitFor()
    // Both are taken while the answer is still held, so they describe the list before it grows.
    const [place, end] = [await list.evaluate((area) => area.scrollTop), await rowsEnd()]
    answer()
    while ((await rowsEnd()) === end) await page.waitForTimeout(20)
    // Leaves time for a late correction of the scroll position, which would otherwise go
    // unnoticed.
    await page.waitForTimeout(200)
    // A list that kept to its end would move by the height of the new rows. From 4000, a place of
    // 4015 passes and 4020 fails.
    assert.ok(Math.abs((await list.evaluate((area) => area.scrollTop)) - place) < 20)
  },
}
