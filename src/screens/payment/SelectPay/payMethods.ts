/*
 * Holds the ways to pay and decides which of them a payment may use. `creditFor` reads the bank's
 * answer into two flags, which go into `PayChoices` with what the platform allows; the functions
 * below read that and keep nothing. Until `payInfo` has arrived, no method is offered.
 */
import { formatThousands } from '@/core/money'
import type { PayInfo } from '@/core/orders'
import type { ResponseEnvelope } from '@/core/request'
import type { IconName } from '@/kit/icons/icons'
import { payTypes } from '../payTypes'

export type PayKey = 'wxPay' | 'aliPay' | 'bankCard' | 'loanPay' | 'wxFriend' | 'aliFriend' | 'xsLoan'
export type PayMode = 'full' | 'installments'

interface PayMethod {
  text: string
  subText?: string
  tips?: string
  icon: IconName
  colour: string
  /** The method's code at the platform, and where its payment is prepared. */
  type?: number
  /**
   * Absent for `bankCard`, `loanPay` and `xsLoan`.
   */
  url?: string
}

const [green, blue] = ['#1fb25a', '#2477f2']

export const payMethods: Record<PayKey, PayMethod> = {
  wxPay: { text: '微信支付', icon: 'chat', colour: green, type: 2, url: '/usecase/pay/order/wechatpay-new' },
  aliPay: { text: '支付宝支付', icon: 'yuan', colour: blue, type: 3, url: '/usecase/pay/order/alipay-new' },
  bankCard: { text: '银行转帐', subText: '选择银行转账可延长订单待付款时长', icon: 'card', colour: '#f08c2e', type: 5 },
  loanPay: {
    text: '泸州银行-授信贷',
    subText: '使用您在泸州银行的借款支付本次平台订单',
    tips: '通过此支付方式支付订单后，该订单不支持退款',
    icon: 'wallet',
    colour: '#c0392f',
  },
  wxFriend: {
    text: '找微信好友支付',
    icon: 'users',
    colour: green,
    type: 2,
    url: '/usecase/pay/order/wechatpay-qrcode-new',
  },
  aliFriend: {
    text: '找支付宝好友支付',
    icon: 'users',
    colour: blue,
    type: 3,
    url: '/usecase/pay/order/alipay-qrcode-new',
  },
  xsLoan: { text: '锡商贷', icon: 'percent', colour: '#3557c9', type: 5 },
}

/** Refused because nothing is left to pay. */
export const isPaidAlready = ({ msg }: ResponseEnvelope) => !!msg?.includes('订单支付完成')

/**
 * Takes '' as well, which stands for no method chosen yet.
 */
export const isFriend = (key: PayKey | '') => key === 'wxFriend' || key === 'aliFriend'

export interface XsCreditInfo {
  creditAuditResult: number
  activateQuota: number
  usableQuota: number
  isOverdue: boolean
}

/** What a store's credit at the second bank means for this payment. */
export function creditFor(answer: ResponseEnvelope<XsCreditInfo>, payType: number) {
  // Without data the store may still apply, unless the refusal has code 10002. `Number` lets a
  // code sent as text compare equal.
  if (!answer.success || !answer.data)
    return { showApply: answer.success || Number(answer.code) !== 10002, applied: false }
  const { creditAuditResult, activateQuota, usableQuota } = answer.data
  // A passed audit with a limit of 0 isn't enough yet.
  const granted = creditAuditResult === 1 && activateQuota > 0
  // The two flags are never both true. Result 1 with a limit of 100 gives `applied` for an order;
  // for a recharge both are false. Result 2 gives `showApply` for either.
  return {
    showApply: !granted,
    applied: granted && payType === payTypes.order,
    record: answer.data,
    subText: `可用额度：¥${formatThousands(usableQuota)}`,
  }
}

export interface PayChoices {
  payInfo?: PayInfo
  payType: number
  mode: PayMode
  /** The first bank's credit line is open to this store. */
  displayLoanPay: boolean
  credit: { showApply: boolean; applied: boolean }
}

/**
 * The empty object makes every permission undefined, and so refused, while `payInfo` is missing.
 */
const modes = ({ payInfo }: PayChoices): Partial<PayInfo['customerPayMode']> => payInfo?.customerPayMode ?? {}
/**
 * Shared by `payMethodsFor` and `offersXsLoan`, so that applying is never offered for a payment on
 * which the loan couldn't be used.
 */
const allowsXsLoan = ({ payInfo, mode }: PayChoices) =>
  !!payInfo &&
  mode === 'full' &&
  !payInfo.isJuhuasuan &&
  !payInfo.isLedger &&
  !(payInfo.buyerType === 2 && payInfo.isDealersOffer)

export function payMethodsFor(choices: PayChoices): PayKey[] {
  const { isAllowThirdPay, isAllowBankTransfery } = modes(choices)
  const { payInfo, payType, mode, displayLoanPay, credit } = choices
  const isFull = mode === 'full'
  // The order here is the order on screen. The second entries may be any value, as just their
  // truthiness counts. For a full payment split by the ledger, with everything else allowed,
  // `aliPay` and `bankCard` remain.
  const offered: [PayKey, unknown][] = [
    ['aliPay', isAllowThirdPay],
    ['bankCard', isFull && isAllowBankTransfery],
    ['loanPay', isFull && payInfo && payType !== payTypes.recharge && displayLoanPay && !payInfo.isLedger],
    ['xsLoan', credit.applied && allowsXsLoan(choices)],
  ]
  return offered.filter(([, isOffered]) => isOffered).map(([key]) => key)
}

export function morePayMethodsFor(choices: PayChoices): PayKey[] {
  if (!modes(choices).isAllowThirdPay) return []
  // Asking a friend to pay is left out for parts and recharges, where the user pays in person.
  return choices.mode === 'installments' || choices.payType === payTypes.recharge
    ? ['wxPay']
    : ['wxPay', 'wxFriend', 'aliFriend']
}

export const offersXsLoan = (choices: PayChoices) =>
  choices.credit.showApply && choices.payType === payTypes.order && allowsXsLoan(choices)

/** Too much for WeChat and Alipay, in one payment or in several. */
export function takesTransferOnly(choices: PayChoices) {
  // `isInstallment` counts as a way out: if parts are allowed, a transfer isn't the only choice.
  const { isAllowThirdPay, isInstallment, isAllowBankTransfery } = modes(choices)
  return !isAllowThirdPay && !isInstallment && !!isAllowBankTransfery
}

/**
 * Methods without an entry, such as `wxPay`, get 立即支付.
 */
const buttonTexts: Partial<Record<PayKey | '', string>> = {
  '': '请选择支付方式',
  wxFriend: '好友支付',
  aliFriend: '好友支付',
  bankCard: '确认银行转账',
  xsLoan: '确认',
}
export const payButtonText = (key: PayKey | '') => buttonTexts[key] ?? '立即支付'
