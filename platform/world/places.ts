import { ACTIVITY_TYPE } from '../../src/core/commerce.ts'
import { activitiesOf, activityById } from './activities.ts'
import { bestSellers } from './catalogue.ts'
import { couponsFor } from './coupons.ts'
import type { Buyer } from './customers.ts'
import { goodsById, goodsOf, isSold, type Goods } from './goods.ts'
import { goodsBehind } from './home.ts'

/** `kind` is one of `placeKinds`; any other is a floor or topic with goods of its own. */
export interface Place {
  kind: number
  id: string
  specialType?: number
}

/** Where a list comes from, as screens name it (`LocalizeType`). */
const placeKinds = {
  Activity: 1,
  ChildActivity: 2,
  CouponBag: 3,
  CouponIssue: 4,
  Maker: 5,
  Brand: 6,
  Category: 7,
  Special: 9,
  NeverBought: 20,
}

/** The goods of a place in the app that is no filter: an activity, a brand, a floor … */
export function goodsIn(buyer: Buyer, { kind, id, specialType }: Place): Goods[] {
  const all = goodsOf(buyer.divisionId)
  const { Activity, ChildActivity, CouponBag, CouponIssue, Maker, Brand, Category, Special, NeverBought } = placeKinds
  switch (kind) {
    case Activity:
    case ChildActivity:
      return (activityById(id)?.offers ?? [])
        .map(({ goodsId }) => goodsById(goodsId))
        .filter((goods): goods is Goods => isSold(goods, buyer.divisionId))
        .sort((one, other) => Number(one.id) - Number(other.id))
    case CouponBag:
    case CouponIssue:
      return all.filter((goods) =>
        couponsFor(goods).some(({ issueId, packageId }) => issueId === id || packageId === id),
      )
    case Maker:
    case Brand:
      return all.filter(({ brandId }) => brandId === id)
    case Category:
      return all.filter(({ classId }) => classId.startsWith(id))
    case NeverBought:
      return all.filter((goods) => !buyer.customer.bought.has(goods.id))
    case Special:
      return specialGoods(buyer, specialType, id)
    default:
      return goodsBehind(id, buyer.divisionId) ?? bestSellers(buyer)
  }
}

/** The special topics that are a mark on goods; 10 to 12 are what health insurance pays for in its several ways. */
const marked: Record<number, (goods: Goods, buyer: Buyer) => boolean> = {
  1: ({ isNew }) => isNew,
  9: (goods, buyer) =>
    activitiesOf(goods, buyer).some(({ header }) => header.activityType === ACTIVITY_TYPE.TrialProduct),
  10: ({ isPlanned }) => isPlanned,
  11: ({ isBaseDrug }) => isBaseDrug,
  12: ({ isGathered }) => isGathered,
}

function specialGoods(buyer: Buyer, specialType = 0, id = '') {
  const all = goodsOf(buyer.divisionId)
  const isMarked = marked[specialType]
  if (isMarked) return all.filter((goods) => isMarked(goods, buyer))
  if (specialType === 2 || specialType === 3) return all.filter(({ brandId }) => brandId === id)
  return goodsBehind(id, buyer.divisionId) ?? bestSellers(buyer)
}
