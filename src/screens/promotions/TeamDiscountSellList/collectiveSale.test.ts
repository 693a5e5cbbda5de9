/*
 * Checks what a collective sale says about its progress, using small hand-made activities. The
 * `sale` helper builds them, and its discount type decides whether the steps lower a price or
 * bring rewards. Texts are compared in full, so a changed space or comma in a title fails here.
 */
import { expect, it } from 'vitest'
import { collectiveSale, lowestPriceOf, type CollectiveActivity } from './collectiveSale'

/**
 * The rule's id equals `subActivityId`, as the ladder is looked up by that match. The cast covers
 * the fields left out.
 */
const sale = (discountType: number, ladder: object[]) =>
  ({
    id: 'a',
    subActivityId: 's',
    rule: [{ id: 's', sort: 1, ladder }],
    activityInfo: { discountType },
  }) as unknown as CollectiveActivity
/**
 * Not in order of `limitValue`, so the rows come out as 10, 20, 50 only if the code sorts them.
 */
const prices = [
  [20, 9],
  [10, 9.5],
  [50, 8.8],
].map(([limitValue, preferentialValue], index) => ({ limitValue, preferentialValue, sort: index + 1 }))

it.each([
  [9, '售10盒可降至9.5元', '已售9盒', [false, false, false]],
  [20, '已售20盒, 降至9元', '已售20盒', [false, true, false]],
  [50, '已售50盒, 降至8.8元', '已完成', [false, false, true]],
])('says what %i sold pieces have come to', (sold, title, text, reached) => {
  const view = collectiveSale(sale(51, prices), sold, { unit: '盒' })!
  expect([view.title.content, view.sold, view.rows.map(({ isReached }) => isReached)]).toEqual([title, text, reached])
  expect(view.rows.map(({ limitValue }) => limitValue)).toEqual([10, 20, 50])
})

it('counts orders where the sale does, and names what buyers receive', () => {
  const steps = [
    {
      limitValue: 5,
      sort: 1,
      coupons: [{ couponName: '满200减10券', freebieCount: 2 }],
      rebateLadder: [{ price: 3, freebieCount: 2 }],
    },
    { limitValue: 8, sort: 2 },
  ]
  // Three orders are below the first step of 5, so the title looks ahead to it. Type 54 replaces 盒
  // with 笔, and the rebate is 3 × 2 = 6.
  const view = collectiveSale(sale(54, steps), 3, { unit: '盒' })!
  expect([view.title.content, view.sold]).toEqual(['售5笔将达到第1档优惠', '已售3笔'])
  expect(view.rows.map(({ rewards }) => rewards.map(({ content }) => content))).toEqual([
    [' 返[满200减10券]券 * 2张', ' 返 返利金6'],
    [],
  ])
})

it('finds the lowest price wherever it stands, and nothing where there are no steps', () => {
  expect([
    lowestPriceOf(sale(51, prices)),
    lowestPriceOf(sale(51, [])),
    collectiveSale(sale(51, []), 3, { unit: '盒' }),
  ]).toEqual([8.8, undefined, undefined])
})
