/*
 * Offers a tray of tappable sample codes and a typing field in place of a camera. `scan` covers
 * the whole screen and settles a promise with a single report, while `openView` lays the picture
 * and tray into an existing page and reports through a callback as often as codes come. The
 * embedded view is held in one module variable, which `pause`, `resume`, `torch` and `closeView`
 * act on and which they leave alone when it is empty.
 */
import type { NativeModules, ScanReport } from '@/shell/NativeBridge'
import { button, h, place } from './dom'
import { cover } from './screen'
import { findView } from './webViews'

interface Sample {
  code: string
  name: string
}
/** What can't be searched for, to see it refused. */
const foreign: Sample = { code: '4006381333931', name: '进口文具' }

/** Things that lie before the camera: goods of the platform, and a field for any other code. */
function tray(onCode: (code: string) => void) {
  const field = h('input', { placeholder: '输入条形码', inputMode: 'numeric', ariaLabel: '条形码' })
  const samples = h('div', { className: 'phone-samples' })
  const offer = ({ code, name }: Sample) => {
    const sample = button('', () => onCode(code))
    sample.append(h('span', {}, name), h('code', {}, code))
    samples.append(sample)
  }
  // The samples arrive after the tray is already returned. A failed request or unreadable JSON
  // becomes an empty list, so `foreign` is still offered.
  void fetch('/partner/barcodes.json')
    .then((answer) => answer.json())
    .catch(() => [])
    .then((goods: Sample[]) => [...goods, foreign].forEach(offer))
  return h(
    'form',
    {
      className: 'phone-tray',
      onsubmit: (event) => {
        event.preventDefault()
        onCode(field.value.trim())
      },
    },
    samples,
    h('div', {}, field, h('button', {}, '扫描')),
  )
}

let view: { picture: HTMLElement; things: HTMLElement; paused: boolean } | undefined

function closeView() {
  view?.picture.remove()
  view?.things.remove()
  view = undefined
}

export const FNScanner: NativeModules['FNScanner'] = {
  scan: () =>
    new Promise<ScanReport | undefined>((answered) => {
      // Uses `remove` above its declaration, which works because a report comes from a later press
      // or submit, once `cover` has returned.
      const finish = (report: ScanReport) => {
        remove()
        answered(report)
      }
      const cancel = () => finish({ eventType: 'cancel' })
      const remove = cover(
        h(
          'div',
          { className: 'phone-camera full' },
          button('取消', cancel),
          tray((content) => finish({ eventType: 'success', content })),
        ),
        cancel,
      )
    }),
  openView({ rect, fixedOn }, report) {
    // One embedded view at a time: the earlier one goes even if the new one then fails for want of
    // a page.
    closeView()
    const page = findView(fixedOn)?.element
    if (!page) return report({ eventType: 'fail' })
    const picture = place(h('div', { className: 'phone-camera' }), rect)
    const things = tray((content) => {
      // Read at the moment of the scan, so codes given while paused are dropped, not kept for
      // `resume`.
      if (!view?.paused) report({ eventType: 'success', content })
    })
    view = { picture, things, paused: false }
    page.append(picture, things)
    report({ eventType: 'show' })
  },
  pause: () => {
    if (view) view.paused = true
  },
  resume: () => {
    if (view) view.paused = false
  },
  torch: (on) => view?.picture.classList.toggle('lit', on),
  closeView,
}
