import { $isDorv } from '@/core/brand'
import { isLost, read, write } from '@/core/request'
import { $auth } from '@/core/session'
import type { CustomerStore, StoreListResult } from '@/shell/storeEntry'
import type { registerData } from './application'

const SAME_STORE = 80008
export const UNDER_REVIEW = 1

/** The account's stores in a mall; nothing when the platform didn't say. */
export async function findStores(divisionId?: string): Promise<Partial<StoreListResult> | undefined> {
  const answer = await read<StoreListResult | null>('/query/person/account/account-customer-infos', {
    divisionId,
    phone: $isDorv ? $auth.getLoginPhone() : '',
  })
  return answer.success ? (answer.data ?? {}) : undefined
}

type Application = ReturnType<typeof registerData>

/**
 * Sends an application for review, and tells whether it is there. One whose answer was lost may be there all the same:
 * it is looked up before anything is said or sent once more.
 */
export function submission(sameStore: (subject: string) => void) {
  /** The last one; nothing while nobody can tell. */
  let isThere: boolean | undefined = false

  async function lookUp({ customerName, divisionId }: Application): Promise<boolean | undefined> {
    const stores = await findStores(divisionId)
    const isOurs = ({ name, status }: CustomerStore) => name === customerName && Number(status) === UNDER_REVIEW
    return stores && !!stores.toReviewStoreList?.some(isOurs)
  }

  return async (application: Application, isWanted: () => boolean): Promise<boolean> => {
    isThere = isThere === undefined ? await lookUp(application) : false
    if (isThere !== false) return !!isThere
    const check = await write('/query/person/customer/create-customer-check-v2', application)
    if (!check.success && Number(check.code) === SAME_STORE) sameStore(check.msg ?? '')
    if (!check.success || !isWanted()) return false
    const sent = await write('/usecase/person/customer-register/supp-customer-info', application)
    isThere = isLost(sent) ? await lookUp(application) : sent.success
    return !!isThere
  }
}
