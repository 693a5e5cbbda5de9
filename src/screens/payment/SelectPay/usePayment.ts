import { $isDorv } from '@/core/brand'
import { confirm, toast } from '@/core/feedback'
import { round } from '@/core/money'
import { $qiv } from '@/core/qiv'
import { read, writeAtOnce } from '@/core/request'
import { $auth } from '@/core/session'
import { settings } from '@/core/settings'
import { insideHostApp } from '@/screens/home/hostApp'
import { $qivFrame } from '@/shell/frameWindow'
import { phone } from '@/shell/NativeBridge'
import { _go } from '@/shell/navigation'
import { openSafeAreaFrame } from '@/shell/partnerFrame'
import { $pay } from '@/shell/pay'
import { resumeEvent } from '@/shell/resumeEvents'
import { choosePlatform, shareToWechat } from '@/shell/share'
import { onScopeDispose, reactive } from 'vue'
import { payTypes } from '../payTypes'
import {
  ONLY_ON_PHONE,
  openAliProgram,
  openPayPage,
  openWeChatProgram,
  pairs,
  shareAddress,
  shareWeChatProgram,
} from './launch'
import { isFriend, payMethods, type PayKey } from './payMethods'
import { useOutcome, type InstallmentRow } from './useOutcome'
import type { PayChoice } from './usePayChoice'
import { useWhenOnTop } from './useWhenOnTop'

const RESUME = 'selectPayResume'
const LOAN_FRAME = 'loanApplyFrame'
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
  const { checkFullPayResult, checkInstallmentsPayResult } = useOutcome(choice)
  const friendPay = reactive({
    isQRCodeDialogShow: false,
    friendPayUrl: '',
    friendPayQRCode: '',
    friendPayExpenseApplicationNo: '',
  })

  /** What the user was last sent away to pay: an installment, or the whole under a number. */
  let attempt: { row?: InstallmentRow; number: string } = { number: '' }
  let isStarting = false
  const listeners = new Map<string, () => void>()
  onScopeDispose(() => {
    resumeEvent.removeResumeEvent(RESUME)
    listeners.forEach((stop) => stop())
  })

  const paySign = () => payInfo.value?.paySign ?? ''
  const wholeAmount = () => payInfo.value?.amount ?? 0

  function setBusy(isBusy: boolean) {
    if (isBusy) $qiv.openLoading(true)
    else $qiv.clearLoading()
    if (attempt.row) attempt.row.loading = isBusy
  }

  async function askWhetherPaid() {
    resumeEvent.removeResumeEvent(RESUME)
    $qiv.clearLoading()
    const { row, number } = attempt
    const isPaid = await confirm({
      title: '',
      message: '是否已完成支付？',
      confirmText: '已支付',
      cancelText: '未支付',
    })
    if (isPaid) await (row ? checkInstallmentsPayResult(row) : checkFullPayResult(number))
    else if (row) row.loading = false
  }

  function awaitReturn() {
    resumeEvent.removeResumeEvent(RESUME)
    if (phone()) resumeEvent.addResumeEvent({ name: RESUME, cb: () => whenOnTop(askWhetherPaid) })
  }

  /** The payment has not begun: the user may choose again. */
  function giveUp(reason?: string) {
    resumeEvent.removeResumeEvent(RESUME)
    setBusy(false)
    toast(reason)
  }

  /** A bank's page says when the user is done with it. */
  function listenOnce(name: string, done: () => void) {
    listeners.get(name)?.()
    const stop = phone()?.listenAppEvent(name, () => {
      listeners.get(name)?.()
      listeners.delete(name)
      done()
    })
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

  async function payOutside(key: PayKey) {
    setBusy(true)
    const found = await writeAtOnce<PaymentPlatform>('/usecase/pay/order/get-payment-platform', {
      orderId,
      payType,
      payMethod: payMethods[key].type,
    })
    if (!found.success || !found.data?.enumPaymentPlatform) {
      setBusy(false)
      return toast(found.msg || '支付方式查询失败,请稍后再试', { position: 'middle' })
    }
    const platform = found.data.enumPaymentPlatform
    const isNewPay =
      platform === PLATFORM.MiniProgram ||
      (platform === PLATFORM.MiniProgramAndWeb && (key === 'wxPay' || key === 'wxFriend'))
    awaitReturn()
    if (isFriend(key)) await payByFriend(key, isNewPay, found.data)
    else await payByApp(key, isNewPay, found.data)
  }

  async function payByApp(
    key: PayKey,
    isNewPay: boolean,
    { enumPaymentPlatform, weChatAppletId, aliAppletId }: PaymentPlatform,
  ) {
    const { row } = attempt
    const [amount, sort] = [row?.amount ?? wholeAmount(), row?.sort ?? 0]
    if (!orderId || round(amount) <= 0) return giveUp('订单支付信息错误')
    const isWebPage = !isNewPay && key === 'aliPay' && enumPaymentPlatform === PLATFORM.MiniProgramAndWeb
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
      return isOpen ? undefined : giveUp()
    }
    const answer = await writeAtOnce(payMethods[key].url!, request(amount, sort))
    if (!answer.success) return giveUp(answer.msg)
    const { payParameter } = answer.data
    if (isWebPage) {
      openPayPage(payParameter)
      return askWhetherPaid()
    }
    if (key === 'wxPay') void $pay.wxPay(payParameter)
    else void $pay.aliPay(payParameter)
  }

  async function payByFriend(key: PayKey, isNewPay: boolean, { weChatAppletId }: PaymentPlatform) {
    if (key === 'wxFriend' && isNewPay && !insideHostApp() && !$isDorv) {
      setBusy(false)
      return shareWeChatProgram(
        weChatAppletId,
        pairs({
          platformType: 2,
          OrderId: orderId,
          Amount: wholeAmount(),
          merchantId: $auth.getDivisionId(),
          paySign: paySign(),
        }),
      )
    }
    const answer = await writeAtOnce<{ url: string; merOrderId: string }>(payMethods[key].url!, {
      ...request(wholeAmount(), 0),
      payShareType: 1,
    })
    if (!answer.success) return giveUp(answer.msg)
    const { url, merOrderId } = answer.data
    attempt.number = merOrderId || attempt.number
    Object.assign(friendPay, {
      friendPayUrl: url,
      friendPayExpenseApplicationNo: merOrderId,
      friendPayQRCode: '',
      isQRCodeDialogShow: true,
    })
    const picture = await read<string>('/api/basics/qr-code', { text: url })
    setBusy(false)
    if (picture.success) friendPay.friendPayQRCode = picture.data
  }

  async function shareFriendPay() {
    if (!phone()) return toast(ONLY_ON_PHONE)
    if (checkedPayMethod.value === 'wxFriend') {
      const answer = await writeAtOnce<Record<string, unknown>>('/usecase/pay/order/info', { orderId, payType })
      if (!answer.success) return toast(answer.msg)
      void shareToWechat({
        title: '请您帮我支付',
        description: `我在${choosePlatform().platform}选了好商品，请您帮我付个款吧`,
        activityType: 'sharePay',
        payType,
        sort: attempt.row?.sort ?? 0,
        platformType: 2,
        ...answer.data,
      })
    } else void shareAddress(friendPay.friendPayUrl)
    friendPay.isQRCodeDialogShow = false
    void _go('MyOrder', { Index: '0' }, null, true, true)
  }

  function friendHasPaid() {
    friendPay.isQRCodeDialogShow = false
    void checkFullPayResult(friendPay.friendPayExpenseApplicationNo)
  }

  async function payByTransfer() {
    $qiv.openLoading(true)
    const body = { orderId, amount: wholeAmount(), payType }
    const answer = await writeAtOnce('/usecase/pay/order/bank-transfery', body)
    $qiv.clearLoading()
    if (answer.success) whenOnTop(() => _go('BankPay', { ...body, type }, null, true, true))
  }

  async function payByBankLoan() {
    $qiv.openLoading(true)
    const allowed = await read<boolean>('/query/customer/loan/loan-pay', { orderId })
    if (!allowed.success || !allowed.data) {
      $qiv.clearLoading()
      return allowed.success ? toast('不能使用泸州银行-【授信贷】支付方式!') : undefined
    }
    listenOnce('onClickCallBack', () => {
      $qivFrame.close(LOAN_FRAME)
      void checkFullPayResult(paySign())
    })
    const answer = await read<{ success: boolean; refererUrl: string; message: string }>(
      '/usecase/customer/loan/loanapply',
      {
        orderId,
        paySign: paySign(),
        deviceId: phone()?.deviceId ?? settings.VUE_APP_WEB_DEVICE_ID,
      },
    )
    $qiv.clearLoading()
    if (!answer.success) return
    if (!answer.data?.success) return toast(answer.data?.message)
    $qivFrame.open({ name: LOAN_FRAME, url: answer.data.refererUrl })
    if (!phone()) await askWhetherPaid()
  }

  async function payByXsLoan() {
    $qiv.openLoading(true)
    const answer = await writeAtOnce<{ success: boolean; data: { url: string }; msg: string }>(
      '/usecase/pay/order/xsd-pay-new',
      {
        orderId,
        amount: wholeAmount(),
        paySign: paySign(),
        payType: payTypes.order,
        returnUrl: `${settings.VUE_APP_XSD_CALLBACK}?closeXSD=${XS_FRAME}`,
        type: 2,
      },
    )
    $qiv.clearLoading()
    if (!answer.success || !answer.data?.success) return toast((answer.success && answer.data?.msg) || answer.msg)
    listenOnce(XS_FRAME, () => void checkFullPayResult(paySign()))
    await openSafeAreaFrame(answer.data.data.url, XS_FRAME)
    if (!phone()) await askWhetherPaid()
  }

  /** One payment is begun at a time, whatever is tapped meanwhile. */
  async function checkPay(row?: InstallmentRow) {
    if (isStarting || row?.isComplete) return
    const key = checkedPayMethod.value
    if (!key) return toast('请选择支付方式')
    isStarting = true
    attempt = { row, number: paySign() }
    const roads: Partial<Record<PayKey, () => Promise<void>>> = {
      xsLoan: payByXsLoan,
      loanPay: payByBankLoan,
      bankCard: payByTransfer,
    }
    try {
      await (roads[key] ?? (() => payOutside(key)))()
    } finally {
      isStarting = false
    }
  }

  return { friendPay, checkPay, shareFriendPay, friendHasPaid }
}
