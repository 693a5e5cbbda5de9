import { registerScreens } from '@/shell/registry'
import { catalogue } from './catalogue'
import { checkout } from './checkout'
import { home } from './home'
import { login } from './login'
import { mine } from './mine'
import { orders } from './orders'
import { payment } from './payment'
import { promotions } from './promotions'
import { rewards } from './rewards'
import { services } from './services'
import { store } from './store'

/** Every screen by its name, a family a table. */
export const registerGlobalComponents = () =>
  [login, home, catalogue, checkout, payment, orders, store, promotions, rewards, mine, services].forEach(
    registerScreens,
  )
