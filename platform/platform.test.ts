/*
 * Starts the platform once and talks to it over HTTP, as an app would, with a reset before each
 * test. The helpers build on one function that sends a request and reads the JSON answer. The
 * usual path is to sign in by phone for a token of the account, trade that for a token of one
 * store in one division, and enter the store with the second token. The tests share the server and
 * its state, so they must run one after another.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest'
import { startPlatform } from './server.ts'

let platform: Awaited<ReturnType<typeof startPlatform>>
beforeAll(async () => {
  // Port 0 lets the system choose a free port, so the real address is known only from the result.
  platform = await startPlatform({ port: 0 })
})
afterAll(() => {
  platform.server.close()
})
// Passwords, codes, takeovers and faults live on in the shared server; without the reset one
// test's changes would reach the next.
beforeEach(() => lever('reset'))

/**
 * The platform's address ends in a slash and paths begin with one, so one of the two has to go.
 */
const address = (path: string) => platform.address.replace(/\/$/, '') + path

/**
 * Fields travel in the query for GET and as JSON otherwise. The JSON content type is needed, since
 * the server hands a body of another type to the service as raw bytes. An empty token sends no
 * authorization header at all.
 */
async function ask(method: string, path: string, fields: Record<string, unknown> = {}, token = '') {
  const inQuery = method === 'GET'
  const response = await fetch(
    address(path) + (inQuery ? `?${new URLSearchParams(fields as Record<string, string>)}` : ''),
    {
      method,
      headers: {
        ...(token && { authorization: `Bearer ${token}` }),
        ...(!inQuery && { 'content-type': 'application/json' }),
      },
      body: inQuery ? undefined : JSON.stringify(fields),
    },
  )
  return response.json()
}
const lever = (name: string, body = {}) => ask('POST', `/platform/${name}`, body)

/**
 * A refused sign-in has no token in its data, so this gives undefined despite the cast; several
 * tests rely on that to see a refusal.
 */
const signIn = async (phone: string, passWord = 'demo1234') =>
  (await ask('GET', '/query/person/login/customerlogin-password-login-cs', { phone, passWord })).data
    ?.accessToken as string
const upgrade = (token: string, lobId: string, institutionId: string) =>
  ask('GET', '/query/person/login/customer-upgrade-token', { lobId, institutionId, APP: 1 }, token)
const enter = (token: string, divisionId: string, customerId: string) =>
  ask('POST', '/usecase/person/userswitch/switch-division-customer', { divisionId, customerId, APP: 1 }, token)
const storeList = (token: string) =>
  ask('GET', '/query/person/account/account-customer-infos', { divisionId: '1001' }, token)

describe('entering a store', () => {
  it('leads an account with one store through to the mall', async () => {
    const token = await signIn('13800000001')
    const {
      data: [division, ...others],
    } = await ask('GET', '/query/basics/division/all', { appType: 3 }, token)
    // Besides the first division the list must be empty, or the account would have to choose.
    expect(others).toEqual([])
    const {
      data: {
        authorStoreList: [store],
      },
    } = await storeList(token)
    const {
      data: { accessToken },
    } = await upgrade(token, division.id, store.id)
    expect(
      (await ask('GET', '/query/person/customer/check-recieve-address', { customerId: store.id }, accessToken)).data,
    ).toBe(true)
    expect((await enter(accessToken, division.id, store.id)).success).toBe(true)
    expect((await storeList(token)).success).toBe(true)
  })

  it('sorts stores by their state in the mall', async () => {
    const { data } = await storeList(await signIn('13800000002'))
    expect(data.authorStoreList).toHaveLength(3)
    // Of the two stores outside the author list, only the one with status 3 comes with a message.
    expect(
      data.toReviewStoreList.map(({ status, message }: { status: number; message: string }) => [status, !!message]),
    ).toEqual([
      [1, false],
      [3, true],
    ])
  })

  it('takes a store in only once it has a receiving address', async () => {
    const {
      data: { accessToken },
    } = await upgrade(await signIn('13800000003'), '1001', '20031')
    // The same call is refused here and accepted at the end; filing the address is what changes in
    // between.
    expect((await enter(accessToken, '1001', '20031')).success).toBe(false)
    const { data: form } = await ask(
      'GET',
      '/query/person/customer/recieve-address',
      { customerId: '20031' },
      accessToken,
    )
    const {
      data: [area],
    } = await ask('GET', '/query/basics/areas/list', { level: 3, name: '洪山区' }, accessToken)
    // The form goes back as it was read, with just these fields replaced, so whatever else the
    // service put into it is kept.
    const filled = { ...form, receivingMan: '程以宁', phone: '13700000031', areaId: area.id, address: '珞喻路312号' }
    expect((await ask('POST', '/usecase/person/customer/edit-receive-address', filled, accessToken)).data).toBe(true)
    expect((await enter(accessToken, '1001', '20031')).success).toBe(true)
  })

  it('keeps every token to its own store', async () => {
    const token = await signIn('13800000002')
    const {
      data: { accessToken },
    } = await upgrade(token, '1001', '20021')
    // The account's token cannot enter a store, and a store's token fails for another store, for
    // its own store in another division, and for another store's address. The three upgrades ask
    // for pairs of division and store that this account may not have.
    const refused = await Promise.all([
      enter(token, '1001', '20021'),
      enter(accessToken, '1001', '20022'),
      enter(accessToken, '1002', '20021'),
      upgrade(token, '1001', '20024'),
      upgrade(token, '1002', '20021'),
      upgrade(token, '1001', '20011'),
      ask('GET', '/query/person/customer/recieve-address', { customerId: '20022' }, accessToken),
    ])
    // Comparing whole lists shows in a failure which of the requests got through.
    expect(refused.map(({ success }) => success)).toEqual(refused.map(() => false))
  })

  it('tells expired tokens and stores taken over apart', async () => {
    // An unknown token gives 401 and the token of a store taken over gives 10005, so an app can
    // tell the two apart. The account's own token outlives the takeover.
    expect((await storeList('nobody')).code).toBe(401)
    const token = await signIn('13800000001')
    const {
      data: { accessToken },
    } = await upgrade(token, '1001', '20011')
    await lever('takeover', { phone: '13800000001' })
    expect((await storeList(accessToken)).code).toBe(10005)
    expect((await storeList(token)).success).toBe(true)
  })
})

describe('signing in', () => {
  const byCode = (phonenumber: string, verifycode: string) =>
    ask('GET', '/query/person/login/customerlogin-verifycode-login-cs', { phonenumber, verifycode, appType: 3 })

  it('takes a code only after it was asked for, and only for its purpose', async () => {
    const phone = '13800000001'
    expect((await byCode(phone, '123456')).msg).toBe('请先获取验证码')
    await ask('GET', '/query/person/login/forget-send-smsverify', { phone, enumUser: 1 })
    // The code just sent was for a forgotten password, so it does not count for signing in,
    // although its digits are the same.
    expect((await byCode(phone, '123456')).success).toBe(false)
    await ask('GET', '/query/person/login/send-smsverify', { phone, enumUser: 1 })
    // A wrong code does not use up the right one, which still works in the next step.
    expect((await byCode(phone, '654321')).success).toBe(false)
    expect((await byCode(phone, '123456')).data.userAccount).toBe(phone)
  })

  it('sets a new password with a code, after which the old one no longer counts', async () => {
    const phone = '13800000008'
    await ask('GET', '/query/person/login/forget-send-smsverify', { phone, enumUser: 1 })
    const change = { Phone: phone, Verifycode: '123456', passWord: 'Fresh2024', confirmPwd: 'Fresh2024' }
    // The refused change leaves both the code and the old password in force: the same code passes
    // in the next call.
    expect(
      (await ask('PUT', '/usecase/person/customer/customer-forget-password', { ...change, passWord: 'short' })).success,
    ).toBe(false)
    expect((await ask('PUT', '/usecase/person/customer/customer-forget-password', change)).success).toBe(true)
    // The old password gives no token and the new one does. The two sign-ins run in order, as the
    // second is awaited after the first.
    expect([await signIn(phone), !!(await signIn(phone, 'Fresh2024'))]).toEqual([undefined, true])
  })

  it('registers a new phone once, then signs it in', async () => {
    const register = () =>
      ask('GET', '/usecase/person/customer-register/register', {
        phone: '13911112222',
        contact: '新客',
        captcha: '123456',
        platformType: 5,
      })
    await ask('GET', '/usecase/person/customer-register/send-sms-code', { phone: '13911112222' })
    const first = await register()
    expect([first.data.isRegister, first.data.platformInfo.id]).toEqual([true, 'dorv'])
    // Registering again still gets data, but isRegister is now false.
    expect((await register()).data.isRegister).toBe(false)
    // A fresh account has no store yet, so it trades its token for a sightseer's, which is enough
    // to read the homepage.
    const tourist = await ask(
      'GET',
      '/query/person/login/sightseer-token',
      { lobId: 'dorv', app: 1 },
      first.data.accessToken,
    )
    expect(
      (await ask('GET', '/query/content/homepage-storey', { PageIndex: 1, PageSize: 10 }, tourist.data.accessToken))
        .data,
    ).toHaveLength(10)
  })
})

describe('the object store', () => {
  // The name holds an encoded space, so reading it back also shows that storing and fetching agree
  // on the decoding. The type can be varied because the platform treats some types differently
  // when it serves the file.
  const write = (bucket: string, { accessKeyId, securityToken }: Record<string, string>, type = 'image/png') =>
    fetch(address(`/storage/${bucket}/03/07/1_a%20b.png`), {
      method: 'PUT',
      headers: { 'x-store-key': accessKeyId, 'x-store-token': securityToken, 'content-type': type },
      body: 'picture',
    })

  it('stores for who has credentials for the bucket, while they last', async () => {
    const { data: config } = await ask(
      'GET',
      '/api/oss/config',
      { bucket: 'qiv-basedata' },
      await signIn('13800000001'),
    )
    expect((await write('qiv-basedata', config)).status).toBe(200)
    expect((await write('qiv-good-skus', config)).status).toBe(403)
    expect((await write('qiv-basedata', { ...config, securityToken: 'guessed' })).status).toBe(403)
    const stored = await fetch(`${config.endpoint}/qiv-basedata/03/07/1_a%20b.png`)
    expect([stored.headers.get('content-type'), await stored.text()]).toEqual(['image/png', 'picture'])
    // The server runs in this process, so moving Date.now on by an hour ages its credentials too.
    // The inner Date.now still gives the real time, as the fixed value is set after it has run.
    const clock = vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 3600_000)
    expect((await write('qiv-basedata', config)).status).toBe(403)
    // Later tests need the real clock back.
    clock.mockRestore()
  })

  it('never shows what was stored as a page', async () => {
    const { data: config } = await ask(
      'GET',
      '/api/oss/config',
      { bucket: 'qiv-basedata' },
      await signIn('13800000001'),
    )
    // The upload claims to be HTML, yet it must come back as plain bytes, which a browser does not
    // render as a page.
    await write('qiv-basedata', config, 'text/html')
    expect((await fetch(address('/storage/qiv-basedata/03/07/1_a%20b.png'))).headers.get('content-type')).toBe(
      'application/octet-stream',
    )
  })
})

it('gives a test an account of its own, and faults that hit nobody else', async () => {
  const { phone, storeIds } = await lever('account', { like: '13800000002' })
  expect(storeIds).toHaveLength(5)
  // Faults go by phone. A sign-in has no session yet, so the server takes the phone from the
  // query.
  await lever('faults', { phone, refuse: '系统维护中' })
  const [mine, others] = await Promise.all([signIn(phone), signIn('13800000002')])
  expect([mine, !!others]).toEqual([undefined, true])
  // Pulling the lever again with nothing but the phone lifts the refusal.
  await lever('faults', { phone })
  expect((await storeList(await signIn(phone))).data.authorStoreList[0].id).toBe(storeIds[0])
})
