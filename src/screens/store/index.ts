export const store = {
  Platform: () => import('./Platform/Platform.vue'),
  StoreList: () => import('./StoreList/StoreList.vue'),
  FillAddress: () => import('./FillAddress/FillAddress.vue'),
  StoreAudit: () => import('./StoreAudit/StoreAudit.vue'),
  SubmitShopInfo: () => import('./SubmitShopInfo/SubmitShopInfo.vue'),
  NotAuthor: () => import('./NotAuthor/NotAuthor.vue'),
}
