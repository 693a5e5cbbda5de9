import { $isDorv, $isMuv, $isPyx, $isRhq, $isTzu } from '@/core/brand'
import { $lang } from '@/core/lang'
import { $hasCodePower, codepower } from '@/core/permissions'
import { $qiv } from '@/core/qiv'
import { $auth } from '@/core/session'
import { settings } from '@/core/settings'
import { $store } from '@/core/store'
import { autoFixed, autoSize } from '@/kit/directives'
import { _call } from '@/shell/device'
import { _back, _getSafeBottom, _getSafeHeight, _getSafeTop, _go, _goHome } from '@/shell/navigation'
import type { App } from 'vue'

/**
 * What every template may use without an import. Scripts import the same from its module, and so does
 * a template with the text and money functions, which the first screen can do without.
 */
const members = {
  _go,
  _goHome,
  _back,
  _call,
  _getSafeTop,
  _getSafeBottom,
  _getSafeHeight,
  $auth,
  $qiv,
  $store,
  $lang,
  $hasCodePower,
  $isMuv,
  $isDorv,
  $isTzu,
  $isPyx,
  $isRhq,
}
const directives = { codepower, autoFixed, autoSize }

type Members = typeof members
declare module 'vue' {
  interface ComponentCustomProperties extends Members {}
  interface GlobalDirectives {
    vCodepower: typeof codepower
    vAutoFixed: typeof autoFixed
    vAutoSize: typeof autoSize
  }
}

export function installGlobals(app: App) {
  Object.assign(app.config.globalProperties, members)
  for (const [name, directive] of Object.entries(directives)) app.directive(name, directive)
}

/** The build's settings for the remote containers, which can't change them. */
export function configRemoteProcessEnv() {
  Object.defineProperty(window, 'processtmp', {
    value: Object.freeze({ env: { ...settings }, buildmode: settings.buildmode }),
  })
}
