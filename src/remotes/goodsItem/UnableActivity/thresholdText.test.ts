/*
 * Checks the sentences about an activity's threshold, joined as a reader would see them.
 */
import { expect, it } from 'vitest'
import { thresholdText, type Threshold } from './thresholdText'

const read = (more: Partial<Threshold>) => {
  const { before, goods, after } = thresholdText({ thresholdType: 1, compareConditionType: 2, value: 5, ...more })
  return before + goods.map(({ commodityName }) => commodityName).join('、') + after
}
const commodityInfos = ['A', 'B', 'C'].map((commodityName) => ({ commodityId: commodityName, commodityName }))

// Types and conditions may come as numbers or as numeric strings. A start without an end gives no
// period, and a type without a sentence gives empty text. The sentences are built while the table
// is, so each also names its test.
it.each([
  [read({}), '在本平台累计订单数>= 5'],
  [read({ thresholdType: '6', compareConditionType: '1', sequenceNumber: 3 }), '第3单实付金额> 5'],
  [
    read({ thresholdType: 7, startTime: '2024-05-01', endTime: '2024-06-01' }),
    '需在2024-05-01-2024-06-01，距上次下单天数>= 5天',
  ],
  [read({ thresholdType: 2, startTime: '2024-05-01' }), '在本平台累计订单实付金额>= 5'],
  [
    read({ thresholdType: 4, commodityInfos, anyValue: 2 }),
    '指定商品（A、B、C）购买数量>= 5，购买至少其中2种指定商品。',
  ],
  [read({ thresholdType: 5, commodityInfos, isAll: true }), '指定商品（A、B、C）实付金额>= 5，需购买全部指定商品。'],
  [read({ thresholdType: 9 }), ''],
])('%s', (actual, expected) => expect(actual).toBe(expected))
