/*
 * Loads the cart in five parallel requests, merges what succeeded into one shared ref and passes
 * the counts on to the app-wide stores. Each request stands alone: a failed one keeps its old
 * part. A run number and a store check discard answers that come too late. Only when goods and
 * packages have both arrived is the cart compared with the app's order infos or declared empty.
 */
import { cartCountOf, isCountPending, takeListedCounts, takeWholeCart } from '@/core/cartCounts'
import type { CartLine } from '@/core/commerce'
import { $clearGoodsCategory, $manualRefreshOrder, proxyOrderInfos } from '@/core/events'
import { toast } from '@/core/feedback'
import { $hasCodePower } from '@/core/permissions'
import { $qiv } from '@/core/qiv'
import { read } from '@/core/request'
import { $auth, sameStore } from '@/core/session'
import { $store } from '@/core/store'
import { activity } from '@/remotes/activityUtils'
import {
  emptyCart,
  newKey,
  packagesIn,
  type CartData,
  type LogisticsConfig,
  type OrderActivity,
} from '@/remotes/cartList/cartData'
import { begin } from '@/shell/screen'
import { computed, ref } from 'vue'

const PROFIT_HIDDEN = '10000'

/**
 * The cart as it lies on the platform. What can't be loaded stays as it was, and an empty cart is one that was seen to
 * be empty.
 */
export function useCartData() {
  const cart = ref<CartData>(emptyCart())
  const hasCartData = computed(() => cart.value.productList.length > 0 || cart.value.setList.length > 0)
  /** There is nothing to show, and nobody knows whether there should be. */
  const hasFailed = ref(false)
  const isProfitHidden = ref(false)
  let run = 0
  // Tells whether the store is still the one that the cart in hand was loaded for; load renews it.
  let isSameStore = sameStore()

  async function getInitData(isLatest: () => boolean) {
    // Taken before the requests go out, so that the count functions learn how old the answers are.
    const askedAt = Date.now()
    const [goods, packages, activities, chosen, logistics] = await Promise.all([
      read<{ commodityList?: CartLine[] } | null>('/query/order/shopping-cart/info-v27-0'),
      read<CartData['setList'] | null>('/query/order/shopping-cart/info-setmeal'),
      read<OrderActivity[] | null>('/query/order/shopping-cart/order-activity'),
      read<string | null>('/usecase/order/customer-shoppingcart/get-whole-order-activity'),
      read<LogisticsConfig | null>('/query/aftersale/logistics/cost'),
    ])
    if (!isLatest()) return
    if (logistics.success && !logistics.data) toast('该区域未配置物流信息')

    const divisionId = $auth.getDivisionId() ?? ''
    // Read after the wait, because load and forgetAll can put a new object into the ref meanwhile.
    const now = cart.value
    const next: Partial<CartData> = {
      updateKey: newKey(),
      askedAt,
      divisionId,
      loading: false,
      productList: goods.success ? (goods.data?.commodityList ?? []) : now.productList,
      setList: packages.success ? (packages.data ?? []) : now.setList,
      orderActivityList: activities.success ? (activities.data ?? []) : now.orderActivityList,
      selectOrderActivityId: chosen.success ? (chosen.data ?? '') : now.selectOrderActivityId,
      logisticsConfig: logistics.success ? logistics.data : now.logisticsConfig,
    }
    if (next.selectOrderActivityId)
      $store._setSelectOrderActivityId({ activityId: next.selectOrderActivityId, divisionId })
    // A goods line counts its activity part and its ordinary part together: 2 + 3 is held as 5.
    // Requests that failed contribute nothing.
    const held = [
      ...(goods.success ? next.productList! : []).map(({ id, activityCount, buyCount, activityId, subActivityId }) => ({
        id,
        buyCount: activityCount + buyCount,
        shoppingActivityId: activityId,
        shoppingSubActivityId: subActivityId,
      })),
      ...(packages.success ? packagesIn(next.setList!) : []).map(({ setMealId: id, count: buyCount }) => ({
        id,
        buyCount,
      })),
    ]
    // With one half missing, its goods would look as if they had left the cart, so the full list
    // of ids is passed on only when both halves are here.
    if (goods.success && packages.success)
      takeWholeCart(
        held.map(({ id }) => id),
        askedAt,
      )
    takeListedCounts(held, askedAt)
    // What is just being ordered or deleted has gone as far as the buyer knows.
    next.productList = next.productList!.filter(({ id }) => cartCountOf({ id }) || !isCountPending(id))
    Object.assign(now, next)

    // A failure is shown only if no older lines are left to show, and a half-loaded cart must not
    // lead to forgetAll.
    const hasLoadedLines = goods.success && packages.success
    hasFailed.value = !hasLoadedLines && !hasCartData.value
    if (!hasLoadedLines) return
    if (hasCartData.value) followIds(divisionId)
    else forgetAll()
  }

  /** The number of goods that the app shows everywhere is that of the goods which are here. */
  function followIds(divisionId: string) {
    const { productList, setList } = cart.value
    const ids = [...productList.map(({ id }) => id), ...packagesIn(setList).map(({ setMealId }) => setMealId)]
    // Compares ids and not counts: the same ids in another order change nothing, while one id more
    // or fewer replaces the division's entry.
    const known = proxyOrderInfos()[divisionId] ?? {}
    if (ids.length !== Object.keys(known).length || ids.some((id) => !(id in known)))
      $manualRefreshOrder({ [divisionId]: Object.fromEntries(ids.map((id) => [id, 1])) }, true)
  }

  const holds = (id: string) =>
    cart.value.productList.some((line) => line.id === id) ||
    packagesIn(cart.value.setList).some(({ setMealId }) => setMealId === id)

  function forgetAll() {
    cart.value = emptyCart()
    $store.setProductSysInfo()
    $clearGoodsCategory()
  }

  /** Loads the cart; of several loads the last one counts. */
  async function load() {
    // A later call raises run, which makes own differ and turns this load into an outdated one.
    const own = ++run
    const isHere = sameStore()
    // Goods of a store that the buyer has left are nobody's cart here.
    if (!isSameStore()) cart.value = emptyCart()
    isSameStore = isHere
    isProfitHidden.value = $hasCodePower(PROFIT_HIDDEN)
    // Until the sums are finished again, settlement answers a tap with a request to wait.
    Object.assign(cart.value, { loading: true, hasCalcFinish: false })
    const isWaitedFor = begin()
    if (!hasCartData.value) $qiv.openLoading()
    // The same function serves as both callbacks, so the load goes on whichever of them is called.
    await new Promise<void>((ready) => void activity.checkAndUpdateActivity(ready, ready))
    await getInitData(() => own === run && isHere())
    // An outdated load leaves the loading state to the newer one, which is still at work.
    if (own !== run) return
    if (isWaitedFor()) $qiv.clearLoading()
    cart.value.loading = false
  }

  return { cart, holds, hasCartData, hasFailed, isProfitHidden, load, forgetAll }
}
