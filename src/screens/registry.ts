import { registerScreens } from '@/shell/registry'
import { home } from './home'
import { login } from './login'
import { mine } from './mine'
import { store } from './store'

/** Every screen by its name, a family a table. */
export const registerGlobalComponents = () => [login, home, store, mine].forEach(registerScreens)
