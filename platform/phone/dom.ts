/**
 * Builds elements with plain DOM calls. Props are assigned as properties, not attributes, so
 * handlers and className work directly; string children become text, and undefined ones are
 * dropped, because append would write them out as a word.
 */
export function h<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  props: Partial<HTMLElementTagNameMap[Tag]> = {},
  ...children: (Node | string | undefined)[]
): HTMLElementTagNameMap[Tag] {
  const element = Object.assign(document.createElement(tag), props)
  element.append(...children.filter((child) => child !== undefined))
  return element
}

export const button = (label: string, onclick: () => void, className = '') =>
  h('button', { type: 'button', className, onclick }, label)

export function place<Element extends HTMLElement>(
  element: Element,
  { x, y, w, h: height }: { x?: number; y?: number; w?: number; h?: number },
) {
  // A missing length becomes an empty string, which clears that inline style, while 0 stays “0px”.
  const px = (length?: number) => (length === undefined ? '' : `${length}px`)
  Object.assign(element.style, { left: px(x), top: px(y), width: px(w), height: px(height) })
  return element
}
