import { toast, type DialogOptions } from '@/core/feedback'
import { type ResponseEnvelope, writeAtOnce } from '@/core/request'
import { correctedBy, type Corrected } from '../corrected'
import type { SettlementResult } from './types'

/** What an answer may do with the page. */
export interface Page {
  /** Until it is closed, also while another screen covers it. */
  isOpen(): boolean
  backToCart(): void
  /** Its questions wait until the buyer sees it, and are declined once it has gone. */
  alert(question: DialogOptions): Promise<boolean>
  confirm(question: DialogOptions): Promise<boolean>
}

const REPAIRS = 3

/** The cart no longer is what was settled. */
const outdated: Record<string, string> = {
  80005: '部分商品失效不能购买，返回购物车将为您自动刷新，请确认！',
  80040: '部分活动失效，返回购物车将为您自动刷新，请确认！',
  80020: '订单中商品信息有变更，返回购物车将为您自动刷新，请确认！',
}

export async function returnToCart(page: Page, message: string, title?: string, confirmText = '返回购物车') {
  if (await page.alert({ title, message, confirmText })) page.backToCart()
}

/** Says why an order was refused. */
export async function explainRefusal({ code, msg }: ResponseEnvelope, page: Page) {
  const message = outdated[String(code)]
  if (message) await returnToCart(page, message)
  else toast(msg || '服务出问题了')
}

export async function askAfterShortage(page: Page) {
  if (await page.confirm({ message: '商品库存不足!', confirmText: '确认' })) page.backToCart()
}

/**
 * Makes an order of an answer of the platform. While gifts or exchange goods are short, it is asked for again with
 * what is left of them. Nothing: the order stays as it was, and the buyer knows why.
 */
export async function orderFrom(
  first: ResponseEnvelope<SettlementResult>,
  page: Page,
  bodyFor: (corrected: Corrected) => unknown,
): Promise<SettlementResult | undefined> {
  let answer = first
  for (let repairs = 0; page.isOpen(); repairs++) {
    if (!answer.success) return void (await explainRefusal(answer, page))
    const order = answer.data
    if (order.isCommodityUnderstock) return void (await askAfterShortage(page))
    if (!order.isExchangeCommodityUnderstock && !order.isFreebieCommodityUnderstock) return order
    if (repairs === REPAIRS) return void toast('赠品或换购品库存不足，请返回购物车重新结算')
    answer = await writeAtOnce<SettlementResult>('/query/order/confirm', bodyFor(correctedBy(order)))
  }
  return undefined
}
