/*
 * Opens and closes what lies over the screens: popups and dialogs. Both load their component
 * first, then register with `addPopup` and enter `state`; the `forget` they keep undoes that
 * registration. A popup's entry goes at once, a dialog's in steps, from `removeDialog` through
 * `dialogLeft` to `forgetDialog`.
 */
import { markRaw, type Component } from 'vue'
import { addPopup } from '../popups'
import { loadScreen, registeredName } from '../registry'
import { nextKey, state, top, type Attrs, type DialogEntry, type PageEntry } from './stack'

/** Nothing for a name that nobody has, or when the page that asked has gone meanwhile. */
async function componentOf(href: string, page?: PageEntry): Promise<Component | undefined> {
  const name = registeredName(href)
  if (!name) return void console.warn(`没有名为 ${href} 的组件`)
  // Vue must not make the component itself reactive when it enters `state`.
  const component = markRaw(await loadScreen(name))
  return page?.leaving ? undefined : component
}

export async function newPopup(href: string, attrs: Attrs = {}, anim = 'rightIn') {
  // Read before the wait: another page may be on top once the component is there.
  const page = top()
  const component = await componentOf(href, page)
  if (!component) return
  const forget = addPopup({ page, close: () => removePopup(href) })
  state.popup.push({ key: nextKey(), href, component, attrs, anim, forget })
}

export function removePopup(name?: string) {
  // A name takes all popups that bear it; without one the last goes.
  const gone = name ? state.popup.filter(({ href }) => href === name) : state.popup.slice(-1)
  gone.forEach(({ forget }) => forget())
  state.popup = state.popup.filter((popup) => !gone.includes(popup))
}

export async function newDialog(href: string, attrs: Attrs = {}, anim = 'topIn', cover = false, coverTap = false) {
  const page = top()
  const component = await componentOf(href, page)
  if (!component) return
  const forget = addPopup({ page, close: () => removeDialog(href) })
  state.dialog.push({ key: nextKey(), href, component, attrs, anim, cover, coverTap, show: !cover, forget })
}

export const removeDialog = (name?: string) =>
  (name ? state.dialog.filter(({ href }) => href === name) : state.dialog.slice(-1)).forEach((dialog) => {
    // The entry stays, so that the component can still leave with its animation.
    dialog.show = false
    dialog.forget()
  })

/** Its component has left: the cover follows, then the entry. */
export function dialogLeft(dialog: DialogEntry) {
  dialog.forget()
  if (dialog.cover) dialog.cover = false
  else forgetDialog(dialog)
}

export const forgetDialog = ({ href }: DialogEntry) => {
  // Removes by name, so dialogs of the same name go together.
  state.dialog = state.dialog.filter((other) => other.href !== href)
}
