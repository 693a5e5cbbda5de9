import type { ActivityStep, ChosenActivity, Coupon, SettlementRequest } from '@/core/commerce'
import type { SettlementLine, SettlementResult } from '@/core/orders'
import type { ActivityEntry } from '@/remotes/activityUtils'

/**
 * What the page and its sections share. The page owns all of it; a section gets what it needs as props, changes
 * nothing, and reports a choice by one event. `OrderInfo` and `getCreateOrderInfoParams` always belong together: the
 * amounts were worked out with exactly these parameters. So what a row says is applied, it reads from them, not from
 * what the buyer last tapped; a choice that the platform refuses never shows.
 */

/**
 * A coupon that the store holds; `isSelected` is the tick in the chooser, which the page moves on `onCouponChanged`.
 */
export interface OrderCoupon extends Coupon {
  id: string
  isSelected: boolean
}

/** The order as last worked out by the platform, with what only this page knows. */
export interface ConfirmOrderInfo extends SettlementResult {
  CouponsCanUse: OrderCoupon[]
  CouponsCanNotUse: OrderCoupon[]
  /** Of the activity for the whole order … */
  OrderFreebieCommodities: SettlementLine[]
  OrderExchangeCommodities: SettlementLine[]
  /** … and of those for single goods. */
  freebieCommoditiesNormal: SettlementLine[]
  exchangeCommoditiesNormal: SettlementLine[]
}

/** What the order was worked out with: the cart's request, and what the buyer has chosen since. */
export interface OrderParams extends SettlementRequest {
  couponId: string
  returnOfMoneyId: string
  balancePay: { isBalancePay: boolean } | null
}

/** The mall's stacking rules; a flag that is missing counts as false. */
export interface OverlayRules {
  isReturnOfMoneyWithCoupon?: boolean
  isAccountAmountWithCoupon?: boolean
  isReturnOfMoneyWithAccountAmount?: boolean
}

export type DeductionEntry = 'coupon' | 'returnOfMoney' | 'BalancePay' | 'isUseWatchword'

/** Runs `open` at once, or after the buyer has agreed that other deductions will be dropped, or never. */
export type SecondaryConfirmation = (entry: DeductionEntry, open: () => void) => void

/** Props of `BalanceMoneyDialog` (with `isUseBalances`) and `ReturnOfMoneyDialog` (with `isTrailOrder`). */
export interface DeductionProps {
  OrderInfo: ConfirmOrderInfo
  getCreateOrderInfoParams: OrderParams
  overlayList: OverlayRules
  secondaryConfirmation: SecondaryConfirmation
  disabled?: boolean
}

/** Exchange goods that the buyer has chosen; `fees` is what they cost together. */
export interface ExchangePick {
  id: string
  count: number
  freebiePrice: number
  fees: number
}
/** What `OrdersExchangeDialog` reports. */
export interface ExchangeChoice {
  filterDataList: ExchangePick[]
  exchangeFees: number
}

/** The step that the order reaches in an exchange activity for the whole order. */
export interface MatchedStep extends Partial<ActivityStep> {
  id: string
  isMustTradeIn: boolean
  isLoopFull: boolean
  activityName: string
}

/** Props of `OrdersExchangeDialog`. */
export interface ExchangeProps {
  currentActivityInfo?: ActivityEntry
  currentMatchedGradientInfo?: MatchedStep
  matchedOrderExchangePickedDataWithPrice?: ExchangePick[]
  currentMatchedGradientTimes?: number
  disabled?: boolean
}

/** A store that may receive the order. */
export interface ReceivingAddress {
  customerId: string
  customerName: string
  /** Absent for a store that belongs to no chain. */
  isMain?: boolean
  isDefault: boolean
  isLastLogistics: boolean
  areaId: string
  areaName: string
  address: string
  receivingMan?: string
  phone?: string
}

/** A store in whose name the delivery note and the invoice are made out; `choose` marks the one that is ticked. */
export interface InvoicingUnit {
  id?: string
  customerId: string
  customerName: string
  isMain?: boolean
  /** Has invoice data. */
  isSelect: boolean
  isDefault: boolean
  isLastInvoice: boolean
  orderInvoiceType?: number | null
  choose: boolean
}

export interface DeliveryMethod {
  id: string
  logistics: string
  code: string
}

/** What the cart opens the page with: the settlement's answer, and what it had asked. */
export interface ConfirmOrderAttrs {
  order: SettlementResult
  cartParam: SettlementRequest
}

export type { ChosenActivity, SettlementLine, SettlementResult }
