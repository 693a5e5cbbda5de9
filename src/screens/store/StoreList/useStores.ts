/*
 * Provides an account's stores as a list of a single page, and the authorised ones and those under
 * review separately. The loader takes the result handed in or asks the platform, and puts it into
 * `stores`, from which the computed parts follow. If no store is left to show, the login data is
 * removed and the login opens.
 */
import { appHooks } from '@/core/appHooks'
import { $isDorv } from '@/core/brand'
import { toast } from '@/core/feedback'
import { read } from '@/core/request'
import { $auth, type Division } from '@/core/session'
import { usePagedList } from '@/core/usePagedList'
import { useScreen } from '@/shell/screen'
import type { CustomerStore, StoreListResult } from '@/shell/storeEntry'
import { computed, ref, shallowRef } from 'vue'

/** The account's stores in a division: those that somebody has found already, or what the platform says now. */
export function useStores(division: Division, found?: StoreListResult) {
  const screen = useScreen()
  const stores = shallowRef<Partial<StoreListResult>>({})
  const authorised = computed(() => stores.value.authorStoreList ?? [])
  const underReview = computed(() => stores.value.toReviewStoreList ?? [])

  const ask = () =>
    read<StoreListResult>('/query/person/account/account-customer-infos', {
      divisionId: division.id,
      phone: $auth.getLoginPhone(),
    })

  const list = usePagedList<CustomerStore>(async () => {
    const isWanted = screen.begin()
    // Shaped like an answer so that both sources take the same path; with `found`, a reload sends
    // no request.
    const answer = found ? { success: true, data: found } : await ask()
    if (!answer.success) return undefined
    // Has to be set before the items are gathered, because `authorised` and `underReview` read
    // from it.
    stores.value = answer.data ?? {}
    // Stores under review keep the screen open for those alone who are in the mall already.
    const items = [...authorised.value, ...(found ? [] : underReview.value)]
    // A load that is no longer wanted must not log the user out.
    if (!items.length && isWanted()) {
      toast('未找到门店')
      $auth.removeLoginDatas()
      appHooks.openLogin()
    }
    return { items, hasNext: false }
  })

  const mayAdd = ref(false)
  async function askForAdding() {
    const answer = await read<boolean>('/query/person/customer-register/allow-register-self')
    // A failed request counts as no.
    mayAdd.value = answer.success && answer.data
  }
  if ($isDorv) void askForAdding()

  return { list, authorised, underReview, platform: computed(() => stores.value.platformInfo), mayAdd }
}
