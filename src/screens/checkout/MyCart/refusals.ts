/*
 * Turns the platform's refusal codes and the outcome of the cart's checks into texts and dialog
 * options, without showing anything or changing any state. Settlement asks stopOf first, then
 * giftOrExchange if a question is due, and refusalOf or understock once the platform has answered.
 */
import type { DialogOptions } from '@/core/feedback'
import type { SettlementResult } from '@/core/orders'
import type { Validation } from '@/remotes/cartList/cartData'

/**
 * With needRefresh the cart is loaded again after the dialog has closed.
 */
export interface Refusal extends DialogOptions {
  needRefresh?: boolean
}

const changed = '购物车中有商品信息变更，已为您自动更新，下单前请仔细确认！'
export const invalidGoods: Refusal = {
  message: '部分商品失效不能购买，已为您自动更新，下单前请仔细确认！',
  needRefresh: true,
}
/**
 * Carries no needRefresh, unlike 80020 with the same text, because settlement then hands the
 * differing lines to the list instead of reloading.
 */
export const changedGoods: Refusal = { message: changed }

/**
 * Number keys are stored as strings, so 80005 and '80005' both find their entry through
 * String(code). 80035 isn't here because its text needs the platform's msg.
 */
const refusals: Record<string, Refusal> = {
  40000: { message: '禁止下单，请联系客服处理！' },
  80005: invalidGoods,
  80020: { message: changed, needRefresh: true },
  80040: { message: changed, needRefresh: true },
  80055: { message: '换购活动的换购品种数没有\n达到活动要求，不能下单！', confirmText: '知道了', needRefresh: true },
  80056: { message: '活动信息有更新，系统将刷新购物车，请仔细确认后下单！', confirmText: '知道了', needRefresh: true },
  80060: { title: '温馨提示', message: '该门店未加入品种专销组，暂无法下单\n请联系业务员处理', confirmText: '知道了' },
}

/** What the buyer reads when the platform doesn't settle the cart; nothing: the platform's own words. */
export const refusalOf = (code: unknown, msg = ''): Refusal | undefined =>
  String(code) === '80035'
    ? { message: `以下商品库存不足，请调整购买数量：\n${msg}`, align: 'left' }
    : refusals[String(code)]

/**
 * Partial, because a failure such as giftOrExchange is a question and not a stop; stopOf turns a
 * missing entry into an empty string.
 */
const stops: Partial<Record<Validation['failureType'], string>> = {
  totalAmountError: '商品不能低于1分钱',
  noLogisticsConfig: '该区域未配置物流信息',
  lessThanStartingPrice: '总价低于起购价不能下单',
}
/** Why a selection can't be settled at all; empty: it can, though perhaps not without a question. */
export const stopOf = ({
  validate,
  failureType,
  lessType,
}: Pick<Validation, 'validate' | 'failureType' | 'lessType'>) =>
  validate || (failureType === 'lessThanStartingPrice' && lessType !== 'startingPrice')
    ? ''
    : (stops[failureType] ?? '')

const gift = '按照行业法规要求，药品不能以0元销售，请以活动实际情况为准。'
const lost = '继续结算将会错失换购优惠'

/** Before the buyer goes on with gifts of medicine, or without exchange goods. */
export function giftOrExchange({
  hasGift,
  notSelectExchange,
}: Pick<Validation, 'hasGift' | 'notSelectExchange'>): DialogOptions {
  const common = { title: '温馨提示', confirmText: '继续结算', closeOnClickOverlay: true }
  // Doesn't look at hasGift, so the caller must ask only when there is something to ask about.
  if (!notSelectExchange) return { ...common, message: '', warning: gift, cancelText: '' }
  if (!hasGift) return { ...common, message: `您还有换购品未选择，\n${lost}`, cancelText: '取消' }
  return {
    ...common,
    message: `1.【满赠活动】${gift}\n2.【换购活动】您还有换购品未选择，${lost}`,
    cancelText: '取消',
    align: 'left',
  }
}

type Short = Pick<SettlementResult, 'exchangeCommodities' | 'freebieCommodities'>

/** Which exchange goods and gifts there are too few of. */
export function understock({ exchangeCommodities, freebieCommodities }: Short): DialogOptions {
  // A line appears only when count exceeds validCount: 1 wanted with 1 left gives none, while 5
  // wanted with -1 left is told as 0 left.
  const lines = (list: Short['exchangeCommodities'], kind: string, verb: string) =>
    list
      .filter(({ count, validCount }) => count > validCount)
      .map(
        ({ name, count, validCount }) =>
          `【${kind}】${name}，应${verb}${count}个，当前剩余${Math.max(0, validCount)}个`,
      )
  return {
    message: [
      ...lines(exchangeCommodities ?? [], '换购品', '换'),
      ...lines(freebieCommodities ?? [], '赠品', '赠'),
    ].join('\n'),
    warning: '下单前请仔细确认',
    confirmText: '继续结算',
    cancelText: '取消',
    align: 'left',
  }
}
