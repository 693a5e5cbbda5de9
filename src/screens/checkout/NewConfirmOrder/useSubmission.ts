import { LinkTypeCode } from '@/core/enums'
import { $omitEvt } from '@/core/events'
import { alert, confirm, toast } from '@/core/feedback'
import { add } from '@/core/money'
import type { SubmitResult } from '@/core/orders'
import { $qiv } from '@/core/qiv'
import { writeAtOnce } from '@/core/request'
import { isLost, type ResponseEnvelope } from '@/core/request/envelope'
import { $auth } from '@/core/session'
import { trackEvent } from '@/core/tracking'
import { _go, _goHome } from '@/shell/navigation'
import { computed, ref } from 'vue'
import type { Corrected } from '../corrected'
import { askAfterShortage, returnToCart, type Page } from './orderAnswers'
import type { matchedExchange } from './orderView'
import { submitBody } from './requestBodies'
import { reactionTo, shortRewards } from './submitAnswers'
import type { SettlementLine, SettlementResult } from './types'
import type { useGuarantee } from './useGuarantee'
import type { useInvoicing } from './useInvoicing'
import type { WorkedOrder } from './useWorkedOrder'

/** From this amount on a special VAT invoice is made out. */
const LEAST_FOR_VAT = 500

interface Parts {
  worked: WorkedOrder
  invoicing: ReturnType<typeof useInvoicing>
  guarantee: ReturnType<typeof useGuarantee>
  exchange: () => ReturnType<typeof matchedExchange>
  isUseBalances: () => boolean
  isLedger: () => boolean
  settledLines: SettlementLine[]
  showNotAlone: () => void
}

const isPaidByBalance = ({ balancePay, orderAmountSum }: SettlementResult) =>
  !!balancePay?.isBalancePay && orderAmountSum <= 0
/** What the buyer pays with money: the bonus of a balance is none. */
const paidAmount = ({ balancePay, orderAmountSum }: SettlementResult) =>
  balancePay?.isBalancePay ? add(balancePay.rechargeAmount, orderAmountSum) : orderAmountSum

/** The ordered goods have left the cart, for everybody who shows its count or theirs. */
function takeOutOfCart({ commodities }: SettlementResult, body: Record<string, unknown>) {
  const divisionId = $auth.getDivisionId() ?? ''
  const { commodities: goods = [], setMeals = [] } = body as {
    commodities?: { commodityId?: string; id?: string }[]
    setMeals?: { setMealId: string }[]
  }
  for (const commodityId of [
    ...goods.map(({ commodityId, id }) => commodityId ?? id),
    ...setMeals.map(({ setMealId }) => setMealId),
  ]) {
    $omitEvt('buycarChanged', { from: 'ConfirmOrder', type: 'subtract', commodityId, divisionId })
  }
  const counts = commodities.map(({ id }) => [id, { hasSettled: true, count: 0, activityCount: 0, normalCount: 0 }])
  $omitEvt('asyncGoodsCountNumber', { from: 'ConfirmOrder', payload: { [divisionId]: Object.fromEntries(counts) } })
}

/** Makes one order of what stands on the page, however often the buyer taps. */
export function useSubmission(
  { worked, invoicing, guarantee, exchange, isUseBalances, isLedger, settledLines, showNotAlone }: Parts,
  page: Page,
) {
  const { order } = worked
  const submitting = ref(false)
  const overlayLay = ref(false)
  const loading = computed(() => submitting.value || worked.isWorking.value)
  let confirmNextPay = false
  let CreateInfo: SubmitResult | undefined

  /** Settles once the page stands there: until then nothing of what was ordered may change. */
  const openPayment = ({ id: orderId }: SubmitResult) =>
    isPaidByBalance(order.value)
      ? _go('PaySuccess', { orderId, payMethod: 'zero', type: 'order' }, null, true)
      : _go(LinkTypeCode.SelectPay, { orderId, type: 'order' }, null, true)

  async function react(answer: ResponseEnvelope) {
    const reaction = reactionTo(answer)
    switch (reaction.kind) {
      case 'cart':
        return returnToCart(page, reaction.message, reaction.title, reaction.confirmText)
      case 'notice':
        return alert({ title: '温馨提示', ...reaction })
      case 'toast':
        return toast(reaction.message)
      case 'invoice':
        return invoicing.showApplyInvoice()
      case 'guarantee':
        toast('担保信息有变更，已为您自动更新')
        return guarantee.applyAgain()
      case 'cartTab':
        return _goHome(3)
      case 'notAlone':
        return showNotAlone()
      case 'recompute':
        toast('返券活动有变更，已为您自动更新')
        return worked.rework()
      case 'lost': {
        const looks = await confirm({
          title: '温馨提示',
          message: '网络异常，未收到下单结果。\n请先到“我的订单”查看订单是否已生成。',
          confirmText: '查看订单',
          cancelText: '知道了',
        })
        // The goods may have left the cart.
        void $qiv.updateBuycartTotal()
        if (looks) _go(LinkTypeCode.MyOrder, { Index: 0 })
      }
    }
  }

  /** The buyer has left the page meanwhile. */
  function tellLater(answer: ResponseEnvelope) {
    const isUnknown = isLost(answer)
    toast(isUnknown ? '网络异常，未收到下单结果，请到“我的订单”查看' : answer.msg || '下单失败，请重试')
    if (isUnknown) void $qiv.updateBuycartTotal()
  }

  /** Nothing, once the buyer has been told why not; else what is to be submitted in its place. */
  async function payRequest(body: Record<string, unknown>): Promise<Corrected | undefined> {
    overlayLay.value = isPaidByBalance(order.value)
    const answer = await writeAtOnce<SubmitResult>('/usecase/order/submit', body)
    overlayLay.value = false
    if (!answer.success) return void (await (page.isOpen() ? react(answer) : tellLater(answer)))
    const {
      isCommodityUnderstock,
      isExchangeCommodityUnderstock,
      isFreebieCommodityUnderstock,
      activities,
      orderAmountSum,
      orderNo,
    } = answer.data
    if (isCommodityUnderstock) return void (await askAfterShortage(page))
    if (isExchangeCommodityUnderstock || isFreebieCommodityUnderstock) {
      const lines = shortRewards(answer.data)
      if (!lines.length) {
        toast('赠品或换购品库存有变动，已为您自动更新')
        return void (await worked.rework())
      }
      const goesOn = await confirm({
        message: lines.join('\n'),
        warning: '已为您自动更新，下单前请仔细确认',
        confirmText: '继续支付',
        cancelText: '返回购物车',
        align: 'left',
      })
      if (goesOn) return { activities, orderAmountSum }
      return void page.backToCart()
    }
    CreateInfo = answer.data
    trackEvent(JSON.stringify({ orderNo, orderAmount: orderAmountSum }), 'CreateOrder')
    takeOutOfCart(order.value, body)
    if (page.isOpen()) await openPayment(answer.data)
    else toast('订单已提交，请到“我的订单”查看')
  }

  const misses = () => {
    if (!worked.choices.value.receivingCustomerId) return '收货信息加载失败，请重试'
    if (invoicing.selected_canuse_receipt.value === undefined) return '请选择发票类型'
    if (invoicing.selected_canuse_receipt.value === 2 && paidAmount(order.value) < LEAST_FOR_VAT)
      return '商品实付金额小于500，请申请普通发票'
  }

  /** An exchange that the order has earned is offered once more. */
  async function forgoesExchange() {
    const { step, chosen = [] } = exchange() ?? {}
    if (!step?.preferentialValue || isUseBalances() || chosen.length >= step.preferentialValue || step.isMustTradeIn)
      return true
    return confirm({
      title: '温馨提示',
      message: '您还有换购品未选择\n继续结算将会错失换购优惠',
      confirmText: '继续结算',
      cancelText: '取消',
    })
  }

  async function attempt() {
    if (CreateInfo) return openPayment(CreateInfo)
    const missing = misses()
    if (missing) {
      void invoicing.loadMissingUnits()
      return toast(missing)
    }
    const invoiceType = invoicing.selected_canuse_receipt.value!
    if (!invoiceType && !confirmNextPay && !isLedger()) {
      invoicing.showNotification.value = true
      return
    }
    if (!(await forgoesExchange())) return
    const { type, count } = worked.returnOfMoneyTxt.value
    const submission = {
      order: order.value,
      choices: worked.choices.value,
      settledLines,
      invoiceType,
      invoiceCustomerId: invoicing.OrderInvoiceCustomerId.value,
      guaranteedId: guarantee.guaranteedId.value,
      returnOfMoneyType: count ? type : 0,
    }
    let corrected = await payRequest(submitBody(submission))
    while (corrected) corrected = await payRequest(submitBody(submission, corrected))
  }

  async function goPay() {
    if (loading.value) return
    submitting.value = true
    try {
      await attempt()
    } finally {
      submitting.value = false
    }
  }

  return {
    goPay,
    loading,
    submitting,
    overlayLay,
    payLabel: computed(() => (isPaidByBalance(order.value) ? '立即下单' : '去支付')),
    payWithoutInvoice() {
      confirmNextPay = true
      invoicing.showNotification.value = false
      return goPay()
    },
  }
}
