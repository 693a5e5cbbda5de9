import { toast } from '@/core/feedback'
import { encodePart } from '@/core/request/query'
import { brand } from '@/core/settings'
import { phone } from '@/shell/NativeBridge'
import { choosePlatform } from '@/shell/share'

export const ONLY_ON_PHONE = '请在手机端打开'

/** Pairs as the pay programs read them: in this order and not encoded. */
export const pairs = (fields: Record<string, unknown>) =>
  Object.entries(fields)
    .map(([name, value]) => `${name}=${value ?? ''}`)
    .join('&')

/** Whether a pay program has been called; if not, the user knows why. */
export async function openWeChatProgram(id: string | undefined, query: string): Promise<boolean> {
  if (!id) {
    toast('未获取到支付小程序ID')
    return false
  }
  const weChat = phone()?.require('wxPlus')
  // Whoever sends the user to install it keeps the payment waiting.
  if (await weChat?.isInstalled())
    return weChat!.launchMiniProgram({ username: id, type: 'release', path: `pages/pay/index?${query}` }).then(
      () => true,
      () => false,
    )
  toast('当前设备未安装微信客户端')
  return true
}

export function openAliProgram(id: string | undefined, query: string): boolean {
  if (!id) {
    toast('未获取到支付小程序ID')
    return false
  }
  location.href = `alipays://platformapi/startapp?appId=${encodePart(id)}&page=${encodePart(`pages/pay/index?${query}`)}&query=${encodePart(query)}`
  return true
}

/** A page of a payment's own, beside the app, which goes on. */
export function openPayPage(url: string) {
  const browser = phone()?.require('webBrowser')
  if (browser) browser.open(url)
  else window.open(url)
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
  const bridge = phone()!
  const title = `${brandNames[brand] ?? 'Muvora'}-分享`
  await bridge
    .require('shareTool')!
    .shareText({ text, ...(bridge.systemType !== 'ios' && { title }) })
    .then(
      () => toast('分享成功', { position: 'middle' }),
      () => {},
    )
}
