/*
 * Builds one release, chosen by BRAND and KIND in the environment, and exits with the build's
 * status. An unknown choice stops it before anything is installed.
 */
import { existsSync } from 'node:fs'
import { installPackages, run } from './install.mjs'

// The settings are looked up by relative path, so it must work from any folder.
process.chdir(new URL('..', import.meta.url).pathname)

const { BRAND = 'muv', KIND = 'APP', OUT_DIR = 'dist' } = process.env
if (!existsSync(`settings/${BRAND}.env`) || !['APP', 'H5'].includes(KIND)) {
  console.error(`There is no release ${BRAND} ${KIND}: BRAND is muv, dorv, tzu, pyx or rhq, KIND is APP or H5.`)
  process.exit(1)
}
installPackages()
const failed = run('npx', ['vite', 'build', '--config', 'vite.config.ts', '--logLevel', 'warn'])
if (!failed) console.log(`\n  ${BRAND} ${KIND} is ready in ${OUT_DIR}/\n`)
process.exit(failed)
