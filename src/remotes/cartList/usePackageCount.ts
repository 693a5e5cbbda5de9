import { setCartEntry } from '@/core/cartCounts'
import type { CartCountResult, CartPackage } from '@/core/commerce'
import { isLost } from '@/core/request/envelope'
import { tellCart } from '@/remotes/goodsItem/buying/cartChanges'
import { storeCart, type StoreCart } from '@/remotes/goodsItem/buying/storeCart'
import { ref, watch } from 'vue'
import type { CartData } from './cartData'
import { inTurn } from './inTurn'

/** The number of packages as the buyer sets it; the package's own count follows by the platform's word. */
export function usePackageCount(current: () => CartPackage) {
  const wanted = ref(current().count)
  watch(
    () => current().count,
    (count) => {
      wanted.value = count
    },
  )

  /** How many there are after all, when the answer was lost. */
  async function countIn(cart: StoreCart, { setMealId, count }: CartPackage, isWanted: () => boolean) {
    const groups = await cart.look<CartData['setList'] | null>('/query/order/shopping-cart/info-setmeal', isWanted)
    const packages = groups?.flatMap(({ setMealInfos }) => setMealInfos) ?? []
    return groups === undefined ? count : (packages.find((one) => one.setMealId === setMealId)?.count ?? 0)
  }

  let cart: StoreCart
  const send = inTurn(async (isLatest) => {
    const own = cart
    const meal = current()
    const { setMealId, count: countOld } = meal
    const path = '/usecase/order/customer-shoppingcart/cart-quantity-setmeal'
    const answer = await own.change<CartCountResult>(path, { setMealId, countOld, countNew: wanted.value })
    const isWanted = () => isLatest() && own.isHere()
    if (answer.success) meal.maxNumber = answer.data.totalNumber
    const count = answer.success ? answer.data.count : isLost(answer) ? await countIn(own, meal, isWanted) : countOld
    if (!isWanted()) return
    meal.count = wanted.value = count
    setCartEntry(setMealId, { count })
    if (!count) tellCart(setMealId, 'cartList')
  })

  return {
    wanted,
    change(count: number) {
      wanted.value = count
      cart = storeCart()
      // The cart's sums wait for it.
      setCartEntry(current().setMealId, { count }, true)
      void send()
    },
  }
}
