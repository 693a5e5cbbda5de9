import { useScreen } from '@/shell/screen'
import { shallowRef, watch } from 'vue'

/** Keeps a step until the user is back on this screen; a later one takes its place. */
export function useWhenOnTop() {
  const { isTop } = useScreen()
  const next = shallowRef<() => void>()
  watch(
    () => (isTop() ? next.value : undefined),
    (step) => {
      if (!step) return
      next.value = undefined
      step()
    },
  )
  return (step: () => void) => {
    next.value = step
  }
}
