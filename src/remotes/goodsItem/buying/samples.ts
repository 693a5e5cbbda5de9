/*
 * Builds complete enough records for the tests of quantities and orders, with defaults that a case
 * overrides field by field. The casts let fields be left out, so code that reads a further one
 * finds it undefined.
 */
import type { ActivityRecord, Commodity } from '@/core/commerce'

/** For tests: a goods and an activity as lists hold them, with what a case changes. */
export const goods = (more: Partial<Commodity> = {}) =>
  ({
    id: 'g',
    name: '阿莫西林胶囊',
    unit: '盒',
    price: 20,
    stock: 100,
    maxNumber: null,
    purchaseNumber: 1,
    stepNumber: 1,
    buyCount: 0,
    isValid: true,
    isPutaway: true,
    activityInfo: { activityIds: [] },
    isNotPurchased: false,
    priceLadder: null,
    ...more,
  }) as unknown as Commodity

/**
 * activityInfo is taken out and merged by itself; spread with the others, a case that changes one
 * of its fields would lose the rest.
 */
export const activity = ({
  activityInfo,
  ...more
}: Partial<Omit<ActivityRecord, 'activityInfo'>> & { activityInfo?: Partial<ActivityRecord['activityInfo']> } = {}) =>
  ({
    id: 'a',
    activityId: 'a',
    subActivityId: 'a1',
    activityType: 1,
    activityPrice: 15,
    activityStock: 100,
    maxNumber: 10,
    purchaseNumber: 1,
    stepNumber: 1,
    sort: 0,
    passThreshold: true,
    hasMoreActivity: false,
    rule: [],
    ...more,
    activityInfo: { id: 'a', activityType: 1, activityMarketingType: 1, discountType: 1, ...activityInfo },
  }) as unknown as ActivityRecord
