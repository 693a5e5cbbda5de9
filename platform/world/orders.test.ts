/*
 * Follows orders from the confirmed cart to submission, payment and closing, on the real world
 * modules with no mocks. The fixture's helpers fill a cart, settle it and build the requests that
 * a client would send; the tests then look at stock, cart, funds and order state. All of that
 * lives in one shared world in memory, which is reset before each test, so the tests may freely
 * change stock or take goods off sale. Expected sums rest on the seeded goods, stores and
 * activities.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { sub, sum } from '../../src/core/money.ts'
import { correctedBy } from '../../src/screens/checkout/corrected.ts'
import { judgeToShowRefundBtn } from '../../src/screens/orders/operatingButtons.ts'
import { cartOf, currentLines, setPackageCount } from './cart.ts'
import { as, buy, change, changed, expectSound, fill, ordered, request, settle } from './checkout.fixture.ts'
import { changeConfirmation, guarantee, submit, type ConfirmRequest } from './confirmations.ts'
import type { Buyer } from './customers.ts'
import { fundsOf } from './funds.ts'
import { goodsById } from './goods.ts'
import { resetWorld } from './memory.ts'
import { detail } from './orderRecords.ts'
import { close, ordersOf, toPay } from './orders.ts'
import { beginPayment, friendNumber, installmentsOf, outcomeOf, paySignOf, settlePayment } from './payment.ts'

let buyer: Buyer
// `buyer` must be fetched after the reset; one from before it would point to a store and customer
// of the discarded world.
beforeEach(() => {
  resetWorld()
  buyer = as('20011')
})

describe('submission', () => {
  it('makes one order, however often it is sent', () => {
    // Each entry is a goods number, a count and, where given, an activity; number 1 is the goods
    // with id 500001.
    fill(buyer, [
      [1, 15, '3001'],
      [146, 2],
    ])
    // Stock is read before anything is submitted, since settling takes none: the check below
    // expects just one deduction of 15.
    const [before, settled] = [goodsById('500001')!.stock, settle(buyer)]
    // Added after the confirmation, so it isn't part of the order and must be the one line left in
    // the cart.
    fill(buyer, [[3, 1]])
    // The same confirmation sent twice, as by a double tap: the second answer must repeat the
    // first order's number.
    const answers = [submit(ordered(settled), buyer), submit(ordered(settled), buyer)]
    expect(new Set(answers.map(({ orderNo }) => orderNo)).size).toBe(1)
    expect(answers[0].orderAmountSum).toBe(settled.orderAmountSum)
    expect(goodsById('500001')!.stock).toBe(before - 15)
    expect([...cartOf(buyer).lines.keys()]).toEqual(['500003'])
    // Once ordered, a confirmation can no longer be changed.
    expect(() => change(buyer, settled, { couponId: '' })).toThrow('已提交')
  })

  it('takes out of the cart what it has ordered, and leaves what was added since', () => {
    fill(buyer, [
      [1, 8, '3001'],
      [146, 2],
    ])
    setPackageCount(buyer, '6002', 1)
    const settled = settle(buyer)
    // `fill` sets counts and doesn't add to them. With 8 ordered out of 15, 7 stay in the cart;
    // with 2 out of 5, 3 stay; and of three packages one is ordered and two stay.
    fill(buyer, [
      [1, 15, '3001'],
      [146, 5],
    ])
    setPackageCount(buyer, '6002', 3)
    submit(ordered(settled), buyer)
    const left = currentLines(buyer).map(({ goods, activityCount, buyCount }) => [goods.id, activityCount, buyCount])
    expect(left).toEqual([
      ['500001', 7, 0],
      ['500146', 0, 3],
    ])
    expect(cartOf(buyer).packages.get('6002')?.count).toBe(2)
  })

  it('refuses goods that are not those which were settled, and a sum that they don’t come to', () => {
    fill(buyer, [
      [146, 4],
      [3, 2],
    ])
    const settled = settle(buyer)
    const [first, second] = changed(settled).commodities!
    // A line left out, a count altered, no goods at all, a package that wasn't settled, and a
    // wrong sum. Each is laid over an otherwise valid request, so the refusal comes from that one
    // field.
    const wrong: Partial<ConfirmRequest>[] = [
      { commodities: [first] },
      { commodities: [first, { ...second, buyCount: 9 }] },
      { commodities: undefined },
      { setMeals: [{ setMealId: '6002', count: 1 }] },
      { orderAmountSum: 1 },
    ]
    for (const fields of wrong) {
      const refusal = expect.objectContaining({ code: 80020 })
      expect(() => changeConfirmation({ ...changed(settled), ...fields }, buyer)).toThrow(refusal)
      expect(() => submit({ ...ordered(settled), ...fields }, buyer)).toThrow(refusal)
    }
    // The refusals must not have used up the confirmation: the unaltered request still goes
    // through.
    expect(submit(ordered(settled), buyer).orderNo).toBeTruthy()
  })

  it('makes one order of a cart that was confirmed twice', () => {
    fill(buyer, [[146, 4]])
    // Both confirmations hold the same four pieces. The first order takes them out of the cart, so
    // the second has nothing to draw on.
    const [one, other] = [settle(buyer), settle(buyer)]
    submit(ordered(one), buyer)
    expect(() => submit(ordered(other), buyer)).toThrow('已不在购物车')
  })

  it('makes none when goods have run out, or when the buyer saw another amount', () => {
    fill(buyer, [[146, 4]])
    const settled = settle(buyer)
    // A difference of 0.01 is enough to refuse.
    expect(() => submit(ordered({ ...settled, orderAmountSum: settled.orderAmountSum - 0.01 }), buyer)).toThrow(
      '金额有变更',
    )
    // Three left of four wanted. Shortage is told in the answer, with an empty order number, and
    // isn't thrown; the cart keeps its line so that the buyer can correct it.
    goodsById('500146')!.stock = 3
    expect(submit(ordered(settled), buyer)).toMatchObject({ isCommodityUnderstock: true, orderNo: '' })
    expect(cartOf(buyer).lines.size).toBe(1)
  })

  it('says which gifts are short, and goes on with what is left of them', () => {
    fill(buyer, [[97, 30, '3021']])
    // The activity grants 5 of this gift and 3 are left, hence count 5 beside validCount 3 below.
    goodsById('500058')!.stock = 3
    const cart = request(buyer)
    const short = settle(buyer, cart)
    expect(short).toMatchObject({
      isFreebieCommodityUnderstock: true,
      freebieCommodities: [{ count: 5, validCount: 3 }, {}],
    })
    // The same cart is sent again with the corrections that the checkout screen derives from the
    // shortage.
    const result = settle(buyer, { ...cart, ...correctedBy(short) })
    expect(result.isFreebieCommodityUnderstock).toBe(false)
    expectSound(result)
    // The gift runs out entirely between confirming and submitting, so the submission has to
    // report it anew before a corrected one succeeds.
    goodsById('500058')!.stock = 0
    const shortAgain = submit(ordered(result), buyer)
    expect(shortAgain).toMatchObject({ isFreebieCommodityUnderstock: true, orderNo: '' })
    expect(submit(ordered(result, {}, shortAgain), buyer).orderNo).toBeTruthy()
  })

  it.each([
    { couponId: '', balancePay: { isBalancePay: true } },
    { couponId: '', returnOfMoneyId: '5501' },
    { discountCode: '早安诊所' },
  ])('is asked for what is left of the gifts, whatever is deducted: %o', (chosen) => {
    // The cart is settled while gifts are still there; the shortage first shows when the deduction
    // is changed. That covers balance, rebate and discount code in turn.
    fill(buyer, [[97, 30, '3021']])
    const settled = settle(buyer)
    goodsById('500058')!.stock = 3
    const short = change(buyer, settled, chosen)
    expect(short.isFreebieCommodityUnderstock).toBe(true)
    const result = change(buyer, settled, chosen, correctedBy(short))
    // Accepting fewer gifts must leave the sum as it was.
    expect(result).toMatchObject({ isFreebieCommodityUnderstock: false, orderAmountSum: short.orderAmountSum })
  })

  it('tells a cart that no longer holds what the buyer saw', () => {
    fill(buyer, [[146, 4]])
    // The request is built while the cart holds 4; the cart then goes to 6, and the answer names
    // the current count.
    const sent = request(buyer)
    fill(buyer, [[146, 6]])
    expect(settle(buyer, sent)).toMatchObject({
      isAbnormalInfo: true,
      abnormalInfo: [{ commodityId: '500146', buyCount: 6 }],
    })
    expect(() => settle(buyer, { ...request(buyer), orderAmountSum: 1 })).toThrow('变更')
    // Goods taken off sale are refused outright, where a changed count is only reported.
    goodsById('500146')!.onSale = false
    expect(() => settle(buyer, sent)).toThrow('失效')
  })

  it('sends prizes along with one order, at a token price', () => {
    const pharmacy = as('20021')
    // The first call places the store's past orders, which also take stock. Doing it here gets
    // them out of the way before the cart is filled.
    ordersOf(pharmacy)
    fill(pharmacy, [[146, 10]])
    const settled = settle(pharmacy)
    expect(settled).toMatchObject({
      prizeInfo: { signInTaskActualAmount: 0.02, bonusExchangeActualAmount: 0.03 },
      serviceFreebieAmountSum: 0.02,
      orderAmountSum: sum([468, -settled.couponPreferential, 0.08]),
    })
    expectSound(settled)
    submit(ordered(settled), pharmacy)
    fill(pharmacy, [[146, 1]])
    // The prizes went with the first order, so the next one has none to charge for.
    expect(settle(pharmacy).serviceFreebieAmountSum).toBe(0)
  })

  it('wants the invoice data first, and the guarantee that is in force', () => {
    const head = as('20071')
    fill(head, [[176, 10]])
    const settled = settle(head)
    expect(() => submit(ordered(settled, { invoiceType: 2 }), head)).toThrow('发票')
    const guaranteed = guarantee({ ...changed(settled), guaranteeCode: 'DB2024' }, head)
    // A guarantee of 30 percent of the sum; the precision of 1 leaves room for rounding.
    expect(guaranteed.amountGuaranteed).toBeCloseTo(settled.orderAmountSum * 0.3, 1)
    // Once a guarantee is in force, a submission that doesn't name it is refused, and the next
    // line names it.
    expect(() => submit(ordered(settled), head)).toThrow('担保')
    expect(submit(ordered(guaranteed, { guaranteedId: guaranteed.guaranteedId }), head).orderNo).toBeTruthy()
  })

  it('doesn’t send out cheap goods alone', () => {
    fill(buyer, [[198, 100]])
    const settled = settle(buyer)
    expect(() => submit(ordered(settled), buyer)).toThrow('无法单独下单')
  })

  it('gives everything back when an unpaid order is closed', () => {
    // A function, so that the stock is read afresh each time it is compared.
    const offer = () => [goodsById('500036')!.stock, goodsById('500146')!.stock]
    const before = offer()
    const order = buy(buyer, [
      [36, 5, '3041'],
      [146, 4],
    ])
    expect(order.settled.deductions.coupon?.usedBy).toBe(order.id)
    close(order)
    expect(offer()).toEqual(before)
    expect(order.settled.deductions.coupon?.usedBy).toBeUndefined()
  })
})

describe('payment', () => {
  it('from the balance can be refunded, and goes back there', () => {
    // Copied, because ordering changes the funds object in place; without the copy the last check
    // would compare it with itself.
    const before = { ...fundsOf(buyer.store) }
    const order = buy(buyer, [[146, 10]], { couponId: '', balancePay: { isBalancePay: true } })
    expect(order).toMatchObject({ state: 'toShip', payChannel: 'balance' })
    // 5000 less the 421.2 that the order took leaves 4578.8. The bonus part falls along with it,
    // and closing restores both.
    expect(fundsOf(buyer.store)).toMatchObject({ recharge: 4578.8, bonus: 73.2 })
    const record = detail(order, buyer)
    expect([record.completedAmount, judgeToShowRefundBtn(record)]).toEqual([421.2, true])
    close(order)
    expect(fundsOf(buyer.store)).toMatchObject(before)
  })

  it('keeps a friend’s payment apart from the buyer’s own', () => {
    const one = buy(buyer, [[146, 4]])
    // Two numbers for one order: the buyer's own attempt and the one a friend pays under. Each
    // keeps its own outcome.
    const [own, friend] = [paySignOf(one), friendNumber(one)]
    settlePayment({ paySign: own, channel: 'wxPay', outcome: 'failed' })
    expect([outcomeOf(own), outcomeOf(friend), one.state]).toEqual(['failed', 'pending', 'unpaid'])
    // Beginning again after a failure sets the same number back to pending. After the second
    // failure, with no new beginning, asking for a number gives a fresh one.
    beginPayment(one)
    expect([outcomeOf(own), paySignOf(one)]).toEqual(['pending', own])
    settlePayment({ paySign: own, channel: 'wxPay', outcome: 'failed' })
    expect(paySignOf(one)).not.toBe(own)
    settlePayment({ merOrderId: friend, channel: 'aliPay', outcome: 'paid' })
    expect([outcomeOf(friend), one.state, toPay(one)]).toEqual(['paid', 'toShip', 0])
    // The friend's money has settled the order, so the buyer's own attempt must be turned down.
    expect(() => settlePayment({ paySign: paySignOf(one), channel: 'wxPay', outcome: 'paid' })).toThrow('已支付')
  })

  it('takes large amounts in parts that add up', () => {
    const head = as('20071')
    const one = buy(head, [[176, 200]])
    const parts = installmentsOf(one)
    expect(sum(parts.map(({ amount }) => amount))).toBe(one.settled.amounts.orderAmountSum)
    // All parts run under one number and are told apart by `sort`. The order has to stay unpaid
    // until the last of them has arrived.
    const paySign = paySignOf(one)
    parts.forEach(({ sort }) => {
      expect(one.state).toBe('unpaid')
      settlePayment({ paySign, sort, channel: 'aliPay', outcome: 'paid' })
    })
    expect([one.state, sub(toPay(one), 0)]).toEqual(['toShip', 0])
  })
})

it('tells the discount under which each goods was sold', () => {
  const order = buy(buyer, [
    [22, 7, '3002'],
    [33, 7, '3002'],
    [64, 7, '3003'],
  ])
  // The first two goods share an activity and still differ, 8.5 and 9: the discount belongs to the
  // goods' offer within it.
  expect(detail(order, buyer).productList!.map(({ discount }) => discount)).toEqual([8.5, 9, 1.5])
})
