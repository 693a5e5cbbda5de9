/*
 * Holds the table of coupon issues and, for each store, the coupons it has got from them. A
 * store's list is seeded when first asked for, and receive and give add to that same array. A held
 * coupon points to its issue object in the table, and what a store has received is counted by that
 * identity, so issues must not be copied. For display, couponRecord joins an issue with a held
 * coupon, if there is one.
 */
import type { Coupon } from '../../src/core/commerce.ts'
import { formatDate, parseDate } from '../../src/core/dates.ts'
import { Refusal } from '../services.ts'
import { activityById } from './activities.ts'
import type { Buyer } from './customers.ts'
import { goodsById, type Goods } from './goods.ts'
import { remember } from './memory.ts'

type Scope = 'all' | 'goods' | 'oneGoods' | 'normalPrice' | 'activities' | 'notActivities'

export interface CouponIssue {
  issueId: string
  packageId: string
  name: string
  /**
   * Each issue sets either yuan, an amount off, or tenths, the share still to be paid: 9.5 means
   * 95 percent. A record reads yuan first and counts on tenths when it is absent.
   */
  yuan?: number
  tenths?: number
  from: number
  scope: Scope
  /** Goods or activities, by scope. */
  ids: string[]
  days: number
  /** How many one store may receive; 0: only activities give it. */
  perStore: number
}

/**
 * Short goods numbers become ids: 21 is '500021'.
 */
const number = (goods: number) => String(500_000 + goods)

export const couponIssues: CouponIssue[] = [
  {
    issueId: '4101',
    packageId: '4001',
    name: '满300减15券',
    yuan: 15,
    from: 300,
    scope: 'all',
    ids: [],
    days: 30,
    perStore: 2,
  },
  {
    issueId: '4102',
    packageId: '4001',
    name: '满200减10券',
    yuan: 10,
    from: 200,
    scope: 'all',
    ids: [],
    days: 30,
    perStore: 3,
  },
  {
    issueId: '4103',
    packageId: '4002',
    name: '原价商品满100享9.5折',
    tenths: 9.5,
    from: 100,
    scope: 'normalPrice',
    ids: [],
    days: 15,
    perStore: 1,
  },
  {
    issueId: '4104',
    packageId: '4002',
    name: '慢病用药满150减12券',
    yuan: 12,
    from: 150,
    scope: 'goods',
    ids: [21, 26, 64, 65, 66, 70].map(number),
    days: 20,
    perStore: 1,
  },
  {
    issueId: '4105',
    packageId: '4002',
    name: '常用药特价专享券',
    yuan: 5,
    from: 80,
    scope: 'activities',
    ids: ['3001'],
    days: 10,
    perStore: 1,
  },
  {
    issueId: '4106',
    packageId: '4003',
    name: '全场满1000减60券',
    yuan: 60,
    from: 1000,
    scope: 'notActivities',
    ids: ['3041', '3051'],
    days: 30,
    perStore: 1,
  },
  {
    issueId: '4107',
    packageId: '4003',
    name: '电子血压计立减20元',
    yuan: 20,
    from: 0,
    scope: 'oneGoods',
    ids: [number(176)],
    days: 7,
    perStore: 1,
  },
]

export interface HeldCoupon {
  id: string
  issue: CouponIssue
  until: string
  usedBy?: string
}

const held = remember(() => new Map<string, HeldCoupon[]>())
/**
 * One counter for all stores, so coupon ids don't repeat between them; the first is 410001. It is
 * an object so that its value can be raised in place.
 */
const count = remember(() => ({ value: 0 }))

/**
 * Runs to the end of the last day: with 7 days, a coupon given on the 1st lasts through the 8th.
 */
const hold = (issue: CouponIssue): HeldCoupon => ({
  id: String(410_000 + ++count().value),
  issue,
  until: formatDate(parseDate(undefined).add(issue.days, 'day').endOf('day')),
})

/** The coupons of a store; every store starts with some. */
export function couponsOf({ store }: Buyer): HeldCoupon[] {
  // The starting coupons count as received. Of 4101, with two per store, one more can be had;
  // 4103, with one, is refused at once; 4105 and 4107 are still to be fetched.
  const known =
    held().get(store.id) ??
    couponIssues.filter(({ issueId }) => ['4101', '4102', '4103', '4104', '4106'].includes(issueId)).map(hold)
  // The list is stored even when just seeded: give pushes onto the returned array, and the push
  // would be lost otherwise.
  held().set(store.id, known)
  return known
}

export const isUsable = ({ usedBy, until }: HeldCoupon) => !usedBy && parseDate(until).valueOf() > Date.now()

export function receive(buyer: Buyer, issueId: string): HeldCoupon {
  const issue = couponIssues.find((one) => one.issueId === issueId)
  // An unknown issue and one with a perStore of 0 get the same refusal, so the latter can be had
  // through give alone.
  if (!issue?.perStore) throw new Refusal('优惠券不存在')
  const own = couponsOf(buyer)
  if (receivedOf(issue, own) >= issue.perStore) throw new Refusal('您已领取过该优惠券')
  return give(buyer, issueId)!
}

/** What an order returns comes without asking. */
export function give(buyer: Buyer, issueId: string): HeldCoupon | undefined {
  // Doesn't look at perStore, but what it adds counts towards that limit when the store later asks
  // for more. An unknown id gives undefined rather than a refusal.
  const issue = couponIssues.find((one) => one.issueId === issueId)
  if (!issue) return undefined
  const coupon = hold(issue)
  couponsOf(buyer).push(coupon)
  return coupon
}

/**
 * Used and expired coupons count too, so using one up doesn't allow another.
 */
const receivedOf = (issue: CouponIssue, own: HeldCoupon[]) => own.filter((coupon) => coupon.issue === issue).length

/** The coupons that a goods can be bought with, as its page offers them. */
export const couponsFor = (goods: Goods) =>
  couponIssues.filter(
    ({ scope, ids, perStore }) =>
      perStore && (scope === 'goods' || scope === 'oneGoods' ? ids.includes(goods.id) : scope === 'all'),
  )

const useScopes: Record<Scope, Pick<Coupon, 'isMultiCommodity' | 'useScope' | 'type'>> = {
  all: { isMultiCommodity: true, useScope: 0, type: 1 },
  goods: { isMultiCommodity: true, useScope: 0, type: 2 },
  oneGoods: { isMultiCommodity: false, useScope: 0, type: 2 },
  normalPrice: { isMultiCommodity: true, useScope: 1, type: 1 },
  activities: { isMultiCommodity: true, useScope: 2, type: 1 },
  notActivities: { isMultiCommodity: true, useScope: 3, type: 1 },
}

/** An issue as lists show it, with the coupon that the store holds or without. */
export function couponRecord(issue: CouponIssue, own: HeldCoupon[], coupon?: HeldCoupon): Coupon {
  // Decides receiveStatus when no coupon is passed: with three per store, none received gives 1,
  // one or two give 2, three give 3. A record made for a held coupon has 3 regardless.
  const received = receivedOf(issue, own)
  // Used for the two activity scopes only; for goods scopes these ids are goods, which the record
  // names separately.
  const named = issue.ids.map((id) => ({ id, activityName: activityById(id)?.header.activityName ?? '' }))
  return {
    ...(coupon && { couponId: coupon.id }),
    issueId: issue.issueId,
    packageId: issue.packageId,
    couponName: issue.name,
    deductionType: issue.yuan ? 1 : 2,
    deductionValue: issue.yuan ?? issue.tenths!,
    lowestAmount: issue.from,
    ...useScopes[issue.scope],
    goods:
      issue.scope === 'goods' || issue.scope === 'oneGoods'
        ? issue.ids.map((id) => ({ id, name: goodsById(id)!.name }))
        : [],
    specialActivityList: issue.scope === 'activities' ? named : [],
    ...(issue.scope === 'notActivities' && { notSpecialActivityList: named }),
    ...(coupon
      ? {
          validityMode: 1,
          validityStartTime: formatDate(parseDate(coupon.until).subtract(issue.days, 'day')),
          validityEndTime: coupon.until,
        }
      : { validityMode: 2, failureDays: issue.days }),
    receiveExplain: '',
    receiveStatus: coupon ? 3 : received >= issue.perStore ? 3 : received ? 2 : 1,
    isUse: !!coupon?.usedBy,
    isDestroy: false,
    isOverdue: !!coupon && !coupon.usedBy && !isUsable(coupon),
  }
}
