/*
 * Makes an `install` function that takes one of three ways: a patch, a package downloaded on
 * Android, or the address handed straight to the phone elsewhere. The ways share `busy`, which is
 * set at the start and cleared by `rest`. A tap during the work is therefore ignored, and a tap
 * after a failure starts afresh.
 */
import type { NativeBridge } from '@/shell/NativeBridge'

const TRIES = 5
const PAUSE = 1000
const FAILED = '更新失败，点击重试'

export interface Installation {
  url: string
  isNeedReInstall: boolean
}

/** One installation at a time: a new package of the app, or a patch of its web part. */
export function makeInstaller(
  phone: NativeBridge,
  { url, isNeedReInstall }: Installation,
  show: (percent: number, label: string) => void,
) {
  let busy = false

  // Shows the last state of a try and lets the next one begin; a failure shown with plain `show`
  // would block every retry.
  function rest(percent: number, label: string) {
    show(percent, label)
    busy = false
  }

  function download() {
    phone.download(
      { url, savePath: 'fs://download/newInstall.apk', cache: false, resume: false },
      ({ state, percent, savePath }) => {
        if (state === 0) return show(percent, `下载 ${Math.trunc(percent)}%`)
        if (state === 2) return rest(0, '下载失败，点击重试')
        rest(0, '开始安装')
        phone.installApp(savePath)
      },
    )
  }

  // A rejected call or an absent service counts as no answer. `tries` falls from 5 to 1 with a
  // second's pause between, and the last result is returned as it is, perhaps undefined.
  async function findPatch(tries = TRIES) {
    const service = phone.require('mam')
    const answer = await service?.checkSmartUpdate().catch(() => undefined)
    if (answer || tries === 1) return answer
    await new Promise((later) => setTimeout(later, PAUSE))
    return findPatch(tries - 1)
  }

  async function patch() {
    const waiting = await findPatch()
    if (!waiting) return rest(100, FAILED)
    // Somebody else was faster: nothing is left to do.
    if (!waiting.packages?.length) return phone.closeFrame('up')
    phone.require('mam')?.startSmartUpdate(({ state, progress = 0 }) => {
      if (state === 0) show(100, '准备更新')
      if (state === 1) show(progress, `下载 ${Math.trunc(progress)}%`)
      if (state === 2) show(100, '正在解压')
      if (state === 4) rest(100, FAILED)
      // Only state 3 goes on to the restart; `busy` stays set, so no tap can start another patch
      // behind the alert.
      if (state !== 3) return
      show(100, '更新完成')
      void phone.alert({ title: '温馨提示', message: '系统更新已完成，APP将重新打开' }).then(() => phone.restartApp())
    })
  }

  return async function install() {
    if (busy) return
    busy = true
    show(0, '准备更新')
    if (!isNeedReInstall) return patch()
    if (phone.systemType === 'android') return download()
    rest(0, '立即更新')
    phone.installApp(url)
  }
}
