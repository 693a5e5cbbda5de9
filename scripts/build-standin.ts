import { build } from 'vite'
import { appConfig } from '../vite.config.ts'

/** Both kinds of the app, side by side, wired to the stand-in platform. */
await Promise.all(
  (['APP', 'H5'] as const).map((kind) =>
    build({
      ...appConfig({ brand: 'muv', kind, standIn: true, outDir: `.standin/${kind.toLowerCase()}` }),
      configFile: false,
      logLevel: 'warn',
    }),
  ),
)
