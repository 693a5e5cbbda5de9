/*
 * Collects business events and posts them in batches. `trackEvent` adds a record to the module's
 * queue and starts a timer; `flush` takes the whole queue, and puts it back when the service
 * doesn't report success.
 */
import { getBrandPlatform } from './brand'
import { getCurrentTime } from './dates'
import { $lang } from './lang'
import { localCache } from './localCache'
import { postAction } from './request'
import { $auth } from './session'
import { touristMode } from './tourist'

export type TrackedEvent = 'Login' | 'CreateOrder' | 'CancelOrder' | 'OrderRefund'

const FLUSH_AFTER = 20_000
/**
 * The queue may hold this many; one more, the tenth, sends it at once.
 */
const FULL = 9
/** While the service is out of reach, older records make room for newer ones. */
const MOST_KEPT = 200

let waiting: Record<string, unknown>[] = []
let timer: ReturnType<typeof setTimeout> | undefined

const loginProperties = () => ({
  LoginMethod: localCache.getLocal('loginMethod') === 'code' ? '短信登录' : '密码登录',
  DeviceBrand: navigator.platform,
  DeviceId: '',
  System: navigator.userAgent,
  SystemVersion: '',
})

async function flush() {
  const batch = waiting
  if (!batch.length) return
  // Emptied before the request, so events that arrive meanwhile start a new queue and a second
  // flush can't send this batch again.
  waiting = []
  const answer = await postAction('/api/burial/burial/add', batch)
  // Failed records go back in front to keep the order, and the cut takes the oldest: 195 failed
  // and 10 new ones lose the first 5.
  if (!answer?.success) waiting = [...batch, ...waiting].slice(-MOST_KEPT)
}

/** Reports a business event, in a batch with others. Tourists aren't tracked. */
export function trackEvent(properties?: unknown, type: TrackedEvent = 'Login') {
  if (touristMode.value) return
  // Customer, division and time are those of the event, not of the sending. For a login the given
  // `properties` are ignored.
  waiting.push({
    CustomerId: $auth.getCustomerId(),
    DevicePlatform: 'APP',
    DivisionId: $auth.getDivisionId() || getBrandPlatform().id,
    EventType: type,
    QviVersion: $lang.Version,
    QivPlatform: getBrandPlatform().name,
    Properties: type === 'Login' ? loginProperties() : properties,
    TriggerTime: getCurrentTime(),
  })
  if (waiting.length > FULL) {
    clearTimeout(timer)
    void flush()
  }
  // Started even after an immediate send, which gives a batch that fails soon another try.
  timer = setTimeout(flush, FLUSH_AFTER)
}
