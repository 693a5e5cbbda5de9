import { getLoginPageName } from '@/core/brand'
import { exposeEnums } from '@/core/enums'
import { pinia } from '@/core/store'
import { provideUpperFloors } from '@/core/upper'
import { followViewport } from '@/core/viewport'
import { installKit } from '@/kit'
import '@/kit/styles/tokens.css'
import '@/kit/styles/base.css'
import '@/kit/styles/theme.css'
import { activity, initGoodsListIntercept } from '@/remotes/activityUtils'
import { provideOwnContainers } from '@/remotes/containers'
import { registerGlobalComponents } from '@/screens/registry'
import { provideFloors } from '@/shell/floors'
import { phone } from '@/shell/NativeBridge'
import { _go } from '@/shell/navigation'
import { $APP } from '@/shell/stack/pageStack'
import { createApp } from 'vue'
import App from './App.vue'
import { configRemoteProcessEnv, installGlobals } from './globals'
import { openDoor } from './openDoor'

followViewport()
exposeEnums()
configRemoteProcessEnv()
registerGlobalComponents()
provideUpperFloors({
  preferences: phone,
  openLogin: () => _go('Login', undefined, 'fade', true, true, () => $APP.keepOnly(getLoginPageName())),
})
initGoodsListIntercept()
provideOwnContainers()
provideFloors({
  checkAndUpdateActivity: activity.checkAndUpdateActivity,
  storeEntered: activity.resetActivityInfo,
})

const app = createApp(App).use(pinia)
installGlobals(app)
installKit(app)
app.mount('#app')
if (__STANDIN__) openDoor()
