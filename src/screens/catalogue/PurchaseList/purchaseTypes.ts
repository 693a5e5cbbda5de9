/** The lists of the quick-order tab. */
export type PurchaseType = 1 | 2 | 3
export const [BOUGHT, NEVER_BOUGHT, RENEWABLE] = [1, 2, 3] as const

/** How the renewable goods are searched and sorted. */
export interface RenewalQuery {
  commodityName?: string
  /** By the end of their exclusive sale: 0 not at all, 1 the next one first, 2 the last one. */
  endTimeOrderBy?: number
}

interface PurchaseKind {
  title: string
  path: string
  params: (query: RenewalQuery) => Record<string, unknown>
  emptyText: string
  /** Puts the whole list into the cart. */
  addPath?: string
}

export const purchaseKinds: Record<PurchaseType, PurchaseKind> = {
  [BOUGHT]: {
    title: '近期已采购',
    path: '/query/commodity/purchased/infos',
    params: () => ({ takeSize: 10 }),
    emptyText: '您没有近期已采购商品',
    addPath: '/usecase/order/customer-shoppingcart/one-click-add-on',
  },
  [NEVER_BOUGHT]: {
    title: '未购进商品',
    path: '/query/commodity/tabulation/lazy-loading/scope/infos',
    params: () => ({ size: 10, localizeType: 20 }),
    emptyText: '您没有未购进商品',
  },
  [RENEWABLE]: {
    title: '专销品续期',
    path: '/query/commodity/customer/renewal-control-list',
    params: ({ commodityName = '', endTimeOrderBy = 0 }) => ({ size: 10, commodityName, endTimeOrderBy }),
    emptyText: '您没有可续期专销品',
    addPath: '/usecase/order/customer-shoppingcart/renewal-control-one-click-add-on',
  },
}
