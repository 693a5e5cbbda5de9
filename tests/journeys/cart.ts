/*
 * Fills a cart on the platform, opens the cart tab of Home and compares what it shows with the
 * platform's own answers. Goods go in before the tab is opened, so the page has to load them. The
 * total read from the page is set against the amount that the platform calculates for the same
 * goods. Faults are set per phone, mostly after a first total has appeared so that loading is not
 * disturbed, and are lifted or eased before the final checks.
 */
import assert from 'node:assert/strict'
import type { Page } from 'playwright-core'
import type { CartAmounts } from '../../src/core/commerce.ts'
import { ask, atHome, faults, onScreen, putInCart, screen, tap, type CartContents, type Journeys } from '../app.ts'

const CART_TAB = 3
const cart = (page: Page) => screen(page, 'Home').locator('.cart')
const settle = (page: Page) => cart(page).getByRole('button', { name: /^结算/ })
/**
 * The exact heading keeps goods whose longer name merely contains this one from matching.
 */
const row = (page: Page, name: string) =>
  cart(page)
    .getByRole('article')
    .filter({ has: page.getByRole('heading', { name, exact: true }) })

/**
 * The number in the title counts lines, not pieces: one line of two pieces is awaited as 1. The
 * phone is returned because faults are set by it.
 */
async function openCart(page: Page, base: string, contents: CartContents) {
  const phone = await atHome(page, base)
  await putInCart(page, contents)
  await page.evaluate((tab) => window.shell._goHome(tab), CART_TAB)
  await cart(page).getByText(`购物车(${contents.length})`).waitFor()
  return phone
}

/** The total once it stands there. */
async function total(page: Page) {
  await cart(page)
    .getByText(/^合计：￥/)
    .waitFor()
  // Keeps digits and the decimal point only, so “合计：￥474.90” becomes 474.9.
  return Number(
    (
      await cart(page)
        .getByText(/^合计：￥/)
        .innerText()
    ).replace(/[^\d.]/g, ''),
  )
}

/** What the platform makes of the selection that it remembers. */
async function owed(page: Page, commodityIds: number[]) {
  // Short goods numbers become full ids here, 3 for instance turning into '500003'.
  const selection = {
    commodityIds: commodityIds.map((goods) => String(500_000 + goods)),
    setMealIds: [],
    activities: [],
    orderActivityId: '',
  }
  return (await ask<CartAmounts>(page, '/query/order/shopping-cart/calculate', selection)).totalAmount
}

export const journeys: Journeys = {
  async 'goods are deleted once they are ticked for it, and an empty cart says so'(page, base) {
    await openCart(page, base, [[3, 2]])
    await tap(page, cart(page).getByRole('button', { name: '编辑' }))
    // Nothing is ticked for deletion yet, so this first tap must only bring the request to choose
    // something.
    await cart(page).getByRole('button', { name: '删除' }).tap()
    await page.getByText('请选择需要删除的商品').waitFor()
    await cart(page).getByRole('checkbox', { name: '全选' }).tap()
    await cart(page).getByRole('button', { name: '删除' }).tap()
    await cart(page).getByText('购物车空空如也～').waitFor()
    await cart(page).getByText('购物车(0)').waitFor()
    assert.deepEqual(await ask(page, '/query/order/shopping-cart/simpleinfo'), [])
  },

  async 'what is ticked, exchanged and changed is what is settled, at the amount that the cart shows'(page, base) {
    await openCart(page, base, [
      [176, 3, '3061'],
      [2, 25, '3011'],
      [3, 2],
    ])
    // The goods arrive ticked, so one tap on the box for all of them clears the selection, and
    // settling must then be refused.
    await cart(page).getByRole('checkbox', { name: '全选' }).tap()
    await settle(page).tap()
    await page.getByText('您还没有选择商品哦').waitFor()

    await row(page, '电子血压计').getByRole('checkbox').tap()
    await cart(page).getByText('去选择').tap()
    const thermometer = page.getByRole('dialog').locator('.cell', { hasText: '电子体温计' })
    await thermometer.getByLabel('增加').tap()
    await thermometer.getByRole('checkbox').tap()
    await page.getByText('立即加购').tap()
    await cart(page).getByText('可换购2种，已选1种').waitFor()
    // Raises the three pieces to four after the exchange was chosen, so the total has to take in
    // both changes.
    await row(page, '电子血压计').getByLabel('增加').tap()
    await cart(page)
      .getByText(/^合计：￥474\.90/)
      .waitFor()

    await settle(page).tap()
    await onScreen(page, 'NewConfirmOrder')
    // Reads the order that was handed to the confirmation screen from the last history entry. The
    // two goods left unticked must be missing from it.
    const { commodities, exchangeCommodities } = await page.evaluate(() => {
      const { order } = (
        window.shell.$APP.history.at(-1) as unknown as {
          attrs: { order: Record<'commodities' | 'exchangeCommodities', { name: string; count: number }[]> }
        }
      ).attrs
      const list = (lines: { name: string; count: number }[]) => lines.map(({ name, count }) => `${name} ${count}`)
      return { commodities: list(order.commodities), exchangeCommodities: list(order.exchangeCommodities) }
    })
    assert.deepEqual([commodities, exchangeCommodities], [['电子血压计 4'], ['电子体温计 1']])
  },

  async "a cart that can't be loaded isn't called empty, and comes when it is asked for again"(page, base) {
    const phone = await atHome(page, base)
    await putInCart(page, [[3, 2]])
    await faults(page, { phone, path: 'shopping-cart/info', error: 1 })
    await page.evaluate((tab) => window.shell._goHome(tab), CART_TAB)
    await cart(page).getByText('购物车加载失败').waitFor()
    // Lifted before the retry, which could not succeed otherwise.
    await faults(page, { phone })
    await cart(page).getByRole('button', { name: '重新加载' }).tap()
    await cart(page).getByText('购物车(1)').waitFor()
    assert.equal(await total(page), await owed(page, [3]))
  },

  async 'what a lost answer has left in the cart is looked up, and can be settled'(page, base) {
    const phone = await atHome(page, base)
    await ask(page, '/usecase/order/customer-shoppingcart/cart-quantity-setmeal', { setMealId: '6001', countNew: 1 })
    await putInCart(page, [
      [2, 25],
      [3, 20],
    ])
    await page.evaluate((tab) => window.shell._goHome(tab), CART_TAB)
    await total(page)
    // Set only after the first total, so that the cart itself loads undisturbed. From here on
    // changes reach the platform while their answers get lost, and the page has to find out what
    // became of them.
    await faults(page, { phone, path: 'customer-shoppingcart', dropAnswer: 1 })
    const packages = row(page, '诊所开业常备套餐')
    await packages.getByLabel('增加').tap()
    await packages.getByText('2', { exact: true }).waitFor()
    await total(page)
    await cart(page).getByRole('button', { name: '编辑' }).tap()
    await row(page, '阿莫西林胶囊').getByRole('checkbox').tap()
    await cart(page).getByRole('button', { name: '删除' }).tap()
    await row(page, '阿莫西林胶囊').waitFor({ state: 'detached' })
    await total(page)
    await faults(page, { phone })
    await tap(page, settle(page))
    await onScreen(page, 'NewConfirmOrder')
  },

  async 'on a bad connection quantities and the total still end as the platform has them, and one settlement is sent'(
    page,
    base,
  ) {
    const phone = await openCart(page, base, [
      [2, 25, '3011'],
      [3, 20],
    ])
    await total(page)
    await faults(page, { phone, delay: 300, jitter: 900, drop: 0.1 })
    for (let tapped = 0; tapped < 4; tapped++) await row(page, '阿莫西林胶囊').getByLabel('增加').tap()
    // Two taps bring the selection back to where it was, so both goods are still ticked when the
    // total is compared with what is owed for 2 and 3.
    await cart(page).getByRole('checkbox', { name: '全选' }).tap()
    await cart(page).getByRole('checkbox', { name: '全选' }).tap()
    // Gives the calculation time to show itself; without the pause the loop could end before it
    // had begun.
    await page.waitForTimeout(500)
    // The pattern matches the button for calculating again as well as the notice of a running
    // calculation, so a failed attempt keeps the loop going. The button may be absent or vanish at
    // any moment, which is why its tap has a short limit and a failure is ignored.
    while (await cart(page).getByText(/计算/).isVisible()) {
      await cart(page)
        .getByRole('button', { name: '重新计算' })
        .tap({ timeout: 100 })
        .catch(() => {})
      await page.waitForTimeout(300)
    }
    // Losses stop, but the delay stays, so that the second tap of the double one falls while the
    // first settlement is still under way.
    await faults(page, { phone, delay: 300 })
    assert.equal(await total(page), await owed(page, [2, 3]))

    let sent = 0
    // Listening starts before the double tap, as a request sent earlier than that would go
    // uncounted.
    page.on('request', (request) => {
      if (request.url().includes('confirm/settlement')) sent++
    })
    await settle(page).dblclick()
    await onScreen(page, 'NewConfirmOrder')
    assert.equal(sent, 1)
  },
}
