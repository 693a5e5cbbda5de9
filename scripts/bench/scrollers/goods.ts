/**
 * Makes the rows for the scroller bench, computed from their index alone, so that both scrollers
 * get the same list.
 */
export interface Goods {
  id: number
  name: string
  maker: string
  notes: string[]
  price: number
  stock: number
}

/**
 * Row 0 gives 3 and keeps only the second note; row 1 gives 10 and keeps the first and fourth.
 */
const notes = [
  '满300减20',
  '近效期2026-11，介意者请勿下单',
  '限购5盒',
  '新品',
  '本店常购，上次采购价高于现价，可放心下单补货',
]

/** Ten thousand rows of some ten differing heights. */
export const goods: Goods[] = Array.from({ length: 10_000 }, (_, id) => ({
  id,
  name: `第${id}号胶囊${'（薄膜衣缓释型，每盒二十四粒装）'.repeat(id % 3)}`,
  maker: '示范制药有限公司',
  notes: notes.filter((_, place) => (id * 7 + 3) % (place + 2) === 0),
  price: 6 + ((id * 37) % 90),
  stock: (id * 13) % 400,
}))

export const LEAST_HEIGHT = 130
