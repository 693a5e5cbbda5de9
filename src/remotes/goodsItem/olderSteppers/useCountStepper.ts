import { cartCountOf, isCountPending } from '@/core/cartCounts'
import type { CartCountRequest, Commodity } from '@/core/commerce'
import { toast } from '@/core/feedback'
import { begin } from '@/shell/screen'
import { computed, shallowRef, watch } from 'vue'
import { cartPaths, changeCart } from '../buying/cartChanges'
import { exclusiveFlags, renewalOf, type Placed } from '../buying/exclusiveSale'
import { orderLimit } from '../buying/lineLimits'
import { useBuyDialogs } from '../dialogs/buyDialogs'
import { changedCount, typedCount } from './stepCount'

/** A change that the card makes itself, or hands back to be made. */
export interface HandedChange {
  ProductSKUId: string
  step: number
  type?: 'add' | 'update' | ''
}

type Counted = Pick<Commodity, 'id' | 'buyCount' | 'stock' | 'maxNumber'> &
  Partial<Pick<Commodity, 'unit' | 'controlInfo' | 'continueToControllCount'>>

export interface CountStepperProps<T extends Counted = Counted> extends Placed {
  /** Its `buyCount` follows what lies in the cart. */
  product: T
  /** By how much a tap changes the quantity. */
  step?: number
  /** The least that the cart may hold. */
  purchaseNumber?: number | string
  /** False: the card makes the changes. */
  isAccord?: boolean
  /** The change that is made once `isPrice` turns true. */
  toAddCarVal?: HandedChange | null
  isPrice?: boolean
  addCarUrl?: string
  isControlTheme?: boolean
}

/** What a stepper sends: a change of the quantity, and a removal. */
interface Requests {
  change(): Omit<CartCountRequest, 'countNew'>
  clear(): { setMealIds: string[] } | { commodityIds: string[] }
}

const from = 'productStepper'

/**
 * Changes how many of a goods or a package lie in the cart, by a fixed step: the steppers of the zones whose goods know
 * no activity of their own.
 */
export function useCountStepper(
  props: Readonly<CountStepperProps> & { addCarUrl: string },
  requests: Requests,
  hand: (change?: HandedChange) => void,
) {
  const dialogs = useBuyDialogs()
  const count = computed(() => cartCountOf(props.product))
  const renewal = computed(() => renewalOf(props.product.controlInfo, count.value, props))
  const terms = () => ({
    purchaseNumber: Number(props.purchaseNumber) || 1,
    step: props.step || 1,
    maxNumber: props.product.maxNumber,
    stock: props.product.stock,
  })

  /** The most that the cart takes, by the platform's last word. */
  const total = shallowRef({ id: '', most: 0 })
  const isFull = computed(
    () =>
      count.value >= orderLimit(props.product) ||
      (total.value.id === props.product.id && count.value >= total.value.most),
  )

  const sayLimit = () => toast(`单笔订单限购（${props.product.maxNumber}${props.product.unit || '盒'}）`)

  async function send(countNew: number, isStep: boolean) {
    const { product } = props
    const now = count.value
    const flags = exclusiveFlags(product.controlInfo, now, props)
    const isWanted = begin()
    const renews = renewal.value?.isShown
    const result = await changeCart({
      goods: product,
      path: props.addCarUrl,
      body: {
        ...requests.change(),
        countOld: now,
        countNew,
        isStep,
        isIncrease: isStep && countNew > now,
        ...(flags.isControl && flags),
      },
      shown: countNew,
      from,
    })
    if (!isCountPending(product.id)) product.buyCount = cartCountOf(product)
    if (!result) return
    if (result.totalNumber !== undefined) total.value = { id: product.id, most: result.totalNumber }
    if (renews && result.buyCount < (product.continueToControllCount ?? 0) && isWanted())
      toast('当前加购最大数量不能满足专销品续期条件')
  }

  async function clear() {
    const { product } = props
    await changeCart({ goods: product, path: cartPaths.clear, body: requests.clear(), shown: 0, from })
    if (!isCountPending(product.id)) product.buyCount = cartCountOf(product)
  }

  async function change(by: number, type: HandedChange['type'], isStep = false) {
    const now = count.value
    const { maxNumber } = props.product
    const wanted = type === 'update' ? by : now + by
    if (maxNumber && wanted > Math.max(maxNumber, now)) sayLimit()
    const next = changedCount(type || 'minus', wanted, now, terms())
    if (next === now) return
    if (next || type === 'update') await send(next, isStep)
    else await clear()
  }

  watch(
    () => props.isPrice,
    (isReady) => {
      const handed = props.toAddCarVal
      if (isReady && handed && String(handed.ProductSKUId) === String(props.product.id))
        void change(handed.step, handed.type)
    },
  )

  return {
    count,
    isFull,
    renewal,
    async tap(kind: 'add' | 'minus') {
      const type = kind === 'add' ? kind : ''
      const step = kind === 'add' ? terms().step : -terms().step
      if (props.isAccord) await change(step, type, true)
      else hand({ step, type, ProductSKUId: props.product.id })
    },
    async type() {
      if (!props.isAccord) return hand()
      const fit = (typed: number) => {
        const { count: fitted, isLimited } = typedCount(typed, terms())
        if (isLimited) sayLimit()
        return fitted
      }
      const typed = await (await dialogs())?.askNumber(count.value, fit, terms().purchaseNumber)
      if (typed !== undefined) await change(typed, 'update')
    },
  }
}
