import { phone } from '@/shell/NativeBridge'
import { onScopeDispose, reactive } from 'vue'

const LONG_PRESS = 500

/**
 * Some phones' web views offer no paste of their own. A long press on an empty field asks the clipboard and,
 * when it holds something, offers a `PasteButton`: bind `touch` to the field and `paste` to the button's click.
 */
export function usePaste(text: () => string | number | undefined, setText: (text: string) => void) {
  const clipboard = reactive({ clipBoardTxt: '', isPasteBtnVisible: false })
  let longPressTimer: ReturnType<typeof setTimeout> | undefined
  const release = () => clearTimeout(longPressTimer)
  onScopeDispose(release)

  async function offer() {
    const copied = await phone()
      ?.require('clipBoard')
      ?.get()
      .catch(() => '')
    if (copied) Object.assign(clipboard, { clipBoardTxt: copied, isPasteBtnVisible: true })
  }
  const hide = () => {
    clipboard.isPasteBtnVisible = false
  }

  return {
    clipboard,
    touch: {
      touchstart() {
        release()
        const bridge = phone()
        if (bridge && bridge.systemType !== 'ios' && !text()) longPressTimer = setTimeout(offer, LONG_PRESS)
      },
      touchmove: release,
      touchend: release,
      touchcancel: release,
    },
    paste() {
      setText(clipboard.clipBoardTxt)
      hide()
    },
    hide,
  }
}
