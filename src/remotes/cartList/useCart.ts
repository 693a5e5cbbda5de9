/*
 * Keeps a cart's contents, ticks and sums in step and writes the outcome into the `cart` it is
 * given. Loaded lines are narrowed to those with a count, then to the valid ones, then to the
 * ticked ones, which make up `selection`. A change there or in the quantities starts `calculate`,
 * whose answer may correct quantities and so start it again. A new `updateKey` replaces the
 * contents and settles the ticks anew. It must be called inside a Vue scope, and `validate` needs
 * sums that have arrived.
 */
import { cartCountOf, isCountPending, setCartEntry } from '@/core/cartCounts'
import type { CartAmounts, CartPackage, CartSelection, ChosenActivity, SettlementRequest } from '@/core/commerce'
import { write } from '@/core/request'
import { $store } from '@/core/store'
import { clearCart } from '@/remotes/goodsItem/buying/cartChanges'
import { whileLoading } from '@/shell/screen'
import { computed, onScopeDispose, ref, watch } from 'vue'
import { packagesIn, type CartData, type ChangedCounts, type ProductCheck, type Validation } from './cartData'
import { groupByActivity, listed, obstacle, settlementRequest, type CartGoods } from './cartGoods'
import { inTurn } from './inTurn'
import { packageCount } from './usePackageCount'

interface Contents {
  goods: CartGoods[]
  packages: CartPackage[]
}
type Check = Pick<ProductCheck, 'failureType' | 'message' | 'commodityList'>

interface Listener {
  isEditing(): boolean
  /** The last goods has left the cart. */
  onEmpty(): void
  /** The cart must be loaded again. */
  onChanged(): void
}

const goodsIds = ({ goods }: Contents) => goods.map(({ id }) => id)
const packageIds = ({ packages }: Contents) => packages.map(({ setMealId }) => setMealId)
const idsOf = (contents: Contents) => [...goodsIds(contents), ...packageIds(contents)]

/** Those parts of the contents that belong. */
const only = (
  { goods, packages }: Contents,
  belongs: (one: CartGoods | CartPackage, id: string) => boolean,
): Contents => ({
  goods: goods.filter((one) => belongs(one, one.id)),
  packages: packages.filter((one) => belongs(one, one.setMealId)),
})

const pause = (ms: number) => new Promise((done) => setTimeout(done, ms))

/**
 * What lies in the cart, what of it is ticked, and what that costs by the platform's word. `cart` is kept up to date
 * with it.
 */
export function useCart(cart: CartData, { isEditing, onEmpty, onChanged }: Listener) {
  const loaded = (): Contents => ({
    goods: cart.productList.map(listed),
    packages: packagesIn(cart.setList),
  })
  const all = ref(loaded())
  // Goes by the shared counts, not the loaded ones, so a row disappears as soon as its count is
  // zero, without a reload.
  const inCart = computed(() =>
    only(all.value, (one) => ('setMealId' in one ? packageCount(one) : cartCountOf(one)) > 0),
  )
  const valid = computed(() => only(inCart.value, ({ invalidReason }) => !invalidReason))
  const invalid = computed(() => only(inCart.value, ({ invalidReason }) => !!invalidReason))
  const groups = computed(() => groupByActivity(valid.value.goods))
  watch(
    () => idsOf(inCart.value).length,
    (left) => {
      // The watcher isn't immediate: a cart that is empty from the start doesn't report it.
      if (!left) onEmpty()
    },
  )

  // --- selection: one for the order, and while editing another for what is to be deleted ---
  const lastOrdered = () => new Set(idsOf(only(valid.value, ({ isSelected }) => isSelected)))
  const ordered = ref(lastOrdered())
  const deletable = ref(new Set<string>())
  const ticked = computed(() => (isEditing() ? deletable.value : ordered.value))
  // What can't be ordered can still be deleted.
  const choosable = computed(() => idsOf(isEditing() ? inCart.value : valid.value))
  const toBuy = computed(() => only(valid.value, (_, id) => ordered.value.has(id)))
  // Entering and leaving editing both start with nothing ticked for deletion; the order's ticks
  // are untouched.
  watch(isEditing, () => deletable.value.clear())
  // Counts within `choosable`, because the sets may still hold ids that have left the cart.
  watch(
    () => [choosable.value.filter((id) => ticked.value.has(id)).length, choosable.value.length],
    ([count, most]) => {
      // Without `count > 0`, an empty cart would show as fully ticked, 0 being equal to 0.
      Object.assign(cart, { checkedNum: count, totalCount: count, isCheckedAll: count > 0 && count === most })
    },
    { immediate: true },
  )

  // When the buyer last ticked or unticked something for the order, to be compared with `askedAt`
  // on a reload.
  const tickedAt = new Map<string, number>()
  function toggle(ids: string[], isChecked: boolean) {
    for (const id of ids) {
      ticked.value[isChecked ? 'add' : 'delete'](id)
      if (!isEditing()) tickedAt.set(id, Date.now())
    }
  }

  // --- sums ---
  /** Exchange goods chosen here, by activity. */
  const picks = ref<Record<string, ChosenActivity['freebies']>>({})
  const selection = computed((): CartSelection => ({
    commodityIds: goodsIds(toBuy.value),
    setMealIds: packageIds(toBuy.value),
    activities: Object.entries(picks.value).map(([id, freebies]) => ({ id, freebies })),
    orderActivityId: cart.selectOrderActivityId,
  }))

  /**
   * What is loaded anew takes the old one's place, and the rows that stay don't flicker. It doesn't know yet what was
   * ticked meanwhile.
   */
  watch(
    () => cart.updateKey,
    () => {
      // Must come first: `lastOrdered` and `valid` below read from it.
      all.value = loaded()
      const [now, last] = [ordered.value, lastOrdered()]
      // With a load asked for at 1000, a tick changed at 1200 stays as the buyer set it, and one
      // changed at 900 follows the loaded `isSelected`. An id never touched counts as −1 and
      // follows it too.
      ordered.value = new Set(
        idsOf(valid.value).filter((id) => ((tickedAt.get(id) ?? -1) >= cart.askedAt ? now : last).has(id)),
      )
      picks.value = {}
    },
  )

  let isAlive = true
  onScopeDispose(() => {
    isAlive = false
  })

  /**
   * One question at a time, so that the platform remembers the latest selection, and after the quantities that are on
   * their way to it.
   */
  const calculate = inTurn(async (isLatest) => {
    // `inTurn` may start another round after the scope has gone.
    if (!isAlive) return
    Object.assign(cart, { hasCalcFinish: false, hasCalcFailed: false })
    while (isAlive && idsOf(inCart.value).some(isCountPending)) await pause(50)
    // The selection is read after the wait, so ticks changed meanwhile are included.
    const answer = await write<CartAmounts>('/query/order/shopping-cart/calculate', selection.value)
    // An overtaken answer is dropped whole. `hasCalcFinish` stays false, and `inTurn` goes
    // straight on to the next round.
    if (!isAlive || !isLatest()) return
    if (!answer.success) return void (cart.hasCalcFailed = true)
    const { totalAmount, totalProfit, totalSaved, isOnlyTrailProduct, counts } = answer.data
    // If this changes a quantity, the watcher below asks for the sums once more, now with the
    // corrected counts.
    takeCounts(counts.map(({ id, ...parts }) => ({ commodityId: id, ...parts })))
    Object.assign(cart, {
      amounts: answer.data,
      totalAmount,
      totalProfit,
      totalSaved,
      isOnlyTrailProduct,
      hasCalcFinish: true,
    })
  })
  const quantities = () => [...valid.value.goods.map(cartCountOf), ...valid.value.packages.map(packageCount)]
  // Compared as text, so a selection that is rebuilt with the same content asks nothing.
  // `updateKey` is part of it to make a reload ask even if the goods are the same.
  watch(() => JSON.stringify([cart.updateKey, selection.value, quantities()]), calculate, { immediate: true })

  /** Takes over how the platform has the goods. What the buyer is changing just now stays as they see it. */
  function takeCounts(counts: ChangedCounts[]) {
    const known = new Map(all.value.goods.map((one) => [one.id, one]))
    for (const { commodityId: id, activityCount, buyCount: normalCount } of counts) {
      const one = known.get(id)
      // Skips goods that aren't loaded here, and those whose own change is still under way.
      if (!one || isCountPending(id)) continue
      // The parts are taken even if the total stays: 5 + 0 may have become 3 + 2, which changes
      // the price.
      Object.assign(one, { activityCount, normalCount })
      const count = activityCount + normalCount
      if (count === cartCountOf(one)) continue
      // Set only when the total differs from what the buyer sees, as with 3 instead of 5, so that
      // the line can say so.
      one.adjustedTo = count
      setCartEntry(id, { count })
    }
  }

  watch(
    () => $store.selectOrderActivityId[cart.divisionId ?? ''],
    (chosen) => {
      // Clearing the choice in the store leaves the cart's last one in place.
      if (chosen) cart.selectOrderActivityId = chosen
    },
  )

  // --- leaving the cart ---
  const clear = async (field: Parameters<typeof clearCart>[0], ids: string[]) =>
    ids.length ? clearCart(field, ids) : false

  async function remove(gone: Contents) {
    // Both requests run side by side; an empty list sends none and counts as `false`, nothing
    // removed.
    const cleared = Promise.all([clear('commodityIds', goodsIds(gone)), clear('setMealIds', packageIds(gone))])
    const [goodsLeft, packagesLeft] = await whileLoading(cleared)
    if (!isAlive) return
    // `undefined` means that the outcome isn't known, so only a reload can tell what is left.
    const isUnknown = goodsLeft === undefined || packagesLeft === undefined
    // After a known removal a reload is needed only if something remains; otherwise the watcher on
    // `inCart` reports the empty cart.
    if (isUnknown || ((goodsLeft || packagesLeft) && idsOf(inCart.value).length)) onChanged()
  }

  // --- settlement ---
  async function validate(): Promise<Validation> {
    // Must not be called before a calculation has succeeded, since `amounts` is read without a
    // check.
    const sums = cart.amounts!
    const { hasGift, notSelectExchange } = sums
    const { failureType, lessType } = obstacle(sums, cart.logisticsConfig)
    return {
      validate: !failureType,
      failureType,
      lessType,
      hasGift,
      notSelectExchange,
      params: settlementRequest(toBuy.value.goods, toBuy.value.packages, sums),
    }
  }

  async function verifyProduct(params: SettlementRequest): Promise<ProductCheck> {
    const answer = await write<Check>('/query/order/shopping-cart/check', params)
    // A failed request becomes a result like the others, so callers can go by `failureType` alone.
    if (!answer.success)
      return { validate: false, failureType: 'requestFail', message: answer.msg ?? '', commodityList: [], params }
    return { validate: !answer.data.failureType, ...answer.data, params }
  }

  return {
    groups,
    valid,
    invalid,
    ticked,
    picks,
    toggle,
    calculate,
    validate,
    verifyProduct,
    takeCounts,
    // Follows `choosable` and `toggle`, so while editing it ticks for deletion and otherwise for
    // the order.
    toggleAll: (isChecked: boolean) => toggle(choosable.value, isChecked),
    /** Deletes what is ticked while editing. */
    delBatch: () => remove(only(inCart.value, (_, id) => deletable.value.has(id))),
    // Takes the invalid ones whether they are ticked or not.
    clearInvalid: () => remove(invalid.value),
  }
}
