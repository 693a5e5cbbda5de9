/*
 * Scans a barcode and hands it to the window that opened this one through the global value
 * `scanValue`. Reports of the scanner either lead to `accept`, which stores the code and leaves,
 * or to a message and then `leave`.
 */
import type { ScanReport } from '@/shell/NativeBridge'
import { onReady, part } from './frame'

const problems: Partial<Record<ScanReport['eventType'], string>> = {
  cameraError: '请开启app访问手机摄像头权限',
  albumError: '请开启app访问手机相册权限',
  fail: '扫码失败,请从新扫码',
}

onReady((phone) => {
  const scanner = phone.require('FNScanner')
  // The scanner's view starts below the header.
  const y = part('header').offsetHeight

  function leave() {
    phone.closeWindow()
    scanner?.closeView()
  }

  function accept(content: string) {
    // Another code only brings a message, and the window stays open.
    if (!content.startsWith('69')) return phone.toast('仅支持搜索69码', { position: 'middle' })
    // The opener reads the value as soon as this window has gone.
    phone.setGlobalData('scanValue', content)
    leave()
  }

  function onReport(report: ScanReport | undefined) {
    if (report?.eventType === 'success' && report.content) return accept(report.content)
    // No report at all gets the general message; event types without an entry are passed over.
    const problem = report ? problems[report.eventType] : '扫码错误请稍后再试'
    if (!problem) return
    phone.toast(problem)
    setTimeout(leave, 300)
  }

  // Clears the last scan, so leaving without a code doesn't hand over an old one.
  phone.setGlobalData('scanValue', false)
  phone.onEngineEvent('pause', () => scanner?.pause())
  phone.onEngineEvent('resume', () => scanner?.resume())
  phone.onEngineEvent('keyback', leave)
  // Without the scanner module this shows the message and closes the window.
  if (!scanner) return onReport(undefined)
  scanner.openView({ rect: { x: 0, y, w: phone.winWidth, h: phone.winHeight }, fixedOn: 'fnscanner_frm' }, onReport)
  setTimeout(() => phone.openFrame({ name: 'add_frm', url: 'add_frm', rect: { y }, background: 'transparent' }), 300)

  let lit = false
  part('torch').onclick = () => {
    lit = !lit
    scanner.torch(lit)
    part('torch').ariaPressed = String(lit)
  }
  part('close').onclick = leave
})
