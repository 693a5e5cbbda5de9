import type { Reply } from '../services.ts'
import { goodsById } from '../world/goods.ts'
import { goodsPicture } from './goods.ts'

/** Pictures by their address: `/pictures/goods/500001.svg`. */
const drawers: Record<string, (name: string) => string | undefined> = {
  goods: (id) => { const goods = goodsById(id); return goods && goodsPicture(goods) },
}

export function drawnPicture(path: string): Reply {
  const [, folder, name] = /^\/pictures\/(\w+)\/([^/]+)\.svg$/.exec(decodeURIComponent(path)) ?? []
  const body = drawers[folder]?.(name)
  return body ? { type: 'image/svg+xml', body } : { status: 404, type: 'text/plain', body: 'no such picture' }
}
