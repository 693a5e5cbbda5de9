/*
 * Starts the application in two stages: calls that prepare shared modules and register hooks, then
 * the Vue app itself. The app gets its store, its globals and the kit before it is mounted,
 * because components may need them from their first render.
 */
import { provideHooks } from '@/core/appHooks'
import { getLoginPageName } from '@/core/brand'
import { exposeEnums } from '@/core/enums'
import { pinia } from '@/core/store'
import { followViewport } from '@/core/viewport'
import { installKit } from '@/kit'
import '@/kit/styles/tokens.css'
import '@/kit/styles/base.css'
import '@/kit/styles/theme.css'
import { initGoodsListIntercept } from '@/remotes/activityUtils'
import { provideOwnContainers } from '@/remotes/containers'
import { registerGlobalComponents } from '@/screens/registry'
import { phone } from '@/shell/NativeBridge'
import { _go } from '@/shell/navigation'
import { initQuestions } from '@/shell/questions'
import { $APP } from '@/shell/stack/pageStack'
import { createApp } from 'vue'
import App from './App.vue'
import { configRemoteProcessEnv, installGlobals } from './globals'
import { exposeShell } from './exposeShell'

followViewport()
exposeEnums()
configRemoteProcessEnv()
registerGlobalComponents()
provideHooks({
  preferences: phone,
  // Passed as a function, so nothing navigates until the hook is called; `void` drops the result
  // of `_go`, so a caller can't wait for it.
  openLogin: () => void _go('Login', undefined, 'fade', true, true, () => $APP.keepOnly(getLoginPageName())),
})
initQuestions()
initGoodsListIntercept()
provideOwnContainers()

const app = createApp(App).use(pinia)
installGlobals(app)
installKit(app)
app.mount('#app')
if (__STANDIN__) exposeShell()
