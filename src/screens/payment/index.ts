/*
 * Maps the payment family's screen names to what opens them. Four entries load their component on
 * demand through a dynamic import, the rest share `notOpen`; `satisfies` checks the table's shape
 * while keeping its exact keys.
 */
import type { ScreenTable } from '@/shell/registry'
import { notOpen } from '../notOpen'

export const payment = {
  SelectPay: () => import('./SelectPay/SelectPay.vue'),
  NewSelectPay: notOpen,
  PaySuccess: () => import('./PaySuccess/PaySuccess.vue'),
  PayFail: () => import('./PayFail/PayFail.vue'),
  BankPay: () => import('./BankPay/BankPay.vue'),
  MorePayM: notOpen,
  PayQuota: notOpen,
  Account: notOpen,
  BalanceDetails: notOpen,
  SelectRecharge: notOpen,
  RechargePrivacy: notOpen,
  FiduciaryLoan: notOpen,
  LoanLimit: notOpen,
  BorrowingRecords: notOpen,
  XsLoan: notOpen,
  XsMyLoan: notOpen,
  XsLoanDetail: notOpen,
  XsdPendingRepayment: notOpen,
  XsdRepaymentRecords: notOpen,
  PayLoanPage: notOpen,
  PayLoanResult: notOpen,
} satisfies ScreenTable
