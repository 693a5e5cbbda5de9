/*
 * Checks settlements from a filled cart to the finished result: first what activities, packages
 * and rewards do to the prices, then what coupons, rebates, balance and watchwords take off. Tests
 * fill a cart for one buyer and settle it; those about choices pass the opened result to change
 * and compare what comes back. The expected sums depend on the prices, stock and offers of the
 * test world, so a change to that data can break them without any change to the calculation.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import type { SettlementResult } from '../../src/core/orders.ts'
import { clear, setPackageCount } from './cart.ts'
import { as, change, expectSound, fill, request, settle, type Contents } from './checkout.fixture.ts'
import { couponsOf } from './coupons.ts'
import type { Buyer } from './customers.ts'
import { resetWorld } from './memory.ts'

let buyer: Buyer
// The world is reset before the buyer is fetched, so the buyer belongs to the new world and no
// cart carries over from the test before.
beforeEach(() => {
  resetWorld()
  buyer = as('20011')
})

describe('prices', () => {
  // Contents are goods, pieces and, if there is one, the activity; goods 1 has the id 500001. The
  // sums can be checked by hand: 18.48 is 15 percent of 123.20, and 15 yuan on 10 pieces is 1.50
  // each.
  it.each<[string, Contents, Partial<SettlementResult>]>([
    [
      'special price and the rest at the normal one',
      [[1, 15, '3001']],
      { commodityAmountSum: 69, specialActivityPreferential: 7 },
    ],
    [
      'a discount in tenths, rounded to cents',
      [[22, 7, '3002']],
      { commodityAmountSum: 123.2, specialActivityPreferential: 18.48 },
    ],
    ['yuan off each piece', [[64, 10, '3003']], { specialActivityPreferential: 15 }],
    ['the step that is reached', [[2, 25, '3011']], { commodityAmountSum: 320, fullReductionActivityPreferential: 30 }],
    [
      'a reduction over several goods',
      [
        [2, 20, '3011'],
        [10, 22, '3011'],
      ],
      { fullReductionActivityPreferential: 75 },
    ],
    ['each so many pieces', [[78, 35, '3012']], { fullReductionActivityPreferential: 15 }],
    [
      'a discount from an amount on',
      [[205, 5, '3013']],
      { commodityAmountSum: 222.5, fullReductionActivityPreferential: 11.12 },
    ],
    ['two conditions, both to be met', [[191, 9, '3014']], { fullReductionActivityPreferential: 0 }],
    ['two conditions, both met', [[191, 13, '3014']], { fullReductionActivityPreferential: 20 }],
    ['a goods never bought', [[113, 10, '3005']], { notPurchasedPreferential: 26, specialActivityPreferential: 0 }],
    ['a price ladder', [[16, 30]], { commodityAmountSum: 234, tieredPricingPreferentialTotalAmount: 7.2 }],
    ['a seckill', [[36, 20, '3041']], { seckillActivityPreferential: 32 }],
    [
      'a collective sale: paid in full first',
      [[184, 2, '3071']],
      { commodityAmountSum: 272, isJuhuasuan: true, juhuasuanActivityTypeList: [51] },
    ],
    [
      'coupons for later',
      [[146, 11, '3031']],
      {
        activityReturnCoupons: [{ issueName: '满300减15券', issueNumber: 2 }],
        activityReturnOfMoneysAmount: 12,
        activityTotalRewardAmount: 5,
      },
    ],
  ])('%s', (_, contents, expected) => {
    fill(buyer, contents)
    const result = settle(buyer)
    // toMatchObject compares just the fields a case names, so differences in other fields pass
    // this line.
    expect(result).toMatchObject(expected)
    expectSound(result)
  })

  it('gifts of medicines cost a token price; exchange goods what the step says', () => {
    fill(buyer, [
      [97, 10, '3021'],
      [176, 1, '3061'],
    ])
    const exchange = { id: '3061', freebies: [{ id: '500182', count: 5 }] }
    const result = settle(buyer, request(buyer, { activities: [exchange] }))
    expect(result.freebieCommodities).toMatchObject([
      { id: '500058', count: 2, price: 2.9, priceLimit: 0.01, activityInfo: { type: 3, description: '满10盒赠' } },
    ])
    // Five pieces are asked for and two are granted.
    expect(result.exchangeCommodities).toMatchObject([{ id: '500182', count: 2, price: 11.4, priceLimit: 3.9 }])
    // The sums use the original prices: 2 × 11.40 = 22.80 for the exchange and 2 × 2.90 = 5.80 for
    // the gifts. The buyer pays 2 × 3.90 and 2 × 0.01, which leaves 15.00 and 5.78 as reductions.
    expect(result).toMatchObject({
      exchangeAmountSum: 22.8,
      exchangePreferential: 15,
      freebieAmountSum: 5.8,
      freebiePreferential: 5.78,
    })
    expectSound(result)
  })

  it('packages: the more, the cheaper', () => {
    setPackageCount(buyer, '6002', 6)
    const result = settle(buyer)
    // Pieces first, then packages: six packages with 5, 10, 5 and 2 pieces of their four goods.
    expect(result.setMeals.map(({ count, setMealCount }) => [count, setMealCount])).toEqual([
      [30, 6],
      [60, 6],
      [30, 6],
      [12, 6],
    ])
    expectSound(result)
  })

  it('an activity for the whole order, with its exchange goods', () => {
    fill(buyer, [[146, 30]])
    const opened = settle(buyer, request(buyer, { orderActivityId: '3102' }))
    expect(opened.wholeOrder).toMatchObject({
      isWholeOrder: true,
      activityId: '3102',
      activityGradientsId: '310211',
      times: 1,
    })
    // The other activities go back unchanged; just 3102 gets its list of goods on offer.
    const activities = opened.activities.map((one) =>
      one.id === '3102'
        ? {
            ...one,
            freebies: [
              { id: '500182', count: 9 },
              { id: '500207', count: 1 },
              { id: '500211', count: 1 },
            ],
          }
        : one,
    )
    // Picks decide what is taken from that list: 3 of the 9 pieces of 500182, one 500207 and no
    // 500211. The fees are price times count, 3 × 4.90 = 14.70.
    const picks = [
      { id: '500182', count: 3, freebiePrice: 4.9, fees: 14.7 },
      { id: '500207', count: 1, freebiePrice: 6.9, fees: 6.9 },
    ]
    const result = change(buyer, opened, { activities, picks })
    expect(result.exchangeCommodities.map(({ id, count, activityShape }) => [id, count, activityShape])).toEqual([
      ['500182', 3, 2],
      ['500207', 1, 2],
    ])
    expect(result.wholeOrder.fullExchangePreferential).toBeGreaterThan(0)
    expectSound(result)
    // Settled again without naming an activity, the same cart gets 3101, so the choice of 3102
    // held for that one order.
    expect(settle(buyer).wholeOrder).toMatchObject({
      activityId: '3101',
      fullReductionPreferential: 20,
    })
  })
})

describe('deductions', () => {
  // Runs after the outer beforeEach, so it fills the cart of the new buyer. Without a coupon these
  // goods come to 507 yuan, the base of the sums below.
  beforeEach(() =>
    fill(buyer, [
      [146, 10],
      [1, 10, '3001'],
    ]),
  )

  it('chooses the best coupon, takes others and none', () => {
    const opened = settle(buyer)
    expect(opened.couponPreferential).toBe(23.4)
    const other = opened.coupons.find(({ isSelected }) => !isSelected)!
    const changed = change(buyer, opened, { couponId: other.id })
    expect(changed.coupons.filter(({ isSelected }) => isSelected)).toEqual([{ id: other.id, isSelected: true }])
    expect(change(buyer, opened, { couponId: '' }).couponPreferential).toBe(0)
    ;[opened, changed].forEach(expectSound)
  })

  it('lets the balance pay everything, its bonus a tenth', () => {
    const opened = settle(buyer)
    // The coupon is dropped first, so the full 507 yuan are due. The bonus pays a tenth, 50.70,
    // and the money paid in covers the other 456.30; 5120 is what the account holds in all.
    const result = change(buyer, opened, { couponId: '', balancePay: { isBalancePay: true } })
    expect(result).toMatchObject({
      orderAmountSum: 0,
      balanceReturnPreferentialTotalAmount: 50.7,
      balancePay: { totalAmount: 5120, rechargeAmount: 456.3, returnAmount: 50.7 },
    })
    expectSound(result)
  })

  it('keeps to the rules of each rebate account, and to what may be combined', () => {
    const opened = settle(buyer)
    // The first account offers 50.70 here with a coupon chosen, and pays the same below without
    // one.
    expect(opened.returnOfMoney.returnOfMoneyList.map(({ amount }) => amount)).toEqual([50.7, 10, 0])
    const result = change(buyer, opened, { couponId: '', returnOfMoneyId: '5501' })
    expect(result.returnOfMoneyPreferential).toBe(50.7)
    expectSound(result)
    // The coupon chosen at opening still stands here, because this call doesn't drop it as the one
    // above does; a coupon and a rebate together are refused.
    expect(() => change(buyer, opened, { returnOfMoneyId: '5501' })).toThrow('不能同时使用')
  })

  it('counts for a coupon only its own goods, at what they come to after reductions', () => {
    const coupon = couponsOf(buyer).find(({ issue }) => issue.from === 1000)!
    // Filling again replaces the quantity of goods 2, so the second call has 90 pieces and not
    // 169. The two seckill goods raise the order's total without counting for the coupon.
    const isUsable = (pieces: number) => {
      fill(buyer, [
        [2, pieces, '3011'],
        [36, 20, '3041'],
        [100, 30, '3041'],
      ])
      return settle(buyer).coupons.some(({ id }) => id === coupon.id)
    }
    // Takes out the goods from beforeEach, which would otherwise count for the coupon too.
    clear(buyer, { commodityIds: ['500146', '500001'] })
    // 1011.20 yuan and 1152 yuan, of which the activity takes 75; the seckill doesn't count.
    expect([isUsable(79), isUsable(90)]).toEqual([false, true])
  })

  it('knows a watchword, one that is over, and none', () => {
    const opened = settle(buyer)
    // Each code is tried on the same opened result, so one attempt doesn't build on another.
    const with_ = (discountCode: string) => change(buyer, opened, { discountCode })
    expect(with_('早安诊所')).toMatchObject({ watchwordPreferential: 8, watchword: { isAvailable: true } })
    expect(with_('秋收')).toMatchObject({
      watchwordPreferential: 0,
      watchword: { isAvailable: false, errorMessage: '该口令已过期' },
    })
    // An unknown word gives null, while one that is over is still recognised and comes with a
    // message.
    expect(with_('没有').watchword).toBeNull()
  })
})
