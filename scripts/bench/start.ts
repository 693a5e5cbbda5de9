/*
 * Measures how soon screens are drawn on a slowed phone. `benchStart` loads a bare page, the login
 * page and `Home` in fresh contexts, with `watch` put in before the page's own scripts to report
 * the first drawing over the console. `benchOpening` stays in one signed-in page and times taps on
 * a button that it adds itself. Both repeat their rounds and report medians.
 */
import vue from '@vitejs/plugin-vue'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { fileURLToPath } from 'node:url'
import { gzipSync } from 'node:zlib'
import type { Browser, Page } from 'playwright-core'
import sirv from 'sirv'
import { build } from 'vite'
import { onScreen, openSignedIn, rested } from '../../tests/app.ts'
import { freshPhone } from '../../tests/browser.ts'

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url))
const SLOWED = 4
const ROUNDS = 7

/** Until a screen is drawn, and the compressed script that it took. */
export interface Start {
  time: number
  /**
   * In KB of 1024 bytes, compressed here with gzip whatever the server sent.
   */
  scripts: number
}

/**
 * Sorts the given array in place, so hand it one that nobody else needs in order. Of seven values
 * it takes the fourth.
 */
const middle = (values: number[]) => values.sort((a, b) => a - b)[values.length >> 1]

/** A page of the same framework and controls, with nothing of ours. */
async function serveBare() {
  const outDir = here('../../.cache/bench-bare')
  await build({
    configFile: false,
    logLevel: 'error',
    root: here('bare'),
    base: './',
    plugins: [vue()],
    build: { outDir, emptyOutDir: true, target: 'es2020' },
  })
  const server = createServer(sirv(outDir))
  await new Promise<void>((ready) => server.listen(0, '127.0.0.1', ready))
  return { server, address: `http://127.0.0.1:${(server.address() as AddressInfo).port}/` }
}

/** Runs in the page: when the first screen has been drawn. */
function watch() {
  // Waits for an element inside a screen, as an empty screen shows nothing yet.
  new MutationObserver((_, observer) => {
    if (!document.querySelector('[data-screen] *')) return
    observer.disconnect()
    // The callback runs before its frame is painted; the message it posts is handled as a later
    // task, so the time takes in the frame's own work.
    requestAnimationFrame(() => {
      const { port1, port2 } = new MessageChannel()
      port1.onmessage = () => console.log(`drawn ${performance.now()}`)
      port2.postMessage(null)
    })
  }).observe(document, { childList: true, subtree: true })
}

async function slow(page: Page) {
  const cdp = await page.context().newCDPSession(page)
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: SLOWED })
}

async function start(
  browser: Browser,
  address: string,
  storageState?: Awaited<ReturnType<ReturnType<Page['context']>['storageState']>>,
): Promise<Start> {
  // Without a stored state the phone is new and lands on the login page; with one it starts signed
  // in.
  const page = await freshPhone(browser, { storageState })
  await page.addInitScript(watch)
  const scripts: Promise<number>[] = []
  // Listens before the navigation, or the first scripts would be missed. A body that can't be read
  // counts as 0 instead of failing the round.
  page.on('response', (response) => {
    if (response.request().resourceType() === 'script')
      scripts.push(
        response.body().then(
          (body) => gzipSync(body).length,
          () => 0,
        ),
      )
  })
  await slow(page)
  // The page tells by itself: whoever asks it while it starts slows it down.
  const drawn = page.waitForEvent('console', (line) => line.text().startsWith('drawn'))
  // Returns as soon as the navigation is committed; the end of the measurement is the console
  // line, not the load event.
  await page.goto(address, { waitUntil: 'commit' })
  // "drawn 812.5" gives 812.5, in ms since the navigation began.
  const time = Number((await drawn).text().split(' ')[1])
  const sizes = await Promise.all(scripts)
  await page.context().close()
  return { time, scripts: sizes.reduce((sum, size) => sum + size, 0) / 1024 }
}

/** The login page of a new phone and `Home` of a used one, each beside the bare page. */
export async function benchStart(browser: Browser, address: string) {
  const bare = await serveBare()
  // Signs in once and keeps only the storage, which each `Home` round then starts from in a new
  // context.
  const used = await freshPhone(browser)
  await openSignedIn(used, address)
  await onScreen(used, 'Home')
  const storageState = await used.context().storageState()
  await used.context().close()

  const rounds = { bare: [] as Start[], login: [] as Start[], home: [] as Start[] }
  // The three take turns within each round, so that a change in the machine's speed touches all of
  // them and the ratios between them hold.
  for (let round = 0; round < ROUNDS; round++) {
    rounds.bare.push(await start(browser, bare.address))
    rounds.login.push(await start(browser, address))
    rounds.home.push(await start(browser, address, storageState))
  }
  bare.server.close()
  const figures = (all: Start[]): Start => ({
    time: middle(all.map(({ time }) => time)),
    scripts: middle(all.map(({ scripts }) => scripts)),
  })
  return { bare: figures(rounds.bare), login: figures(rounds.login), home: figures(rounds.home) }
}

/** From the tap until a screen whose code is there has been drawn; how it slides in is not counted. */
export async function benchOpening(
  browser: Browser,
  address: string,
  screens: string[],
): Promise<Record<string, number>> {
  const page = await freshPhone(browser)
  await openSignedIn(page, address)
  await onScreen(page, 'Home')
  // A button of the bench's own, laid over the app, gives each screen the same tap whatever `Home`
  // shows. Its text names the screen to open, so one listener serves them all.
  await page.evaluate(() => {
    const button = Object.assign(document.createElement('button'), { id: 'opens' })
    button.style.cssText = 'position: fixed; inset: 40% 0 auto; height: 60px; z-index: 20000'
    document.body.append(button)
    button.addEventListener('click', ({ timeStamp }) => {
      const name = button.textContent!
      // Set up before `_go`, so that no change made while opening is missed.
      new MutationObserver((_, observer) => {
        if (!document.querySelector(`[data-screen="${name}"] *`)) return
        observer.disconnect()
        requestAnimationFrame(() => {
          const { port1, port2 } = new MessageChannel()
          port1.onmessage = () => {
            // The click's time stamp and `performance.now()` share one origin, so their difference
            // is the time since the tap.
            button.dataset.took = String(performance.now() - timeStamp)
          }
          port2.postMessage(null)
        })
      }).observe(document, { childList: true, subtree: true })
      window.shell._go(name)
    })
  })
  // Slowed only now: signing in isn't measured.
  await slow(page)
  const opens = page.locator('#opens')
  const took: Record<string, number> = {}
  for (const name of screens) {
    const times: number[] = []
    // One round more than `ROUNDS`: the first may still have to fetch the screen's code, and is
    // dropped below.
    for (let round = 0; round <= ROUNDS; round++) {
      await opens.evaluate((button, to) => {
        button.textContent = to
        // Without this the wait after the tap would find the previous round's time and return at
        // once.
        delete button.dataset.took
      }, name)
      await rested(page)
      await opens.tap()
      times.push(
        Number(
          await page
            .waitForFunction(() => document.getElementById('opens')!.dataset.took)
            .then((text) => text.jsonValue()),
        ),
      )
      await onScreen(page, name)
      // Each round has to begin at `Home` again, or the screen would already be there at the next
      // tap.
      await page.evaluate(() => window.shell._back())
      await onScreen(page, 'Home')
    }
    took[name] = middle(times.slice(1))
  }
  await page.context().close()
  return took
}
