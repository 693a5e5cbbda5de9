/*
 * Drives event tracking on a stopped clock with a mocked request, and looks at which batches are
 * posted and when. The waiting events live in the tracking module and outlast a test, so the hooks
 * around each test also have to empty that queue.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { postAction } from './request'
import { $auth } from './session'
import { touristMode } from './tourist'
import { trackEvent } from './tracking'

vi.mock('./request', () => ({ postAction: vi.fn() }))

const post = vi.mocked(postAction)
/**
 * The properties of each posted batch, which is enough to tell the events apart.
 */
const batches = () =>
  post.mock.calls.map(([, batch]) => (batch as { Properties: unknown }[]).map(({ Properties }) => Properties))

beforeEach(() => {
  // Months count from 0, so this is 7 March, in local time.
  vi.useFakeTimers({ now: new Date(2024, 2, 7, 9, 5, 0) })
  post.mockReset().mockResolvedValue({ success: true, data: null })
})
afterEach(async () => {
  // Sends whatever still waits while the mock answers with success; otherwise it would turn up in
  // the next test's batch.
  await vi.runAllTimersAsync()
  vi.useRealTimers()
})

it('sends what happened 20 s later, in one batch', async () => {
  $auth.setCustomerId('42')
  trackEvent()
  trackEvent('{"orderNo":"1"}', 'CreateOrder')
  await vi.advanceTimersByTimeAsync(20_000)
  expect(post).toHaveBeenCalledExactlyOnceWith('/api/burial/burial/add', [
    expect.objectContaining({
      EventType: 'Login',
      Properties: expect.objectContaining({ LoginMethod: '密码登录', DeviceId: '' }),
    }),
    {
      CustomerId: '42',
      DevicePlatform: 'APP',
      DivisionId: '',
      EventType: 'CreateOrder',
      QviVersion: '2.7.43',
      QivPlatform: 'Muvora',
      Properties: '{"orderNo":"1"}',
      TriggerTime: '2024-03-07 09:05:00',
    },
  ])
})

it('sends ten at once, never one twice, and failed ones again', async () => {
  let fail = () => {}
  post.mockReturnValueOnce(
    new Promise((done) => {
      // The executor runs at once, so `fail` is already the real one when the first batch is
      // posted.
      fail = () => done({ success: false })
    }),
  )
  // The tenth event sends the batch without waiting; the eleventh finds an empty queue and waits
  // for the timer.
  for (let n = 1; n <= 10; n++) trackEvent(n, 'CreateOrder')
  trackEvent(11, 'CreateOrder')
  await vi.advanceTimersByTimeAsync(20_000)
  expect(batches()).toEqual([[1, 2, 3, 4, 5, 6, 7, 8, 9, 10], [11]])
  fail()
  // Lets the pending `flush` put its failed batch back before event 12 arrives. With 11 waiting,
  // that event sends them all at once.
  await vi.advanceTimersByTimeAsync(0)
  trackEvent(12, 'CreateOrder')
  expect(batches()[2]).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 12])
})

it('leaves tourists alone', async () => {
  touristMode.value = true
  trackEvent()
  await vi.advanceTimersByTimeAsync(20_000)
  touristMode.value = false
  expect(post).not.toHaveBeenCalled()
})
