/*
 * Checks when an order counts towards a group purchase and how a reward level is worded. The
 * orders come from the shared fixture, varied by one activity or one ladder price.
 */
import { expect, it } from 'vitest'
import { line, order } from '../order.fixture'
import { countsForGroup, levelText, type GroupBuy } from './groupBuy'

/**
 * Only `isOverlay` is read by the check, so the cast spares the other fields.
 */
const group = { isOverlay: false } as GroupBuy
const withActivity = order({ activities: [{ id: '1', activityType: 2, discountType: 11, freebies: [] }] })
const withLadder = order({ commodities: [line({ priceLadderId: 3 })] })

// Paying by balance or a group that stacks with everything overrides an activity or ladder price.
it.each([
  ['a plain order', group, order(), false, true],
  ['one with an activity', group, withActivity, false, false],
  ['one with a ladder price', group, withLadder, false, false],
  ['one that the balance pays', group, withActivity, true, true],
  ['a group that goes with everything', { ...group, isOverlay: true }, withLadder, false, true],
])('%s', (_, what, info, isUseBalances, counts) => {
  expect(countsForGroup(what, info, isUseBalances)).toBe(counts)
})

it('only coupons are named as gifts', () => {
  const gift = (freeGiftType: number) => ({
    freeGiftId: '1',
    freeGiftType,
    freeGiftCount: 2,
    freeGiftName: '满200减10',
  })
  // A level with no coupon keeps its opening words and names no gift.
  const level = (...gifts: ReturnType<typeof gift>[]) =>
    levelText({ id: '1', ladderLevel: 1, personCount: 3, activityFreeGiftDetailList: gifts })
  expect([level(gift(2)), level(gift(1), gift(2))]).toEqual([
    '满3人，每人可获得 ',
    '满3人，每人可获得 2 张满200减10优惠券，',
  ])
})
