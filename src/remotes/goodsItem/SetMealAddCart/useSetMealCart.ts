/*
 * Holds the count chosen for one package, prices it by its ladder and puts it into the cart on
 * confirmation. `show` has to come first, because the computed values and the handlers read `meal`
 * without a check. Steps and typed numbers change only the local count; `confirm` sends it as an
 * absolute number through `changeCart`.
 */
import { ladderPrice } from '@/core/activityPrice'
import { cartCountOf } from '@/core/cartCounts'
import type { PriceLadder } from '@/core/commerce'
import { mul } from '@/core/money'
import { useAction } from '@/shell/screen'
import { computed, ref, shallowRef } from 'vue'
import { cartPaths, changeCart } from '../buying/cartChanges'
import { orderLimit } from '../buying/lineLimits'
import { useBuyDialogs } from '../dialogs/buyDialogs'
import { leastOf, steppedCount, typedCount, wholeSets, type SetMealTerms } from './setMealCount'

/** A package as its detail page holds it. */
export interface SetMealRecord extends Omit<SetMealTerms, 'stock'> {
  setMealId: string
  setMealName: string
  imageUrl?: string
  price: number
  commodityOriginalPrice: number
  inventoryDisplayValue?: number
  /** In the cart. */
  buyCount: number
  unit?: string
  isOutBusiness?: boolean
  setMealCommoditys: { stock: number; quantity: number }[]
  stock?: number
}

/** Puts a package into the cart: how many, and what that costs by its price ladder. */
export function useSetMealCart(added: (count: number) => void) {
  const dialogs = useBuyDialogs()
  const { isBusy, run } = useAction()
  const isOpen = ref(false)
  const meal = shallowRef<SetMealRecord & SetMealTerms>()
  const ladder = shallowRef<PriceLadder>([])
  const cartNum = ref(1)

  const price = computed(() => ladderPrice(ladder.value, cartNum.value) ?? meal.value!.price)

  return {
    isOpen,
    isBusy,
    meal,
    ladder,
    cartNum,
    price,
    total: computed(() => mul(price.value, cartNum.value)),
    least: computed(() => leastOf(meal.value!)),
    isFull: computed(() => cartNum.value >= orderLimit(meal.value!)),

    show(record: SetMealRecord, steps: PriceLadder = []) {
      // Writes the stock into the caller's own record, replacing what stood there. Stocks of 10
      // and 7 with 2 and 1 needed per set give 5.
      meal.value = Object.assign(record, { stock: wholeSets(record.setMealCommoditys) })
      ladder.value = steps
      const inCart = cartCountOf({ id: record.setMealId, buyCount: record.buyCount })
      // What lies in the cart may exceed what can be had by now, so it is cut to the limit.
      cartNum.value = inCart ? Math.min(inCart, orderLimit(meal.value)) : leastOf(meal.value)
      isOpen.value = true
    },

    step(kind: 'add' | 'minus') {
      cartNum.value = steppedCount(kind, cartNum.value, meal.value!)
    },

    async type() {
      const typed = await (await dialogs())?.askNumber(cartNum.value, (value) => value)
      // The dialog gets the number back unchanged, so the fitting to steps and limits happens
      // here. The pop-up may have been closed meanwhile; then the number is dropped.
      if (typed !== undefined && isOpen.value) cartNum.value = typedCount(typed, meal.value!)
    },

    confirm: () =>
      run(async () => {
        // Kept across the wait, so the answer is written to the package that was sent.
        const record = meal.value!
        const { setMealId } = record
        const result = await changeCart({
          goods: { id: setMealId, buyCount: record.buyCount },
          path: cartPaths.setMealCount,
          body: { setMealId, countNew: cartNum.value, isStep: false },
          shown: cartNum.value,
          from: 'productStepper',
        })
        // Without an answer the pop-up stays open with its count, and `added` isn't called.
        if (!result) return
        // The platform's count may differ from the one sent.
        record.buyCount = result.buyCount
        added(result.buyCount)
        isOpen.value = false
      }),
  }
}
