/*
 * Checks which label and action `buyState` gives a goods, and which view `firstOrderView` picks
 * for a store's documents. The first table follows the order in which `buyState` tests its
 * conditions, and several rows set a later obstacle too, to show that the earlier one wins.
 */
import type { Commodity } from '@/core/commerce'
import { expect, it } from 'vitest'
import { buyState } from './buyState'
import { firstOrderView } from './firstOrder'

/**
 * The status decides the outcome: null and 4 let the buyer file, 1 and 5 offer no action, and 2 no
 * longer stands in the way of buying.
 */
const filed = (purchaseAuditStatus: number | null) => ({ isPurchaseRequired: true, purchaseAuditStatus })
const collective = { activityType: 8 }

it.each<[Partial<Commodity>, Parameters<typeof buyState>[1], string, string | undefined]>([
  [{ isPutaway: false, isOutBusinessScope: true, isSoldOut: true }, undefined, '已下架', undefined],
  [{ isOutBusinessScope: true, isSoldOut: true }, undefined, '超出经营范围', 'verify'],
  [{ isSoldOut: true, ...filed(1) }, collective, '补货中', undefined],
  [{ isSoldOut: true }, {}, '到货通知', 'subscribe'],
  [{ isSoldOut: true, arrivalNotice: true }, {}, '已订阅', 'subscribe'],
  [filed(null), collective, '提交备案申请', 'file'],
  [filed(1), undefined, '备案申请审核中', undefined],
  [filed(2), undefined, '立即下单参与', 'buy'],
  [filed(4), undefined, '备案已失效，请重新申请', 'file'],
  [filed(5), undefined, '请联系事业部销售助理处理', undefined],
  [{ maxNumber: null }, { maxNumber: null }, '立即下单参与', 'buy'],
  [{ maxNumber: 0 }, undefined, '立即下单参与', undefined],
  [{}, { maxNumber: 0 }, '立即下单参与', undefined],
])('%j in the activity %j: %s', (goods, activity, text, action) => {
  // `look` isn't compared, so a change of appearance alone passes here.
  const state = buyState(goods, activity)
  expect([state.text, state.action]).toEqual([text, action])
})

it.each([
  [1, true, true, 20],
  [3, true, false, 20],
  [2, true, true, 21],
  [0, true, false, undefined],
  [1, false, false, 21],
])('documents in state %j, submitted %j, approved %j', (auditStatus, isSubmitAudit, isFirstAuthStatus, view) =>
  expect(firstOrderView({ auditStatus, isSubmitAudit, isFirstAuthStatus })).toBe(view),
)
