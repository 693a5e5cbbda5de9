import { showConfirmDialog, showDialog, showToast } from 'vant'
import 'vant/es/toast/style'
import 'vant/es/dialog/style'

export interface ToastOptions { position?: 'top' | 'middle' | 'bottom'; duration?: number }

/** A line of text that goes by itself. Text only: what servers send is never markup. */
export function toast(text: string | undefined, { position = 'bottom', duration = 2000 }: ToastOptions = {}) {
  if (text) showToast({ message: text, position, duration, wordBreak: 'break-word' })
}

export interface DialogOptions { title?: string; message: string; confirmText?: string; cancelText?: string; align?: 'left' | 'center'; closeOnClickOverlay?: boolean }

const kitOptions = ({ title = '提示', message, confirmText, cancelText, align = 'center', closeOnClickOverlay }: DialogOptions) => ({
  title, message, closeOnClickOverlay, messageAlign: align, confirmButtonText: confirmText, cancelButtonText: cancelText,
})

/** Resolves once the user has closed it. */
export const alert = async (options: DialogOptions) => void (await showDialog(kitOptions(options)).catch(() => {}))

/** Whether the user has agreed. */
export const confirm = (options: DialogOptions): Promise<boolean> => showConfirmDialog(kitOptions(options)).then(() => true, () => false)
