import { read } from '@/core/request'
import { $auth } from '@/core/session'
import type { LinkItem } from '@/shell/links'
import { ref } from 'vue'

/** The phones of the accounts that an app store's reviewers use, as the server names them. */
const accounts = ref($auth.getAuditAccount())

export async function queryAuditAccount() {
  const answer = await read<string>('/query/system/config/Dispose-By-Code', { code: 'AuditAccount' })
  if (!answer.success || !answer.data) return
  $auth.setAuditAccount(answer.data)
  accounts.value = $auth.getAuditAccount()
}

const CREDIT_LOAN = 13
const INSURANCE = 9
const LUCKY_DRAW = 1
const LIVE_ROOM = 2
const SALESMAN = 3

const isWithheld = ({ linkType, innerLinkType = 0, externalLinkType = 0 }: LinkItem) =>
  (linkType === 1 && [CREDIT_LOAN, INSURANCE].includes(innerLinkType)) ||
  (linkType === 2 && [LUCKY_DRAW, LIVE_ROOM, SALESMAN].includes(externalLinkType))

/**
 * What this account may see of a list of links. In a computed value it follows the list of accounts, which may come
 * after the links.
 */
export function handleFilter<T extends LinkItem>(links: T[]): T[] {
  const phone = $auth.getLoginPhone()
  return phone && accounts.value.includes(phone) ? links.filter((link) => !isWithheld(link)) : links
}
