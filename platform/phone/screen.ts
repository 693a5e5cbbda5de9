import { device } from './device'
import { h } from './dom'

/** The phone's glass: everything native lies here, above the app's page. */
const statusBar = h(
  'div',
  { className: 'phone-status' },
  h('span', {}, '9:41'),
  h('span', { className: 'phone-battery' }),
)
export const ground = h('div', { className: 'phone-layer' })
const front = h('div', { className: 'phone-layer' })
export const notes = h('div', { className: 'phone-layer' })
export const glass = h('div', { className: 'phone-glass' }, ground, front, notes)

export function lightUp() {
  if (device.safeArea) glass.append(statusBar, h('div', { className: 'phone-home-bar' }))
  document.body.append(glass)
}

export const tintStatusBar = (style: 'dark' | 'light') => statusBar.classList.toggle('light', style === 'light')

const calm = () => matchMedia('(prefers-reduced-motion: reduce)').matches

export const move = (element: Element, frames: Keyframe[], duration: number, easing = 'ease-in-out') =>
  element.animate(frames, { duration: calm() ? 0 : duration, easing, fill: 'both' }).finished

interface FullScreen {
  element: HTMLElement
  back: () => void
}
const stack: FullScreen[] = []

/** A native screen or dialog over everything of the app. Returns the way to take it away. */
export function cover(element: HTMLElement, back: () => void) {
  const entry = { element, back }
  stack.push(entry)
  front.append(element)
  return () => {
    if (stack.includes(entry)) stack.splice(stack.indexOf(entry), 1)
    element.remove()
  }
}

/** The back key belongs to what lies on top. */
export function backOnCover() {
  const top = stack.at(-1)
  top?.back()
  return !!top
}
