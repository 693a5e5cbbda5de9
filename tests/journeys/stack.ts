/*
 * Checks how the shell's stack of screens behaves when screens are opened, left, swiped away,
 * tapped in haste or replaced. Plain test screens are registered inside the running page and write
 * their hook calls into a list on window; the journeys then steer the shell directly and read back
 * its history, the position of the views and that list. Signing in and reaching the home screen
 * come first, then addScreens, and only then can the test screens be opened. The list belongs to
 * one page load and would not outlive a reload.
 */
import assert from 'node:assert/strict'
import type { Page } from 'playwright-core'
import { onScreen, openSignedIn, rested, screen, type Journeys } from '../app.ts'

/** Screens of their own, so that these journeys stay as they are whatever becomes of the real ones. */
export const addScreens = (page: Page, names: string[]) =>
  page.evaluate((all) => {
    // This function runs in the browser and can't see the variables of this module, which is why
    // the names come in as an argument and the list is put on window.
    const heard: string[] = []
    Object.assign(window, { heard })
    const hooks = ['init', 'beforeHide', 'beforeRemove', 'beforeReshow'] as const
    const build = (name: string, hue: number) => ({
      // The void makes setup return nothing, so Vue keeps to the render function below. A hook
      // called with a screen name is noted with it, as in "First.beforeReshow Second"; without
      // one, only "First.beforeHide" is written.
      setup: () =>
        void window.shell.useScreen(
          Object.fromEntries(
            hooks.map((hook) => [hook, (closed: string) => heard.push(`${name}.${hook}${closed ? ` ${closed}` : ''}`)]),
          ),
        ),
      render: () => null,
      // As render draws nothing, $el is a mere placeholder node, and the content is added beside
      // it by hand. At 300% height the screen has something to scroll, which the scroll journey
      // relies on.
      mounted(this: { $el: Node }) {
        const box = document.createElement('div')
        box.style.cssText = `height: 300%; background: linear-gradient(hsl(${hue} 70% 80%), hsl(${hue} 70% 50%))`
        box.innerHTML = `<h1>${name}</h1><input aria-label="${name}的输入"><button>${name}的按钮</button>`
        this.$el.parentNode!.append(box)
      },
    })
    // Screens are registered as functions that resolve to a module-like object with a default
    // export, the shape of a dynamic import. The hue grows by 70 for each: 0 for the first, 70 for
    // the second, 140 for the third.
    window.shell.registerScreens(
      Object.fromEntries(all.map((name, index) => [name, async () => ({ default: build(name, index * 70) as never })])),
    )
  }, names)

export async function open(
  page: Page,
  name: string,
  attrs = {},
  ...rest: [anim?: string | null, replace?: boolean, reload?: boolean]
) {
  await page.evaluate(([to, own, more]) => window.shell._go(to, own, ...more), [name, attrs, rest] as const)
  await onScreen(page, name)
}

const back = (page: Page) => page.evaluate(() => window.shell._back(true))
const names = (page: Page) => page.evaluate(() => window.shell.$APP.history.map(({ href }) => href))
/**
 * Reading also empties the list, so each call tells only what was heard since the last one.
 */
const heard = (page: Page) => page.evaluate(() => (window as unknown as { heard: string[] }).heard.splice(0))

/** Moves a finger over the page and lifts it. */
export async function swipe(
  page: Page,
  [x, y]: [number, number],
  [dx, dy]: [number, number],
  lift: 'touchEnd' | 'touchCancel' = 'touchEnd',
) {
  const client = await page.context().newCDPSession(page)
  // The point after a share of the way: from [10, 400] by [200, 10], step 4 of 8 lies at x 110, y
  // 405.
  const at = (share: number) => [{ x: x + dx * share, y: y + dy * share }]
  await client.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: at(0) })
  for (let step = 1; step <= 8; step++) {
    await client.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: at(step / 8) })
    // Spreads the eight moves over at least 128 ms, so the page sees a movement with a speed and
    // not a single jump.
    await page.waitForTimeout(16)
  }
  await client.send('Input.dispatchTouchEvent', { type: lift, touchPoints: [] })
  await client.detach()
}

/**
 * The horizontal offset of the view in pixels. A view without a transform gives the identity
 * matrix, hence 0.
 */
const shift = (page: Page, name: string) =>
  screen(page, name).evaluate((view) => new DOMMatrix(getComputedStyle(view).transform).e)
/**
 * Beyond the general rest, no running animation may have a .viewer element as its target.
 * Animations inside a screen are let through, so an endless one there can't block the wait.
 */
const still = async (page: Page) => {
  await rested(page)
  await page.waitForFunction(() =>
    document
      .getAnimations()
      .every(
        ({ effect, playState }) => playState !== 'running' || !(effect as KeyframeEffect).target?.matches('.viewer'),
      ),
  )
}

export const journeys: Journeys = {
  async 'a screen comes back as it was left: its scroll, its text, its focus'(page, base) {
    await openSignedIn(page, base)
    await onScreen(page, 'Home')
    await addScreens(page, ['First', 'Second'])
    await open(page, 'First')
    await page.getByLabel('First的输入').fill('阿莫西林')
    await screen(page, 'First')
      .locator('.page')
      .evaluate((area) => {
        area.scrollTop = 40
      })
    // Comes after the text was filled in, since filling moves the focus to the input. The button
    // has to be the focused element when Second opens for the check after the return to mean
    // anything.
    await page.getByText('First的按钮').focus()
    await open(page, 'Second')
    assert.equal(await page.evaluate(() => document.activeElement?.getAttribute('data-screen')), 'Second')
    await page.getByText('First的按钮').waitFor({ state: 'hidden' })
    await back(page)
    await onScreen(page, 'First')
    assert.equal(await page.getByLabel('First的输入').inputValue(), '阿莫西林')
    assert.equal(
      await screen(page, 'First')
        .locator('.page')
        .evaluate((area) => area.scrollTop),
      40,
    )
    assert.equal(await page.evaluate(() => document.activeElement?.textContent), 'First的按钮')
    // Pins the order of the calls as well: the screen below hears that it is hidden, the upper one
    // that it is removed, and the lower one that it is shown again, with the name of the closed
    // screen.
    assert.deepEqual(await heard(page), ['First.beforeHide', 'Second.beforeRemove', 'First.beforeReshow Second'])
  },

  async 'a swipe from the edge goes back, a short one and a scroll along the edge do not'(page, base) {
    await openSignedIn(page, base)
    await onScreen(page, 'Home')
    await addScreens(page, ['First', 'Second'])
    await open(page, 'First')
    await open(page, 'Second')
    // Each case breaks one condition of the gesture: 15 px is too short, 60 across against 200 up
    // is a scroll, x 40 starts too far from the edge, and the last is long enough but gets
    // cancelled.
    for (const [from, by, lift] of [
      [[10, 400], [15, 0], 'touchEnd'],
      [[10, 600], [60, -200], 'touchEnd'],
      [[40, 400], [200, 0], 'touchEnd'],
      [[10, 400], [100, 0], 'touchCancel'],
    ] as const) {
      await swipe(page, [...from], [...by], lift)
      await still(page)
      // The name alone would not do: a view left half way would still be on top, so its offset
      // must be back at 0 too.
      assert.deepEqual(
        [await page.evaluate(() => window.shell.$APP.topName()), await shift(page, 'Second')],
        ['Second', 0],
        `${from} by ${by}`,
      )
    }
    await swipe(page, [10, 400], [200, 10])
    await onScreen(page, 'First')
    await still(page)
    assert.equal(await shift(page, 'First'), 0)
    assert.deepEqual(await names(page), ['Home', 'First'])
  },

  async 'no tap, however hurried, closes two screens or opens one twice'(page, base) {
    await openSignedIn(page, base)
    await onScreen(page, 'Home')
    await addScreens(page, ['First', 'Second', 'Third'])
    await open(page, 'First')
    await open(page, 'Second')
    await open(page, 'Third')
    // Gives each button on the three test screens the same action, so a second tap that reaches a
    // screen underneath would close that one as well.
    await page.evaluate(() =>
      document
        .querySelectorAll('[data-screen] button')
        .forEach((button) => button.addEventListener('click', () => window.shell._back(true))),
    )
    // Measured once, because the taps must hit the same spot while the screens move. The test
    // screens share one layout, so a button lies there on each of them.
    const spot = (await page.getByText('Third的按钮').boundingBox())!
    for (let taps = 0; taps < 3; taps++) await page.touchscreen.tap(spot.x + 5, spot.y + 5)
    await onScreen(page, 'Second')
    await still(page)
    assert.deepEqual(await names(page), ['Home', 'First', 'Second'])
  },

  async 'there is always a screen to be seen, whatever opens, returns or replaces'(page, base) {
    await openSignedIn(page, base)
    await onScreen(page, 'Home')
    await addScreens(page, ['First', 'Second', 'Third'])
    // Looks at every frame whether the page's own ground shows anywhere along the middle.
    await page.evaluate(() => {
      const bare: string[] = []
      Object.assign(window, { bare })
      const look = () => {
        // Hidden views are left out, as they still have a rectangle and would pass for cover.
        const views = [...document.querySelectorAll<HTMLElement>('.stack > .viewer')]
          .filter((view) => getComputedStyle(view).visibility === 'visible')
          .map((view) => view.getBoundingClientRect())
        // Probes a point every 20 px across the window. A point outside all visible views is noted
        // with the top screen's name, so a failure tells where and when the gap showed.
        for (let x = 2; x < innerWidth; x += 20)
          if (!views.some(({ left, right }) => left <= x && x <= right))
            bare.push(`${window.shell.$APP.topName()} at ${x}`)
        requestAnimationFrame(look)
      }
      look()
    })
    await open(page, 'First')
    await open(page, 'Second')
    await open(page, 'Third', {}, null, true)
    await open(page, 'First')
    await open(page, 'Second', { other: 1 }, 'fade', true)
    // Two openings in a row without waiting, and a return 450 ms later, make the transitions run
    // into each other.
    await page.evaluate(() => {
      window.shell._go('Third')
      window.shell._go('First', { again: 1 })
      setTimeout(() => window.shell._back(), 450)
    })
    await still(page)
    await open(page, 'Home')
    await still(page)
    assert.deepEqual(await names(page), ['Home'])
    assert.deepEqual(await page.evaluate(() => (window as unknown as { bare: string[] }).bare), [])
    // Going to Home must clear the page as well as the history: one view is left in the document.
    assert.equal(await page.locator('.stack > .viewer').count(), 1)
  },
}
