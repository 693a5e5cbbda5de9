import { containerOf } from '@/shell/containers'
import { activity } from './activity'
import { initGoodsListIntercept, interceptGoodsListApi } from './intercept'

export { activity, initGoodsListIntercept, interceptGoodsListApi }
export type { ActivityEntry, GoodsPage } from './activity'

/** The same as a container's modules, for those who ask the loader. */
export const activityUtils = containerOf({
  './Activity': async () => ({ default: activity }),
  './ActivityIntercept': async () => ({ initGoodsListIntercept, interceptGoodsListApi }),
})
