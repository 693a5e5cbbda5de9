/*
 * Plays a buyer who fills the cart from the home screen, in a real page against the test platform.
 * Each journey starts with `atHome`, which gives it an account of its own, then taps on cards and
 * waits for the number shown there. It ends with `cartBecomes`, which asks the platform itself,
 * because the number on the card can run ahead of the stored cart. Cart entries read as pieces at
 * the activity's price, a plus sign, then pieces at the normal price.
 */
import assert from 'node:assert/strict'
import type { Page } from 'playwright-core'
import { atHome, cartBecomes, faults, rested, tap, type Journeys } from '../app.ts'

/** A goods card of the home screen, and how many of it lie in the cart. */
const card = (page: Page, name: string) => page.locator('.home-page article', { hasText: name }).first()
const plus = (page: Page, name: string) => card(page, name).getByLabel('增加')
const minus = (page: Page, name: string) => card(page, name).getByLabel('减少')
/**
 * Waits for the exact number and fails by timeout, so it serves both as a check and as a pause
 * between taps.
 */
const counts = (page: Page, name: string, count: number) =>
  card(page, name).getByLabel('输入数量').getByText(String(count), { exact: true }).waitFor()

export const journeys: Journeys = {
  async 'a tap on a card puts a goods into the cart, and back to zero it is gone'(page, base) {
    await atHome(page, base)
    await tap(page, plus(page, '碘伏消毒液'))
    await counts(page, '碘伏消毒液', 1)
    await tap(page, plus(page, '碘伏消毒液'))
    await counts(page, '碘伏消毒液', 2)
    await cartBecomes(page, () => ({ 碘伏消毒液: '2+0' }))
    await minus(page, '碘伏消毒液').tap()
    await minus(page, '碘伏消毒液').tap()
    // At zero the minus button leaves the card, and the cart must hold no entry at all rather than
    // one of 0.
    await minus(page, '碘伏消毒液').waitFor({ state: 'detached' })
    await cartBecomes(page, () => ({}))
  },

  async 'beyond an activity’s limit the buyer is asked, and pays the normal price for the rest'(page, base) {
    await atHome(page, base)
    await rested(page)
    for (let count = 1; count <= 5; count++) {
      await plus(page, '电子体温计').tap()
      await counts(page, '电子体温计', count)
    }
    // The sixth piece goes beyond the limit of five. Cancelling must leave 5; tapping again and
    // accepting gives 6, stored as `5+1`.
    await plus(page, '电子体温计').tap()
    const question = page.getByRole('dialog', { name: '系统提示' })
    await question.getByText('取消').tap()
    await question.waitFor({ state: 'hidden' })
    await counts(page, '电子体温计', 5)
    await plus(page, '电子体温计').tap()
    await question.getByText('按原价继续加购').tap()
    await counts(page, '电子体温计', 6)
    await cartBecomes(page, () => ({ 电子体温计: '5+1' }))
  },

  async 'a goods with several activities is bought under the one that the buyer chooses'(page, base) {
    await atHome(page, base)
    const goods = card(page, '阿莫西林胶囊')
    // Scrolls the list inside the home page, as it is this area and not the window that moves.
    await page.locator('.home-page .scroller').evaluate((area) => area.scrollBy(0, 900))
    await goods.getByLabel('增加').tap()
    const sheet = page.locator('.add-cart')
    await sheet.getByRole('radio', { name: '满减' }).tap()
    // Eleven taps lead to 12 pieces, as the sheet starts at 1.
    for (let tapped = 0; tapped < 11; tapped++) await sheet.getByLabel('增加').tap()
    await sheet.getByText('小计').getByText('￥55.20').waitFor()
    await page.getByRole('button', { name: '加入购物车' }).tap()
    await sheet.waitFor({ state: 'hidden' })
    await counts(page, '阿莫西林胶囊', 12)
    await cartBecomes(page, () => ({ 阿莫西林胶囊: '12+0' }))
  },

  async 'on a bad line numbers answer at once and end as the cart has them'(page, base) {
    const phone = await atHome(page, base)
    await rested(page)
    // The faults are tied to this journey's own phone number and to paths with `shopping`.
    await faults(page, { phone, path: 'shopping', delay: 2000, drop: 0.1, dropAnswer: 0.1 })
    // Measured inside the page, so the time that the test driver needs for each command is not
    // counted.
    const slowest = await card(page, '碘伏消毒液').evaluate(async (element) => {
      let longest = 0
      for (let count = 1; count <= 8; count++) {
        const start = performance.now()
        element.querySelector<HTMLElement>('[aria-label=增加]')!.click()
        // Looks once per frame until the card shows the new count; `longest` keeps the slowest of
        // the eight taps.
        while (element.querySelector('[aria-label=输入数量]')?.textContent !== String(count))
          await new Promise(requestAnimationFrame)
        longest = Math.max(longest, performance.now() - start)
        await new Promise((done) => setTimeout(done, 300))
      }
      return longest
    })
    assert.ok(slowest < 100, `${slowest} ms`)
    await page.waitForTimeout(4000)
    // Ends the faults before the final comparison, so that the cart can be read without them.
    await faults(page, { phone })
    await cartBecomes(
      page,
      async (): Promise<Record<string, string>> => {
        // Read afresh on every round of `cartBecomes`, since lost requests may still change the
        // number. Card and cart must agree, whatever the count; a card without a number stands for
        // an empty cart.
        const shown = card(page, '碘伏消毒液').getByLabel('输入数量')
        return (await shown.count()) ? { 碘伏消毒液: `${await shown.innerText()}+0` } : {}
      },
      20_000,
    )
  },
}
