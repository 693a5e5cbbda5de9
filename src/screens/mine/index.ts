/*
 * Gives each screen name a loader: two import their own page on demand, the rest share `notOpen`.
 */
import type { ScreenTable } from '@/shell/registry'
import { notOpen } from '../notOpen'

export const mine = {
  Msg: () => import('./Msg/Msg.vue'),
  MsgInfo: () => import('./MsgInfo/MsgInfo.vue'),
  MyAddressInfo: notOpen,
  Feedback: notOpen,
  FeedbackHistory: notOpen,
  MyPrize: notOpen,
  OnlineService: notOpen,
  AddWecom: notOpen,
} satisfies ScreenTable
