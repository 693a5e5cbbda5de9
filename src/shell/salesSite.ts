import { getBrandPlatform } from '@/core/brand'
import { encodePart } from '@/core/request/query'
import { $auth } from '@/core/session'
import { settings } from '@/core/settings'
import { openFirstScreen, openLoginPage } from './firstScreen'
import { openForeignFrame } from './foreignFrame'
import { phone } from './NativeBridge'
import { openOutside } from './outside'
import { $APP } from './stack/pageStack'

/** The site on which salesmen order for their customers. While it is open, a restart leads back into it. */
export async function openCustomerOrder(params: Record<string, unknown>) {
  const { name, id } = getBrandPlatform()
  const all: Record<string, unknown> = { ...params, appName: name, appId: id }
  $auth.setCustomerOrderInfo(all)
  const query = Object.entries(all).map(
    ([key, value]) => `${key}=${encodePart(typeof value === 'object' ? JSON.stringify(value) : value)}`,
  )
  const site = settings.VUE_APP_SALES_ORDER_H5
  await openOutside(phone() ? site : `${site}?${query.join('&')}`, async (url, bridge) => {
    await bridge.clearCache()
    openForeignFrame(
      bridge,
      {
        name: 'customerOrder',
        url,
        pageParam: all,
        reload: true,
        background: '#FFFFFF',
        editable: true,
        keyboardMode: 'pan',
        progress: '加载中',
        scrollToTop: true,
      },
      leaveCustomerOrder,
    )
  })
}

/** Behind the site there is always a screen: the one it was opened from, else `Home` or the login page. */
export function leaveCustomerOrder() {
  $auth.removeCustomerOrderInfo()
  phone()?.closeFrame('customerOrder')
  page.isOpenFrame = false
  $APP.regCloseEvent()
  if (Number($auth.getCustomerLoginType()) === 3) openLoginPage()
  else if (!$APP.history.length) openFirstScreen()
}
