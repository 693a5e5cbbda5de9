/*
 * Holds the state of a quantity sheet and sends the confirmed quantity to the server. showCart has
 * to come first: it sets the goods, the cart to fill and the limits that step, type and
 * confirmCart rely on. The opening number, the steps and a typed number all pass through
 * changeNumber, which fits them to the agreement. confirmCart checks the stock once more, sends,
 * reports the new count through added and closes the sheet.
 */
import { cartCountOf } from '@/core/cartCounts'
import { ACTIVITY_TYPE, type CartCountRequest, type CartCountResult, type Commodity } from '@/core/commerce'
import { toast } from '@/core/feedback'
import { mul } from '@/core/money'
import { useAction } from '@/shell/screen'
import { computed, ref, shallowRef } from 'vue'
import { cartPaths, changeCart } from '../buying/cartChanges'
import { storeCart } from '../buying/storeCart'
import { useBuyDialogs } from '../dialogs/buyDialogs'
import { agreementFor, fitCount, mostOfOffer, type OfferTerms } from './listCount'

/** A goods as lists wrap it. */
export interface ListedGoods {
  commodityInfomation: Commodity
  /** The quantity last confirmed. */
  cartNum?: number
}

/** Puts a goods of a list into the cart: the buyer's own, or that of a store for which a salesman orders. */
export function useListCart(added: (count: number) => void) {
  const dialogs = useBuyDialogs()
  const { isBusy: loading, run } = useAction()
  const show = ref(false)
  const cartNum = ref(1)
  const product = shallowRef<ListedGoods>()
  const customerId = ref('')
  const activity = shallowRef<OfferTerms>()
  const purchaseAgreement = ref({ stepLengthNumber: 1, maxNumber: 0, purchaseNumber: 1 })

  const goods = computed(() => product.value?.commodityInfomation)
  const unit = computed(() => goods.value?.unit || '盒')
  const price = computed(() => goods.value?.priceLimit || goods.value?.price || 0)

  const sayLimit = (most: number) => toast(`单笔订单限购（${most}${unit.value}）`)

  function changeNumber(value: number) {
    const { count, isAtLimit } = fitCount(value, purchaseAgreement.value)
    if (isAtLimit) sayLimit(purchaseAgreement.value.maxNumber)
    cartNum.value = count
  }

  /** The goods may have sold while the sheet was open. */
  function refuse({ stock, maxNumber }: Commodity) {
    // A maxNumber of null or 0 sets no limit here, whereas a stock of 0 refuses any quantity above
    // it.
    if (cartNum.value > stock) toast(`购买商品数量超过了该商品库存，库存余（${stock}）`)
    else if (maxNumber && cartNum.value > maxNumber) sayLimit(maxNumber)
    else return false
    return true
  }

  // Gives the quantity the cart holds afterwards, or undefined when the change didn't go through,
  // which leaves the sheet open.
  async function send({ id, buyCount }: Commodity): Promise<number | undefined> {
    // countNew is the whole quantity wanted, not the difference to countOld.
    const body: CartCountRequest = {
      commodityId: id,
      countOld: buyCount,
      countNew: cartNum.value,
      isIncrease: false,
      price: price.value,
      isStep: false,
      ...(activity.value?.id && { activityId: activity.value.id }),
    }
    if (!customerId.value) {
      const change = { goods: goods.value!, path: cartPaths.count, body, shown: cartNum.value, from: 'productListCart' }
      const result = await changeCart(change)
      // Pieces at the normal price and at the activity's are counted apart, and the sheet reports
      // their sum.
      return result && result.buyCount + result.activityCount
    }
    // Another store's cart: neither the badge nor the cards here count it.
    const path = '/usecase/order/salesman-shoppingcart/cart-quantity'
    const answer = await storeCart().change<CartCountResult>(path, { ...body, customerId: customerId.value })
    if (!answer.success) toast(answer.msg || '网络不稳定，请重试')
    return answer.success ? answer.data.count : undefined
  }

  return {
    show,
    loading,
    cartNum,
    goods,
    unit,
    price,
    purchaseAgreement,
    sumPrice: computed(() => mul(cartNum.value, price.value)),
    struck: computed(() => {
      const isReduction = activity.value?.activityType === ACTIVITY_TYPE.FullReduction
      return isReduction || price.value === goods.value?.price ? undefined : goods.value?.price
    }),

    // With 10 as least, steps of 5 and 33 as most, adding at 30 gives 33 and says the limit;
    // taking away at 33 gives 28, which fitCount brings to 30.
    step(kind: 'add' | 'minus') {
      const { stepLengthNumber, maxNumber, purchaseNumber } = purchaseAgreement.value
      changeNumber(
        kind === 'add'
          ? Math.min(cartNum.value + stepLengthNumber, maxNumber)
          : Math.max(cartNum.value - stepLengthNumber, purchaseNumber),
      )
    },

    showCart(served: string | null | undefined, wrapped: ListedGoods, offer?: OfferTerms) {
      const record = wrapped.commodityInfomation
      product.value = wrapped
      customerId.value = served ?? ''
      activity.value = offer
      purchaseAgreement.value = agreementFor(record, offer)
      if (offer?.activityType) offer.maxNumber = mostOfOffer(offer)
      show.value = true
      // For another store the quantity comes from the record's buyCount, as cartCountOf tells of
      // the buyer's own cart. A goods not in the cart yet starts at its least quantity.
      const inCart = served ? record.buyCount : cartCountOf(record)
      changeNumber(inCart || purchaseAgreement.value.purchaseNumber)
    },

    async type() {
      const typed = await (await dialogs())?.askNumber(cartNum.value, (value) => value)
      // The sheet may have been closed while the number was asked for; then the answer is dropped.
      if (typed !== undefined && show.value) changeNumber(typed)
    },

    confirmCart: () =>
      run(async () => {
        if (refuse(goods.value!)) return
        product.value!.cartNum = cartNum.value
        const count = await send(goods.value!)
        if (count === undefined) return
        added(count)
        show.value = false
      }),
  }
}
