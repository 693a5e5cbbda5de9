import { spawnSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { chromium, type Browser, type BrowserContextOptions, type Page } from 'playwright-core'

const places = [
  process.env.CHROMIUM,
  '/usr/bin/chromium',
  '/usr/bin/chromium-browser',
  '/usr/bin/google-chrome',
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
]
const installed = () => places.find((path) => path && existsSync(path))

/** The system's browser. Where packages may be installed, it is, with letters for the app's language. */
export function findChromium(): string {
  const found = installed()
  if (found) return found
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    console.log('Installing Chromium …')
    const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' }
    for (const command of [
      ['update', '-q'],
      ['install', '-qy', '--no-install-recommends', 'chromium', 'fonts-noto-cjk'],
    ]) {
      spawnSync('apt-get', command, { env, stdio: ['ignore', 'ignore', 'inherit'] })
    }
  }
  const now = installed()
  if (now) return now
  throw new Error(
    'A Chromium browser is needed. Install one (Debian: sudo apt-get install chromium fonts-noto-cjk), or name it: CHROMIUM=/path/to/chromium npm test',
  )
}

export const openBrowser = (): Promise<Browser> =>
  chromium.launch({
    executablePath: findChromium(),
    args: [
      '--disable-gpu',
      '--disable-quic',
      '--no-first-run',
      '--disable-background-networking',
      '--disable-component-update',
      '--disable-sync',
    ],
  })

/** The phone on which the app is looked at and tested. */
export const phoneSize: BrowserContextOptions = {
  viewport: { width: 390, height: 844 },
  hasTouch: true,
  isMobile: true,
  deviceScaleFactor: 2,
  locale: 'zh-CN',
}

/** A page on a phone that nobody has used yet. */
export async function freshPhone(browser: Browser, options: BrowserContextOptions = {}): Promise<Page> {
  const context = await browser.newContext({ ...phoneSize, ...options })
  // The loader of these files marks functions with their names, those sent into the page too.
  await context.addInitScript('globalThis.__name = (marked) => marked')
  return context.newPage()
}

/** Two phones at once, each taking the next task as soon as it is free: most of a journey is waiting. */
export async function onTwoPhones<T>(page: Page, tasks: T[], work: (phone: Page, task: T) => Promise<void>) {
  const other = await freshPhone(page.context().browser()!)
  const broken = new Promise<never>((_, fail) => other.on('pageerror', fail))
  const next = tasks.values()
  const go = async (phone: Page) => {
    for (const task of next) await work(phone, task)
  }
  await Promise.race([broken, Promise.all([page, other].map(go))])
}
