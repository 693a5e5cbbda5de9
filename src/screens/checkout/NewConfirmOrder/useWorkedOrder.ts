import type { Coupon } from '@/core/commerce'
import { toast } from '@/core/feedback'
import { sub, sum } from '@/core/money'
import { readAtOnce, writeAtOnce } from '@/core/request'
import { whileLoading } from '@/shell/screen'
import { computed, ref, shallowRef } from 'vue'
import type { Corrected } from '../corrected'
import { orderFrom, type Page } from './orderAnswers'
import { exchangePicks, orderInfoOf, rebateQuestion, rebateTip, type RebateEstimate } from './orderView'
import { recomputeBody } from './requestBodies'
import { deductionFields, withParams, type Choices, type Deduction } from './stacking'
import type { ConfirmOrderAttrs, OrderCoupon, SettlementResult } from './types'

const couponInForce = ({ coupons }: SettlementResult) => coupons.find(({ isSelected }) => isSelected)?.id ?? ''

function tellAboutCode({ watchword }: SettlementResult, { discountCode }: Choices) {
  if (!discountCode) return
  if (!watchword) toast('无此口令')
  else if (!watchword.isAvailable) toast(watchword.errorMessage)
}

/**
 * The order as the platform last worked it out, together with the choices that it was worked out with. A choice
 * that the platform refuses leaves both as they were.
 */
export function useWorkedOrder({ order: settled, cartParam }: ConfirmOrderAttrs, page: Page) {
  const inForce = shallowRef<{ order: SettlementResult; choices: Choices }>({
    order: settled,
    choices: {
      params: { ...cartParam, couponId: couponInForce(settled), returnOfMoneyId: '', balancePay: null },
      discountCode: '',
      picks: exchangePicks(settled),
      receivingCustomerId: '',
    },
  })
  const order = computed(() => inForce.value.order)
  const choices = computed(() => inForce.value.choices)

  const running = ref(0)
  let last = Promise.resolve()
  /**
   * Whatever changes the order goes one after the other, each upon the outcome of the one before: no answer comes too
   * late.
   */
  function inTurn(job: () => Promise<void>): Promise<void> {
    running.value++
    const done = last
      .then(() => (page.isOpen() ? job() : undefined))
      .finally(() => {
        running.value--
      })
    last = done.catch(() => {})
    return done
  }

  const heldCoupons = shallowRef<OrderCoupon[]>()
  async function loadCoupons() {
    const answer = await readAtOnce<Coupon[]>('/query/coupon/coupons/mycoupons', {
      status: 1,
      pageIndex: 1,
      pageSize: 99999,
    })
    if (answer.success)
      heldCoupons.value = (answer.data ?? []).map((coupon) => ({ ...coupon, id: coupon.couponId!, isSelected: false }))
  }

  const returnOfMoneyTxt = ref({ type: 0, count: 0 })
  async function estimateRebate() {
    const asked = order.value
    const answer = await writeAtOnce<RebateEstimate[]>(
      '/query/person/returnOfMoney/settlement/rebate',
      rebateQuestion(asked),
    )
    if (answer.success && answer.data && asked === order.value) returnOfMoneyTxt.value = rebateTip(asked, answer.data)
  }

  /** The coupon in force is still the one that the platform proposed. */
  const isSysChooseCoupon = ref(true)
  function takeOver(worked: SettlementResult, by: Choices) {
    inForce.value = {
      order: worked,
      choices: { ...withParams(by, { couponId: couponInForce(worked) }), picks: exchangePicks(worked) },
    }
    isSysChooseCoupon.value = false
    tellAboutCode(worked, by)
    void loadCoupons()
    void estimateRebate()
  }

  /** The cart's amount without exchange goods for the whole order, which may still change. */
  const cartSum = sub(cartParam.orderAmountSum, sum(exchangePicks(settled).map(({ fees }) => fees)))
  const bodyFor = (by: Choices, corrected?: Corrected) => recomputeBody(order.value.id, by, cartSum, corrected)

  /** Lets the platform work the order out with other choices. */
  const rework = (change: (now: Choices) => Choices | Promise<Choices> = (now) => now, deduction?: Deduction) =>
    inTurn(async () => {
      const ask = async () => {
        const wanted = await change(choices.value)
        const body = { ...bodyFor(wanted), ...(deduction && deductionFields(wanted, deduction)) }
        return { wanted, answer: await writeAtOnce<SettlementResult>('/query/order/confirm', body) }
      }
      const { wanted, answer } = await whileLoading(ask())
      const worked = await orderFrom(answer, page, (corrected) => bodyFor(wanted, corrected))
      if (worked) takeOver(worked, wanted)
    })

  void loadCoupons()
  void estimateRebate()

  /** The coupon that is ticked in the chooser. */
  const tickedCouponId = ref('')
  return {
    order,
    choices,
    heldCoupons,
    tickedCouponId,
    returnOfMoneyTxt,
    isSysChooseCoupon,
    inTurn,
    rework,
    takeOver,
    bodyFor,
    OrderInfo: computed(() => orderInfoOf(order.value, heldCoupons.value ?? [], tickedCouponId.value)),
    isWorking: computed(() => running.value > 0),
    /** For choices that change no amount. */
    note: (change: Partial<Choices>) => {
      inForce.value = { order: order.value, choices: { ...choices.value, ...change } }
    },
  }
}

export type WorkedOrder = ReturnType<typeof useWorkedOrder>
