import type { IconName } from '@/kit/icons/icons'

interface Tab {
  label: string
  icon: IconName
  /** The name of the screen that it hosts. */
  screen: string
  /** Shown only to stores for which the server has switched it on. */
  menuSwitch?: 'allGoods' | 'purchasedGoods'
  /** Needs a store of one's own. */
  closedToTourists?: boolean
  hasBadge?: boolean
  /** What it shows may be old when the user comes back to it. */
  alwaysFresh?: boolean
}

export const HOME = 0
export const CATEGORY = 1
export const CART = 3
export const MINE = 4

/** The tabs of `Home`. Others name them by their place, which stays whatever is shown. */
export const tabs: Tab[] = [
  { label: '首页', icon: 'home', screen: '' },
  { label: '全部商品', icon: 'category', screen: 'Category', menuSwitch: 'allGoods' },
  {
    label: '快速下单',
    icon: 'bolt',
    screen: 'AlwaysBuysList',
    menuSwitch: 'purchasedGoods',
    closedToTourists: true,
    alwaysFresh: true,
  },
  { label: '购物车', icon: 'cart', screen: 'MyCart', closedToTourists: true, hasBadge: true, alwaysFresh: true },
  { label: '我的', icon: 'user', screen: 'Mine', alwaysFresh: true },
]
