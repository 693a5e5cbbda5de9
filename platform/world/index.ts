import { readdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

// Every file of services joins the platform by being there.
const folder = fileURLToPath(new URL('../services/', import.meta.url))
for (const file of readdirSync(folder)) if (/^\w+\.ts$/.test(file)) await import(`../services/${file}`)
