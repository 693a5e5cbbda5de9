/*
 * Supplies the handlers that the `handle` of an order's buttons names, each called with the order
 * that was tapped. Some just open a page or a pop-up. Confirming receipt, refunding and cancelling
 * a paid order go through `change`, which asks first, sends the request and then tells a lost
 * answer, a refusal and a success apart. `popups` is a function, so the pop-ups are looked up at
 * the tap and not when the composable is set up; while there are none, those buttons do nothing.
 */
import { confirm, toast } from '@/core/feedback'
import { isLost, read, write, type ResponseEnvelope } from '@/core/request'
import { trackEvent } from '@/core/tracking'
import { _openPDF } from '@/shell/device'
import { _go } from '@/shell/navigation'
import { useAction, useScreen, whileLoading } from '@/shell/screen'
import type { ButtonMethod, ShownOrder } from './operatingButtons'
import { useRepurchase } from './useRepurchase'

/** The pop-ups of a screen with orders. */
export interface OrderPopups {
  applyInvoice(order: ShownOrder): void
  shareGroup(orderId: string): void
  shareDocuments(orderId: string): void
  giveFeedback(order: ShownOrder): void
  chooseDocument(order: ShownOrder): void
}

const BANK_TRANSFER = 3
/**
 * Together with a paid amount, these names let `cancelOrder` ask for the money back at once
 * instead of opening the cancel page.
 */
const paidOnline = ['待付款', '微信', '支付宝']
const success = (text: string) => toast(text, { position: 'middle' })
const pause = (ms: number) => new Promise((done) => setTimeout(done, ms))

/** What the buttons of an order do. `reload` reads the orders of the screen again. */
export function useOrderActions(
  popups: () => OrderPopups | null,
  reload: () => unknown,
): Record<ButtonMethod, (order: ShownOrder) => unknown> {
  const { page } = useScreen()
  const { run } = useAction()

  /** Sends a change once. Whatever has become of it, the order is read again; `done` runs when it has been made. */
  const change = (
    question: { title: string; message: string },
    path: string,
    body: unknown,
    isDone: (answer: ResponseEnvelope) => boolean,
    done: () => unknown,
  ) =>
    run(async () => {
      // Nothing has been sent up to here, so declining leaves no trace.
      if (!(await confirm(question))) return
      const answer = await whileLoading(write(path, body))
      // Has to be tested before `isDone`: without an answer the change may still have been made,
      // so calling it failed could be untrue. Reading the orders again shows which it was.
      if (isLost(answer)) {
        toast('网络异常，未收到处理结果，请以订单状态为准')
        await reload()
      } else if (!isDone(answer)) {
        toast(answer.msg || '操作失败，请重试')
      } else {
        // `done` does its own reloading, because receipt has to wait before it reads and a refund
        // doesn't.
        await done()
      }
    })

  // Shared by refunding and cancelling, which send the same request and differ in question and
  // tracking. Success is judged by `data`, not by `success`: an answer with empty `data` is
  // treated as refused.
  const refund = ({ id }: ShownOrder, question: { title: string; message: string }, track: () => void) =>
    change(
      question,
      '/usecase/pay/order/apply-refund',
      { id },
      ({ data }) => !!data,
      async () => {
        // Tracked after the platform has agreed, so declined and refused attempts aren't counted.
        track()
        success('操作成功')
        await reload()
      },
    )

  return {
    onPay: ({ id: orderId, orderPayType }) =>
      _go(orderPayType === BANK_TRANSFER ? 'BankPay' : 'SelectPay', { orderId, type: 'order' }),
    handleRepurchaseV2: useRepurchase(),
    handleLookInvoice: (item) => _go('LookInvoiceInfo', { item }),
    handleViewLogistics: ({ id }) => _go('ViewLogistics', { id }),
    handleFirstCampLogistics: ({ id }) => _go('ViewLogistics', { id, isFirstCampInfo: true, logisticsType: 4 }),
    goApplyInvoice: (order) => popups()?.applyInvoice(order),
    showDownloadPopup: ({ id = '' }) => popups()?.shareDocuments(id),
    applicationTarget: (order) => popups()?.giveFeedback(order),
    toDamagePayRecordDetail: ({ damageCompensationId }) => _go('DamagePayRecordDetail', { id: damageCompensationId }),

    // The grey button can still be tapped while the order is unpaid; this is where the user learns
    // why it has to wait. The state is taken from `orderVirtualStatus` and, where that is absent,
    // from `orderStatusName`.
    handleShare({ id = '', orderVirtualStatus, orderStatusName }) {
      if ((orderVirtualStatus ?? orderStatusName) === '待付款')
        return toast('需先完成支付才能参加拼团活动！', { position: 'middle' })
      popups()?.shareGroup(id)
    },
    checkOutputPdf(order) {
      // One document opens directly, two or more are put up for choice, and an empty or missing
      // list does nothing.
      const [document, ...others] = order.outputPdf ?? []
      if (others.length) popups()?.chooseDocument(order)
      else if (document) _openPDF(document.url, true, true)
    },
    // The platform is asked again at the tap, since the order on screen may have been read some
    // time ago.
    toApplyForDamage: (orderInfo) =>
      run(async (isWanted) => {
        const { success: isAnswered, data } = await whileLoading(
          read<{ isSettlementOfClaims: boolean; reason: string }>(
            '/query/aftersale/damagecompensation/order-issettlement-of-claims',
            { orderId: orderInfo.id },
          ),
        )
        // Once the answer is no longer wanted, neither the form nor the reason may appear.
        if (!isAnswered || !data || !isWanted()) return
        if (data.isSettlementOfClaims) void _go('ApplyForDamage', { orderInfo, type: 'add' })
        else toast(data.reason)
      }),

    handleConfirmGoods: ({ id: orderId }) =>
      change(
        { title: '', message: '是否确认收货？' },
        '/usecase/order/order-receiving',
        { orderId },
        (answer) => answer.success,
        async () => {
          // The platform takes a moment until the order shows it.
          await whileLoading(pause(2000), false, page)
          // Awaited before the success text, so the screen has been read again by the time the
          // user is told.
          await reload()
          success('收货成功')
        },
      ),
    handleApplyRefund(order) {
      const { orderVirtualStatus, isRefunding, orderNo, completedAmount } = order
      // The grey 退款中 button has this handler too; a tap on it must not send a second request.
      if (orderVirtualStatus === '待付款' && isRefunding) return
      return refund(order, { title: '是否确认申请退款？', message: '（退款金额将原路返回）' }, () =>
        trackEvent(
          JSON.stringify({ OrderNo: orderNo, RefundType: 1, RefundAccountType: 1, RefundAmount: completedAmount }),
          'OrderRefund',
        ),
      )
    },
    cancelOrder(order) {
      const { id, orderNo, completedAmount, payMethodName = '' } = order
      // With 微信 and 50 paid, the buyer is asked and a refund is requested. With nothing paid, or
      // by another method such as 银行转账, the cancel page takes over.
      if (!completedAmount || !paidOnline.includes(payMethodName)) return _go('CancelOrder', { id, orderNo })
      return refund(order, { title: '', message: '是否取消订单？' }, () =>
        trackEvent(JSON.stringify({ orderNo }), 'CancelOrder'),
      )
    },
  }
}
