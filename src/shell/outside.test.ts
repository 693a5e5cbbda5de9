/*
 * Checks that `webAddress` accepts http and https addresses alone, and which way `openOutside`
 * takes. With `window.phone` set, the callback gets the address and the bridge; otherwise a
 * browser tab is used, either one opened beforehand by `openTab` or one offered through `confirm`.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { openOutside, openTab, webAddress } from './outside'

/**
 * `vi.mock` is lifted above ordinary constants, so its factory can use these two because they are
 * hoisted as well.
 */
const confirm = vi.hoisted(() => vi.fn())
const toast = vi.hoisted(() => vi.fn())
vi.mock('@/core/feedback', () => ({ confirm, toast }))

const URL = 'https://bank.example/pay?order=1'
/**
 * Starts with an opener, so that finding null later proves it was cut.
 */
const newTab = () => ({ opener: window, closed: false, document, location: { replace: vi.fn() } })
const open = vi.fn()

beforeEach(() => vi.stubGlobal('open', open))
afterEach(() => {
  delete window.phone
  vi.unstubAllGlobals()
  // Also drops answers queued with `Once` that a case didn't use.
  vi.resetAllMocks()
})

it.each([
  ['https://bank.example/a b', 'https://bank.example/a%20b'],
  ['HTTP://bank.example', 'http://bank.example/'],
  ['javascript:alert(document.cookie)', undefined],
  [' java\nscript:alert(1)', undefined],
  ['data:text/html,<script>alert(1)</script>', undefined],
  ['blob:https://bank.example/1', undefined],
  ['file:///data/session.json', undefined],
  ['intent://pay#Intent;end', undefined],
  ['http://', undefined],
  ['', undefined],
  [undefined, undefined],
])('%j leads to %s', (address, url) => expect(webAddress(address)).toBe(url))

it('on the phone only the address of a web page reaches a frame', async () => {
  window.phone = {} as never
  const onPhone = vi.fn()
  expect(await openOutside('javascript:alert(1)', onPhone)).toBe(false)
  expect(toast).toHaveBeenCalledExactlyOnceWith('链接有误，无法打开')
  expect(await openOutside(URL, onPhone)).toBe(true)
  expect(onPhone).toHaveBeenCalledExactlyOnceWith(URL, window.phone)
  expect(open).not.toHaveBeenCalled()
})

it('a page beside the app opens in the tap, gets its address later, and never knows its opener', async () => {
  const tab = newTab()
  open.mockReturnValue(tab)
  // Opened before the address is known; `openOutside` must reuse this tab, so `open` is called
  // once.
  const waiting = openTab()
  expect(await openOutside(URL, vi.fn(), waiting)).toBe(true)
  expect([open.mock.calls.length, tab.opener, tab.location.replace.mock.calls]).toEqual([1, null, [[URL]]])
})

it('a page that the browser has blocked is offered in a question, whose tap may open it', async () => {
  const tab = newTab()
  // Null is the browser's refusal; the second call follows the user's yes.
  open.mockReturnValueOnce(null).mockReturnValueOnce(tab)
  confirm.mockResolvedValueOnce(true)
  expect(await openOutside(URL, vi.fn())).toBe(true)
  expect(tab.location.replace).toHaveBeenCalledWith(URL)
  // `open` has no queued answer left and returns undefined, so the question comes again.
  confirm.mockResolvedValueOnce(false)
  expect(await openOutside(URL, vi.fn())).toBe(false)
  expect(confirm).toHaveBeenCalledTimes(2)
})
