/*
 * Builds the panel of keys and switches and adds it to the document. Its controls take their first
 * values from device and pass changes on to phone, keeping nothing themselves. Changing the system
 * or the safe area reloads the page, and the panel is then built anew from the stored values.
 */
import { device } from './device'
import { button, h } from './dom'
import type { StandInPhone } from './index'

/** Keys and switches beside the phone; on a small screen only when the address asks for them (`?panel`). */
export function addPanel(phone: StandInPhone) {
  const clipboard = h('textarea', {
    value: device.clipboard,
    rows: 3,
    placeholder: '剪贴板文字',
    ariaLabel: '剪贴板',
    // Fires when the field loses focus after an edit, not at each keystroke.
    onchange: () => phone.setClipboard(clipboard.value),
  })
  const toggle = (label: string, checked: boolean, act: (on: boolean) => void) => {
    const box = h('input', { type: 'checkbox', checked, onchange: () => act(box.checked) })
    return h('label', {}, box, label)
  }
  const system = h(
    'select',
    { ariaLabel: '系统', onchange: () => phone.setSystem(system.value as 'android' | 'ios') },
    h('option', { value: 'android' }, 'Android'),
    h('option', { value: 'ios' }, 'iOS'),
  )
  // Set only now, because a select can take a value only once it has the matching option.
  system.value = device.system

  const panel = h(
    'details',
    { className: 'phone-panel', open: matchMedia('(min-width: 920px)').matches },
    h('summary', {}, '手机'),
    h(
      'div',
      {},
      button('返回键', phone.back),
      button('切到后台', phone.background),
      button('回到前台', phone.foreground),
      button('重启', phone.restart),
      clipboard,
      toggle('安全区', device.safeArea, phone.setSafeArea),
      toggle('装有微信', device.wechat, phone.setWechatInstalled),
      system,
      button('重置权限', phone.resetPermissions),
      button('隐私弹窗', phone.askForConsent),
      button('推送更新', () => phone.offerPatch('优化下单体验\n修复已知问题')),
    ),
  )
  // Only the presence of the name counts, so `?panel` needs no value.
  panel.classList.toggle('always', new URLSearchParams(location.search).has('panel'))
  // Placed beside the body, so a page that replaces the body's content leaves the panel alone.
  document.documentElement.append(panel)
}
