import { installPackages, run } from './install.mjs'

process.chdir(new URL('..', import.meta.url).pathname)
installPackages()
process.exit(run('npx', ['vite', 'build', '--config', 'vite.config.ts']))
