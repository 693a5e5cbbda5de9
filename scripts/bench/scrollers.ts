/*
 * Compares our scroller with a general package on the same rows. The pages are built and served
 * from a local port, and the part after # chooses the scroller. Each measurement opens a context
 * of its own, records the first rows, a scroll down and back, and a jump, and reads frame times
 * through `window.takeFrames`, which the page installs itself. The medians go to the caller, or to
 * a table when this module is started directly.
 */
import vue from '@vitejs/plugin-vue'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { fileURLToPath, pathToFileURL } from 'node:url'
import type { Browser } from 'playwright-core'
import sirv from 'sirv'
import { build } from 'vite'
import { openBrowser, phoneSize } from '../../tests/browser.ts'
import type {} from './frames.ts'

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url))
const pages = here('../../.cache/bench-scrollers')

const SLOWED = 4
/**
 * Pixels scrolled in all: half of them down, half back up.
 */
const WAY = 18_000
const ROUNDS = 3
const LONGEST_FRAME = 50

export interface ScrollerFigures {
  /** Until the first rows are in the page. */
  firstRows: number
  /** The page's own work for a thousand pixels of scrolling. */
  work: number
  /**
   * The median frame of the scroll down and back; the jump is counted apart.
   */
  usualFrame: number
  longestFrame: number
  /** After a jump into the middle of the list. */
  jumpFrame: number
  /**
   * The most `article` elements found at any frame since loading: `takeFrames` empties the times
   * but keeps this count.
   */
  mostRows: number
}

async function servePages() {
  await build({
    configFile: false,
    logLevel: 'error',
    root: here('scrollers'),
    base: './',
    plugins: [vue()],
    resolve: { alias: { '@': here('../../src') } },
    build: { outDir: pages, emptyOutDir: true, target: 'es2020' },
  })
  // Port 0 lets the system choose a free one, so the address is known only once the server
  // listens.
  const server = createServer(sirv(pages))
  await new Promise<void>((ready) => server.listen(0, '127.0.0.1', ready))
  return { server, address: `http://127.0.0.1:${(server.address() as AddressInfo).port}/` }
}

async function measure(browser: Browser, address: string): Promise<ScrollerFigures> {
  const context = await browser.newContext(phoneSize)
  const page = await context.newPage()
  const cdp = await context.newCDPSession(page)
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: SLOWED })
  await cdp.send('Performance.enable')
  // TaskDuration is a running total in seconds; only the difference between two readings, here in
  // ms, says anything.
  const busy = async () =>
    (await cdp.send('Performance.getMetrics')).metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000

  await page.goto(address)
  await page.waitForSelector('article')
  // Counted from the start of the navigation, so loading the scripts is part of it.
  const firstRows = await page.evaluate(() => performance.now())
  await page.waitForTimeout(500)
  // Throws away the frames of starting up, which would otherwise pass for scrolling.
  await page.evaluate(() => window.takeFrames())

  const before = await busy()
  for (const direction of [-1, 1]) {
    await cdp.send('Input.synthesizeScrollGesture', {
      x: 195,
      y: 420,
      yDistance: (direction * WAY) / 2,
      speed: 3000,
      gestureSourceType: 'mouse',
    })
  }
  // Work per thousand pixels: 900 ms over 18,000 px gives 50.
  const work = ((await busy()) - before) / (WAY / 1000)
  const { times, mostRows } = await page.evaluate(() => window.takeFrames())

  await page.evaluate(() => (document.querySelector('.scroller')!.scrollTop = 600_000))
  await page.waitForTimeout(700)
  const jump = await page.evaluate(() => window.takeFrames())
  await context.close()

  // The median and the last value below both rely on this order.
  times.sort((a, b) => a - b)
  return {
    firstRows,
    work,
    usualFrame: times[times.length >> 1],
    longestFrame: times.at(-1)!,
    jumpFrame: Math.max(...jump.times),
    mostRows: Math.max(mostRows, jump.mostRows),
  }
}

/**
 * Takes the median of each figure by itself, so the result may mix several rounds. With three
 * rounds, index 3 >> 1 = 1 is the middle one.
 */
const middle = (rounds: ScrollerFigures[]) =>
  Object.fromEntries(
    (Object.keys(rounds[0]) as (keyof ScrollerFigures)[]).map((name) => [
      name,
      rounds.map((round) => round[name]).sort((a, b) => a - b)[rounds.length >> 1],
    ]),
  ) as unknown as ScrollerFigures

/**
 * Ten thousand goods rows of measured heights, scrolled down and back on a phone four times slower, in our scroller and
 * in a general package.
 */
export async function benchScrollers(browser: Browser) {
  const { server, address } = await servePages()
  const ours: ScrollerFigures[] = []
  const general: ScrollerFigures[] = []
  for (let round = 0; round < ROUNDS; round++) {
    // Both take turns, so that a machine growing slower or faster weighs on both alike.
    ours.push(await measure(browser, `${address}#ours`))
    general.push(await measure(browser, `${address}#general`))
  }
  server.close()
  return { ours: middle(ours), general: middle(general) }
}

// True only when started directly; `run.ts` imports this module without setting it off.
if (import.meta.url === pathToFileURL(process.argv[1]).href) {
  const browser = await openBrowser()
  const figures = await benchScrollers(browser)
  await browser.close()
  console.table(
    Object.fromEntries(
      Object.entries(figures).map(([name, values]) => [
        name,
        Object.fromEntries(Object.entries(values).map(([key, value]) => [key, Math.round(value * 10) / 10])),
      ]),
    ),
  )
  // Only our own scroller can fail the run. Setting `exitCode` lets the process end by itself.
  if (figures.ours.longestFrame > LONGEST_FRAME) {
    console.error(`A frame took ${figures.ours.longestFrame} ms while scrolling`)
    process.exitCode = 1
  }
}
