/*
 * Checks through `getAction` when a tourist's read is served from memory and when it goes to the
 * server again, by counting the calls of a stubbed `fetch` for each path. The cache lives in its
 * module and outlasts a test, so each test signs in with a new token, which makes the cache begin
 * anew. Tourist mode is switched off afterwards.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { $auth } from '../session'
import { touristMode } from '../tourist'
import { getAction, postAction } from './index'

vi.mock('../feedback', () => ({ toast: vi.fn(), alert: vi.fn() }))

const CODES = '/query/system/cache-aging-config/code-infos'
const CONFIG = '/query/system/cache-aging-config/info'
/**
 * Answers by path, without the query. A path that isn't listed gets its own address back, which
 * shows the request that an answer belongs to.
 */
let answers: Record<string, unknown> = {}
const fetcher = vi.fn(
  async (url: string) => new Response(JSON.stringify(answers[url.split('?')[0]] ?? { success: true, data: { url } })),
)
const times = (path: string) => fetcher.mock.calls.filter(([url]) => url.startsWith(path)).length
const settle = (time = 1000) => vi.advanceTimersByTimeAsync(time)
let visitors = 0

async function ask(path: string, params?: unknown) {
  const answer = getAction(path, params)
  await settle()
  return answer
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('fetch', fetcher)
  fetcher.mockClear()
  answers = {
    [CODES]: { success: true, data: [{ apiUrl: '/query/basics/short', code: 'S' }] },
    [CONFIG]: { success: true, data: { duration: 60_000 } },
  }
  touristMode.value = true
  $auth.setToken(`tourist ${++visitors}`)
})
afterEach(() => {
  touristMode.value = false
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

it('serves a good answer again for three minutes, each time as a copy', async () => {
  const first = await ask('/query/basics/list', { page: 1 })
  first!.data.url = 'changed'
  const second = getAction('/query/basics/list', { page: 1 })
  // A kept answer is held back for 200 ms, so it needs time to pass as well.
  await settle(200)
  expect((await second)!.data.url).toBe('/query/basics/list?page=1')
  expect(times('/query/basics/list')).toBe(1)
  await ask('/query/basics/list', { page: 2 })
  await ask('/query/basics/list?page=1')
  await ask('/query/basics/list?page=2')
  // The key is made of path and parameters as given: `?page=1` in the path is another entry than
  // `{ page: 1 }`, though both send the same address.
  expect(times('/query/basics/list')).toBe(4)
  await settle(180_000)
  await ask('/query/basics/list', { page: 1 })
  expect(times('/query/basics/list')).toBe(5)
})

// The first read finds no code list yet, so the second is the one that fetches the validity of 60
// s, while still being served under the default. The third comes more than 60 s after the answer
// was kept and is sent. The code list is younger than two minutes by then and isn't fetched again.
it("follows the server's configuration where it has one", async () => {
  await ask('/query/basics/short')
  await ask('/query/basics/short')
  await settle(61_000)
  await ask('/query/basics/short')
  expect(times('/query/basics/short')).toBe(2)
  expect(fetcher.mock.calls.find(([url]) => url.startsWith(`${CONFIG}?`))?.[0]).toBe(
    `${CONFIG}?apiUrl=${encodeURIComponent('/query/basics/short')}&code=S`,
  )
  expect(times(CODES)).toBe(1)
})

// The failure reaches its caller, but the entry keeps the old text with a new time, so the next
// read is served from it.
it('returns to the older answer after a failed read', async () => {
  const good = await ask('/query/basics/list')
  await settle(180_000)
  answers['/query/basics/list'] = { success: false }
  expect((await ask('/query/basics/list'))!.success).toBe(false)
  expect(await ask('/query/basics/list')).toEqual(good)
})

it.each([
  ['GET', () => getAction('/usecase/content/close')],
  ['POST', () => postAction('/usecase/person/submit')],
])('shows what a %s has changed, and sends it every time', async (_method, write) => {
  const list = '/query/content/adverts'
  // In the second round the first read comes from the cache, so each round adds one request after
  // its change: 2, then 3.
  for (const expected of [2, 3]) {
    await ask(list)
    const change = write()
    await settle()
    await change
    await ask(list)
    expect(times(list)).toBe(expected)
  }
  expect(times('/usecase/')).toBe(2)
})

// The second read must find an empty map: `cachedGet` drops its answers when `writeCount` differs
// from the count they were begun with.
it('keeps nothing that was read while something was being written', async () => {
  let finish = () => {}
  fetcher.mockImplementationOnce(() => new Promise((done) => (finish = () => done(new Response('{"success":true}')))))
  const change = getAction('/usecase/content/close')
  await ask('/query/content/adverts')
  finish()
  await change
  await ask('/query/content/adverts')
  expect(times('/query/content/adverts')).toBe(2)
})

// The first path is listed whole; the others match by parts such as `/login`, `token` and `sms`.
it('never keeps sign-ins, codes and tokens', async () => {
  for (const path of [
    '/query/person/customer/customer-version',
    '/query/person/login/customer-upgrade-token',
    '/query/person/login/send-smsverify',
  ]) {
    await ask(path)
    await ask(path)
    expect(times(path)).toBe(2)
  }
})

// The late read holds on to the cache of its own token, so its answer can't land in the new one.
// The last read is served from what `another` has fetched.
it('begins anew with another token, whatever comes late for the former one', async () => {
  const late = getAction('/query/basics/list')
  $auth.setToken('another')
  await ask('/query/basics/list')
  await late
  expect(times('/query/basics/list')).toBe(2)
  await ask('/query/basics/list')
  expect(times('/query/basics/list')).toBe(2)
})
