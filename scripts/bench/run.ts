/*
 * Runs the benches one after another against a platform started in this process and prints a table
 * of their figures. Importing `build-standin.ts` already builds the app, so it is complete before
 * the platform starts. One browser serves all benches, and the bare page's time from `benchStart`
 * is the yardstick for the login page and for `Home`.
 */
import { startPlatform } from '../../platform/server.ts'
import { openBrowser } from '../../tests/browser.ts'
import '../build-standin.ts'
import { benchGoodsList } from './goodsList.ts'
import { benchHome } from './home.ts'
import { benchScrollers } from './scrollers.ts'
import { benchOpening, benchStart } from './start.ts'

/**
 * Limits for the rows below, in the unit of their row; the two ratios are multiples of the bare
 * page's time, which evens out faster and slower machines.
 */
const RATIO = 1.4
const SCRIPTS = 175
const HOME_RATIO = 1.75
const SHIFT = 0.1
const PLUS = 75
const OPENING = 100
const FRAME = 50
const GROWTH = 1

/** The plain web kind: what a phone loads, without the stand-in phone. */
const { address } = await startPlatform({ port: 0 })
const app = `${address}h5/`
const browser = await openBrowser()

/**
 * Without a limit no verdict is printed. A value equal to its limit still reaches it: 560 ms
 * beside a bare 400 ms gives 1.40 and reaches 1.4. A miss is only printed and doesn't change the
 * exit status.
 */
const row = (what: string, value: number, unit: string, limit?: number) =>
  console.log(
    `  ${what.padEnd(44)}${value.toFixed(value < 10 ? 2 : 0).padStart(6)} ${unit.padEnd(4)}${limit ? ` ${value <= limit ? 'reaches' : 'MISSES'} ${limit}` : ''}`,
  )

console.log('\nOn a phone four times slower\n')
const { bare, login, home } = await benchStart(browser, app)
row('Bare page of the same controls', bare.time, 'ms')
row('Login page, first drawn', login.time, 'ms')
row('Login page, beside the bare page', login.time / bare.time, '×', RATIO)
const { usable, shift, plusTap } = await benchHome(browser, app)
row('Home, first floor there and taps answered', usable, 'ms')
row('Home, beside the bare page', usable / bare.time, '×', HOME_RATIO)
row('Home, layout shift down to its end', shift, '', SHIFT)
row('Tap on a plus until its number is drawn', plusTap, 'ms', PLUS)
for (const [name, { scripts }] of Object.entries({ 'Login page': login, Home: home }))
  row(`${name}, compressed script before it`, scripts, 'KB', SCRIPTS)
for (const [name, time] of Object.entries(await benchOpening(browser, app, ['Msg', 'Cart'])))
  row(`Tap until ${name} is on the page`, time, 'ms', OPENING)

const { atFirst, amidAll, growth } = await benchGoodsList(browser, app)
row('Goods list, longest frame of a fling', atFirst, 'ms', FRAME)
row('… amid ten thousand goods', amidAll, 'ms', FRAME)
row('… and what that leaves in memory', growth, 'MB', GROWTH)

const { ours, general } = await benchScrollers(browser)
row('Ten thousand rows: longest frame', ours.longestFrame, 'ms')
row('… with a general package', general.longestFrame, 'ms')
row('… until the first rows', ours.firstRows, 'ms')
row('… with a general package', general.firstRows, 'ms')
await browser.close()
// The platform still listens in this process and would keep it alive.
process.exit()
