/*
 * Checks that an answer arriving after its buyer has gone elsewhere no longer changes the session.
 * Each entry of ways names the requests to hold, how to begin, and how to leave. For each such
 * request leaveAt signs in afresh, holds the answer, leaves, notes the state, lets the answer
 * through and expects the same state again. The journeys are generated from this table, so a new
 * entry there becomes a journey by itself.
 */
import assert from 'node:assert/strict'
import type { Page } from 'playwright-core'
import { faults, lever, onScreen, openApp, screen, signIn, tap, type Journeys } from '../app.ts'
import { onTwoPhones } from '../browser.ts'

/** Of a buyer with two malls and three stores in the first of them. */
interface Account {
  phone: string
  storeIds: string[]
}
const accountLike = (page: Page, like: string) => lever<Account>(page, 'account', { like })

/** An entry that is left while one of its answers is on its way, and where its buyer is in the end. */
interface Way {
  /**
   * Parts of request addresses. Each one gets a run of its own, so the entry is left at each of
   * these points.
   */
  steps: string[]
  /** As far as the tap that begins it. */
  enter(page: Page): Promise<void>
  /** Gives the store in which the session is now, if there is one. */
  leave(page: Page, account: Account): Promise<string>
}

const [MALL, OTHER_MALL] = ['Muvora商城', '基层诊疗馆']
const [STORE, OTHER_STORE] = ['成都武侯杏澜大药房', '成都成华百苓综合门诊部']

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).locator('visible=true')
const back = (page: Page) => page.evaluate(() => window.standInPhone.back())

async function chooseMall(page: Page, name: string) {
  await onScreen(page, 'Platform')
  await tap(page, screen(page, 'Platform').getByText(name, { exact: true }))
  await tap(page, button(page, '确认'))
}

async function chooseStore(page: Page, name: string) {
  await onScreen(page, 'StoreList')
  await tap(page, screen(page, 'StoreList').getByText(name, { exact: true }))
  await tap(page, button(page, '进入商城'))
}

async function chooseMallAndStore(page: Page) {
  await chooseMall(page, MALL)
  await chooseStore(page, STORE)
}

/**
 * This account reaches Home without choosing a mall or store, so its first id is the store to
 * expect.
 */
async function asSomebodyElse(page: Page) {
  await onScreen(page, 'Login')
  const { phone, storeIds } = await accountLike(page, '13800000001')
  await signIn(page, phone)
  await onScreen(page, 'Home')
  return storeIds[0]
}

/**
 * Requests made on the way into a store, shared by the ways that are left during that entry.
 */
const toStore = ['customer-upgrade-token', 'check-recieve-address', 'switch-division-customer']

const ways: Record<string, Way> = {
  'signing in as somebody else on the same page': {
    steps: ['customerlogin-password-login-cs', 'division/all'],
    // Nothing to do: signing in, which leaveAt does for every way, already sends both requests.
    enter: async () => {},
    leave: asSomebodyElse,
  },
  'signing out, and in as somebody else': {
    steps: ['account-customer-infos', ...toStore],
    enter: (page) => chooseMall(page, OTHER_MALL),
    async leave(page) {
      await tap(page, screen(page, 'Platform').getByLabel('返回'))
      return asSomebodyElse(page)
    },
  },
  'choosing another mall': {
    steps: ['account-customer-infos', ...toStore],
    enter: (page) => chooseMall(page, OTHER_MALL),
    async leave(page, { storeIds }) {
      await chooseMall(page, MALL)
      await chooseStore(page, STORE)
      await onScreen(page, 'Home')
      return storeIds[0]
    },
  },
  'choosing another store': {
    steps: toStore,
    enter: chooseMallAndStore,
    async leave(page, { storeIds }) {
      await chooseStore(page, OTHER_STORE)
      await onScreen(page, 'Home')
      return storeIds[1]
    },
  },
  'the back key': {
    steps: toStore,
    enter: chooseMallAndStore,
    async leave(page) {
      await back(page)
      await onScreen(page, 'Platform')
      return ''
    },
  },
  'entering a store in place of looking around': {
    steps: ['sightseer-token'],
    // Begins a visit as a tourist. If its late answer still counted, the tourist mark would be set
    // in the store entered afterwards.
    async enter(page) {
      await chooseMall(page, MALL)
      await onScreen(page, 'StoreList')
      await tap(page, '审核中')
      await onScreen(page, 'StoreAudit')
      await tap(page, '游客访问商城')
    },
    async leave(page, { storeIds }) {
      await back(page)
      await chooseStore(page, STORE)
      await onScreen(page, 'Home')
      return storeIds[0]
    },
  },
}

/**
 * Token and store are read along with the top screen, because a late answer could change the
 * session without moving the buyer.
 */
const stateOf = (page: Page) =>
  page.evaluate(() => ({
    top: window.shell.$APP.topName(),
    token: window.phone!.getPrefs('Access-Token'),
    store: window.phone!.getPrefs('Access-CustomerId'),
    isTourist: window.phone!.getPrefs('Istouristmode') === '1',
  }))

async function leaveAt(page: Page, base: string, step: string, { enter, leave }: Way) {
  // The same page can serve several steps, so the session of the run before is removed first;
  // otherwise the app could open already signed in.
  await page.evaluate(() => {
    for (const key of ['Access-Token', 'Access-CustomerId']) window.phone?.removePrefs(key)
  })
  await openApp(page, base)
  const account = await accountLike(page, '13800000002')
  // The wait is set up before anything is sent, but counts a request only once the hold is on. An
  // earlier one to the same address would have been answered already.
  const late = page.waitForRequest((request) => request.url().includes(step) && isHeld)
  let isHeld = false
  const hold = async () => {
    await faults(page, { phone: account.phone, path: step, hold: 1 })
    isHeld = true
  }
  // Signing in itself sends these two requests, so they must be held beforehand. The others are
  // held only once the mall screen stands there, to leave the sign-in undisturbed.
  const isFirst = /login-cs|division\/all/.test(step)
  if (isFirst) await hold()
  await signIn(page, account.phone)
  if (!isFirst) {
    await onScreen(page, 'Platform')
    await hold()
  }
  await enter(page)
  // Leaving before the request has gone out would test nothing, so its sending is awaited first.
  const request = await late

  const store = await leave(page, account)
  const before = await stateOf(page)
  // Makes sure that leaving worked as intended, since comparing two equally wrong states would
  // prove nothing.
  assert.deepEqual([before.store, before.isTourist], [store, false], `${step}: before the late answer`)
  // Lifting the fault lets the held answer go. It has to arrive in full before the state is
  // compared.
  await faults(page, { phone: account.phone })
  await (await request.response())!.finished()
  // By the page's own clock: a busy one takes its time to read what has come.
  await page.evaluate(() => new Promise((done) => setTimeout(done, 500)))
  assert.deepEqual(await stateOf(page), before, `${step}: after the late answer`)
}

export const journeys: Journeys = Object.fromEntries(
  Object.entries(ways).map(([name, way]) => [
    `an entry left by ${name} changes nothing any more`,
    (page, base) => onTwoPhones(page, way.steps, (phone, step) => leaveAt(phone, base, step, way)),
  ]),
)
