import { exposeEnums } from '@/core/enums'
import { codepower } from '@/core/permissions'
import { pinia } from '@/core/store'
import { provideUpperFloors } from '@/core/upper'
import { followViewport } from '@/core/viewport'
import '@/kit/styles/tokens.css'
import '@/kit/styles/base.css'
import '@/kit/styles/theme.css'
import { registerGlobalComponents } from '@/screens/registry'
import { phone } from '@/shell/NativeBridge'
import { _go } from '@/shell/navigation'
import { $APP } from '@/shell/stack/pageStack'
import { createApp } from 'vue'
import App from './App.vue'

followViewport()
exposeEnums()
registerGlobalComponents()
provideUpperFloors({
  preferences: phone,
  openLogin() {
    _go('Login', undefined, undefined, true)
    $APP.removePageOtherPage()
  },
})

createApp(App).use(pinia).directive('codepower', codepower).mount('#app')
