/*
 * Lets someone else pay an order, either through a WeChat mini program that is shared at once or
 * through a payment address shown as a QR code in a dialog. payByFriend works on the attempt its
 * caller has begun and leaves the address in friendPay, where shareFriendPay finds it later.
 * Whichever way payByFriend returns, it ends the busy state, by setBusy or by giveUp.
 */
import { $isDorv } from '@/core/brand'
import { toast } from '@/core/feedback'
import { read, writeAtOnce } from '@/core/request'
import { $auth } from '@/core/session'
import { insideHostApp } from '@/screens/home/hostApp'
import { ONLY_ON_PHONE, phone } from '@/shell/NativeBridge'
import { _go } from '@/shell/navigation'
import { useAction } from '@/shell/screen'
import { choosePlatform, shareToWechat } from '@/shell/share'
import { reactive } from 'vue'
import { pairs, shareAddress, shareWeChatProgram } from './launch'
import { payMethods, type PayKey } from './payMethods'
import type { PayAttempt } from './useAttempt'
import type { PayChoice } from './usePayChoice'

/** A friend pays: by a code on this phone, or by what is shared into a chat. */
export function useFriendPay(
  { orderId, payType, payInfo, checkedPayMethod }: PayChoice,
  { current, setBusy, giveUp }: PayAttempt,
  request: (amount: number, sort: number) => object,
) {
  const { run } = useAction()
  const friendPay = reactive({
    isQRCodeDialogShow: false,
    friendPayUrl: '',
    friendPayQRCode: '',
    friendPayExpenseApplicationNo: '',
  })

  async function payByFriend(key: PayKey, isNewPay: boolean, weChatAppletId?: string) {
    const attempt = current()
    const amount = payInfo.value?.amount ?? 0
    // This road asks for no number and opens no dialog: the pairs name the order, and the attempt
    // keeps the number it began with.
    if (key === 'wxFriend' && isNewPay && !insideHostApp() && !$isDorv) {
      setBusy(false)
      return shareWeChatProgram(
        weChatAppletId,
        pairs({
          platformType: 2,
          OrderId: orderId,
          Amount: amount,
          merchantId: $auth.getDivisionId(),
          paySign: payInfo.value?.paySign,
        }),
      )
    }
    const body = { ...request(amount, 0), payShareType: 1 }
    const answer = await writeAtOnce<{ url: string; merOrderId: string }>(payMethods[key].url!, body)
    // giveUp also drops the question set for the user's return, and shows the message only if they
    // still wait here.
    if (!answer.success || !attempt.isWanted()) return giveUp(answer.msg)
    const { url, merOrderId } = answer.data
    // The question on return reads this same object, so it will ask about the friend's number. An
    // empty one leaves the earlier number in place.
    attempt.number = merOrderId || attempt.number
    // The dialog opens before its picture has arrived. The old picture is blanked, or a second
    // payment would first show the code of the one before.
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

  const shareFriendPay = () =>
    run(async (isWanted) => {
      if (!phone()) return toast(ONLY_ON_PHONE)
      if (checkedPayMethod.value === 'wxFriend') {
        const answer = await writeAtOnce<Record<string, unknown>>('/usecase/pay/order/info', { orderId, payType })
        // Whoever left during the request gets neither a share nor a change of page.
        if (!isWanted()) return
        if (!answer.success) return toast(answer.msg)
        void shareToWechat({
          title: '请您帮我支付',
          description: `我在${choosePlatform().platform}选了好商品，请您帮我付个款吧`,
          activityType: 'sharePay',
          payType,
          sort: 0,
          platformType: 2,
          ...answer.data,
        })
      } else void shareAddress(friendPay.friendPayUrl)
      friendPay.isQRCodeDialogShow = false
      void _go('MyOrder', { Index: '0' }, null, true, true)
    })

  return { friendPay, payByFriend, shareFriendPay }
}
