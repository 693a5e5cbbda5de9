import type { ScreenTable } from '@/shell/registry'
import { notOpen } from '../notOpen'

export const home = {
  Home: () => import('./Home/Home.vue'),
  AdvertisingPage: () => import('./AdvertisingPage/AdvertisingPage.vue'),
  ActivetityInfo: notOpen,
  HotZone: notOpen,
} satisfies ScreenTable
