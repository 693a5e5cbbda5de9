/*
 * Runs the ways into the mall against the real session and store, with the request layer,
 * navigation and feedback replaced. A request is answered from `answers` by the last part of its
 * path, is logged in `sent`, and may set off a user's act from `meanwhile`. Before each test the
 * answers are complete for an account with one division and one store, so a test states just what
 * differs. Results are read from the screens opened and from the session.
 */
import { cartCountOf, setCartEntry } from '@/core/cartCounts'
import { toast } from '@/core/feedback'
import { $msgUtils } from '@/core/messages'
import { $auth, type Division } from '@/core/session'
import { $store } from '@/core/store'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import {
  enterAsTourist,
  enterDivision,
  enterMall,
  enterStore,
  entryWithoutAddress,
  entryKinds,
  switchStore,
  type CustomerStore,
  type EntryKind,
  type StoreListResult,
} from './storeEntry'

/**
 * Vitest lifts the `vi.mock` calls above the imports, so what their factories use has to be lifted
 * with them.
 */
const { _go, answers, meanwhile, sent } = vi.hoisted(() => ({
  _go: vi.fn(async () => true),
  answers: {} as Record<string, unknown>,
  /** What the user does while an answer is under way. */
  meanwhile: {} as Record<string, () => void>,
  sent: [] as { step: string; token?: string; params: any }[],
}))
vi.mock('./navigation', () => ({ _go }))
vi.mock('@/core/request', () => {
  const ask = async (token: string, path: string, params: unknown) => {
    const step = path.split('/').at(-1)!
    sent.push({ step, token, params })
    // Runs once the request is logged and before its answer is given, so the entry finds the
    // changed session or choice at its next check.
    meanwhile[step]?.()
    // `in` tells a missing answer from an empty one: a deleted step is refused, while a step set
    // to `null` or `false` succeeds with that as its data.
    return step in answers ? { success: true, data: answers[step] } : { success: false, code: 500 }
  }
  return { readAs: ask, writeAs: ask }
})
vi.mock('@/core/feedback', () => ({ toast: vi.fn(), confirm: vi.fn() }))

const division = { id: '7', divisionName: '诊疗馆', colorTheme: '#112233' }
const former = { id: '1', divisionName: '药房', colorTheme: '#445566' }
const store = (id: string): CustomerStore => ({
  id,
  name: `门店${id}`,
  address: '人民路1号',
  contact: '林沐禾',
  accountType: 1,
  customerType: 1,
})
const [a, b] = [store('a'), store('b')]
const stores = (
  authorStoreList: CustomerStore[],
  notAuthorStoreList: CustomerStore[] = [],
  toReviewStoreList: CustomerStore[] = [],
): StoreListResult => ({ authorStoreList, notAuthorStoreList, toReviewStoreList })

const opened = () => _go.mock.calls.map(([name]: unknown[]) => name)
const session = () => [
  $auth.getToken(),
  $auth.getIsSecondToken(),
  $auth.getCustomerId(),
  $auth.getCustomerName(),
  $auth.getDivisionId(),
]

/**
 * A session that already holds a store under a second token, so that a test can see whether an
 * entry replaces it or leaves it alone.
 */
function inFormerStore() {
  $auth.setToken('former', true)
  $auth.setCustomerId('old')
  $auth.setCustomerName('旧门店')
  $auth.setDivision(former)
}

beforeEach(() => {
  vi.clearAllMocks()
  sent.length = 0
  // Emptied in place, because the mocked request layer holds these same objects.
  for (const step in answers) delete answers[step]
  for (const step in meanwhile) delete meanwhile[step]
  Object.assign(answers, {
    all: [division],
    'account-customer-infos': stores([a]),
    'customer-upgrade-token': { accessToken: 'fresh' },
    'check-recieve-address': true,
    'switch-division-customer': true,
    'sightseer-token': { accessToken: 'tourist' },
  })
  $auth.removeLoginDatas()
  $auth.setToken('account')
  $auth.setLoginPhone('13800000002')
  $store._toggleTouristMode(false)
})

const { hostWithStore, ...others } = entryKinds
/**
 * `hostWithStore` is a function of a store id, so it becomes a kind here by asking for store b.
 */
const all: Record<string, EntryKind> = { ...others, hostWithStore: hostWithStore('b') }

describe("what an account's stores lead to", () => {
  // In the order of the columns below. Store b counts for `hostWithStore` in the third situation
  // alone, since in the second it is listed but not authorised.
  const situations = [stores([a]), stores([a], [b]), stores([a, b]), stores([], [a]), stores([], [], [a]), stores([])]
  it.each<[string, ...(CustomerStore | string | undefined)[]]>([
    // one      one of two  two          unauthorised  under review  none
    ['login', a, a, 'StoreList', 'StoreList', 'StoreList', 'NoStore'],
    ['wechat', a, a, 'StoreList', 'StoreList', 'StoreList', 'NoStore'],
    ['platform', a, a, 'StoreList', 'StoreList', 'NoStore', 'NoStore'],
    ['clipboard', a, a, 'StoreList', 'StoreList', 'NoStore', 'NoStore'],
    ['host', a, a, 'StoreList', 'StoreList', 'NoStore', 'NoStore'],
    ['hostWithStore', 'NoStore', 'NoStore', b, 'NoStore', 'NoStore', 'NoStore'],
    ['register', a, 'StoreList', 'StoreList', 'StoreList', 'StoreList', 'tourist'],
  ])('%s', (kind, ...choices) => {
    expect(situations.map((situation) => all[kind].choose!(situation))).toEqual(choices)
  })

  it('is a look around for the brand without salesmen', async () => {
    // The brand is read while `storeEntry` is being evaluated, so the module has to be loaded
    // afresh after the brand is replaced.
    vi.resetModules()
    vi.doMock('@/core/brand', () => ({ $isDorv: true, getAppType: () => 7 }))
    const { entryKinds: own } = await import('./storeEntry')
    expect([own.login, own.wechat].map((kind) => [kind.phoneInQuery, kind.choose(stores([]))])).toEqual([
      [true, 'tourist'],
      [true, 'tourist'],
    ])
    vi.doUnmock('@/core/brand')
  })
})

describe.each(Object.keys(all))('an entry of the kind %s', (name) => {
  const kind = all[name]
  // The `address` kind begins after the token has been obtained, so it enters at the last step
  // with a token in hand.
  const enter = () =>
    name === 'address' ? switchStore({ kind, division, store: b, token: 'fresh' }) : enterStore(kind, division, b)

  it('ends in the new store, and no longer as a tourist', async () => {
    inFormerStore()
    $store._toggleTouristMode(true)
    expect(await enter()).toBe(true)
    expect(session()).toEqual(['fresh', 'true', 'b', '门店b', '7'])
    expect($store.istouristmode).toBe(false)
    expect(opened()).toEqual(['Home'])
    expect(JSON.parse($auth.getServiceData())).toEqual({ 门店名称: '门店b', 注册地址: '人民路1号', 门店类型: '诊所' })
  })

  // `switchStore` doesn't ask for an upgraded token, so for `address` the slice leaves just the
  // switch to fail.
  it.each(['customer-upgrade-token', 'switch-division-customer'].slice(name === 'address' ? 1 : 0))(
    'leaves the session in the former store when %s fails',
    async (step) => {
      inFormerStore()
      const before = session()
      delete answers[step]
      expect(await enter()).toBe(false)
      expect(session()).toEqual(before)
      expect(opened()).toEqual([])
    },
  )
})

it.each([
  ['login', 'FillAddress'],
  ['platform', undefined],
  ['storeList', undefined],
  ['clipboard', 'FillAddress'],
  ['host', 'FillAddress'],
])('an entry of the kind %s goes on without an answer about the address: %s', async (name, screen) => {
  // Without this key the check itself fails, and the kind's `addressUnknown` decides. An answer of
  // `false` would lead to the form for every kind.
  delete answers['check-recieve-address']
  await enterStore(all[name], division, a)
  expect(opened()).toEqual(screen ? [screen] : [])
})

it.each([
  ['a store', () => enterStore(entryKinds.storeList, division, b)],
  ['a look around', () => enterAsTourist(division)],
])("shows nothing of the former store's cart and messages after %s", async (_name, enter) => {
  inFormerStore()
  $msgUtils.unreadCount = 3
  $store.updateCartCount(5)
  setCartEntry('9', { count: 2 })
  await enter()
  expect([$msgUtils.unreadCount, $store.cartcount, cartCountOf({ id: '9' })]).toEqual([0, 0, 0])
})

describe.each([
  ['a sign-out', () => $auth.removeLoginDatas()],
  ['another sign-in', () => $auth.setToken('another')],
  ['another choice', undefined],
])('an entry that is left by %s', (_name, leave) => {
  it.each([
    'all',
    'account-customer-infos',
    'customer-upgrade-token',
    'check-recieve-address',
    'switch-division-customer',
    'sightseer-token',
  ])('while %s is under way, changes nothing', async (step) => {
    let isWanted = true
    let left: unknown[] = []
    meanwhile[step] = () => {
      if (leave) leave()
      else isWanted = false
      // Taken after the user's act, so the comparison below shows what the entry itself changed,
      // not what the act did.
      left = session()
    }
    const isOurs = () => isWanted
    // With one division and one store, `enterMall` passes through the first five steps in turn;
    // the tourist's token lies on another path and is asked for directly.
    await (step === 'sightseer-token' ? enterAsTourist(division, isOurs) : enterMall(entryKinds.wechat, isOurs))
    // The last request being the interrupted step proves that no further one was sent.
    expect([sent.at(-1)?.step, session(), $store.istouristmode, opened()]).toEqual([step, left, false, []])
  })
})

it('an answer without a token ends the entry in words', async () => {
  // The request still succeeds, so the request layer has nothing to report and `withToken` has to
  // tell the user.
  answers['customer-upgrade-token'] = null
  expect(await enterStore(entryKinds.storeList, division, b)).toBe(false)
  expect(toast).toHaveBeenCalledExactlyOnceWith('服务出问题了')
})

it("waits for the store's address in the former store, and carries on with the new one's token", async () => {
  inFormerStore()
  const before = session()
  answers['check-recieve-address'] = false
  // The path is given up on the way: the waiting entry is stored with the `address` kind, which
  // has none, so it ends at `Home`.
  await enterStore({ ...entryKinds.storeList, path: 'CollectiveSale' }, division, b)
  // The new token stays with the waiting entry and isn't handed to the address form.
  expect(JSON.stringify(_go.mock.calls)).not.toContain('fresh')
  expect([opened(), session()]).toEqual([['FillAddress'], before])
  await switchStore(entryWithoutAddress(b.id)!)
  expect(sent.at(-1)).toMatchObject({ step: 'switch-division-customer', token: 'fresh' })
  expect([opened().at(-1), session()[2]]).toEqual(['Home', 'b'])
  expect(entryWithoutAddress(b.id)).toBeUndefined()
})

describe("an account's divisions", () => {
  it.each<[string, Partial<Division>[], string[]]>([
    ['none', [], []],
    ['one without an id', [{}], []],
    ['one', [division], ['Home']],
    ['two', [division, former], ['Platform']],
  ])('%s', async (_name, divisions, screens) => {
    answers.all = divisions
    await enterMall(entryKinds.login)
    expect(opened()).toEqual(screens)
    if (divisions.length > 1) expect(sent.map(({ step }) => step)).toEqual(['all'])
  })

  it("are the session's before their stores only where it has no store yet", async () => {
    // Two stores lead to the store list, so no switch happens and the division can come just from
    // the early step.
    answers['account-customer-infos'] = stores([a, b])
    await enterDivision(entryKinds.login, division)
    expect($auth.getDivisionId()).toBe('7')
    // With a customer id in the session, the same early step is skipped and division 1 stays.
    inFormerStore()
    await enterDivision(entryKinds.host, division)
    expect($auth.getDivisionId()).toBe('1')
  })
})
