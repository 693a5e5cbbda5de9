export const catalogue = {
  GoodsImg: () => import('@/remotes/goodsItem/pictures/GoodsImg.vue'),
  ActivityTag: () => import('@/remotes/goodsItem/pictures/ActivityTag.vue'),
  GoodsCountDown: () => import('@/remotes/goodsItem/pictures/GoodsCountDown.vue'),
  CountTime: () => import('@/remotes/goodsItem/pictures/CountTime.vue'),
  goodItem: () => import('@/remotes/goodsItem/pictures/GoodItem.vue'),
  SpecialItem: () => import('@/remotes/goodsItem/pictures/SpecialItem.vue'),
  UnableActivity: () => import('@/remotes/goodsItem/UnableActivity/UnableActivity.vue'),
  ActivityTxt: () => import('@/remotes/goodsItem/ActivityTxt/ActivityTxt.vue'),
  MutiActivity: () => import('./MutiActivity/MutiActivity.vue'),
}
