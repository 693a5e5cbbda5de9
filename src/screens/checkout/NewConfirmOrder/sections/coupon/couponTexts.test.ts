/*
 * Pins the coupon wording that couponTexts.ts builds for the buyer. A base coupon is valid for the
 * whole mall with a fixed period, and each case overrides just the fields it is about. The cases
 * compare full strings, so a change of punctuation fails too.
 */
import { expect, it } from 'vitest'
import type { OrderCoupon } from '../../types'
import { ruleTexts, scopeText, validityTexts } from './couponTexts'

const coupon = (own: object) =>
  ({
    id: '1',
    isMultiCommodity: true,
    useScope: 0,
    type: 1,
    lowestAmount: 0,
    goods: [],
    validityMode: 1,
    validityStartTime: '2026-01-01 00:00:00',
    validityEndTime: '2026-02-01 23:59:59',
    ...own,
  }) as unknown as OrderCoupon
/**
 * Goods are named by `name` and activities by `activityName`, so one helper fills both kinds of
 * list.
 */
const named = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ name: `药${index + 1}`, activityName: `场${index + 1}` }))

it('tells what it is for, until when and from which amount on', () => {
  const ofOne = coupon({ isMultiCommodity: false, goods: [{ goodsName: '体温计' }], lowestAmount: 80 })
  expect([scopeText(ofOne, true), scopeText(ofOne, false), scopeText(coupon({}), true)]).toEqual([
    '仅限购买【体温计】可用',
    '【体温计】可用',
    '全场通用',
  ])
  expect(ruleTexts(ofOne)).toEqual([
    '使用说明：满80元可用',
    '有效期: 2026.01.01 00:00:00 - 2026.02.01 23:59:59',
    '适用商品：体温计',
  ])
  expect(validityTexts(ofOne)).toEqual(['有效期至: 2026.02.01 23:59:59'])
})

it('days after receipt take the place of a period in the rules', () => {
  // `validityMode` is still 1 here, so it is `failureDays` alone that removes the period line from
  // the rules.
  const forDays = coupon({ failureDays: 7 })
  expect([validityTexts(forDays)[1], ruleTexts(forDays)]).toEqual([
    '领取后7天有效',
    ['使用说明：', '适用商品：全场通用'],
  ])
})

it.each([
  [{ type: 2, goods: named(10) }, /^适用商品：药1、.*、药10等$/],
  [{ useScope: 3, notSpecialActivityList: named(11) }, /^不适用活动：场1、.*、场10等$/],
  [{ useScope: 2, specialActivityList: named(2) }, /^适用活动：场1、场2$/],
  [{ useScope: 1 }, /^适用商品：原价商品可用$/],
])('names ten at most: %j', (own, text) => {
  expect(ruleTexts(coupon(own)).at(-1)).toMatch(text)
})
