/*
 * Holds the state of the add-to-cart pop-up: the goods, the chosen activity, and a quantity split
 * into a part at the activity's price and a rest at the normal one. `show` has to run first,
 * because limits, prices and the other actions read the goods it sets. Changes of quantity then go
 * through `changeNumber`, which keeps the split, the buyer's consent and the messages in step.
 * `put` sends the outcome, and may ask and send again when the server reports a limit.
 */
import { ladderPrice, offersFor, unitPriceUnder } from '@/core/activityPrice'
import { CartCode, cartLimitGoodsCount, type ActivityRecord, type Commodity } from '@/core/commerce'
import { $manualRefreshOrder } from '@/core/events'
import { toast } from '@/core/feedback'
import { add, mul } from '@/core/money'
import { CountNote, purchaseMethod, type PurchaseType } from '@/core/quantity'
import { $store } from '@/core/store'
import { useAction } from '@/shell/screen'
import { computed, ref, shallowRef } from 'vue'
import { cartPaths, changeCart } from '../buying/cartChanges'
import { fitPart, limitsOf, steppedLine, stockOf, type ActivityTerms } from '../buying/lineLimits'
import { useBuyDialogs } from '../dialogs/buyDialogs'

/** Who opened the pop-up: a card, the goods' own page, or the cart, which only changes the activity of a line. */
export type CartOrigin = 'list' | 'detail' | 'cart'
/** The goods' activities, and the sub-activity to begin with. */
export interface OfferedActivities {
  activityId?: string
  subActivityId?: string
  activities: ActivityRecord[]
}
/** A cart line counts its two parts apart. */
export type CartGoods = Commodity & { activityCount?: number }

const from = 'productListCartPop'

/** In the order in which they are offered, those that the store can take part in first. */
export function orderedActivities(activities: ActivityRecord[]): ActivityRecord[] {
  // Zero or a missing sort goes last. Equal places are caught before the subtraction, since
  // Infinity minus Infinity is NaN and gives no order.
  const place = ({ sort }: ActivityRecord) => sort || Infinity
  return activities
    .filter(({ sort = 0 }) => sort >= 0)
    .toSorted(
      (one, other) =>
        Number(!!other.passThreshold) - Number(!!one.passThreshold) ||
        (place(one) === place(other) ? 0 : place(one) - place(other)),
    )
}

/** Puts one goods into the cart: under which activity, how many at its price, and how many at the normal one. */
export function useAddCart(origin: () => CartOrigin, done: (count: number) => void) {
  const dialogs = useBuyDialogs()
  const isOpen = ref(false)
  const goods = shallowRef<CartGoods>()
  /** On a slow line the buyer may close the pop-up before it is done, and open it for other goods. */
  const { isBusy, run } = useAction(() => isOpen.value && goods.value)
  // Shallow, so an activity comes back as the very object that was set and not as a proxy;
  // `choose` compares by identity.
  const choices = shallowRef<ActivityRecord[]>([])
  const chosen = shallowRef<ActivityRecord>()
  const cartNum = ref(0)
  // Contained in `cartNum`, not added to it: 12 with 10 here means 2 at the normal price.
  const activityCount = ref(0)
  const isFull = ref(false)
  /** The buyer has agreed to pay the normal price for what is beyond the activity's limit. */
  let hasAgreed = false
  /** The quantity before the change that is being made. */
  let settled = 0

  const terms = computed((): ActivityTerms => chosen.value ?? {})
  // Worked out when first read, so the assertion holds as long as nothing reads it before `show`.
  const limits = computed(() => limitsOf(goods.value!, terms.value))
  const least = computed(() => (chosen.value ? limits.value.activityMin : limits.value.normalMin))
  const inCart = () => (goods.value?.buyCount ?? 0) > 0

  function show(record: CartGoods, offered: OfferedActivities = { activities: [] }) {
    const { ladder, activities } = offersFor(record, offered.activities)
    choices.value = orderedActivities(activities)
    const isLine = origin() === 'cart'
    // A copy, which leaves the caller's record alone. For a cart line the two parts are added up,
    // so 3 and 4 open as 7.
    goods.value = {
      ...record,
      priceLadder: ladder,
      buyCount: record.buyCount + (isLine ? (record.activityCount ?? 0) : 0),
    }
    const reachable = choices.value.filter(({ passThreshold }) => passThreshold)
    // A cart line prefers the sub-activity it is under, then the caller's choice, then the first
    // one offered. If that one is out of reach, the first reachable activity is taken, and with
    // none the goods is sold without an activity.
    const wanted = (isLine && record.subActivityId) || offered.subActivityId || offered.activities[0]?.subActivityId
    chosen.value = reachable.find(({ subActivityId }) => subActivityId === wanted) ?? reachable[0]
    $manualRefreshOrder()

    isFull.value = false
    const { buyCount } = goods.value
    // Must come after `goods` and `chosen` are set, since `least` and the limits are derived from
    // them.
    cartNum.value = settled = buyCount || least.value
    activityCount.value = Math.min(cartNum.value, limits.value.activityMax)
    // More in the cart than the activity allows means the buyer went beyond it before, so the
    // question isn't repeated.
    hasAgreed = inCart() && buyCount > activityCount.value
    isOpen.value = true
    if (!cartNum.value && !chosen.value && !isLine) changeNumber(limits.value.normal.purchaseNumber, 'update')
  }

  const isPlusDisabled = computed(() => isFull.value || limits.value.max <= cartNum.value)

  function step(kind: 'add' | 'minus') {
    const line = steppedLine(goods.value!, terms.value, limits.value, cartNum.value)
    // `changeNumber` takes a difference for "add" and "minus" but a whole quantity for "update",
    // hence the sign.
    changeNumber(
      kind === 'add' ? purchaseMethod.getPlusStepNumber(line) : -purchaseMethod.getMinusStepNumber(line),
      kind,
    )
  }

  /** The activity's part fills first. Going beyond it needs the buyer's consent once. */
  function changeNumber(value: number, kind: PurchaseType, isSwitching = false) {
    const { activityMax, max, activity } = limits.value
    const target = kind === 'update' ? value : cartNum.value + value
    const before = settled
    isFull.value = false
    // Back at the limit or below, the consent lapses and going beyond it needs a new one.
    if (target <= activityMax || isSwitching) hasAgreed = false

    // Without consent, a quantity that began within the limit is fitted to the activity alone. A
    // switch also comes here, whatever the quantity was before.
    if (isSwitching || (chosen.value && !hasAgreed && before <= activityMax)) {
      const { cartNum: fitted, type } = fitPart(
        'activity',
        kind,
        target,
        goods.value!,
        terms.value,
        limits.value,
        false,
      )
      // When the activity's stock is the smaller one, more can still be had at the normal price,
      // so the buyer is asked. Otherwise the goods itself has run out and a message is enough.
      const isActivityShort = activity.stock < goods.value!.stock
      const isAtLimit = type === CountNote.OrderLimit || (type === CountNote.Largest && isActivityShort)
      // The quantity to reach after consent: the typed one, or one step past the limit, such as 11
      // for a limit of 10 and a step of 1.
      const beyond =
        kind === 'update'
          ? target
          : activityMax +
            purchaseMethod.getPlusStepNumber(steppedLine(goods.value!, terms.value, limits.value, activityMax))
      cartNum.value = activityCount.value = settled = fitted
      // Reaching the limit just stops there; the question comes with the next attempt. It isn't
      // awaited, so the quantity rests at the limit while the dialog is open.
      if (isAtLimit && before === activityMax && !isSwitching) void askBeyond(beyond)
      else if (type === CountNote.Largest && !isActivityShort) sayFull('已达到最大加购数')
      return
    }
    // Coming from beyond the limit, a change that would land below it leaves the quantity as it
    // is.
    if (chosen.value && target < activityMax) return
    // Only the excess is fitted to the normal terms: a target of 12 with a limit of 10 fits 2 and
    // adds the 10 back.
    const part = target - activityMax
    const { cartNum: fitted, type } = part
      ? fitPart('normal', kind, part, goods.value!, terms.value, limits.value, false)
      : { cartNum: 0, type: 0 }
    activityCount.value = activityMax
    cartNum.value = settled = chosen.value ? Math.min(fitted + activityMax, max) : fitted
    if (type === CountNote.Largest || target >= stockOf(goods.value!, terms.value)) sayFull('已达到最大加购数')
    else if (type === CountNote.OrderLimit) sayFull(`单笔订单限购(${max}${goods.value!.unit || '盒'})`)
  }

  function sayFull(text: string) {
    toast(text)
    isFull.value = true
  }

  async function askBeyond(target: number) {
    const isAgreed = await (await dialogs())?.askLimit()
    // A pop-up closed during the question counts as a refusal.
    if (!isAgreed || !isOpen.value) return
    // Has to be set before the change, or `changeNumber` would stop at the limit and ask again.
    hasAgreed = true
    changeNumber(target - cartNum.value, 'add')
  }

  /** Another activity takes as much of the quantity as it can; the buyer hears of it when that is less. */
  function choose(activity: ActivityRecord) {
    if (!activity.passThreshold || activity === chosen.value) return
    chosen.value = activity
    if (origin() === 'cart') return
    const before = cartNum.value
    changeNumber(before, 'update', true)
    if (cartNum.value !== before) toast('因活动加购规则不一致已为您自动计算加购数量')
  }

  async function type() {
    const typed = await (await dialogs())?.askNumber(cartNum.value, (value) => value)
    if (typed === undefined || !isOpen.value) return
    const value = Math.max(typed, least.value)
    // Lets a lower number through: with 12 on show, a limit of 10 and 8 typed, `changeNumber`
    // would otherwise ignore it as coming from beyond the limit.
    if (typed < limits.value.activityMax) settled = value
    changeNumber(value, 'update')
  }

  // --- what it costs ---
  const priceLimit = computed(() => {
    const { priceLadder, price } = goods.value!
    if (chosen.value) return unitPriceUnder(chosen.value, goods.value!)
    return (origin() === 'detail' ? ladderPrice(priceLadder, cartNum.value) : undefined) ?? price
  })
  const sums = computed(() => {
    // Under an activity `priceLimit` is the activity's price, so the rest needs the goods' own.
    // Ten at 15 and two at 20 make 150 + 40 = 190.
    const normal = chosen.value ? goods.value!.price : priceLimit.value
    const activity = mul(priceLimit.value, activityCount.value)
    const rest = mul(normal, cartNum.value - activityCount.value)
    return { activity, rest, total: add(activity, rest) }
  })

  // --- into the cart ---
  async function put(isWanted: () => boolean, isResent = false) {
    // Held on to, because `goods` may be replaced while the request is under way.
    const record = goods.value!
    if (!inCart() && $store.cartcount >= cartLimitGoodsCount) return purchaseMethod.commodityTypeLimitAlert()
    // From the cart, the first request just moves the line to the chosen activity. When it is sent
    // again after consent, it goes to the quantity path with the count.
    const isSwitch = origin() === 'cart' && !isResent
    const { id: activityId = '', subActivityId = '' } = terms.value
    const body = { commodityId: record.id, activityId, subActivityId, isHavePrompted: hasAgreed }
    const quantity = { countNew: cartNum.value, isControl: false }
    const result = await changeCart({
      goods: record,
      path: isSwitch ? cartPaths.activity : cartPaths.quantity,
      body: isSwitch ? body : { ...body, ...quantity },
      shown: cartNum.value,
      from,
    })
    if (!result) return
    // Reported before the code is looked at, so the caller learns the count even when a limit was
    // hit.
    done(result.buyCount + result.activityCount)
    const isOverKinds = result.code === CartCode.OverKindsLimit
    if (!isOverKinds && result.code !== CartCode.OverActivityLimit) {
      if (result.code === CartCode.NoActivityStock) toast('活动库存为0,已按原价加购')
      // By now the pop-up may show another goods, and then it has to stay open.
      if (goods.value === record) isOpen.value = false
    } else if (isWanted()) {
      hasAgreed = !!(await (await dialogs(isWanted))?.askLimit(isOverKinds ? result : undefined))
      // The second request carries the consent as `isHavePrompted`; a refusal ends here with the
      // pop-up still open.
      if (hasAgreed) await put(isWanted, true)
    }
  }

  return {
    isOpen,
    isBusy,
    goods,
    choices,
    chosen,
    cartNum,
    activityCount,
    limits,
    isPlusDisabled,
    least,
    priceLimit,
    sums,
    show,
    step,
    type,
    choose,
    confirm: () => run(put),
    stock: computed(() => stockOf(goods.value!, terms.value)),
  }
}
