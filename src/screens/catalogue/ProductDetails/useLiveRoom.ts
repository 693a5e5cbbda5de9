/*
 * Asks once, when the component is mounted, whether the goods has a live room or a review of one,
 * and if so shows the shared live button. The button's state lives outside the component, so it is
 * hidden again before unmounting.
 */
import { toast } from '@/core/feedback'
import { read } from '@/core/request'
import { liveButton, openLive } from '@/shell/liveRoom'
import { _back } from '@/shell/navigation'
import { useScreen } from '@/shell/screen'
import { $APP } from '@/shell/stack/pageStack'
import { onBeforeUnmount, onMounted } from 'vue'

interface LiveInfo {
  isLiveRoom: boolean
  isReview: boolean
  liveRoomUrl: string
}

/** While a goods is shown in a live room, the app's button leads there. */
export function useLiveRoom(goodsId: () => string) {
  const { begin } = useScreen()

  function hideLiveButton() {
    liveButton.isShowLiveBtn = false
  }

  onMounted(async () => {
    // Taken before the request, so that an answer that is no longer wanted changes nothing.
    const isWanted = begin()
    const answer = await read<LiveInfo>('/query/commodity/liveinfo', { commodityId: goodsId() })
    if (!isWanted()) return
    if (!answer.success) return toast(answer.msg)
    const { isLiveRoom, isReview, liveRoomUrl } = answer.data ?? {}
    if (!isLiveRoom && !isReview) return
    $APP.LiveRoomUrl = liveRoomUrl
    // IsLiveRoom is set for a review too.
    Object.assign(liveButton, { isShowLiveBtn: true, IsLiveRoom: true, IsReview: !!isReview })
  })
  onBeforeUnmount(hideLiveButton)

  return {
    hideLiveButton,
    // The page is left first, and the live room opened after that.
    backToLiveRoom() {
      _back(true)
      openLive()
    },
  }
}
