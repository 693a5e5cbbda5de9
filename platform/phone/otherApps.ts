import { releaseBack } from './browserBack'
import { button, h } from './dom'
import { APP_NAME } from './dialogs'
import { cover } from './screen'
import { engineEvent } from './webViews'

let comeBack: (() => void) | undefined

/** Another app lies in front: ours pauses, and resumes when the user returns. */
export function leaveFor(content: HTMLElement): Promise<void> {
  comeBack?.()
  return new Promise((returned) => {
    const remove = cover(content, () => comeBack?.())
    engineEvent('pause')
    comeBack = () => {
      comeBack = undefined
      remove()
      engineEvent('resume')
      returned()
    }
  })
}

export const foreground = () => comeBack?.()

const appIcon = (label: string, open: () => void) => {
  const icon = button('', open, 'phone-app')
  icon.append(h('i', {}, label.slice(0, 1)), label)
  return icon
}

export const background = () => void leaveFor(h('div', { className: 'phone-desktop' }, appIcon(APP_NAME, foreground)))

/** A page of another app: a bar with its name, whatever it shows, and the way back. */
export const otherApp = (name: string, ...content: HTMLElement[]) =>
  h(
    'div',
    { className: 'phone-app-page' },
    h('header', {}, h('strong', {}, name), button('✕', foreground, 'close')),
    h('main', {}, ...content),
  )

export function closeApp() {
  const reopen = button('重新打开', () => location.reload())
  releaseBack()
  cover(h('div', { className: 'phone-closed' }, h('p', {}, '应用已关闭'), reopen), () => {})
}
