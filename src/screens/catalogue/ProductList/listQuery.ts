/*
 * Translates the attributes with which the product list is opened into what its requests carry.
 * queryOf fills in a complete starting query, and placeOf names the source of the goods; the two
 * read different attributes and don't depend on each other.
 */
import type { GoodsFilterCriteria, GoodsListQuery } from '../goodsQuery'

/** Where the goods come from, when not from the whole catalogue. */
export interface GoodsSource {
  /**
   * Decides whether there is a source at all: without a type, or with 0, placeOf gives undefined
   * and ignores the other fields.
   */
  type?: string | number
  sourceId?: string
  innerLinkType?: string | number
  isShowMore?: boolean
  moduleItemIds?: string
}

/** What the list can be opened with. */
export type ProductListAttrs = GoodsSource & Partial<GoodsFilterCriteria> & { keyword?: string }

export function queryOf(attrs: ProductListAttrs, isControlMember: boolean): GoodsListQuery {
  // These states are on by default. A missing or empty value leaves them on; only a literal false
  // turns them off.
  const isOn = (field: 'IsInBusinessScope' | 'CanControl' | 'IsMyControl' | 'Uncontrolled') => attrs[field] !== false
  // For anyone but a control member the last spread adds nothing, so the three control fields are
  // absent rather than false, even if the attributes name them.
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

/** What the request says of the source; nothing for the whole catalogue. */
export const placeOf = ({ type, sourceId, innerLinkType = '', isShowMore = false, moduleItemIds }: GoodsSource) =>
  type ? { LocalizeType: type, id: sourceId, innerLinkType, moduleItemIds, isShowMore } : undefined
