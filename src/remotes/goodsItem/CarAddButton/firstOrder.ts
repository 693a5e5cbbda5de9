import { read } from '@/core/request'
import { _go } from '@/shell/navigation'

/** How the store's first-business documents stand. */
export interface FirstBusinessStatus {
  /** 1 under review, 3 refused. */
  auditStatus: number
  isSubmitAudit: boolean
  isFirstAuthStatus: boolean
}

/** `FirstOrderVerify` shows what was submitted (20) or what is in force (21); nothing: there is nothing to show. */
export function firstOrderView({ auditStatus, isSubmitAudit, isFirstAuthStatus }: FirstBusinessStatus) {
  if (isSubmitAudit && (auditStatus === 1 || auditStatus === 3)) return 20
  return isSubmitAudit && !isFirstAuthStatus ? undefined : 21
}

/** To the documents that decide what the store may buy. */
export async function handleVerifyFirstAuth(isWanted: () => boolean) {
  const answer = await read<FirstBusinessStatus | null>('/query/person/customer-business-information/auth-status')
  const type = answer.success && answer.data ? firstOrderView(answer.data) : undefined
  if (type && isWanted()) void _go('FirstOrderVerify', { type })
}
