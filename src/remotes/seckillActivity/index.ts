/*
 * Registers one component whose module loads when its import function is called.
 */
import { containerOf } from '@/shell/containers'

export const seckillActivity = containerOf({
  './CarAndTopButton': () => import('@/kit/CarAndTopButton/CarAndTopButton.vue'),
})
