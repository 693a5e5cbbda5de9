/*
 * Walks the invoice form from the shop's own screens and checks the result in the order list the
 * server returns, not only on the page. Two journeys fill a cart, settle it and open the form from
 * the confirm page; the third opens it from the details of an order already placed. The steps
 * share one page and one account, so each relies on the state that the step before it has left.
 * Waits on visible texts and screens stand between the taps and keep a step from running ahead of
 * the app.
 */
import assert from 'node:assert/strict'
import type { Page } from 'playwright-core'
import {
  ask,
  atHome,
  lever,
  onScreen,
  openApp,
  putInCart,
  screen,
  settleCart,
  signIn,
  tap,
  type CartContents,
  type Journeys,
} from '../app.ts'

interface Placed {
  id: string
  customerId: string
  invoiceCustomerId: string
  invoiceType: number
  invoiceApplyStatus?: number
}
/**
 * Asks the server directly. The journeys take entry 0 for the order just placed, which holds only
 * while the newest order comes first.
 */
const orders = (page: Page) =>
  ask<Placed[]>(page, '/query/order/orderapp/order-app-list?pageIndex=1&pageSize=10&orderState=0')

const order = (page: Page) => screen(page, 'NewConfirmOrder')
/**
 * The name must match in full here, while `row` below matches a part: '发票' finds the row whether
 * it reads '发票 暂不开票' or '发票 普通发票'.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const row = (page: Page, name: string) => order(page).getByRole('button', { name })
const title = (page: Page) => page.getByPlaceholder('请输入需要开具发票的企业名称')
/** Once the titles have been loaded. */
async function loadedTitle(page: Page, wanted = '') {
  // The field can be visible before its text has arrived, and inputValue doesn't wait for a value.
  // So the textareas are polled until one is filled and contains the wanted text; without a wanted
  // text any filled title will do.
  await title(page).waitFor()
  await page.waitForFunction(
    (text) =>
      [...document.querySelectorAll('textarea')].some(
        ({ value, placeholder }) => placeholder.includes('企业名称') && value && value.includes(text),
      ),
    wanted,
  )
  return title(page).inputValue()
}
const says = (page: Page, text: string) => page.locator('.van-toast').getByText(text).waitFor()

async function settle(page: Page, contents: CartContents) {
  await putInCart(page, contents)
  await page.evaluate(() => window.shell._go('Cart'))
  await onScreen(page, 'Cart')
  await settleCart(page)
}

/** In the branch of a chain: the first store of an account with several. */
async function inBranch(page: Page, base: string) {
  await openApp(page, base)
  const { phone } = await lever<{ phone: string }>(page, 'account', { like: '13800000002' })
  await signIn(page, phone)
  await onScreen(page, 'Platform')
  await tap(page, 'Muvora商城')
  await tap(page, '确认')
  await onScreen(page, 'StoreList')
  await tap(page, page.locator('[data-screen=StoreList] [aria-pressed]').first())
  await tap(page, '进入商城')
  await onScreen(page, 'Home')
}

/**
 * Matches the requests that set or apply for an invoice, so a journey can wait for one or prove
 * that none went out.
 */
const SENT = /orderinvoice\/(set|apply)/

export const journeys: Journeys = {
  async 'a changed title is asked about, kept, and reviewed before it changes again'(page, base) {
    await atHome(page, base)
    await settle(page, [[3, 5]])
    await tap(page, row(page, '发票'))
    await button(page, '普通发票').tap()
    const own = await loadedTitle(page)

    // A wholly different name brings up the question about the store name; cancelling must put
    // back the title that was loaded.
    await title(page).fill('成都另一家门诊部')
    await button(page, '保存').tap()
    await page.getByText('检测到您发票抬头与门店名称差异较大：').waitFor()
    await button(page, '取消修改').tap()
    assert.equal(await title(page).inputValue(), own)

    // One added character leads to the other question, which comes as soon as the field loses
    // focus and before anything is saved.
    await title(page).fill(`${own}部`)
    await title(page).blur()
    await page.getByText('您是否需要修改门店名称？').waitFor()
    await button(page, '确认修改').tap()
    await button(page, '保存').tap()
    await says(page, '提交成功')
    await row(page, '发票 普通发票').waitFor()

    await tap(page, row(page, '发票'))
    await page.getByText('审核中', { exact: true }).waitFor()
    assert.deepEqual([await title(page).inputValue(), await title(page).isEditable()], [`${own}部`, false])
    // The wait starts together with the tap, since a request sent before anyone listens would be
    // missed. With the title still under review, saving must not announce a change of it.
    const [sent] = await Promise.all([page.waitForRequest(SENT), button(page, '保存').tap()])
    assert.equal(sent.postDataJSON().isUpdate, false)
    await says(page, '提交成功')
    await tap(page, button(page, '去支付'))
    await onScreen(page, 'SelectPay')
    assert.equal((await orders(page))[0].invoiceType, 1)
  },

  async 'a branch chooses who is invoiced, and uses the titles of its head store as they are'(page, base) {
    await inBranch(page, base)
    await settle(page, [
      [1, 100],
      [61, 60],
    ])
    await page.getByText('选择出库单/开票单位').waitFor()
    // Closing the choice sets off a new calculation of the cart. Its answer is awaited so that the
    // second settlement below doesn't start on a cart still in motion.
    await Promise.all([page.waitForResponse(/shopping-cart\/calculate/), button(page, '关闭').tap()])
    await onScreen(page, 'Cart')

    await settleCart(page)
    await page.getByRole('button', { name: '成都武侯杏澜大药房' }).tap()
    await button(page, '确定').tap()
    await tap(page, row(page, '发票 暂不开票'))
    await button(page, '普通发票').tap()
    await title(page).fill('成都杏澜大药房连锁有限公司')
    await title(page).blur()
    await button(page, '切换').tap()
    await page.getByRole('button', { name: '成都杏澜大药房连锁有限公司' }).last().tap()
    await button(page, '确定').tap()

    // Recording starts only now, after the title has been switched, so the empty list at the end
    // speaks for the second visit to the form alone.
    const sent: string[] = []
    page.on('request', (request) => {
      if (SENT.test(request.url())) sent.push(request.url())
    })
    await tap(page, row(page, '发票 暂不开票'))
    await button(page, '增值税专用发票').tap()
    await loadedTitle(page, '成都杏澜大药房连锁有限公司')
    assert.equal(await title(page).isEditable(), false)
    await button(page, '保存').tap()
    await row(page, '发票 增值税专用发票').waitFor()
    await tap(page, button(page, '去支付'))
    await onScreen(page, 'SelectPay')
    const [placed] = await orders(page)
    // The invoiced customer is the buyer's own id with a 0 appended: customer 123 would give 1230.
    // Type 2 goes with '增值税专用发票', as type 1 goes with '普通发票' in the journey above.
    assert.deepEqual([placed.invoiceCustomerId, placed.invoiceType, sent], [`${placed.customerId}0`, 2, []])
  },

  async 'the invoice of a placed order is applied for once its title names the company on the delivery note'(
    page,
    base,
  ) {
    await atHome(page, base)
    const [{ id }] = await orders(page)
    await page.evaluate((orderId) => window.shell._go('OrderDetails', { id: orderId }), id)
    await onScreen(page, 'OrderDetails')
    await tap(page, '申请开票')
    const own = await loadedTitle(page)
    await title(page).fill(`${own}部`)
    await title(page).blur()
    await button(page, '确认修改').tap()
    // Run twice: first with the altered title, which is turned down, then with the original one,
    // which goes through.
    const apply = async () => {
      await button(page, '提交申请').tap()
      await button(page, '是').tap()
    }
    await apply()
    await page.getByText('出库单公司名称：').waitFor()
    // The dialog has to quote the unaltered name, the one that the title is compared with.
    await page.getByRole('dialog').getByText(own, { exact: true }).waitFor()
    await button(page, '好的').tap()

    await title(page).fill(own)
    await apply()
    await says(page, '开票申请已提交')
    await onScreen(page, 'MyOrder')
    // Looked up by id, so the check doesn't depend on where the order stands in the list.
    assert.equal((await orders(page)).find((one) => one.id === id)?.invoiceApplyStatus, 2)
  },
}
