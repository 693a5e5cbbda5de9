import { existsSync } from 'node:fs'
import { chromium, type Browser, type BrowserContextOptions, type Page } from 'playwright-core'

const places = [process.env.CHROMIUM, '/usr/bin/chromium', '/usr/bin/chromium-browser', '/usr/bin/google-chrome', '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome']

export function findChromium() {
  const found = places.find((path) => path && existsSync(path))
  if (!found) throw new Error('No Chromium found. Install the system\'s chromium package, or name it: CHROMIUM=/path/to/chromium')
  return found
}

export const openBrowser = (): Promise<Browser> => chromium.launch({
  executablePath: findChromium(),
  args: ['--disable-gpu', '--disable-quic', '--no-first-run', '--disable-background-networking', '--disable-component-update', '--disable-sync'],
})

/** The phone on which the app is looked at and tested. */
export const phoneSize: BrowserContextOptions = { viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true, deviceScaleFactor: 2, locale: 'zh-CN' }

/** A page on a phone that nobody has used yet. */
export async function freshPhone(browser: Browser, options: BrowserContextOptions = {}): Promise<Page> {
  const context = await browser.newContext({ ...phoneSize, ...options })
  // The loader of these files marks functions with their names, those sent into the page too.
  await context.addInitScript('globalThis.__name = (marked) => marked')
  return context.newPage()
}
