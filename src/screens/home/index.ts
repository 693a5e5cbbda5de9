/*
 * Maps the names of the home screens to functions that load their code on demand.
 */
import type { ScreenTable } from '@/shell/registry'
import { askEarly } from './firstContent'

export const home = {
  Home: () => {
    // Begun before the early questions and awaited by neither, so both load side by side.
    const screen = import('./Home/Home.vue')
    askEarly()
    return screen
  },
  AdvertisingPage: () => import('./AdvertisingPage/AdvertisingPage.vue'),
  ActivetityInfo: () => import('./ActivetityInfo/ActivetityInfo.vue'),
  HotZone: () => import('./HotZone/HotZone.vue'),
} satisfies ScreenTable
