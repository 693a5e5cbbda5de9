/*
 * Mounts the kit's components one at a time in an app of their own and drives them as a parent and
 * a user would: through exposed methods, and through taps and events on the elements. `show`
 * returns what the component exposes, and `settled` lets the redraws pass before anything is read.
 * Unmounting after each test keeps one component's elements from answering the next one's
 * selectors.
 */
import { usePagedList, type LoadedPage } from '@/core/usePagedList'
import { closeOpenPopups } from '@/shell/popups'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp, h, nextTick, type App, type Component } from 'vue'
import CommonPopup from './CommonPopup/CommonPopup.vue'
import IDialog from './IDialog/IDialog.vue'
import QivPagedList from './QivPagedList/QivPagedList.vue'
import QivScroll from './QivScroll/QivScroll.vue'
import QivSearchBar from './QivSearchBar/QivSearchBar.vue'

let app: App | undefined

/** Puts a component into the page and gives back what a parent reaches through its reference. */
async function show<T>(component: Component, props: Record<string, unknown> = {}): Promise<T> {
  let exposed: unknown
  app = createApp({
    render: () =>
      h(component, {
        ...props,
        ref: (instance: unknown) => {
          // Vue calls this with null when the component goes, and the function is a new one at
          // each redraw; `??=` keeps the first instance.
          exposed ??= instance
        },
      }),
  })
  app.mount(document.body.appendChild(document.createElement('div')))
  await settled()
  return exposed as T
}
const settled = async () => {
  for (let turn = 0; turn < 4; turn++) await nextTick()
}
const element = <E extends HTMLElement>(selector: string) => document.querySelector<E>(selector)
async function tap(selector: string) {
  element(selector)!.click()
  await settled()
}
/** Once it has slid away. */
const closed = (selector: string) => vi.waitFor(() => expect(element(selector)?.style.display).toBe('none'))

beforeEach(() => {
  vi.stubGlobal('scrollTo', () => {})
})
afterEach(() => {
  app?.unmount()
  document.body.innerHTML = ''
})

test('a pop-up stays open until its screen or its cross closes it', async () => {
  const [onSure, onCancel] = [vi.fn(), vi.fn()]
  const popup = await show<{ toggleState(): void }>(CommonPopup, { title: '规则', onSure, onCancel })
  popup.toggleState()
  await settled()
  // Neither tap closes the pop-up: the button reports and leaves the closing to the parent, the
  // overlay does nothing.
  await tap('footer button')
  await tap('.van-overlay')
  expect(onSure).toHaveBeenCalledTimes(1)
  expect(element('.qiv-sheet')?.style.display).toBe('')
  await tap('[aria-label=关闭]')
  expect(onCancel).toHaveBeenCalledTimes(1)
  await closed('.qiv-sheet')

  popup.toggleState()
  await settled()
  expect(element('.qiv-sheet')?.style.display).toBe('')
  // Works without a reference to the pop-up, and has to reach one that was opened a second time.
  closeOpenPopups()
  await closed('.qiv-sheet')
})

test('a dialog gives back the value that it was opened with', async () => {
  const [onConfirm, onCancel] = [vi.fn(), vi.fn()]
  const dialog = await show<{ iShow(value: string): void }>(IDialog, { msg: '请选择', onConfirm, onCancel })
  dialog.iShow('beginTime')
  await settled()
  await tap('.qiv-dialog footer :last-child')
  expect(onConfirm).toHaveBeenCalledWith('beginTime')
  dialog.iShow('endTime')
  await settled()
  await tap('.qiv-dialog .cancel')
  // A cancel carries no value, and 'endTime' is never reported.
  expect(onCancel).toHaveBeenCalledWith()
  expect(onConfirm).toHaveBeenCalledTimes(1)
})

test('a search box reports whole words, and hides its button while it is empty', async () => {
  const heard: unknown[][] = []
  const on =
    (name: string) =>
    (...args: unknown[]) =>
      void heard.push([name, ...args])
  await show(QivSearchBar, { onChange: on('change'), onSearch: on('search'), onClear: on('clear') })
  const field = element<HTMLInputElement>('input')!
  expect(element('.go')).toBeNull()

  field.value = 'amox'
  // While an input method is composing, 'amox' is half a word: neither the input nor the browser's
  // own bubbling change may be heard as the component's `change`.
  field.dispatchEvent(new InputEvent('input', { isComposing: true }))
  field.dispatchEvent(new Event('change', { bubbles: true }))
  expect(heard).toEqual([])
  field.value = '阿莫西林'
  field.dispatchEvent(new Event('compositionend'))
  await settled()
  element('form')!.dispatchEvent(new Event('submit'))
  await tap('[aria-label=清空]')
  // Clearing reports the empty text first and then itself.
  expect(heard).toEqual([['change', '阿莫西林'], ['search', '阿莫西林'], ['change', ''], ['clear']])
})

test('a pull-to-refresh list is open for more, finished, empty or failed, as its screen says', async () => {
  const [onOnRefresh, onOnLoad] = [vi.fn(), vi.fn()]
  // Vue puts its own `on` before an event's name, hence the doubled one.
  const list = await show<{ endBySize(size: { count: number; num: number }): void; error(): void }>(QivScroll, {
    onOnRefresh,
    onOnLoad,
  })
  expect(onOnRefresh).toHaveBeenCalledTimes(1)
  const says = async (text: string) => {
    await settled()
    return document.body.textContent?.includes(text)
  }
  list.endBySize({ count: 25, num: 20 })
  expect(await says('没有更多了')).toBe(false)
  // 20 of 25 leaves more to load, 25 of 25 is the end, and 0 of 0 is an empty list.
  list.endBySize({ count: 25, num: 25 })
  expect(await says('没有更多了')).toBe(true)
  list.endBySize({ count: 0, num: 0 })
  expect(await says('当前没有客户～')).toBe(true)
  list.endBySize({ count: 25, num: 20 })
  list.error()
  expect(await says('请求失败，点击重新加载')).toBe(true)
})

test('a paged list loads its first page, and a failed one again when asked', async () => {
  // An undefined answer stands for a failed load; the tap on the button takes the second one.
  const answers: (LoadedPage<string> | undefined)[] = [undefined, { items: ['阿莫西林'], hasNext: false }]
  const list = usePagedList(async () => answers.shift())
  await show(QivPagedList, { list })
  await settled()
  expect(element('.van-button')?.textContent).toBe('重新加载')
  await tap('.van-button')
  await settled()
  expect(element('footer')?.textContent).toBe('没有更多了')
})
