/*
 * Loads an order for its details screen and keeps the state that the screen shows. Details,
 * payments and the ledger flag are requested side by side on creation; the service gift and the
 * lucky draw wait for the details, because they follow from a successful answer. `run` numbers
 * each load of the details, so that an answer overtaken by a newer load or by leaving the screen
 * is dropped. The `refreshOrderDetail` event reads details and payments again.
 */
import { $bus } from '@/core/bus'
import { toast } from '@/core/feedback'
import { add } from '@/core/money'
import type { Order, PaymentRecord } from '@/core/orders'
import { readAtOnce } from '@/core/request'
import { $auth } from '@/core/session'
import { useScreen, whileLoading } from '@/shell/screen'
import { _back } from '@/shell/navigation'
import { computed, onScopeDispose, reactive, ref, shallowRef } from 'vue'
import type { ShownOrder } from '../operatingButtons'
import type { PrizeAmounts, PrizeValue } from './amountRows'

export interface LuckyDrawPrize {
  count: number
  theWinnerId: string
  /**
   * Only prizes with this flag enter the sums; the others are still listed.
   */
  isCalculateDiscounts: boolean
  totalOriginalPrice: number
  totalActualPrice: number
  discountAmount: number
}

/**
 * The lowest `orderPayStatus` that counts as paid; higher ones do too.
 */
const PAID = 3
/**
 * A function, so that each service gets an object of its own and a change to one can't show in
 * another.
 */
const nothing = (): PrizeValue => ({ commodityNum: 0, preferential: 0 })
/**
 * Both ends count, and a missing status is 0, so no documents are requested for it.
 */
const mayHaveDocuments = ({ orderStatus = 0 }: Order) => orderStatus >= 6 && orderStatus <= 20

/** One order with its payments, and with what explains its amounts. */
export function useOrderDetails(orderId: string) {
  const { later, page, isTop } = useScreen()
  const dataInfo = shallowRef<ShownOrder>()
  const loading = ref(true)
  const dataPayInfo = shallowRef<PaymentRecord[]>([])
  const isBloodAnalyseStore = ref(false)
  const serviceGift = shallowRef({ returnOfType: 1, amout: 0 })
  const luckyDrawPrizeList = shallowRef<LuckyDrawPrize[]>([])
  // Starts at zero so that the sums in `amountRows` work before any answer has come.
  const prizes = reactive<PrizeAmounts>({
    luckyDraw: { price: 0, actual: 0, discount: 0 },
    signIn: nothing(),
    task: nothing(),
    exchange: nothing(),
  })
  // Raised by each `loadDetails` and on disposal. A load goes on only while its own number is
  // still the current one.
  let run = 0
  // Stays silent when another screen lies on top, so that its user gets no message about this
  // order.
  const say = (text?: string) => isTop() && toast(text)

  // A failed request leaves the earlier gift in place. Missing fields fall back to type 1 and
  // amount 0.
  async function loadServiceGift() {
    const { success, data, msg } = await readAtOnce<{ returnOfType: number; amout?: number }>(
      '/query/order/serviceorder-returnofmoney/getorderprescriptiongiftamout',
      { orderId },
    )
    if (success) serviceGift.value = { returnOfType: data?.returnOfType ?? 1, amout: data?.amout ?? 0 }
    else say(msg)
  }

  // A paid order asks for the prizes it took, an unpaid one for those of the customer.
  async function loadLuckyDraw({ orderPayStatus = 0 }: Order) {
    const isPaid = orderPayStatus >= PAID
    const { success, data } = isPaid
      ? await readAtOnce<LuckyDrawPrize[]>('/query/order/order/query-prize-commodity', { orderId })
      : await readAtOnce<LuckyDrawPrize[]>('/query/order/prize/commodity', { customerId: $auth.getCustomerId() })
    if (!success) return
    luckyDrawPrizeList.value = data ?? []
    // Prizes of an unpaid order are listed but don't enter its amounts.
    if (!isPaid) return
    // Of prizes at 10, 5 and 3 where the last isn't flagged, the price comes to 15.
    const counted = luckyDrawPrizeList.value.filter(({ isCalculateDiscounts }) => isCalculateDiscounts)
    const total = (field: 'totalOriginalPrice' | 'totalActualPrice' | 'discountAmount') =>
      counted.reduce((all, prize) => add(all, prize[field]), 0)
    prizes.luckyDraw = {
      price: total('totalOriginalPrice'),
      actual: total('totalActualPrice'),
      discount: total('discountAmount'),
    }
  }

  async function loadDetails() {
    const own = ++run
    const { success, data, msg } = await readAtOnce<Order | null>('/query/order/orderapp/order-app-detail', { orderId })
    // Checked after each wait, before anything is written.
    if (own !== run) return
    if (!success || !data) {
      say(msg || '订单加载失败')
      // An order that is already shown stays, though it couldn't be read again.
      if (!dataInfo.value) later(1500, () => _back())
      loading.value = false
      return
    }
    // Not awaited, so a slow gift doesn't hold up the order.
    void loadServiceGift()
    // Awaited before `dataInfo` is set, so the order appears together with its documents. If they
    // fail, the order is still shown, with an empty list.
    const documents = mayHaveDocuments(data)
      ? await readAtOnce<ShownOrder['outputPdf']>('/query/aftersale/orderoutbound/outbound-pdf-url', { orderId })
      : undefined
    if (own !== run) return
    // Spreading `false` adds nothing, so the invoice name is replaced only for type 1.
    dataInfo.value = {
      ...data,
      ...(data.invoiceType === 1 && { invoiceTypeName: '普通发票' }),
      outputPdf: documents?.success ? (documents.data ?? []) : [],
    }
    loading.value = false
    void loadLuckyDraw(data)
  }

  async function loadPayments() {
    const { success, data, msg } = await readAtOnce<PaymentRecord[]>('/query/pay/order-pay-recored', { orderId })
    if (success && data) dataPayInfo.value = data
    else say(msg)
  }

  /** After something has happened to the order. */
  const reload = () => whileLoading(Promise.all([loadDetails(), loadPayments()]), false, page)

  void loadDetails()
  void loadPayments()
  void readAtOnce<boolean>('/query/basics/division/is-ledger').then(({ success, data }) => {
    if (success) isBloodAnalyseStore.value = !!data
  })
  $bus.$on('refreshOrderDetail', reload)
  onScopeDispose(() => {
    // Makes a load that is still waiting stop at its next check.
    run++
    $bus.$off('refreshOrderDetail', reload)
  })

  return {
    dataInfo,
    loading,
    dataPayInfo,
    isBloodAnalyseStore,
    serviceGift,
    luckyDrawPrizeList,
    prizes,
    reload,
    isPaid: computed(() => (dataInfo.value?.orderPayStatus ?? 0) >= PAID),
  }
}
