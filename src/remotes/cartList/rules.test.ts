/*
 * Pins down the cart's calculations and wording without a server: how goods are grouped, priced,
 * annotated and settled, how activities are described, and how `inTurn` queues its runs. Small
 * builders fill in the fields that a case needs and cast the rest away, so a function that starts
 * to read another field needs it added there. The `inTurn` test controls by hand when a run ends.
 */
import { describe, expect, it } from 'vitest'
import type { ActivityRecord, CartActivity, CartAmounts, CartLine, CartPackage } from '@/core/commerce'
import { groupByActivity, listed, noteOf, obstacle, settlementRequest, unitPrice } from './cartGoods'
import { inTurn } from './inTurn'
import { progressText, termsOf } from './progress'

/**
 * The default sub-activity of `a` is `a1`, so two lines built with the same id alone belong
 * together.
 */
const under = (activityId: string, subActivityId = `${activityId}1`, activityType = 1) => ({
  activityId,
  subActivityId,
  activity: { id: activityId, subActivityId, activityType } as ActivityRecord,
})
/**
 * Goes through `listed`, as loaded lines do in `useCart`, so the functions get goods in the shape
 * they work on.
 */
const line = (id: string, more: Partial<CartLine> = {}) =>
  listed({
    id,
    price: 10,
    priceLimit: 10,
    addedPrice: 10,
    unit: '盒',
    activityCount: 0,
    buyCount: 5,
    activityId: '',
    subActivityId: '',
    activity: null,
    priceLadder: null,
    ...more,
  } as CartLine)

describe('goods in the cart', () => {
  it('stand together when they count together, in the order in which they came', () => {
    const groups = groupByActivity([
      line('1', under('a')),
      line('2'),
      line('3', under('a', 'a2')),
      line('4', under('a')),
      line('5'),
    ])
    expect(groups.map(({ goods }) => goods.map(({ id }) => id).join())).toEqual(['1,4', '2,5', '3'])
  })

  const ladder = [
    { count: 9, price: 9 },
    { count: 99, price: 8 },
  ]
  // The activity's price of 7 holds only if `activityCount` covers some pieces. On the ladder, 9
  // pieces still cost 9 each, and 120, more than its last count, take the last price, 8.
  it.each([
    ['plainly', {}, 10],
    ['under an activity', { ...under('a'), activityCount: 3, priceLimit: 7 }, 7],
    ['when its activity covers none of it', { ...under('a'), priceLimit: 7 }, 10],
    ['on a ladder’s first step', { priceLadder: ladder, buyCount: 9 }, 9],
    ['beyond a ladder', { priceLadder: ladder, buyCount: 120 }, 8],
  ])('cost what a piece costs %s', (_, more, price) => {
    const goods = line('1', more)
    expect(unitPrice(goods, goods.buyCount)).toBe(price)
  })

  // Price notes compare `priceLimit` with `addedPrice`-time values of 10: 10.5 is 0.5 more, 9.9 is
  // 0.1 less. The note on an adjustment shows while the count still equals `adjustedTo`, so 5 gets
  // it and 4 doesn't.
  it.each<[Partial<CartLine> & { adjustedTo?: number }, string]>([
    [{}, ''],
    [{ priceLimit: 10.5 }, '比加入时涨了0.5元'],
    [{ priceLimit: 9.9 }, '比加入时降了0.1元'],
    [{ ...under('a'), activityCount: 10 }, '10盒享活动，5盒按原价'],
    [{ adjustedTo: 5 }, '库存或活动有变化，已调整为5盒'],
    [{ adjustedTo: 4 }, ''],
  ])('say what has changed: %o', (more, note) => {
    // With 10 pieces under the activity the total is 15, which leaves 5 at the plain price.
    const goods = { ...line('1', more), ...more, buyCount: more.activityCount ? 15 : 5 }
    expect(noteOf(goods, goods.buyCount)).toBe(note)
  })

  // The two counts of a line travel separately. An activity's `times` and `off` and the package's
  // price are left out, and the total is the 99.5 of the sums, not one added up from the lines.
  it('are settled with both their parts, and with the sums that the buyer saw', () => {
    const activities = [
      {
        id: 'a',
        activityType: 7,
        discountType: 41,
        freebies: [{ id: '9', count: 2 }],
        times: 1,
        off: 0,
      } as CartActivity,
    ]
    expect(
      settlementRequest([line('1', { activityCount: 10 })], [{ setMealId: '6', count: 2, price: 5 } as CartPackage], {
        activities,
        totalAmount: 99.5,
      } as CartAmounts),
    ).toEqual({
      commodities: [{ commodityId: '1', activityCount: 10, buyCount: 5 }],
      setMeals: [{ setMealId: '6', count: 2 }],
      activities: [{ id: 'a', activityType: 7, discountType: 41, freebies: [{ id: '9', count: 2 }] }],
      orderAmountSum: 99.5,
    })
  })

  const logistics = { startingPrice: 100, freePostagePrice: 500, trialProductFree: false }
  // The starting price itself is enough: 100 passes, 99.99 doesn't. Trial products alone pass with
  // 5, and a missing configuration means that the area isn't served.
  it.each([
    ['nothing', { totalAmount: 100 }, logistics, ''],
    ['an amount of nothing', { totalAmount: 0 }, logistics, 'totalAmountError'],
    ['an area that nobody serves', { totalAmount: 100 }, null, 'noLogisticsConfig'],
    ['too small an order', { totalAmount: 99.99 }, logistics, 'lessThanStartingPrice'],
    ['nothing for trial products alone', { totalAmount: 5, isOnlyTrailProduct: true }, logistics, ''],
    ['a gift of medicine', { totalAmount: 100, hasGift: true }, logistics, 'giftOrExchange'],
    ['an open exchange', { totalAmount: 100, notSelectExchange: true }, logistics, 'giftOrExchange'],
  ])('are held up by %s', (_, sums, area, failureType) =>
    expect(obstacle(sums as CartAmounts, area).failureType).toBe(failureType),
  )
})

describe('progress in an activity', () => {
  // `limitAmount` matters only to the case with two measures, 101 below.
  const step = (limitValue: number, preferentialValue = 0, limitAmount?: number) => ({
    id: '',
    sort: 1,
    limitValue,
    limitAmount,
    preferentialType: 1,
    preferentialValue,
  })
  const progress = (more: Partial<CartActivity>) =>
    ({
      activityType: 2,
      discountType: 11,
      amount: 0,
      count: 0,
      step: null,
      next: null,
      times: 0,
      off: 0,
      ...more,
    }) as CartActivity
  // Every case runs with 2 kinds of goods, so a step at 3 kinds lacks 1. With two measures, 12
  // pieces meet the limit of 10, and only 300 − 280 = 20 yuan is named. 62.4 against 100 also
  // checks that the gap has no rounding noise.
  it.each<[Partial<CartActivity>, string]>([
    [{ amount: 62.4, next: step(100, 8) }, '再买37.6元可减8元'],
    [{ amount: 320, step: step(300, 30), times: 1, off: 30, next: step(600, 75) }, '已减30元，再买280元可减75元'],
    [{ amount: 700, step: step(600, 75), times: 1, off: 75 }, '已减75元'],
    [{ discountType: 14, count: 23, step: step(10, 5), times: 2, off: 10 }, '已减10元，再买7盒可再减5元'],
    [{ discountType: 101, count: 12, amount: 280, next: step(10, 20, 300) }, '再买20元可减20元'],
    [{ discountType: 15, next: step(3, 6) }, '再买1种可减6元'],
    [{ activityType: 3, discountType: 23, count: 4, next: step(10) }, '再买6盒可得赠品'],
    [
      { activityType: 7, discountType: 41, amount: 118, step: step(100), times: 1, next: step(300) },
      '已可换购，再买182元可换购更多',
    ],
    [{ activityType: 1, discountType: 1 }, ''],
  ])('%o', (more, text) => expect(progressText(progress(more), 2)).toBe(text))

  // In the flat form each rule entry is a step; in the nested one the steps lie in the entry's
  // `ladder`.
  it('lists the terms step by step, whichever way they are nested', () => {
    const header = (discountType: number) => ({ activityInfo: { discountType } as ActivityRecord['activityInfo'] })
    expect(termsOf({ activityType: 2, rule: [step(100, 8), step(300, 30)], ...header(11) })).toEqual([
      '金额满100元减免8元',
      '金额满300元减免30元',
    ])
    const gift = (limitValue: number) => ({
      ...step(limitValue),
      details: [{ commodityName: '口罩', specifications: '', freebieCount: 1, unit: '盒' }],
    })
    // `b` picks the second entry, so its limits 10 and 30 appear and the 5 of `a` must not.
    expect(
      termsOf({
        activityType: 3,
        subActivityId: 'b',
        rule: [
          { id: 'a', sort: 1, ladder: [gift(5)] },
          { id: 'b', sort: 2, ladder: [gift(10), gift(30)] },
        ],
        ...header(23),
      }),
    ).toEqual(['数量满10盒赠送(口罩)*1盒', '数量满30盒赠送(口罩)*1盒'])
    expect(termsOf({ activityType: 1, rule: [], ...header(1) })).toEqual([])
  })
})

it('runs a step once more for all that was asked meanwhile, and after a failure too', async () => {
  const latest: boolean[] = []
  // Replaced whenever a run starts, so calling it ends the run that is under way.
  let go = () => {}
  const ask = inTurn(async (isLatest) => {
    await new Promise<void>((done) => {
      go = done
    })
    latest.push(isLatest())
  })
  // The first run starts within this call, up to its `await`, so `go` is already set when it is
  // called below.
  const done = ask()
  void ask()
  void ask()
  go()
  // Gives the second run time to start and set its own `go`. Without this wait the next call would
  // end the first promise again, and `done` would never settle.
  await new Promise((next) => setTimeout(next))
  go()
  await done
  // Three requests make two runs: the first was overtaken while it waited, the second was not.
  expect(latest).toEqual([false, true])

  let tries = 0
  const failing = inTurn(async () => {
    if (!tries++) throw new Error('once')
  })
  await expect(failing()).rejects.toThrow('once')
  // Runs only if the failure has released the lock; otherwise the call would return at once and
  // `tries` would stay 1.
  await failing()
  expect(tries).toBe(2)
})
