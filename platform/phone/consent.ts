/*
 * Fetches the wording of the consent pop-up, lays it over the phone and opens its links in a
 * window of their own.
 */
import { button, h } from './dom'
import { cover } from './screen'
import { openWindow } from './webViews'

/** The engine's own pop-up, which asks for consent with the app's words. */
export async function askForConsent() {
  const { title, content, nodes, disagree, agree } = await (await fetch('privacy.json')).json()
  // Wrapped in a function because remove gets its value only at the end; passing remove itself to
  // the buttons would read it too early and throw.
  const close = () => remove()
  const links = h('div', {
    innerHTML: nodes,
    onclick(event) {
      // Otherwise the browser would follow the link and replace the whole page.
      event.preventDefault()
      const page = (event.target as Element).closest('a')?.getAttribute('href')
      if (!page) return
      close()
      openWindow({ name: 'privacy', url: page })
    },
  })
  const box = h(
    'div',
    { className: 'phone-dialog', role: 'alertdialog' },
    h('strong', {}, title),
    h('p', {}, content),
    links,
    h('div', { className: 'phone-buttons' }, button(disagree, close), button(agree, close)),
  )
  const remove = cover(h('div', { className: 'phone-shade' }, box), close)
}
