import { confirm, toast } from '@/core/feedback'
import { $qiv } from '@/core/qiv'
import { purchaseMethod } from '@/core/quantity'
import { isLost, write } from '@/core/request'
import { _goHome } from '@/shell/navigation'

const AgainCode = { All: 0, Some: 10001, None: 10002, Full: 10003 }
const CART_TAB = 3

async function ask(path: string, orderId?: string) {
  $qiv.openLoading()
  const answer = await write<number | null>(path, { orderId })
  $qiv.clearLoading()
  return answer
}

async function buyAgain(orderId?: string) {
  const check = await ask('/query/order/customer-shoppingcart/cart-again-judge', orderId)
  if (!check.success) return toast(check.msg || '暂时无法再次购买，请重试')
  if (check.data === AgainCode.Full) return purchaseMethod.commodityTypeLimitAlert()
  if (
    check.data === AgainCode.Some &&
    !(await confirm({ title: '订单中有已失效或过期商品，是否继续？', message: '(继续只能将可购买的商品加入到购物车)' }))
  )
    return

  const answer = await ask('/usecase/order/customer-shoppingcart/cart-again', orderId)
  if (isLost(answer)) return toast('网络异常，未收到加购结果，请先到购物车查看')
  if (!answer.success) return toast(answer.msg)
  switch (answer.data ?? AgainCode.All) {
    case AgainCode.Full:
      return purchaseMethod.commodityTypeLimitAlert()
    case AgainCode.None:
      return toast('当前全部商品未加入购物车')
    case AgainCode.All:
    case AgainCode.Some:
      await _goHome(CART_TAB)
      return toast(answer.data ? '部分商品已加入购物车' : '加购成功')
    default:
      return toast(answer.msg || '请到购物车查看加购结果')
  }
}

/** Puts an order's goods into the cart once more, however often the button is tapped. */
export function useRepurchase() {
  let isBuyLoad = false
  return async function handleRepurchaseV2({ id }: { id?: string }) {
    if (isBuyLoad) return
    isBuyLoad = true
    try {
      await buyAgain(id)
    } finally {
      isBuyLoad = false
    }
  }
}
