/*
 * Plays the server for a paged list: each request is recorded and stays open until the test
 * answers it by its index. That lets answers come late, in the wrong order or as failures, while
 * the rows and the state are checked.
 */
import { expect, it } from 'vitest'
import { usePagedList, type LoadedPage, type PageStart } from './usePagedList'

function list() {
  const asked: PageStart[] = []
  const answers: ((page: LoadedPage<string> | undefined) => void)[] = []
  const paged = usePagedList<string>((start) => {
    asked.push(start)
    return new Promise((done) => answers.push(done))
  })
  // Without a page it answers undefined, which the list takes as a failure.
  const answer = async (index: number, page?: LoadedPage<string>) => {
    answers[index](page)
    // The answer passes through several promises before the list's state changes, hence the extra
    // turns.
    await Promise.resolve()
    await Promise.resolve()
    await Promise.resolve()
  }
  return { ...paged, asked, answer }
}

// The second call comes while page 1 is loading and the last one after the end, so neither asks
// for anything. The server's offset 'x' goes along with page 2.
it('appends page after page until there are no more', async () => {
  const { items, state, isEmpty, loadMore, asked, answer } = list()
  void loadMore()
  void loadMore()
  await answer(0, { items: ['a'], hasNext: true, offset: 'x' })
  void loadMore()
  await answer(1, { items: ['b'], hasNext: false })
  void loadMore()
  expect([items.value, state.value, isEmpty.value]).toEqual([['a', 'b'], 'finished', false])
  expect(asked).toEqual([
    { page: 1, offset: 0 },
    { page: 2, offset: 'x' },
  ])
})

// The second reload makes the first one's run number stale, so 'old' changes nothing although it
// arrives last.
it('drops the answer of what was left behind', async () => {
  const { items, state, reload, answer } = list()
  void reload()
  void reload(true)
  await answer(1, { items: ['new'], hasNext: false })
  await answer(0, { items: ['old'], hasNext: true })
  expect([items.value, state.value]).toEqual([['new'], 'finished'])
})

// A failed reload leaves page 1 as the next page, so `loadMore` asks for it again and its rows
// replace the old ones. Where the server gives no offset, the number of rows held is used, here 1.
it('asks again for what has failed, and keeps the rows meanwhile', async () => {
  const { items, state, ready, reload, loadMore, asked, answer } = list()
  void reload()
  await answer(0, { items: ['a'], hasNext: true })
  void reload()
  await answer(1)
  expect([items.value, state.value, ready.value]).toEqual([['a'], 'failed', true])
  void loadMore()
  await answer(2, { items: ['b'], hasNext: true })
  expect([items.value, asked.map(({ page }) => page)]).toEqual([['b'], [1, 1, 1]])
  void loadMore()
  await answer(3)
  void loadMore()
  expect(asked.at(-1)).toEqual({ page: 2, offset: 1 })
})
