import { settings } from '@/core/settings'
import { addJs } from './page'

export interface Player {
  dispose(): void
  play(): void
  pause(): void
  replay(): void
}
declare global {
  interface Window {
    Aliplayer?: new (options: Record<string, unknown>, ready?: (player: Player) => void) => Player
  }
}

/** Once for all who need it; after a failure whoever needs it next tries again. */
function whenNeeded(load: () => Promise<void>) {
  let loading: Promise<void> | undefined
  return () =>
    (loading ??= load().catch((problem) => {
      loading = undefined
      throw problem
    }))
}

/** The video vendor's player: `window.Aliplayer`. */
export const loadPlayer = whenNeeded(async () => {
  const folder = `${settings.VUE_APP_PLAYER_URL}/2.8.2`
  document.head.append(
    Object.assign(document.createElement('link'), { rel: 'stylesheet', href: `${folder}/player.css` }),
  )
  await addJs(`${folder}/player.js`)
})

/** The web map service: `window.BMap`. */
export const loadMap = whenNeeded(() =>
  addJs(`${settings.VUE_APP_MAP_URL}?v=3.0&ak=${encodeURIComponent(settings.VUE_APP_MAP_KEY)}`),
)
