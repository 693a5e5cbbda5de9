import { toast } from '@/core/feedback'
import { settings } from '@/core/settings'
import { phone } from '@/shell/NativeBridge'
import { launchMiniProgram } from '@/shell/weChat'

/** Opens the brand's own program in WeChat, which only the app can do. */
export function openMiniProgram(path = '') {
  if (!phone()) return toast('只能在APP中使用该功能')
  void launchMiniProgram({ username: settings.VUE_APP_USERNAME, path, type: 'release' })
}
