/** Where the goods come from, when not from the whole catalogue. */
export interface GoodsSource {
  type?: string | number
  sourceId?: string
  innerLinkType?: string | number
  isShowMore?: boolean
  moduleItemIds?: string
}

/** What the request says of the source; nothing for the whole catalogue. */
export const placeOf = ({ type, sourceId, innerLinkType = '', isShowMore = false, moduleItemIds }: GoodsSource) =>
  type ? { LocalizeType: type, id: sourceId, innerLinkType, moduleItemIds, isShowMore } : undefined
