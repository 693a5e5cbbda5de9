import { markRaw, type Component } from 'vue'
import { loadScreen, registeredName } from '../registry'
import { nextKey, state, type Attrs, type DialogEntry } from './stack'

async function componentOf(href: string): Promise<Component | undefined> {
  const name = registeredName(href)
  if (!name) return void console.warn(`没有名为 ${href} 的组件`)
  return markRaw(await loadScreen(name))
}

export async function newPopup(href: string, attrs: Attrs = {}, anim = 'rightIn') {
  const component = await componentOf(href)
  if (component) state.popup.push({ key: nextKey(), href, component, attrs, anim })
}

export function removePopup(name?: string) {
  state.popup = name ? state.popup.filter(({ href }) => href !== name) : state.popup.slice(0, -1)
}

export async function newDialog(href: string, attrs: Attrs = {}, anim = 'topIn', cover = false, coverTap = false) {
  const component = await componentOf(href)
  if (component) state.dialog.push({ key: nextKey(), href, component, attrs, anim, cover, coverTap, show: !cover })
}

export const removeDialog = (name?: string) =>
  (name ? state.dialog.filter(({ href }) => href === name) : state.dialog.slice(-1)).forEach((dialog) => {
    dialog.show = false
  })

/** Its component has left: the cover follows, then the entry. */
export function dialogLeft(dialog: DialogEntry) {
  if (dialog.cover) dialog.cover = false
  else forgetDialog(dialog)
}

export const forgetDialog = ({ href }: DialogEntry) => {
  state.dialog = state.dialog.filter((other) => other.href !== href)
}
