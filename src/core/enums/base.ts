/**
 * Lookup tables that turn numeric codes and link names into one another, into screen names or into
 * labels. Each table has a numbering of its own, so a number means something only together with
 * its table. `exposeEnums` freezes the exported ones and defines them on `window` under their
 * export names, so renaming an export also renames that global.
 */
export const LinkType = {
  Home: 1, AlwaysBuysList: 2, Brand: 55, BuyCar: 4, Mine: 5, MyOrder: 6, MyCollection: 7, InvoiceInfo: 8, Feedback: 9, FirstOrderVerify: 10,
  Goods: 12, PromotionProductList: 13, ProductList: 11, NewProductList: 14, ArrivingSoonList: 15, BrandProductList: 16, VoucherCenter: 17,
  OrderDetails: 18, DtoProductList: 19, LiveRoomVoucher: 20, ActivetityInfo: 30, StoreyProductList: 98, HotZone: 54, Externally: 99,
  ControlList: 66, NewCustomer: 100, PromotionCollection: 40, Seckill: 102, GoodsList: 51, Manufactor: 53, GoodDetail: 52, Manufactor_Detail: 50,
  Brand_Detail: 3,
}

/**
 * Maps each name to itself, as 'Home' to 'Home'; the cast brings back the literal keys that
 * `Object.fromEntries` loses. `LinkTypeCode` spreads the result first so that its later entries
 * win: Brand starts as 'Brand' and ends as 'BrandList'. Spread last, it would undo them.
 */
const sameName = <Name extends string>(...names: Name[]) => Object.fromEntries(names.map((name) => [name, name])) as unknown as Record<Name, string>

/** Link names and their screens; with a "/", the list that opens with a filter. */
export const LinkTypeCode = {
  ...sameName(
    'DrugOfThreeTags', 'Home', 'AlwaysBuysList', 'Brand', 'BuyCar', 'Mine', 'MyOrder', 'MyCollection', 'InvoiceInfo', 'Feedback', 'FirstOrderVerify',
    'Goods', 'PromotionProductList', 'NewProductList', 'ArrivingSoonList', 'OperatingClassify', 'ProductList', 'Category', 'UnpurchasedActivityZone',
    'Login', 'ConfirmOrderConfirmOrder', 'SelectPay', 'CategoryGoods', 'Msg', 'MsgInfo', 'MyStore', 'Searchbar', 'SearchControl', 'ProductDetails',
    'MyCoupon', 'OrderDetails', 'ViewLogistics', 'ApplyInvoice', 'Pay', 'VoucherCenter', 'LiveRoomVoucher', 'DtoProductList', 'BrandProductList',
    'StoreyProductList', 'ActivetityInfo', 'NewCustomer', 'PrefectureList', 'NewGoodsCollect', 'ChildAccount', 'ControlList', 'HotZone', 'Seckill',
    'PromotionCollection', 'GoodsList', 'Manufactor', 'Manufactor_Detail', 'Brand_Detail', 'GoodDetail', 'SubmitShopInfo', 'StoreAudit',
  ),
  Brand: 'BrandList',
  BuyCar: 'MyCart',
  Goods: 'ProductDetails',
  OperatingClassify: 'ProductList/OperatingClassify',
  Category: 'ProductList/Category',
  ConfirmOrderConfirmOrder: 'NewConfirmOrder',
  DtoProductList: 'ProductList/DtoProductList',
  BrandProductList: 'ProductList/BrandProductList',
  Seckill: 'SecKillActivity',
  GoodsList: 'ProductList',
  Manufactor: 'FactoryList',
  Manufactor_Detail: 'FactoryMoreList',
  Brand_Detail: 'BrandMoreList',
  GoodDetail: 'ProductDetails',
}

/**
 * The values are final screen names: 'BrandList' and 'FactoryList' are no keys of `LinkTypeCode`.
 * Several numbers share a screen, as 4 to 6 do, so a screen doesn't lead back to one number.
 */
export const TopicEnum: Record<number, string> = {
  1: 'NewProductList', 2: 'BrandList', 3: 'FactoryList', 4: 'HotZone', 5: 'HotZone', 6: 'HotZone', 7: 'PackagePurchaseList',
  8: 'CollectiveSale', 9: 'TrialProduct', 10: 'DrugOfThreeTags', 11: 'DrugOfThreeTags', 12: 'DrugOfThreeTags',
}

/**
 * Not interchangeable with `LinkType`: 2 is ProductDetails here but AlwaysBuysList there.
 */
export const NewLinkType = {
  ProductList: 1, ProductDetails: 2, PromotionProductList: 3, PromotionCollection: 5, ActivetityInfo: 6, SecKillActivity: 7,
  InsureIndex: 9, PrescriptionEntrance: 8, UnpurchasedActivityZone: 11,
}

/**
 * Agrees with `NewLinkType` only in part: 1 and 2 match, while 3 is NOT_BUY here and
 * PromotionProductList there.
 */
export const TASK_CHAIN_TYPE = { GOODS_LIST: 1, GOODS_DETAIL: 2, NOT_BUY: 3, SUBJECT: 4, PROMOTION: 5, SECKILL: 7 }

/** Insurance classes; bit values. */
export const HEALTH_CARE_TYPE: Record<number, string> = { 0: '', 1: '非医保', 2: '甲类', 4: '乙类', 8: '医保' }

export const JUMP_TYPE_MAP = { INNER: 1, OUTER: 2, NORMAL: 3 }

export const MyCenterLinkType = { RempoteDetail: 8 }

/** Store types; bit values. */
export const CustomerTypeCode: Record<number, string> = {
  1: '诊所', 2: '卫生室/卫生站', 4: '卫生院', 8: '单体药店', 16: '连锁药店', 32: '民营医院', 64: '公立医院', 128: '连锁总部', 256: '批发公司',
}
