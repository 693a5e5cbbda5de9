import { ref } from 'vue'

/** One way into a store at a time, from the tap until the next screen stands. */
export function useEntry() {
  const busy = ref(false)

  async function enter(way: () => Promise<unknown>) {
    if (busy.value) return
    busy.value = true
    await way()
    busy.value = false
  }
  return { busy, enter }
}
