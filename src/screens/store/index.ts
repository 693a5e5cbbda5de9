/*
 * Maps screen names to loaders: a dynamic import, which fetches the screen's code when it is
 * called, or the shared notOpen. The satisfies clause checks the table against ScreenTable and
 * still keeps the exact names in its type.
 */
import type { ScreenTable } from '@/shell/registry'
import { notOpen } from '../notOpen'

export const store = {
  Platform: () => import('./Platform/Platform.vue'),
  StoreList: () => import('./StoreList/StoreList.vue'),
  FillAddress: () => import('./FillAddress/FillAddress.vue'),
  StoreAudit: () => import('./StoreAudit/StoreAudit.vue'),
  SubmitShopInfo: () => import('./SubmitShopInfo/SubmitShopInfo.vue'),
  NotAuthor: () => import('./NotAuthor/NotAuthor.vue'),
  FirstOrderVerify: notOpen,
  MyQualifications: notOpen,
  Qualifications: notOpen,
  DetailsPage: notOpen,
  FilingApplication: notOpen,
  ApplyBuyGoodsList: notOpen,
  ApplyBuySuccess: notOpen,
  EditAddress: notOpen,
  MapEcho: notOpen,
  ChainStore: notOpen,
  ChooseHeadStore: notOpen,
  ChildAccount: notOpen,
  AddChildAccount: notOpen,
} satisfies ScreenTable
