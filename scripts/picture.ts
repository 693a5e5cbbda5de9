/*
 * Drives the app in a browser and joins its screenshots into one JPEG, docs/app.jpg. The steps
 * lean on each other from top to bottom: the platform has to listen before the page opens, and the
 * cart is filled before it is shown and taken to checkout. Shots collect as base64 in the order in
 * which the sheet lays them out.
 */
import { fileURLToPath } from 'node:url'
import { startPlatform } from '../platform/server.ts'
import { atHome, onScreen, openApp, putInCart, rested } from '../tests/app.ts'
import { freshPhone, openBrowser } from '../tests/browser.ts'
import './build-standin.ts'

/** The picture of the running app in the README: `node --import tsx scripts/picture.ts`. */
const { address } = await startPlatform({ port: 0 })
const browser = await openBrowser()
const page = await freshPhone(browser)
const shots: string[] = []

async function shoot() {
  await rested(page)
  await page.waitForLoadState('networkidle')
  await page.waitForTimeout(500)
  shots.push((await page.screenshot()).toString('base64'))
}
async function open(name: string) {
  // The callback runs inside the page and can't see this scope, so the name goes in as an
  // argument.
  await page.evaluate((to) => window.shell._go(to), name)
  await onScreen(page, name)
  await shoot()
}

await openApp(page, address)
await shoot()
await atHome(page, address)
await putInCart(page, [
  [1, 15, '3001'],
  [2, 25, '3011'],
  [3, 2],
])
await shoot()
await open('Cart')
await page.getByRole('button', { name: /^结算/ }).tap()
await onScreen(page, 'NewConfirmOrder')
await shoot()

/**
 * Four shots of 324 px and three gaps of 32 px take 1392 px, so one row fits into 1480.
 */
const sheet = await browser.newPage({ viewport: { width: 1480, height: 800 }, deviceScaleFactor: 1 })
await sheet.setContent(`<style>
  body { display: flex; justify-content: center; gap: 32px; align-items: center; height: 100vh; margin: 0; background: linear-gradient(135deg, #fdf0ef, #eef3f8); }
  img { width: 324px; border-radius: 28px; box-shadow: 0 12px 40px rgb(17 26 52 / 18%); }
</style>${shots.map((shot) => `<img src="data:image/png;base64,${shot}">`).join('')}`)
await sheet.screenshot({ path: fileURLToPath(new URL('../docs/app.jpg', import.meta.url)), type: 'jpeg', quality: 85 })
// Browser and platform are still open here; the explicit exit ends the script all the same.
process.exit()
