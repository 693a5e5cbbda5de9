import { $auth } from '@/core/session'
import { handleClipboard } from './clipboard'
import { _go } from './navigation'

export const isTourist = () => Number($auth.getIstouristmode()) === 1

export const openLoginPage = () => _go('Login', {}, 'fade', true, true)

/** With a token but no store the sign-in wasn't finished, except for tourists, who need no store. */
const hasEntered = () => !!$auth.getToken() && (!!$auth.getCustomerId() || isTourist())

export function openFirstScreen() {
  if (!hasEntered()) return openLoginPage()
  _go('Home', {}, 'fade', true, false, () => void handleClipboard())
}
