import { useScreen } from '@/shell/screen'
import { ref } from 'vue'

const OPENING = 4000

/**
 * One way into a store at a time. Once the user is in, the screen stays busy while the mall opens; should it never
 * open, they can try again.
 */
export function useEntry() {
  const busy = ref(false)
  const { later } = useScreen()
  const free = () => { busy.value = false }

  async function enter(way: () => Promise<boolean>) {
    if (busy.value) return
    busy.value = true
    if (await way()) later(OPENING, free)
    else free()
  }
  return { busy, enter }
}
