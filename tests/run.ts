/*
 * Runs the unit tests, builds the app, sends the journeys through it with several worker
 * processes, and adds everything up to one exit code. With a search text the unit tests are
 * skipped and only matching journeys run. Units and build block until they end; the journeys are
 * handed out one at a time over the message channel of each worker. Each stage yields a Sum, and a
 * crash or a failed build is entered there as a failure, so it can't pass unnoticed.
 */
import { fork, spawnSync } from 'node:child_process'
import { existsSync, readdirSync, readFileSync, rmSync } from 'node:fs'
import { availableParallelism } from 'node:os'
import type { Journeys } from './app.ts'
import { findChromium } from './browser.ts'
import type { Outcome, Task } from './worker.ts'

/**
 * All tests: those of single units, then the journeys through the built app.
 * `npm test -- cart` runs the journeys whose file or name holds that text, and nothing else.
 */
const wanted = process.argv[2] ?? ''
/**
 * An unset, zero or non-numeric WORKERS falls back to the processors less two, kept between 3 and
 * 6: 4 processors give 3 workers, 7 give 5, 16 give 6.
 */
const WORKERS = Number(process.env.WORKERS) || Math.max(3, Math.min(6, availableParallelism() - 2))
const REPORT = '.cache/units.json'

interface Sum {
  passed: number
  failed: number
}

const command = (...args: string[]) => spawnSync('node', args, { stdio: ['ignore', 'inherit', 'inherit'] }).status

function units(): Sum {
  // A report of an earlier run must not be read as the result of this one. If none is there
  // afterwards, the run counts as one failure.
  rmSync(REPORT, { force: true })
  const status = command(
    'node_modules/vitest/vitest.mjs',
    'run',
    '--reporter=default',
    '--reporter=json',
    `--outputFile.json=${REPORT}`,
  )
  if (!existsSync(REPORT)) return { passed: 0, failed: 1 }
  const { numPassedTests: passed, numFailedTests: failed } = JSON.parse(readFileSync(REPORT, 'utf8'))
  // A file that can't be loaded fails without a test of its own.
  return { passed, failed: failed || Number(status !== 0) }
}

/**
 * The files are loaded here only for the names of their journeys. Functions can't be sent to
 * another process, so a task is just the file and the name.
 */
async function allJourneys(): Promise<Task[]> {
  const files = readdirSync(new URL('journeys', import.meta.url))
    .filter((file) => file.endsWith('.ts'))
    .map((file) => file.slice(0, -3))
  const tasks = await Promise.all(
    files.map(async (file) => {
      const { journeys } = (await import(`./journeys/${file}.ts`)) as { journeys: Journeys }
      return Object.keys(journeys).map((name) => ({ file, name }))
    }),
  )
  // File and name are joined, so either may match; upper and lower case matter. An empty search
  // text is part of any string and keeps all tasks.
  return tasks.flat().filter(({ file, name }) => `${file} ${name}`.includes(wanted))
}

function tell({ file, name, problems, seconds }: Outcome) {
  console.log(` ${problems.length ? '✗' : '✓'} ${file}: ${name} (${seconds.toFixed(1)} s)`)
  // Indents every line of a problem, not only its first.
  for (const problem of problems) console.log(problem.replace(/^/gm, '     '))
}

/** Each worker takes the next journey as soon as it is free. */
async function travel(tasks: Task[]): Promise<Sum> {
  const sum: Sum = { passed: 0, failed: 0 }
  // One iterator shared by all workers, so no task is handed out twice.
  const next = tasks.values()
  const work = () =>
    new Promise<void>((done) => {
      const worker = fork(new URL('worker.ts', import.meta.url), { stdio: ['ignore', 'ignore', 'inherit', 'ipc'] })
      let doing: Task | undefined
      // Both messages ask for work: "ready" for the first task, an outcome for the next one after
      // it has been counted.
      worker.on('message', (outcome: Outcome | 'ready') => {
        if (outcome !== 'ready') {
          tell(outcome)
          sum[outcome.problems.length ? 'failed' : 'passed']++
        }
        // Becomes undefined when the tasks run out, which is how the exit handler tells a worker
        // that is done from one that broke off.
        doing = next.next().value
        if (doing) worker.send(doing)
        else worker.disconnect()
      })
      worker.on('exit', () => {
        // A task still in hand means the worker ended in the middle of it. It counts as failed,
        // and the worker is not replaced.
        if (doing) {
          tell({ ...doing, problems: ['the worker ended'], seconds: 0 })
          sum.failed++
        }
        done()
      })
    })
  await Promise.all(Array.from({ length: Math.min(WORKERS, tasks.length) }, work))
  // Journeys that no worker was left for.
  for (const task of next) {
    tell({ ...task, problems: ['not run'], seconds: 0 })
    sum.failed++
  }
  return sum
}

// Looked for first, so a missing browser ends the run before any time goes into units and build.
try {
  findChromium()
} catch (problem) {
  console.error((problem as Error).message)
  process.exit(1)
}
const sums = wanted ? [] : [units()]
if (command('--import', 'tsx', 'scripts/build-standin.ts')) {
  console.error('The app could not be built')
  sums.push({ passed: 0, failed: 1 })
} else {
  console.log('\n Journeys')
  sums.push(await travel(await allJourneys()))
}
const total = (key: keyof Sum) => sums.reduce((sum, part) => sum + part[key], 0)
console.log(`\n${total('passed')} passed, ${total('failed')} failed`)
// Sets the code without leaving at once, so output still under way can be written.
process.exitCode = total('failed') ? 1 : 0
