/** Kept by a filter until it has been chosen. */
type Flag = boolean | ''

/** What a buyer can narrow a list of goods down to. Fields without a value aren't sent. */
export interface GoodsFilterCriteria {
  /** Enough for a large order. */
  InventoryIsEnough: Flag
  IsPromotion: Flag
  /** Only what the store's licences allow it to buy. */
  IsInBusinessScope: Flag
  /** The three states of exclusive sale: what is to be shown. */
  Uncontrolled?: boolean
  IsMyControl?: boolean
  CanControl?: boolean
  /** "1" regular prices, "2" offers, "3" price ladders. */
  PriceType: string
  /** Sum of `HEALTH_CARE_TYPE` bits. */
  HealthCareTypes: number | ''
  isMedicalOverallPlanning: Flag
  isMedicalBaseDrug: Flag
  isMedicalGather: Flag
  BrandIds: string[] | null
  /** 0 ordinary goods, 5 secondary goods. */
  commodityType: number[]
  isOverallPlanning: string[]
  /** The filters were put back rather than chosen. */
  reset?: boolean
}

/** What a list of goods asks the platform for; where a page begins is added by the list itself. */
export interface GoodsListQuery extends GoodsFilterCriteria {
  Size: number
  Keywords: string
  OperationalClassifyId: string
  /** 0 as the platform has them, 1 by price, 2 by sales. */
  SortField: number
  /** 0 as the upper arrow says, 1 as the lower one does. */
  OrderBy: number
}

export const LISTS = '/query/commodity/tabulation/lazy-loading/infos'
/** The goods of a place in the app: a zone, a floor, a coupon, a task. */
export const SCOPED_LISTS = '/query/commodity/tabulation/lazy-loading/scope/infos'

/** The question that a list begins with. Only a false value turns a state off that is on by itself. */
export function queryOf(
  attrs: Partial<GoodsFilterCriteria> & { keyword?: string } = {},
  isControlMember = false,
): GoodsListQuery {
  const isOn = (field: 'IsInBusinessScope' | 'CanControl' | 'IsMyControl' | 'Uncontrolled') => attrs[field] !== false
  return {
    Size: 10,
    Keywords: attrs.keyword ?? '',
    OperationalClassifyId: '',
    BrandIds: attrs.BrandIds ?? null,
    InventoryIsEnough: attrs.InventoryIsEnough ?? '',
    IsPromotion: attrs.IsPromotion ?? '',
    IsInBusinessScope: isOn('IsInBusinessScope'),
    PriceType: attrs.PriceType ?? '',
    HealthCareTypes: attrs.HealthCareTypes ?? '',
    isMedicalOverallPlanning: attrs.isMedicalOverallPlanning ?? '',
    isMedicalBaseDrug: attrs.isMedicalBaseDrug ?? '',
    isMedicalGather: attrs.isMedicalGather ?? '',
    commodityType: attrs.commodityType ?? [],
    isOverallPlanning: attrs.isOverallPlanning ?? [],
    SortField: 0,
    OrderBy: 0,
    ...(isControlMember && {
      CanControl: isOn('CanControl'),
      IsMyControl: isOn('IsMyControl'),
      Uncontrolled: isOn('Uncontrolled'),
    }),
  }
}
