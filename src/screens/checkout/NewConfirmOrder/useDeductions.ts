/*
 * Decides which deductions the buyer may open, asks before one that conflicts with the others, and
 * applies or withdraws it by having the order worked out again. Choosing goes through apply, which
 * compares the activity step before and after; withdrawing balance or rebate skips that comparison
 * and may start from parameters kept in the local cache. The coupon is first only ticked in its
 * dialog and takes effect on confirmation.
 */
import { confirm } from '@/core/feedback'
import { localCache } from '@/core/localCache'
import { readAtOnce } from '@/core/request'
import { $auth } from '@/core/session'
import { computed, ref, type Ref } from 'vue'
import { stackingQuestion, withDeduction, withParams, type Choices, type Deduction } from './stacking'
import type { OrderCoupon, OrderParams, OverlayRules, SecondaryConfirmation } from './types'
import type { WorkedOrder } from './useWorkedOrder'

/** Parameters that the app around the page may lay down for the moment when a deduction is withdrawn. */
const keptParams = { balance: 'ConfirmOrderParamsCache', rebate: 'ChooseRebate' }
/**
 * Customer and division are part of the key, so parameters kept under one account are not picked
 * up by another.
 */
const keyOf = (name: string) => `${$auth.getCustomerId()}${$auth.getDivisionId()}${name}`

function backToKept(choices: Choices, name: string): Choices {
  // Only a non-empty object counts as kept. It replaces the parameters as a whole, without
  // merging, while the choices outside them remain.
  const kept = localCache.getLocal<OrderParams>(keyOf(name))
  return kept && typeof kept === 'object' && Object.keys(kept).length ? { ...choices, params: kept } : choices
}

/** Coupon, discount code, balance and rebate money: what may be chosen, and what choosing it does to the others. */
export function useDeductions(
  worked: WorkedOrder,
  isGuaranteed: Readonly<Ref<boolean>>,
  feesChanged: (type: number) => void,
) {
  const { order, choices, heldCoupons, tickedCouponId, rework } = worked
  // Cleared during setup, so that nothing kept for an earlier page slips into this order.
  Object.values(keptParams).forEach((name) => localCache.removeLocal(keyOf(name)))

  // Remains empty until the answer is there, and for good if the request fails.
  const overlayList = ref<OverlayRules>({})
  void readAtOnce<OverlayRules>('/query/order/activity-discount-overlay').then(({ success, data }) => {
    if (success && data) overlayList.value = data
  })

  // A guarantee closes every deduction, whatever the order itself would allow.
  const isOff = (flag: keyof typeof order.value.usePreferential) =>
    computed(() => !order.value.usePreferential[flag] || isGuaranteed.value)
  const couponDisabled = isOff('isUseCoupon')
  const watchwordDisabled = isOff('isUseWatchword')

  const secondaryConfirmation: SecondaryConfirmation = async (entry, open) => {
    const message = stackingQuestion(entry, choices.value, overlayList.value)
    // Without a message nothing is asked and the entry opens at once; a refusal leaves everything
    // as it was.
    if (!message || (await confirm({ title: '温馨提示', message, confirmText: '确定', cancelText: '取消' }))) open()
  }

  /** A deduction may cost the order the step that it had reached in its activity. */
  async function apply(deduction: Deduction, value = '') {
    // A function, because the order is replaced during the rework and the step has to be read
    // afresh afterwards.
    const stepOf = () => order.value.wholeOrder?.activityGradientsId
    const before = stepOf()
    await rework((now) => withDeduction(now, deduction, value, overlayList.value), deduction)
    // From step A to B reports 1, from A to none reports 2. An order that had no step before
    // reports nothing, even if it gains one.
    if (before && stepOf() !== before) feesChanged(stepOf() ? 1 : 2)
  }

  const show_coupon = ref(false)
  const discountCodeDialogVisible = ref(false)
  return {
    overlayList,
    secondaryConfirmation,
    couponDisabled,
    watchwordDisabled,
    balanceDisabled: isOff('isBalancePay'),
    returnOfMoneyDisabled: isOff('isUseReturnOfMoney'),

    show_coupon,
    chooseCouponInfo: computed(() => heldCoupons.value?.find(({ id }) => id === choices.value.params.couponId)),
    handleCouponDialog() {
      if (couponDisabled.value) return
      secondaryConfirmation('coupon', () => {
        // The dialog starts from the coupon in force, so ticks abandoned earlier are forgotten.
        tickedCouponId.value = choices.value.params.couponId
        show_coupon.value = true
      })
    },
    onCouponChanged: ({ item }: { item: OrderCoupon }) => {
      // Only noted here; the order is not worked out again until refreshCreateOrderInfo.
      tickedCouponId.value = item.isSelected ? item.id : ''
    },
    refreshCreateOrderInfo() {
      show_coupon.value = false
      return apply('coupon', tickedCouponId.value)
    },

    discountCodeDialogVisible,
    useWatchwordClick() {
      if (!watchwordDisabled.value)
        secondaryConfirmation('isUseWatchword', () => {
          discountCodeDialogVisible.value = true
        })
    },
    verifyDiscountCode: (code: string) => apply('watchword', code),
    /** Back to the code that the platform last accepted. */
    keepDiscountCode: () => worked.note({ discountCode: order.value.watchword?.watchword ?? '' }),

    isUseBalances: computed(() => !!choices.value.params.balancePay?.isBalancePay),
    // Zero withdraws the balance. The kept parameters are put back first and the flag is set after
    // them, so they cannot switch the balance on again.
    confirmUseBalance: (choice: number) =>
      choice
        ? apply('balance')
        : rework((now) => withParams(backToKept(now, keptParams.balance), { balancePay: { isBalancePay: false } })),
    chooseRebate: (returnOfMoneyId: string) =>
      returnOfMoneyId
        ? apply('returnOfMoney', returnOfMoneyId)
        : rework((now) => withParams(backToKept(now, keptParams.rebate), { returnOfMoneyId: '' })),
  }
}
