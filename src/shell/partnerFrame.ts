import { toast } from '@/core/feedback'
import { ONLY_ON_PHONE, phone } from './NativeBridge'
import { _requestPower } from './device'
import { openForeignFrame } from './foreignFrame'
import { openOutside } from './outside'

/** A partner's page below the status bar. With `askFirst` it may take pictures; it opens whatever the answer. */
export async function openSafeAreaFrame(address: string, name: string, askFirst = false) {
  if (!phone()) return toast(ONLY_ON_PHONE)
  if (askFirst) await _requestPower(['camera', 'storage'], '相机权限用于图片上传')
  await openOutside(address, (url, bridge) => {
    const { top } = bridge.safeArea
    openForeignFrame(bridge, {
      name,
      url,
      rect: { x: 0, y: top, w: bridge.winWidth, h: bridge.winHeight - top },
      enter: 'bottom',
      duration: 300,
      progress: '加载中',
      background: '#F6F6F6',
      bounce: false,
      zoom: false,
      editable: false,
      swipeBack: false,
    })
  })
}
