/*
 * Builds the app with Vite in memory and checks which modules left code in the result.
 */
import { expect, it } from 'vitest'
import { build } from 'vite'
import { appConfig } from '../vite.config.ts'

it('a release carries nothing of this machine: no platform, no phone, no gallery, no page stack on the window', async () => {
  const config = appConfig({ brand: 'muv', kind: 'APP', standIn: false, outDir: 'dist' })
  const built = await build({
    ...config,
    configFile: false,
    logLevel: 'error',
    build: { ...config.build, write: false },
  })
  const chunks = [built]
    .flat()
    .flatMap((part) => ('output' in part ? part.output : []))
    .filter((file) => file.type === 'chunk')
  // Modules with a rendered length of 0 were shaken out and do not count as carried.
  const carried = chunks.flatMap(({ modules }) =>
    Object.entries(modules)
      .filter(([, { renderedLength }]) => renderedLength)
      .map(([id]) => id),
  )
  // Guards the next check, which an empty list would pass without proving anything.
  expect(carried.some((id) => id.includes('/src/shell/'))).toBe(true)
  expect(carried.filter((id) => /\/platform\/|\/gallery\/|exposeShell/.test(id))).toEqual([])
}, 60_000)
