/*
 * Drives the request functions from the call to the answer with a stubbed `fetch` and a fake
 * clock, and watches the toasts, the login hook and the session's token for side effects. A test
 * starts its requests without awaiting them, lets time pass with `settle`, and then awaits the
 * answers; awaiting a joined request first would hang, since its delay runs on the fake clock. The
 * fetch stub, the session and the hooks are shared by all tests, so the setup before each one puts
 * them back to a known state.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { alert, toast } from '../feedback'
import { $auth } from '../session'
import { settings } from '../settings'
import { appHooks } from '../appHooks'
import { deleteAction, getAction, postAction, putAction, read, readAs, update, write } from './index'
import { addressOf, buildRegion } from './region'

// Vitest lifts this above the imports, so `errorCodes` gets these stubs as well. The alert
// resolves at once, as if the user had answered it.
vi.mock('../feedback', () => ({ toast: vi.fn(), alert: vi.fn(async () => true) }))

/**
 * A string goes out as it is, which lets a test answer with an error page or an empty body;
 * anything else is turned into JSON.
 */
const json = (body: unknown, status = 200) =>
  new Response(typeof body === 'string' ? body : JSON.stringify(body), { status })
const fetcher = vi.fn<typeof fetch>()
const sent = () => fetcher.mock.calls.map(([url, options]) => ({ url, ...options }))
/**
 * The async variant also lets promises run between timers, which a chain of delay, fetch and
 * answer needs. The default of 1000 is well past the 300 ms in which identical requests are
 * joined.
 */
const settle = (time = 1000) => vi.advanceTimersByTimeAsync(time)

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('fetch', fetcher)
  fetcher.mockReset().mockImplementation(async () => json({ success: true, data: [1] }))
  vi.clearAllMocks()
  appHooks.openLogin = vi.fn()
  // The removal has to come before `setToken`, since it empties the token too.
  $auth.removeLoginDatas()
  $auth.setToken('first')
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

describe('what goes out', () => {
  // The empty keyword, the empty id and the null `a` drop out, while 0 and false stay. The record
  // inside becomes `inner[b]`, with its brackets encoded as %5B and %5D.
  it("leaves out empty parameters and keeps the caller's record", async () => {
    const params = { keyword: '', page: 0, flag: false, ids: [1, '', 2], inner: { a: null, b: 'x y' } }
    void getAction('/query/commodity/list', params)
    await settle()
    expect(sent()[0].url).toBe('/query/commodity/list?page=0&flag=false&ids=1&ids=2&inner%5Bb%5D=x%20y')
    expect(params.keyword).toBe('')
  })

  // Bodies don't go through `cleanParams`: an empty text or null in a write is a value to be
  // stored. The deletion's path already has a question mark, so its parameter must follow with
  // `&`.
  it('sends records as JSON, whole, and deletions without a body', async () => {
    void postAction('/usecase/order/x', { a: '', b: null })
    void putAction('/usecase/order/y', [1])
    void deleteAction('/usecase/order/z?isClear=true', { params: { id: 5 } })
    await settle()
    expect(sent().map(({ method, url, body }) => [method, url, body])).toEqual([
      ['POST', '/usecase/order/x', '{"a":"","b":null}'],
      ['PUT', '/usecase/order/y', '[1]'],
      ['DELETE', '/usecase/order/z?isClear=true&id=5', undefined],
    ])
    expect(sent()[0].headers).toEqual({
      'Content-Type': 'application/json;charset=UTF-8',
      Authorization: 'Bearer first',
    })
  })

  // The pill takes two UTF-16 units, so the cut keeps the first character and half of the second.
  // `encodeURIComponent` throws on such a half, which is why `encodePart` removes it first.
  it('copes with half a character at the end of a cut text', async () => {
    void getAction('/query/commodity/list', { keyword: '药💊'.slice(0, 2) })
    await settle()
    expect(sent()[0].url).toBe(`/query/commodity/list?keyword=${encodeURIComponent('药')}`)
  })

  it('shows the token to the platform alone', async () => {
    void getAction('https://elsewhere.example/query/commodity/list')
    await settle()
    expect(sent()[0].headers).toEqual({})
    // Without a scheme the leading slashes are stripped, so this stays a path on the platform and
    // can't become another host's address that gets the token.
    expect(addressOf('//elsewhere.example/a/b')).toEqual({ url: '/elsewhere.example/a/b', own: true })
  })

  // The body is changed after the call, yet 1 goes out: it is fixed when asked for. The second
  // request then has the same path and body as the first, and the token alone keeps the two from
  // being joined.
  it('carries the body and the token of the moment it was asked for', async () => {
    const body = { count: 1 }
    void postAction('/usecase/order/x', body)
    body.count = 2
    $auth.setToken('second')
    void postAction('/usecase/order/x', { count: 1 })
    await settle()
    expect(sent().map(({ body: text, headers }) => [text, (headers as Record<string, string>).Authorization])).toEqual([
      ['{"count":1}', 'Bearer first'],
      ['{"count":1}', 'Bearer second'],
    ])
  })
})

it('finds the service that answers a path', () => {
  // An origin that is set would replace every address in the table, so it is emptied here. The
  // rest is joined as text: 180 and 76 give port 18076. `query/customer` takes the 190 prefix,
  // because it stands in the command table.
  const region = buildRegion({
    ...settings,
    VUE_APP_SERVICE_ORIGIN: '',
    VUE_APP_URL: 'https://api.example',
    VUE_APP_PORT: '190',
    VUE_APP_PORT_QUERY: '180',
  })
  expect(region).toMatchObject({
    'query/commodity': 'https://api.example:18076',
    'usecase/commodity': 'https://api.example:19076',
    'query/customer': 'https://api.example:19002',
    'usecase/customer': 'https://api.example:19003',
    'api/oss': 'https://api.example:19095',
    'usecase/signtaskin': 'https://api.example:19085',
  })
})

describe('identical requests', () => {
  it('are sent once within 300 ms, and every caller gets an answer of its own', async () => {
    const first = getAction('/query/basics/x', { a: 1 })
    await settle(100)
    const second = getAction('/query/basics/x', { a: 1 })
    const other = getAction('/query/basics/x', { a: 2 })
    // This is 399 ms after the first call and 299 after the second. Nothing has gone out, so the
    // second call began the wait anew; one more millisecond sends both questions.
    await settle(299)
    expect(fetcher).toHaveBeenCalledTimes(0)
    await settle(1)
    expect(fetcher).toHaveBeenCalledTimes(2)
    const [one, two] = await Promise.all([first, second, other])
    expect(one).toEqual({ success: true, data: [1] })
    expect(two).toEqual(one)
    expect(two).not.toBe(one)
    // Joining is no cache: once the answer is there, the same question is sent again.
    void getAction('/query/basics/x', { a: 1 })
    await settle()
    expect(fetcher).toHaveBeenCalledTimes(3)
  })

  // Both are counted before any time has passed, so this path neither waits nor joins: two equal
  // calls mean two changes.
  it('all count on the cart quantity', async () => {
    const path = '/usecase/order/customer-shoppingcart/cart-quantity-new'
    const answers = [postAction(path, { n: 1 }), postAction(path, { n: 1 })]
    expect(fetcher).toHaveBeenCalledTimes(2)
    expect(await Promise.all(answers)).toHaveLength(2)
  })
})

describe('a lost connection', () => {
  // Its code lies between 500 and 599, so `isLost` holds for it: a write may have been done all
  // the same. No row of the code table has 500, so the toast shows this message.
  const failure = { success: false, msg: '连接失败，请检查你的网络设置', code: 500 }
  // The path decides about repeating, not the method: a POST under /query/ is tried three times, a
  // GET under /usecase/ once. Repeating a write whose answer was lost could do it twice.
  it.each([
    ['GET', () => getAction('/query/basics/x'), 3],
    ['POST to a query', () => postAction('/query/basics/x', {}), 3],
    ['GET that changes something', () => getAction('/usecase/customer/loan/loanapply'), 1],
    ['POST', () => postAction('/usecase/order/x', {}), 1],
    ['PUT', () => putAction('/usecase/order/x', {}), 1],
    ['DELETE', () => deleteAction('/usecase/order/x'), 1],
  ])('%s', async (_name, ask, tries) => {
    fetcher.mockRejectedValue(new TypeError('Failed to fetch'))
    const answer = ask()
    await settle()
    expect(await answer).toEqual(failure)
    expect(fetcher).toHaveBeenCalledTimes(tries)
    expect(toast).toHaveBeenCalledExactlyOnceWith(failure.msg, { duration: 5000 })
  })

  // Just the first try fails; the second gets the good answer from the setup.
  it('that comes back in time goes unnoticed', async () => {
    fetcher.mockRejectedValueOnce(new TypeError('Failed to fetch'))
    const answer = read('/query/basics/x')
    await settle()
    expect(await answer).toEqual({ success: true, data: [1] })
    expect(toast).not.toHaveBeenCalled()
  })
})

describe('answers', () => {
  // The last column is the toast's text, undefined for none. A success shows none even with a code
  // from the table. With status 500 the envelope's own message gives way to the general text,
  // though the caller still receives the body unchanged.
  it.each<[string, unknown, number, string | undefined]>([
    ['a success', { success: true, code: 60001 }, 200, undefined],
    ['a failure with its reason', { success: false, code: 7, msg: '库存不足' }, 200, '库存不足'],
    ['a failure without one', { success: false, code: 7 }, 200, '服务出问题了'],
    ['a code with a text of its own', { success: false, code: 60001, msg: 'x' }, 200, '服务器异常，请联系管理员！'],
    ['a silent code', { success: false, code: '50000', msg: 'x' }, 200, undefined],
    ['an error status with an envelope', { success: false, msg: 'x' }, 500, '服务出问题了'],
    ['an error page', '<html>Bad gateway</html>', 502, '服务出问题了'],
  ])('%s', async (_name, body, status, text) => {
    fetcher.mockImplementation(async () => json(body, status))
    const answer = getAction('/query/basics/x')
    await settle()
    expect(await answer).toEqual(body)
    expect(vi.mocked(toast).mock.lastCall?.[0]).toBe(text)
  })

  // In the last row `data` already has its present name: `readEnvelope` first sets it from the
  // absent `Data`, then the spread of the rest puts 1 there. The undefined `msg` that remains is
  // ignored by `toEqual`.
  it.each([
    [{ IsSuccess: true, Data: [1], Msg: '' }, { success: true, data: [1], msg: '' }, undefined],
    [
      { IsSuccess: false, Data: null, Msg: '该手机号未注册' },
      { success: false, data: null, msg: '该手机号未注册' },
      '该手机号未注册',
    ],
    [{ isSuccess: true, data: 1, count: 2 }, { success: true, data: 1, count: 2 }, undefined],
  ])('of older services read like all others: %j', async (body, envelope, text) => {
    fetcher.mockImplementation(async () => json(body))
    const answer = update('/api_goods/GoodsSku/addNewCollection')
    await settle()
    expect(await answer).toEqual(envelope)
    expect(vi.mocked(toast).mock.lastCall?.[0]).toBe(text)
  })

  it.each(['', 'ok', 'null'])('that are no record (%j) resolve with nothing, or as a failed envelope', async (body) => {
    fetcher.mockImplementation(async () => json(body))
    const [plain, envelope] = [getAction('/query/basics/x'), write('/query/basics/x')]
    await settle()
    expect(await plain).toBeUndefined()
    expect(await envelope).toMatchObject({ success: false })
    expect(toast).not.toHaveBeenCalled()
  })

  // Quiet addresses match by part, so the longer `credit-info-sim` is covered by the entry for
  // `credit-info`.
  it('of quiet addresses show nothing', async () => {
    fetcher.mockImplementation(async () => json({ success: false, msg: 'x' }))
    void postAction('/usecase/order/submit', {})
    void getAction('/query/person/customerxsd/credit-info-sim')
    await settle()
    expect(toast).not.toHaveBeenCalled()
  })
})

describe('an expired session', () => {
  // The reads go out at 300 ms and the logout follows 1000 later, so at 1299 nothing has happened
  // yet. The first timer empties the token, and the later ones find that theirs is no longer the
  // session's. The login phone outlives the logout.
  it('is left once, a second after the first of many answers, quiet addresses included', async () => {
    $auth.setLoginPhone('13800000000')
    fetcher.mockImplementation(async () => json({ success: false, code: 401 }))
    void postAction('/usecase/order/submit', {})
    void getAction('/query/basics/x')
    void getAction('/query/basics/y')
    await settle(1299)
    expect(appHooks.openLogin).not.toHaveBeenCalled()
    await settle(500)
    expect(appHooks.openLogin).toHaveBeenCalledOnce()
    expect([$auth.getToken(), $auth.getLoginPhone()]).toEqual(['', '13800000000'])
    expect(toast).toHaveBeenCalledWith('当前账号登录已过期，请重新登录', { duration: 5000 })
  })

  // The logout planned for `first` comes due when `second` is already signed in, and
  // `logoutOnExpiry` returns because the two differ.
  it("doesn't take the next one along", async () => {
    fetcher.mockImplementation(async () => json('', 401))
    void getAction('/query/basics/x')
    void readAs('store', '/query/basics/x')
    await settle(600)
    $auth.setToken('second')
    await settle(5000)
    expect($auth.getToken()).toBe('second')
  })

  // The request carries `store`, but the session is still `first`. `handleEnvelope` acts when its
  // token equals the session's, so it must be given the token of the session, not that of the
  // request.
  it('is told by the answer to a store on the way in, too', async () => {
    fetcher.mockImplementation(async () => json({ success: false, code: 401 }))
    void readAs('store', '/query/basics/x')
    await settle(5000)
    expect(appHooks.openLogin).toHaveBeenCalledOnce()
  })

  // The alert stays open until `close` is called, and the token must survive that long. `toldOf`
  // keeps `first` afterwards, so another test of code 10005 in this module needs a different token
  // to see the alert again.
  it('of a store that signed in elsewhere ends when the user has read so', async () => {
    let close = () => {}
    vi.mocked(alert).mockReturnValueOnce(
      new Promise((done) => {
        close = () => done(true)
      }),
    )
    fetcher.mockImplementation(async () => json({ success: false, code: 10005 }))
    void getAction('/query/basics/x')
    await settle()
    expect([vi.mocked(toast).mock.calls.length, $auth.getToken()]).toEqual([0, 'first'])
    close()
    await settle()
    expect($auth.getToken()).toBe('')
  })
})
