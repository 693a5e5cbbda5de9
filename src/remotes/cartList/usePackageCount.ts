/*
 * Reads and changes how many of a package are in the cart, using the same shared counts and change
 * request as single goods. The buyer's number shows through `wanted`, while `meal.count` is
 * updated after the request.
 */
import { cartCountOf, isCountPending } from '@/core/cartCounts'
import type { CartPackage } from '@/core/commerce'
import { cartPaths, changeCart } from '@/remotes/goodsItem/buying/cartChanges'
import { computed } from 'vue'

/**
 * The package's id takes the place of a goods id.
 */
export const packageCount = ({ setMealId, count }: CartPackage) => cartCountOf({ id: setMealId, buyCount: count })

/** The number of packages as the buyer sets it; the package's own count follows by the platform's word. */
export function usePackageCount(current: () => CartPackage) {
  return {
    wanted: computed(() => packageCount(current())),
    async change(countNew: number) {
      const meal = current()
      const { setMealId, count: countOld } = meal
      const result = await changeCart({
        goods: { id: setMealId, buyCount: countOld },
        path: cartPaths.setMealCount,
        body: { setMealId, countOld, countNew },
        shown: countNew,
        from: 'cartList',
      })
      if (result?.totalNumber !== undefined) meal.maxNumber = result.totalNumber
      // While another change is under way, the package keeps its old count.
      if (!isCountPending(setMealId)) meal.count = packageCount(meal)
    },
  }
}
