import { createApp, effectScope, h, nextTick, type App, type Component, type Slots } from 'vue'

let app: App | undefined

/** Puts a component into the page and gives back what a parent reaches through its reference. */
export async function mount<Exposed = unknown>(
  component: Component,
  props: Record<string, unknown> = {},
  slots: Partial<Slots> = {},
): Promise<Exposed> {
  unmount()
  let exposed: unknown
  app = createApp({
    render: () =>
      h(
        component,
        {
          ...props,
          ref: (instance: unknown) => {
            exposed ??= instance
          },
        },
        slots,
      ),
  })
  app.mount(document.body.appendChild(document.createElement('div')))
  await settled()
  return exposed as Exposed
}

/** What a composable gives to a component that lives as long as the scope. */
export const compose = <T>(use: () => T, scope = effectScope()): T =>
  createApp({}).runWithContext(() => scope.run(use)!)

export function unmount() {
  app?.unmount()
  app = undefined
  document.body.innerHTML = ''
}

/** For composables that need no component of their own. */
export const inSetup = <T>(use: () => T): T => createApp({}).runWithContext(() => effectScope().run(use)!)

/** Once promises have been answered and the page has been drawn. */
export async function settled() {
  for (let turn = 0; turn < 6; turn++) await nextTick()
}

export function element<E extends HTMLElement = HTMLElement>(selector: string): E {
  const found = document.querySelector<E>(selector)
  if (!found) throw new Error(`no ${selector} in ${document.body.innerHTML.slice(0, 600)}`)
  return found
}
export const elements = <E extends HTMLElement = HTMLElement>(selector: string) => [
  ...document.querySelectorAll<E>(selector),
]

export async function tap(selector: string) {
  element(selector).click()
  await settled()
}

export async function type(selector: string, text: string) {
  const field = element<HTMLInputElement>(selector)
  field.value = text
  field.dispatchEvent(new Event('input'))
  await settled()
}

export function touch(selector: string, kind: 'touchstart' | 'touchmove' | 'touchend', x = 0, y = 0) {
  const event = Object.assign(new Event(kind, { bubbles: true, cancelable: true }), {
    touches: [{ clientX: x, clientY: y }],
  })
  element(selector).dispatchEvent(event)
  return settled()
}
