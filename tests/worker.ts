/*
 * Runs journeys in a child process, one for each task its parent sends. Once platform and browser
 * are up it reports 'ready'; a task then resets the platform, opens a fresh phone, races the
 * journey against a time limit and answers with an Outcome. Successive tasks share platform and
 * browser, so the parent has to await one Outcome before sending the next task.
 */
import { mkdirSync } from 'node:fs'
import { stripVTControlCharacters as plain } from 'node:util'
import { pullLever } from '../platform/control.ts'
import { startPlatform } from '../platform/server.ts'
import type { Journeys } from './app.ts'
import { freshPhone, openBrowser } from './browser.ts'

/** One journey, and how it went: without problems, it has passed. */
export interface Task {
  file: string
  name: string
}
export interface Outcome extends Task {
  problems: string[]
  seconds: number
}

const STEP = 15_000
const WHOLE = 120_000
const PICTURES = '.cache/failures'

// A platform and a browser of its own: what one journey breaks, no other notices.
const [{ address }, browser] = await Promise.all([startPlatform({ port: 0 }), openBrowser()])

/** What each phone shows that the journey has used. */
async function pictures({ file, name }: Task) {
  mkdirSync(PICTURES, { recursive: true })
  return Promise.all(
    browser
      .contexts()
      .flatMap((context) => context.pages())
      .map(async (page, index) => {
        // A run of other characters than letters and digits becomes one hyphen, and the first page
        // gets no number: 'pay, then leave' ends in pay-then-leave.png, for the second page in
        // pay-then-leave1.png.
        const path = `${PICTURES}/${file} ${name.replace(/[^\p{L}\d]+/gu, '-')}${index || ''}.png`
        await page.screenshot({ path, timeout: 5000 }).catch(() => {})
        return `picture: ${path}`
      }),
  )
}

async function travel({ file, name }: Task): Promise<string[]> {
  const { journeys } = (await import(`./journeys/${file}.ts`)) as { journeys: Journeys }
  pullLever('/platform/faults', {})
  pullLever('/platform/reset', {})
  const page = await freshPhone(browser)
  page.setDefaultTimeout(STEP)
  const [faults, said]: [string[], string[]] = [[], []]
  page.on('pageerror', (fault) => faults.push(fault.stack ?? fault.message))
  page.on('console', (line) => {
    if (line.type() === 'error') said.push(line.text())
  })

  let late: ReturnType<typeof setTimeout> | undefined
  const tooLong = new Promise<never>((_, fail) => {
    late = setTimeout(() => fail(new Error(`not done after ${WHOLE / 1000} s`)), WHOLE)
  })
  // Either ending becomes a value, undefined or the error's text, so the steps below also run
  // after a failure.
  const fault = await Promise.race([journeys[name](page, address), tooLong]).then(
    () => undefined,
    (problem: Error) => plain(problem.stack ?? problem.message),
  )
  clearTimeout(late)
  const problems = [fault, ...faults.map((text) => `in the page: ${text}`)].filter((text) => text !== undefined)
  // Console errors alone fail no journey; they only accompany other problems. Pictures need open
  // pages, so they come before the closing.
  if (problems.length) problems.push(...said.map((text) => `console: ${text}`), ...(await pictures({ file, name })))
  await Promise.all(browser.contexts().map((context) => context.close().catch(() => {})))
  return problems
}

process.on('message', async (task: Task) => {
  const begun = Date.now()
  // A failed import or reset ends up here, so the parent still gets its Outcome.
  const problems = await travel(task).catch((problem: Error) => [problem.stack ?? problem.message])
  process.send!({ ...task, problems, seconds: (Date.now() - begun) / 1000 } satisfies Outcome)
})
process.on('disconnect', () => process.exit())
process.send!('ready')
