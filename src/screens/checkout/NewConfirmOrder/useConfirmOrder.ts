/*
 * Gathers what the confirm-order page shows and does into one flat object, built from smaller
 * composables during setup. The worked order comes first, because guarantee, deductions, receiving
 * and submission all work through it, and submission comes last, because it also draws on the
 * invoicing, guarantee and deductions. The page handle and the caller's pop-ups are passed down to
 * those that use them.
 */
import { readAtOnce } from '@/core/request'
import { $auth } from '@/core/session'
import { _back, _remove } from '@/shell/navigation'
import { useScreen } from '@/shell/screen'
import { computed, onMounted, ref, shallowRef } from 'vue'
import type { Page } from './orderAnswers'
import { matchedExchange, refusesRebate } from './orderView'
import type { ConfirmOrderAttrs, ExchangeChoice } from './types'
import { useDeductions } from './useDeductions'
import { useGuarantee } from './useGuarantee'
import { useInvoicing } from './useInvoicing'
import { useReceiving } from './useReceiving'
import { useSubmission } from './useSubmission'
import { useWorkedOrder } from './useWorkedOrder'

/** The pop-ups of the page that open by a call. */
export interface Popups {
  toggleUnitChooser(): void
  showNotAlone(): void
  /**
   * Type 1 says that the order has moved to another step of its activity, 2 that it has no step
   * left.
   */
  showFeesChanged(type: number): void
}

function usePage(): { page: Page; later: ReturnType<typeof useScreen>['later'] } {
  const { page, isTop, later, alert, confirm } = useScreen()
  const isOpen = () => !page?.leaving
  const backToCart = () => {
    // Going back would close whatever is on top, so a covered page takes out its own entry
    // instead; one that is already leaving does nothing.
    if (isTop()) _back(true)
    else if (isOpen()) _remove('NewConfirmOrder')
  }
  return { later, page: { isOpen, backToCart, alert, confirm } }
}

/** Asks once; what fails leaves the value as it is. */
function useAnswer<T>(path: string, initial: T, params?: Record<string, unknown>) {
  const value = shallowRef(initial)
  void readAtOnce<T>(path, params).then(({ success, data }) => {
    // A falsy answer also keeps the initial value, so a flag asked for this way has to start as
    // false.
    if (success && data) value.value = data
  })
  return value
}

/** All that the confirm-order page knows and can do: one of these a page. */
export function useConfirmOrder(attrs: ConfirmOrderAttrs, popups: Popups) {
  const { page, later } = usePage()
  const isBloodAnalyseStore = useAnswer('/query/basics/division/is-ledger', false)
  const luckyDrawPrizeList = useAnswer<{ count: number }[]>('/query/order/prize/commodity', [], {
    customerId: $auth.getCustomerId(),
  })

  const worked = useWorkedOrder(attrs, page)
  const guarantee = useGuarantee(worked, page)
  const deductions = useDeductions(worked, guarantee.isGuaranteed, popups.showFeesChanged)
  const invoicing = useInvoicing(page, later, popups.toggleUnitChooser)
  const receiving = useReceiving(worked, page)
  onMounted(invoicing.getCustomerList)

  // handlePickedData finds the activity to change by this id; the order's other activities are
  // carried over as they are.
  const exchange = computed(() => matchedExchange(worked.order.value))
  /** The chosen exchange goods take the place of those that the order held. */
  const handlePickedData = ({ filterDataList }: ExchangeChoice) =>
    worked.rework((now) => ({
      ...now,
      picks: filterDataList,
      params: {
        ...now.params,
        activities: worked.order.value.activities.map((one) =>
          one.id === exchange.value?.activity.id
            ? { ...one, freebies: filterDataList.map(({ id, count }) => ({ id, count })) }
            : one,
        ),
      },
    }))

  const submission = useSubmission(
    {
      worked,
      invoicing,
      guarantee,
      // Passed as functions, so submission reads the value of the moment and not the one at setup.
      exchange: () => exchange.value,
      isUseBalances: () => deductions.isUseBalances.value,
      isLedger: () => isBloodAnalyseStore.value,
      settledLines: attrs.order.commodities,
      cartParam: attrs.cartParam,
      showNotAlone: popups.showNotAlone,
    },
    page,
  )

  // Later spreads win over earlier keys of the same name, so the names must stay distinct across
  // the composables.
  const { OrderInfo, choices, returnOfMoneyTxt, isSysChooseCoupon } = worked
  return {
    OrderInfo,
    returnOfMoneyTxt,
    isSysChooseCoupon,
    isBloodAnalyseStore,
    luckyDrawPrizeList,
    exchange,
    handlePickedData,
    getCreateOrderInfoParams: computed(() => choices.value.params),
    matchedOrderExchangePickedDataWithPrice: computed(() => choices.value.picks),
    discountCode: computed(() => choices.value.discountCode),
    wuliu: computed(() => choices.value.delivery),
    isTrailOrder: refusesRebate(attrs.order),
    // Going on without exchange goods is a pick of nothing: picks and the activity's freebies both
    // become empty lists.
    exchangeConfirmOrder: () => handlePickedData({ filterDataList: [], exchangeFees: 0 }),
    /** The gifts of a service stay on offer for a while. */
    IsOver: ref(false),
    ...guarantee,
    ...deductions,
    ...invoicing,
    ...receiving,
    ...submission,
  }
}

export type ConfirmOrderState = ReturnType<typeof useConfirmOrder>
