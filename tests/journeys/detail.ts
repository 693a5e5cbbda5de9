/*
 * Opens the detail screen of single goods and checks it against the platform's answers or a
 * prepared one. The journeys cover the choice of an activity, favourites and arrival notices, a
 * maker's own markup, and goods that fail to load. Those about choices end by asking the platform,
 * so that a change seen only on the page would not pass.
 */
import assert from 'node:assert/strict'
import type { Page } from 'playwright-core'
import type { CartLine } from '../../src/core/commerce.ts'
import { ask, atHome, faults, onScreen, screen, tap, type Journeys } from '../app.ts'

const detail = (page: Page) => screen(page, 'ProductDetails')
/**
 * Turns a short number into the full id as a string, for example 55 into '500055'.
 */
const open = (page: Page, goods: number) =>
  page.evaluate((goodsId) => window.shell._go('ProductDetails', { goodsId }), String(500_000 + goods))

export const journeys: Journeys = {
  async 'the activity that a buyer looks at is the one that prices the goods and goes into the cart'(page, base) {
    await atHome(page, base)
    await open(page, 1)
    const banner = detail(page).locator('.banner')
    // The screen first shows another activity's price. Looking at the details of the second one
    // has to change the banner, the price and the tag together.
    await banner.getByText('¥3.90').waitFor()
    await detail(page)
      .getByRole('listitem')
      .filter({ hasText: '金额满100元' })
      .getByRole('button', { name: '查看详情' })
      .tap()
    await banner.getByText('金额满100元,减免8元').waitFor()
    await detail(page).locator('.price-block').getByText('4.60').waitFor()
    assert.deepEqual(await detail(page).locator('.title .strong').allInnerTexts(), ['满减'])

    await detail(page).getByRole('button', { name: '加入购物车' }).tap()
    const chosen = page.getByRole('radio', { checked: true })
    // The activity looked at must already be chosen in the sheet, for nothing is tapped here
    // before adding.
    await chosen.getByText('满减').waitFor()
    await page.locator('.sheet').getByRole('button', { name: '加入购物车' }).tap()
    await detail(page)
      .getByText(/^已加购\d+盒/)
      .waitFor()
    const { commodityList } = await ask<{ commodityList: CartLine[] }>(page, '/query/order/shopping-cart/info-v27-0')
    assert.deepEqual(
      commodityList.map(({ id, activityId }) => [id, activityId]),
      [['500001', '3011']],
    )
  },

  async 'a favourite is kept, and awaited goods are announced'(page, base) {
    await atHome(page, base)
    await open(page, 55)
    await detail(page)
      .getByText(/^预计到货需/)
      .waitFor()
    await detail(page).getByRole('button', { name: '到货通知' }).tap()
    await detail(page).getByRole('button', { name: '已 订 阅' }).waitFor()
    await detail(page).getByRole('button', { name: '收藏' }).tap()
    await page.getByText('收藏成功!').waitFor()
    // Read from the platform after both taps, since the page alone could show them without their
    // having been saved.
    const { commodityInfomation } = await ask<{ commodityInfomation: CartLine }>(
      page,
      '/query/commodity/commodity-detail?commodityId=500055',
    )
    assert.deepEqual([commodityInfomation.isCollect, commodityInfomation.arrivalNotice], [true, true])
  },

  async "a maker's text keeps to its place and runs nothing, and its links open beside the app"(page, base) {
    await atHome(page, base)
    const cover = 'position: fixed; inset: 0; z-index: 99999'
    // Sets what has to go beside what may stay: fixed positions, a negative margin, classes, ids,
    // handlers and a script on one side, colour, a positive margin and font weight on the other.
    const data = `<p class="van-overlay" style="${cover}; color: red; margin-top: -900px; margin-left: 1em"><b>饭后服用</b></p>
      <a href="javascript:document.title='stolen'" onclick="document.title='stolen'" style="${cover}">活动</a>
      <a href="/partner/help" id="app" style="${cover}; font-weight: 600">说明书</a><script>document.title='stolen'</script>`
    // The prepared answer has to be in place before the screen opens and asks for the text.
    await page.route('**/commodity-detail-information*', (route) => route.fulfill({ json: { success: true, data } }))
    await open(page, 3)
    const text = detail(page).locator('div.text')
    // Line breaks between the elements are removed before comparing. The link with the script
    // address keeps its words but loses its target.
    assert.equal(
      (await text.innerHTML()).replace(/\s*\n\s*/g, ''),
      '<p style="color: red; margin-left: 1em;"><b>饭后服用</b></p><a style="">活动</a>' +
        '<a href="/partner/help" style="font-weight: 600;">说明书</a>',
    )
    await tap(page, text.getByText('说明书'))
    await page.frameLocator('iframe[title=commonFrame]').getByText('联系客服').waitFor()
    assert.equal(await page.evaluate(() => window.shell.$APP.topName()), 'ProductDetails')
    // The link target, the click handler and the script would each have set this title.
    assert.notEqual(await page.title(), 'stolen')
  },

  async "goods that can't be shown say why and lead back, but not from under another screen"(page, base) {
    const phone = await atHome(page, base)
    await faults(page, { phone, path: 'commodity-detail', error: 1 })
    await open(page, 3)
    await onScreen(page, 'ProductDetails')
    await onScreen(page, 'Home')

    await open(page, 4)
    await onScreen(page, 'ProductDetails')
    // Another screen is opened before the failed one leads back by itself. After two seconds the
    // cart must still be on top.
    await page.evaluate(() => window.shell._go('Cart'))
    await onScreen(page, 'Cart')
    await page.waitForTimeout(2000)
    assert.equal(await page.evaluate(() => window.shell.$APP.topName()), 'Cart')

    // With the fault lifted, going back to the same goods must now show them, as the button
    // proves.
    await faults(page, { phone })
    await page.evaluate(() => window.shell._back(true))
    await tap(page, detail(page).getByRole('button', { name: '加入购物车' }))
  },
}
