/*
 * Drives the shopping controls in a browser and checks each number twice: as the page shows it,
 * and as the platform's cart reports it or the app's event answers it. Both journeys start from
 * atHome, raise a quantity in the add-to-cart pop-up and confirm it there. The first then follows
 * the same package into the cart tab, while the second enters through the shell's event bus
 * instead of a card.
 */
import assert from 'node:assert/strict'
import type { Page } from 'playwright-core'
import { ask, atHome, tap, type Journeys } from '../app.ts'

/**
 * Flattens the groups into pairs of id and count, so the comparisons below also fail on a second
 * or a doubled package.
 */
const packages = async (page: Page) => {
  const groups = await ask<{ setMealInfos: { setMealId: string; count: number }[] }[]>(
    page,
    '/query/order/shopping-cart/info-setmeal',
  )
  return groups.flatMap(({ setMealInfos }) => setMealInfos.map(({ setMealId, count }) => [setMealId, count]))
}

export const journeys: Journeys = {
  async 'a package has one number, on its card, in its pop-up and in the cart'(page, base) {
    await atHome(page, base)
    await page.goto(new URL('?gallery=Buying', base).href)
    const card = page.locator('figure', { hasText: 'SetMealStepper' }).getByLabel('数量').first()
    const shows = (count: number) => card.getByText(String(count), { exact: true }).waitFor()
    await card.getByLabel('增加').tap()
    await card.getByLabel('增加').tap()
    await shows(2)
    await page.locator('#package').tap()
    const sheet = page.locator('.add-cart')
    await sheet.getByText('小计').getByText('￥192.80').waitFor()
    // The card left the count at 2, so four taps make it 6. Six times half of 192.80 would be
    // 578.40, so 561.00 shows that the subtotal is more than a fixed unit price multiplied.
    for (let count = 3; count <= 6; count++) await sheet.getByLabel('增加').tap()
    await sheet.getByText('小计').getByText('￥561.00').waitFor()
    await page.getByRole('button', { name: '加入购物车' }).tap()
    await sheet.waitFor({ state: 'hidden' })
    await shows(6)
    assert.deepEqual(await packages(page), [['6002', 6]])

    await page.goto(base)
    await page.evaluate(() => window.shell._goHome(3))
    const row = page.locator('article', { hasText: '换药包扎套餐' })
    await row.getByText('6', { exact: true }).waitFor()
    await row.getByLabel('减少').tap()
    await row.getByText('5', { exact: true }).waitFor()
    await page.waitForTimeout(500)
    assert.deepEqual(await packages(page), [['6002', 5]])
  },

  async 'any list may have Home put a goods into the cart, and the badge counts it'(page, base) {
    await atHome(page, base)
    const { commodityInfomation } = await ask<{ commodityInfomation: object }>(
      page,
      '/query/commodity/commodity-detail?commodityId=500004',
    )
    // Not awaited here: the promise resolves on addCartOK, which comes only after the taps below,
    // so waiting now would hang.
    const answered = page.evaluate(
      (goods) =>
        new Promise((resolve) => {
          window.shell.$bus.$on('addCartOK', resolve)
          window.shell.$bus.$emit('showProductCart', '', { commodityInfomation: goods })
        }),
      { ...commodityInfomation, stock: 100, maxNumber: 33, purchaseNumber: 10, stepNumber: 5 },
    )
    const sheet = page.locator('.add-cart')
    await sheet.getByLabel('输入数量').tap()
    const field = page.getByPlaceholder('请输入数量')
    // With a step of 5, the typed 13 ends as 15, which is still under the maximum of 33.
    await field.fill('13')
    await tap(page, page.getByRole('button', { name: '确定' }))
    await sheet.getByText('15', { exact: true }).waitFor()
    await page.getByRole('button', { name: '加入购物车' }).tap()
    assert.equal(await answered, 15)
    await page.locator('.home > footer').getByText('1', { exact: true }).waitFor()
  },
}
