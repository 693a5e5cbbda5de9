/*
 * Journeys over the floors of `Home`, the blocks marked `data-floor`, whose goods are asked for
 * separately and come later. `openHome` signs a store in and waits for the first floor; the
 * journeys then scroll, watch the requests, refuse them or change a class. A floor is found by a
 * text in it, and scrolling to the end brings the next ones.
 */
import assert from 'node:assert/strict'
import type { Page } from 'playwright-core'
import { faults, lever, onScreen, openApp, signIn, type Journeys } from '../app.ts'

/** `Home` of a store that nobody else uses. */
async function openHome(page: Page, base: string, prepare = async (_phone: string) => {}) {
  await openApp(page, base)
  const { phone } = await lever<{ phone: string }>(page, 'account', { like: '13800000001' })
  // Runs while the phone is known but not yet signed in, so faults set here already meet the first
  // requests for goods.
  await prepare(phone)
  await signIn(page, phone)
  await onScreen(page, 'Home')
  await page.locator('[data-floor]').first().waitFor()
  // The day's advert would lie over the floors.
  await page.addStyleTag({ content: '.van-overlay, .popup-advert { display: none !important }' })
}

const floor = (page: Page, name: string) => page.locator('[data-floor]').filter({ hasText: name })
/** Further floors come there. */
const toEnd = (page: Page) =>
  page.locator('.home-page .scroller').evaluate((area) => area.scrollTo(0, area.scrollHeight))
const names = (page: Page, name: string) => floor(page, name).locator('article h3').allTextContents()

export const journeys: Journeys = {
  async 'goods replace placeholders down to the last floor'(page, base) {
    const groups: number[] = []
    // Listens before `openHome`, or the first groups would be missed. The body is a list with one
    // entry for each floor asked for.
    page.on('request', (request) => {
      if (request.url().includes('commodities-bystoreyids')) groups.push((request.postDataJSON() as unknown[]).length)
    })
    await openHome(page, base)
    const end = floor(page, '为你推荐')
    const floors = page.locator('[data-floor]')
    // The count is read again at each turn, because floors are added while the loop runs.
    for (let index = 0; index < (await floors.count()); index++) {
      await floors.nth(index).scrollIntoViewIfNeeded()
      await floors.nth(index).locator('img').first().waitFor()
      // Only the last floor present, with the recommendations still missing, needs more. With 6
      // floors at index 5 it scrolls to the end and waits for the seventh.
      if (index < (await floors.count()) - 1 || (await end.count())) continue
      await toEnd(page)
      await floors.nth(index + 1).waitFor()
    }
    assert.ok((await floors.count()) > 10)
    assert.ok(groups.length > 3 && groups.every((size) => size <= 3), `floors asked for at a time: ${groups}`)
  },

  async 'goods that failed to come are there after a tap'(page, base) {
    let own = ''
    await openHome(page, base, async (phone) => {
      own = phone
      // Only the goods are refused. The floors themselves still come, which `openHome` waits for.
      await faults(page, { phone, path: 'commodities-bystoreyids', refuse: '系统繁忙' })
    })
    const again = page.getByText('加载失败，点击重试').first()
    await again.waitFor()
    await faults(page, { phone: own })
    await again.tap()
    await page.locator('[data-floor] article').first().waitFor()
  },

  async 'a class shows its own goods; the last floor goes on by itself'(page, base) {
    await openHome(page, base)
    const clinics = floor(page, '诊所热销')
    await clinics.scrollIntoViewIfNeeded()
    await clinics.locator('article').first().waitFor()
    const all = await names(page, '诊所热销')
    await clinics.getByText('中成药').tap()
    // The old goods may still stand there after the tap, so three names aren't enough: they must
    // also differ from those read before it.
    await page.waitForFunction(
      ([id, before]) => {
        const now = [...document.querySelectorAll(`[data-floor="${id}"] article h3`)].map((name) => name.textContent)
        return now.length === 3 && now.join() !== before
      },
      [await clinics.getAttribute('data-floor'), all.join()],
    )

    const last = floor(page, '为你推荐')
    while (!(await last.count())) await toEnd(page)
    await last.scrollIntoViewIfNeeded()
    await last.locator('article').first().waitFor()
    // Waited for before the scroll, so a quick answer isn't missed. An offset beginning with 1 to
    // 9 leaves out the first page, at 0.
    const pages = page.waitForResponse((answer) => /fixed-floor.*offset=[1-9]/.test(answer.url()))
    await last.locator('.recycle-scroller').evaluate((list) => list.scrollTo(0, list.scrollHeight))
    await pages
  },
}
