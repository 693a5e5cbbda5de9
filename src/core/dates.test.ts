import { afterAll, beforeAll, describe, expect, it, vi } from 'vitest'
import {
  _getDateTime,
  _getFomatDate,
  _setTimerArr,
  _setTimeStr,
  changeDate,
  changeTime,
  formatDate,
  getCurrentTime,
} from './dates'

beforeAll(() => void vi.useFakeTimers({ now: new Date(2024, 4, 17, 9, 5, 0) }))
afterAll(() => void vi.useRealTimers())

it.each<[Parameters<typeof formatDate>[0], string]>([
  ['2024-05-01 08:30:00', '2024-05-01 08:30:00'],
  ['2024/05/01 08:30', '2024-05-01 08:30:00'],
  ['2024-05-01T08:30:00', '2024-05-01 08:30:00'],
  [undefined, '2024-05-17 09:05:00'],
  [null, ''],
  ['', ''],
  ['soon', ''],
])('%j reads %j', (value, text) => expect(formatDate(value)).toBe(text))

it('differences, from the earlier to the later', () => {
  expect(changeTime('2024-05-01 08:30:01', '2024-05-01 08:30:00')).toBe(1000)
  expect(changeDate('2024/05/02 12:00:00', '2024-05-01 00:00:00')).toBe(1.5)
  expect([changeDate('2024-05-02'), getCurrentTime()]).toEqual([0, '2024-05-17 09:05:00'])
})

it.each([
  [undefined, '2024-05-17'],
  [1, '2024-05-01'],
  [2, '2024-01-01'],
])('mode %j of a date', (mode, text) => expect(_getFomatDate(new Date(), mode)).toBe(text))

describe('time filters', () => {
  it.each([
    ['本年', '2024-01-01', '2024-05-17', '本年'],
    ['本月', '2024-05-01', '2024-05-17', '本月'],
    ['今天', '2024-05-17', '2024-05-17', '今天'],
    ['自定义时间', 'a', 'b', 'a ~ b'],
  ])('%s', (name, BeginTime, EntTime, dateText) =>
    expect(_getDateTime({ startTime: 'a', endTime: 'b', timeTag: { name } })).toEqual({ BeginTime, EntTime, dateText }),
  )
})

it('rewrites date and count-down texts', () => {
  const text = '2024-05-01 08:30:00'
  expect([
    _setTimeStr(text, 'date'),
    _setTimeStr(text, 'time'),
    _setTimeStr(text, 'dateAndTime'),
    _setTimeStr('', 'date'),
  ]).toEqual(['2024.05.01', '08:30:00', '2024.05.01 08:30:00', ''])
  expect([_setTimerArr('9:5:30'), _setTimerArr('09:05')]).toEqual([['09', '05', '30'], undefined])
})
