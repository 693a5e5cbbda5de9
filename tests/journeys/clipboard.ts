import assert from 'node:assert/strict'
import type { Page } from 'playwright-core'
import { lever, onScreen, openApp, screen, signIn, tap, type Journeys } from '../app.ts'
import { toPay } from './pay.ts'

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).locator('visible=true')
const copy = (page: Page, text: string) => page.evaluate((copied) => window.standInPhone.setClipboard(copied), text)

/** Shorter pauses are those of system dialogs, which the app overlooks. */
const AWAY = 1100

/**
 * Waits once while away and once after the return, so each call takes at least 2.2 seconds.
 */
async function leaveForAMoment(page: Page) {
  await page.evaluate(() => window.standInPhone.background())
  await page.waitForTimeout(AWAY)
  await page.evaluate(() => window.standInPhone.foreground())
  // Long enough to read the clipboard and to open a screen.
  await page.waitForTimeout(AWAY)
}

export const journeys: Journeys = {
  async 'a copied group command waits until the order has been paid, and is followed once'(page, base) {
    await toPay(page, base)
    await copy(page, 'qiv:/复制此消息打开【Muvora】，一起拼团享受优惠 k7')
    await leaveForAMoment(page)
    await page.getByRole('radio', { name: '支付宝支付' }).tap()
    await button(page, '立即支付').tap()
    await button(page, '确认支付').tap()
    await page.waitForTimeout(AWAY)
    await button(page, '返回商家').tap()
    await page.waitForTimeout(AWAY)
    await page.getByText('是否已完成支付？').waitFor()
    // The command has been on the clipboard since before the payment, and still must not have
    // moved the buyer from here.
    await onScreen(page, 'SelectPay')
    await button(page, '已支付').tap()
    await onScreen(page, 'PaySuccess')

    await leaveForAMoment(page)
    await onScreen(page, 'Home')
    // The clipboard still holds the same command. Staying on this screen through another absence
    // shows that it is not followed twice.
    await page.evaluate(() => void window.shell._go('Msg'))
    await onScreen(page, 'Msg')
    await leaveForAMoment(page)
    await onScreen(page, 'Msg')
  },

  async "a copied sale leads into its own mall's store, above a mall page of that store"(page, base) {
    await openApp(page, base)
    const { phone, storeIds } = await lever<{ phone: string; storeIds: string[] }>(page, 'account', {
      like: '13800000002',
    })
    await signIn(page, phone)
    await tap(page, 'Muvora商城')
    await tap(page, button(page, '确认'))
    await tap(page, '成都武侯杏澜大药房')
    await tap(page, button(page, '进入商城'))
    await onScreen(page, 'Home')
    // Keeps hold of the present Home element, so that the end can tell a rebuilt Home from the old
    // one shown again.
    const former = await screen(page, 'Home').elementHandle()
    const sale = {
      platformCode: 'muv',
      activityType: 'jhs',
      divisionId: '1002',
      commodityId: '500001',
      activityId: 'x',
    }
    await copy(page, JSON.stringify(sale))
    await leaveForAMoment(page)
    await onScreen(page, 'CollectiveSale')
    await page.evaluate(() => window.shell._back())
    await onScreen(page, 'Home')
    // The buyer entered another store by hand, so the second id must have come from the sale.
    assert.equal(await page.evaluate(() => window.phone!.getPrefs('Access-CustomerId')), storeIds[1])
    assert.equal(await former!.evaluate((view) => view.isConnected), false)
  },
}
