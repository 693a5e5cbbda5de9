/*
 * Opens the scanner window, waits until it has closed, and then takes the scanned value from the
 * app's global data. A goods code is recorded as a search and leads to the product list; other
 * values go to `missed`. The scanner doesn't call back, so an interval watches the list of
 * windows.
 */
import { toast } from '@/core/feedback'
import { _requestPower } from '@/shell/device'
import { phone } from '@/shell/NativeBridge'
import { _go } from '@/shell/navigation'
import { useScreen } from '@/shell/screen'
import { onScopeDispose } from 'vue'
import { historyChanged, recordSearch } from '../searchHistory'

const SCANNER = 'fnscanner_frm'
const TICK = 300
/** What stands on packages sold here. */
const isGoodsCode = (value: unknown): value is string => typeof value === 'string' && /^69./.test(value)

/** Scans a bar code and shows its goods. `missed` gets what is no such code. */
export function useBarcodeScan(missed: (value: string) => void = () => {}) {
  const screen = useScreen()
  let waiting: ReturnType<typeof setInterval> | undefined
  const stop = () => clearInterval(waiting)
  // Ends the watch if the owner goes away while the scanner is still open.
  onScopeDispose(stop)

  function take(value: string | false | undefined) {
    if (isGoodsCode(value)) {
      recordSearch(value)
      historyChanged()
      _go('ProductList', { keyword: value })
      return
    }
    // False means that there is nothing to report; an empty value still reaches `missed`, as ''.
    if (value !== false) missed(value ?? '')
    phone()?.setGlobalData('scanValue', false)
  }

  function open() {
    const isWanted = screen.begin()
    phone()!.openWindow({ name: SCANNER, url: SCANNER, swipeBack: false })
    // A second scan must not leave the first interval running.
    stop()
    waiting = setInterval(() => {
      const bridge = phone()!
      if (bridge.listWindows().some(({ name }) => name === SCANNER)) return
      // Stopped before the value is taken, so one scan is handled only once.
      stop()
      if (!isWanted()) return
      try {
        take(bridge.getGlobalData('scanValue'))
      } catch {
        toast('请打开扫描权限！')
      }
    }, TICK)
  }

  return async function onScan() {
    try {
      // Clears the previous scan, which would otherwise be taken again if the scanner closes
      // without a result. Without a phone bridge this line throws, which leads to the message
      // below.
      phone()!.setGlobalData('scanValue', '')
      await _requestPower('camera', '相机权限用于扫描商品条形码', open)
    } catch {
      toast('此功能只能在真机上使用！')
    }
  }
}
