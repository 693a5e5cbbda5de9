/*
 * Shows a document in the native reader below a bar of 50 px, and saves it on request. The button
 * and the back key share one way of closing.
 */
import { askPermissions } from '@/shell/page'
import { onReady, part } from './frame'

onReady((phone) => {
  const { pdf, download } = phone.pageParam as { pdf: string; download?: boolean }
  const reader = phone.require('pdfReader')
  const y = phone.safeArea.top + 50
  phone.setStatusBar('light')
  reader?.open({ url: pdf, rect: { x: 0, y, w: phone.winWidth, h: phone.winHeight - y }, fixedOn: 'pdf' })

  // The order matters: the frame slides out first, then the app's page is told to show again, and
  // the reader and this frame close last, since the script runs in that frame.
  const close = async () => {
    await phone.moveFrame('pdf', { y: phone.winHeight }, 200)
    phone.runInFrame('app', 'page.reshow')
    reader?.close()
    phone.closeFrame('pdf')
  }
  const save = async () => {
    if (!(await askPermissions('storage', () => {}))) return
    phone.download(
      { url: pdf, savePath: 'fs://download/发票.pdf', cache: true, resume: true },
      ({ state, savePath }) => {
        if (state === 1) phone.toast(`下载成功，存储路径：${savePath}`)
        if (state === 2) phone.toast('下载失败')
      },
    )
  }
  part('close').onclick = close
  part('download').onclick = save
  part('download').hidden = !download
  // The screen below must not take the key that is meant for the document.
  phone.onEngineEvent('keyback', close)
})
