import { computed, ref, shallowRef } from 'vue'

/** Where the next page begins: its number from 1, and whatever the server gave to go on from. */
export interface PageStart {
  page: number
  offset: any
}
export interface LoadedPage<T> {
  items: T[]
  hasNext: boolean
  offset?: any
  count?: number
}
export type ListState = 'idle' | 'loading' | 'finished' | 'failed'

/**
 * The pages of one list. `load` gives a page, or nothing when it has failed. An answer that comes after the
 * list was begun anew (another tab, search or store) is dropped.
 */
export function usePagedList<T>(load: (start: PageStart) => Promise<LoadedPage<T> | undefined>) {
  const items = shallowRef<T[]>([])
  const state = ref<ListState>('idle')
  const count = ref(0)
  /** Answered at least once: until then a skeleton stands in the list's place. */
  const ready = ref(false)
  let run = 0
  let next: PageStart = { page: 1, offset: 0 }

  async function fetchNext() {
    const [own, start] = [++run, next]
    state.value = 'loading'
    const page = await load(start).catch((problem) => void console.error(problem))
    if (own !== run) return
    if (!page) {
      state.value = 'failed'
      return
    }
    items.value = start.page === 1 ? page.items : [...items.value, ...page.items]
    count.value = page.count ?? items.value.length
    next = { page: start.page + 1, offset: page.offset ?? items.value.length }
    ready.value = true
    state.value = page.hasNext ? 'idle' : 'finished'
  }

  return {
    items,
    state,
    count,
    ready,
    isEmpty: computed(() => state.value === 'finished' && !items.value.length),
    /**
     * From the first page. The rows stay until the new ones are there, unless `clear` says that they no longer belong.
     */
    reload(clear = false) {
      if (clear) {
        items.value = []
        ready.value = false
      }
      next = { page: 1, offset: 0 }
      return fetchNext()
    },
    /** The next page, or the one that failed, when the user asks again. */
    async loadMore() {
      if (state.value === 'idle' || state.value === 'failed') await fetchNext()
    },
  }
}
