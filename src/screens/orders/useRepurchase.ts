/*
 * Gives a handler that first asks the platform what can be bought again and then has it added.
 * Both answers carry an `AgainCode` in `data`. Leaving the page before the second request cancels
 * everything; after it the goods may be in the cart, so the outcome is still told unless the store
 * has changed.
 */
import { toast } from '@/core/feedback'
import { $qiv } from '@/core/qiv'
import { purchaseMethod } from '@/core/quantity'
import { isLost, write } from '@/core/request'
import { sameStore } from '@/core/session'
import { _goHome } from '@/shell/navigation'
import { useAction, useScreen, whileLoading } from '@/shell/screen'

const AgainCode = { All: 0, Some: 10001, None: 10002, Full: 10003 }
const CART_TAB = 3

const ask = (path: string, orderId?: string) => whileLoading(write<number | null>(path, { orderId }))

/** Puts an order's goods into the cart once more, however often the button is tapped. */
export function useRepurchase() {
  const { confirm } = useScreen()
  const { run } = useAction()

  async function buyAgain(orderId: string | undefined, isWanted: () => boolean) {
    // Taken before the first request, so that the later call compares with the store in which the
    // button was tapped.
    const isSameStore = sameStore()
    const check = await ask('/query/order/customer-shoppingcart/cart-again-judge', orderId)
    if (!isWanted()) return
    if (!check.success) return toast(check.msg || '暂时无法再次购买，请重试')
    if (check.data === AgainCode.Full) return purchaseMethod.commodityTypeLimitAlert()
    if (
      check.data === AgainCode.Some &&
      !(await confirm({
        title: '订单中有已失效或过期商品，是否继续？',
        message: '(继续只能将可购买的商品加入到购物车)',
      }))
    )
      return

    const answer = await ask('/usecase/order/customer-shoppingcart/cart-again', orderId)
    // Whoever has gone on to another page still hears what is in the cart now; another store has a cart of its own.
    if (!isSameStore()) return
    // The goods may have been added all the same, so the user is sent to look and isn't told to
    // try again.
    if (isLost(answer)) return toast('网络异常，未收到加购结果，请先到购物车查看')
    if (!answer.success) return toast(answer.msg)
    // Null counts as 0: no code means nothing was left out.
    switch (answer.data ?? AgainCode.All) {
      case AgainCode.Full:
        return purchaseMethod.commodityTypeLimitAlert()
      case AgainCode.None:
        return toast('当前全部商品未加入购物车')
      case AgainCode.All:
      case AgainCode.Some:
        // A user who has moved on isn't pulled to the cart; just the total is brought up to date.
        if (isWanted()) await _goHome(CART_TAB)
        else void $qiv.updateBuycartTotal()
        return toast(answer.data ? '部分商品已加入购物车' : '加购成功')
      default:
        return toast(answer.msg || '请到购物车查看加购结果')
    }
  }

  return ({ id }: { id?: string }) => run((isWanted) => buyAgain(id, isWanted))
}
