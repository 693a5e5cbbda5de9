import { _moneyFormat, _showProductProfit } from '@/core/priceText'
import { fixed, sub } from '@/core/money'

/** What a piece costs while it is on trial. */
export const TRIAL_PRICE = 0.01

/** What a trial product costs otherwise, and what it brings. */
export const trialPrice = ({ price = 0, retailPrice = 0 }: { price?: number | null; retailPrice?: number | null }) => ({
  supply: String(_moneyFormat(price ?? 0)),
  retail: fixed(retailPrice ?? 0),
  earned: fixed(sub(retailPrice ?? 0, TRIAL_PRICE)),
  margin: retailPrice ? _showProductProfit(retailPrice, TRIAL_PRICE) : 0,
})
