/*
 * Checks where links lead: to a screen through `_go`, to a frame through `$qivFrame.open` or the
 * phone's `openFrame`, or to the shop or live room. Navigation, requests and feedback are mocks,
 * while session and store are real, so a case sets ids there, gives `read` an answer, follows a
 * link and looks at the recorded calls. The phone is a small fake that keeps its event handlers in
 * `listeners`, where a case can fire them by hand. Session, store and globals outlive a case,
 * which is why they are set again before the next one.
 */
import { toast } from '@/core/feedback'
import { read } from '@/core/request'
import { $auth } from '@/core/session'
import { $store } from '@/core/store'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { $qivFrame } from './frameWindow'
import {
  _getTurnUrl,
  _jump,
  _jumpCenterTo,
  _jumpTo,
  addLuckyDrawListener,
  OpenMiniProgram,
  poctJumpTo,
  type LinkItem,
  type StoreyLink,
} from './links'
import { openLive } from './liveRoom'
import { _go } from './navigation'

// Vitest lifts these calls above the imports, so './links' already receives the mocks when it
// loads.
vi.mock('@/core/feedback', () => ({ toast: vi.fn(), confirm: vi.fn(async () => false) }))
// Requests fail unless a case says otherwise through `answers`. `vi.clearAllMocks` forgets calls
// but keeps implementations, so an answer set in one case stays in force until another replaces
// it.
vi.mock('@/core/request', () => ({ read: vi.fn(async () => ({ success: false })) }))
vi.mock('./navigation', () => ({ _go: vi.fn() }))
vi.mock('./liveRoom', () => ({ openLive: vi.fn() }))
vi.mock('./stack/pageStack', () => ({ $APP: {} }))

/**
 * `rest` is spread last and may override `success`: `answers(null, { success: false, code: 404 })`
 * yields a failed answer.
 */
const answers = (data: unknown, rest = {}) =>
  vi.mocked(read).mockResolvedValue({ success: true, data, ...rest } as never)
/**
 * Handlers by event name, in the order in which they were registered.
 */
let listeners: Record<string, ((extra: unknown) => void)[]>
const openFrame = vi.fn()

beforeEach(() => {
  vi.clearAllMocks()
  vi.stubGlobal('page', { isOpenFrame: false, openNuxShop: vi.fn() })
  vi.spyOn($qivFrame, 'open').mockImplementation(() => {})
  vi.spyOn($qivFrame, 'close').mockImplementation(() => {})
  listeners = {}
  window.phone = {
    openFrame,
    clearCache: async () => {},
    onFrameClient: () => {},
    listenAppEvent(name: string, handler: (extra: unknown) => void) {
      ;(listeners[name] ??= []).push(handler)
      // Stopping puts a filtered copy in place of the list, so a loop that is still running over
      // the old list isn't disturbed when a handler removes itself.
      return () => {
        listeners[name] = (listeners[name] ?? []).filter((known) => known !== handler)
      }
    },
  } as never
  $auth.setCustomerId('42')
  // The ampersand is there on purpose: unencoded it would end the field `uid`, so the testing
  // partner's case can tell whether values are encoded.
  $auth.setUserId('u&1')
  $auth.setDivision({ id: '9', divisionName: '' })
  // Without an argument this clears the contact that an earlier case has set; the mall case relies
  // on starting without one.
  $store._setCustomerContact()
  $store._toggleTouristMode(false)
})
afterEach(() => {
  delete window.phone
  vi.unstubAllGlobals()
})

/**
 * The base of most rows below. It has no `innerLinkType`, so a row adds its own or brings a floor
 * entry that has one.
 */
const item: LinkItem = { id: 'i', linkType: 1, linkValue: 'v' }
const storey: StoreyLink = { storeyItemLinkType: 2, storeyItemLinkValue: 'sv', storeyItemId: 'si' }

describe('an inner link opens', () => {
  // A row holds its name, the link, the kind of place it sits in, the floor entry and the
  // arguments `_go` must get. An undefined last column means that `_go` isn't called. In 'the
  // first id of several' the empty `moreLinkItemId` is passed over and 's' is taken before the
  // link value 'v'. In 'an entry of a floor that leads outside itself' the floor has link type 2,
  // yet its entry wins and an inner screen opens.
  it.each<[string, LinkItem, number, StoreyLink | undefined, unknown[] | undefined]>([
    [
      'the goods of a child floor',
      { ...item, innerLinkType: 1 },
      14,
      { ...storey, storeyItemLinkType: 1 },
      ['ProductList', { type: 10, sourceId: 'i', moduleItemIds: 'si', isShowMore: false, innerLinkType: 1 }],
    ],
    [
      'the goods of a floor',
      { ...item, innerLinkType: 1 },
      10,
      undefined,
      ['ProductList', { type: 10, sourceId: 'i', isShowMore: true, innerLinkType: 1 }],
    ],
    [
      'the goods of an advert',
      { ...item, innerLinkType: 1 },
      11,
      undefined,
      ['ProductList', { type: 11, sourceId: 'i', isShowMore: false, innerLinkType: 1 }],
    ],
    ['one goods', { ...item, innerLinkType: 2 }, 11, undefined, ['ProductDetails', { type: 11, sourceId: 'v' }]],
    [
      'the first id of several',
      { ...item, innerLinkType: 7, moreLinkItemId: '', secKillActivityId: 's' },
      8,
      undefined,
      ['SecKillActivity', { type: 8, sourceId: 's' }],
    ],
    [
      'an entry of a floor that leads outside itself',
      { ...item, linkType: 2 },
      13,
      storey,
      ['ProductDetails', { type: 13, sourceId: 'sv' }],
    ],
    [
      'by the second value',
      { linkType: 1, outLinkValue: 'o', innerLinkType: 3 },
      8,
      undefined,
      ['PromotionProductList', { type: 8, sourceId: 'o' }],
    ],
    [
      'a collection',
      { ...item, innerLinkType: 5 },
      11,
      undefined,
      ['PromotionCollection', { type: 11, sourceId: 'i' }],
    ],
    [
      'a picture story',
      { ...item, innerLinkType: 6, dynamicActivitiesImages: ['p'] },
      11,
      undefined,
      ['ActivetityInfo', { infoURLList: ['p'] }],
    ],
    [
      'new goods',
      { ...item, innerLinkType: 4, moreLinkItemSpecialType: 1 },
      11,
      undefined,
      ['NewProductList', { type: 11, id: 'i' }],
    ],
    [
      'new goods of a child floor',
      item,
      14,
      { ...storey, storeyItemLinkType: 4, storeyItemSpecialType: 1 },
      ['NewProductList', { type: 14, id: 'si', storeyId: 'i' }],
    ],
    [
      'a hot zone',
      { ...item, innerLinkType: 4, moreLinkItemSpecialType: 5 },
      11,
      undefined,
      ['HotZone', { hotType: 5 }],
    ],
    [
      'a hot zone without its kind, when that comes as text',
      { ...item, innerLinkType: 4, moreLinkItemSpecialType: '5' as never },
      11,
      undefined,
      ['HotZone', undefined],
    ],
    [
      'nothing for an unknown topic',
      { ...item, innerLinkType: 4, moreLinkItemSpecialType: 13 },
      11,
      undefined,
      undefined,
    ],
    ['nothing for an unknown type', { ...item, innerLinkType: 18 }, 11, undefined, undefined],
    ['nothing for a type that comes as text', { ...item, innerLinkType: '2' as never }, 11, undefined, undefined],
    ['nothing without a link', { linkType: 1 }, 11, undefined, undefined],
    ['the tasks', { ...item, innerLinkType: 16 }, 11, undefined, ['RegularTasks']],
  ])('%s', async (_name, link, kind, entry, opened) => {
    await _jumpTo(link, kind, entry)
    expect(vi.mocked(_go).mock.lastCall).toEqual(opened)
  })

  // Four answers in turn: an active quota, one that isn't active, a failure with code 404 and a
  // failure with code 1. The first two open a screen, the third stays silent and the last shows
  // its message.
  it('the loan page that fits the store, or says why not', async () => {
    const loan = { ...item, innerLinkType: 21 }
    answers({ activateQuota: true })
    await _jumpTo(loan)
    answers({ activateQuota: false, portalType: 1, creditAuditResult: 2 })
    await _jumpTo(loan)
    answers(null, { success: false, code: 404, msg: 'x' })
    await _jumpTo(loan)
    answers(null, { success: false, code: 1, msg: '暂不可用' })
    await _jumpTo(loan)
    expect(vi.mocked(_go).mock.calls).toEqual([
      ['XsMyLoan', {}],
      ['XsLoan', { portalType: 1, creditAuditResult: 2 }],
    ])
    expect(vi.mocked(toast).mock.calls).toEqual([['暂不可用']])
  })

  it('the granules page, with its ticket encoded', async () => {
    answers('https://granules.example/in?s=a+b/c=')
    await _jumpTo({ ...item, innerLinkType: 20 })
    // Plus, slash and equals sign of the ticket `a+b/c=` must arrive as %2B, %2F and %3D, since a
    // bare plus in a query is commonly read as a space.
    expect(openFrame.mock.lastCall![0]).toMatchObject({
      name: 'ZYPFKLFrame',
      url: 'https://granules.example/in?s=a%2Bb%2Fc%3D',
    })
    expect(page.isOpenFrame).toBe(true)
  })

  it("the mall, once the store's salesman is known", async () => {
    answers('https://mall.example/')
    await _jumpTo({ ...item, innerLinkType: 12 })
    // The address has arrived but no contact is known yet, so the shop stays closed; the same link
    // works after the contact is set.
    expect(page.openNuxShop).not.toHaveBeenCalled()
    $auth.setLoginPhone('13800000000')
    $store._setCustomerContact({ saleman: { id: 's1', salesmanName: '', phone: '', idCard: '' } })
    await _jumpTo({ ...item, innerLinkType: 12 })
    expect(page.openNuxShop).toHaveBeenCalledWith('nuxShop', {
      url: 'https://mall.example/',
      account: '13800000000',
      salerId: 's1',
      clinicId: '42',
    })
  })
})

describe('an outer link opens', () => {
  // `innerLinkType` is set as well, to show that link type 2 goes outside regardless of it.
  const outside = (externalLinkType: unknown, linkValue = 'https://x.example/?a=1') =>
    _jumpTo({ linkType: 2, innerLinkType: 1, externalLinkType: externalLinkType as number, linkValue })

  it('the page itself, the lucky draw or the live room', async () => {
    await outside(9)
    // The number 1 means the lucky draw, but as text it matches no special type and opens as an
    // ordinary page.
    await outside('1')
    await outside(1)
    await outside(2)
    await outside(9, '')
    // Five links give three frames: the live room goes through `openLive`, and the empty address
    // opens nothing.
    expect(vi.mocked($qivFrame.open).mock.calls.map(([options]) => [options!.name, options!.url])).toEqual([
      ['commonFrame', 'https://x.example/?a=1'],
      ['commonFrame', 'https://x.example/?a=1'],
      ['luckyDrawFrame', 'https://x.example/?a=1&CustomerId=42&DivisionId=9'],
    ])
    expect(openLive).toHaveBeenCalledOnce()
  })

  it("a page for the store's salesman, whom it looks up first", async () => {
    // Fills the store as a finished lookup would. The contact is empty before, so the link has to
    // wait for this call to learn the salesman's name.
    vi.spyOn($store, 'onCustomerContact').mockImplementation(async () =>
      $store._setCustomerContact({ saleman: { id: '1', salesmanName: '王&李', phone: '138', idCard: '' } }),
    )
    await outside(3)
    expect(vi.mocked($qivFrame.open).mock.lastCall![0]!.url).toBe(
      `https://x.example/?a=1&agentName=${encodeURIComponent('王&李')}&agentCellphone=138&agentNumber=`,
    )
  })
})

// A row holds the code, its value and the arguments for `_go`. Goods and category ids turn to
// lower case, a filter that isn't JSON becomes the empty filter, and a code without an entry of
// its own, such as 'OrderDetails', is used as the screen's name with the value as `id`.
it.each<[string, unknown, unknown[]]>([
  ['ProductDetails', 'AB1', ['ProductDetails', { goodsId: 'ab1' }]],
  ['ProductList', '阿莫', ['ProductList', { keyword: '阿莫' }]],
  ['ProductList/Category', 'C1', ['ProductList', { category: 'c1' }]],
  ['ProductList/OperatingClassify', 'C1', ['ProductList', { category: 'c1', keyword: '' }]],
  ['ProductList/DtoProductList', '{"brandId":3}', ['ProductList', { brandId: 3 }]],
  [
    'ProductList/BrandProductList',
    'no JSON',
    ['ProductList', { category: null, keyword: '', isHasStock: false, isHasActivity: false, brandId: null }],
  ],
  ['MsgInfo', { Id: 1 }, ['MsgInfo', { Id: 1 }]],
  ['OrderDetails', 7, ['OrderDetails', { id: 7 }]],
  ['MyOrder', undefined, ['MyOrder', undefined]],
])('the older code %s with %j', (code, value, opened) => {
  _jump(code, value)
  expect(vi.mocked(_go).mock.lastCall).toEqual(opened)
})

it('finds screens by their numbers', () => {
  // The two misses differ: 99 has a name in `LinkType` but no code for it and gives undefined,
  // while 1000 has no name at all and gives an empty string.
  expect([3, '7', 55, 99, 1000].map(_getTurnUrl)).toEqual(['BrandMoreList', 'MyCollection', 'BrandList', undefined, ''])
  _jumpCenterTo({ linkType: 1, innerLinkType: 8 })
  _jumpCenterTo({ linkType: 2, innerLinkType: 8 })
  expect(vi.mocked(_go).mock.calls).toEqual([['RempoteDetail', {}]])
})

it('hands the testing partner who is coming', async () => {
  answers('k=1')
  await poctJumpTo({ poctExternalLinkUrl: 'https://poct.example/?f=1', outLinkValue: 'https://poct.example/?more=1' })
  // The second argument picks `outLinkValue`, the address behind "查看更多", instead of the picture's.
  await poctJumpTo({ outLinkValue: 'https://poct.example/?more=1' }, true)
  expect(openFrame.mock.calls.map(([{ url }]) => url)).toEqual([
    'https://poct.example/?f=1&uid=u%261&cid=42&key=k%3D1',
    'https://poct.example/?more=1&uid=u%261&cid=42&key=k%3D1',
  ])
})

it('opens the older shop with a token, but not for tourists', () => {
  vi.useFakeTimers({ now: new Date(2024, 4, 15) })
  OpenMiniProgram('shop', { customerId: '42' }, 't+1', 'https://shop.example/')
  vi.useRealTimers()
  $store._toggleTouristMode(true)
  // The visitor is a tourist by now, so the count below stays at the one frame of the first call.
  OpenMiniProgram('shop')
  expect(openFrame).toHaveBeenCalledOnce()
  expect(openFrame.mock.lastCall![0]).toMatchObject({
    name: 'shop',
    url: 'https://shop.example/?token=t%2B1&timestamp=3',
    pageParam: { customerId: '42', isEmbed: true, token: 't+1' },
  })
})

it('takes control back from the lucky draw once', () => {
  addLuckyDrawListener()
  // Registering again must drop the first pair of handlers, or one event would open the order
  // twice.
  addLuckyDrawListener()
  for (const handler of listeners.onClickLuckyDrawToOrderDetail) handler({ orderId: '5' })
  expect(vi.mocked(_go).mock.calls).toEqual([['OrderDetails', { id: '5' }]])
  expect($qivFrame.close).toHaveBeenCalledExactlyOnceWith('luckyDrawFrame')
  // The handler for the product list is gone too, although its event never came: the first event
  // ends both.
  expect(Object.values(listeners).flat()).toEqual([])
})
