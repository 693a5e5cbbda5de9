/*
 * Returns a function that asks the server for a coupon and writes the outcome into the coupon
 * itself, so the list can show it without being loaded again. A message follows either way, and
 * `refused` is called after a failure.
 */
import { toast } from '@/core/feedback'
import { $qiv } from '@/core/qiv'
import { write } from '@/core/request'
import { ref } from 'vue'
import type { ListedCoupon } from './couponText'

/** Receives coupons, one at a time; `refused` hears of each that was not given. */
export function useReceiving(refused: () => void) {
  // Shared by all coupons received through this function, so a tap on a second one is ignored
  // while the first is under way; `coupon.loading` marks the one concerned.
  const receiveLoading = ref(false)
  return async (coupon: ListedCoupon) => {
    if (receiveLoading.value) return
    receiveLoading.value = coupon.loading = true
    $qiv.openLoading()
    const { packageId, issueId } = coupon
    const answer = await write<boolean>('/usecase/coupon/coupons/receive/by/issue', { packageId, issueId })
    receiveLoading.value = coupon.loading = false
    $qiv.clearLoading()
    if (answer.success) {
      Object.assign(coupon, {
        isUse: false,
        isDestroy: false,
        isOverdue: false,
        isReceive: true,
        receiveStatus: answer.data ? 2 : 3,
      })
      return toast('领取成功', { position: 'middle' })
    }
    toast(`领取失败\n${answer.msg}`, { position: 'middle' })
    refused()
  }
}
