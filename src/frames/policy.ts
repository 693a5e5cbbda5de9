/*
 * Opens an agreement in a frame below the bar, with frame and page named by the body's data
 * attributes, so the script itself is tied to no single document.
 */
import { settings } from '@/core/settings'
import { onReady, part } from './frame'

const BAR = 48

onReady((phone) => {
  const { frame = '', page } = document.body.dataset
  const y = phone.safeArea.top + BAR
  phone.openFrame({
    name: frame,
    url: `${settings.VUE_APP_AGREEMENT_URL}/${page}`,
    rect: { x: 0, y, w: phone.winWidth, h: phone.winHeight - y },
    zoom: true,
    scrollToTop: true,
    editable: true,
    reload: true,
    background: '#FFFFFF',
  })
  const close = () => phone.closeFrame(frame)
  part('back').onclick = () => {
    close()
    phone.closeWindow('privacy')
  }
  // The frame is opened apart from this page, so it is closed here too when the page goes without
  // a tap on `back`.
  window.addEventListener('pagehide', close)
})
