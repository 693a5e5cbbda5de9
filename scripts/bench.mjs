/*
 * Installs the packages, then runs the bench through `tsx` and passes on its exit status.
 */
import { installPackages, run } from './install.mjs'

process.chdir(new URL('..', import.meta.url).pathname)
installPackages()
process.exit(run('node', ['--import', 'tsx', 'scripts/bench/run.ts']))
