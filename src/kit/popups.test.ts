/*
 * Runs questions, sheets and page changes together on the real page stack, with the bridge, the
 * launch and the version check replaced. Each test begins on page A with Home beneath it; `pages`
 * gives access to what a page's setup made, and `pressBack` acts as the device's back key. Time is
 * faked, so that whatever waits on a timer ends when `settle` moves the clock.
 */
import { alert, confirm } from '@/core/feedback'
import { $auth } from '@/core/session'
import QuestionLayer from './pageLayers/QuestionLayer.vue'
import { usePopup } from './usePopup'
import { createApp, h, nextTick, ref, type App, type Ref } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { NativeBridge } from '@/shell/NativeBridge'
import { _back, _go } from '@/shell/navigation'
import { initQuestions, questions } from '@/shell/questions'
import { registerScreens } from '@/shell/registry'
import { useAction, useScreen } from '@/shell/screen'
import AppRoot from '@/shell/stack/AppRoot.vue'
import { $APP } from '@/shell/stack/pageStack'

vi.mock('@/shell/launch', () => ({ launch: () => {} }))
vi.mock('@/shell/version', () => ({ checkFederationVersion: () => {} }))

type Screen = ReturnType<typeof useScreen>
/** What the page of each name has to offer, from its latest copy. */
const pages: Record<
  string,
  Screen & { sheet: Ref<boolean>; isShown: Ref<boolean>; choice: Ref<string>; action: ReturnType<typeof useAction> }
> = {}
const page = (name: string) => async () => ({
  default: {
    setup() {
      const sheet = ref(false)
      const choice = ref('')
      // A page that is opened again overwrites its entry, so a test that needs the former copy
      // must hold on to it.
      pages[name] = { ...useScreen(), sheet, isShown: usePopup(sheet), choice, action: useAction(choice) }
      return () => h('p', name)
    },
  },
})

let app: App
let pressBack = () => {}
const settle = (time = 400) => vi.advanceTimersByTimeAsync(time)
async function open(...to: Parameters<typeof _go>) {
  // Not awaited yet: an opening may need the clock to move, and waiting for it first would hang.
  const opened = _go(...to)
  await settle(1000)
  return opened
}
const names = () => $APP.history.map(({ href }) => href)
const asked = () => questions.filter(({ isOpen }) => isOpen).map(({ message }) => message)

beforeEach(async () => {
  vi.useFakeTimers()
  vi.stubGlobal('page', { isOpenFrame: false })
  vi.stubGlobal('phone', {
    onEngineEvent: (_name, handler) => {
      // Keeps the handler that is registered with the bridge; until then a press does nothing.
      pressBack = () => handler(undefined)
    },
    safeArea: { top: 0, right: 0, bottom: 0, left: 0 },
    getPrefs: () => '',
  } satisfies Partial<NativeBridge>)
  registerScreens(Object.fromEntries(['Home', 'A', 'B'].map((name) => [name, page(name)])))
  document.body.innerHTML = '<div id="app"></div>'
  initQuestions()
  app = createApp({ render: () => h(AppRoot, () => h(QuestionLayer)) })
  app.mount('#app')
  $APP.regCloseEvent()
  await open('Home')
  await open('A')
})
afterEach(async () => {
  $APP.clearAll()
  // Emptied in place, as the app holds the same array; what is left would count in the next test.
  questions.splice(0)
  $APP.state.historyOrder = []
  $APP.resetPage(0)
  // Lets pending timers run out before the app goes and real time returns.
  await settle(5000)
  app.unmount()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

it('a back closes what stands over the page, the topmost first, and only then the page', async () => {
  const { A } = pages
  A.sheet.value = true
  const answer = confirm({ message: '确定？' })
  pressBack()
  // The question stood on top, so the first back answers it with no and leaves the sheet open.
  expect([await answer, A.sheet.value, names()]).toEqual([false, true, ['Home', 'A']])
  pressBack()
  expect([A.sheet.value, names()]).toEqual([false, ['Home', 'A']])
  pressBack()
  expect(names()).toEqual(['Home'])
})

it('what a page has opened is hidden while another covers it, and goes when it goes', async () => {
  const { A } = pages
  A.sheet.value = true
  const answer = confirm({ message: '确定？' })
  await open('B')
  // The question is still open though not drawn, so that it can come back with its page.
  expect([A.isShown.value, asked()]).toEqual([false, ['确定？']])
  expect(document.querySelector<HTMLElement>('[role=dialog]')?.style.display).toBe('none')
  pressBack()
  await settle()
  expect([A.isShown.value, names()]).toEqual([true, ['Home', 'A']])
  _back()
  expect([await answer, A.sheet.value, asked()]).toEqual([false, false, []])
})

it('questions wait for each other, and one that must be answered is closed by no back and no page', async () => {
  const seen = vi.fn()
  void alert({ message: '系统升级', mustAnswer: true }).then(seen)
  const second = confirm({ message: '确定？' })
  await settle()
  const shown = () => [...document.querySelectorAll('[role=dialog]')].find(({ style }: any) => style.display !== 'none')
  expect(shown()?.textContent).toContain('系统升级')
  pressBack()
  _back()
  await settle()
  // The two backs take away page A and leave the second question answered with no; the first
  // outlives both.
  expect([seen.mock.calls.length, names(), await second]).toEqual([0, ['Home'], false])
  shown()!.querySelector('button')!.click()
  await nextTick()
  expect(seen).toHaveBeenCalledExactlyOnceWith(true)
})

it('a page that has gone asks nobody', async () => {
  const { A } = pages
  _back()
  await settle()
  // No clock has to move for this answer: the page is off the stack, and no question is opened.
  expect([await A.confirm({ message: '继续支付？' }), asked()]).toEqual([false, []])
})

it('an opening replaces the page that asked for it, and comes to nothing once the user has left that page', async () => {
  const slow = (name: string) => async () => {
    await new Promise((done) => setTimeout(done, 2000))
    return page(name)()
  }
  registerScreens({ Pay: slow('Pay'), Late: slow('Late') })
  // The last argument makes Pay take A's place. It loads for 2000 ms, and B, opened meanwhile,
  // ends up above it instead of being replaced by it.
  const paying = _go('Pay', {}, null, true)
  void _go('B')
  await settle(4000)
  expect([await paying, names()]).toEqual([true, ['Home', 'Pay', 'B']])

  const late = _go('Late', {}, null, true)
  await settle(100)
  // B asked for Late and is left before Late has loaded, so the opening gives false and Pay stays
  // on top.
  _back()
  await settle(3000)
  expect([await late, names()]).toEqual([false, ['Home', 'Pay']])
})

it('what a tap begins goes once, lets go when it fails, and is wanted only in the store and on the page of the tap', async () => {
  const { run, isBusy } = pages.A.action
  const work = vi.fn(async () => {
    throw new Error('fault')
  })
  const failing = run(work)
  // A second run during the first gives undefined and doesn't call `work`.
  expect(await run(work)).toBeUndefined()
  await expect(failing).rejects.toThrow('fault')
  expect([work.mock.calls.length, isBusy.value]).toEqual([1, false])

  const wishes: (() => boolean)[] = []
  // Never settles, so that the action can be freed by nothing but the change of choice.
  const wait = (isWanted: () => boolean) => new Promise<void>(() => wishes.push(isWanted))
  void run(wait)
  pages.A.choice.value = 'another'
  expect(isBusy.value).toBe(false)
  void run(wait)
  // The first wish was made under the old choice and has lapsed; the second still holds.
  expect(wishes.map((isWanted) => isWanted())).toEqual([false, true])

  // Two checks, since one is asked while another customer is set and the other once the login is
  // removed; covering A with B ends that one too.
  const wanted = [pages.A.begin(), pages.A.begin()]
  $auth.setCustomerId('another')
  expect(wanted[0]()).toBe(false)
  $auth.removeLoginDatas()
  expect(wanted[1]()).toBe(true)
  await open('B')
  expect(wanted[1]()).toBe(false)
})
