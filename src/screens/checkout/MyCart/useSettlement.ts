import { getClientType } from '@/core/brand'
import type { SettlementRequest } from '@/core/commerce'
import { alert, confirm, toast } from '@/core/feedback'
import { $lang } from '@/core/lang'
import type { SettlementResult } from '@/core/orders'
import { $qiv } from '@/core/qiv'
import { read, write } from '@/core/request'
import type { CartData, CartListOperations, ProductCheck } from '@/remotes/cartList/cartData'
import { CheckAPPVersion } from '@/shell/launch'
import { phone } from '@/shell/NativeBridge'
import { _go } from '@/shell/navigation'
import { useScreen } from '@/shell/screen'
import { ref, type Ref } from 'vue'
import { correctedBy } from '../corrected'
import { changedGoods, giftOrExchange, invalidGoods, refusalOf, stopOf, understock, type Refusal } from './refusals'

/** Long enough for the confirm-order page to open. */
const OPENING = 3000

/** Whether the platform no longer takes orders from this version of the app. What can't be found out counts as old. */
async function checkVersion(): Promise<boolean> {
  const answer = await read<{ minVersion?: string } | null>('/query/system/clientversion', {
    enumClientType: getClientType(),
  })
  if (!answer.success || !answer.data) return true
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
  let attempt = 0
  const isOver = (own: number) => own !== attempt

  function release() {
    attempt++
    cart.value.canSubmit = true
  }
  const { later } = useScreen({ beforeHide: release })

  async function busy<T>(work: Promise<T>): Promise<T> {
    $qiv.openLoading()
    const result = await work
    $qiv.clearLoading()
    return result
  }

  async function showException({ needRefresh, confirmText = '确定', ...options }: Refusal) {
    await alert({ confirmText, ...options })
    if (needRefresh) reload()
  }

  /** Whether the confirm-order page opens. */
  async function submit(params: SettlementRequest, own: number, previous?: SettlementResult): Promise<boolean> {
    const body = previous ? { ...params, ...correctedBy(previous) } : params
    if (body.orderAmountSum <= 0) return stop('商品不能低于1分钱')
    const answer = await busy(write<SettlementResult>('/query/order/confirm/settlement', body))
    if (isOver(own)) return false
    if (!answer.success) {
      const refusal = refusalOf(answer.code, answer.msg)
      if (!refusal) return stop(answer.msg || '结算失败，请重试')
      await showException(refusal)
      return false
    }
    const order = answer.data
    if (order.isAbnormalInfo) {
      await showException(changedGoods)
      list()?.checkBuyCount(order.abnormalInfo ?? [])
      return false
    }
    if (order.isExchangeCommodityUnderstock || order.isFreebieCommodityUnderstock) {
      return (await confirm(understock(order))) && !isOver(own) && submit(body, own, order)
    }
    _go('NewConfirmOrder', {
      order,
      cartParam: body,
      orderAmountSum: previous ? body.orderAmountSum : cart.value.totalAmount,
    })
    return true
  }

  function stop(text: string): false {
    toast(text)
    return false
  }

  async function settle(own: number): Promise<boolean> {
    const { loading, hasCalcFinish, hasCalcFailed, checkedNum } = cart.value
    if (hasCalcFailed) list()?.recalculate()
    if (!hasCalcFinish && (loading || checkedNum)) return stop('购物车加载中，操作太快，请稍候再试。')
    if (phone() && (await busy(checkVersion()))) return stop('您的版本不是最新，请更新！')
    const operations = list()
    if (isOver(own)) return false
    if (!checkedNum || !operations) return stop('您还没有选择商品哦')

    const checked = await operations.validate()
    const obstacle = stopOf(checked)
    if (obstacle) return stop(obstacle)
    if (checked.failureType === 'giftOrExchange' && !(await confirm(giftOrExchange(checked)))) return false
    if (isOver(own)) return false

    const product = await busy(operations.verifyProduct(checked.params))
    if (isOver(own)) return false
    if (product.validate) return submit(product.params, own)
    if (product.failureType === 'requestFail') toast(product.message)
    if (product.failureType === 'firstCamp') expired.value = product
    if (product.failureType === 'invalidCommodity') await showException(invalidGoods)
    return false
  }

  return {
    expired,
    release,
    async validate() {
      if (!cart.value.canSubmit) return
      cart.value.canSubmit = false
      const own = ++attempt
      const opens = await settle(own)
      if (isOver(own)) return
      // Until the page stands there, a further tap would open it twice. Who comes back sooner begins anew.
      if (opens)
        later(OPENING, () => {
          if (!isOver(own)) release()
        })
      else release()
    },
  }
}
