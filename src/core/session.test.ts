/*
 * Runs the session's reads and writes against both places that can keep them, a phone's
 * preferences and the browser's local storage, and expects the same results from either. A hook
 * before each test empties local storage and stops the clock; the parametrised group then puts its
 * own preferences into `appHooks`. The tests after that group have no phone, save the one in which
 * both stores fail.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { localCache } from './localCache'
import { $auth, sameStore } from './session'
import { themeColor } from './theme'
import { appHooks } from './appHooks'

/**
 * A phone made of a Map. A missing key reads as '', the same as an unset value of the session.
 */
const phone = () => {
  const kept = new Map<string, string>()
  return {
    getPrefs: (key: string) => kept.get(key) ?? '',
    setPrefs: (key: string, value: string) => void kept.set(key, value),
    removePrefs: (key: string) => void kept.delete(key),
  }
}

beforeEach(() => {
  localStorage.clear()
  // The half second shows that a lifetime ends on a whole second, cut and not rounded:
  // 1,700,000,000.5 + 86,400 is noted as 1700086400.
  vi.useFakeTimers({ now: 1_700_000_000_500 })
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
  // Put back by hand, since `restoreAllMocks` doesn't undo a plain assignment.
  appHooks.preferences = () => undefined
})

describe.each([
  ['in a browser', () => undefined],
  ['on the phone', phone],
])('the session %s', (_where, make) => {
  beforeEach(() => {
    // Made once per test: calling `make` inside the hook would give each read a new, empty Map.
    const preferences = make()
    appHooks.preferences = () => preferences
  })

  it('keeps texts, and records as JSON', () => {
    $auth.setMessageCount(5)
    $auth.setToken('abc')
    $auth.setCustomerName('[康泰] 诊所')
    $auth.setServiceData({ 门店名称: '康泰' })
    expect([
      $auth.getMessageCount(),
      $auth.getToken(),
      $auth.getIsSecondToken(),
      $auth.getCustomerName(),
      $auth.getServiceData(),
      $auth.getUserId(),
    ]).toEqual(['5', 'abc', 'false', '[康泰] 诊所', '{"门店名称":"康泰"}', ''])
  })

  it('gives the division as a record, and its colour to the screens', () => {
    expect([$auth.getDivision(), $auth.getDivisionId()]).toEqual([undefined, undefined])
    $auth.setDivision({ id: '9', divisionName: '华东', colorTheme: '#1E88E5' })
    expect([$auth.getDivision()?.divisionName, $auth.getDivisionId(), themeColor.value]).toEqual([
      '华东',
      '9',
      '#1E88E5',
    ])
  })

  // The empty ContactsId is skipped on writing, so it reads as '' before and after the removal.
  it('forgets everything but the last phone number', () => {
    $auth.setLoginDatas({ Token: 't', CustomerId: '4', ContactsId: '' })
    $auth.setLoginPhone('13800000000')
    $auth.setIstouristmode(1)
    $auth.removeLoginDatas()
    expect([$auth.getLoginDatas(), $auth.getLoginPhone(), $auth.getIstouristmode()]).toEqual([
      { Token: '', CustomerId: '', ContactsId: '' },
      '13800000000',
      '',
    ])
  })
})

it('notes lifetimes in a browser, where there is one', () => {
  $auth.setCustomerId('42')
  $auth.setMessageCount(5)
  expect([
    localStorage.getItem('Access-CustomerId'),
    localStorage.getItem('Access-CustomerId_expire'),
    localStorage.getItem('MessageUnreadCount_expire'),
  ]).toEqual(['42', '1700086400', null])
})

it('lasts as long as the page where the phone fails and the browser stores nothing', () => {
  const refuse = () => {
    throw new Error('refused')
  }
  appHooks.preferences = () => ({ getPrefs: refuse, setPrefs: refuse, removePrefs: refuse })
  // This stub has no `clear`, which the hook before the next test calls, so it must be gone by
  // then.
  vi.stubGlobal('localStorage', { getItem: refuse, setItem: refuse, removeItem: refuse })
  $auth.setToken('abc')
  expect($auth.getToken()).toBe('abc')
  $auth.removeLoginDatas()
  expect($auth.getToken()).toBe('')
  vi.unstubAllGlobals()
})

// Customer and division together name the store, here `1 undefined` and then `2 undefined`; a new
// token changes neither.
it('knows when the store has changed', () => {
  $auth.setCustomerId('1')
  const isHere = sameStore()
  $auth.setToken('another')
  expect(isHere()).toBe(true)
  $auth.setCustomerId('2')
  expect(isHere()).toBe(false)
})

// '12' is valid JSON too, yet it must come back as text.
it.each([
  ['{"a":[1]}', { a: [1] }],
  ['[broken', '[broken'],
  ['12', '12'],
  ['', ''],
])('local storage gives back %j', (text, value) => {
  localCache.setLocal('key', text)
  expect(localCache.getLocal('key')).toEqual(value)
})
