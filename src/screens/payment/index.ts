import type { ScreenTable } from '@/shell/registry'
import { notOpen } from '../notOpen'

export const payment = {
  SelectPay: notOpen,
  NewSelectPay: notOpen,
  PaySuccess: notOpen,
  PayFail: notOpen,
  BankPay: notOpen,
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
