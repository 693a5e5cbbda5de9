import type { PayKey } from '../SelectPay/payMethods'

/** How a payment ended: by its method, unknown yet (`noResult`), or with nothing left to pay (`zero`). */
export type PayEnding = PayKey | 'noResult' | 'zero'

interface Ending {
  navTitle: string
  title: string
  isPaid: boolean
  asksForPapers: boolean
  offersDraws: boolean
}

const endings: Partial<Record<PayEnding, Ending>> = {
  zero: { navTitle: '', title: '提交成功', isPaid: true, asksForPapers: false, offersDraws: true },
  noResult: {
    navTitle: '支付结果',
    title: '请稍候查看支付状态',
    isPaid: false,
    asksForPapers: false,
    offersDraws: false,
  },
  bankCard: { navTitle: '', title: '提交成功', isPaid: false, asksForPapers: false, offersDraws: false },
}
const paid: Ending = { navTitle: '支付结果', title: '支付完成', isPaid: true, asksForPapers: true, offersDraws: true }

export const endingOf = (payMethod: PayEnding) => endings[payMethod] ?? paid
