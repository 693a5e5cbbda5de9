import type { CartCountResult, CartPackage } from '@/core/commerce'
import { $omitEvt } from '@/core/events'
import { write } from '@/core/request'
import { $auth } from '@/core/session'
import { ref, watch } from 'vue'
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

  const send = inTurn(async (isLatest) => {
    const meal = current()
    const { setMealId, count: countOld } = meal
    const answer = await write<CartCountResult>('/usecase/order/customer-shoppingcart/cart-quantity-setmeal', {
      setMealId,
      countOld,
      countNew: wanted.value,
    })
    if (!isLatest()) return
    if (answer.success) Object.assign(meal, { count: answer.data.count, maxNumber: answer.data.totalNumber })
    wanted.value = meal.count
    if (!meal.count)
      $omitEvt('buycarChanged', {
        from: 'cartList',
        type: 'subtract',
        divisionId: $auth.getDivisionId(),
        commodityId: setMealId,
      })
  })

  return {
    wanted,
    change(count: number) {
      wanted.value = count
      void send()
    },
  }
}
