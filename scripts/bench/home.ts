import type { Browser, Page } from 'playwright-core'
import { atHome, rested } from '../../tests/app.ts'
import { freshPhone } from '../../tests/browser.ts'

const SLOWED = 4
const ROUNDS = 5

export interface HomeFigures {
  /** From the opened app until the first floor is drawn and the page is free to answer a tap. */
  usable: number
  /** What has jumped, by the browser's own measure, from the opening down to the last floor. */
  shift: number
  /** From the finger on a card's plus until its number is drawn. */
  plusTap: number
}

declare global {
  interface Window {
    scheduler: { postTask(task: () => void, options: { priority: 'user-blocking' }): Promise<void> }
  }
}

interface Watched {
  usable: number
  shift: number
  plusTap: number
}

/** Runs in the page, before the app. */
function watch() {
  const seen: Watched = { usable: 0, shift: 0, plusTap: 0 }
  // After the next frame, as soon as a tap would be answered.
  const drawn = (then: () => void) =>
    requestAnimationFrame(() => void window.scheduler.postTask(then, { priority: 'user-blocking' }))
  new PerformanceObserver((list) =>
    list.getEntries().forEach((entry) => {
      const { value, hadRecentInput } = entry as PerformanceEntry & { value: number; hadRecentInput: boolean }
      if (!hadRecentInput) seen.shift += value
    }),
  ).observe({ type: 'layout-shift', buffered: true })

  new MutationObserver((_, observer) => {
    if (!document.querySelector('[data-floor]')) return
    observer.disconnect()
    drawn(() => {
      seen.usable = performance.now()
    })
  }).observe(document, { childList: true, subtree: true })

  addEventListener(
    'touchend',
    ({ target, timeStamp }) => {
      const card = (target as Element).closest('[aria-label=数量]')
      if (!card) return
      new MutationObserver((_, observer) => {
        observer.disconnect()
        drawn(() => {
          seen.plusTap = performance.now() - timeStamp
        })
      }).observe(card, { childList: true, subtree: true, characterData: true })
    },
    true,
  )
  Object.assign(window, { seen })
}

const seen = (page: Page) => page.evaluate(() => (window as unknown as { seen: Watched }).seen)

async function measure(page: Page, address: string): Promise<HomeFigures> {
  const cdp = await page.context().newCDPSession(page)
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: SLOWED })
  await page.goto(address)
  await page.waitForFunction(() => (window as unknown as { seen: Watched }).seen.usable)
  const plus = page.locator('[data-floor]').getByLabel('增加').first()
  await rested(page)
  await plus.tap()
  await page.waitForFunction(() => (window as unknown as { seen: Watched }).seen.plusTap)
  const scroller = page.locator('.home-page .scroller')
  while (!(await scroller.locator('.recycle-scroller.whole').isVisible())) {
    await scroller.evaluate((area) => area.scrollBy(0, 500))
    await page.waitForTimeout(100)
  }
  return seen(page)
}

const middle = (values: number[]) => values.sort((a, b) => a - b)[values.length >> 1]

/** `Home` on a phone four times slower, as a buyer finds it on any day but the first. */
export async function benchHome(browser: Browser, address: string): Promise<HomeFigures> {
  const rounds: HomeFigures[] = []
  for (let round = 0; round < ROUNDS; round++) {
    const first = await freshPhone(browser)
    await atHome(first, address)
    const storageState = await first.context().storageState()
    await first.context().close()
    const page = await freshPhone(browser, { storageState })
    await page.addInitScript(watch)
    rounds.push(await measure(page, address))
    await page.context().close()
  }
  return {
    usable: middle(rounds.map(({ usable }) => usable)),
    shift: middle(rounds.map(({ shift }) => shift)),
    plusTap: middle(rounds.map(({ plusTap }) => plusTap)),
  }
}
