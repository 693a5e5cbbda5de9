import { escape } from '../pictures/svg.ts'
import type { Reply } from '../services.ts'

/** Markup; everything put into it from outside is text. */
export class Html {
  constructor(readonly text: string) {}
}
type Part = Html | string | number | undefined | Part[]
const markup = (part: Part): string =>
  Array.isArray(part) ? part.map(markup).join('') : part instanceof Html ? part.text : escape(String(part ?? ''))
export const html = (texts: TemplateStringsArray, ...parts: Part[]) =>
  new Html(texts.reduce((before, text, index) => before + markup(parts[index - 1]) + text))

/**
 * A button that tells the app something: an app-wide event and its fields. Without an event it closes the page's own
 * frame.
 */
export const teller = (label: string, event = '', fields: Record<string, string> = {}, className = 'main') => html`
  <button type="button" class="${className}" data-tell="${event}" data-fields="${JSON.stringify(fields)}">
    ${label}
  </button>
`

const style = `
* { box-sizing: border-box; -webkit-tap-highlight-color: transparent }
body { margin: 0; min-height: 100vh; background: #f3f5f7; color: #1d2433; font: 15px/1.7 -apple-system, "PingFang SC", "Noto Sans CJK SC", "Noto Sans SC", system-ui, sans-serif; overflow-wrap: anywhere }
header { position: sticky; top: 0; z-index: 1; display: grid; place-items: center; height: calc(48px + var(--top, 0px)); padding: var(--top, 0) 60px 0; background: #fff; border-bottom: 1px solid #e9edf1 }
header button { position: absolute; left: 0; bottom: 0; width: 56px; height: 48px; border: 0; background: none; font-size: 22px }
h1 { margin: 0; font-size: 17px } h2 { margin: 20px 0 4px; font-size: 15px } h2:first-child { margin-top: 0 } p { margin: 0 0 8px }
main { display: grid; gap: 12px; padding: 16px }
article, .card { padding: 16px; border-radius: 12px; background: #fff }
article h1 { font-size: 20px }
dl { display: grid; grid-template-columns: auto 1fr; gap: 6px 16px; margin: 0 } dt { color: #86909c } dd { margin: 0; text-align: right }
button { font: inherit; color: inherit } small, .note { color: #86909c; font-size: 13px } a { color: inherit; text-decoration: none }
.note { text-align: center }
.main, .plain { width: 100%; min-height: 46px; border: 0; border-radius: 23px; background: var(--accent); color: #fff } .plain { background: #e9edf1; color: #4e5769 }
.amount { margin: 12px 0; font-size: 34px; font-weight: 600; text-align: center }
.goods { display: grid; grid-template-columns: 64px 1fr auto; gap: 12px; align-items: center } .goods img { width: 64px; height: 64px; border-radius: 8px } .goods b { color: var(--accent) }
.prizes { display: grid; grid-template-columns: 1fr 1fr 1fr; gap: 8px } .prizes div { padding: 18px 4px; border-radius: 10px; background: #fff4e8; text-align: center; font-size: 13px } .prizes .lit { background: var(--accent); color: #fff }
.screen { display: grid; place-items: center; height: 210px; border-radius: 12px; background: linear-gradient(135deg, #24344d, #4a6a8a); color: #fff }
`

/** What every partner's page does with the phone: fills in what it was opened with, tells, and closes. */
const behaviour = `
const params = Object.fromEntries(new URLSearchParams(location.search))
const fill = () => { for (const place of document.querySelectorAll('[data-param]')) place.textContent = params[place.dataset.param] || '—' }
const tell = (event, fields) => {
  if (!window.phone) return history.length > 1 ? history.back() : window.close()
  if (event) phone.sendAppEvent(event, fields)
  else phone.closeFrame()
}
document.addEventListener('click', ({ target }) => {
  const control = target.closest('[data-tell]')
  if (control) tell(control.dataset.tell, JSON.parse(control.dataset.fields))
})
window.apiready = () => {
  Object.assign(params, phone.pageParam)
  fill()
  const back = document.querySelector('header [data-tell]')
  if (!back) return
  document.body.style.setProperty('--top', phone.safeArea.top + 'px')
  phone.onEngineEvent('keyback', () => back.click())
}
fill()
`

interface Site {
  title: string
  body: Html
  accent?: string
  /** A page that owns the whole window has a bar of its own, and this event says that it is left. */
  leaving?: string
  script?: string
}

export function site({ title, body, accent = '#ff3939', leaving, script = '' }: Site): Reply {
  const bar =
    leaving === undefined
      ? undefined
      : html`
          <header>
            ${teller('‹', leaving, {}, '')}
            <h1>${title}</h1>
          </header>
        `
  const page = html`
    <!doctype html>
    <html lang="zh-CN">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1, viewport-fit=cover" />
        <title>${title}</title>
        <style>
          ${new Html(style)}
        </style>
      </head>
      <body style="--accent:${accent}">
        ${bar}
        <main>
          ${body}
          <p class="note">本页代替合作方的页面，仅供体验</p>
        </main>
        <script>
          ${new Html(behaviour + script)}
        </script>
      </body>
    </html>
  `
  return { type: 'text/html; charset=utf-8', body: page.text }
}
