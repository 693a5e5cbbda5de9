/*
 * Runs the cart's rules against a world that is reset before each test. Each test puts goods in
 * through setQuantity and checks both the answer it returns and what the cart then holds, since an
 * answer with a warning code may or may not have changed the cart. The tests share one buyer
 * variable, which is rebuilt after the reset so that no test sees another's lines or customer
 * data.
 */
import { beforeEach, expect, it } from 'vitest'
import { CartCode, cartLimitGoodsCount } from '../../src/core/commerce.ts'
import { cartOf, changeActivity, clear, currentLines, setPackageCount, setQuantity } from './cart.ts'
import { customerOf, type Buyer } from './customers.ts'
import { goodsById } from './goods.ts'
import { resetWorld } from './memory.ts'
import { storeOf } from './stores.ts'

const [amoxicillin, mouthwash, calcium] = ['500001', '500090', '500093']
const [special, threeKinds, nothingLeft, onlyForBigBuyers] = ['3001', '3004', '3006', '3091']
const herbs = ['500154', '500156', '500157', '500158']

let buyer: Buyer
beforeEach(() => {
  resetWorld()
  const store = storeOf('20011')!
  buyer = { store, divisionId: '1001', customer: customerOf(store) }
})

/**
 * With isHavePrompted false by default, a plain call acts as the buyer's first try, before any
 * warning was shown.
 */
const set = (commodityId: string, countNew: number, activityId = '', isHavePrompted = false) =>
  setQuantity(buyer, { commodityId, countNew, activityId, isHavePrompted })
/**
 * Reads the stored line rather than the answer; goods that are not in the cart read as [0, 0, ''].
 */
const held = (id: string) => {
  const { activityCount = 0, buyCount = 0, activityId = '' } = cartOf(buyer).lines.get(id) ?? {}
  return [activityCount, buyCount, activityId]
}

it('fills the activity part first, and adds the rest at the normal price once the buyer knows', () => {
  expect(set(amoxicillin, 10, special)).toMatchObject({ code: CartCode.Done, activityCount: 10, buyCount: 0 })
  // 15 wanted against a limit of 10: the first try keeps only the 10 and reports the 15 as
  // inputBuyCount, so the caller can ask and send it again.
  expect(set(amoxicillin, 15, special)).toMatchObject({
    code: CartCode.OverActivityLimit,
    activityCount: 10,
    buyCount: 0,
    inputBuyCount: 15,
  })
  expect(held(amoxicillin)).toEqual([10, 0, special])
  expect(set(amoxicillin, 15, special, true)).toMatchObject({
    code: CartCode.Done,
    activityCount: 10,
    buyCount: 5,
    activityMaxNumber: 10,
  })
  // countNew replaces the quantity and is not added to it, so 4 also clears the 5 pieces at the
  // normal price.
  expect(set(amoxicillin, 4, special, true)).toMatchObject({ activityCount: 4, buyCount: 0 })
})

it('lets an activity hold only so many kinds, and names those that are chosen', () => {
  herbs.slice(0, 3).forEach((id) => expect(set(id, 2, threeKinds).code).toBe(CartCode.Done))
  expect(set(herbs[3], 2, threeKinds)).toMatchObject({
    code: CartCode.OverKindsLimit,
    purchaseLimit: 3,
    inputBuyCount: 2,
    commodityNames: ['枸杞子', '黄芪片', '当归'],
  })
  // Unlike a quantity over the limit, a kind too many leaves the cart untouched until the buyer
  // has been told.
  expect(cartOf(buyer).lines.has(herbs[3])).toBe(false)
  expect(set(herbs[3], 2, threeKinds, true)).toMatchObject({ code: CartCode.Done, activityCount: 0, buyCount: 2 })
  // A goods already under the activity doesn't count against itself: only two others are found,
  // below the limit of three.
  expect(set(herbs[0], 5, threeKinds)).toMatchObject({ code: CartCode.Done, activityCount: 5 })
})

it('sells at the normal price what an activity has no stock for, and says so once', () => {
  expect(set(mouthwash, 3, nothingLeft)).toMatchObject({
    code: CartCode.NoActivityStock,
    activityCount: 0,
    buyCount: 3,
  })
  expect(set(mouthwash, 4, nothingLeft, true)).toMatchObject({ code: CartCode.Done, buyCount: 4 })
})

it('ignores an activity that the store may not take part in', () => {
  expect(set('500072', 2, onlyForBigBuyers)).toMatchObject({ code: CartCode.Done, activityCount: 0, buyCount: 2 })
  // Eligibility is read again on each call, so raising the total is enough and the same request
  // now gets the activity.
  buyer.customer.paidTotal = 20_000
  expect(set('500072', 2, onlyForBigBuyers)).toMatchObject({ activityCount: 2, buyCount: 0 })
})

it('moves a goods to another activity with all its pieces', () => {
  set(amoxicillin, 15, special, true)
  // The move adds both parts (10 + 5) and sets that sum anew, so the new activity is offered all
  // 15.
  expect(changeActivity(buyer, { commodityId: amoxicillin, activityId: '3011' })).toMatchObject({
    code: CartCode.Done,
    activityCount: 15,
    buyCount: 0,
  })
  expect(changeActivity(buyer, { commodityId: amoxicillin, activityId: '' })).toMatchObject({
    activityCount: 0,
    buyCount: 15,
  })
})

it('never holds more than a limit or the stock', () => {
  expect(set(calcium, 300)).toMatchObject({ buyCount: 20, maxNumber: 20 })
  goodsById(amoxicillin)!.stock = 12
  expect(set(amoxicillin, 40, special, true)).toMatchObject({ activityCount: 10, buyCount: 2 })
  goodsById(amoxicillin)!.stock = 7
  // Reading the lines splits the 12 held pieces again: with 7 in stock the activity part takes
  // them all and nothing is left for the normal price.
  expect(currentLines(buyer).find(({ goods }) => goods.id === amoxicillin)).toMatchObject({
    activityCount: 7,
    buyCount: 0,
  })
})

it('refuses what the store can’t buy, and a kind too many', () => {
  const pharmacy = storeOf('20021')!
  const refused =
    (id: string, by = buyer) =>
    () =>
      setQuantity(by, { commodityId: id, countNew: 1 })
  expect(refused('500138')).toThrow('商品已被专销')
  expect(refused('500018', { ...buyer, store: pharmacy })).toThrow('经营范围')
  expect(refused('500024')).toThrow('库存不足')
  expect(refused('1')).toThrow('商品不存在')
  // Packages count as kinds too, so made-up ones fill the cart; amoxicillin is not in it yet and
  // would be one more.
  for (let i = 0; i < cartLimitGoodsCount; i++) cartOf(buyer).packages.set(`x${i}`, { count: 1, selected: true })
  expect(refused(amoxicillin)).toThrow('上限')
})

it('holds packages up to their limit, and gives up what is cleared', () => {
  expect(setPackageCount(buyer, '6004', 25)).toEqual({ count: 10, totalNumber: 10 })
  set(amoxicillin, 3)
  clear(buyer, { commodityIds: [amoxicillin], setMealIds: ['6004'] })
  expect([cartOf(buyer).lines.size, cartOf(buyer).packages.size]).toEqual([0, 0])
})

it('keeps a cart for each store and mall', () => {
  set(amoxicillin, 3)
  expect(cartOf({ ...buyer, divisionId: '1002' }).lines.size).toBe(0)
  expect(cartOf({ ...buyer, store: storeOf('20021')! }).lines.size).toBe(0)
})
