import { appHooks } from './appHooks'
import { closeToast, showToast } from 'vant'
import 'vant/es/toast/style'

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
  /** For a cancelling button that does something of its own. Who only closes the question doesn't mean it. */
  onCancel?(): void
  /** No way back closes it, and it outlives the page on which it appeared. */
  mustAnswer?: boolean
  /** The page that asks: see `useScreen`. By default the one on top. */
  page?: object
}

/** Whether the user has closed it. One whose page has gone is closed by nobody. */
export const alert = (options: DialogOptions): Promise<boolean> => appHooks.ask(options, true)

/** Whether the user has agreed. One that is left, closed in passing or gone with its page counts as declined. */
export const confirm = (options: DialogOptions): Promise<boolean> => appHooks.ask(options, false)
