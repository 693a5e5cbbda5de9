import { confirm, toast } from '@/core/feedback'
import { phone, type NativeBridge } from './NativeBridge'

/** The whole address of a web page; nothing for a script, a file or another app. */
export function webAddress(address?: string | null): string | undefined {
  if (!address) return undefined
  try {
    const { protocol, href } = new URL(address, document.baseURI)
    return /^https?:$/.test(protocol) ? href : undefined
  } catch {
    return undefined
  }
}

const WAITING = `<meta name="viewport" content="width=device-width"><title>正在打开…</title>
<p style="margin-top: 40vh; text-align: center; font: 16px sans-serif">正在打开…</p>`

/**
 * An empty page beside the app. Browsers open one only in a tap, so what has to ask for its address first opens this
 * then, and hands it to `openOutside`.
 */
export function openTab(): Window | null {
  const tab = window.open('', '_blank')
  if (!tab) return null
  // A foreign page that knows its opener could send the app elsewhere.
  tab.opener = null
  tab.document.write(WAITING)
  return tab
}

/**
 * The one way to a page from outside: in a browser it opens beside the app, and on the phone as `onPhone` has it.
 * Whether it has opened; if not, the user knows why.
 */
export async function openOutside(
  address: string | null | undefined,
  onPhone: (url: string, bridge: NativeBridge) => unknown,
  tab?: Window | null,
): Promise<boolean> {
  const url = webAddress(address)
  if (!url) {
    toast('链接有误，无法打开')
    return false
  }
  const bridge = phone()
  if (bridge) {
    await onPhone(url, bridge)
    return true
  }
  let beside = tab ?? openTab()
  while (!beside || beside.closed) {
    const question = { message: '浏览器没有打开新页面，是否现在打开？', confirmText: '打开' }
    if (!(await confirm(question))) return false
    beside = openTab()
  }
  beside.location.replace(url)
  return true
}
