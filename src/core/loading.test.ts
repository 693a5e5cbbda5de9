/*
 * Drives the shared indicator on fake timers, so that seconds pass at once. Its state outlives
 * each test: hiding afterwards clears the pending timer, but leaves the looks of the last show.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { $loading, loadingState } from './loading'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  $loading.hide()
  vi.useRealTimers()
})

test('hides by itself 15 s after the last show, or when it was told to', () => {
  $loading.show()
  vi.advanceTimersByTime(10_000)
  $loading.show({ duration: 0 })
  // 10 s have gone since the first show, yet 14,999 ms more hide nothing: the second show cleared
  // the first timer, and its duration of 0 falls back to 15 s.
  vi.advanceTimersByTime(14_999)
  expect(loadingState.visible).toBe(true)
  vi.advanceTimersByTime(1)
  expect(loadingState.visible).toBe(false)

  $loading.show({ duration: 500 })
  vi.advanceTimersByTime(500)
  expect(loadingState.visible).toBe(false)
})

test('keeps its looks when shown without options, and falls back to the usual ones with empty options', () => {
  $loading.show({ type: 'custom', isShowMask: true, customStyle: { width: '10px' } })
  $loading.show()
  expect(loadingState).toMatchObject({ type: 'custom', isShowMask: true, customStyle: { width: '10px' } })
  $loading.show({})
  expect(loadingState).toMatchObject({ type: 'muv', isShowMask: false })
})

test('refuses a style that is no record, and changes nothing', () => {
  expect(() => $loading.show({ type: 'custom', customStyle: 'width: 10px' as never })).toThrow(
    'customStyle 参数必须为合法的style对象',
  )
  expect(loadingState).toMatchObject({ visible: false, type: 'muv' })
})
