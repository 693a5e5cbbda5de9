/*
 * Sends the order that stands on the checkout page and leads the buyer on to payment. A tap passes
 * through `goPay` to `attempt`, which checks the choices, puts the open questions and hands the
 * body to `payRequest`. That either opens the payment page, has the buyer told why not, or gives
 * back corrected activities and amount, with which `attempt` asks again. Once an order is placed,
 * `CreateInfo` holds it, and further taps only open its payment.
 */
import type { SettlementRequest } from '@/core/commerce'
import { LinkTypeCode } from '@/core/enums'
import { toast } from '@/core/feedback'
import { add } from '@/core/money'
import type { SubmitResult } from '@/core/orders'
import { writeAtOnce } from '@/core/request'
import { isLost, type ResponseEnvelope } from '@/core/request/envelope'
import { $auth, sameStore } from '@/core/session'
import { trackEvent } from '@/core/tracking'
import { orderedGoods, type Outcome } from '@/remotes/goodsItem/buying/orderedGoods'
import { _go, _goHome } from '@/shell/navigation'
import { useAction } from '@/shell/screen'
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

/**
 * `exchange`, `isUseBalances` and `isLedger` are functions, so that each attempt reads their state
 * at that moment; `settledLines` and `cartParam` are handed over once.
 */
interface Parts {
  worked: WorkedOrder
  invoicing: ReturnType<typeof useInvoicing>
  guarantee: ReturnType<typeof useGuarantee>
  exchange: () => ReturnType<typeof matchedExchange>
  isUseBalances: () => boolean
  isLedger: () => boolean
  settledLines: SettlementLine[]
  /** What is taken out of the cart. */
  cartParam: SettlementRequest
  showNotAlone: () => void
}

/**
 * Both conditions count: with 0 left to pay and the balance in use this holds, with 0 left but no
 * balance it doesn't.
 */
const isPaidByBalance = ({ balancePay, orderAmountSum }: SettlementResult) =>
  !!balancePay?.isBalancePay && orderAmountSum <= 0
/** What the buyer pays with money: the bonus of a balance is none. */
const paidAmount = ({ balancePay, orderAmountSum }: SettlementResult) =>
  balancePay?.isBalancePay ? add(balancePay.rechargeAmount, orderAmountSum) : orderAmountSum

const isShort = (answer: SubmitResult) =>
  answer.isCommodityUnderstock || answer.isExchangeCommodityUnderstock || answer.isFreebieCommodityUnderstock
/**
 * A lost answer must be told apart first, as it proves neither success nor refusal. A successful
 * answer that reports a shortage still counts as refused.
 */
const outcomeOf = (answer: ResponseEnvelope<SubmitResult>): Outcome =>
  isLost(answer) ? 'unknown' : answer.success && !isShort(answer.data) ? 'ordered' : 'refused'

const PLACED = '订单已提交，请到“我的订单”查看'
/** For a buyer who has left the page meanwhile. */
const laterWords = (answer: ResponseEnvelope<SubmitResult>) =>
  ({
    ordered: PLACED,
    unknown: '网络异常，未收到下单结果，请到“我的订单”查看',
    refused: answer.success ? '库存不足，订单未提交，请重新结算' : answer.msg || '下单失败，请重试',
  })[outcomeOf(answer)]

/** Makes one order of what stands on the page, however often the buyer taps. */
export function useSubmission(
  { worked, invoicing, guarantee, exchange, isUseBalances, isLedger, settledLines, cartParam, showNotAlone }: Parts,
  page: Page,
) {
  const { order } = worked
  const { isBusy: submitting, run } = useAction()
  const overlayLay = ref(false)
  const loading = computed(() => submitting.value || worked.isWorking.value)
  // Taken at setup, so that a message that comes after a change of store can still name the store
  // that it is about.
  const store = { name: $auth.getCustomerName(), isHere: sameStore() }
  // Both parts of a line leave the cart together: an `activityCount` of 2 and a `buyCount` of 3
  // make a count of 5.
  const leavingCart = orderedGoods([
    ...cartParam.commodities.map(({ commodityId, activityCount, buyCount }) => ({
      id: String(commodityId),
      count: activityCount + buyCount,
    })),
    ...cartParam.setMeals.map(({ setMealId, count }) => ({ id: setMealId, count })),
  ])
  // Once set, it stays set for as long as this page's state lives, so the notice about the missing
  // invoice doesn't come up again.
  let confirmNextPay = false
  let CreateInfo: SubmitResult | undefined

  const tellLater = (text: string) => toast(store.isHere() ? text : `${store.name}：${text}`)

  /**
   * The payment page takes this one's place, and until it stands there nothing of what was ordered may change. A buyer
   * who is elsewhere by then stays there.
   */
  async function openPayment({ id: orderId }: SubmitResult, isWanted: () => boolean) {
    const open = () =>
      isPaidByBalance(order.value)
        ? _go('PaySuccess', { orderId, payMethod: 'zero', type: 'order' }, null, true)
        : _go(LinkTypeCode.SelectPay, { orderId, type: 'order' }, null, true)
    // `isWanted` is asked again after the wait, as its answer may have changed by then. If the
    // payment page didn't open and the buyer is still here, the toast alone tells of the order,
    // and the next tap tries the opening again.
    if (isWanted() && (await open())) return
    if (!isWanted()) page.backToCart()
    tellLater(PLACED)
  }

  // None of these cases submits again by itself: `payRequest` gives back nothing afterwards, so
  // even a renewed guarantee or a recomputed order waits for the next tap.
  async function react(answer: ResponseEnvelope, isWanted: () => boolean) {
    const reaction = reactionTo(answer)
    switch (reaction.kind) {
      case 'cart':
        return returnToCart(page, reaction.message, reaction.title, reaction.confirmText)
      case 'notice':
        // The spread comes last, so a title that the reaction brings along replaces the general
        // one.
        return page.alert({ title: '温馨提示', ...reaction })
      case 'toast':
        return toast(reaction.message)
      case 'invoice':
        return invoicing.showApplyInvoice()
      case 'guarantee':
        toast('担保信息有变更，已为您自动更新')
        return guarantee.applyAgain()
      case 'cartTab':
        return isWanted() && _goHome(3)
      case 'notAlone':
        return showNotAlone()
      case 'recompute':
        toast('返券活动有变更，已为您自动更新')
        return worked.rework()
      case 'lost': {
        // The order may have been made although no answer came, so the buyer is pointed to the
        // list of orders first.
        const looks = await page.confirm({
          title: '温馨提示',
          message: '网络异常，未收到下单结果。\n请先到“我的订单”查看订单是否已生成。',
          confirmText: '查看订单',
          cancelText: '知道了',
        })
        if (looks) _go(LinkTypeCode.MyOrder, { Index: 0 })
      }
    }
  }

  /** Nothing, once the buyer has been told why not; else what is to be submitted in its place. */
  async function payRequest(body: Record<string, unknown>, isWanted: () => boolean): Promise<Corrected | undefined> {
    overlayLay.value = isPaidByBalance(order.value)
    const answer = await leavingCart(() => writeAtOnce<SubmitResult>('/usecase/order/submit', body), outcomeOf)
    overlayLay.value = false
    if (outcomeOf(answer) === 'ordered') {
      // Kept before the payment page is opened: should that fail, the next tap finds the order
      // here and doesn't submit a second one.
      CreateInfo = answer.data as SubmitResult
      const { orderNo, orderAmountSum } = CreateInfo
      trackEvent(JSON.stringify({ orderNo, orderAmount: orderAmountSum }), 'CreateOrder')
      return void (await openPayment(CreateInfo, isWanted))
    }
    // This comes after the placed order, which is dealt with even if the page is closed. For
    // everything else a closed page gets a toast instead of dialogs and recomputations.
    if (!page.isOpen()) return void tellLater(laterWords(answer))
    if (!answer.success) return void (await react(answer, isWanted))
    if (answer.data.isCommodityUnderstock) return void (await askAfterShortage(page))
    // Only gifts or exchange goods can be short from here on. Without a line to show for them, the
    // whole order is worked out anew and nothing is submitted.
    const lines = shortRewards(answer.data)
    if (!lines.length) {
      toast('赠品或换购品库存有变动，已为您自动更新')
      return void (await worked.rework())
    }
    const goesOn = await page.confirm({
      message: lines.join('\n'),
      warning: '已为您自动更新，下单前请仔细确认',
      confirmText: '继续支付',
      cancelText: '返回购物车',
      onCancel: page.backToCart,
      align: 'left',
    })
    const { activities, orderAmountSum } = answer.data
    return goesOn ? { activities, orderAmountSum } : undefined
  }

  // Gives the first obstacle only, or nothing. An invoice type of 0 passes, as `attempt` asks
  // about it separately. For type 2 the money paid counts: a recharge of 300 and a remainder of
  // 150 make 450 and are turned down, while exactly 500 passes.
  const misses = () => {
    if (!worked.choices.value.receivingCustomerId) return '收货信息加载失败，请重试'
    if (invoicing.selected_canuse_receipt.value === undefined) return '请选择发票类型'
    if (invoicing.selected_canuse_receipt.value === 2 && paidAmount(order.value) < LEAST_FOR_VAT)
      return '商品实付金额小于500，请申请普通发票'
  }

  /** An exchange that the order has earned is offered once more. */
  async function forgoesExchange() {
    // True means going on. The question comes only while fewer goods are chosen than the step
    // allows: with a `preferentialValue` of 2, one chosen item leads to it and two don't. Without
    // a step, with balances in use or with a compulsory exchange nothing is asked.
    const { step, chosen = [] } = exchange() ?? {}
    if (!step?.preferentialValue || isUseBalances() || chosen.length >= step.preferentialValue || step.isMustTradeIn)
      return true
    return page.confirm({
      title: '温馨提示',
      message: '您还有换购品未选择\n继续结算将会错失换购优惠',
      confirmText: '继续结算',
      cancelText: '取消',
    })
  }

  async function attempt(isWanted: () => boolean) {
    if (CreateInfo) return openPayment(CreateInfo, isWanted)
    const missing = misses()
    if (missing) {
      void invoicing.loadMissingUnits()
      return toast(missing)
    }
    const invoiceType = invoicing.selected_canuse_receipt.value!
    // The attempt ends here, and `payWithoutInvoice` starts a new one that runs through all the
    // checks again.
    if (!invoiceType && !confirmNextPay && !isLedger()) {
      invoicing.showNotification.value = true
      return
    }
    if (!(await forgoesExchange())) return
    const { type, count } = worked.returnOfMoneyTxt.value
    // Put together once, after the questions: repeated requests carry the same order and choices,
    // and only the corrected part differs.
    const submission = {
      order: order.value,
      choices: worked.choices.value,
      settledLines,
      invoiceType,
      invoiceCustomerId: invoicing.OrderInvoiceCustomerId.value,
      guaranteedId: guarantee.guaranteedId.value,
      returnOfMoneyType: count ? type : 0,
    }
    let corrected = await payRequest(submitBody(submission), isWanted)
    // Each further round needs another shortage and another yes from the buyer, so the loop never
    // repeats a request unasked.
    while (corrected) corrected = await payRequest(submitBody(submission, corrected), isWanted)
  }

  // `loading` also covers recomputations, so a tap does nothing while the amounts may still
  // change.
  const goPay = async () => void (!loading.value && (await run(attempt)))

  return {
    goPay,
    loading,
    submitting,
    overlayLay,
    payLabel: computed(() => (isPaidByBalance(order.value) ? '立即下单' : '去支付')),
    payWithoutInvoice() {
      // Must be set before `goPay`, or `attempt` would only show the notice again.
      confirmNextPay = true
      invoicing.showNotification.value = false
      return goPay()
    },
  }
}
