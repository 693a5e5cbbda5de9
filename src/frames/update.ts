/*
 * Runs the update dialog: it fills in the texts for one of three modes, then swaps the choices for
 * a progress line and starts the installer. The installer reports back through `show`.
 */
import { askPermissions } from '@/shell/page'
import { onReady, part } from './frame'
import { makeInstaller } from './install'

/**
 * Each mode has its title first, then the label shown before anything has started.
 */
const modes = {
  notice: ['温馨提示', '立即更新'],
  reinstall: ['发现新版本', '下载新版本'],
  patch: ['发现新内容', '立即更新'],
}

function show(percent: number, label: string) {
  // The bar rounds while the installer's label truncates: 41.7 gives a scale of 0.42 beside "41%".
  part('bar').style.transform = `scaleX(${Math.round(percent) / 100})`
  part('label').textContent = label
}

onReady((phone) => {
  const { descn, url, isNeedReInstall, isCheck } = phone.pageParam as {
    descn?: string
    url?: string
    isNeedReInstall?: boolean
    isCheck?: boolean
  }
  // `isCheck` goes before `isNeedReInstall` when both are set.
  const [title, label] = modes[isCheck ? 'notice' : isNeedReInstall ? 'reinstall' : 'patch']
  part('title').textContent = title
  part('description').textContent = descn || '已知Bug修复'
  part('notice').hidden = !isCheck
  part('news').hidden = !!isCheck
  show(0, label)
  part('dialog').hidden = false

  const install = makeInstaller(phone, { url: url ?? '', isNeedReInstall: !!isNeedReInstall }, show)
  const begin = async () => {
    if (phone.systemType === 'ios' || (await askPermissions('storage', () => {}))) await install()
  }
  part('later').onclick = () => {
    phone.sendAppEvent('closeValue')
    phone.closeFrame('up')
  }
  part('now').onclick = () => {
    part('choices').hidden = true
    part('progress').hidden = false
    void begin()
  }
  // The progress line doubles as the retry button; taps while an installation runs are ignored by
  // the installer.
  part('progress').onclick = begin
})
