import { $auth } from '@/core/session'
import { reactive } from 'vue'
import { $qivFrame } from './frameWindow'
import { _go } from './navigation'
import { $APP } from './stack/pageStack'

/** The floating button that leads back into the live room. */
export const liveButton = reactive({ isShowLiveBtn: false, IsLiveRoom: false, IsReview: false })

const base64 = (text: string) => btoa(String.fromCharCode(...new TextEncoder().encode(text)))

const visitor = () =>
  `&tuid=muv-${Math.floor(Math.random() * 100_000)}&nickname=${encodeURIComponent(base64($auth.getCustomerName()))}&third_ts=${Date.now()}`

/** A tap on goods or a coupon in the room opens it in the app. */
function leaveFor(url: string) {
  const id = url.split('goodsId=')[1]?.split('&')[0]
  if (!id) return
  $qivFrame.close('liveRoom')
  if (url.indexOf('GetCoupons') > 0) {
    liveButton.IsLiveRoom = true
    _go('LiveRoomVoucher', { packageId: decodeURIComponent(id) })
  } else {
    _go('ProductDetails', { goodsId: decodeURIComponent(id), fromLiveRoom: true })
  }
}

export function openLive() {
  if (!$APP.LiveRoomUrl) return
  $qivFrame.open({
    name: 'liveRoom',
    type: 'window',
    scaleEnabled: true,
    url: $APP.LiveRoomUrl + visitor(),
    callback: ({ state, url }) => {
      if (state === 4 && url) leaveFor(url)
    },
  })
}
