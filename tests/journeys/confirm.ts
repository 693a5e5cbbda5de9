import assert from 'node:assert/strict'
import type { Page } from 'playwright-core'
import { faults, lever, onScreen, openApp, screen, signIn, tap, type Journeys } from '../app.ts'

/** Asks the platform as the store does that is signed in on this page. */
async function ask<T>(page: Page, path: string, body?: unknown): Promise<T> {
  const token = await page.evaluate(() => window.phone!.getPrefs('Access-Token'))
  const answer = await page.request.fetch(new URL(path, page.url()).href, {
    method: body ? 'POST' : 'GET',
    headers: { Authorization: `Bearer ${token}` },
    data: body,
  })
  return (await answer.json()).data
}

interface Placed {
  id: string
  actualAmount: number
  allVarietyCount: number
}
const orders = (page: Page) =>
  ask<Placed[]>(page, '/query/order/orderapp/order-app-list?pageIndex=1&pageSize=10&orderState=0')

/** A store of its own with goods in its cart, by their number in the catalogue and their activity. */
async function storeWith(
  page: Page,
  base: string,
  like: string,
  goods: [number: number, count: number, activityId?: string][],
) {
  await openApp(page, base)
  const { phone } = await lever<{ phone: string }>(page, 'account', { like })
  await signIn(page, phone)
  return {
    phone,
    async settle() {
      await onScreen(page, 'Home')
      for (const [number, countNew, activityId = ''] of goods) {
        await ask(page, '/usecase/order/customer-shoppingcart/cart-quantity-new', {
          commodityId: String(500_000 + number),
          countNew,
          activityId,
          subActivityId: '',
          isHavePrompted: true,
        })
      }
      await page.evaluate(() => window.shell._go('Cart'))
      await onScreen(page, 'Cart')
      const settles = screen(page, 'Cart').getByRole('button', { name: /^结算\([1-9]/ })
      await settles.waitFor()
      await page.getByText('优惠计算中').waitFor({ state: 'detached' })
      await tap(page, settles)
      await onScreen(page, 'NewConfirmOrder')
    },
  }
}

const payButton = (page: Page) => screen(page, 'NewConfirmOrder').getByRole('button', { name: /^(去支付|立即下单)$/ })
const due = async (page: Page) =>
  Number((await screen(page, 'NewConfirmOrder').getByText('应付金额：').innerText()).replace(/[^\d.]/g, ''))
const withoutInvoice = (page: Page) =>
  page.getByRole('dialog').getByRole('button', { name: '去支付', exact: true }).tap()

export const journeys: Journeys = {
  async 'the amount on the page is that of the order which its button makes, and the goods leave the cart'(page, base) {
    const store = await storeWith(page, base, '13800000001', [
      [1, 15, '3001'],
      [2, 25, '3011'],
      [3, 2],
    ])
    await store.settle()
    const amount = await due(page)
    await tap(page, payButton(page))
    await withoutInvoice(page)
    await page.waitForFunction(() => window.shell.$APP.topName() === 'SelectPay')
    const [placed, ...others] = await orders(page)
    assert.deepEqual(
      [placed.actualAmount, others.length, await ask(page, '/query/order/shopping-cart/simpleinfo')],
      [amount, others.length, []],
    )
  },

  async 'a lost answer sends the buyer to the orders, and tapping again makes no second one'(page, base) {
    const store = await storeWith(page, base, '13800000001', [[2, 25, '3011']])
    await store.settle()
    const before = (await orders(page)).length
    await faults(page, { phone: store.phone, path: '/usecase/order/submit', dropAnswer: 1 })
    await tap(page, payButton(page))
    await withoutInvoice(page)
    await page.getByText('未收到下单结果').waitFor()
    await page.getByRole('button', { name: '知道了' }).tap()
    await faults(page, { phone: store.phone })
    await payButton(page).tap()
    await page.waitForFunction(() => window.shell.$APP.topName() === 'SelectPay')
    assert.equal((await orders(page)).length, before + 1)
  },

  async 'who goes back while the order is being made finds the cart without its goods, and is told of the order'(
    page,
    base,
  ) {
    const store = await storeWith(page, base, '13800000001', [[2, 25, '3011']])
    for (const [bad, words] of [
      [{}, '订单已提交'],
      [{ dropAnswer: 1 }, '未收到下单结果，请到“我的订单”查看'],
    ] as const) {
      await store.settle()
      await faults(page, { phone: store.phone, path: '/usecase/order/submit', delay: 2500, ...bad })
      await tap(page, payButton(page))
      await withoutInvoice(page)
      await tap(page, screen(page, 'NewConfirmOrder').getByLabel('返回'))
      await onScreen(page, 'Cart')
      await page.locator('.van-toast').getByText(words).waitFor()
      await screen(page, 'Cart').getByText('购物车空空如也～').waitFor()
      await faults(page, { phone: store.phone })
      await page.evaluate(() => void window.shell._goHome(0))
    }
  },
}
