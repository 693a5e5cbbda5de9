/*
 * Checks what is done with a text found on the clipboard: shares of goods, commands to join a
 * group, and texts that mean nothing here. Navigation, store entry, page stack and requests are
 * mocked, and each attempt to go somewhere lands in one list that the tests compare. The session
 * is the real one, filled before each test.
 */
import { $auth } from '@/core/session'
import { beforeEach, expect, it, vi } from 'vitest'
import { handleClipboard } from './clipboard'

/**
 * Hoisted, because the mock factories below are moved above the imports and could not reach
 * ordinary constants.
 */
const { seen, divisions, page } = vi.hoisted(() => ({
  seen: [] as unknown[],
  divisions: [{ id: '7' }, { id: '8' }],
  page: { isBusy: false, leads: true },
}))
/**
 * Records the step and tells whether it led anywhere; with leads false, the attempt counts as
 * having come to nothing.
 */
const go = (...to: unknown[]) => {
  seen.push(to)
  return page.leads
}
vi.mock('./navigation', () => ({
  _go: async (...to: unknown[]) => go(...to),
  _goHome: async (tab: number, attrs: unknown) => go('Home', tab, attrs),
}))
// The second part has no holdsWork at all, so the handler has to cope with parts that don't answer
// the question.
vi.mock('./stack/pageStack', () => ({
  $APP: { isHomePage: () => true, history: [{ parts: new Set([{ holdsWork: () => page.isBusy }, {}]) }] },
}))
vi.mock('./storeEntry', () => ({
  entryKinds: {},
  enterDivision: async (kind: { params: unknown }, { id }: { id: string }) => go('enter', id, kind.params),
}))
vi.mock('@/core/request', () => ({ read: async () => ({ success: true, data: divisions }) }))

let text = ''
/**
 * The ids are numbers here, while the session and the expected steps hold texts: 7 has to find
 * division "7", and 12 arrives as "12".
 */
const share = (changes = {}) =>
  JSON.stringify({
    platformCode: 'muv',
    activityType: 'jhs',
    divisionId: 7,
    divisionName: '诊疗馆',
    commodityId: 12,
    activityId: 'x',
    href: 'javascript:',
    ...changes,
  })
const goods = { commodityId: '12', activityId: 'x' }
/**
 * Empties the list in place, since the mocks write to this same array. The result is that live
 * array, so compare it before the next call.
 */
const followed = async (copied: string) => {
  text = copied
  seen.length = 0
  await handleClipboard()
  return seen
}

beforeEach(() => {
  localStorage.clear()
  Object.assign(page, { isBusy: false, leads: true })
  vi.stubGlobal('phone', {
    appId: 'A0000000000001',
    require: () => ({
      get: async () => text,
      set: async (now: string) => {
        text = now
      },
    }),
  })
  $auth.setToken('token')
  $auth.setCustomerId('1')
  $auth.setDivision({ id: '7', divisionName: '诊疗馆' })
  $auth.setDivisionLength(2)
})

// Everything in a row after the copied text is the one step expected, arguments included.
it.each([
  ['a share of the division one is in', share(), 'enter', '7', goods],
  ['of another division of the account', share({ divisionId: 8 }), 'enter', '8', goods],
  [
    "of a division that the account doesn't have",
    share({ divisionId: 9 }),
    'Platform',
    expect.not.objectContaining({ href: expect.anything() }),
    null,
    true,
    true,
  ],
  [
    'a command to join a group',
    'qiv:/复制此消息打开【Muvora】，一起拼团享受优惠 k7',
    'Home',
    1,
    { password: expect.stringMatching(/k7$/), _isReloadPage: false },
  ],
])('%s', async (_, copied, ...step) => {
  expect(await followed(copied)).toEqual([step])
})

it('with one division only, others are shown as out of reach, and the share is done', async () => {
  $auth.setDivisionLength(1)
  expect(await followed(share({ divisionId: 9 }))).toEqual([
    ['CollectiveSale', { ...goods, dialogType: 'nopermission', divisionName: '诊疗馆' }, null, false, true],
  ])
  // A share is wiped from the clipboard once dealt with, even when its division is out of reach.
  expect(text).toBe('')
})

it.each([
  ["another app's", share({ platformCode: 'dorv' })],
  ['another kind', share({ activityType: 'pt' })],
  ['no share', '{"a":1'],
  ['no share', '阿莫西林'],
  ['no record', 'null'],
])('ignores what is meant for others: %s', async (_, copied) => expect(await followed(copied)).toEqual([]))

it('follows a share once, however often it is asked to', async () => {
  text = share()
  seen.length = 0
  // The second call starts before the first has finished, so wiping the text at the end would not
  // be enough to prevent a second step.
  await Promise.all([handleClipboard(), handleClipboard()])
  expect(seen).toHaveLength(1)
})

// A command isn't wiped, so it has to be remembered by its text: "k7" is passed over the second
// time, "k8" is new.
it('follows a command once, although it stays on the clipboard, and the next one too', async () => {
  const command = (code: string) => `qiv:/复制此消息打开 ${code}`
  expect(await followed(command('k7'))).toHaveLength(1)
  expect(await followed(command('k7'))).toEqual([])
  expect(await followed(command('k8'))).toHaveLength(1)
})

// The same share is copied four times: held back while the page is busy, tried in vain, followed,
// then ignored. Only a step that led somewhere uses it up, and copying it again doesn't revive it.
it('leaves alone what is being paid or filled in, and what came to nothing for the next time', async () => {
  page.isBusy = true
  expect(await followed(share())).toEqual([])
  Object.assign(page, { isBusy: false, leads: false })
  expect(await followed(share())).toHaveLength(1)
  page.leads = true
  expect(await followed(share())).toHaveLength(1)
  expect(await followed(share())).toEqual([])
})

it("nobody who isn't signed in follows anything", async () => {
  $auth.removeToken()
  expect(await followed(share())).toEqual([])
})
