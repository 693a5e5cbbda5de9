import { toast } from '@/core/feedback'
import { settings } from '@/core/settings'
import { phone } from '@/shell/NativeBridge'

/** Opens the brand's own program in WeChat, which only the app can do. */
export function openMiniProgram(path = '') {
  const bridge = phone()
  if (!bridge) return toast('只能在APP中使用该功能')
  void bridge
    .require('wxPlus')
    ?.launchMiniProgram({ username: settings.VUE_APP_USERNAME, path, type: 'release' })
    .catch(console.warn)
}
