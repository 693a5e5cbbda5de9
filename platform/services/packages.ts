/*
 * Turns the set meals of `world/packages` into the rows of a list and the record of a detail
 * screen. Both views mix facts about the meal with facts about the buyer: the count from that
 * buyer's cart and whether the store's type may buy the parts. The list is filtered and mapped
 * before `part` cuts it by the query.
 */
import { cartOf } from '../world/cart.ts'
import { buyerOf, type Buyer } from '../world/customers.ts'
import {
  originalPackagePrice,
  packageLadder,
  packageLimit,
  packagePrice,
  packageStock,
  setMealById,
  setMealsOf,
  type SetMeal,
} from '../world/packages.ts'
import { part } from '../paging.ts'
import { Refusal, serve, text } from '../services.ts'

const inCart = ({ id }: SetMeal, buyer: Buyer) => cartOf(buyer).packages.get(id)?.count ?? 0
/**
 * Both numbers are bit masks, and one part without a common bit puts the whole meal out of scope.
 * A part with scope 6 suits customer type 4 (6 & 4 = 4) but not type 8 (6 & 8 = 0).
 */
const outOfScope = ({ parts }: SetMeal, { store }: Buyer) =>
  parts.some(({ goods }) => !(goods.scope & store.customerType))

/**
 * The picture is that of the first part, so a meal needs at least one part.
 */
const packageRow = (meal: SetMeal, buyer: Buyer) => ({
  id: meal.id,
  setMealName: meal.name,
  imageUrl: `/pictures/goods/${meal.parts[0].goods.id}.svg`,
  originalPrice: packagePrice(meal),
  commodityOriginalPrice: originalPackagePrice(meal),
  tieredPrice: meal.shares.length > 0,
  priceLadder: packageLadder(meal),
  priceShow: true,
  isOutBusiness: outOfScope(meal, buyer),
  isSoldOut: packageStock(meal) <= 0,
  isOverallPlanning: false,
  purchaseAuditStatus: null,
  stepNumber: 1,
  purchaseNumber: 1,
  maxNumber: meal.maxNumber,
  stock: packageStock(meal),
  unit: '份',
  buyCount: inCart(meal, buyer),
  setMealCommodityList: meal.parts.map(({ goods, quantity }) => ({
    commodityName: goods.name,
    commodityOriginalPrice: goods.price,
    unit: goods.unit,
    quantity,
  })),
})

export function packageDetail(id: string, buyer: Buyer) {
  const meal = setMealById(id)
  // Refusing here keeps the helpers below from being called without a meal.
  if (!meal) throw new Refusal('套餐不存在或已下架')
  return {
    priceLadder: packageLadder(meal),
    customerSetMealInfo: {
      setMealId: meal.id,
      setMealName: meal.name,
      price: packagePrice(meal),
      commodityOriginalPrice: originalPackagePrice(meal),
      originalPrice: originalPackagePrice(meal),
      inventoryDisplayValue: 1000,
      maxNumber: packageLimit(meal),
      purchaseNumber: 1,
      buyCount: inCart(meal, buyer),
      purchaseAuditStatus: null,
      isOutBusiness: outOfScope(meal, buyer),
      isOverallPlanning: false,
      content: `<p>${meal.content}</p>`,
      setMealPropertyList: [{ name: '套餐说明', value: meal.content }],
      commodityPreview: meal.parts.map(({ goods }, index) => ({
        type: 1,
        icon: `/pictures/goods/${goods.id}.svg`,
        sort: index + 1,
      })),
      setMealCommoditys: meal.parts.map(({ goods, quantity }) => ({
        logo: `/pictures/goods/${goods.id}.svg`,
        commodityName: goods.name,
        packSize: goods.packSize,
        quantity,
        unit: goods.unit,
        stock: goods.stock,
        isLedger: false,
      })),
    },
  }
}

serve({
  'GET /query/commodity/set-meal/list': ({ query, session }) => {
    const buyer = buyerOf(session)
    const name = text(query.setMealName)
    return part(
      setMealsOf(buyer.divisionId)
        .filter((meal) => meal.name.includes(name))
        .map((meal) => packageRow(meal, buyer)),
      query,
    )
  },
})
