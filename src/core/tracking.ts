import { getBrandPlatform } from './brand'
import { getCurrentTime } from './dates'
import { $lang } from './lang'
import { localCache } from './localCache'
import { postAction } from './request'
import { $auth } from './session'
import { touristMode } from './tourist'

export type TrackedEvent = 'Login' | 'CreateOrder' | 'CancelOrder' | 'OrderRefund'

const FLUSH_AFTER = 20_000
const FULL = 9

const queue: { record: Record<string, unknown>; underWay: boolean }[] = []
let timer: ReturnType<typeof setTimeout> | undefined

const loginProperties = () => ({
  LoginMethod: localCache.getLocal('loginMethod') === 'code' ? '短信登录' : '密码登录',
  DeviceBrand: navigator.platform,
  DeviceId: '',
  System: navigator.userAgent,
  SystemVersion: '',
})

async function flush() {
  const batch = queue.filter(({ underWay }) => !underWay)
  if (!batch.length) return
  batch.forEach((entry) => { entry.underWay = true })
  const answer = await postAction('/api/burial/burial/add', batch.map(({ record }) => record))
  batch.forEach((entry) => {
    if (answer?.success) queue.splice(queue.indexOf(entry), 1)
    else entry.underWay = false
  })
}

const flushLater = () => { timer = setTimeout(flush, FLUSH_AFTER) }

/** Reports a business event, in a batch with others. Tourists aren't tracked. */
export function trackEvent(properties?: unknown, type: TrackedEvent = 'Login') {
  if (touristMode.value) return
  queue.push({
    underWay: false,
    record: {
      CustomerId: $auth.getCustomerId() || '',
      DevicePlatform: 'APP',
      DivisionId: $auth.getDivisionId() || getBrandPlatform().id,
      EventType: type,
      QviVersion: $lang.Version,
      QivPlatform: getBrandPlatform().name,
      Properties: type === 'Login' ? loginProperties() : properties,
      TriggerTime: getCurrentTime(),
    },
  })
  if (queue.length > FULL) {
    clearTimeout(timer)
    void flush()
  }
  flushLater()
}
