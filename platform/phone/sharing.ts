/*
 * Shows a chat of another app with a card of the shared content and waits for `leaveFor` to
 * settle. `share` then resolves if the send button was pressed, and otherwise rejects with code
 * -2.
 */
import { button, h } from './dom'
import { foreground, leaveFor, otherApp } from './otherApps'

export interface Card {
  title?: string
  text: string
  link?: string
}

/** Somebody's chat, where the shared thing waits to be sent. */
export async function share(app: string, { title, text, link }: Card) {
  let sent = false
  const send = () => {
    // Set before `foreground`, so that it already stands when the wait below ends.
    sent = true
    foreground()
  }
  const card = h(
    'div',
    { className: 'phone-card' },
    title ? h('strong', {}, title) : undefined,
    h('p', {}, text),
    link ? h('small', {}, link) : undefined,
  )
  await leaveFor(
    otherApp(
      app,
      h('p', {}, '发送给：采购群'),
      card,
      h('div', { className: 'phone-choices' }, button('发送', send, 'main'), button('取消', foreground)),
    ),
  )
  if (!sent) throw Object.assign(new Error('cancelled'), { code: -2 })
}
