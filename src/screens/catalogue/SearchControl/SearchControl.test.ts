import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { nextTick, reactive } from 'vue'
import { element, elements, mount, settled, tap, unmount } from '../../../../tests/mount'
import HomeSearchRecord from '../HomeSearchRecord/HomeSearchRecord.vue'
import SearchControl from './SearchControl.vue'

/**
 * vi.mock is moved above the imports, so what its factories use has to be created by vi.hoisted to
 * exist in time.
 */
const { go, server } = vi.hoisted(() => ({ go: vi.fn(), server: { asked: [] as unknown[] } }))
vi.mock('@/shell/navigation', () => ({ _go: go, _back: vi.fn() }))
vi.mock('@/core/request', () => ({
  async readAtOnce(path: string) {
    // Reads are noted as the last part of their path, writes as a pair of that part and the body.
    server.asked.push(path.split('/').at(-1))
    return { success: true, data: [{ id: '1', searchContent: '阿莫西林' }] }
  },
  async writeAtOnce(path: string, body: unknown) {
    server.asked.push([path.split('/').at(-1), body])
    return { success: true }
  },
}))

beforeEach(() => {
  server.asked = []
})
afterEach(unmount)

it('shows its host the history, and hands over the word that is picked', async () => {
  // The update handler just records: `visibe` stays true after the pick, and the test looks at the
  // event instead.
  const host = reactive({ visibe: false, onSearch: vi.fn(), 'onUpdate:visibe': vi.fn() })
  await mount(SearchControl, host)
  expect(elements('.search-control')).toEqual([])
  // The history is requested on opening, not on mounting, so the requests have to settle before
  // the rows can be checked.
  host.visibe = true
  await settled()
  expect(element('h2').textContent).toBe('历史搜索')
  await tap('.row')
  expect(server.asked).toEqual(['history-list', ['add-history', { keyWord: '阿莫西林' }]])
  expect([host.onSearch.mock.calls, host['onUpdate:visibe'].mock.calls]).toEqual([[['阿莫西林']], [[false]]])
})

it('as a screen it stands without a history', async () => {
  await mount(SearchControl)
  expect([elements('h2').length, elements('.row').length, server.asked.length]).toEqual([1, 0, 0])
})

it('frequent words lead to their goods', async () => {
  const strip = await mount<{ init(records: { searchContent: string }[]): void }>(HomeSearchRecord)
  expect(elements('nav')).toEqual([])
  // The strip fetches nothing itself; its words come in through init, and nextTick lets the
  // buttons render.
  strip.init([{ searchContent: '血压计' }])
  await nextTick()
  await tap('button')
  expect(go).toHaveBeenCalledWith('ProductList', { keyword: '血压计' })
})
