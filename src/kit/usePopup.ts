import { openPopups } from '@/shell/popups'
import { useScreen } from '@/shell/screen'
import { computed, onScopeDispose, watch, type Ref } from 'vue'

const [HASTE, FINGER] = [600, 30]
let last = { x: 0, y: 0, time: 0 }
/** Hasty taps on one spot are meant for what lay there first: they don't close the pop-up that it has opened. */
document.addEventListener(
  'click',
  (event) => {
    const { clientX: x, clientY: y, timeStamp: time } = event
    const isRepeated = time - last.time < HASTE && Math.hypot(x - last.x, y - last.y) < FINGER
    last = { x, y, time }
    if (isRepeated && (event.target as Element).matches('.van-overlay')) event.stopPropagation()
  },
  true,
)

/**
 * For every pop-up that a screen shows: gives the flag to bind in place of its own. While it is open, the app can
 * close it; while another screen covers its own, it waits there.
 */
export function usePopup(open: Ref<boolean>) {
  const { isTop } = useScreen()
  const close = () => {
    open.value = false
  }
  watch(open, (isOpen) => (isOpen ? openPopups.add(close) : openPopups.remove(close)), { immediate: true })
  onScopeDispose(() => openPopups.remove(close))
  return computed({
    get: () => open.value && isTop(),
    set: (isOpen) => {
      open.value = isOpen
    },
  })
}
