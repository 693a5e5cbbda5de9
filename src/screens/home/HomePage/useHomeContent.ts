import { keptAnswer, readKept } from '@/core/keptAnswers'
import { $msgUtils } from '@/core/messages'
import { readAtOnce } from '@/core/request'
import { $auth } from '@/core/session'
import { computed, ref, shallowRef, watchEffect } from 'vue'
import type { Advert } from '../adverts'
import type { NavigationItem } from '../Navigation/Navigation.vue'
import { handleFilter } from '../reviewAccount'

/** A part of the page begins as it was last time. The newest good answer stays; where none has come, there is nothing to wait for. */
function part<T>(nothing: T, path: string, params: Record<string, unknown>) {
  const data = shallowRef(keptAnswer<T>(path, params)?.data)
  return {
    data,
    async load() {
      const answer = await readKept<T>(path, params)
      const now = answer.success ? answer.data ?? nothing : data.value ?? nothing
      if (JSON.stringify(now) !== JSON.stringify(data.value)) data.value = now
    },
  }
}

/** What `Home` shows above its floors. Until a part has been answered it is undefined, and its place stays free. */
export function useHomeContent() {
  const adverts = (Position: number) => part<Advert[]>([], '/query/content/advertisement/list', { TerminalType: 1, Position })
  const [top, middle] = [adverts(1), adverts(2)]
  const navigation = part<{ list: NavigationItem[]; style?: number }>({ list: [] }, '/query/content/navigation/list', { terminalType: 1 })
  const isDark = ref(false)

  const navItems = computed(() => navigation.data.value && handleFilter(navigation.data.value.list))
  // The mine page shows some of them.
  watchEffect(() => { if (navItems.value) sessionStorage.setItem('navItems', JSON.stringify(navItems.value)) })

  return {
    navItems,
    navStyle: computed(() => navigation.data.value?.style),
    topAdverts: computed(() => top.data.value && handleFilter(top.data.value)),
    middleAdverts: computed(() => middle.data.value && handleFilter(middle.data.value)),
    isDark,
    refreshContent: () => Promise.all([top, navigation, middle].map(({ load }) => load())),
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
