import type { Commodity } from '@/core/commerce'
import { expect, it } from 'vitest'
import { goodsGroups, layoutOf, mainGoods, needsGoods, newFloors, openFloor, type FloorRecord } from './floors'

const floor = (id: string, showType: number, showStyle = 1, more: Partial<FloorRecord> = {}) =>
  openFloor({ id, showType, showStyle, storeyName: id, ...more })

it.each<[kinds: number[], groups: string]>([
  [[2, 2, 2, 2, 2], 'abc de'],
  [[1, 2, 1, 4, 3, 8], 'bde f'],
  [[2, 6, 9, 6], 'abc d'],
  [[2, 5, 2, 2, 2, 5], 'acd e'],
  [[1, 5], ''],
])('floors of types %j get their goods as %j', (types, expected) => {
  const floors = types.map((type, index) => floor('abcdef'[index], type))
  expect(
    goodsGroups(floors)
      .map((group) => group.map(({ id }) => id).join(''))
      .join(' '),
  ).toBe(expected)
})

it.each<[type: number, style: number, body: string | undefined, size: number | undefined]>([
  [1, 2, 'pictures', undefined],
  [2, 1, 'grid', 100],
  [2, 2, 'list', 100],
  [2, 3, 'panel', 3],
  [2, 4, 'tabs', 3],
  [3, 1, 'grid', 100],
  [3, 2, 'list', 100],
  [4, 1, 'grid', 3],
  [4, 3, 'tabs', 3],
  [5, 1, 'fixed', undefined],
  [6, 2, 'list', 3],
  [6, 4, 'grid', 3],
  [8, 7, 'list', 3],
  [9, 2, 'partner', undefined],
  [7, 1, undefined, undefined],
  [2, 5, undefined, undefined],
])('a floor %i, %i shows %s and asks for %s goods', (type, style, body, size) => {
  const layout = layoutOf({ showType: type, showStyle: style })
  expect([layout?.body, layout?.size]).toEqual([body, size])
  expect(needsGoods(floor('a', type, style))).toBe(!!size)
})

it('goods of a floor with classes stand under "全部分类", and are asked for once', () => {
  const classes = floor('a', 2, 4, {
    goodsFourStoreys: [{ storeyItemCommodityOperationalId: '1101', storeyItemCommodityOperationalName: '抗感染' }],
  })
  expect(classes.tabs.map(({ id, name }) => [id, name])).toEqual([
    ['', '全部分类'],
    ['1101', '抗感染'],
  ])
  mainGoods(classes).commodities = [{ id: '1' } as Commodity]
  expect(needsGoods(classes)).toBe(false)
  expect(classes.commodities).toEqual([])
})

it('a floor that comes again keeps its first place', () => {
  const page = (ids: string) => [...ids].map((id) => ({ id }))
  expect(newFloors(page('abc'), page('cdbed'))).toEqual(page('de'))
})

it('a seckill that is over has no time left', () => {
  expect(openFloor({ id: 'a', showType: 3, showStyle: 1, storeyName: '' }, '2020-01-01 00:00:00').remaining).toBe(0)
})
