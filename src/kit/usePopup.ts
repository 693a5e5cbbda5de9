import { addPopup, precedesPopup } from '@/shell/popups'
import { useScreen } from '@/shell/screen'
import { top } from '@/shell/stack/stack'
import { computed, onScopeDispose, shallowRef, watch, type Ref } from 'vue'

const [HASTE, FINGER] = [600, 30]
let last = { x: 0, y: 0, time: 0 }
/** The further taps of a hasty finger that has opened a pop-up hit its overlay: they don't close the pop-up again. */
document.addEventListener(
  'click',
  (event) => {
    const { clientX: x, clientY: y, timeStamp: time } = event
    const isRepeated = time - last.time < HASTE && Math.hypot(x - last.x, y - last.y) < FINGER
    last = { x, y, time }
    if ((isRepeated || precedesPopup(time)) && (event.target as Element).matches('.van-overlay'))
      event.stopPropagation()
  },
  true,
)

/**
 * For every pop-up that a screen shows: gives the flag to bind in place of its own. The pop-up belongs to the page that
 * opens it: a way back closes it before the page (by `cancel` where closing alone isn't enough), another page hides it,
 * and when its page goes, it goes too.
 */
export function usePopup(open: Ref<boolean>, cancel?: () => void) {
  const { page: own } = useScreen()
  const page = shallowRef(own)
  let forget = () => {}
  const close = () => {
    open.value = false
  }
  watch(
    open,
    (isOpen) => {
      forget()
      if (!isOpen) return
      page.value = own ?? top()
      forget = addPopup({ page: page.value, close, cancel })
    },
    { immediate: true, flush: 'sync' },
  )
  onScopeDispose(() => forget())
  return computed({
    get: () => open.value && (!page.value || top() === page.value),
    set: (isOpen) => {
      open.value = isOpen
    },
  })
}
