/*
 * Settles goods on the cart's own page, submits the order from the confirmation screen and checks
 * the screens, the platform's orders and what is left in the cart. The local settle brings the
 * page to the confirmation screen; payButton and withoutInvoice together then submit. Answers to
 * the submission are dropped, refused or held back, so that a journey can act while the order's
 * fate is still open.
 */
import assert from 'node:assert/strict'
import type { Page } from 'playwright-core'
import {
  ask,
  atHome,
  cartBecomes,
  faults,
  holdAnswer,
  onScreen,
  putInCart,
  screen,
  settleCart,
  tap,
  type CartContents,
  type Journeys,
} from '../app.ts'

interface Placed {
  id: string
  actualAmount: number
  allVarietyCount: number
}
/**
 * Asks for one page of ten orders, so comparing lengths tells of a new order only while the
 * account has fewer than ten.
 */
const orders = (page: Page) =>
  ask<Placed[]>(page, '/query/order/orderapp/order-app-list?pageIndex=1&pageSize=10&orderState=0')

/** Settles goods of the cart, on its own page. */
async function settle(page: Page, goods: CartContents) {
  await putInCart(page, goods)
  await page.evaluate(() => void window.shell._go('Cart'))
  await onScreen(page, 'Cart')
  await settleCart(page)
}

const SUBMIT = '/usecase/order/submit'
const payButton = (page: Page) => screen(page, 'NewConfirmOrder').getByRole('button', { name: /^(去支付|立即下单)$/ })
const due = async (page: Page) =>
  Number((await screen(page, 'NewConfirmOrder').getByText('应付金额：').innerText()).replace(/[^\d.]/g, ''))
/**
 * The page's own button can bear the same name, hence the search inside the dialog.
 */
const withoutInvoice = (page: Page) =>
  page.getByRole('dialog').getByRole('button', { name: '去支付', exact: true }).tap()

export const journeys: Journeys = {
  async 'the amount on the page is that of the order which its button makes, and the goods leave the cart'(page, base) {
    await atHome(page, base)
    await settle(page, [
      [1, 15, '3001'],
      [2, 25, '3011'],
      [3, 2],
    ])
    // Read before submitting, because the confirmation screen is left afterwards.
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
    const phone = await atHome(page, base)
    await settle(page, [[2, 25, '3011']])
    const before = (await orders(page)).length
    await faults(page, { phone, path: SUBMIT, dropAnswer: 1 })
    await tap(page, payButton(page))
    await withoutInvoice(page)
    await page.getByText('未收到下单结果').waitFor()
    await page.getByRole('button', { name: '知道了' }).tap()
    await faults(page, { phone })
    // This tap must lead straight to payment, without the invoice dialog, and the count may have
    // grown by one only.
    await payButton(page).tap()
    await page.waitForFunction(() => window.shell.$APP.topName() === 'SelectPay')
    assert.equal((await orders(page)).length, before + 1)
  },

  async 'who leaves while the order is being made is told of it, and meets neither its page nor its goods again'(
    page,
    base,
  ) {
    const phone = await atHome(page, base)
    const order = screen(page, 'NewConfirmOrder')
    const back = () => tap(page, order.getByLabel('返回'))
    async function lookAtAddress() {
      await tap(page, order.getByText('收货信息有误？'))
      await onScreen(page, 'MyAddressInfo')
    }
    // The first three rounds leave by the back button and differ in the answer: it arrives, is
    // lost, or is a refusal. The fourth opens the address screen on top instead, and its answer
    // arrives.
    for (const { leave, isLost, refuse, words } of [
      { leave: back, words: '订单已提交' },
      { leave: back, isLost: true, words: '未收到下单结果，请到“我的订单”查看' },
      { leave: back, refuse: '今日已停止接单', words: '今日已停止接单' },
      { leave: lookAtAddress, words: '订单已提交' },
    ]) {
      await settle(page, [[2, 25, '3011']])
      // Set anew in each round, so the refusal of the third does not carry over into the fourth.
      await faults(page, { phone, path: SUBMIT, refuse })
      // The hold must be in place before the tap that submits, or the answer could arrive before
      // the buyer has left.
      const release = await holdAnswer(page, SUBMIT)
      await tap(page, payButton(page))
      await withoutInvoice(page)
      await leave()
      release(isLost)
      await page.locator('.van-toast').getByText(words).waitFor()
      // The address screen still lies on top. One step back must reach the cart, which shows that
      // the confirmation screen beneath has gone.
      if (leave !== back) await page.evaluate(() => window.standInPhone.back())
      await onScreen(page, 'Cart')
      // A refused order leaves its goods in the cart, while a made or unanswered one takes them
      // out.
      await screen(page, 'Cart')
        .getByText(refuse ? '阿莫西林胶囊' : '购物车空空如也～')
        .waitFor()
      await page.evaluate(() => void window.shell._goHome(0))
      await onScreen(page, 'Home')
    }
  },

  async 'what is added of the same goods while an order is being made lies in the cart afterwards'(page, base) {
    await atHome(page, base)
    await settle(page, [[213, 40]])
    const release = await holdAnswer(page, SUBMIT)
    await tap(page, payButton(page))
    await withoutInvoice(page)
    await page.evaluate(() => void window.shell._goHome(0))
    await onScreen(page, 'Home')

    const card = screen(page, 'Home').locator('article', { hasText: '碘伏消毒液' }).first()
    // Waits for each number before the next tap, so that three taps are known to have counted as
    // three.
    const add = async (count: number) => {
      await card.getByLabel('增加').tap()
      await card.getByLabel('输入数量').getByText(String(count), { exact: true }).waitFor()
    }
    for (const count of [1, 2, 3]) await add(count)
    release()
    // Forty pieces were ordered and three added during the hold. The finished order must take away
    // its own forty and leave the three.
    await cartBecomes(page, () => ({ 碘伏消毒液: '3+0' }))
    await add(4)
    await cartBecomes(page, () => ({ 碘伏消毒液: '4+0' }))
  },
}
