import { $msgUtils } from '@/core/messages'
import { readAtOnce } from '@/core/request'
import { $auth } from '@/core/session'
import { computed, ref, watchEffect, type Ref } from 'vue'
import type { Advert } from '../adverts'
import type { NavigationItem } from '../Navigation/Navigation.vue'
import { handleFilter } from '../reviewAccount'

/** The newest good answer stays; where none has come, there is nothing to wait for. */
async function load<T>(place: Ref<T | undefined>, nothing: T, path: string, params?: Record<string, unknown>) {
  const answer = await readAtOnce<T>(path, params)
  place.value = answer.success ? answer.data ?? nothing : place.value ?? nothing
}

/** What `Home` shows above its floors. Until a part has been answered it is undefined, and its place stays free. */
export function useHomeContent() {
  const navigation = ref<{ list: NavigationItem[]; style?: number }>()
  const top = ref<Advert[]>()
  const middle = ref<Advert[]>()
  const isDark = ref<boolean>()

  const navItems = computed(() => navigation.value && handleFilter(navigation.value.list))
  // The mine page shows some of them.
  watchEffect(() => { if (navItems.value) sessionStorage.setItem('navItems', JSON.stringify(navItems.value)) })

  return {
    navItems,
    navStyle: computed(() => navigation.value?.style),
    topAdverts: computed(() => top.value && handleFilter(top.value)),
    middleAdverts: computed(() => middle.value && handleFilter(middle.value)),
    isDark,
    refreshContent: () => Promise.all([
      load(top, [], '/query/content/advertisement/list', { TerminalType: 1, Position: 1 }),
      load(navigation, { list: [] }, '/query/content/navigation/list', { terminalType: 1 }),
      load(middle, [], '/query/content/advertisement/list', { TerminalType: 1, Position: 2 }),
    ]),
    queryIsOpenFilter: () => load(isDark, false, '/query/system/config/darkly'),
  }
}

export async function getMsgNum() {
  await $msgUtils.fetchRemoteData()
  $auth.setMessageCount($msgUtils.unreadCount)
}
