import { spawn } from 'node:child_process'
import { installPackages, run } from './install.mjs'

process.chdir(new URL('..', import.meta.url).pathname)
installPackages()

const dev = process.argv.includes('--dev')
if (!dev && run('node', ['--import', 'tsx', 'scripts/build-standin.ts'])) process.exit(1)

/**
 * Asynchronous, unlike run: a synchronous child would keep the signal handlers below from being
 * called.
 */
const platform = spawn('node', ['--import', 'tsx', 'platform/main.ts', ...(dev ? ['--dev'] : [])], { stdio: 'inherit' })
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => platform.kill(signal))
platform.on('exit', (code) => process.exit(code ?? 0))
