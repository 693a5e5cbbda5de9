/*
 * Makes sure of the packages, then runs the tests with the caller's arguments and exits with their
 * status.
 */
import { installPackages, run } from './install.mjs'

process.chdir(new URL('..', import.meta.url).pathname)
installPackages()
process.exit(run('node', ['--import', 'tsx', 'tests/run.ts', ...process.argv.slice(2)]))
