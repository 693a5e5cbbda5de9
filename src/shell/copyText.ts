import { toast } from '@/core/feedback'
import { phone } from './NativeBridge'

/** Puts a text into the clipboard, and says whether that has worked. */
export async function copyText(text: string) {
  const clipboard = phone()?.require('clipBoard')
  try {
    await (clipboard ? clipboard.set(text) : navigator.clipboard.writeText(text))
    toast('复制成功！', { position: 'middle' })
  } catch {
    toast('复制失败！', { position: 'middle' })
  }
}
