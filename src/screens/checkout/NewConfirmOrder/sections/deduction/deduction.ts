/*
 * Builds the options by which a buyer can lower an order's price, from the account balance or from
 * rebate accounts. Each list opens with the choice of using nothing, followed by options that
 * carry their price, their rules and whether they are off. Rebate rules are looked up by account
 * type and deduction type together. A separate hint names the other deductions that can't be
 * combined with this one.
 */
import { $isMuv } from '@/core/brand'
import { add, cut } from '@/core/money'
import type { RebateAccount, SettlementResult } from '@/core/orders'

/** One way to pay less, or not to; the first of a list uses nothing. */
export interface DeductionOption {
  label: string
  /** What it takes off, as the sheet shows it. */
  price?: string
  /**
   * Set just for accounts whose uses are counted, so it is absent on order rebates.
   */
  uses?: { used: number; granted: number }
  rules?: string[]
  isOff?: boolean
  /** Why it can't be chosen. */
  refusal?: string
}

/** Another kind of deduction, and whether it may stand beside this one. */
export interface Partner {
  name: string
  rule: string
  isAllowed: boolean
}

export const couponsName = `优惠券${$isMuv ? '/优惠口令' : ''}`
/**
 * One object shared by all option lists, so it must not be changed in place.
 */
const none: DeductionOption = { label: '不使用' }

/**
 * With coupons and rebates both barred, the names are joined by a slash into one hint; with
 * nothing barred the hint is empty.
 */
export const exclusion = (partners: Partner[]) => {
  const names = partners.filter(({ isAllowed }) => !isAllowed).map(({ name }) => name)
  return names.length ? `不可与${names.join('/')}同时使用` : ''
}

export const deductibleBalance = ({ rechargeAmount, returnAmount }: SettlementResult['balancePay']) =>
  add(rechargeAmount, returnAmount)
export function balanceOptions(balance: SettlementResult['balancePay']): DeductionOption[] {
  // An amount of 0 or less switches the option off but keeps it in the list, so the buyer still
  // sees it.
  const most = deductibleBalance(balance)
  return [none, { label: '余额抵扣', price: `- ¥${most}`, isOff: most <= 0 }]
}

const PRESCRIPTION = 1
const INSURANCE = 2
const ORDER = 3
const labels: Record<number, string> = {
  [PRESCRIPTION]: '远程处方返利金抵扣',
  [INSURANCE]: '医疗责任险返利金抵扣',
  [ORDER]: '订单返利金抵扣',
}

/**
 * Keys are the account type, a space and the deduction type, such as "3 1" for an order rebate on
 * platform goods. The lookup in `rulesOf` builds the same string, so both must change together; a
 * pair without an entry adds no rule.
 */
const ruleTexts: Record<string, (share: string, most: string) => string> = {
  [`${ORDER} 1`]: (share, most) => `抵扣平台商品时:每次下单最高可抵扣比例${share}，每次下单最高可抵扣金额${most}`,
  [`${ORDER} 2`]: (share, most) => `抵扣平台副品时:每次下单最高可抵扣比例${share}，每次下单最高可抵扣金额${most}`,
  [`${PRESCRIPTION} 0`]: (share, most) => `每次下单可抵扣${share},单次最高可抵扣${most}, `,
  [`${INSURANCE} 0`]: (share, most) => `下单可抵扣，${share},单次最高可抵扣${most}, `,
}

const rulesOf = ({ accountType, items }: RebateAccount) =>
  (items ?? []).flatMap(
    ({ deductionType, deductionPercentage, singleHighestDeduction }) =>
      ruleTexts[`${accountType} ${deductionType}`]?.(
        deductionPercentage ? `${deductionPercentage}%` : '不限',
        singleHighestDeduction ? `${singleHighestDeduction}元` : '不限',
      ) ?? [],
  )

/**
 * An unknown number of grants makes the subtraction NaN, which isn't above 0, so such an account
 * counts as used up.
 */
const hasUsesLeft = ({ accountType, deductionNumber, usedDeductionNumber }: RebateAccount) =>
  accountType === ORDER || deductionNumber - usedDeductionNumber > 0

/**
 * Options keep the order of the accounts, one for each, after the choice of using nothing. An
 * account is off when the order refuses rebates, when its amount isn't above 0 (a missing amount
 * included), or when its uses are gone. Only the first of these adds a `refusal`.
 */
export const rebateOptions = (accounts: RebateAccount[], isRefused: boolean): DeductionOption[] => [
  none,
  ...accounts.map((account): DeductionOption => ({
    label: labels[account.accountType] ?? '',
    price: `-¥${cut(account.amount)}`,
    rules: rulesOf(account),
    ...(account.accountType !== ORDER && {
      uses: { used: account.usedDeductionNumber, granted: account.deductionNumber },
    }),
    isOff: isRefused || !(account.amount > 0) || !hasUsesLeft(account),
    ...(isRefused && { refusal: '当前订单不能使用返利金' }),
  })),
]
