import { reactive } from 'vue'

export const topLineState = reactive({ visible: false, content: '' })

/**
 * One line at the top of the page, for what must be read while the phone asks something. The first text stays until
 * closed.
 */
export const $rootPopup = {
  show(text: string) {
    if (topLineState.visible) return
    Object.assign(topLineState, { visible: true, content: text })
  },
  close: () => void Object.assign(topLineState, { visible: false, content: '' }),
}
/** The same line, as most screens call it. */
export const $popup = $rootPopup
