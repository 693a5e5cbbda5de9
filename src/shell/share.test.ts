/*
 * Checks the links and WeChat cards that are built for an activity, per app and per site. Tests
 * pick the app through `runIn`, which sets `window.phone`; division, login phone and clock are
 * fixed beforehand because links carry them. `read` splits a link so that address and fields can
 * be compared apart.
 */
import { $auth } from '@/core/session'
import { settingRecord, settings } from '@/core/settings'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { shareLink, shareToWechat, type ShareRecord } from './share'

const shareWebpage = vi.fn(async (_card: Record<string, string>) => {})
/**
 * Looks up the app id whose entry in the setting has this code; an unlisted code gives the empty
 * id.
 */
const runIn = (code: string) => {
  const appId =
    Object.entries(settingRecord<string>('VUE_APP_SHARE_APPS')).find(([, known]) => known === code)?.[0] ?? ''
  window.phone = { appId, require: () => ({ shareWebpage }) } as never
}
/** The address before its fields, and the fields in their order. */
const read = (link: string) => {
  // `platform` is the first common field, so what stands before it, even a query such as
  // `?type=sale&`, counts as address.
  const at = link.indexOf('platform=')
  return [link.slice(0, at), [...new URLSearchParams(link.slice(at))]] as const
}

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  // The half second shows that `shareTime` is cut to whole seconds: 1700000000500 ms give
  // 1700000000.
  vi.useFakeTimers({ now: 1_700_000_000_500 })
  // The mock outlives each test, and the last test needs a count that starts at zero.
  shareWebpage.mockClear()
  $auth.setDivision({ id: '9', divisionName: '华东&华南', logo: 'l' })
  $auth.setLoginPhone('13800000000')
})
afterEach(() => {
  delete window.phone
  vi.useRealTimers()
})

it('a link carries the division and every field of the record, none of which can add another', () => {
  runIn('muv')
  expect(read(shareLink({ title: 'a&b=c', activityType: 'pt', activityId: 7 }))).toEqual([
    `${settings.VUE_APP_MUV_PATH}pages/shareGroup/index?`,
    [
      ['platform', 'Muvora'],
      ['platformCode', 'muv'],
      ['title', 'a&b=c'],
      ['description', ''],
      ['logo', 'l'],
      ['divisionId', '9'],
      ['divisionName', '华东&华南'],
      ['activityType', 'pt'],
      ['activityId', '7'],
    ],
  ])
  expect(read(shareLink({ activityType: 'jhs' }))[1].slice(-2)).toEqual([
    ['phone', '13800000000'],
    ['shareTime', '1700000000'],
  ])
})

// With the common site, rhq uses the MUV path but keeps its own `?type=` form.
it.each<[string, ShareRecord['activityType'], boolean, string]>([
  ['muv', 'sharePay', false, `${settings.VUE_APP_MUV_PATH}pages/sharePay/index?`],
  ['rhq', 'jhs', false, `${settings.VUE_APP_RHQ_PATH}?type=sale&`],
  ['rhq', 'pt', true, `${settings.VUE_APP_MUV_PATH}?type=group&`],
  ['dorv', 'jhs', false, `${settings.VUE_APP_DORV_PATH}pages/shareSale/index?`],
  ['tzv', 'jhs', false, `${settings.VUE_APP_MUV_PATH}pages/shareSale/index?`],
])('in the %s app, %s (common site: %j) leads to %s', (code, activityType, common, address) => {
  runIn(code)
  expect(read(shareLink({ activityType }, common))[0]).toBe(address)
})

it("the card shows a short title and the division's picture", async () => {
  runIn('nux')
  await shareToWechat({ title: '长'.repeat(150), activityType: 'pt' })
  expect(shareWebpage.mock.lastCall![0]).toMatchObject({
    scene: 'session',
    title: '长'.repeat(100),
    description: '',
    thumb: 'widget://static/share/icon-kemr.png',
  })
})

it("nothing happens where sharing can't be", async () => {
  // Three obstacles in turn: no phone, a phone without the module, and an activity type that isn't
  // known.
  await shareToWechat({ activityType: 'pt' })
  window.phone = { appId: '', require: () => undefined } as never
  await shareToWechat({ activityType: 'pt' })
  runIn('muv')
  await shareToWechat({ activityType: 'other' as never })
  expect(shareWebpage).not.toHaveBeenCalled()
})
