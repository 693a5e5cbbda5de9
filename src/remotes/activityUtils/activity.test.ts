/*
 * Checks how the activities of a store are cached, renewed, looked up and marked on goods lists,
 * with the request layer replaced by one mock. The cache lives in the module and outlasts a test,
 * so each test begins with a reset, a signed-in store and good answers. Moving the faked clock
 * makes the cached data older and so selects between using, renewing and waiting.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { ActivityOffer, StoreActivities } from '@/core/commerce'
import { $auth } from '@/core/session'

/**
 * `vi.mock` is lifted above the imports, so the mock that its factory uses must be hoisted as
 * well.
 */
const answers = vi.hoisted(() => ({ read: vi.fn() }))
vi.mock('@/core/request', () => ({ read: answers.read, write: answers.read }))
const { activity } = await import('./activity')
const { interceptGoodsListApi } = await import('./intercept')

const header = (id: string, activityMarketingType = 1, activityType = 1) => ({
  id,
  activityType,
  activityShape: 1,
  activityMarketingType,
  activityName: id,
})
const offer = (id: string, commodityId: string, price: number) =>
  ({ id, activityId: id, subActivityId: `${id}1`, commodityId, activityPrice: price, activityType: 1 }) as ActivityOffer
/**
 * Goods 1 has three offers and goods 2 only one, so the lists can show both values of
 * `hasMoreActivity`. Only 'b' has a rule, whose id 'b2' differs from its sub-activity 'b1'.
 */
const store = (price = 9): StoreActivities => ({
  activities: [
    { activityInfo: header('a'), rule: [] },
    { activityInfo: header('new', 2), rule: [] },
    { activityInfo: header('b'), rule: [{ id: 'b2', sort: 1 }] },
  ] as unknown as StoreActivities['activities'],
  commodities: [offer('new', '1', 5), offer('a', '1', price), offer('b', '1', 8), offer('new', '2', 4)],
  stocks: { 1: 30 },
})

/**
 * Any path but the activities' own gets the price guarantee's answer: goods 2 alone is covered.
 */
const good = (data: unknown) => async (path: string) =>
  path.endsWith('commodity-activity') ? { success: true, data } : { success: true, data: ['2'] }
const failed = async () => ({ success: false, msg: '' })

beforeEach(() => {
  // Only `Date` is faked: the age of the data follows the test, while the timeout in `markGoods`
  // stays a real one.
  vi.useFakeTimers({ toFake: ['Date'] })
  $auth.setToken('one')
  // Without both token and division there is no owner, and the check would call `done` without
  // loading anything.
  $auth.setDivision({ id: '1001', divisionName: '' })
  activity.resetActivityInfo()
  answers.read.mockReset().mockImplementation(good(store()))
})
afterEach(() => vi.useRealTimers())

const update = async () => {
  const calls: string[] = []
  await activity.checkAndUpdateActivity(
    () => calls.push('done'),
    () => calls.push('failed'),
  )
  return calls
}
const price = async () =>
  (await activity.getActivityWithGoodsId('1')).activities.find(({ id }) => id === 'a')?.activityPrice

it('answers at once while the data are current, and calls exactly one of the two', async () => {
  expect(await update()).toEqual(['done'])
  const calls: string[] = []
  void activity.checkAndUpdateActivity(
    () => calls.push('done'),
    () => calls.push('failed'),
  )
  // Looked at without awaiting: with current data `done` has to run before the call returns.
  expect(calls).toEqual(['done'])
  // One load asks two services, so two reads in all show that the second check loaded nothing.
  expect(answers.read).toHaveBeenCalledTimes(2)
})

it('keeps the last good activities when a refresh fails, and fails only with nothing in hand', async () => {
  answers.read.mockImplementation(failed)
  expect(await update()).toEqual(['failed'])
  answers.read.mockImplementation(good(store()))
  await update()
  // Ten minutes is past the five for which data are used at once, so the check waits for the
  // refresh; it fails, and the old price of 9 stays.
  vi.advanceTimersByTime(10 * 60_000)
  answers.read.mockImplementation(failed)
  expect(await update()).toEqual(['done'])
  expect(await price()).toBe(9)
})

it('renews older data behind the screen that is opening', async () => {
  await update()
  // Two minutes lies between the limits of one and five: `done` comes at once and the refresh runs
  // on behind it, hence the waiting for price 7.
  vi.advanceTimersByTime(2 * 60_000)
  answers.read.mockImplementation(good(store(7)))
  expect(await update()).toEqual(['done'])
  await vi.waitFor(async () => expect(await price()).toBe(7))
})

it('forgets one store’s activities for the next, also those still on their way', async () => {
  let arrive = (_answer: unknown) => {}
  answers.read.mockImplementationOnce(
    () =>
      new Promise((resolve) => {
        arrive = resolve
      }),
  )
  const late = update()
  // The first load was asked for by token 'one'. When its answer arrives the owner is another, so
  // price 1 is dropped and 6 stays.
  $auth.setToken('two')
  answers.read.mockImplementation(good(store(6)))
  await update()
  arrive({ success: true, data: store(1) })
  await late
  expect(await price()).toBe(6)
})

it('hands out records that a screen may change', async () => {
  const { activities, allCommodityStock } = await activity.getActivityWithGoodsId('1')
  activities[0].activityInfo.activityName = 'changed'
  // Offers keep the order in which the service sent them, so 'new' comes first here; the name is
  // unchanged because each call hands out a clone.
  expect((await activity.getActivityWithGoodsId('1')).activities[0].activityInfo.activityName).toBe('new')
  expect([activities.length, allCommodityStock]).toEqual([3, 30])
  expect(await activity.getActivityWithGoodsId('none')).toEqual({ activities: [], allCommodityStock: undefined })
})

it('finds an activity by its id or by one of its rules', async () => {
  await update()
  // No activity has the id 'b2', so the search goes on through the rules and ends at 'b'.
  expect(activity.filterDataWithActivityId('', 'b2', 'id')).toBe('b')
  expect(activity.filterDataWithActivityId('', 'a', 'subActivityId')).toBe('a1')
  expect(activity.filterDataWithActivityId('', 'x', 'activityInfo')).toBeNull()
  expect(activity.getActivityWithId('b').b.rule).toHaveLength(1)
})

it('marks the goods of lists with the activity that prices them', async () => {
  const mark = async (goods: object, path = '/query/commodity/tabulation/lazy-loading/infos') => {
    const answer = await interceptGoodsListApi(
      Promise.resolve({ success: true as const, data: { datas: [goods] } }),
      path,
      'get',
    )
    const { _metaActivity, isPayHighApply } = (answer!.data.datas as any[])[0]
    // Keeps null apart from undefined: null means marked with no activity, undefined that the
    // goods was never touched.
    return [_metaActivity && _metaActivity.id, _metaActivity?.hasMoreActivity, isPayHighApply]
  }
  expect(await mark({ id: '1' })).toEqual(['a', true, false])
  expect(await mark({ id: '1', isNotPurchased: true })).toEqual(['new', true, false])
  // The sub-activity that the goods names wins over the first offer.
  expect(await mark({ id: '1', subActivityId: 'b1' })).toEqual(['b', true, false])
  expect(await mark({ id: '2', isNotPurchased: true })).toEqual(['new', false, true])
  expect(await mark({ id: '2', isNotPurchased: true, priceLadder: [{ count: 1, price: 1 }] })).toEqual([
    null,
    undefined,
    true,
  ])
  expect(await mark({ id: '1' }, '/query/other')).toEqual([undefined, undefined, undefined])
})

it('lets a list through without activities when they can’t be had', async () => {
  answers.read.mockImplementation(failed)
  const answer = { success: true as const, data: [{ id: '1', commoditys: [{ id: '1' }] }] }
  // `toBe` asks for the very same object: goods are marked in place, and the failed load leaves
  // them null and false.
  expect(
    await interceptGoodsListApi(Promise.resolve(answer), 'query/commodity/tabulation/commodities-bystoreyids', 'post'),
  ).toBe(answer)
  expect(answer.data[0].commoditys[0]).toMatchObject({ _metaActivity: null, isPayHighApply: false })
})
