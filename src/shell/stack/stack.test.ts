import { toast } from '@/core/feedback'
import { $destoryEvt, $subscribeEvt } from '@/core/events'
import { createApp, h, nextTick, onUnmounted, type App } from 'vue'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { appHooks, provideHooks } from '@/core/appHooks'
import type { NativeBridge } from '../NativeBridge'
import { _back, _go, _goHome, homeIsListening } from '../navigation'
import { registerScreens } from '../registry'
import { useScreen, type ScreenHooks } from '../screen'
import AppRoot from './AppRoot.vue'
import { $APP } from './pageStack'

/**
 * Hoisted along with the mocks, whose factories can't reach ordinary variables of this module.
 */
const agreed = vi.hoisted(() => ({ alerts: [] as string[] }))
vi.mock('../launch', () => ({ launch: () => {} }))
vi.mock('../version', () => ({ checkFederationVersion: () => {} }))
vi.mock('@/core/feedback', () => ({
  toast: vi.fn(),
  confirm: vi.fn(),
  // Resolves at once, as if the user had tapped the button, so a failed first load is tried again
  // immediately.
  alert: async ({ message }: { message: string }) => void agreed.alerts.push(message),
}))

const heard: string[] = []
/**
 * Numbers the instances. The `#1` in a screen's text shows whether it was kept or built anew.
 */
let built = 0
let pressBack = () => {}
let app: App

const screen =
  (name: string, more: ScreenHooks = {}) =>
  async () => ({
    default: {
      props: ['text'],
      setup(props: { text?: string }) {
        const copy = ++built
        const say = (what: string) => () => void heard.push(`${name} ${what}`)
        useScreen({
          init: say('init'),
          beforeHide: say('hide'),
          beforeRemove: say('remove'),
          beforeReshow: (closed) => void heard.push(`${name} reshow ${closed}`),
          ...more,
        })
        onUnmounted(say('gone'))
        return () => h('p', `${name} ${props.text ?? ''} #${copy}`)
      },
    },
  })

/** Lets everything that has been asked for happen, slides included. */
async function settle(time = 400) {
  // 400 ms outlasts a slide of 300, so covered screens are hidden and closed ones removed by then.
  await vi.advanceTimersByTimeAsync(time)
  await nextTick()
}
async function open(...to: Parameters<typeof _go>) {
  _go(...to)
  await settle()
  // An offset of 0 closes nothing; it only clears what was last asked for, as a touch would, so
  // that the same screen can be opened again.
  $APP.resetPage(0)
}
const names = () => $APP.history.map(({ href }) => href)
const shown = () =>
  [...document.querySelectorAll<HTMLElement>('[data-screen]')]
    .filter(({ style }) => style.visibility !== 'hidden')
    .map(({ textContent }) => textContent)

function withPhone(bridge: Partial<NativeBridge>) {
  vi.stubGlobal('phone', {
    onEngineEvent: (_name: string, handler: () => void) => {
      // Keeps the latest handler alone, because `closeApp` swaps the usual back key handler for
      // the one that leaves the app.
      pressBack = handler
    },
    safeArea: { top: 0, bottom: 0 },
    ...bridge,
  })
  $APP.regCloseEvent()
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('page', { isOpenFrame: false })
  // Registering afresh also undoes a `Home` that an earlier test replaced.
  registerScreens(Object.fromEntries(['Home', 'Login', 'A', 'B', 'C'].map((name) => [name, screen(name)])))
  document.body.innerHTML = '<div id="app"></div>'
  app = createApp(AppRoot)
  app.mount('#app')
  built = heard.length = agreed.alerts.length = 0
})
afterEach(async () => {
  $APP.clearAll()
  Object.assign($APP.state, { historyOrder: [], homeIndex: 0 })
  $APP.resetPage(0)
  // Lets pending timers run out while the clock is still fake: the wait for activities and the
  // armed exit last 3000 ms each.
  await settle(5000)
  app.unmount()
  $destoryEvt('homeChangeTab')
  vi.unstubAllGlobals()
  vi.useRealTimers()
  vi.restoreAllMocks()
})

describe('opening', () => {
  // The second call finds `A` still being prepared, the third finds its name and attributes
  // unchanged. After `B`, `A` is shown again as copy #1 and hears `init`, which a newly built
  // screen doesn't.
  it('the same again does nothing, until a touch or a back has come between', async () => {
    _go('A', { text: 'x' })
    _go('A', { text: 'x' })
    await settle()
    _go('A', { text: 'x' })
    await settle()
    expect([names(), heard]).toEqual([['A'], []])
    await open('B')
    await open('A', { text: 'x' })
    expect([names(), heard, shown()]).toEqual([['A', 'B'], ['A hide', 'B hide', 'A init'], ['A x #1']])
  })

  it('a screen with other attributes is built anew, on top', async () => {
    await open('A', { text: 'x' })
    await open('B')
    await open('A', { text: 'y' })
    // `A` was copy 1 and `B` copy 2, so the rebuilt `A` is 3.
    expect([names(), shown()]).toEqual([['B', 'A'], ['A y #3']])
    expect(heard).toEqual(['A hide', 'B hide', 'A gone'])
  })

  // Each row gives the screens opened before, the one opened then, and the history expected. In
  // the second, `B` is already known: it is rebuilt on top, and `A`, which asked, stays.
  it.each([
    ['replace', ['Home', 'A'], 'B', ['Home', 'B']],
    ['replace of one that lies below', ['Home', 'B', 'A'], 'B', ['Home', 'A', 'B']],
    ['replace of the screen itself', ['Home', 'A'], 'A', ['Home', 'A']],
    ['Home, from any depth', ['Home', 'A', 'B', 'C'], 'Home', ['Home']],
  ])('%s', async (_, before, name, after) => {
    for (const one of before) await open(one)
    await open(name, {}, null, name !== 'Home')
    expect([names(), shown()]).toEqual([after, [expect.stringContaining(name)]])
    // Counts the views too, since one that has left the history could still stand in the DOM.
    expect(document.querySelectorAll('.stack > .viewer')).toHaveLength(after.length)
  })

  it('screens come in the order in which they were asked for, and none waits for ever', async () => {
    const former = appHooks.checkAndUpdateActivity
    provideHooks({
      checkAndUpdateActivity: (done, _failed, name) => {
        // `A` never gets an answer and has to wait out the 3000 ms. `B` is ready at once but
        // queues behind it, so at 2900 there is neither, and at 3400 both.
        if (name !== 'A') done()
      },
    })
    _go('A')
    _go('B')
    await settle(2900)
    expect(names()).toEqual([])
    await settle(500)
    expect(names()).toEqual(['A', 'B'])
    provideHooks({ checkAndUpdateActivity: former })
  })

  it('an unknown name is refused, names are known in their other forms, and faults of one screen keep nobody from the next', async () => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
    const throws = () => {
      throw new Error('fault')
    }
    registerScreens({ Broken: screen('Broken', { beforeHide: throws }), Lost: async () => throws() })
    await open('Nobody')
    expect([names(), warn.mock.lastCall]).toEqual([[], ['没有名为 Nobody 的页面']])
    await open('broken')
    await open('Lost')
    // `Broken` is still there, so the failed load ends in a toast, not in an alert that asks for
    // another try.
    expect([names(), vi.mocked(toast).mock.lastCall]).toEqual([['Broken'], ['页面加载失败，请检查你的网络设置']])
    _go('A')
    // Opening `A` calls the throwing `beforeHide` of `Broken`. The fault comes out while the
    // timers advance, so it is `settle` that rejects.
    await expect(settle()).rejects.toThrow('fault')
    await settle()
    expect(names()).toEqual(['Broken', 'A'])
  })

  it("a first screen that can't be fetched is asked for again", async () => {
    vi.spyOn(console, 'warn').mockImplementation(() => {})
    let tries = 0
    registerScreens({
      Home: async () => {
        // Tries 1 and 2 fail with an empty history, which makes two alerts; the third succeeds.
        if (++tries < 3) throw new Error('offline')
        return screen('Home')()
      },
    })
    await open('Home')
    expect([names(), agreed.alerts.length]).toEqual([['Home'], 2])
  })
})

describe('the way back', () => {
  it('follows the visits, not the order in which screens were built', async () => {
    for (const name of ['Home', 'A', 'B', 'C']) await open(name)
    // The visits are now Home, A, B, C, A, so the way back from `A` leads to `C`, then to `B`.
    await open('A')
    heard.length = 0
    _back(true)
    await settle()
    expect([names(), shown(), heard]).toEqual([
      ['Home', 'B', 'C'],
      [expect.stringContaining('C')],
      ['A remove', 'C reshow A', 'A gone'],
    ])
    // Without `true` no hooks are called, so `C` is merely unmounted.
    _back()
    await settle()
    expect([names(), heard.slice(3)]).toEqual([['Home', 'B'], ['C gone']])
  })

  it('a screen that is taken out from below leaves the others as they are', async () => {
    for (const name of ['Home', 'A', 'B']) await open(name)
    $APP.removePage('A')
    // The double space is the empty `text` between name and number.
    expect([names(), shown()]).toEqual([['Home', 'B'], ['B  #3']])
    $APP.removePage('B')
    await settle()
    expect(shown()).toEqual(['Home  #1'])
  })

  it('ends with two presses, unless the user goes on; Home shows its first tab before', async () => {
    const said = { toast: vi.fn(), closeApp: vi.fn() }
    withPhone({ appName: 'Muvora', ...said })
    const tabs = vi.fn()
    $subscribeEvt('homeChangeTab', tabs)
    await open('Home')
    // On any tab but the first, a press sends `homeChangeTab` and says nothing about leaving.
    $APP.homeIndex = 3
    pressBack()
    expect([tabs.mock.lastCall?.[0].activeTab, said.toast.mock.calls.length]).toEqual([0, 0])
    $APP.homeIndex = 0
    pressBack()
    expect(said.toast.mock.lastCall?.[0]).toBe('再按一次返回键退出Muvora')
    // Opening a screen disarms the exit, so the next press goes back to `Home` instead of closing
    // the app.
    await open('A')
    pressBack()
    await settle()
    expect([names(), said.closeApp.mock.calls.length]).toEqual([['Home'], 0])
    pressBack()
    // 3100 ms is past the 3000 for which the exit stays armed. The press after it only arms again,
    // and the one after that closes.
    await settle(3100)
    pressBack()
    expect(said.closeApp).not.toHaveBeenCalled()
    pressBack()
    expect(said.closeApp).toHaveBeenCalledOnce()
  })

  it('belongs to a foreign page while one is open', async () => {
    withPhone({})
    await open('Home')
    await open('A')
    // `onBackKey` returns at once while this is set.
    page.isOpenFrame = true
    pressBack()
    expect(names()).toEqual(['Home', 'A'])
  })
})

it('Home hears of its tab as soon as it listens', async () => {
  const tabs = vi.fn()
  registerScreens({ Home: screen('Home') })
  await open('A')
  // Nobody listens for the tab yet; it has to be kept until `homeIsListening` is called.
  _goHome(3, { text: 'x' })
  await settle()
  $subscribeEvt('homeChangeTab', tabs)
  homeIsListening(true)
  expect(tabs.mock.calls.map(([{ activeTab, animation, params }]) => [activeTab, animation, params])).toContainEqual([
    3,
    false,
    { text: 'x' },
  ])
})

it('a later step is taken only by the screen on top', async () => {
  const step = vi.fn()
  registerScreens({
    Slow: async () => ({
      default: {
        setup() {
          useScreen().later(1000, step)
          return () => null
        },
      },
    }),
  })
  await open('Home')
  await open('Slow')
  // Goes back before the 1000 ms are over, so the step must be dropped although its time comes
  // during the wait.
  _back()
  await settle(2000)
  expect(step).not.toHaveBeenCalled()
  await open('Slow')
  await settle(1000)
  expect(step).toHaveBeenCalledOnce()
})
