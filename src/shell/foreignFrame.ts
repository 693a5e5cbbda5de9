import { FRAME_FAILED, type FrameOptions, type NativeBridge } from './NativeBridge'
import { $APP } from './stack/pageStack'

/**
 * A page from outside that owns the window, and the back key with it, until it reports that it has closed. One that
 * can't be loaded never does: there the back key leaves it.
 */
export function openForeignFrame(bridge: NativeBridge, options: FrameOptions, leave = () => {}) {
  const { name } = options
  bridge.openFrame(options)
  page.isOpenFrame = true
  bridge.onFrameClient(name, ({ state }) => {
    if (state !== FRAME_FAILED) return
    bridge.onEngineEvent('keyback', () => {
      bridge.closeFrame(name)
      page.isOpenFrame = false
      $APP.regCloseEvent()
      leave()
    })
  })
}
