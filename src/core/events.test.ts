/*
 * Runs the event hub together with the real store and local cache, and checks what listeners hear
 * as well as what is kept. One mock listens to `buycarChanged`, and the `_total` values it
 * collects show both how often the cart was announced and how many kinds of goods it held each
 * time. The hub keeps its state in the module, so each test depends on the reset before it.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import {
  $clearGoodsCategory,
  $destoryEvt,
  $manualRefreshOrder,
  $omitEvt,
  $subscribeEvt,
  proxyOrderInfos,
} from './events'
import { localCache } from './localCache'
import { $store } from './store'

const listener = vi.fn()
const totals = () => listener.mock.calls.map(([payload]) => payload._total)
const change = (type: string, commodityId: number | string | undefined, divisionId?: string) =>
  $omitEvt('buycarChanged', { from: 'test', type, commodityId, divisionId })

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  // Clearing announces an empty cart to the listener of the previous test, so the mock is reset
  // only afterwards.
  $clearGoodsCategory()
  $destoryEvt('buycarChanged')
  listener.mockReset()
  $subscribeEvt('buycarChanged', listener)
})

describe('the cart id set', () => {
  it('counts kinds of goods, not pieces', () => {
    change('add', 5, '9')
    expect(localCache.getLocal('orderinfo')).toEqual({ 9: { 5: 1 } })
    change('add', 5, '9')
    change('add', 6, '8')
    change('subtract', 5, '9')
    change('subtract', 6, '8')
    // Adding goods 5 twice leaves the total at 1, as the id is a key. The last removal is still
    // announced, with 0, because the emptied divisions stay in the set.
    expect(totals()).toEqual([1, 1, 2, 1, 0])
    expect([proxyOrderInfos(), $store.cartcount]).toEqual([{ 9: {}, 8: {} }, 0])
  })

  it('ignores what names no goods or division, and removals from nothing', () => {
    change('add', 5)
    change('add', undefined, '9')
    change('other', 5, '9')
    // `keepCartIds` accepts this removal, but the set has no divisions, and that stops the
    // announcement.
    change('subtract', 5, '9')
    expect(listener).not.toHaveBeenCalled()
  })

  it('is announced goods by goods once it has been read again', () => {
    $manualRefreshOrder({ 9: { 1: 10, 2: 20, 3: 30 } }, true)
    $manualRefreshOrder({ 8: { 4: 1, 5: 1 } })
    // Three goods give three calls with 3; the second set is merged in, so five calls with 5
    // follow.
    expect(totals()).toEqual([3, 3, 3, 5, 5, 5, 5, 5])
    // Keys that are whole numbers are listed in rising order, so division 8 comes before 9
    // although it was added later.
    expect(listener).toHaveBeenLastCalledWith({
      from: '手动刷新购物车',
      type: 'add',
      divisionId: '9',
      commodityId: '3',
      isRest: false,
      _total: 5,
    })
  })

  it('tells everybody when it is empty, a division without goods included', () => {
    $manualRefreshOrder({ 9: {} }, true)
    change('add', 1, '9')
    $clearGoodsCategory()
    expect(totals()).toEqual([0, 1, 0])
    expect($store.cartcount).toBe(0)
  })

  it('counts an unreadable record as empty', () => {
    localCache.setLocal('orderinfo', '{broken')
    $manualRefreshOrder()
    expect(totals()).toEqual([0])
  })
})

it('events need an origin; the counts of an order reach the store without one', () => {
  const counts = { 9: { 5: { count: 1, activityCount: 0, normalCount: 1 } } }
  const hear = vi.fn()
  const id = $subscribeEvt('asyncGoodsCountNumber', hear)
  // The counts are stored before the origin is checked, hence no call but a filled store.
  $omitEvt('asyncGoodsCountNumber', { payload: counts } as never)
  expect([hear.mock.calls.length, $store.productSysInfo]).toEqual([0, counts])
  $omitEvt('asyncGoodsCountNumber', { from: 'test' })
  expect([hear.mock.calls.length, $store.productSysInfo]).toEqual([1, {}])
  $destoryEvt(id)
  $omitEvt('asyncGoodsCountNumber', { from: 'test' })
  expect(hear).toHaveBeenCalledOnce()
  expect($subscribeEvt('x', undefined as never)).toBeUndefined()
})

it("the store forgets the divisions that new counts don't name", () => {
  const goods = { count: 1, activityCount: 0, normalCount: 1 }
  $store.setProductSysInfo({ 9: { 4: goods }, 8: { 1: goods } })
  $store.setProductSysInfo({ 9: { 5: goods } })
  // Division 9 is merged, so goods 4 stays beside 5; division 8 is dropped.
  expect($store.productSysInfo).toEqual({ 9: { 4: goods, 5: goods } })
})
