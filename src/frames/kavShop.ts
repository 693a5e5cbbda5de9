/*
 * Opens the shop in a frame below a bar of 50 px and sees to its closing. The close button and the
 * back key ask first, while the event `shopClose` closes at once.
 */
import { onReady, part } from './frame'

onReady((phone) => {
  const { name, params } = phone.pageParam as { name: string; params: { url: string } & Record<string, unknown> }
  // Both the frame's top and what its height loses: with a safe top of 44 and a window of 844, it
  // starts at 94 and is 750 high.
  const y = phone.safeArea.top + 50
  phone.openFrame({
    name: 'kavShop',
    url: `${params.url}?name=${encodeURIComponent(name)}`,
    pageParam: params,
    rect: { x: 0, y, w: phone.winWidth, h: phone.winHeight - y },
    background: '#F7F8FA',
    bounce: false,
    zoom: false,
    editable: false,
    swipeBack: false,
  })

  const close = () => {
    phone.closeFrame('kavShop')
    phone.sendAppEvent('closeMiniNewShop', { name })
  }
  const ask = async () => {
    if ((await phone.confirm({ title: '提示', message: '该操作将关闭Kavemi商城!', buttons: ['确定', '取消'] })) === 1)
      close()
  }
  part('close').onclick = ask
  phone.onEngineEvent('keyback', ask)
  phone.listenAppEvent('shopClose', close)
})
