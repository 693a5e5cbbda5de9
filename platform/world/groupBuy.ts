/*
 * Builds the group-order activity anew at each call, so its window follows the current data: seven
 * calendar days, from two days before to four days after the day that `parseDate(undefined)`
 * yields. Other malls get null, which callers must handle.
 */
import { formatDate, parseDate } from '../../src/core/dates.ts'

/** The one mall in which stores order together. */
const MALL = '1002'

const level = (ladderLevel: number, personCount: number, freeGiftCount: number) => ({
  id: `470${ladderLevel}`,
  ladderLevel,
  personCount,
  activityFreeGiftDetailList: [{ freeGiftId: '4102', freeGiftType: 1, freeGiftCount, freeGiftName: '满200减10' }],
})

export const groupBuyIn = (divisionId: string) =>
  divisionId === MALL
    ? {
        isInitiator: true,
        minAmount: 300,
        activityName: '诊所拼团周',
        isOverlay: false,
        startTime: formatDate(parseDate(undefined).startOf('day').subtract(2, 'day')),
        endTime: formatDate(parseDate(undefined).endOf('day').add(4, 'day')),
        activityRuleList: [level(1, 3, 1), level(2, 5, 2)],
      }
    : null
