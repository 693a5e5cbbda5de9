/*
 * Makes the pages of the pay services and banks. An address that names an order gets a checkout,
 * whose buttons report `paid` or `failed` to the lever `/platform/pay`; the bank pages show an
 * offer or an application otherwise. What happens next differs by page: a button back, an event to
 * the app, or the way to `loan-closed`. That page runs the common `apiready` first, then sends its
 * events and closes the frame.
 */
import { html, site, teller, type Html } from './template.ts'

/**
 * `channel` and `after` are pasted into the page's script as they are, so `after` has to be valid
 * JavaScript and `channel` must not contain a quote.
 */
interface Checkout {
  title: string
  channel: string
  accent: string
  about?: Html
  /** A step of script after the payment has been settled. */ after: string
}

/**
 * Runs in the browser and relies on `params` and `tell` from `site.js`; only `channel` and `after`
 * are filled in here. The choices are hidden before the request goes out, so a second tap can't
 * report the payment twice. `after` runs whatever the outcome, also when the payment failed. An
 * amount of 12.5 shows as ¥12.50, and a missing one as a line of text.
 */
const settle = (channel: string, after: string) => `
const state = document.querySelector('#state'), choices = document.querySelector('#choices')
const amount = Number(params.amount || params.Amount)
document.querySelector('.amount').textContent = amount ? '¥' + amount.toFixed(2) : '待支付订单'
choices.addEventListener('click', async ({ target }) => {
  const { outcome } = target.dataset, { paySign, merOrderId, sort } = params
  if (!outcome) return
  choices.hidden = true
  state.textContent = '处理中…'
  const response = await fetch('/platform/pay', {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ paySign, merOrderId, sort, channel: '${channel}', outcome }),
  })
  const answer = await response.json().catch(() => ({}))
  const problem = !response.ok || answer.success === false
  state.textContent = problem ? answer.error || answer.msg || '支付没有完成' : outcome === 'paid' ? '支付成功' : '支付失败'
  ${after}
})`

/** A page on which an order can be paid: its address names the order as the platform knows it. */
const checkout = ({ title, channel, accent, about, after }: Checkout) =>
  site({
    title,
    accent,
    script: settle(channel, after),
    body: html`
      <div class="card">
        <p class="note">收款方：Muvora</p>
        <p class="amount"></p>
        ${about}
        <p id="state" role="status"></p>
      </div>
      <div id="choices">
        <p><button type="button" class="main" data-outcome="paid">确认支付</button></p>
        <p><button type="button" class="plain" data-outcome="failed">模拟支付失败</button></p>
      </div>
    `,
  })

/**
 * Either name will do, because the platform's pay lever accepts both; the value isn't looked at.
 */
const ordered = (url: URL) => url.searchParams.has('paySign') || url.searchParams.has('merOrderId')
const closed = '/partner/loan-closed'

/**
 * Each key is the path below `/partner/`, so renaming one changes the address that the app has to
 * open.
 */
export const money = {
  /** For a browser: the web payment of an order, or a friend who pays it. */
  pay: () =>
    checkout({
      title: '收银台',
      channel: 'aliPay',
      accent: '#1677ff',
      after: `state.insertAdjacentHTML('afterend', ${JSON.stringify(teller('返回', '', {}, 'plain').text)})`,
    }),
  'bank-loan': (url: URL) =>
    ordered(url)
      ? checkout({
          title: '授信贷支付',
          channel: 'loanPay',
          accent: '#b3202c',
          after: `setTimeout(() => tell('onClickCallBack', {}), 800)`,
        })
      : site({
          title: '授信贷',
          accent: '#b3202c',
          body: html`
            <article>
              <h1>门店授信贷</h1>
              <p>随借随还，按日计息，专用于药品采购。</p>
              <dl>
                <dt>最高额度</dt>
                <dd>30 万元</dd>
                <dt>年化利率</dt>
                <dd>4.8% 起</dd>
                <dt>期限</dt>
                <dd>12 个月</dd>
              </dl>
            </article>
            <div class="card">
              <h2>如何申请</h2>
              <p>请携带营业执照与法人身份证，在银行 App 内搜索“授信贷”，或联系您的客户经理。</p>
            </div>
          `,
        }),
  /** The second bank: pays an order or takes an application, and ends on the platform's return page. */
  'xs-loan': (url: URL) => {
    const target = url.searchParams.get('returnUrl') ?? ''
    // A return address counts only if it begins with the closing page.
    // `/partner/loan-closed?closeXSD=done` keeps its query, from which that page reads the event
    // to send, while an address on another host gives way to the plain closing page.
    const back = target.startsWith(closed) ? target : closed
    // The address goes into the script as a JSON string with `<` escaped, because `</script>`
    // inside it would otherwise end the script element early.
    if (ordered(url))
      return checkout({
        title: '信用贷支付',
        channel: 'xsLoan',
        accent: '#0a5bd3',
        after: `setTimeout(() => location.replace(${JSON.stringify(back).replaceAll('<', '\\u003c')}), 800)`,
      })
    // Without an order there is nothing to pay, but the link still leads to the closing page, so
    // the app hears of the end either way.
    return site({
      title: '信用贷',
      accent: '#0a5bd3',
      body: html`
        <article>
          <h1>信用贷</h1>
          <p>请核对门店信息并完成授信。审核通常在一个工作日内完成。</p>
        </article>
        <a class="main" style="display:grid;place-items:center" href="${back}">完成并返回</a>
      `,
    })
  },
  /** Closes its frame, tells whoever its address names, and gives the back key back to the app. */
  'loan-closed': () =>
    site({
      title: '返回商城',
      body: html`
        <p>正在返回…</p>
        ${teller('返回', 'XSDcloseEvent')}
      `,
      script: `
const ready = window.apiready
window.apiready = () => {
  ready()
  const name = new URLSearchParams(location.search).get('closeXSD')
  if (name) phone.sendAppEvent(name, {})
  phone.sendAppEvent('XSDcloseEvent', {})
  phone.closeFrame()
}`,
    }),
}
