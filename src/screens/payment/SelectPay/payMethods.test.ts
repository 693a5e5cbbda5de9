/*
 * Checks which ways to pay are offered, by changing one circumstance at a time against a payment
 * for which everything is allowed. A second group checks how the bank's answer about credit is
 * read.
 */
import type { PayInfo } from '@/core/orders'
import { expect, it } from 'vitest'
import { payTypes } from '../payTypes'
import {
  creditFor,
  morePayMethodsFor,
  offersXsLoan,
  payMethodsFor,
  takesTransferOnly,
  type PayChoices,
} from './payMethods'

const all = { isAllowThirdPay: true, isAllowBankTransfery: true, isInstallment: false }
interface Case extends Partial<Omit<PayChoices, 'payInfo'>> {
  modes?: Partial<typeof all>
  info?: Partial<PayInfo>
}

/**
 * `modes` and `info` are laid over the permissive defaults, and the remaining changes come last,
 * so they win. A case has to name just what differs.
 */
const choices = ({ modes, info, ...changes }: Case): PayChoices => ({
  payInfo: { customerPayMode: { ...all, ...modes }, ...info } as PayInfo,
  payType: payTypes.order,
  mode: 'full',
  displayLoanPay: true,
  credit: { showApply: false, applied: true },
  ...changes,
})
const friends = 'wxPay wxFriend aliFriend'

// The two strings are the main methods and the further ones, in the order of display; joining the
// lists makes a wrong order fail too.
it.each<[string, Case, string, string]>([
  ['everything', {}, 'aliPay bankCard loanPay xsLoan', friends],
  ['in parts', { mode: 'installments' }, 'aliPay', 'wxPay'],
  [
    'a recharge',
    { payType: payTypes.recharge, credit: { showApply: true, applied: false } },
    'aliPay bankCard',
    'wxPay',
  ],
  ['too much for WeChat and Alipay', { modes: { isAllowThirdPay: false } }, 'bankCard loanPay xsLoan', ''],
  ['money split by the ledger', { info: { isLedger: true } }, 'aliPay bankCard', friends],
  ['a collective sale', { info: { isJuhuasuan: true } }, 'aliPay bankCard loanPay', friends],
  ["a dealer's offer", { info: { buyerType: 2, isDealersOffer: true } }, 'aliPay bankCard loanPay', friends],
  [
    'a dealer without an offer',
    { info: { buyerType: 2, isDealersOffer: false } },
    'aliPay bankCard loanPay xsLoan',
    friends,
  ],
])('%s', (_name, given, methods, more) => {
  expect([payMethodsFor(choices(given)).join(' '), morePayMethodsFor(choices(given)).join(' ')]).toEqual([
    methods,
    more,
  ])
})

it('nothing is offered before the platform has said what may be', () => {
  // Both credit flags are on, so the missing `payInfo` alone can be what keeps the loan away.
  const unknown = { ...choices({ credit: { showApply: true, applied: true } }), payInfo: undefined }
  expect([
    payMethodsFor(unknown),
    morePayMethodsFor(unknown),
    offersXsLoan(unknown),
    takesTransferOnly(unknown),
  ]).toEqual([[], [], false, false])
})

it('a transfer is the only way when neither parts nor apps are allowed', () => {
  // The second case fails because parts are allowed, the third because the apps are.
  expect(
    [{ isAllowThirdPay: false }, { isAllowThirdPay: false, isInstallment: true }, {}].map((modes) =>
      takesTransferOnly(choices({ modes })),
    ),
  ).toEqual([true, false, false])
})

/**
 * The first number is the audit's result, the second the activated limit; both have to be right
 * for credit to be granted.
 */
const credit = (creditAuditResult: number, activateQuota: number) => ({
  success: true as const,
  data: { creditAuditResult, activateQuota, usableQuota: 86_500, isOverdue: false },
})

// After the answer come the pay type, 1 for an order and 5 for a recharge, and the two expected
// flags. The recharge row has both false: credit already granted needs no application, but can't
// be used there.
it.each([
  ['granted', credit(1, 100), 1, false, true],
  ['granted, for a recharge', credit(1, 100), 5, false, false],
  ['without a limit yet', credit(1, 0), 1, true, false],
  ['under review', credit(2, 100), 1, true, false],
  ['not for this store', { success: false as const, code: 10002 }, 1, false, false],
  ['unknown', { success: false as const, code: 500 }, 1, true, false],
])('credit %s', (_name, answer, payType, showApply, applied) => {
  expect(creditFor(answer, payType)).toMatchObject({ showApply, applied })
})
