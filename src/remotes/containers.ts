import { provideContainers } from '@/shell/containers'

/** The containers are parts of the app, each loaded when something of it is first asked for by name. */
export const provideOwnContainers = () =>
  provideContainers({
    activity_utils_remote: async () => (await import('./activityUtils')).activityUtils,
    cart_list_remote: async () => (await import('./cartList')).cartList,
    goods_item_remote: async () => (await import('./goodsItem')).goodsItem,
    seckill_activity_remote: async () => (await import('./seckillActivity')).seckillActivity,
  })
