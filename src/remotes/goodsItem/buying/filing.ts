import type { Commodity } from '@/core/commerce'
import { $auth } from '@/core/session'
import { _go } from '@/shell/navigation'
import type { useBuyDialogs } from '../dialogs/buyDialogs'

type Filed = Partial<Pick<Commodity, 'isPurchaseRequired' | 'purchaseAuditStatus' | 'notPurchaseAvailableBuy'>>

export const FILING = { InReview: 1, Approved: 2, Refused: 3, Expired: 4, Closed: 5 } as const

export const needsFiling = ({ isPurchaseRequired, purchaseAuditStatus }: Filed) =>
  !!isPurchaseRequired && purchaseAuditStatus !== FILING.Approved

/** For goods that need a filing: whether the buyer goes on without, for one order. `file` when they want to make it. */
export async function askFiling(goods: Filed, dialogs: ReturnType<typeof useBuyDialogs>, file: () => void) {
  const choice = await (await dialogs())?.askFiling(goods)
  if (choice === 'file') file()
  return choice === 'buy'
}

/** To where the goods' filing stands. One that was refused or has expired is made again. */
export function openFiling(id: string, state?: number | null) {
  if (state === FILING.InReview) _go('ApplyBuyGoodsList', { id: $auth.getCustomerId() })
  else
    _go('FilingApplication', { commodityIds: [id], isResubmit: state === FILING.Refused || state === FILING.Expired })
}
