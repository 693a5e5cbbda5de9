/*
 * Checks the frame window against a fake phone: the stamp on the address, the height at which a
 * frame begins, refused options, the clean-up on closing, and the browser in place of a missing
 * phone. The module keeps one `frameState` for all openings, so every test ends by closing the
 * frame.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { NativeBridge } from './NativeBridge'
import { $qivFrame, frameState, stampAddress, type FrameWindowOptions } from './frameWindow'

const url = 'https://partner.example/page'
const openFrame = vi.fn()
const closeFrame = vi.fn()

/**
 * `outside` is the height that the phone's window has beyond the page; `open` finds it again by
 * subtracting `window.innerHeight`.
 */
function withPhone(top: number, outside: number) {
  window.phone = {
    winHeight: window.innerHeight + outside,
    safeArea: { top, right: 0, bottom: 0, left: 0 },
    clearCache: async () => {},
    openFrame,
    closeFrame,
    onFrameClient: vi.fn(),
  } as Partial<NativeBridge> as NativeBridge
}

beforeEach(() => {
  vi.clearAllMocks()
})
afterEach(() => {
  $qivFrame.close()
  delete window.phone
})

test.each([
  ['/x/page', '/x/page?time=7'],
  ['/x/page?p=1', '/x/page?p=1&time=7'],
  ['/draw/index#/prizes?CustomerId=7', '/draw/index?time=7#/prizes?CustomerId=7'],
  ['/draw/index?a=1#/p', '/draw/index?a=1&time=7#/p'],
])('%s is never taken from a stale cache', (address, stamped) => expect(stampAddress(address, 7)).toBe(stamped))

// A window takes the larger height plus 48: max(0, 44) + 48 = 92. A popup adds both heights, an
// offset and 16: 44 + 0 + 48 + 16 = 108. With space outside, the offset is 16 instead of 48, so 20
// + 20 + 16 + 16 = 72.
test.each([
  ['window', 44, 0, 92],
  ['popup', 44, 0, 108],
  ['window', 20, 20, 68],
  ['popup', 20, 20, 72],
] as const)('a %s below %i px of status bar, %i px outside the page, begins at %i px', (type, top, outside, y) => {
  withPhone(top, outside)
  $qivFrame.open({ name: 'commonFrame', url, type })
  // Read without waiting, so the frame has to be opened within the call of `open` itself.
  expect(openFrame.mock.calls[0][0].rect).toEqual({ x: 0, y })
})

test.each<[Record<string, unknown>, string]>([
  [{ name: 'a' }, 'url 参数为必传'],
  [{ url }, 'name 参数为必传'],
  [{ url, name: 'a', callback: 1 }, '监听回调参数 callback 必须为 function'],
  [{ url, name: 'a', closeCallback: 'x' }, '关闭回调参数 closeCallback 必须为 function'],
])('refuses %o', (options, message) => {
  withPhone(0, 0)
  expect(() => $qivFrame.open(options as Partial<FrameWindowOptions>)).toThrow(message)
  expect(frameState.qivFrameVisible).toBe(false)
})

test('a closed window leaves neither its title nor its callback to the next one', () => {
  withPhone(0, 0)
  const closeCallback = vi.fn()
  $qivFrame.open({ name: 'invoicePreview', url, type: 'window', title: '发票预览', closeCallback })
  $qivFrame.close()
  $qivFrame.open({ name: 'commonFrame', url })
  // The second opening names neither type nor title, so both values come from what `close` has put
  // back.
  expect(frameState).toMatchObject({ type: 'popup', title: '', qivFrameVisible: true })
  $qivFrame.close()
  expect(closeCallback).toHaveBeenCalledTimes(1)
  expect(closeFrame.mock.calls).toEqual([['invoicePreview'], ['commonFrame']])
})

test('without a phone the page opens in the browser', () => {
  const replace = vi.fn()
  vi.spyOn(window, 'open').mockReturnValue({ document, location: { replace } } as never)
  $qivFrame.open({ name: 'commonFrame', url })
  expect(replace).toHaveBeenCalledWith(url)
  expect(frameState.qivFrameVisible).toBe(false)
})
