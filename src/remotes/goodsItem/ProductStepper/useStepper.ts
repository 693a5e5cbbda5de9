import { cartCountOf, cartEntryOf, isCountPending } from '@/core/cartCounts'
import {
  CartCode,
  cartLimitGoodsCount,
  type ActivityRecord,
  type CartQuantityRequest,
  type Commodity,
} from '@/core/commerce'
import { $omitEvt } from '@/core/events'
import { toast } from '@/core/feedback'
import { purchaseMethod, type PurchaseType } from '@/core/quantity'
import { $store } from '@/core/store'
import { activity as activities } from '@/remotes/activityUtils'
import { begin, whileLoading } from '@/shell/screen'
import { checkTouristAction } from '@/shell/touristGuard'
import { computed } from 'vue'
import { cartPaths, changeCart, type CartAnswer } from '../buying/cartChanges'
import { exclusiveFlags, isForExclusiveSale, renewalOf, type Placed } from '../buying/exclusiveSale'
import { askFiling, needsFiling } from '../buying/filing'
import { limitsOf, mostOf, nextCount, steppedLine, type ActivityTerms } from '../buying/lineLimits'
import { useBuyDialogs } from '../dialogs/buyDialogs'
import type { CartOrigin } from '../ProductAddCartPopup/useAddCart'

export interface StepperProps extends Placed {
  /** Its `buyCount` follows what lies in the cart. */
  product: Commodity
  /** The activity under which the goods is offered here. */
  activityInfo?: ActivityRecord | null
  /** The zone of one activity in which the control stands; both or none. */
  activityId?: string
  subActivityId?: string
  addCarUrl?: string
  isControlTheme?: boolean
}

const from = 'productStepper'

/** Buys one goods from its card: how many lie in the cart, and what a tap on plus, minus or the number does. */
export function useStepper(props: Readonly<StepperProps>, file: () => void) {
  const dialogs = useBuyDialogs()
  const { count, isFull, renewal } = stepperOf(props, dialogs, file)
  /** In a long list a row may show another goods before the platform has answered for the one that was tapped. */
  const tapped = () => stepperOf({ ...props }, dialogs, file)
  return {
    count,
    isFull,
    renewal,
    tap: (kind: 'add' | 'minus') => tapped().tap(kind),
    type: () => tapped().type(),
    choose: () => tapped().choose(),
  }
}

function stepperOf(props: Readonly<StepperProps>, dialogs: ReturnType<typeof useBuyDialogs>, file: () => void) {
  const count = computed(() => cartCountOf(props.product))
  const zone = () =>
    props.activityId && props.subActivityId
      ? { activityId: props.activityId, subActivityId: props.subActivityId }
      : undefined
  const offered = (): ActivityTerms => (isForExclusiveSale(props) ? {} : (props.activityInfo ?? {}))
  /** Goods that lie in the cart at their normal price stay there, also in an activity's zone. */
  const limiting = (): ActivityTerms =>
    zone() && count.value && !cartEntryOf(props.product).subActivityId ? {} : offered()

  const isFull = computed(() => {
    const { activityId } = cartEntryOf(props.product)
    if (offered().hasMoreActivity && props.activityId !== activityId) return false
    return mostOf(props.product, limiting()).max <= count.value
  })

  const renewal = computed(() => renewalOf(props.product.controlInfo, count.value, props))

  // --- changing the cart ---
  function keepOnRecord() {
    const { product } = props
    if (isCountPending(product.id)) return
    const {
      count: buyCount,
      activityId: shoppingActivityId,
      subActivityId: shoppingSubActivityId,
    } = cartEntryOf(product)
    Object.assign(product, { buyCount, shoppingActivityId, shoppingSubActivityId })
  }

  /** The platform's word on what can be had from now on. */
  function takeTerms(result: CartAnswer) {
    const {
      stock,
      maxNumber,
      middlePackaging,
      packageQuantity,
      isAutoPackageQuantity,
      autoPackageQuantityValue,
      isAutoMiddlePackaging,
      autoMiddlePackagingValue,
    } = result
    const terms = {
      stock,
      maxNumber,
      middlePackaging,
      packageQuantity,
      isAutoPackageQuantity,
      autoPackageQuantityValue,
      isAutoMiddlePackaging,
      autoMiddlePackagingValue,
    }
    for (const [key, value] of Object.entries(terms))
      if (value !== undefined && value !== null) Object.assign(props.product, { [key]: value })
  }

  async function clear() {
    const { product } = props
    await changeCart({ goods: product, path: cartPaths.clear, body: { commodityIds: [product.id] }, shown: 0, from })
    keepOnRecord()
  }

  async function send(countNew: number, kind: PurchaseType, isHavePrompted: boolean) {
    const { product, addCarUrl = cartPaths.quantity } = props
    const { id: activityId = '', subActivityId = '', activityMax } = { ...offered(), ...mostOf(product, limiting()) }
    const body: CartQuantityRequest = {
      commodityId: product.id,
      countNew,
      isControl: false,
      activityId,
      subActivityId,
      isFirstControl: false,
      isHavePrompted,
    }
    const renews = renewal.value?.isShown
    if (isForExclusiveSale(props))
      Object.assign(body, {
        activityId: null,
        subActivityId: null,
        ...exclusiveFlags(product.controlInfo, count.value, props),
      })
    // What the platform will ask about isn't shown as if it were there.
    const needsConsent = !!activityId && !isHavePrompted && activityMax > 0 && countNew > activityMax
    const isWanted = begin()
    const changed = changeCart({
      goods: product,
      path: addCarUrl,
      body,
      shown: needsConsent ? Math.max(count.value, activityMax) : countNew,
      from,
    })
    const result = await (needsConsent ? whileLoading(changed) : changed)
    keepOnRecord()
    if (!result) return
    takeTerms(result)
    if (!isWanted()) return
    const total = result.buyCount + result.activityCount
    if (renews && total < (product.continueToControllCount ?? 0)) toast('当前加购最大数量不能满足专销品续期条件')
    else if (kind !== 'minus' && result.code === CartCode.Done && total < countNew) toast('已达到最大加购数')
    if (offered().id) await decide(result, isWanted)
  }

  /** What the activity didn't take, the buyer may have at the normal price. */
  async function decide(result: CartAnswer, isWanted: () => boolean) {
    if (result.code === CartCode.NoActivityStock) return toast('活动库存为0,已按原价加购')
    if (result.code !== CartCode.OverActivityLimit && result.code !== CartCode.OverKindsLimit) return
    const isOverKinds = result.code === CartCode.OverKindsLimit
    const isAgreed = await (await dialogs(isWanted))?.askLimit(isOverKinds ? result : undefined)
    if (isAgreed)
      await change('update', result.inputBuyCount ?? 0, { isAgreed, activity: isOverKinds ? {} : limiting() })
  }

  async function change(kind: PurchaseType, by: number, { isAgreed = false, activity = limiting() } = {}) {
    const { product } = props
    const now = count.value
    if (!now && kind === 'add' && $store.cartcount >= cartLimitGoodsCount)
      return purchaseMethod.commodityTypeLimitAlert()
    const limits = limitsOf(product, activity)
    const next = nextCount(kind, by, now, product, activity, limits)
    toast(next.notice)
    if (!next.count) return now ? clear() : undefined
    const liesAtNormalPrice = now > 0 && !cartEntryOf(product).subActivityId
    await send(
      next.count,
      kind,
      isAgreed || kind === 'minus' || now > limits.activityMax || now === limits.max || liesAtNormalPrice,
    )
  }

  // --- questions before a change ---
  /**
   * Opens the pop-up in which activity and quantity are chosen. Without `all`, the activity offered here is the only
   * choice.
   */
  async function showCart(all: boolean, origin: CartOrigin = 'list') {
    const { product } = props
    const here = offered()
    const isWanted = begin()
    const known = all
      ? (await activities.getActivityWithGoodsId(product.id)).activities
      : here.id
        ? [here as ActivityRecord]
        : []
    const popup = await dialogs(isWanted)
    if (!popup) return
    const inCart = cartEntryOf(product).subActivityId
    // On its own page the buyer has just looked at one of them.
    const subActivityId = (origin === 'detail' ? here.subActivityId || inCart : inCart || here.subActivityId) ?? ''
    $omitEvt('productPopupIsShow', { from, show: true })
    await popup.showCart(
      { ...product, buyCount: count.value },
      { activityId: here.activityId ?? '', subActivityId, activities: known },
      origin,
      keepOnRecord,
    )
  }

  /** Whether the quantity may change here; otherwise the buyer has something to choose or to learn first. */
  function gate(): boolean | Promise<boolean> {
    if (isForExclusiveSale(props)) return true
    const activity = offered()
    const here = zone()
    if (here) {
      if (activity.passThreshold === false)
        return dialogs().then((popup) => (popup?.showThreshold({ id: here.activityId }), false))
      const { activityId, subActivityId } = cartEntryOf(props.product)
      const isElsewhere =
        (activityId && activityId !== here.activityId) || (subActivityId && subActivityId !== here.subActivityId)
      return isElsewhere ? moveHere(here).then(() => false) : true
    }
    if (activity.hasMoreActivity) return showCart(true).then(() => false)
    if (activity.id && !activity.passThreshold) return showCart(false).then(() => false)
    return true
  }

  async function moveHere(here: { activityId: string; subActivityId: string }) {
    const { product } = props
    if (!(await (await dialogs())?.askChange())) return
    const isWanted = begin()
    const body = { commodityId: product.id, ...here, isHavePrompted: false }
    const result = await changeCart({ goods: product, path: cartPaths.activity, body, shown: count.value, from })
    keepOnRecord()
    if (!result) return
    takeTerms(result)
    if (isWanted()) await decide(result, isWanted)
  }

  const mayBuy = () => !needsFiling(props.product) || count.value > 0 || askFiling(props.product, dialogs, file)

  async function tap(kind: 'add' | 'minus') {
    if (!checkTouristAction()) return
    const { product } = props
    // Where there is no question, the number changes with the tap itself.
    const may = mayBuy()
    if (may !== true && !(await may)) return
    const open = gate()
    if (open !== true && !(await open)) return
    const activity = limiting()
    const line = steppedLine(product, activity, limitsOf(product, activity), count.value)
    await change(
      kind,
      kind === 'add' ? purchaseMethod.getPlusStepNumber(line) : -purchaseMethod.getMinusStepNumber(line),
    )
  }

  /** What can be had of a typed number, without an activity. */
  function fitTyped(typed: number) {
    const { product } = props
    if (limiting().id) return typed
    const { normal, normalMax } = limitsOf(product, {})
    if (typed > normalMax)
      toast(
        normal.maxNumber && normal.maxNumber < normal.stock
          ? `单笔订单限购(${normal.maxNumber}${product.unit || '盒'})`
          : '已达到最大加购数',
      )
    return purchaseMethod.toAddCarCheckLimit(typed, normal.purchaseNumber, normal.stepNumber, normalMax)
  }

  return {
    count,
    isFull,
    renewal,
    tap,
    /** For a button in place of the quantity: everything is chosen in the pop-up. */
    async choose() {
      if (checkTouristAction() && (await mayBuy())) await showCart(!zone(), 'detail')
    },
    async type() {
      if (!checkTouristAction()) return
      const open = gate()
      if (open !== true && !(await open)) return
      const typed = await (await dialogs())?.askNumber(count.value, fitTyped)
      if (typed !== undefined) await change('update', typed)
    },
  }
}
