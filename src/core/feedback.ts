import { closeToast, showConfirmDialog, showDialog, showToast } from 'vant'
import { h } from 'vue'
import 'vant/es/toast/style'
import 'vant/es/dialog/style'

export interface ToastOptions {
  position?: 'top' | 'middle' | 'bottom'
  duration?: number
  /** Something goes on, and nothing can be tapped meanwhile. */
  busy?: boolean
}

/** A line of text that goes by itself. Text only: what servers send is never markup. */
export function toast(
  text: string | undefined,
  { position = 'bottom', duration = 2000, busy = false }: ToastOptions = {},
) {
  if (text)
    showToast({
      message: text,
      position,
      duration,
      wordBreak: 'break-word',
      type: busy ? 'loading' : 'text',
      forbidClick: busy,
    })
}
export const clearToast = () => closeToast()

export interface DialogOptions {
  title?: string
  message: string
  /** In red, under the message. */
  warning?: string
  confirmText?: string
  /** Empty: there is only the other button. */
  cancelText?: string
  align?: 'left' | 'center'
  closeOnClickOverlay?: boolean
}

const withWarning = (message: string, warning: string) => () =>
  h('div', [message, h('div', { style: { color: 'var(--bad)' } }, warning)])

/**
 * There is one dialog for all questions: closed beside its buttons, or pushed out by the next, it counts as declined.
 */
let decline = () => {}

function ask(
  { title = '提示', message, warning, confirmText, cancelText, align = 'center', closeOnClickOverlay }: DialogOptions,
  show: typeof showDialog,
): Promise<boolean> {
  decline()
  return new Promise((resolve) => {
    decline = () => resolve(false)
    const options = {
      title,
      message: warning ? withWarning(message, warning) : message,
      closeOnClickOverlay,
      messageAlign: align,
      confirmButtonText: confirmText,
      cancelButtonText: cancelText,
      onClosed: decline,
      ...(cancelText === '' && { showCancelButton: false }),
    }
    show(options).then(() => resolve(true), decline)
  })
}

/** Resolves once the user has closed it. */
export const alert = async (options: DialogOptions) => void (await ask(options, showDialog))

/** Whether the user has agreed. */
export const confirm = (options: DialogOptions): Promise<boolean> => ask(options, showConfirmDialog)
