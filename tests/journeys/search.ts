/*
 * Drives the product search through the app's own screens: typing a word, repeating a search from
 * the history, narrowing and sorting a list, and scanning a bar code. Journeys start at the home
 * screen, act through roles and visible texts, and compare what is drawn with fixed texts, with an
 * earlier drawing or with a direct query to the service. The helpers at the top are functions of
 * the page that build a fresh locator or ask the service at each call, so nothing is carried over
 * from one screen to the next.
 */
import assert from 'node:assert/strict'
import type { Page } from 'playwright-core'
import { ask, atHome, onScreen, screen, tap, type Journeys } from '../app.ts'

const search = (page: Page) => screen(page, 'SearchPage')
const list = (page: Page) => screen(page, 'ProductList')
const box = (page: Page) => search(page).getByRole('searchbox')
const section = (page: Page, name: string) => search(page).getByRole('region', { name })
const history = async (page: Page) =>
  (await ask<{ searchContent: string }[]>(page, '/query/commodity/history/history-list')).map(
    ({ searchContent }) => searchContent,
  )

async function openSearch(page: Page, base: string) {
  await atHome(page, base)
  await tap(page, screen(page, 'Home').locator('.search'))
  await onScreen(page, 'SearchPage')
}

export const journeys: Journeys = {
  async 'a word leads to suggestions, and these to goods or to the news that there are none'(page, base) {
    await openSearch(page, base)
    await box(page).fill('青')
    await section(page, '生产厂家').getByText('青禾').first().waitFor()
    await box(page).fill('阿莫')
    await section(page, '商品').getByRole('button', { name: '阿莫西林胶囊' }).tap()
    await onScreen(page, 'ProductList')
    assert.equal(await list(page).getByRole('heading', { name: '阿莫西林胶囊' }).count(), 2)
    await list(page).getByText('已经到底啦～').waitFor()

    await tap(page, list(page).getByRole('button', { name: '阿莫西林胶囊' }))
    await onScreen(page, 'SearchPage')
    await section(page, '商品').getByText('阿莫西林胶囊').waitFor()
    await box(page).fill('飞机')
    await box(page).press('Enter')
    await list(page).getByText('抱歉！暂无相关搜索结果').waitFor()
    // The list is expected newest first. Only the first two entries are compared, so older
    // searches of the account don't matter, and a suggestion that was tapped counts as a search
    // just like a typed word.
    assert.deepEqual((await history(page)).slice(0, 2), ['飞机', '阿莫西林胶囊'])
  },

  async 'the history searches again until it is cleared'(page, base) {
    await openSearch(page, base)
    // Needs at least one stored search; the newest one then serves as the text to tap.
    const [latest] = await history(page)
    await section(page, '搜索历史').getByText(latest, { exact: true }).tap()
    await onScreen(page, 'ProductList')
    await tap(page, list(page).getByRole('button', { name: latest }))
    await onScreen(page, 'SearchPage')
    await box(page).fill('')
    await section(page, '搜索历史').getByRole('button', { name: '删除' }).tap()
    await page.getByRole('dialog').getByRole('button', { name: '确认' }).tap()
    // The whole section has to go, not only its entries. The service is asked after that, so
    // screen and stored history are both proven empty.
    await section(page, '搜索历史').waitFor({ state: 'detached' })
    assert.deepEqual(await history(page), [])
  },

  async 'a list keeps to its word while it is narrowed down, sorted and opened up again'(page, base) {
    await atHome(page, base)
    await page.evaluate(() => window.shell._go('ProductList', { keyword: '片' }))
    await onScreen(page, 'ProductList')
    const names = () => list(page).getByRole('heading').allInnerTexts()
    // Gives a promise rather than a boolean: it resolves once no element with aria-busy is left in
    // the list.
    const isSettled = () => list(page).locator('[aria-busy]').first().waitFor({ state: 'detached' })
    // Opens the panel and taps the chips in the given order. The closing wait can already be met
    // by articles of the former result, so callers wait for something more, the end-of-list text
    // or isSettled, before they compare.
    const filter = async (...chips: string[]) => {
      await list(page).getByRole('button', { name: '筛选' }).tap()
      for (const name of chips) await page.getByRole('button', { name, exact: true }).tap()
      await list(page).getByRole('article').first().waitFor()
    }
    await list(page).getByRole('article').first().waitFor()
    const before = await names()

    await filter('甲类', '活动价商品', '货源充足', '确定')
    await list(page).getByText('已经到底啦～').waitFor()
    const found = await ask<{ datas: { name: string }[] }>(
      page,
      '/query/commodity/tabulation/lazy-loading/infos?Keywords=片&HealthCareTypes=2&PriceType=2&InventoryIsEnough=true&Size=50',
    )
    // Without this, an empty answer and an empty list would agree at 0 and prove nothing.
    assert.ok(found.datas.length)
    assert.equal(await list(page).getByRole('article').count(), found.datas.length)

    await filter('重置')
    await isSettled()
    assert.deepEqual(await names(), before)

    await list(page).getByRole('button', { name: '分类' }).tap()
    await list(page)
      .getByRole('button', { name: /^抗感染药/ })
      .tap()
    await list(page).getByRole('button', { name: '确定' }).tap()
    await list(page).getByRole('button', { name: '价格' }).tap()
    await list(page).getByRole('article').first().waitFor()
    // The first character is cut off because parseFloat gives NaN for a text that begins with a
    // currency sign; "¥12.50" becomes 12.5.
    const prices = (await list(page).locator('.card-price').allInnerTexts()).map((text) => parseFloat(text.slice(1)))
    // toSorted returns a copy. Sorting in place would compare the array with itself and pass in
    // any order.
    assert.deepEqual(
      prices,
      prices.toSorted((one, other) => one - other),
    )
  },

  async 'a scanned bar code shows its goods'(page, base) {
    await openSearch(page, base)
    await search(page).getByRole('button', { name: '扫一扫' }).tap()
    await page.getByRole('button', { name: '允许', exact: true }).tap()
    await page.locator('.phone-samples').getByText('头孢克肟分散片').first().tap()
    await onScreen(page, 'ProductList')
    await list(page).getByRole('heading', { name: '头孢克肟分散片' }).waitFor()
    assert.equal(await list(page).getByRole('article').count(), 1)
  },
}
