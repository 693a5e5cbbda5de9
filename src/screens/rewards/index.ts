/*
 * Gives the screen names of the rewards family the shared `notOpen` entry, so they are registered
 * although none imports a component here.
 */
import type { ScreenTable } from '@/shell/registry'
import { notOpen } from '../notOpen'

export const rewards = {
  SinginList: notOpen,
  SignDetailPage: notOpen,
  TaskDetails: notOpen,
  CollectionRecord: notOpen,
  RegularTasks: notOpen,
  RewardGoldList: notOpen,
  RewardGoldGoodList: notOpen,
  RewardGoldGoodDetail: notOpen,
  RewardGoldSearch: notOpen,
  ExchangeList: notOpen,
  ExchangeDetail: notOpen,
  ExchangeLogistics: notOpen,
} satisfies ScreenTable
