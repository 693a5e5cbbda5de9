import { registerScreens } from '@/shell/registry'
import { catalogue } from './catalogue'
import { checkout } from './checkout'
import { home } from './home'
import { login } from './login'
import { mine } from './mine'
import { notOpen } from './notOpen'
import { store } from './store'

/** Every screen by its name, a family a table; a later table's names go over an earlier one's. */
export const registerGlobalComponents = () => [notOpen, login, home, catalogue, checkout, store, mine].forEach(registerScreens)
