/*
 * Follows orders after they are placed: shipping, receipt, refund, buying again and cancelling. A
 * journey picks or makes an order through the server's list, works on it through the details
 * screen and compares what the page shows with what the server answers. Helpers confine their
 * searches to one screen because screens left behind may stay in the document with buttons of the
 * same name. Faults are set just before the tap they are meant for and lifted at the end.
 */
import assert from 'node:assert/strict'
import type { Page } from 'playwright-core'
import { ask, atHome, faults, lever, onScreen, putInCart, screen, settleCart, tap, type Journeys } from '../app.ts'

interface Placed {
  id: string
  orderStatusName: string
  actualAmount: number
}
const orders = (page: Page) =>
  ask<Placed[]>(page, '/query/order/orderapp/order-app-list?pageIndex=1&pageSize=50&orderState=0')
/**
 * Gives undefined when the order isn't among the first fifty, so a comparison with a state fails
 * instead of passing by chance.
 */
const stateOf = async (page: Page, id: string) => (await orders(page)).find((order) => order.id === id)?.orderStatusName

const open = async (page: Page, id: string) => {
  // `void` keeps evaluate from waiting for the navigation; the wait for the screen follows
  // outside.
  await page.evaluate((orderId) => void window.shell._go('OrderDetails', { id: orderId }), id)
  await onScreen(page, 'OrderDetails')
}
const details = (page: Page) => screen(page, 'OrderDetails')
const press = (page: Page, name: string) => tap(page, details(page).getByRole('button', { name, exact: true }))
const state = (page: Page, text: string) => details(page).getByRole('heading', { name: text, exact: true }).waitFor()
const agree = (page: Page) => page.getByRole('dialog').getByRole('button', { name: '确认' }).tap()

/** Makes an order, and leaves it unpaid. */
async function unpaidOrder(page: Page) {
  await putInCart(page, [[2, 20]])
  await page.evaluate(() => void window.shell._go('Cart'))
  await onScreen(page, 'Cart')
  await settleCart(page)
  await tap(page, screen(page, 'NewConfirmOrder').getByRole('button', { name: '去支付' }))
  // The dialog has a button with the same name as the page, hence the search within the dialog.
  await page.getByRole('dialog').getByRole('button', { name: '去支付', exact: true }).tap()
  await onScreen(page, 'SelectPay')
  // Reaching the payment screen means that the order exists. It is taken as the first of the list,
  // so nothing may be ordered in between.
  return (await orders(page))[0]
}

export const journeys: Journeys = {
  async 'an order goes from its list to its page, is shipped, received, and bought once more'(page, base) {
    await atHome(page, base)
    // The account must come with an order awaiting shipment; without one the journey stops at the
    // next use of `placed`.
    const placed = (await orders(page)).find(({ orderStatusName }) => orderStatusName === '待发货')!
    await page.evaluate(() => void window.shell._go('MyOrder', { Index: '2' }))
    await onScreen(page, 'MyOrder')
    await tap(page, screen(page, 'MyOrder').getByText('实付：').first())
    await onScreen(page, 'OrderDetails')
    await state(page, '待发货')
    assert.match(
      await details(page).getByText('实付金额').locator('..').innerText(),
      new RegExp(`${placed.actualAmount}$`),
    )

    // Shipping happens behind the app's back. Going back must then show an empty list, which works
    // because this was the account's only order awaiting shipment.
    await lever(page, 'ship', { orderId: placed.id })
    await tap(page, details(page).getByRole('button', { name: '返回' }))
    await onScreen(page, 'MyOrder')
    await screen(page, 'MyOrder').getByText('还没有待发货订单哦～').waitFor()
    // Opened by id, as the order has just dropped out of the list it was reached from.
    await open(page, placed.id)
    await press(page, '确认收货')
    await agree(page)
    await state(page, '已完成')

    await press(page, '再次购买')
    await onScreen(page, 'Home')
    await page.getByText('加购成功').waitFor()
    // The message alone could be wrong; the cart on the server must hold one entry.
    assert.equal((await ask<unknown[]>(page, '/query/order/shopping-cart/simpleinfo')).length, 1)
  },

  async 'a refund whose answer is lost is sent once, and the order says what has become of it'(page, base) {
    const phone = await atHome(page, base)
    const { id } = (await orders(page)).find(({ orderStatusName }) => orderStatusName === '待发货')!
    await open(page, id)
    // The request gets through and just its answer is lost. The page says so and must then show
    // the state the order has really reached, rather than offer the refund again.
    await faults(page, { phone, path: '/usecase/pay/order/apply-refund', dropAnswer: 1 })
    await press(page, '申请退款')
    await agree(page)
    await page.getByText('未收到处理结果').waitFor()
    await state(page, '已关闭')
    await faults(page, { phone })
  },

  async 'when the check before buying again fails, nothing is added'(page, base) {
    const phone = await atHome(page, base)
    const [{ id }] = await orders(page)
    await open(page, id)
    await faults(page, { phone, path: '/query/order/customer-shoppingcart/cart-again-judge', refuse: '系统繁忙' })
    await press(page, '再次购买')
    await page.getByText('系统繁忙').waitFor()
    // The check runs before anything is put in the cart, so a refusal must leave the server's cart
    // as empty as it was.
    assert.deepEqual(await ask(page, '/query/order/shopping-cart/simpleinfo'), [])
    await faults(page, { phone })
  },

  async 'an order that nobody has paid is cancelled'(page, base) {
    await atHome(page, base)
    const { id } = await unpaidOrder(page)
    await open(page, id)
    await state(page, '待付款')
    await press(page, '取消订单')
    await onScreen(page, 'CancelOrder')
    // The reason to be chosen has the same words as the button that led here; the role and the
    // screen tell them apart.
    await tap(page, screen(page, 'CancelOrder').getByRole('radio', { name: '取消订单' }))
    await tap(page, screen(page, 'CancelOrder').getByRole('button', { name: '确定' }))
    await onScreen(page, 'OrderDetails')
    await state(page, '已关闭')
    // Asked of the server as well, since the heading only shows what the page believes.
    assert.equal(await stateOf(page, id), '已关闭')
  },
}
