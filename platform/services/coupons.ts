/*
 * Lists and counts the coupons that a store holds, and hands out new ones. statusOf sorts held
 * coupons for both the list and the counts, so the two agree. couponRecord judges an issue against
 * the coupons already held, which is why the taking routes read couponsOf again after receive:
 * only then does the answer take in the new coupon.
 */
import { parseDate } from '../../src/core/dates.ts'
import { couponIssues, couponRecord, couponsOf, isUsable, receive, type HeldCoupon } from '../world/coupons.ts'
import { ownBuyer } from '../world/customers.ts'
import { page } from '../paging.ts'
import { Refusal, serve, text, type Call } from '../services.ts'

/** 1 still to be used, 2 used, 3 out of date. */
const statusOf = (coupon: HeldCoupon) => (coupon.usedBy ? 2 : isUsable(coupon) ? 1 : 3)

function ownOf({ query, session }: Call) {
  const own = couponsOf(ownBuyer(session))
  // A status that is missing, zero or not a number means 1. The filter makes a new array, so
  // sorting by end date, soonest first, leaves own in its order.
  const wanted = own
    .filter((coupon) => statusOf(coupon) === (Number(text(query.status)) || 1))
    .sort((one, other) => parseDate(one.until).diff(parseDate(other.until)))
  return page(
    wanted.map((coupon) => couponRecord(coupon.issue, own, coupon)),
    query,
  )
}

/** Takes one coupon; the answer says whether the same may be taken again. */
function take({ body, session }: Call) {
  const buyer = ownBuyer(session)
  const { issue } = receive(buyer, String(body.issueId ?? ''))
  return couponRecord(issue, couponsOf(buyer)).receiveStatus !== 3
}

serve({
  'GET /query/coupon/coupons/mycoupons': ownOf,
  'GET /query/coupon/coupons/mycoupons-statistics': ({ session }) => {
    const total = (status: number) =>
      couponsOf(ownBuyer(session)).filter((coupon) => statusOf(coupon) === status).length
    return { unUsedTotal: total(1), usedTotal: total(2), expiredTotal: total(3) }
  },
  'GET /query/coupon/coupons/grant-coupon-center': ({ query, session }) => {
    const own = couponsOf(ownBuyer(session))
    return page(
      couponIssues.filter(({ perStore }) => perStore).map((issue) => couponRecord(issue, own)),
      query,
    )
  },
  'POST /usecase/coupon/coupons/receive/by/issue': take,
  'POST /usecase/coupon/coupons/receive/by/package': (call) => {
    const buyer = ownBuyer(call.session)
    const open = couponIssues
      .filter(({ packageId, perStore }) => packageId === String(call.body.packageId) && perStore)
      .filter((issue) => couponRecord(issue, couponsOf(buyer)).receiveStatus !== 3)
    // Issues of the package that can't be taken any more were left out above, so a package taken
    // in part can still be completed. It is refused only when nothing is left.
    if (!open.length) throw new Refusal('您已领取过该券包')
    open.forEach(({ issueId }) => receive(buyer, issueId))
    // Judges the same issues afresh: true if at least one may be taken once more, false if all
    // have now reached status 3.
    return open.some((issue) => couponRecord(issue, couponsOf(buyer)).receiveStatus !== 3)
  },
})
