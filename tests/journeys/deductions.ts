/*
 * Chooses coupons, balance, rebate money, exchange goods and guarantees on the confirmation
 * screen, and checks the resulting amounts. The local settle signs in an account with the wanted
 * features, fills its cart and opens the screen. Each later choice that changes the order runs
 * inside worked, which catches the platform's answer, has agrees compare it with the page, and
 * returns it. Journeys then compare these results with one another, so the order of the choices
 * matters.
 */
import assert from 'node:assert/strict'
import type { Page } from 'playwright-core'
import type { SettlementResult } from '../../src/core/orders.ts'
import {
  ask,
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

const order = (page: Page) => screen(page, 'NewConfirmOrder')
/**
 * The name must be followed by a space, since the row's value stands after its label.
 */
const row = (page: Page, name: string) => order(page).getByRole('button', { name: new RegExp(`^${name} `) })
/**
 * A dialog and the page beneath can show buttons of the same name; the last visible one in the
 * document is taken.
 */
const button = (page: Page, name: string) =>
  page.getByRole('button', { name, exact: true }).locator('visible=true').last()
const option = (page: Page, name: string) => page.getByRole('radio', { name })

/** The page says what the platform has worked out. */
async function agrees(page: Page, { orderAmountSum, subtotalPayable, totalPreferential }: SettlementResult) {
  // Waiting for the payable amount comes first, because the two amounts below are read once and
  // could otherwise still be the old ones.
  await order(page).getByText(`应付金额：￥${orderAmountSum}`, { exact: true }).waitFor()
  const amount = async (label: string) =>
    Number(
      (await order(page).locator('dl > div').filter({ hasText: label }).locator('dd').innerText()).replace(
        /[^\d.]/g,
        '',
      ),
    )
  assert.equal(await amount('应付小计'), subtotalPayable)
  // A discount of zero is not looked up on the page.
  if (totalPreferential) assert.equal(await amount('优惠小计'), totalPreferential)
}

/** Does what has the order worked out again. */
async function worked(page: Page, act: () => Promise<unknown>): Promise<SettlementResult> {
  // The wait is set up before the action runs, so a quick answer is not missed. The pattern takes
  // confirm, confirm/settlement, submit/guarantee and submit/cancel-guarantee at the end of the
  // address, and so passes over the submission of the order itself.
  const [response] = await Promise.all([
    page.waitForResponse((answer) => /order\/(confirm(\/settlement)?|submit\/(cancel-)?guarantee)$/.test(answer.url())),
    act(),
  ])
  const { data } = await response.json()
  // An answer without data leaves nothing to compare, and the caller then gets the empty value
  // back.
  if (data) await agrees(page, data)
  return data
}

/** Signs a store of its own in, fills its cart and settles it. */
async function settle(
  page: Page,
  base: string,
  like: string,
  goods: CartContents,
  enter?: () => Promise<void>,
  inCart?: () => Promise<void>,
) {
  await openApp(page, base)
  await signIn(page, (await lever<{ phone: string }>(page, 'account', { like })).phone)
  // Accounts that have to choose a role or a mall do it here, since Home is not reached before
  // that.
  await enter?.()
  await onScreen(page, 'Home')
  await putInCart(page, goods)
  await page.evaluate(() => window.shell._go('Cart'))
  await onScreen(page, 'Cart')
  // Runs before settling, so a change of activity made here goes into the settlement.
  await inCart?.()
  return worked(page, () => settleCart(page))
}

const STACKING = '因平台规定充值账户不能与其他优惠类型叠加，确定是否使用？'

export const journeys: Journeys = {
  async 'coupon, balance and rebate money push each other out, and the order costs what the page said last'(
    page,
    base,
  ) {
    const settled = await settle(page, base, '13800000001', [
      [1, 40],
      [61, 60],
    ])
    await tap(page, row(page, '优惠券'))
    await page.getByRole('checkbox', { name: '满200减10券' }).tap()
    const withCoupon = await worked(page, () => button(page, '确定').tap())
    await row(page, '优惠券').getByText('满200元立减10元').waitFor()
    // The coupon takes off 10 and is the single one selected, although the settlement offered
    // several.
    assert.deepEqual(
      [
        withCoupon.couponPreferential,
        withCoupon.coupons.filter(({ isSelected }) => isSelected).length,
        settled.coupons.length > 1,
      ],
      [10, 1, true],
    )

    // Closed without a decision, a dialog leaves everything as it was.
    await tap(page, row(page, '余额抵扣'))
    await page.getByText(STACKING).waitFor()
    await button(page, '确定').tap()
    await option(page, '余额抵扣').tap()
    await button(page, '关闭').tap()
    await row(page, '余额抵扣').getByText('不使用').waitFor()
    await agrees(page, withCoupon)

    await tap(page, row(page, '余额抵扣'))
    await button(page, '确定').tap()
    // The balance ticked before the dialog was closed must not have been remembered.
    assert.equal(await option(page, '不使用').getAttribute('aria-checked'), 'true')
    await option(page, '余额抵扣').tap()
    const withBalance = await worked(page, () => button(page, '确定').tap())
    // The balance pays for everything and the coupon's 10 is gone, which is why the button now
    // speaks of ordering instead of paying.
    assert.deepEqual([withBalance.orderAmountSum, withBalance.couponPreferential], [0, 0])
    await button(page, '立即下单').waitFor()
    await row(page, '优惠券')
      .getByText(/张可用/)
      .waitFor()

    await tap(page, row(page, '返利金抵扣'))
    await button(page, '确定').tap()
    // This option is not open to choice, so the tap is forced past Playwright's own checks; the
    // selection must stay where it was.
    await option(page, '医疗责任险').tap({ force: true })
    assert.equal(await option(page, '不使用').getAttribute('aria-checked'), 'true')
    await option(page, '订单返利金抵扣').tap()
    const withRebate = await worked(page, () => button(page, '确定').tap())
    await row(page, '余额抵扣').getByText('不使用').waitFor()
    await row(page, '返利金抵扣').getByText(`-￥${withRebate.returnOfMoneyPreferential}`).waitFor()

    await tap(page, button(page, '去支付'))
    await page.getByRole('dialog').getByRole('button', { name: '去支付', exact: true }).tap()
    await page.waitForFunction(() => window.shell.$APP.topName() === 'SelectPay')
    const [placed] = await ask<{ actualAmount: number }[]>(
      page,
      '/query/order/orderapp/order-app-list?pageIndex=1&pageSize=10&orderState=0',
    )
    // The rebate was the last choice, so its result is the one the order has to match, not that of
    // the coupon or the balance.
    assert.equal(placed.actualAmount, withRebate.orderAmountSum)
  },

  async 'where deductions go together, none is asked about; a head store without invoices is no choice'(page, base) {
    await settle(
      page,
      base,
      '13800000002',
      [
        [1, 60],
        [61, 60],
      ],
      async () => {
        await onScreen(page, 'Platform')
        await tap(page, '基层诊疗馆')
        await tap(page, '确认')
      },
    )
    await tap(page, page.getByRole('button', { name: '成都百苓医疗管理有限公司' }))
    await page.getByText('该总店目前不能开具发票').waitFor()
    // Confirming stays barred for this head store and opens once another has been chosen.
    assert.equal(await button(page, '确定').isDisabled(), true)
    await page.getByRole('button', { name: '成都成华百苓综合门诊部' }).tap()
    await button(page, '确定').tap()

    await tap(page, row(page, '余额抵扣'))
    await option(page, '余额抵扣').tap()
    const both = await worked(page, () => button(page, '确定').tap())
    // Coupon and balance hold together here, and no question about combining them had to be
    // answered on the way.
    assert.ok(both.couponPreferential > 0 && both.balancePay.isBalancePay)
    await tap(page, order(page).getByText('去看看'))
    await page.getByText('满3人，每人可获得 1 张满200减10优惠券，').waitFor()
  },

  async 'exchange goods for the whole order are chosen here, and again'(page, base) {
    const settled = await settle(
      page,
      base,
      '13800000001',
      [
        [1, 60],
        [61, 60],
        [176, 6],
      ],
      undefined,
      async () => {
        await tap(page, '换活动')
        await onScreen(page, 'OrderActivityList')
        await tap(page, page.getByText('满800元超值换购'))
        await onScreen(page, 'Cart')
      },
    )
    await tap(page, order(page).getByText('去选择'))
    // A locator searches afresh at each use, so this one also serves when the sheet is opened the
    // second time.
    const sheet = page.locator('.qiv-sheet').filter({ hasText: '换购品应付合计' })
    await sheet.getByRole('button', { name: '增加' }).first().tap()
    await sheet.getByRole('checkbox').first().tap()
    const chosen = await worked(page, () => button(page, '立即加购').tap())
    await order(page).getByText('您已选择 1种').waitFor()
    // Rounded to cents, because adding decimals in binary can leave a tiny remainder: 0.1 + 0.2
    // gives 0.30000000000000004, which becomes 0.3.
    assert.equal(chosen.orderAmountSum, Number((settled.orderAmountSum + 4.9).toFixed(2)))

    await tap(page, order(page).getByText('去选择'))
    await sheet.getByRole('checkbox', { checked: true }).tap()
    // Unticking the exchange goods must bring back exactly the amount of the first settlement.
    assert.equal((await worked(page, () => button(page, '立即加购').tap())).orderAmountSum, settled.orderAmountSum)
  },

  async 'a guarantee takes a code that holds, and keeps deductions as they are until it is cancelled'(page, base) {
    await settle(
      page,
      base,
      '13800000007',
      [
        [1, 60],
        [61, 60],
      ],
      async () => {
        await tap(page, '我是客户')
        await tap(page, button(page, '确定'))
        await onScreen(page, 'Platform')
        await tap(page, 'Muvora商城')
        await tap(page, '确认')
      },
    )
    const code = order(page).getByPlaceholder('请输入担保码')
    await code.fill('12345678901')
    // Eleven digits go in and ten stay. The button is barred until the consent below is given.
    assert.deepEqual([await code.inputValue(), await button(page, '确认担保').isDisabled()], ['1234567890', true])
    await tap(page, '我已同意')
    await worked(page, () => button(page, '确认担保').tap())
    await page.getByText('担保码无效，请联系推广经理').waitFor()
    // A refused code stays in the field, so that the buyer can correct it.
    assert.equal(await code.inputValue(), '1234567890')

    await code.fill('DB2026')
    const { amountGuaranteed } = await worked(page, () => button(page, '确认担保').tap())
    await order(page).getByText(`¥${amountGuaranteed}`).waitFor()
    await tap(page, row(page, '余额抵扣'))
    // Under a guarantee, tapping the balance row must not raise the question about combining, and
    // the code field is gone.
    assert.deepEqual([await page.getByText(STACKING).isVisible(), await code.isVisible()], [false, false])

    await tap(page, button(page, '取消担保'))
    await worked(page, () => button(page, '继续').tap())
    assert.equal(await code.inputValue(), '')
  },
}
