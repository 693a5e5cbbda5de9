/*
 * Starts the platform, prints its address, and exits with status 1 if that fails, explaining a
 * port in use.
 */
import { startPlatform } from './server.ts'

try {
  const { address } = await startPlatform({ dev: process.argv.includes('--dev') })
  console.log(`\n  The app is ready: ${address}\n`)
} catch (problem) {
  const taken = (problem as NodeJS.ErrnoException).code === 'EADDRINUSE'
  console.error(taken ? `Port ${process.env.PORT || 8080} is taken. Choose another: PORT=8081 npm start` : problem)
  process.exit(1)
}
