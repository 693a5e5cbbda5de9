import { button, h } from './dom'
import { APP_NAME } from './dialogs'
import { foreground, leaveFor, otherApp } from './otherApps'

export type Outcome = 'paid' | 'failed' | 'cancelled'
type Channel = 'wxPay' | 'aliPay'
/** What the payment is known by at the platform, and what it says of itself. */
export type Order = Record<string, string | undefined>

/** Pairs as they stand: a signature is not encoded. */
export const pairs = (text: string): Order =>
  Object.fromEntries(
    text
      .split('&')
      .filter(Boolean)
      .map((pair) => {
        const [name, ...value] = pair.split('=')
        return [name, value.join('=')]
      }),
  )

/** What has gone wrong, if anything. */
async function settle(
  { paySign, merOrderId, sort }: Order,
  channel: Channel,
  outcome: Outcome,
): Promise<string | undefined> {
  const headers = { 'content-type': 'application/json' }
  const body = JSON.stringify({ paySign, merOrderId, sort, channel, outcome })
  const response = await fetch('/platform/pay', { method: 'POST', headers, body }).catch(() => undefined)
  const answer = await response?.json().catch(() => undefined)
  return response?.ok && answer?.success !== false ? undefined : answer?.error || answer?.msg || '支付服务没有应答'
}

/** The payer's side of a payment: pays, fails or walks away, and returns to the app with what came of it. */
export async function pay(order: Order, channel: Channel): Promise<Outcome> {
  let outcome: Outcome = 'cancelled'
  const state = h('p', { className: 'phone-pay-state' })
  const choices = h('div', { className: 'phone-choices' })
  const finish = (wanted: Outcome) => async () => {
    choices.replaceChildren(h('p', {}, '支付处理中…'))
    const problem = await settle(order, channel, wanted)
    outcome = problem ? 'failed' : wanted
    state.textContent = problem ?? (wanted === 'paid' ? '支付成功' : '支付失败')
    choices.replaceChildren(button('返回商家', foreground, 'main'))
  }
  choices.append(
    button('确认支付', finish('paid'), 'main'),
    button('模拟支付失败', finish('failed')),
    button('取消支付', foreground),
  )
  const amount = order.Amount ?? order.amount
  await leaveFor(
    otherApp(
      channel === 'wxPay' ? '微信支付' : '支付宝',
      h('p', {}, APP_NAME),
      h('p', { className: 'phone-amount' }, amount ? `¥${Number(amount).toFixed(2)}` : '待支付订单'),
      state,
      choices,
    ),
  )
  return outcome
}

/** A mini program, by its path: the pay program pays, any other only shows that it was reached. */
export function openMiniProgram(path: string, channel: Channel) {
  const [page, query = ''] = path.split(/\?(.*)/s)
  if (page.startsWith('pages/pay/')) return void pay(pairs(query), channel)
  void leaveFor(
    otherApp(
      '小程序',
      h('p', {}, page || '首页'),
      h('div', { className: 'phone-choices' }, button(`返回${APP_NAME}`, foreground, 'main')),
    ),
  )
}
