import { toast } from '@/core/feedback'
import { phone, type MiniProgram } from './NativeBridge'

/** Opens a program in WeChat. False: it has failed to open, which the user has been told. */
export async function launchMiniProgram(program: MiniProgram): Promise<boolean> {
  const weChat = phone()?.require('wxPlus')
  try {
    if (await weChat?.isInstalled()) await weChat!.launchMiniProgram(program)
    // Whoever goes to install it comes back to what waits for them.
    else toast('当前设备未安装微信客户端')
    return true
  } catch (problem) {
    console.warn(problem)
    toast('微信小程序未能打开，请重试')
    return false
  }
}
