/*
 * Feeds nextCount one present quantity and one change per case, with limits that limitsOf works
 * out from the same goods and activity, and compares the resulting quantity and the buyer's
 * notice.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { limitsOf, nextCount } from './lineLimits'
import { activity, goods } from './samples'

beforeEach(() => void vi.spyOn(console, 'debug').mockImplementation(() => {}))

/**
 * `by` is a signed change for add and minus, but the whole new quantity for update.
 */
type Case = [
  kind: 'add' | 'minus' | 'update',
  by: number,
  now: number,
  record?: ReturnType<typeof goods>,
  offer?: Partial<ReturnType<typeof activity>>,
]

it.each<[string, Case, [number, string]]>([
  ['one more', ['add', 1, 4], [5, '']],
  ['the last one', ['minus', -1, 1], [0, '']],
  ['typed nothing', ['update', 0, 7], [0, '']],
  ['all there are', ['add', 1, 99], [100, '已达到最大加购数']],
  ['the most of one order', ['add', 1, 19, goods({ maxNumber: 20 })], [20, '单笔订单限购(20盒)']],
  ['below the least', ['minus', -5, 5, goods({ purchaseNumber: 5 })], [0, '']],
  ['an increase stops where the activity does', ['add', 4, 8, goods(), activity()], [10, '']],
  ['… and so does a typed number', ['update', 30, 2, goods(), activity()], [10, '']],
  ['only then it goes on at the normal price', ['add', 1, 10, goods(), activity()], [11, '']],
  ['down from there', ['minus', -1, 11, goods(), activity()], [10, '']],
  [
    'stock of the activity’s own comes on top',
    ['add', 1, 109, goods(), activity({ isRealLock: true, activityStock: 10 })],
    [110, '已达到最大加购数'],
  ],
])('%s', (_what, [kind, by, now, record = goods(), offer = {}], expected) => {
  // For the typed 30, the line holds 2 and the activity takes 10, so the target is cut to 10;
  // stock is 100, so no notice comes with it.
  const { count, notice } = nextCount(kind, by, now, record, offer, limitsOf(record, offer))
  expect([count, notice]).toEqual(expected)
})
