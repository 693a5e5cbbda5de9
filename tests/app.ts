import assert from 'node:assert/strict'
import { isDeepStrictEqual } from 'node:util'
import type { Page } from 'playwright-core'
import type {} from '../platform/phone/index.ts'
import type {} from '../src/exposeShell.ts'
import type { Faults } from '../platform/faults.ts'

export type Journeys = Record<string, (page: Page, base: string) => Promise<void>>

/** A screen that is on the page stack. */
export const screen = (page: Page, name: string) => page.locator(`[data-screen="${name}"]`)

/** Waits until a screen lies on top and takes touches. */
export async function onScreen(page: Page, name: string) {
  await page.waitForFunction((wanted) => window.shell?.$APP.topName() === wanted, name)
  await rested(page)
}

/** After a change of screens touches are held back for a moment. */
export const rested = (page: Page) => page.locator('.page_home_model').waitFor({ state: 'detached' })

/** A tap as a person makes it: once the page takes touches. */
export async function tap(page: Page, target: string | ReturnType<Page['locator']>) {
  await rested(page)
  await (typeof target === 'string' ? page.getByText(target, { exact: true }).first() : target).tap()
}

/** Pulls one of the platform's levers: see `platform/control.ts`. */
export async function lever<T = unknown>(page: Page, name: string, body: unknown = {}): Promise<T> {
  const answer = await page.request.post(new URL(`/platform/${name}`, page.url()).href, { data: body })
  return answer.json()
}

/** The platform has a bad day; without faults it recovers. */
export const faults = (page: Page, bad: Faults = {}) => lever(page, 'faults', bad)

/**
 * The platform does what it is asked there once, but its answer comes only when the given function is called; or is lost
 * then.
 */
export async function holdAnswer(page: Page, path: string) {
  let release = (_isLost = false) => {}
  const released = new Promise<boolean>((resolve) => {
    release = (isLost = false) => resolve(isLost)
  })
  await page.route(
    (url) => url.pathname.endsWith(path),
    async (route) => {
      const response = await route.fetch()
      await ((await released) ? route.abort() : route.fulfill({ response }))
    },
    { times: 1 },
  )
  return release
}

/** Opens the app, and waits for its first screen. */
export async function openApp(page: Page, address: string) {
  await page.goto(address)
  await page.waitForFunction(() => window.shell?.$APP.topName())
  await rested(page)
}

/** Opens the app signed in, with a store chosen, as on any day but the first. */
export async function openSignedIn(page: Page, address: string, phone = '13800000001') {
  await openApp(page, address)
  await signIn(page, phone)
}

/** Signs in by password on the login page. Where it leads depends on the account. */
export async function signIn(page: Page, phone = '13800000001', password = 'demo1234') {
  await page.getByPlaceholder('请输入手机号').fill(phone)
  await page.getByPlaceholder('请输入登录密码').fill(password)
  const agreement = page.getByRole('checkbox', { name: '同意用户协议及隐私政策' })
  if (!(await agreement.isChecked())) await tap(page, agreement)
  await tap(page, page.getByRole('button', { name: '登录', exact: true }))
}

/** On `Home`, with an account and a store of one's own, once the adverts that greet every newcomer are closed. */
export async function atHome(page: Page, address: string, like = '13800000001') {
  await openApp(page, address)
  const { phone } = await lever<{ phone: string }>(page, 'account', { like })
  await signIn(page, phone)
  await onScreen(page, 'Home')
  const advert = page.locator('.popup-advert')
  await advert.getByLabel('关闭').tap()
  await page.locator('.van-overlay >> visible=true').waitFor({ state: 'detached' })
  return phone
}

/** Asks the platform as the store does that is signed in on this page. */
export async function ask<T = unknown>(page: Page, path: string, body?: unknown): Promise<T> {
  const token = await page.evaluate(() => window.phone!.getPrefs('Access-Token'))
  const answer = await page.request.fetch(new URL(path, page.url()).href, {
    method: body ? 'POST' : 'GET',
    headers: { Authorization: `Bearer ${token}` },
    data: body,
  })
  return (await answer.json()).data
}

/** Goods by their number in the catalogue, and the activity under which they go into the cart. */
export type CartContents = [goods: number, count: number, activityId?: string][]

export async function putInCart(page: Page, contents: CartContents) {
  for (const [goods, countNew, activityId = ''] of contents) {
    await ask(page, '/usecase/order/customer-shoppingcart/cart-quantity-new', {
      commodityId: String(500_000 + goods),
      countNew,
      activityId,
      subActivityId: '',
      isHavePrompted: true,
    })
  }
}

/** The cart as the platform has it: pieces at the activity's price and at the normal one. */
async function inCart(page: Page): Promise<Record<string, string>> {
  const { commodityList } = await ask<{ commodityList: { name: string; activityCount: number; buyCount: number }[] }>(
    page,
    '/query/order/shopping-cart/info-v27-0',
  )
  return Object.fromEntries(
    commodityList.map(({ name, activityCount, buyCount }) => [name, `${activityCount}+${buyCount}`]),
  )
}

/** Changes are still on their way when their numbers show. */
export async function cartBecomes(
  page: Page,
  expected: () => Promise<Record<string, string>> | Record<string, string>,
  patience = 10_000,
) {
  const end = Date.now() + patience
  while (Date.now() < end && !isDeepStrictEqual(await inCart(page), await expected())) await page.waitForTimeout(100)
  assert.deepEqual(await inCart(page), await expected())
}

/** From the cart's own page to the order that it makes, once the cart has worked out its sums. */
export async function settleCart(page: Page) {
  const button = screen(page, 'Cart').getByRole('button', { name: /^结算\([1-9]/ })
  await button.waitFor()
  await page.getByText('优惠计算中').waitFor({ state: 'detached' })
  await tap(page, button)
  await onScreen(page, 'NewConfirmOrder')
}
