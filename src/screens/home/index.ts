import type { ScreenTable } from '@/shell/registry'
import { notOpen } from '../notOpen'
import { askEarly } from './firstContent'

export const home = {
  Home: () => {
    const screen = import('./Home/Home.vue')
    askEarly()
    return screen
  },
  AdvertisingPage: () => import('./AdvertisingPage/AdvertisingPage.vue'),
  ActivetityInfo: notOpen,
  HotZone: notOpen,
} satisfies ScreenTable
