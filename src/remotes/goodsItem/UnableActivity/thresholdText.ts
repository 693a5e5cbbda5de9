/** What a store must have done before it may take part in an activity. */
export interface Threshold {
  thresholdType: number | string
  /** By `signs`. */
  compareConditionType: number | string
  value: number
  startTime?: string
  endTime?: string
  commodityInfos?: NamedGoods[]
  isAll?: boolean
  anyValue?: number
  sequenceNumber?: number
}
export interface NamedGoods {
  commodityId: string
  commodityName: string
}

const signs = ['', '>', '>=', '=', '<', '<=']

/** The sentence before and after the goods that it names; those stand apart, because each can be tapped. */
export function thresholdText({
  thresholdType,
  compareConditionType,
  value,
  startTime,
  endTime,
  isAll,
  anyValue,
  sequenceNumber,
  commodityInfos = [],
}: Threshold) {
  const during = startTime && endTime ? `需在${startTime}-${endTime}，` : ''
  const compared = `${signs[Number(compareConditionType)] ?? ''} ${value}`
  const which = isAll ? '需购买全部指定商品。' : `购买至少其中${anyValue}种指定商品。`
  const sentences: Record<number, string> = {
    1: `在本平台累计订单数${compared}`,
    2: `在本平台累计订单实付金额${compared}`,
    3: `在本平台单笔订单实付金额${compared}`,
    6: `第${sequenceNumber}单实付金额${compared}`,
    7: `距上次下单天数${compared}天`,
  }
  const kind = Number(thresholdType)
  if (kind !== 4 && kind !== 5) return { before: during + (sentences[kind] ?? ''), goods: [], after: '' }
  return {
    before: `${during}指定商品（`,
    goods: commodityInfos,
    after: `）${kind === 4 ? '购买数量' : '实付金额'}${compared}，${which}`,
  }
}
