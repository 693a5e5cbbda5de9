import { readFileSync } from 'node:fs'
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

const source = (name: string) => new Html(readFileSync(new URL(`./scripts/${name}`, import.meta.url), 'utf8'))
const [style, behaviour] = [source('site.css'), source('site.js')]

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
          ${style}
        </style>
      </head>
      <body style="--accent:${accent}">
        ${bar}
        <main>
          ${body}
          <p class="note">本页代替合作方的页面，仅供体验</p>
        </main>
        <script>
          ${behaviour}${new Html(script)}
        </script>
      </body>
    </html>
  `
  return { type: 'text/html; charset=utf-8', body: page.text }
}
