/*
 * Checks the date helpers against a clock that stands still at 09:05 on 17 May 2024, so that
 * results depending on the present time can be compared with fixed texts.
 */
import { afterAll, beforeAll, expect, it, vi } from 'vitest'
import { _setTimeStr, changeTime, formatDate, getCurrentTime } from './dates'

// Months count from 0 here, so 4 is May; built from local parts, the time reads 09:05:00 in the
// machine's own time zone.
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
  expect([changeTime('2024-05-02'), getCurrentTime()]).toEqual([0, '2024-05-17 09:05:00'])
})

it('writes dates with dots', () => {
  const text = '2024-05-01 08:30:00'
  expect([
    _setTimeStr(text, 'date'),
    _setTimeStr(text, 'time'),
    _setTimeStr(text, 'dateAndTime'),
    _setTimeStr('', 'date'),
  ]).toEqual(['2024.05.01', '08:30:00', '2024.05.01 08:30:00', ''])
})
