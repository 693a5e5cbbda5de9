/*
 * Checks the rows of amounts shown for an order, and its totals, as plain text. `order` builds an
 * order from the few fees a case needs, and `shown` turns each row into label, tip and value, so
 * the expected lists fix the order of the rows as well as their wording.
 */
import type { OrderFee } from '@/core/orders'
import { expect, test } from 'vitest'
import type { ShownOrder } from '../operatingButtons'
import { amountRows, paidTotal, payableSubtotal, type PrizeAmounts } from './amountRows'

const nothing = { commodityNum: 0, preferential: 0 }
const noPrizes: PrizeAmounts = {
  luckyDraw: { price: 0, actual: 0, discount: 0 },
  signIn: nothing,
  task: nothing,
  exchange: nothing,
}
/**
 * `more` is spread last, so a case can replace `buyerType` 1.
 */
const order = (fee: Partial<OrderFee>, more: ShownOrder = {}): ShownOrder => ({
  buyerType: 1,
  fee: fee as OrderFee,
  ...more,
})
const shown = (of: ShownOrder, prizes = noPrizes) =>
  amountRows(of, prizes).map(({ label, value, tip = '' }) => `${label}${tip} ${value}`)

// The subtotal is 200 + 0.7 + 0.1 = 200.8, and the discounts 10 + 30 + 1.5 make 41.5; the balance
// of 50 has a row but isn't part of that sum.
test('every discount that there is has its row', () => {
  const fee = {
    amountCommodity: 200,
    amountExchange: 0.7,
    amountGift: 0.1,
    allDiscountAmount: -41.5,
    specialOfferDiscount: -10,
    couponDiscount: 30,
    otherDiscount: 1.5,
    otherDiscountRate: 9.8,
    payableFreight: 8,
    paidBalanceAmount: 50,
  }
  expect(shown(order(fee))).toEqual([
    '商品金额 ￥200',
    '换购金额 ￥0.7',
    '赠品金额 ￥0.1',
    '应付小计 ¥200.8',
    '特价优惠 - ￥10',
    '优惠券 -￥30',
    '客户折扣享9.8折 -￥1.5',
    '优惠小计 -￥41.5',
    '充值本金抵扣 - ￥50',
    '运费 ￥8',
  ])
  // Without fees only the subtotal and the freight are left.
  expect(shown(order({}))).toEqual(['应付小计 ¥0', '运费包邮 ￥0'])
})

// In floating point 0.7 + 0.1 falls just below 0.8 and would be cut to 0.79. The sum 1.009 is cut
// to 1, not rounded to 1.01.
test('parts are summed exactly before they are cut', () => {
  expect(payableSubtotal({ amountExchange: 0.7, amountGift: 0.1 }, noPrizes)).toBe(0.8)
  expect(payableSubtotal({ amountCommodity: 1.004, amountGift: 0.005 }, noPrizes)).toBe(1)
  expect(shown(order({ amountCommodity: 100.02, serviceAmount: 0.02 })).slice(0, 2)).toEqual([
    '商品金额 ￥100',
    '应付小计 ¥100',
  ])
})

// Prizes add 12 + 5 to the 100 of goods, and 11.98 + 4.99 = 16.97 comes off again.
test('prizes count on both sides, and only what they cost is paid', () => {
  const prizes = {
    ...noPrizes,
    luckyDraw: { price: 12, actual: 0.02, discount: 11.98 },
    signIn: { commodityNum: 5, preferential: 4.99 },
  }
  expect(shown(order({ amountCommodity: 100 }), prizes)).toEqual([
    '商品金额 ￥100',
    '奖品金额 ￥12',
    '签到奖品金额 ￥5',
    '应付小计 ¥117',
    '奖品优惠 - ￥11.98',
    '签到奖品优惠 - ￥4.99',
    '优惠小计 -￥16.97',
    '运费包邮 ￥0',
  ])
  // 100.04 less the service amount of 0.04, plus the 0.02 that the drawn prize costs.
  expect(paidTotal(order({ actualAmount: 100.04, serviceAmount: 0.04 }), prizes)).toBe(100.02)
})

// Goods of 270 and freight of 8 make the 278 due, which is 280 less the service amount of 2; with
// the dealer's discount applied it is 30 less, 248.
test('an order that a salesman pays shows what is due', () => {
  const fee = {
    amountCommodity: 300,
    payableAmount: 280,
    payableFreight: 8,
    serviceAmount: 2,
    actualAmount: 250,
    dealersOfferAmount: 30,
    allDiscountAmount: 30,
  }
  expect(shown(order(fee, { buyerType: 2 }))).toEqual(['商品金额 ￥270', '运费 ￥8'])
  expect(paidTotal(order(fee, { buyerType: 2 }), noPrizes)).toBe(278)
  const discounted = order(fee, { buyerType: 2, isApplyDealerDiscount: true })
  expect(shown(discounted)).toEqual(['商品金额 ￥270', '经销商优惠 - ￥30', '优惠小计 -￥30', '运费 ￥8'])
  expect(paidTotal(discounted, noPrizes)).toBe(248)
})

// No goods amount is given, so the subtotal is row 0 and the discount row 1. The 6 yuan are there
// in all three cases but appear only once both flags are set.
test('the discount of a collective sale is known after its end', () => {
  const discount = (more: ShownOrder) =>
    shown(order({ juhuasuanDiscountAmount: 6 }, { isJuhuasuan: true, isExistJuhuasuanCutPrice: true, ...more }))[1]
  expect([
    discount({}),
    discount({ isJuhuasuanFinish: true }),
    discount({ isJuhuasuanFinish: true, isJuhuasuanCalc: true }),
  ]).toEqual(['聚划算优惠 活动结束后显示优惠金额', '聚划算优惠 聚划算活动已结束，正在计算中', '聚划算优惠 - ￥6'])
})
