/*
 * Leads the buyer from the cart to the confirm-order page, or says why not. Settling checks the
 * sums, the app's version, the selection and the goods in that order, and only then asks the
 * platform. After each wait that may outlast the buyer's stay, isWanted is asked before anything
 * further opens. A shortage that the buyer accepts sends the corrected request through submit
 * again.
 */
import { getClientType } from '@/core/brand'
import type { SettlementRequest } from '@/core/commerce'
import { toast } from '@/core/feedback'
import { $lang } from '@/core/lang'
import type { SettlementResult } from '@/core/orders'
import { $qiv } from '@/core/qiv'
import { read, write } from '@/core/request'
import type { CartData, CartListOperations, ProductCheck } from '@/remotes/cartList/cartData'
import { CheckAPPVersion } from '@/shell/launch'
import { phone } from '@/shell/NativeBridge'
import { _go } from '@/shell/navigation'
import { loadScreen } from '@/shell/registry'
import { useAction, useScreen, whileLoading } from '@/shell/screen'
import { ref, watch, type Ref } from 'vue'
import { correctedBy } from '../corrected'
import { changedGoods, giftOrExchange, invalidGoods, refusalOf, stopOf, understock, type Refusal } from './refusals'

/** Whether the platform no longer takes orders from this version of the app. What can't be found out counts as old. */
async function checkVersion(): Promise<boolean> {
  const answer = await read<{ minVersion?: string } | null>('/query/system/clientversion', {
    enumClientType: getClientType(),
  })
  if (!answer.success || !answer.data) return true
  // A result of 0 or less means that the app is at least as new as the minimum.
  if ($qiv.compareVersion(answer.data.minVersion ?? '', $lang.Version) <= 0) return false
  CheckAPPVersion()
  return true
}

interface Way {
  cart: Ref<CartData>
  list: () => CartListOperations | null
  reload: () => void
}

/** The way from the cart to the confirm-order page: one at a time, and given up when the buyer leaves. */
export function useSettlement({ cart, list, reload }: Way) {
  const expired = ref<Pick<ProductCheck, 'message' | 'commodityList'>>()
  const { isBusy, run, drop: release } = useAction()
  // Runs synchronously, so canSubmit changes together with isBusy and not a tick later. It goes
  // through cart.value each time because loading can replace the object.
  watch(
    isBusy,
    (isSettling) => {
      cart.value.canSubmit = !isSettling
    },
    { flush: 'sync' },
  )
  const { alert, confirm } = useScreen({ beforeHide: release })

  async function showException({ needRefresh, confirmText = '确定', ...options }: Refusal, isWanted: () => boolean) {
    // The text 确定 applies only to refusals without a confirmText of their own.
    await alert({ confirmText, ...options })
    if (needRefresh && isWanted()) reload()
  }

  async function submit(params: SettlementRequest, isWanted: () => boolean, previous?: SettlementResult) {
    // The corrected fields win over the old ones. As body is handed on when submit calls itself, a
    // second correction builds on the first.
    const body = previous ? { ...params, ...correctedBy(previous) } : params
    if (body.orderAmountSum <= 0) return toast('商品不能低于1分钱')
    const [answer] = await whileLoading(
      Promise.all([
        write<SettlementResult>('/query/order/confirm/settlement', body),
        // Whoever leaves while the page is fetched doesn't want it either.
        loadScreen('NewConfirmOrder').catch(console.warn),
      ]),
    )
    if (!isWanted()) return
    if (!answer.success) {
      const refusal = refusalOf(answer.code, answer.msg)
      return refusal ? showException(refusal, isWanted) : toast(answer.msg || '结算失败，请重试')
    }
    const order = answer.data
    if (order.isAbnormalInfo) {
      await showException(changedGoods, isWanted)
      return list()?.checkBuyCount(order.abnormalInfo ?? [])
    }
    if (order.isExchangeCommodityUnderstock || order.isFreebieCommodityUnderstock) {
      // Repeats for as long as the platform reports a shortage and the buyer agrees to go on.
      if ((await confirm(understock(order))) && isWanted()) await submit(body, isWanted, order)
      return
    }
    // After a correction the cart's total no longer fits what is ordered, so the amount sent is
    // passed on.
    const orderAmountSum = previous ? body.orderAmountSum : cart.value.totalAmount
    await _go('NewConfirmOrder', { order, cartParam: body, orderAmountSum })
  }

  async function settle(isWanted: () => boolean) {
    const { loading, hasCalcFinish, hasCalcFailed, checkedNum } = cart.value
    // The flags were read before this call, so the tap still goes by the old state and a later one
    // can use the new sums.
    if (hasCalcFailed) list()?.recalculate()
    if (!hasCalcFinish && (loading || checkedNum)) return toast('购物车加载中，操作太快，请稍候再试。')
    const isOld = phone() && (await whileLoading(checkVersion()))
    if (!isWanted()) return
    if (isOld) return toast('您的版本不是最新，请更新！')
    // Fetched after the wait, since the list may be gone by then.
    const operations = list()
    if (!checkedNum || !operations) return toast('您还没有选择商品哦')

    const checked = await operations.validate()
    const obstacle = stopOf(checked)
    if (obstacle) return toast(obstacle)
    if (checked.failureType === 'giftOrExchange' && !(await confirm(giftOrExchange(checked)))) return
    if (!isWanted()) return

    // The check returns params of its own, and these are what gets submitted.
    const product = await whileLoading(operations.verifyProduct(checked.params))
    if (!isWanted()) return
    if (product.validate) return submit(product.params, isWanted)
    if (product.failureType === 'requestFail') toast(product.message)
    if (product.failureType === 'firstCamp') expired.value = product
    if (product.failureType === 'invalidCommodity') await showException(invalidGoods, isWanted)
  }

  return { expired, release, validate: () => run(settle) }
}
