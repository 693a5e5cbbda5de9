import { defineAsyncComponent, markRaw, type Component } from 'vue'

type Loader = () => Promise<{ default: Component }>
/** Screens by the names under which they are opened. */
export type ScreenTable = Record<string, Loader>

const loaders = new Map<string, Loader>()
const loaded = new Map<string, Component>()

/** A name stands for its screen's code, which is fetched when the name is first used. A later registration wins. */
export function registerScreens(table: ScreenTable) {
  for (const [name, loader] of Object.entries(table)) {
    loaders.set(name, loader)
    loaded.delete(name)
  }
}

/** The registered form of a name: as written, in camel case, or with a capital first letter. */
export function registeredName(name: string): string | undefined {
  const camel = name.replace(/-(\w)/g, (_, letter: string) => letter.toUpperCase())
  return [name, camel, camel.charAt(0).toUpperCase() + camel.slice(1)].find((form) => loaders.has(form))
}

export const loadedScreen = (name: string) => loaded.get(name)

export async function loadScreen(name: string): Promise<Component> {
  const known = loaded.get(name)
  if (known) return known
  const { default: screen } = await loaders.get(name)!()
  // Attributes that a screen doesn't declare have no business in the page.
  loaded.set(name, markRaw(Object.assign(screen, { inheritAttrs: false })))
  return screen
}

/** A part that another family has built; nothing when there is none of that name. */
export const partOf = (name: string) =>
  registeredName(name) ? defineAsyncComponent(() => loadScreen(name)) : undefined
