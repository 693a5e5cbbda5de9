/*
 * Holds the session's mall and store as refs and works out whether a switch to another store is
 * offered. The session is read at set-up and again by `initBaseData`, which then asks the server
 * for the account's stores. The answer can hide the switch and note the customer type in the
 * session.
 */
import { $isDorv, $isMuv, $isRhq, $isTzu } from '@/core/brand'
import { read } from '@/core/request'
import { $auth, sameStore } from '@/core/session'
import { _go } from '@/shell/navigation'
import type { StoreListResult } from '@/shell/storeEntry'
import { ref } from 'vue'

/** The mall and the store that `Home` is for, and the ways to others. */
export function useStore() {
  const division = ref($auth.getDivision())
  const storeName = ref($auth.getCustomerName())
  const showChangeStore = ref(true)

  /** Where there is only one store to choose, nobody is asked to choose. */
  async function getStoreList() {
    const isHere = sameStore()
    const answer = await read<StoreListResult>('/query/person/account/account-customer-infos', {
      divisionId: division.value?.id,
      phone: $isDorv ? $auth.getLoginPhone() : '',
    })
    // A failed answer, or one for a store that has been left meanwhile, changes nothing.
    if (!answer.success || !isHere()) return
    const { authorStoreList = [], notAuthorStoreList = [], toReviewStoreList = [] } = answer.data ?? {}
    // With one authorised and one unauthorised store, `$isMuv` still counts as a single choice,
    // but `$isTzu` and `$isRhq` don't.
    const isOnly = authorStoreList.length === 1 && ($isMuv || (($isTzu || $isRhq) && !notAuthorStoreList.length))
    if (isOnly) $auth.setCustomerType(authorStoreList[0].customerType)
    if (isOnly || ($isDorv && !authorStoreList.length && !notAuthorStoreList.length && !toReviewStoreList.length))
      showChangeStore.value = false
  }

  function initBaseData() {
    division.value = $auth.getDivision()
    storeName.value = $auth.getCustomerName()
    void getStoreList()
  }

  return {
    division,
    storeName,
    showChangeStore,
    initBaseData,
    showSwitchStore: () => _go('StoreList', { division: division.value, from: 'Home' }, null, false, true),
    goPlatform: () => _go('Platform', null, null, false, true),
  }
}
