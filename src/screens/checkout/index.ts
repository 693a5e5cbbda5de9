export const checkout = {
  MyCart: () => import('./MyCart/MyCart.vue'),
  Cart: () => import('./Cart/Cart.vue'),
  NewConfirmOrder: () => import('./NewConfirmOrder/NewConfirmOrder.vue'),
  OrderActivityList: () => import('@/remotes/cartList/OrderActivityList.vue'),
  SelectExchangeDialog: () => import('@/remotes/cartList/exchange/SelectExchangeDialog.vue'),
  ExchangeCell: () => import('@/remotes/cartList/exchange/ExchangeCell.vue'),
  ExchangeProductItem: () => import('@/remotes/cartList/exchange/ExchangeProductItem.vue'),
  ActivityProductItem: () => import('@/remotes/cartList/exchange/ActivityProductItem.vue'),
}
