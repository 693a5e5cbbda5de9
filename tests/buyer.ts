import type { FrameLocator, Locator, Page } from 'playwright-core'
import { rested, screen } from './app.ts'

/** Small decisions from a seed, the same each time. */
export function luck(seed: number) {
  let state = Math.imul(seed + 1, 0x9e3779b9)
  const next = () => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), state | 1)
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61)
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
  }
  const between = (least: number, most: number) => least + Math.floor(next() * (most - least + 1))
  const happens = (share: number) => next() < share
  return {
    between,
    happens,
    pick: <T>(list: readonly T[]): T => list[between(0, list.length - 1)],
    /** Some of a list, in another order. */
    some: <T>(list: readonly T[], count: number): T[] =>
      list
        .map((one) => ({ one, place: next() }))
        .sort((a, b) => a.place - b.place)
        .slice(0, count)
        .map(({ one }) => one),
  }
}
export type Luck = ReturnType<typeof luck>

/** What a buyer sees: the app's top screen, what it says or asks, or another app in front of it. */
export interface Sight {
  top: string
  question: string
  said: string
  isElsewhere: boolean
}

const look = (page: Page) =>
  page.evaluate(() => {
    const shown = (selector: string) =>
      [...document.querySelectorAll<HTMLElement>(selector)]
        .filter(
          (element) => element.checkVisibility({ visibilityProperty: true }) && !element.className.includes('leave'),
        )
        .map((element) => element.innerText.trim())
        .join('\n')
    const top = window.shell.$APP.topName() ?? ''
    return {
      top,
      question: shown('.van-dialog, .qiv-dialog, .qiv-sheet'),
      said: shown('.van-toast'),
      isElsewhere: !!shown('.phone-app-page'),
      isBusy: !!document.querySelector(
        `[data-screen="${top}"] .van-button--loading, .page_home_model, [aria-label="加载中"]`,
      ),
    }
  })

/** What comes of a tap: another screen, a question, words, or nothing at all. */
export async function whatComes(page: Page, from: string): Promise<Sight> {
  const said = new Set<string>()
  for (let quiet = 0; quiet < 5;) {
    const { isBusy, ...sight } = await look(page)
    if (sight.said) said.add(sight.said)
    if (sight.top !== from || sight.question || sight.isElsewhere) return sight
    quiet = isBusy ? 0 : quiet + 1
    await page.waitForTimeout(60)
  }
  return { top: from, question: '', said: [...said].join('\n'), isElsewhere: false }
}

/** Answers a question, and waits until it is gone. */
export async function answer(page: Page, question: string, button: string) {
  await press(page, button)
  while ((await look(page)).question === question) await page.waitForTimeout(30)
}

/** A finger doesn't wait until a button is ready for it, nor for what the first tap has done. */
export async function tapHastily(page: Page, button: Locator, times: number) {
  await rested(page)
  while (await page.locator('.van-overlay >> visible=true').count()) await page.waitForTimeout(30)
  const { x, y, width, height } = (await button.boundingBox())!
  for (let tapped = 0; tapped < times; tapped++) {
    await page.touchscreen.tap(x + width / 2, y + height / 2)
    await page.waitForTimeout(90)
  }
}

export const press = (where: Page | Locator | FrameLocator, name: string) =>
  where.getByRole('button', { name, exact: true }).locator('visible=true').last().tap()

/** The amount after some words on a screen. */
export async function amountAfter(page: Page, where: string, words: string) {
  const text = await screen(page, where).getByText(words).first().innerText()
  return Number(/[\d.,]+/.exec(text.slice(text.indexOf(words) + words.length))?.[0].replaceAll(',', ''))
}
