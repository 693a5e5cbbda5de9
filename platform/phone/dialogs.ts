/*
 * Shows the phone's messages and questions and keeps the user's decisions on permissions. The
 * questions all go through ask, which resolves to the number of the tapped button, and each caller
 * reads that number in its own way. Decisions are stored with the device settings through change,
 * so they survive a reload, and checkPermissions answers from there.
 */
import type { NativeBridge, Permission } from '@/shell/NativeBridge'
import { change, device } from './device'
import { button, h } from './dom'
import { cover, notes } from './screen'

export const APP_NAME = 'Muvora'

export const toast: NativeBridge['toast'] = (text, { duration = 2000, position = 'bottom' } = {}) => {
  const note = h('div', { className: `phone-toast ${position}` }, text)
  notes.append(note)
  setTimeout(() => note.remove(), duration)
}

/** The number of the tapped button, from 1; 0 when the back key has closed it. */
function ask(className: string, content: HTMLElement[], labels: string[]) {
  return new Promise<number>((answered) => {
    // May name remove before it is set, since it runs only on a tap or the back key, after the
    // cover is up.
    const close = (answer: number) => {
      remove()
      answered(answer)
    }
    const buttons = h(
      'div',
      { className: 'phone-buttons' },
      ...labels.map((label, index) => button(label, () => close(index + 1))),
    )
    const box = h('div', { className, role: 'alertdialog' }, ...content, buttons)
    const remove = cover(h('div', { className: 'phone-shade' }, box), () => close(0))
  })
}

const words = (title: string | undefined, message: string) => [
  ...(title ? [h('strong', {}, title)] : []),
  h('p', {}, message),
]

export const alert: NativeBridge['alert'] = async ({ title, message }) =>
  void (await ask('phone-dialog', words(title, message), ['确定']))

export const confirm: NativeBridge['confirm'] = ({ title, message, buttons }) =>
  ask('phone-dialog', words(title, message), buttons)

/**
 * The cancel button stands last: with three buttons it answers 4. The back key gives 0, which
 * becomes 3 + 1 = 4, so both ways out look the same to the caller.
 */
export const actionSheet: NativeBridge['actionSheet'] = async ({ title, cancel, buttons }) =>
  (await ask('phone-sheet', [h('p', {}, title)], [...buttons, cancel])) || buttons.length + 1

const names: Record<Permission, string> = {
  camera: '相机',
  photos: '相册',
  'photos-w': '相册',
  'image-r': '相册',
  storage: '存储空间',
  'storage-r': '存储空间',
  'storage-w': '存储空间',
  location: '位置',
  microphone: '麦克风',
  phone: '电话',
}

/**
 * Undecided and refused both come out as not granted.
 */
export const checkPermissions: NativeBridge['checkPermissions'] = (wanted) =>
  wanted.map((name) => ({ name, granted: !!device.permissions[name] }))

/** Asks once; the answer holds until the permissions are reset. */
export const requestPermissions: NativeBridge['requestPermissions'] = async (wanted) => {
  // Only undecided names are asked about; a stored refusal is false, not undefined, and stays as
  // it is.
  const open = wanted.filter((name) => device.permissions[name] === undefined)
  if (open.length) {
    // Several permissions share a word, so photos and image-r together are named once, as 相册.
    const things = [...new Set(open.map((name) => names[name]))].join('、')
    // Only the second button grants. The back key answers 0 and is stored as a refusal too.
    const granted =
      (await ask('phone-dialog', words(`“${APP_NAME}”想访问您的${things}`, '您可以随时在系统设置中更改'), [
        '不允许',
        '允许',
      ])) === 2
    decidePermissions(open, granted)
  }
  return checkPermissions(wanted)
}

/**
 * Builds a new record from the old one, so decisions on names outside the list are kept.
 */
export const decidePermissions = (which: Permission[], granted: boolean) =>
  change({ permissions: { ...device.permissions, ...Object.fromEntries(which.map((name) => [name, granted])) } })
export const allPermissions = Object.keys(names) as Permission[]
