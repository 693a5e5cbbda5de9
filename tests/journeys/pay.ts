/*
 * Pays orders by every route the journeys need: another app, a friend's code, parts and a bank
 * transfer. `toPay` builds the order through the server's own calls, skipping the cart and confirm
 * screens, and leaves the page on the payment screen. From there a journey pays, fails or walks
 * away, and the outcome is read from the screen reached and often from the order's status on the
 * server. Claims made in the app, such as '已支付', are played against what really happened on the
 * payer's side.
 */
import assert from 'node:assert/strict'
import type { Page } from 'playwright-core'
import type { CartAmounts, SettlementRequest } from '../../src/core/commerce.ts'
import { ask, atHome, faults, onScreen, putInCart, screen, tap, type CartContents, type Journeys } from '../app.ts'

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const method = (page: Page, name: string) => page.getByRole('radio', { name })

/** An order as the confirm page leaves it, and the screen on which it is paid. */
export async function toPay(page: Page, base: string, goods: CartContents = [[3, 20]], like?: string) {
  const phone = await atHome(page, base, like)
  await putInCart(page, goods)
  // The short numbers of the goods become full ids by adding 500,000: 3 turns into '500003'. The
  // server's calculation supplies the counts and the total for all that follows.
  const cart = await ask<CartAmounts>(page, '/query/order/shopping-cart/calculate', {
    commodityIds: goods.map(([number]) => String(500_000 + number)),
    setMealIds: [],
    activities: [],
    orderActivityId: '',
  })
  // The cart calls the key `id`, the settlement `commodityId`; the other counts pass through
  // unchanged.
  const request: SettlementRequest = {
    commodities: cart.counts.map(({ id: commodityId, ...counts }) => ({ commodityId, ...counts })),
    setMeals: [],
    activities: cart.activities,
    orderAmountSum: cart.totalAmount,
  }
  const { id } = await ask<{ id: string }>(page, '/query/order/confirm/settlement', request)
  // Settlement gives the id that confirming needs, and confirming gives the amount to submit. In
  // the submit call that amount stands after the spread and so replaces the cart's total, which is
  // why the three calls can't change places.
  const { orderAmountSum } = await ask<{ orderAmountSum: number }>(page, '/query/order/confirm', { ...request, id })
  const order = await ask<{ id: string }>(page, '/usecase/order/submit', { ...request, id, orderAmountSum })
  await page.evaluate((orderId) => void window.shell._go('SelectPay', { orderId, type: 'order' }), order.id)
  await onScreen(page, 'SelectPay')
  return { phone, orderId: order.id, amount: orderAmountSum }
}

const statusOf = async (page: Page, orderId: string) =>
  (await ask<{ orderStatusName: string }>(page, `/query/order/orderapp/order-app-detail?orderId=${orderId}`))
    .orderStatusName

/** In the other app: what the payer does there, and the way back. */
async function payThere(page: Page, what: '确认支付' | '模拟支付失败') {
  // The outcome is decided first and the return comes second, so the app is back in front when the
  // journey goes on.
  await button(page, what).tap()
  await button(page, '返回商家').tap()
}

export const journeys: Journeys = {
  async 'a refused payment is tried again, and the order is on its way'(page, base) {
    const { orderId } = await toPay(page, base)
    // Without a chosen method the button carries this prompt as its label, and tapping it must
    // answer with the same words in a toast.
    await button(page, '请选择支付方式').tap()
    await page.locator('.van-toast').getByText('请选择支付方式').waitFor()
    await method(page, '支付宝支付').tap()
    await button(page, '立即支付').tap()
    await payThere(page, '模拟支付失败')
    await page.getByText('是否已完成支付？').waitFor()
    // The buyer claims to have paid although the payment failed. The app has to end on the failure
    // screen, so the claim alone doesn't settle it.
    await button(page, '已支付').tap()
    await onScreen(page, 'PayFail')
    await tap(page, '重新支付')
    await onScreen(page, 'SelectPay')
    await tap(page, '更多支付方式')
    await method(page, '微信支付').tap()
    await button(page, '立即支付').tap()
    await payThere(page, '确认支付')
    await button(page, '已支付').tap()
    await onScreen(page, 'PaySuccess')
    await page.getByText('支付完成', { exact: true }).waitFor()
    assert.equal(await statusOf(page, orderId), '待发货')
    await tap(page, '查看订单')
    await onScreen(page, 'OrderDetails')
  },

  async 'who has not paid stays and may choose again; a friend pays by a code'(page, base) {
    const { orderId } = await toPay(page, base)
    await method(page, '支付宝支付').tap()
    await button(page, '立即支付').tap()
    await button(page, '取消支付').tap()
    await button(page, '未支付').tap()
    await tap(page, '更多支付方式')
    await method(page, '找支付宝好友支付').tap()
    // Listening begins before the tap, or a quick answer would be missed. The answer holds the
    // number under which the friend pays.
    const prepared = page.waitForResponse((response) => response.url().includes('/alipay-qrcode-new'))
    await button(page, '好友支付').tap()
    const { merOrderId } = (await (await prepared).json()).data
    await page.getByAltText('付款二维码').waitFor()
    // Stands for the friend's phone: the payment is reported straight to the server, and this page
    // learns of it only by asking after the tap on '已支付'.
    await page.request.post(new URL('/platform/pay', page.url()).href, {
      data: { merOrderId, channel: 'aliPay', outcome: 'paid' },
    })
    await button(page, '已支付').tap()
    await onScreen(page, 'PaySuccess')
    assert.equal(await statusOf(page, orderId), '待发货')
  },

  async "whoever leaves a payment isn't sent away later, and whoever has paid gets to the result"(page, base) {
    const { phone } = await toPay(page, base)
    const back = () => page.evaluate(() => window.standInPhone.back())
    const stack = () => page.evaluate(() => window.shell.$APP.history.map(({ href }) => href).join(' '))
    await method(page, '支付宝支付').tap()
    // The answer is held back so that the buyer can leave while the app is still waiting for it.
    await faults(page, { phone, path: 'get-payment-platform', hold: 1 })
    const asked = page.waitForRequest(/get-payment-platform/)
    await button(page, '立即支付').tap()
    // The request must be on its way before the screen changes; otherwise nothing would be left to
    // arrive late.
    await asked
    await page.evaluate(() => void window.shell._go('Msg'))
    await onScreen(page, 'Msg')
    const answered = page.waitForResponse(/get-payment-platform/)
    await faults(page, { phone })
    await answered
    // That something doesn't happen can't be waited for, so the late answer gets half a second to
    // open the payment page before its absence is checked.
    await page.waitForTimeout(500)
    assert.equal(await button(page, '确认支付').count(), 0)
    await back()
    await onScreen(page, 'SelectPay')

    await button(page, '立即支付').tap()
    await payThere(page, '确认支付')
    await page.getByText('是否已完成支付？').waitFor()
    await back()
    await page.getByText('是否已完成支付？').waitFor({ state: 'hidden' })
    // The back key closes the question without leaving the screen: the history still holds the
    // home screen and the payment screen, nothing more.
    assert.equal(await stack(), 'Home SelectPay')
    // The order is already paid, so this tap leads straight to the result and no second payment is
    // made.
    await button(page, '立即支付').tap()
    await onScreen(page, 'PaySuccess')
  },

  async 'a large order is paid in parts, each once'(page, base) {
    const { orderId, amount } = await toPay(page, base, [[190, 80]])
    // The loop below pays exactly two parts, so the amount must lie above 10,000 and no higher
    // than 20,000. The message shows the actual amount if prices ever move out of that range.
    assert.ok(amount > 10_000 && amount <= 20_000, `${amount}`)
    await method(page, '分次支付').tap()
    await method(page, '支付宝支付').tap()
    for (const part of [1, 2]) {
      // Once a part is paid its button reads '支付成功', so the first '立即支付' left on the page belongs
      // to the next part.
      await button(page, '立即支付').first().tap()
      await payThere(page, '确认支付')
      await button(page, '已支付').tap()
      // Only the first part is confirmed here; after the second the app moves on to the result
      // screen.
      if (part === 1) await button(page, '支付成功').waitFor()
    }
    await onScreen(page, 'PaySuccess')
    assert.equal(await statusOf(page, orderId), '待发货')
  },

  async 'a transfer shows the account, and again when the order is opened to be paid'(page, base) {
    const { phone, orderId } = await toPay(page, base)
    await method(page, '银行转帐').tap()
    // The first attempt fails on the connection. The buyer must stay on the same screen, where the
    // same button works once the fault is lifted.
    await faults(page, { phone, path: '/usecase/pay/order/bank-transfery', drop: 1 })
    await button(page, '确认银行转账').tap()
    await page.locator('.van-toast').getByText('连接失败').waitFor()
    await faults(page, { phone })
    await button(page, '确认银行转账').tap()
    // Used twice, after confirming the transfer and after opening the unpaid order again, so both
    // ways must show the same account.
    const showsAccount = async () => {
      await onScreen(page, 'BankPay')
      await page.getByText('只接受公对公转账').waitFor()
      await screen(page, 'BankPay').getByText('4402 2300 0910 0088 776').waitFor()
    }
    await showsAccount()
    await tap(page, screen(page, 'BankPay').getByLabel('返回'))
    // Back leads home and not to the payment screen, since the transfer has already been chosen.
    await onScreen(page, 'Home')
    await page.evaluate((id) => void window.shell._go('BankPay', { orderId: id, type: 'order' }), orderId)
    await showsAccount()
  },
}
