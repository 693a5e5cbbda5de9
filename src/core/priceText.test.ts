import { afterEach, describe, expect, it, vi } from 'vitest'
import {
  _analysisActivityDiffTime,
  _analysisGoodsActivity,
  _analysisGoodsCanUseCoupons,
  _analysisGoodsCoupons,
  _calcGoodsTotal,
  _getCouponName,
  _getPriceArray,
  _moneyFormat,
  _newShowProductPrice,
  _showOtherProductPrice,
  _showProductPrice,
  _showProductPrice2,
  _showProductProfit,
} from './priceText'

const text = (markup: string) => markup.replace(/<[^>]+>/g, '')

describe('prices', () => {
  it.each([
    [12.5, ['12', '5']],
    [12, ['12', '00']],
    [12.345, ['12', '345']],
    [0, ['0', '0']],
    [undefined, ['0', '0']],
  ])('%j in parts', (price, parts) => expect(_getPriceArray(price)).toEqual(parts))

  it.each<[number | undefined, number | undefined, boolean | undefined, string, string]>([
    [8.5, 10, undefined, '￥8.5￥10.00', '￥8.5原价￥10.00'],
    [12, 10, undefined, '￥10.00', '￥10'],
    [8.5, 10, true, '￥10.00', '￥10'],
    [8.5, undefined, undefined, '￥8.5', '￥8.5'],
    [undefined, 10, undefined, '￥10.00', '￥10'],
    [undefined, undefined, undefined, '￥0.00', '￥0.00'],
  ])('offer %j, regular %j, regular only %j', (offer, regular, only, markup, plain) => {
    expect(text(_showProductPrice(offer, regular, only))).toBe(markup)
    expect(_newShowProductPrice(offer, regular, only)).toBe(plain)
  })

  it.each<[number | undefined, number | undefined, boolean | undefined, string, boolean]>([
    [10, 8.5, undefined, '￥8.5￥10.00', false],
    [8.5, 10, undefined, '￥10.00￥8.50', false],
    [10, 10, undefined, '￥10.00', true],
    [8, 10, true, '￥8.00', true],
    [undefined, 9, undefined, '￥9.00', true],
    [undefined, undefined, undefined, '￥0.00', false],
  ])('the second of %j and %j (single: %j) is the one to pay', (first, second, single, shown, large) => {
    const markup = _showProductPrice2(first, second, single)
    expect([text(markup), markup.includes('font-size:0.6rem')]).toEqual([shown, large])
  })

  it('the other form names the struck price', () => {
    expect(text(_showOtherProductPrice(8.5, 10))).toBe('￥8.5原价￥ 10.00')
    expect(text(_showOtherProductPrice(8.5))).toBe('￥ 8.5')
    expect(text(_showOtherProductPrice())).toBe('￥ 0.00')
    expect(_showProductPrice(8.5, 10)).toContain('<s><span class="goods-original-price">')
  })

  it.each([
    [12.5, '12.50'],
    [0.5, '0.50'],
    [8.165, '8.17'],
    ['3', '3.00'],
    [-3, 0],
    ['x', 0],
    [undefined, 0],
  ])('%j as money is %j', (value, shown) => expect(_moneyFormat(value)).toBe(shown))

  it('margins and sums', () => {
    expect([
      _showProductProfit(20, 15),
      _showProductProfit(3, 2),
      _showProductProfit(0, 15),
      _showProductProfit(15, undefined),
    ]).toEqual([25, 33, 0, 0])
    expect(_calcGoodsTotal([{ a: 0.1 }, { a: 0.2 }, {}], 'a')).toBe(0.3)
  })
})

it('coupon names stop at ten', () => {
  const names = (count: number) =>
    Array.from({ length: count }, (_, index) => (index ? { name: `n${index}` } : { goodsName: 'g' }))
  expect(_getCouponName(names(3))).toBe('g、n1、n2')
  expect(_getCouponName(names(10))).toMatch(/n9等$/)
  expect(_getCouponName(names(11))).toMatch(/n9等$/)
})

describe('older promotions', () => {
  afterEach(() => void vi.useRealTimers())
  const promotion = (Id: string, EndTime: string, PresentType: number) => ({
    Id,
    PromotionName: Id,
    SalesPromotionTimes: [{ StartTime: '2024-04-01 00:00:00', EndTime }],
    SalesPromotionRules: [
      { SalesPromotionRuleFullPresents: [{ PresentType }], SalesPromotionRuleSingleProducts: [{ price: 1 }] },
    ],
  })

  it('are grouped by what they give, with the one that ends first', () => {
    vi.useFakeTimers({ now: new Date(2024, 3, 20) })
    const groups = _analysisGoodsActivity([
      promotion('late', '2024-05-03 00:00:00', 1),
      undefined,
      promotion('soon', '2024-05-01 08:30:00', 2),
      promotion('over', '2024-04-02 00:00:00', 1),
    ])!
    expect(
      [groups.MoneyPresents, groups.AmountPresents, groups.SingleProducts].map((list) => list.map(({ Id }) => Id)),
    ).toEqual([['late', 'over'], ['soon'], ['late', 'soon', 'over']])
    expect(groups.FirstEnd).toMatchObject({
      Id: 'soon',
      EndTime: '2024-05-01 08:30:00',
      Activity: { SalesRule: { price: 1 } },
    })
    expect(groups.MoneyPresents[1].SalesTime).toEqual({})
    expect(_analysisGoodsActivity([{ Id: 'x', PromotionName: 'x' }])).toBeUndefined()
  })

  it('coupon packages by how they reach the store', () => {
    const packages = [1, 2, 3].map((PackageGiftType) => ({
      PackageGiftType,
      OutPackageIssueCouponDtos: [{ OutCouponIssueDto: { id: PackageGiftType } }],
    }))
    expect(_analysisGoodsCoupons(packages)).toEqual({ ReceiveCoupons: [{ id: 1 }], GiftCoupons: [{ id: 3 }] })
    expect(_analysisGoodsCoupons([packages[1]])).toBeUndefined()
    expect(_analysisGoodsCanUseCoupons(packages)).toHaveLength(3)
  })
})

it.each<[string | undefined, unknown]>([
  ['2024-05-02 12:00:00', ['1', '12:0:0']],
  ['2024-05-01 00:00:09', ['0', '0:0:9']],
  ['2024-04-30 23:59:55', ['0', '0:0:-5']],
  [undefined, undefined],
])('a count-down to %s', (end, left) => expect(_analysisActivityDiffTime(end, '2024-05-01 00:00:00')).toEqual(left))
