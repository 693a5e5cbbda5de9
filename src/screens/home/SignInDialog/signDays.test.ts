/*
 * Checks the sign-in dialog's helpers: which days are shown, when the reminder is due and how an
 * award reads. The clock is faked and storage emptied before each test, so a date noted in one
 * can't silence the reminder in the next.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { awardText, isSignInDue, noteSignIn, shownDays, type SignInTaskInfo } from './signDays'

const task = (taskDays: number, currentDay: number): SignInTaskInfo => ({
  taskType: 1,
  taskDays,
  currentDay,
  signDays: currentDay - 1,
  currentTaskName: '签到',
  awardDetails: Array.from({ length: taskDays }, (_, index) => ({
    day: index + 1,
    isFinished: index + 1 < currentDay,
    awardType: 1,
    awardValue: 10,
  })),
})

beforeEach(() => {
  localStorage.clear()
  vi.useFakeTimers()
})
afterEach(() => vi.useRealTimers())

// On day 11 of 15 the window ends at 11 and reaches back eight days, to 4; then come the gap and
// day 15. On day 13 only two days remain, so the last ten are shown without a gap.
it.each([
  [7, 3, '1 2 3 4 5 6 7'],
  [15, 3, '1 2 3 4 5 6 7 8 … 15'],
  [15, 11, '4 5 6 7 8 9 10 11 … 15'],
  [15, 13, '6 7 8 9 10 11 12 13 14 15'],
])('of %i days on day %i it shows %s', (days, current, shown) => {
  expect(
    shownDays(task(days, current))
      .map((one) => one?.day ?? '…')
      .join(' '),
  ).toBe(shown)
})

it('reminds once a day, whole dates compared, and not after the last day', () => {
  vi.setSystemTime(new Date(2024, 10, 1, 9))
  expect(isSignInDue(task(7, 7))).toBe(true)
  expect(isSignInDue(task(7, 8))).toBe(false)
  noteSignIn()
  vi.setSystemTime(new Date(2024, 10, 1, 23))
  expect(isSignInDue(task(7, 7))).toBe(false)
  vi.setSystemTime(new Date(2024, 10, 10, 9))
  expect(isSignInDue(task(7, 7))).toBe(true)
})

it.each([
  [1, 10, '+10'],
  [2, 5, '¥5'],
  [3, '200', 'x200'],
  [4, '1000', 'x100...'],
])('award %i of %s reads %s', (awardType, awardValue, text) => {
  expect(awardText({ day: 1, isFinished: false, awardType, awardValue })).toBe(text)
})
