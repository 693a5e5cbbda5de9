import { onMounted, watch, type Ref } from 'vue'

/**
 * Keyboards, on screen or real, belong to the top screen. One that is revealed gets back what had
 * the focus, except a text field, which would open the soft keyboard.
 */
export function useFocusOfView(view: Readonly<Ref<HTMLElement | null>>, isTop: Readonly<Ref<boolean>>) {
  let left: HTMLElement | undefined

  function take() {
    const now = document.activeElement
    if (!isTop.value || !view.value || (now && view.value.contains(now))) return
    const back = left?.isConnected && !left.matches('input, textarea, [contenteditable]') ? left : view.value
    back.focus({ preventScroll: true })
  }

  /** Giving the focus measures the page: once it has been drawn, that costs nothing. */
  const takeOnceDrawn = () => requestAnimationFrame(() => setTimeout(take))

  onMounted(takeOnceDrawn)
  watch(isTop, (now) => {
    if (now) return takeOnceDrawn()
    const focused = document.activeElement
    if (!(focused instanceof HTMLElement) || !view.value?.contains(focused)) return
    left = focused
    focused.blur()
  })
}
