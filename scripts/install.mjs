/*
 * Keeps node_modules in step with the lock file and runs child commands for other scripts.
 * installPackages compares a hash of package-lock.json with the stamp left by the last successful
 * install. When they differ it installs under a lock file, so that processes started together take
 * turns. A failed install ends the process, so callers go on only once the packages are in place.
 */
import { spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'

export const run = (command, args, options = {}) => {
  // A null status, as when the command couldn't start or was ended by a signal, counts as failure
  // 1. On Windows npm is a .cmd file, which needs a shell.
  const { status } = spawnSync(command, args, { stdio: 'inherit', shell: process.platform === 'win32', ...options })
  return status ?? 1
}

const LOCK = '.cache/installing'
const alive = (pid) => {
  try {
    // Signal 0 delivers nothing and only asks whether the process exists; kill throws when it
    // doesn't.
    return process.kill(pid, 0)
  } catch {
    return false
  }
}

/** Two commands started together must not install over each other. */
function alone(install) {
  mkdirSync('.cache', { recursive: true })
  for (;;) {
    try {
      // The flag 'wx' fails when the file exists, so checking for the lock and taking it are one
      // step.
      writeFileSync(LOCK, String(process.pid), { flag: 'wx' })
      break
    } catch {
      const owner = existsSync(LOCK) ? Number(readFileSync(LOCK, 'utf8')) : 0
      if (owner && !alive(owner)) rmSync(LOCK, { force: true })
      else Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, 500)
    }
  }
  try {
    install()
  } finally {
    rmSync(LOCK, { force: true })
  }
}

/** Installs the packages on a fresh clone, and again when the lock file has changed since. */
export function installPackages() {
  const [major, minor] = process.versions.node.split('.').map(Number)
  if (major < 20 || (major === 20 && minor < 19)) {
    console.error(`Node.js 20.19 or newer is needed; this is ${process.version}.`)
    process.exit(1)
  }
  const stamp = 'node_modules/.installed'
  const wanted = createHash('sha256').update(readFileSync('package-lock.json')).digest('hex')
  const installed = () => existsSync(stamp) && readFileSync(stamp, 'utf8') === wanted
  if (installed()) return
  // Handed out of the callback because process.exit in there would skip the finally that removes
  // the lock.
  let failed = 0
  alone(() => {
    // Another process may have finished the install while this one waited for the lock.
    if (installed()) return
    console.log('Installing the packages …')
    // `ci` would first take away the packages that a running server uses.
    failed = run('npm', [existsSync('node_modules') ? 'install' : 'ci', '--no-audit', '--no-fund', '--loglevel=error'])
    if (!failed) writeFileSync(stamp, wanted)
  })
  if (!failed) return
  console.error('The packages could not be installed. Is the npm registry in reach?')
  process.exit(1)
}
