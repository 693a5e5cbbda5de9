import { toast } from '@/core/feedback'
import { $qiv } from '@/core/qiv'
import { purchaseMethod } from '@/core/quantity'
import { isLost, writeAtOnce } from '@/core/request'

const [SOME, NONE, NO_ROOM] = [10001, 10002, 10003]

/**
 * Puts a whole list into the cart with one tap: all of it, what can be had of it, or nothing, of which the buyer has
 * been told. Send one at a time.
 */
export async function addAllToCart(path: string, body?: unknown): Promise<'all' | 'some' | 'nothing'> {
  $qiv.openLoading()
  const answer = await writeAtOnce<boolean | null>(path, body)
  $qiv.clearLoading()
  // Also when nobody knows what has become of it, the cart tells.
  if (answer.success || isLost(answer)) void $qiv.updateBuycartTotal()
  if (!answer.success) {
    toast(answer.msg)
    return 'nothing'
  }
  const code = Number(answer.code)
  if (code === NO_ROOM) purchaseMethod.commodityTypeLimitAlert()
  else if (code === NONE) toast('当前全部商品未加入购物车')
  else if (!answer.data) toast('无可加购商品')
  else return code === SOME ? 'some' : 'all'
  return 'nothing'
}
