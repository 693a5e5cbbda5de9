import { readdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

// Every file of services joins the platform by being there.
const folder = fileURLToPath(new URL('../services/', import.meta.url))
const names = readdirSync(folder).flatMap((file) => /^(\w+)\.ts$/.exec(file)?.[1] ?? [])
for (const name of names) await import(`../services/${name}.ts`)
