/*
 * Decides what the page does after a submission is refused, and words the rewards that are running
 * short. A code is looked up in a table of reactions, with a lost answer and one special code
 * handled apart. The result is plain data with a `kind`; acting on it is left to the caller.
 */
import { isLost, type ResponseEnvelope } from '@/core/request/envelope'
import type { SubmitResult } from '@/core/orders'

/** What to do with a refused submission, by its code. */
export type Reaction =
  | { kind: 'cart'; message: string; title?: string; confirmText?: string }
  | { kind: 'notice'; message: string; confirmText: string }
  | { kind: 'invoice' | 'guarantee' | 'recompute' | 'cartTab' | 'notAlone' | 'lost' }
  | { kind: 'toast'; message?: string }

/**
 * Number keys become strings in an object, which is why the lookup turns the code into a string,
 * whether it arrives as a number or as text.
 */
const reactions: Record<string, Reaction> = {
  10099: { kind: 'invoice' },
  80005: { kind: 'cart', message: '部分商品失效不能购买，返回购物车将为您自动刷新，请确认！' },
  80010: { kind: 'recompute' },
  80015: { kind: 'cartTab' },
  80020: { kind: 'cart', message: '订单中商品信息有变更，返回购物车将为您自动刷新，请确认！' },
  80040: { kind: 'cart', message: '部分活动失效，返回购物车将为您自动刷新，请确认！' },
  80045: { kind: 'guarantee' },
  80050: { kind: 'notAlone' },
  80056: { kind: 'cart', message: '活动信息有更新，系统将刷新购物车，请仔细确认后下单' },
  80060: { kind: 'notice', message: '该门店未加入品种专销组，暂无法下单\n请联系业务员处理', confirmText: '知道了' },
}

export function reactionTo(answer: ResponseEnvelope): Reaction {
  const { code, msg } = answer
  // Comes first, so a lost answer is never judged by its code or message.
  if (isLost(answer)) return { kind: 'lost' }
  // Unknown codes show the platform's message, or a general one when that is empty.
  if (String(code) !== '80055') return reactions[String(code)] ?? { kind: 'toast', message: msg || '下单失败，请重试' }
  // The message is split at the full-width comma into two lines: "甲，乙" becomes 甲 above 乙. Without
  // a comma the trim removes the trailing line break, and an empty message gives a toast without
  // text.
  const [first, second = ''] = (msg ?? '').split('，')
  return first
    ? { kind: 'cart', title: '温馨提示', message: `${first}\n${second}`.trim(), confirmText: '确认' }
    : { kind: 'toast' }
}

/** The rewards of which fewer are left than are due, a line each. */
export function shortRewards({ exchangeCommodities, freebieCommodities }: SubmitResult): string[] {
  // A missing list counts as empty, and a reward with exactly enough left isn't short: 3 due with
  // 3 left is skipped, 3 due with 1 left is told.
  const short = (lines: SubmitResult['exchangeCommodities']) =>
    (lines ?? []).filter(({ count, validCount }) => count > validCount)
  return [
    ...short(exchangeCommodities).map(
      ({ name, count, validCount }) => `【换购品】${name},应换${count}个,当前剩余${validCount}个`,
    ),
    ...short(freebieCommodities).map(
      ({ name, count, validCount }) => `赠品${name},应送${count}个,当前剩余${validCount}个`,
    ),
  ]
}
