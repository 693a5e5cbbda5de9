import { $msgUtils } from '@/core/messages'
import { readAtOnce } from '@/core/request'
import { $auth, sameStore } from '@/core/session'
import { computed, ref, shallowRef, watchEffect } from 'vue'
import type { Advert } from '../adverts'
import { ask, middleAdverts, navigation, topAdverts } from '../firstContent'
import type { NavigationItem } from '../Navigation/Navigation.vue'
import { handleFilter } from '../reviewAccount'

/** Keeps the last good answer to a question. Without one it is `nothing` after the first try. */
function part<T>(nothing: T, question: Parameters<typeof ask>[0], isGood = (data: T) => !!data) {
  const data = shallowRef<T>()
  return {
    data,
    async load() {
      const isHere = sameStore()
      const answer = await ask<T>(question)
      if (!isHere()) return
      data.value = answer.success && isGood(answer.data) ? answer.data : (data.value ?? nothing)
    },
  }
}

/** What `Home` shows above its floors. Until a part has been answered it is undefined, and its place stays free. */
export function useHomeContent() {
  const top = part<Advert[]>([], topAdverts)
  const middle = part<Advert[]>([], middleAdverts)
  const grid = part<{ list: NavigationItem[]; style?: number }>(
    { list: [] },
    navigation,
    (answer) => !!answer?.list?.length,
  )
  const isDark = ref(false)

  const navItems = computed(() => grid.data.value && handleFilter(grid.data.value.list))
  // The mine page shows some of them.
  watchEffect(() => {
    if (navItems.value) sessionStorage.setItem('navItems', JSON.stringify(navItems.value))
  })

  return {
    navItems,
    navStyle: computed(() => grid.data.value?.style),
    topAdverts: computed(() => top.data.value && handleFilter(top.data.value)),
    middleAdverts: computed(() => middle.data.value && handleFilter(middle.data.value)),
    isDark,
    refreshContent: () => Promise.all([top, grid, middle].map(({ load }) => load())),
    async queryIsOpenFilter() {
      const answer = await readAtOnce<boolean>('/query/system/config/darkly')
      if (answer.success) isDark.value = !!answer.data
    },
  }
}

export async function getMsgNum() {
  await $msgUtils.fetchRemoteData()
  $auth.setMessageCount($msgUtils.unreadCount)
}
