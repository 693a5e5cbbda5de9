import { beforeEach, describe, expect, it } from 'vitest'
import type { CartSelection, SettlementRequest } from '../../src/core/commerce.ts'
import type { SettlementResult } from '../../src/core/orders.ts'
import { mul, sub, sum } from '../../src/core/money.ts'
import { cartOf, currentLines, setPackageCount, setQuantity } from './cart.ts'
import { changeConfirmation, guarantee, openConfirmation, submit, type ConfirmRequest } from './confirmations.ts'
import { customerOf, type Buyer } from './customers.ts'
import { fundsOf } from './funds.ts'
import { goodsById } from './goods.ts'
import { resetWorld } from './memory.ts'
import { close, orderOf, ordersOf, toPay } from './orders.ts'
import { beginPayment, friendNumber, installmentsOf, outcomeOf, paySignOf, settlePayment } from './payment.ts'
import { amountsOf, keepSelection, selectedBasket } from './selection.ts'
import { storeOf } from './stores.ts'

const as = (storeId: string, divisionId = '1001'): Buyer => {
  const store = storeOf(storeId)!
  return { store, divisionId, customer: customerOf(store) }
}
let buyer: Buyer
beforeEach(() => {
  resetWorld()
  buyer = as('20011')
})

type Contents = [goods: number, count: number, activityId?: string][]
const fill = (contents: Contents, by = buyer) =>
  contents.forEach(([goods, countNew, activityId = '']) =>
    setQuantity(by, { commodityId: String(500_000 + goods), countNew, activityId, isHavePrompted: true }),
  )

/** As the cart does it: everything ticked, priced, and sent to be settled. */
function request(by = buyer, choices: Partial<CartSelection> = {}): SettlementRequest {
  keepSelection(by, {
    commodityIds: [...cartOf(by).lines.keys()],
    setMealIds: [...cartOf(by).packages.keys()],
    activities: [],
    orderActivityId: '',
    ...choices,
  })
  const amounts = amountsOf(selectedBasket(by), by)
  return {
    commodities: currentLines(by).map(({ goods, activityCount, buyCount }) => ({
      commodityId: goods.id,
      activityCount,
      buyCount,
    })),
    setMeals: [...cartOf(by).packages].map(([setMealId, { count }]) => ({ setMealId, count })),
    activities: amounts.activities.map(({ id, activityType, discountType, freebies }) => ({
      id,
      activityType,
      discountType,
      freebies,
    })),
    orderAmountSum: amounts.totalAmount,
  }
}
const again = (
  { id, activities, orderAmountSum, coupons }: SettlementResult,
  more: Partial<ConfirmRequest> = {},
): ConfirmRequest => ({
  id,
  activities,
  orderAmountSum,
  couponId: coupons.find(({ isSelected }) => isSelected)?.id,
  ...more,
})

/** Kinds less deductions, and lines at their own prices, both give what is to be paid. */
function expectSound(result: SettlementResult) {
  const {
    commodities,
    setMeals,
    exchangeCommodities,
    freebieCommodities,
    balancePay,
    isFreeShipping,
    payableFreight,
    orderAmountSum,
    subtotalPayable,
    totalPreferential,
  } = result
  const { signInTaskActualAmount, conventionTaskActualPayAmount, bonusExchangeActualAmount } = result.prizeInfo
  const prizes = [
    signInTaskActualAmount,
    conventionTaskActualPayAmount,
    bonusExchangeActualAmount,
    result.serviceFreebieAmountSum,
  ]
  const freight = sum([isFreeShipping ? 0 : payableFreight, ...prizes])
  const byBalance = balancePay.isBalancePay ? balancePay.rechargeAmount : 0
  expect(sum([subtotalPayable, -totalPreferential, freight, -byBalance])).toBe(orderAmountSum)
  const lines = sum(
    [...commodities, ...setMeals, ...exchangeCommodities, ...freebieCommodities].map(({ priceLimit, count }) =>
      mul(priceLimit, count),
    ),
  )
  const off = sum([
    result.fullReductionActivityPreferential,
    result.wholeOrder.fullReductionPreferential,
    result.couponPreferential,
    result.watchwordPreferential,
    result.customerPreferential,
    result.returnOfMoneyPreferential,
    result.balanceReturnPreferentialTotalAmount,
  ])
  expect(sum([lines, -off, freight, -byBalance])).toBe(orderAmountSum)
}

describe('prices', () => {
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
    fill(contents)
    const result = openConfirmation(request(), buyer)
    expect(result).toMatchObject(expected)
    expectSound(result)
  })

  it('gifts of medicines cost a token price; exchange goods what the step says', () => {
    fill([
      [97, 10, '3021'],
      [176, 1, '3061'],
    ])
    const result = openConfirmation(
      request(buyer, { activities: [{ id: '3061', freebies: [{ id: '500182', count: 5 }] }] }),
      buyer,
    )
    expect(result.freebieCommodities).toMatchObject([
      { id: '500058', count: 2, price: 2.9, priceLimit: 0.01, activityInfo: { type: 3, description: '满10盒赠' } },
    ])
    expect(result.exchangeCommodities).toMatchObject([{ id: '500182', count: 2, price: 11.4, priceLimit: 3.9 }])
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
    const result = openConfirmation(request(), buyer)
    expect(result.setMeals.map(({ count, setMealCount }) => [count, setMealCount])).toEqual([
      [30, 6],
      [60, 6],
      [30, 6],
      [12, 6],
    ])
    expectSound(result)
  })

  it('an activity for the whole order, with its exchange goods', () => {
    fill([[146, 30]])
    const opened = openConfirmation(request(buyer, { orderActivityId: '3102' }), buyer)
    expect(opened.wholeOrder).toMatchObject({
      isWholeOrder: true,
      activityId: '3102',
      activityGradientsId: '310211',
      times: 1,
    })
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
    const result = changeConfirmation(again(opened, { activities }), buyer)
    expect(result.exchangeCommodities.map(({ id, count, activityShape }) => [id, count, activityShape])).toEqual([
      ['500182', 3, 2],
      ['500207', 1, 2],
    ])
    expect(result.wholeOrder.fullExchangePreferential).toBeGreaterThan(0)
    expectSound(result)
    expect(openConfirmation(request(), buyer).wholeOrder).toMatchObject({
      activityId: '3101',
      fullReductionPreferential: 20,
    })
  })
})

describe('deductions', () => {
  beforeEach(() =>
    fill([
      [146, 10],
      [1, 10, '3001'],
    ]),
  )

  it('chooses the best coupon, takes others and none', () => {
    const opened = openConfirmation(request(), buyer)
    expect(opened.couponPreferential).toBe(23.4)
    const other = opened.coupons.find(({ isSelected }) => !isSelected)!
    const changed = changeConfirmation(again(opened, { couponId: other.id }), buyer)
    expect(changed.coupons.filter(({ isSelected }) => isSelected)).toEqual([{ id: other.id, isSelected: true }])
    expect(changeConfirmation(again(opened, { couponId: '' }), buyer).couponPreferential).toBe(0)
    ;[opened, changed].forEach(expectSound)
  })

  it('lets the balance pay everything, its bonus a tenth', () => {
    const opened = openConfirmation(request(), buyer)
    const result = changeConfirmation(again(opened, { couponId: '', balancePay: { isBalancePay: true } }), buyer)
    expect(result).toMatchObject({
      orderAmountSum: 0,
      balanceReturnPreferentialTotalAmount: 50.7,
      balancePay: { totalAmount: 5120, rechargeAmount: 456.3, returnAmount: 50.7 },
    })
    expectSound(result)
    expect(
      orderOf(submit(again(result, { couponId: '', balancePay: { isBalancePay: true } }), buyer).id, buyer),
    ).toMatchObject({ state: 'toShip', payChannel: 'balance' })
    expect(fundsOf(buyer.store)).toMatchObject({ recharge: 4543.7, bonus: 69.3 })
  })

  it('keeps to the rules of each rebate account, and to what may be combined', () => {
    const opened = openConfirmation(request(), buyer)
    expect(opened.returnOfMoney.returnOfMoneyList.map(({ amount }) => amount)).toEqual([50.7, 10, 0])
    const result = changeConfirmation(again(opened, { couponId: '', returnOfMoneyId: '5501' }), buyer)
    expect(result.returnOfMoneyPreferential).toBe(50.7)
    expectSound(result)
    expect(() => changeConfirmation(again(opened, { returnOfMoneyId: '5501' }), buyer)).toThrow('不能同时使用')
  })

  it('knows a watchword, one that is over, and none', () => {
    const opened = openConfirmation(request(), buyer)
    const with_ = (watchword: string) => changeConfirmation(again(opened, { watchword }), buyer)
    expect(with_('早安诊所')).toMatchObject({ watchwordPreferential: 8, watchword: { isAvailable: true } })
    expect(with_('秋收')).toMatchObject({
      watchwordPreferential: 0,
      watchword: { isAvailable: false, errorMessage: '该口令已过期' },
    })
    expect(with_('没有').watchword).toBeNull()
  })
})

describe('submission', () => {
  it('makes one order, however often it is sent', () => {
    fill([
      [1, 15, '3001'],
      [146, 2],
    ])
    const [before, settled] = [goodsById('500001')!.stock, openConfirmation(request(), buyer)]
    fill([[3, 1]])
    const answers = [submit(again(settled), buyer), submit(again(settled), buyer)]
    expect(new Set(answers.map(({ orderNo }) => orderNo)).size).toBe(1)
    expect(answers[0].orderAmountSum).toBe(settled.orderAmountSum)
    expect(goodsById('500001')!.stock).toBe(before - 15)
    expect([...cartOf(buyer).lines.keys()]).toEqual(['500003'])
    expect(() => changeConfirmation(again(settled, { couponId: '' }), buyer)).toThrow('已提交')
  })

  it('makes one order of a cart that was confirmed twice', () => {
    fill([[146, 4]])
    const [one, other] = [openConfirmation(request(), buyer), openConfirmation(request(), buyer)]
    submit(again(one), buyer)
    expect(() => submit(again(other), buyer)).toThrow('已不在购物车')
  })

  it('makes none when goods have run out, or when the buyer saw another amount', () => {
    fill([[146, 4]])
    const settled = openConfirmation(request(), buyer)
    expect(() => submit(again(settled, { orderAmountSum: settled.orderAmountSum - 0.01 }), buyer)).toThrow('金额有变更')
    goodsById('500146')!.stock = 3
    expect(submit(again(settled), buyer)).toMatchObject({ isCommodityUnderstock: true, orderNo: '' })
    expect(cartOf(buyer).lines.size).toBe(1)
  })

  it('says which gifts are short, and goes on with what is left of them', () => {
    fill([[97, 30, '3021']])
    goodsById('500058')!.stock = 3
    const sent = request()
    const short = openConfirmation(sent, buyer)
    expect(short).toMatchObject({
      isFreebieCommodityUnderstock: true,
      freebieCommodities: [{ count: 5, validCount: 3 }, {}],
    })
    const amount = sum([
      short.orderAmountSum,
      short.couponPreferential,
      short.customerPreferential,
      -short.serviceFreebieAmountSum,
      short.isFreeShipping ? 0 : -short.payableFreight,
    ])
    const result = openConfirmation({ ...sent, activities: short.activities, orderAmountSum: amount }, buyer)
    expect(result.isFreebieCommodityUnderstock).toBe(false)
    expectSound(result)
    goodsById('500058')!.stock = 0
    const shortAgain = submit(again(result), buyer)
    expect(shortAgain).toMatchObject({ isFreebieCommodityUnderstock: true, orderNo: '' })
    const { activities, orderAmountSum } = shortAgain
    expect(submit(again(result, { activities, orderAmountSum }), buyer).orderNo).toBeTruthy()
  })

  it('tells a cart that no longer holds what the buyer saw', () => {
    fill([[146, 4]])
    const sent = request()
    fill([[146, 6]])
    expect(openConfirmation(sent, buyer)).toMatchObject({
      isAbnormalInfo: true,
      abnormalInfo: [{ commodityId: '500146', buyCount: 6 }],
    })
    expect(() => openConfirmation({ ...request(), orderAmountSum: 1 }, buyer)).toThrow('变更')
    goodsById('500146')!.onSale = false
    expect(() => openConfirmation(sent, buyer)).toThrow('失效')
  })

  it('sends prizes along with one order, at a token price', () => {
    const pharmacy = as('20021')
    ordersOf(pharmacy)
    fill([[146, 10]], pharmacy)
    const settled = openConfirmation(request(pharmacy), pharmacy)
    expect(settled).toMatchObject({
      prizeInfo: { signInTaskActualAmount: 0.02, bonusExchangeActualAmount: 0.03 },
      serviceFreebieAmountSum: 0.02,
      orderAmountSum: sum([468, -settled.couponPreferential, 0.08]),
    })
    expectSound(settled)
    submit(again(settled), pharmacy)
    fill([[146, 1]], pharmacy)
    expect(openConfirmation(request(pharmacy), pharmacy).serviceFreebieAmountSum).toBe(0)
  })

  it('wants the invoice data first, and the guarantee that is in force', () => {
    const head = as('20071')
    fill([[176, 10]], head)
    const settled = openConfirmation(request(head), head)
    expect(() => submit(again(settled, { invoiceType: 2 }), head)).toThrow('发票')
    const guaranteed = guarantee(again(settled, { guaranteeCode: 'DB2024' }), head)
    expect(guaranteed.amountGuaranteed).toBeCloseTo(settled.orderAmountSum * 0.3, 1)
    expect(() => submit(again(settled), head)).toThrow('担保')
    expect(submit(again(guaranteed, { guaranteedId: guaranteed.guaranteedId }), head).orderNo).toBeTruthy()
  })

  it('doesn’t send out cheap goods alone', () => {
    fill([[198, 100]])
    const settled = openConfirmation(request(), buyer)
    expect(() => submit(again(settled), buyer)).toThrow('无法单独下单')
  })

  it('gives everything back when an unpaid order is closed', () => {
    fill([
      [36, 5, '3041'],
      [146, 4],
    ])
    const offer = () => [goodsById('500036')!.stock, goodsById('500146')!.stock]
    const before = offer()
    const settled = openConfirmation(request(), buyer)
    const order = orderOf(submit(again(settled), buyer).id, buyer)
    expect(order.settled.deductions.coupon?.usedBy).toBe(order.id)
    close(order)
    expect(offer()).toEqual(before)
    expect(order.settled.deductions.coupon?.usedBy).toBeUndefined()
  })
})

describe('payment', () => {
  const order = (contents: Contents, by = buyer) => {
    fill(contents, by)
    return orderOf(submit(again(openConfirmation(request(by), by)), by).id, by)
  }

  it('keeps a friend’s payment apart from the buyer’s own', () => {
    const one = order([[146, 4]])
    const [own, friend] = [paySignOf(one), friendNumber(one)]
    settlePayment({ paySign: own, channel: 'wxPay', outcome: 'failed' })
    expect([outcomeOf(own), outcomeOf(friend), one.state]).toEqual(['failed', 'pending', 'unpaid'])
    beginPayment(one)
    expect([outcomeOf(own), paySignOf(one)]).toEqual(['pending', own])
    settlePayment({ paySign: own, channel: 'wxPay', outcome: 'failed' })
    expect(paySignOf(one)).not.toBe(own)
    settlePayment({ merOrderId: friend, channel: 'aliPay', outcome: 'paid' })
    expect([outcomeOf(friend), one.state, toPay(one)]).toEqual(['paid', 'toShip', 0])
    expect(() => settlePayment({ paySign: paySignOf(one), channel: 'wxPay', outcome: 'paid' })).toThrow('已支付')
  })

  it('takes large amounts in parts that add up', () => {
    const head = as('20071')
    const one = order([[176, 200]], head)
    const parts = installmentsOf(one)
    expect(sum(parts.map(({ amount }) => amount))).toBe(one.settled.amounts.orderAmountSum)
    const paySign = paySignOf(one)
    parts.forEach(({ sort }) => {
      expect(one.state).toBe('unpaid')
      settlePayment({ paySign, sort, channel: 'aliPay', outcome: 'paid' })
    })
    expect([one.state, sub(toPay(one), 0)]).toEqual(['toShip', 0])
  })
})
