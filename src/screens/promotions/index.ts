/*
 * Maps the promotion family's names to what opens them, for the registry to take in with the other
 * families' tables. Five entries import their component on demand, so its code is fetched only
 * when the entry is used; the others share `notOpen`.
 */
import type { ScreenTable } from '@/shell/registry'
import { notOpen } from '../notOpen'

export const promotions = {
  VoucherCenter: notOpen,
  MyCoupon: notOpen,
  CouponMall: notOpen,
  CouponDetails: notOpen,
  CouponMallConfirmOrder: notOpen,
  CouponMallPaySuccess: notOpen,
  LiveRoomVoucher: notOpen,
  CollectiveSale: notOpen,
  SecKillActivity: notOpen,
  PromotionCollection: notOpen,
  PromotionProductList: notOpen,
  DrugOfThreeTags: () => import('./DrugOfThreeTags/DrugOfThreeTags.vue'),
  UnpurchasedActivityZone: notOpen,
  ArrivingSoonList: notOpen,
  PackagePurchaseList: notOpen,
  PackageDetail: notOpen,
  MyGroupRecord: notOpen,
  ControlList: notOpen,
  AddControlList: notOpen,
  TeamDiscount: () => import('./TeamDiscount/TeamDiscount.vue'),
  // Pop-ups have entries of their own, just like full screens.
  TeamDiscountRulePop: () => import('./TeamDiscount/TeamDiscountRulePop.vue'),
  TeamDiscountSellList: () => import('./TeamDiscountSellList/TeamDiscountSellList.vue'),
  SellListPop: () => import('./TeamDiscountSellList/SellListPop.vue'),
} satisfies ScreenTable
