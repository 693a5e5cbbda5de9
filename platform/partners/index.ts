/*
 * Answers requests below `/partner/` from one table that maps a path to a function making the
 * reply. Pages come from the modules beside it, scripts and styles from the `scripts` folder.
 */
import { readFileSync } from 'node:fs'
import type { Reply } from '../services.ts'
import { goodsOf } from '../world/goods.ts'
import { agreements } from './agreements.ts'
import { money } from './money.ts'
import { sites } from './sites.ts'

/**
 * Reads the file anew for each request, so an edited script shows without a restart.
 */
const file = (name: string, type: string) => (): Reply => ({
  type: `${type}; charset=utf-8`,
  body: readFileSync(new URL(`./scripts/${name}`, import.meta.url)),
})

/** Things with a code on them, for the phone's scanner. */
const barcodes = (): Reply => ({
  type: 'application/json; charset=utf-8',
  body: JSON.stringify(
    goodsOf('1001')
      .filter(({ stock }) => stock > 0)
      .slice(0, 4)
      .map(({ barcode, name }) => ({ code: barcode, name })),
  ),
})

/**
 * Keys are paths without `/partner/` and without a closing slash; an equal key further down
 * replaces one above.
 */
const pages: Record<string, (url: URL) => Reply> = {
  ...agreements,
  ...money,
  ...sites,
  'map.js': file('map.js', 'text/javascript'),
  'player/2.8.2/player.js': file('player.js', 'text/javascript'),
  'player/2.8.2/player.css': file('player.css', 'text/css'),
  'barcodes.json': barcodes,
}

/** Small pages and scripts in place of the partners' own, below `/partner/`. */
export function partnerPage(url: URL): Reply | undefined {
  if (!url.pathname.startsWith('/partner/')) return undefined
  // `/partner/live/?x=1` is looked up as `live`, since a pathname has no query.
  return (
    pages[url.pathname.slice('/partner/'.length).replace(/\/$/, '')]?.(url) ?? {
      status: 404,
      type: 'text/plain; charset=utf-8',
      body: 'no such page',
    }
  )
}
