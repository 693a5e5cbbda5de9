import { containerOf } from '@/shell/containers'

/** The goods card, the buy control and what belongs to them. */
export const goodsItem = containerOf({
  './ProductItem': () => import('./ProductItem/ProductItem.vue'),
  './ProductStepper': () => import('./ProductStepper/ProductStepper.vue'),
  './ProductAddCartPopup': () => import('./ProductAddCartPopup/ProductAddCartPopup.vue'),
  './GoodsImg': () => import('./pictures/GoodsImg.vue'),
  './ActivityTag': () => import('./pictures/ActivityTag.vue'),
})
