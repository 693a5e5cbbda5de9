/*
 * Names the checkout screens and says how each is loaded: a component is imported only when its
 * function is called.
 */
import type { ScreenTable } from '@/shell/registry'

/**
 * Other code finds a screen by its key, as the tabs of `Home` do with `MyCart`, so a key can't be
 * renamed alone. `satisfies` checks the table against `ScreenTable` and still keeps the exact keys
 * in its type.
 */
export const checkout = {
  MyCart: () => import('./MyCart/MyCart.vue'),
  Cart: () => import('./Cart/Cart.vue'),
  NewConfirmOrder: () => import('./NewConfirmOrder/NewConfirmOrder.vue'),
  SignInCom: () => import('./NewConfirmOrder/SignInCom.vue'),
  RegularTask: () => import('./NewConfirmOrder/RegularTask.vue'),
  OrderActivityList: () => import('@/remotes/cartList/OrderActivityList.vue'),
  SelectExchangeDialog: () => import('@/remotes/cartList/exchange/SelectExchangeDialog.vue'),
  ExchangeCell: () => import('@/remotes/cartList/exchange/ExchangeCell.vue'),
  ExchangeProductItem: () => import('@/remotes/cartList/exchange/ExchangeProductItem.vue'),
  ActivityProductItem: () => import('@/remotes/cartList/exchange/ActivityProductItem.vue'),
  ProductStepper: () => import('@/remotes/goodsItem/ProductStepper/ProductStepper.vue'),
  ProductAddCartPopup: () => import('@/remotes/goodsItem/ProductAddCartPopup/ProductAddCartPopup.vue'),
  LimitDialog: () => import('@/remotes/goodsItem/dialogs/LimitDialog.vue'),
  ChangeActivityDialog: () => import('@/remotes/goodsItem/dialogs/ChangeActivityDialog.vue'),
} satisfies ScreenTable
