/*
 * Takes a tap on the pay button to the chosen payment method and follows it up to the result.
 * checkPay begins an attempt and sends it down one of the roads: bank transfer, two kinds of loan,
 * or payOutside, which asks the platform how to pay and then opens an app, a mini program, a web
 * page or a friend's code. useAttempt holds the state of that one attempt and asks the user on
 * their return; useOutcome then finds out what became of it. A road that stops before the payment
 * has begun must call giveUp if it has set the busy state or the return.
 */
import { toast } from '@/core/feedback'
import { round } from '@/core/money'
import { read, writeAtOnce } from '@/core/request'
import { $auth } from '@/core/session'
import { settings } from '@/core/settings'
import { $qivFrame } from '@/shell/frameWindow'
import { ONLY_ON_PHONE, phone } from '@/shell/NativeBridge'
import { _go } from '@/shell/navigation'
import { openSafeAreaFrame } from '@/shell/partnerFrame'
import { $pay } from '@/shell/pay'
import { useAction, whileLoading } from '@/shell/screen'
import { onScopeDispose } from 'vue'
import { payTypes } from '../payTypes'
import { openAliProgram, openWeChatProgram, pairs } from './launch'
import { isFriend, isPaidAlready, payMethods, type PayKey } from './payMethods'
import { useAttempt } from './useAttempt'
import { useFriendPay } from './useFriendPay'
import { useOutcome, type InstallmentRow } from './useOutcome'
import type { PayChoice } from './usePayChoice'
import { useWhenOnTop } from './useWhenOnTop'

const LOAN_FRAME = 'loanApplyFrame'
/**
 * Names three things that must agree: the frame, the event that reports its end, and the closeXSD
 * value in the return address.
 */
const XS_FRAME = 'SelectPay'

/** Where the platform wants a payment to be made. */
const PLATFORM = { MiniProgram: 1, MiniProgramAndWeb: 3 }
interface PaymentPlatform {
  enumPaymentPlatform: number
  weChatAppletId?: string
  aliAppletId?: string
}

/** Carries out a payment by the chosen method, and finds out what came of it once the user is back. */
export function usePayment(choice: PayChoice) {
  const { orderId, type, payType, payInfo, checkedPayMethod } = choice
  const whenOnTop = useWhenOnTop()
  const { run } = useAction()
  const { checkFullPayResult, checkInstallmentsPayResult } = useOutcome(choice)
  // A part is looked up by its row, a whole payment by its number.
  const attempt = useAttempt(({ row, number }) => (row ? checkInstallmentsPayResult(row) : checkFullPayResult(number)))
  const { giveUp, openPage } = attempt

  const paySign = () => payInfo.value?.paySign ?? ''
  const wholeAmount = () => payInfo.value?.amount ?? 0

  const listeners = new Map<string, () => void>()
  onScopeDispose(() => listeners.forEach((stop) => stop()))
  /** A bank's page says when the user is done with it. */
  function listenOnce(name: string, done: () => void) {
    // A page opened twice replaces its listener, so done runs once and not for each opening.
    listeners.get(name)?.()
    const stop = phone()?.listenAppEvent(name, () => {
      listeners.get(name)?.()
      listeners.delete(name)
      done()
    })
    // In a browser there is no phone and nothing to keep; openPage asks the user there instead.
    if (stop) listeners.set(name, stop)
  }

  const appId = () => phone()?.appId ?? ''
  const request = (amount: number, sort: number) => ({
    AppId: appId(),
    orderId,
    amount,
    openId: appId() || settings.VUE_APP_WEB_OPEN_ID,
    paySign: paySign(),
    payType,
    sort,
  })
  const { friendPay, payByFriend, shareFriendPay } = useFriendPay(choice, attempt, request)

  async function payOutside(key: PayKey) {
    // Taken before the first await, so the check below is about the attempt this call began with.
    const { isWanted } = attempt.current()
    attempt.setBusy(true)
    const found = await writeAtOnce<PaymentPlatform>('/usecase/pay/order/get-payment-platform', {
      orderId,
      payType,
      payMethod: payMethods[key].type,
    })
    if (!isWanted()) return giveUp()
    // A platform of 0 or none at all is treated like a failed request.
    if (!found.success || !found.data?.enumPaymentPlatform) {
      giveUp()
      toast(found.msg || '支付方式查询失败,请稍后再试', { position: 'middle' })
      // Whoever has said by mistake that they hadn't paid still gets to the result.
      if (isPaidAlready(found)) void checkFullPayResult(paySign())
      return
    }
    const platform = found.data.enumPaymentPlatform
    // Platform 1 means a mini program for whatever key comes here. Platform 3 means one for wxPay
    // and wxFriend, while aliPay goes to a web page. Other values use the app's own payment call.
    const isNewPay =
      platform === PLATFORM.MiniProgram ||
      (platform === PLATFORM.MiniProgramAndWeb && (key === 'wxPay' || key === 'wxFriend'))
    // Set before anything is opened, so that the way back isn't missed; giveUp removes it when a
    // later step fails.
    attempt.awaitReturn()
    if (isFriend(key)) await payByFriend(key, isNewPay, found.data.weChatAppletId)
    else await payByApp(key, isNewPay, found.data)
  }

  async function payByApp(
    key: PayKey,
    isNewPay: boolean,
    { enumPaymentPlatform, weChatAppletId, aliAppletId }: PaymentPlatform,
  ) {
    const { row, isWanted } = attempt.current()
    // Row 2 with an amount of 10 gives 10 and 2; without a row it is the whole amount and sort 0.
    const [amount, sort] = [row?.amount ?? wholeAmount(), row?.sort ?? 0]
    // Missing payment info counts as an amount of 0 and ends here as well.
    if (!orderId || round(amount) <= 0) return giveUp('订单支付信息错误')
    const isWebPage = !isNewPay && key === 'aliPay' && enumPaymentPlatform === PLATFORM.MiniProgramAndWeb
    // In a browser a web page is the one way left; the others need the phone's bridge.
    if (!phone() && !isWebPage) return giveUp(ONLY_ON_PHONE)
    if (isNewPay) {
      const query = pairs({
        platformType: 2,
        OrderId: orderId,
        Amount: amount,
        merchantId: $auth.getDivisionId(),
        paySign: paySign(),
        PayType: payType,
        token: $auth.getToken(),
        sort,
      })
      const isOpen =
        key === 'wxPay' ? await openWeChatProgram(weChatAppletId, query) : openAliProgram(aliAppletId, query)
      // When the program has opened, the busy state stays until the user returns and is asked.
      return isOpen ? undefined : giveUp()
    }
    const answer = await writeAtOnce(payMethods[key].url!, request(amount, sort))
    // A good answer is dropped too if the user has left meanwhile; giveUp then shows no message.
    if (!answer.success || !isWanted()) return giveUp(answer.msg)
    const { payParameter } = answer.data
    // The false says that this page doesn't report its end, even on a phone, so the user is asked
    // as soon as it is open. Asking removes the resume event, which keeps the question from coming
    // twice.
    if (isWebPage) return openPage(payParameter, (url, bridge) => bridge.require('webBrowser')?.open(url), false)
    // Not awaited: the result comes through the question on return, not from this call.
    if (key === 'wxPay') void $pay.wxPay(payParameter)
    else void $pay.aliPay(payParameter)
  }

  function friendHasPaid() {
    friendPay.isQRCodeDialogShow = false
    // The friend's payment has a number of its own, given by payByFriend, so paySign wouldn't find
    // it.
    void checkFullPayResult(friendPay.friendPayExpenseApplicationNo)
  }

  async function payByTransfer() {
    const body = { orderId, amount: wholeAmount(), payType }
    const answer = await whileLoading(writeAtOnce('/usecase/pay/order/bank-transfery', body), true)
    // A transfer has no outcome to ask for. Its page opens once this screen is on top, with the
    // same amount that was sent.
    if (answer.success) whenOnTop(() => _go('BankPay', { ...body, type }, null, true, true))
  }

  // Asks first whether the loan may be used for this order and then applies for it. The address
  // comes back only if both agree; a failed request ends it without a message from here.
  async function applyForBankLoan() {
    const allowed = await read<boolean>('/query/customer/loan/loan-pay', { orderId })
    if (!allowed.success) return
    if (!allowed.data) return toast('不能使用泸州银行-【授信贷】支付方式!')
    const answer = await read<{ success: boolean; refererUrl: string; message: string }>(
      '/usecase/customer/loan/loanapply',
      {
        orderId,
        paySign: paySign(),
        deviceId: phone()?.deviceId ?? settings.VUE_APP_WEB_DEVICE_ID,
      },
    )
    // The outer success says that the request went through, the inner one that the application was
    // accepted.
    if (answer.success && !answer.data?.success) toast(answer.data?.message)
    return answer.success && answer.data?.success ? answer.data.refererUrl : undefined
  }

  async function payByBankLoan() {
    const address = await whileLoading(applyForBankLoan(), true)
    if (!address) return
    // Listening starts before the page opens, so its event can't come too early. On a phone this
    // replaces the question to the user.
    listenOnce('onClickCallBack', () => {
      $qivFrame.close(LOAN_FRAME)
      void checkFullPayResult(paySign())
    })
    await openPage(address, (url) => $qivFrame.open({ name: LOAN_FRAME, url }))
  }

  async function payByXsLoan() {
    const answer = await whileLoading(
      writeAtOnce<{ success: boolean; data: { url: string }; msg: string }>('/usecase/pay/order/xsd-pay-new', {
        orderId,
        amount: wholeAmount(),
        paySign: paySign(),
        payType: payTypes.order,
        returnUrl: `${settings.VUE_APP_XSD_CALLBACK}?closeXSD=${XS_FRAME}`,
        type: 2,
      }),
      true,
    )
    // When the request itself went through, the reason lies in the inner message; the outer one
    // serves if that is empty or the request failed.
    if (!answer.success || !answer.data?.success) return toast((answer.success && answer.data?.msg) || answer.msg)
    listenOnce(XS_FRAME, () => void checkFullPayResult(paySign()))
    await openPage(answer.data.data.url, (url) => openSafeAreaFrame(url, XS_FRAME))
  }

  // Methods with a road of their own. They charge the whole amount and take no row; a key that
  // isn't listed goes to payOutside.
  const roads: Partial<Record<PayKey, () => Promise<void>>> = {
    xsLoan: payByXsLoan,
    loanPay: payByBankLoan,
    bankCard: payByTransfer,
  }

  /** One payment is begun at a time, whatever is tapped meanwhile. */
  const checkPay = (row?: InstallmentRow) =>
    run(async (isWanted) => {
      const key = checkedPayMethod.value
      if (row?.isComplete) return
      if (!key) return toast('请选择支付方式')
      // No await may come before this, as a browser lets a page be opened only within the tap. The
      // number starts as paySign, and payByFriend may replace it.
      attempt.begin(key, { row, number: paySign(), isWanted })
      // end closes a page that was opened in the tap but got no address, also when the road
      // throws.
      await (roads[key] ?? (() => payOutside(key)))().finally(attempt.end)
    })

  return { friendPay, checkPay, shareFriendPay, friendHasPaid }
}
