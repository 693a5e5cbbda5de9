/*
 * Maps the paths of the cart's views to lazy imports and registers them through `containerOf`.
 */
import { containerOf } from '@/shell/containers'

export const cartList = containerOf({
  './CartList': () => import('./CartList.vue'),
  './OrderActivityList': () => import('./OrderActivityList.vue'),
  './SelectActivityExchange': () => import('./SelectActivityExchange.vue'),
})
