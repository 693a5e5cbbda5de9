/*
 * Answers the app's calls to native modules with browser means: documents and web pages open in
 * iframes, payments and sharing go to the phone's own screens, and files are texts in
 * localStorage. The device settings decide whether WeChat is there and whether a patch waits. The
 * document reader and the browser each keep a function that closes what is open, replaced at each
 * opening, so one of each shows at a time.
 */
import type { NativeModules } from '@/shell/NativeBridge'
import { change, device, texts } from './device'
import { APP_NAME, confirm } from './dialogs'
import { button, h, place } from './dom'
import { openMiniProgram, pairs, pay } from './payment'
import { FNScanner } from './scanner'
import { cover } from './screen'
import { share } from './sharing'
import { findView } from './webViews'

const files = texts('file')

/** A native page with a bar of its own. Returns the way to close it. */
function sheet(title: string, closeTitle: string, url: string) {
  const close = () => remove()
  const remove = cover(
    h(
      'div',
      { className: 'phone-app-page' },
      h('header', {}, button(closeTitle, close), h('strong', {}, title)),
      h('iframe', { title, src: url }),
    ),
    close,
  )
  return remove
}

/**
 * The fragment is for the browser's PDF viewer: no toolbar, and the page fitted to the width.
 */
const inFit = (url: string) => `${url}#toolbar=0&view=FitH`
/**
 * Does nothing at first, so closing before anything was opened is harmless.
 */
let closeDocument = () => {}
let closeBrowser = () => {}

async function readBrowserClipboard() {
  // Reads the real clipboard only if consent is already given, so that no browser prompt comes up.
  // A browser that doesn't know this permission rejects the query, and get then falls back to the
  // phone's own text.
  const { state } = await navigator.permissions.query({ name: 'clipboard-read' as PermissionName })
  return state === 'granted' ? navigator.clipboard.readText() : device.clipboard
}

const PATCH_STEP = 120

export const modules: NativeModules = {
  clipBoard: {
    get: () => readBrowserClipboard().catch(() => device.clipboard),
    async set(clipboard) {
      // The phone's copy is stored first, so the text is there even when the browser refuses the
      // write.
      change({ clipboard })
      await navigator.clipboard?.writeText(clipboard).catch(() => {})
    },
  },
  pdfReader: {
    open({ url, closeTitle = '关闭', rect, fixedOn }) {
      closeDocument()
      // The reader sits inside a page only if a place, a view name and a living view are all
      // given; otherwise the document covers the whole phone.
      const page = rect && fixedOn && findView(fixedOn)?.element
      if (!page) return void (closeDocument = sheet('文档', closeTitle, inFit(url)))
      const reader = place(h('iframe', { title: '文档', className: 'phone-document', src: inFit(url) }), rect)
      page.append(reader)
      closeDocument = () => reader.remove()
    },
    close: () => closeDocument(),
  },
  FNScanner,
  wxPlus: {
    isInstalled: async () => device.wechat,
    // One phone, one user of WeChat: the platform knows the account again by this code.
    async auth() {
      if (!device.wechat) throw new Error('WeChat is not installed')
      const answer = await confirm({
        title: '微信',
        message: `“${APP_NAME}”申请使用您的微信昵称、头像`,
        buttons: ['拒绝', '允许'],
      })
      if (answer !== 2) throw new Error('cancelled')
      return { code: `wechat-${device.id}` }
    },
    async launchMiniProgram({ path }) {
      openMiniProgram(path, 'wxPay')
    },
    shareWebpage: ({ title, description, url }) => share('微信', { title, text: description, link: url }),
    shareMiniProgram: ({ title, description, path }) => share('微信', { title, text: description, link: path }),
    shareText: ({ text }) => share('微信', { text }),
    async pay(parameters) {
      const { prepayid, orderId } = parameters as Record<string, string | undefined>
      const outcome = await pay({ merOrderId: prepayid ?? orderId ?? '' }, 'wxPay')
      // Success carries no code; a cancelled payment gives -2 and a failed one -1.
      return outcome === 'paid' ? { status: true } : { status: false, code: outcome === 'cancelled' ? -2 : -1 }
    },
  },
  shareTool: { shareText: ({ text, title }) => share('分享', { title, text }) },
  map: { locate: async () => ({ longitude: 104.0665, latitude: 30.5723 }) },
  aliPayPlus: {
    async pay(orderInfo) {
      const order = pairs(orderInfo)
      // The platform's own order number goes first, then the one in Alipay's format:
      // “out_trade_no=A1” alone gives merOrderId “A1”.
      const outcome = await pay({ ...order, merOrderId: order.merOrderId ?? order.out_trade_no ?? '' }, 'aliPay')
      return { code: { paid: '9000', failed: '4000', cancelled: '6001' }[outcome] }
    },
  },
  webBrowser: {
    open: (url) => {
      closeBrowser()
      // Resolving against the current address lets relative ones work too; the bar then shows this
      // page's own host.
      closeBrowser = sheet(new URL(url, location.href).host, '关闭', url)
    },
    close: () => closeBrowser(),
    openInSystem: (url) => void window.open(url, '_blank', 'noopener'),
  },
  mam: {
    // An empty patch means no update, and the answer has no packages.
    checkSmartUpdate: async () => (device.patch ? { packages: [{ extra: device.patch }] } : {}),
    startSmartUpdate(report) {
      const steps: Parameters<typeof report>[0][] = [
        { state: 0 },
        ...[0, 25, 50, 75, 100].map((progress) => ({ state: 1 as const, progress })),
        { state: 2 },
        { state: 3 },
      ]
      // Eight reports, 120 ms apart: the start at once, progress from 120 to 600 ms, then state 2
      // at 720 and state 3 at 840.
      steps.forEach((step, index) =>
        setTimeout(() => {
          // Cleared before the report, so an app that restarts on hearing state 3 doesn't find the
          // same patch again.
          if (step.state === 3) change({ patch: '' })
          report(step)
        }, index * PATCH_STEP),
      )
    },
  },
  fs: {
    // Tells a missing file from an empty one, which read cannot: it gives an empty text for both.
    exists: async (path) => files.has(path),
    read: async (path) => files.get(path),
    write: async (path, text) => files.set(path, text),
    remove: async (path) => files.remove(path),
  },
  ajpush: { setAuth: async (status) => ({ status }), init: () => {} },
}
