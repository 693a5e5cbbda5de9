import type { Browser, CDPSession, Page } from 'playwright-core'
import { atHome, lever, onScreen, screen } from '../../tests/app.ts'
import { freshPhone } from '../../tests/browser.ts'
import { watchFrames } from './frames.ts'

const SLOWED = 4
const ROWS = 10_000
/** The least height of a goods, in px. */
const ROW = 150
const WAY = 6000

export interface GoodsListFigures {
  /** The longest frame of a fling while the first pages arrive … */
  atFirst: number
  /** … and of one in the middle of ten thousand goods. */
  amidAll: number
  /** What all this scrolling leaves in memory, in MB. */
  growth: number
}

const photo = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==',
  'base64',
)
/** Goods are photographed, and a photo costs the page nothing; the stand-in's drawings do. */
const photograph = (page: Page) =>
  page.route('**/pictures/goods/**', (route) => route.fulfill({ contentType: 'image/png', body: photo }))

const fling = (cdp: CDPSession, way: number) =>
  cdp.send('Input.synthesizeScrollGesture', {
    x: 195,
    y: 420,
    yDistance: -way,
    speed: 4000,
    gestureSourceType: 'mouse',
  })

async function heap(cdp: CDPSession) {
  await cdp.send('HeapProfiler.collectGarbage')
  const { metrics } = await cdp.send('Performance.getMetrics')
  return metrics.find(({ name }) => name === 'JSHeapUsedSize')!.value / 1e6
}

/** Scrolls down to the ten-thousandth goods. Large pages spare the bench a thousand requests. */
async function loadAll(page: Page) {
  const pages = '**/lazy-loading/infos?*'
  await page.route(pages, (route) => route.continue({ url: route.request().url().replace('Size=10&', 'Size=1000&') }))
  const area = screen(page, 'ProductList').locator('.area')
  const scroll = (part: number) => area.evaluate((list, to) => (list.scrollTop = list.scrollHeight * to), part)
  while ((await area.evaluate((list) => list.scrollHeight)) < ROWS * ROW) {
    await scroll(1)
    await page.waitForTimeout(50)
  }
  await page.unroute(pages)
  await scroll(0.5)
}

/** The product list with ten thousand goods, flung through on a phone four times slower. */
export async function benchGoodsList(browser: Browser, address: string): Promise<GoodsListFigures> {
  const page = await freshPhone(browser)
  await photograph(page)
  await atHome(page, address)
  await lever(page, 'grow', { goods: 2 * ROWS })
  await page.evaluate(() => window.shell._go('ProductList'))
  await onScreen(page, 'ProductList')
  await screen(page, 'ProductList').getByRole('article').first().waitFor()
  await page.evaluate(watchFrames)

  const cdp = await page.context().newCDPSession(page)
  await cdp.send('Performance.enable')
  const slow = (rate: number) => cdp.send('Emulation.setCPUThrottlingRate', { rate })
  /** The middle of the longest frames of several flings. */
  async function longestFrame(...ways: number[]) {
    await slow(SLOWED)
    await page.waitForTimeout(1000)
    await page.evaluate(() => window.takeFrames())
    const longest: number[] = []
    for (const way of ways) {
      await fling(cdp, way)
      longest.push(Math.max(...(await page.evaluate(() => window.takeFrames())).times))
    }
    await slow(1)
    return longest.sort((one, other) => one - other)[longest.length >> 1]
  }

  const atFirst = await longestFrame(WAY, WAY, WAY)
  await loadAll(page)
  const amidAll = await longestFrame(WAY, -WAY, WAY)
  const before = await heap(cdp)
  await longestFrame(-WAY, WAY, -WAY)
  const growth = (await heap(cdp)) - before
  await page.context().close()
  return { atFirst, amidAll, growth }
}
