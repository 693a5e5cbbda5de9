import type { FreebieGoods } from '@/core/commerce'
import { fixed, mul, sum } from '@/core/money'

/** One chosen exchange goods. */
export interface ExchangePick {
  id: string
  count: number
  freebiePrice: number
  fees: number
}

/** An exchange goods of the pop-up, with what is chosen of it there. */
export interface ExchangeGoods extends FreebieGoods {
  chooseCount: number
  checked: boolean
}

/** By an item's `type`: 0 and 2 are exchanges, 1 and 3 gifts. */
export const freebieLabels = ['订单换购', '订单赠品', '换购', '赠品']
export const isExchangeType = (type: string) => Number(type) % 2 === 0

export const pickOf = ({
  id,
  chooseCount: count,
  freebiePrice,
}: Pick<ExchangeGoods, 'id' | 'chooseCount' | 'freebiePrice'>): ExchangePick => ({
  id,
  count,
  freebiePrice,
  fees: mul(count, freebiePrice),
})

export const feesOf = (picks: ExchangePick[]) => Math.abs(sum(picks.map(({ fees }) => fees)))

type Reason = [holds: (goods: FreebieGoods) => boolean, text: string]

const notOnShelf: Reason = [({ isPutaway }) => !isPutaway, '因换购品下架不能享受此换购品']
const exclusive: Reason = [({ isControl }) => isControl, '因专销不能享受此换购品']
const outOfScope: Reason = [({ isOutBusinessScope }) => isOutBusinessScope, '因不满足经营范围不能享受此换购品']
const unfiled = '因未申购备案不能享受此换购品'

const first = (reasons: Reason[], goods: FreebieGoods) => reasons.find(([holds]) => holds(goods))?.[1] ?? ''

/** Why an exchange goods can't be chosen; empty: it can. */
export const refusalInChoice = (goods: FreebieGoods) =>
  first(
    [
      notOnShelf,
      [({ isSoldOut }) => isSoldOut, '库存不足，无法换购'],
      exclusive,
      outOfScope,
      [({ isPurchaseRequired, notPurchaseAvailableBuy }) => isPurchaseRequired && !notPurchaseAvailableBuy, unfiled],
    ],
    goods,
  )

/** A line of a cart has a count of its own, which the stock must cover. */
export const refusalInCart = (goods: FreebieGoods & { count?: number; isPurchaseRequiredButBuy?: boolean }) =>
  first(
    [
      notOnShelf,
      exclusive,
      outOfScope,
      [({ stock }) => stock < (goods.count ?? 0), '库存不足'],
      [({ isPurchaseRequired }) => isPurchaseRequired && !goods.isPurchaseRequiredButBuy, unfiled],
    ],
    goods,
  )

type Limits = Pick<FreebieGoods, 'stock' | 'activityMaxNumber' | 'activityPurchaseNumber' | 'activityStepNumber'>

export const maximumOf = ({ stock, activityMaxNumber }: Limits) =>
  Math.max(0, Math.min(stock, activityMaxNumber ?? stock))

/**
 * The nearest count that can be chosen, coming from another: at least the least one, or none; on its steps, or all
 * there is.
 */
export function fitCount(wanted: number, current: number, goods: Limits): { count: number; isMost: boolean } {
  const [least, step, most] = [goods.activityPurchaseNumber, goods.activityStepNumber || 1, maximumOf(goods)]
  let count = wanted
  if (count < least) count = count > current ? least : 0
  else if (count !== most) count = least + Math.floor((count - least) / step) * step
  return { count: Math.min(count, most), isMost: most > 0 && count >= most }
}

const numerals = [...'一二三四五六七八九']

interface Ladder {
  order: number
  isLoopFull: boolean
  totalGoods: number
  pickLimitNumber: number
  isMustTradeIn: boolean
}

/** What the buyer may choose: "已达到“优惠阶梯二”,请从12种换购品中选择0-3种". */
export const invitation = ({ order, isLoopFull, totalGoods, pickLimitNumber, isMustTradeIn }: Ladder) =>
  `${isLoopFull ? '' : `已达到“优惠阶梯${numerals[order] ?? ''}”,`}请从${totalGoods}种换购品中选择${isMustTradeIn ? '' : '0-'}${pickLimitNumber}种`

/** Fewer goods than may be chosen, because of exclusive sales and the like. */
export const isShort = (
  refused: number,
  { totalGoods, pickLimitNumber }: Pick<Ladder, 'totalGoods' | 'pickLimitNumber'>,
) => totalGoods < pickLimitNumber || refused > totalGoods - pickLimitNumber

/** What so many pieces cost together. */
export const subtotal = (price: number, count: number) => (count ? String(mul(price, count)) : fixed(0))
