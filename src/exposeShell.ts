import { $bus } from '@/core/bus'
import { registerScreens } from '@/shell/registry'
import { _back, _go, _goHome } from '@/shell/navigation'
import { useScreen } from '@/shell/screen'
import { $APP } from '@/shell/stack/pageStack'

interface Shell {
  _go: typeof _go
  _goHome: typeof _goHome
  _back: typeof _back
  registerScreens: typeof registerScreens
  $bus: typeof $bus
  useScreen: typeof useScreen
  $APP: { topName(): string | undefined; readonly history: { href: string }[]; removePage(name: string): void }
}

declare global {
  interface Window {
    shell: Shell
  }
}

/** The page stack for the browser's console and for tests: `shell._go('Msg')`. Never part of a release. */
export const exposeShell = () => {
  window.shell = { _go, _goHome, _back, registerScreens, useScreen, $APP, $bus }
}
