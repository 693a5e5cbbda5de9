/*
 * Hands a payment over to a mini program, or shares it with somebody else. The callers build the
 * query with `pairs`; `{ a: 1, b: undefined }` becomes `a=1&b=`, so an absent value keeps its
 * place. Opening reports back whether it was tried, while sharing tells the user the outcome
 * itself.
 */
import { toast } from '@/core/feedback'
import { encodePart } from '@/core/request/query'
import { brand } from '@/core/settings'
import { ONLY_ON_PHONE, phone } from '@/shell/NativeBridge'
import { choosePlatform } from '@/shell/share'
import { launchMiniProgram } from '@/shell/weChat'

/** Pairs as the pay programs read them: in this order and not encoded. */
export const pairs = (fields: Record<string, unknown>) =>
  Object.entries(fields)
    .map(([name, value]) => `${name}=${value ?? ''}`)
    .join('&')

/** Whether a pay program has been called; if not, the user knows why. */
export async function openWeChatProgram(username: string | undefined, query: string): Promise<boolean> {
  if (username) return launchMiniProgram({ username, type: 'release', path: `pages/pay/index?${query}` })
  toast('未获取到支付小程序ID')
  return false
}

/**
 * True means that the address was called, not that Alipay has opened.
 */
export function openAliProgram(id: string | undefined, query: string): boolean {
  if (!id) {
    toast('未获取到支付小程序ID')
    return false
  }
  // The query goes along twice, inside the page and on its own. Both are encoded so that their own
  // `&` and `=` don't split the outer address.
  location.href = `alipays://platformapi/startapp?appId=${encodePart(id)}&page=${encodePart(`pages/pay/index?${query}`)}&query=${encodePart(query)}`
  return true
}

export async function shareWeChatProgram(id: string | undefined, query: string) {
  const bridge = phone()
  if (!bridge) return toast(ONLY_ON_PHONE)
  if (!id) return toast('未获取到支付小程序ID')
  const text = '分享订单支付'
  await bridge
    .require('wxPlus')!
    .shareMiniProgram({
      scene: 'session',
      title: text,
      description: text,
      thumb: 'widget://image/share/icon-muv.png',
      username: id,
      webpageUrl: choosePlatform().env,
      type: 'release',
      path: `pages/pay/detail?${query}`,
    })
    .then(
      () => toast('分享成功'),
      () => toast('分享失败'),
    )
}

const brandNames: Record<string, string> = { rhq: 'Rhqanu', tzu: 'Tzuhana' }

export async function shareAddress(text: string) {
  // The `!` takes the bridge for granted: call this only where `phone()` gives one.
  const bridge = phone()!
  const title = `${brandNames[brand] ?? 'Muvora'}-分享`
  // The title is left out on iOS. A rejected share stays silent here, unlike in
  // `shareWeChatProgram`.
  await bridge
    .require('shareTool')!
    .shareText({ text, ...(bridge.systemType !== 'ios' && { title }) })
    .then(
      () => toast('分享成功', { position: 'middle' }),
      () => {},
    )
}
