/*
 * Checks how goods are loaded into floors, with the request module replaced by two mocks. Floors
 * are real ones from `openFloor`, and the loaders change them in place, so each test calls a
 * loader and then looks at both the floor and the requests sent. The default answers are set
 * before each test; a test overrides them for single calls or for all.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { openFloor, type HomeFloor } from './floors'

/**
 * `vi.mock` is moved above the imports, so the mocks it hands out must be hoisted too. The loaders
 * are imported after that and get the mocks.
 */
const server = vi.hoisted(() => ({ read: vi.fn(), write: vi.fn() }))
vi.mock('@/core/request', () => server)
const { loadFixed, loadGoods, loadTab } = await import('./floorGoods')

const floor = (id: string, showType: number, showStyle = 1) => openFloor({ id, showType, showStyle, storeyName: id })
const good = (data: unknown) => ({ success: true, data })
const failed = { success: false, msg: '' }
const goods = (...ids: string[]) => ids.map((id) => ({ id }))
const ids = (list: { id: string }[]) => list.map(({ id }) => id).join('')
/**
 * One string for each group request, made of the floor ids it asked for: a request for floors a
 * and b gives 'ab'.
 */
const asked = () =>
  server.write.mock.calls.map(([, questions]) =>
    ids(questions.map(({ storeyId }: { storeyId: string }) => ({ id: storeyId }))),
  )

beforeEach(() => {
  server.read.mockReset().mockResolvedValue(good([{ id: '11', name: '抗感染' }]))
  server.write
    .mockReset()
    .mockImplementation(async (_, questions: { storeyId: string }[]) =>
      good(questions.map(({ storeyId }) => ({ id: storeyId, commoditys: goods('1') }))),
    )
})

it('fetches classes first, then the goods of all floors at once', async () => {
  // Type 9 has no size in its layout, so floor c is left out of the request.
  const group = [floor('a', 4, 2), floor('b', 2), floor('c', 9)]
  // The check runs inside the mocked group request, which proves that the class tabs stood before
  // goods were asked for.
  server.write.mockImplementationOnce(async () => {
    expect(group[0].tabs.map(({ name }) => name)).toEqual(['全部分类', '抗感染'])
    // The order differs from the question and one id is unknown, so goods must be matched by id,
    // not by position.
    return good([
      { id: 'b', commoditys: goods('2') },
      { id: 'gone', commoditys: goods('3') },
      { id: 'a', commoditys: goods('1') },
    ])
  })
  await loadGoods(group)
  expect(asked()).toEqual(['ab'])
  // Show style 2 gives special type 5, and the tabs layout gives size 3.
  expect(server.write.mock.calls[0][1][0]).toMatchObject({ showType: 4, specialType: 5, size: 3 })
  expect([ids(group[0].tabs[0].commodities), ids(group[1].commodities)]).toEqual(['1', '2'])
})

it('asks again for floors without goods only, and never twice at a time', async () => {
  const group = [floor('a', 2), floor('b', 4, 3)]
  server.read.mockResolvedValue(failed)
  server.write.mockResolvedValueOnce(failed)
  // The second call finds both floors loading and sends nothing, so this pair adds one 'ab'.
  await Promise.all([loadGoods(group), loadGoods(group)])
  expect(group.map(({ state }) => state)).toEqual(['failed', 'failed'])
  await loadGoods(group)
  // Floors a and b have goods by now, which leaves c alone.
  await loadGoods([...group, floor('c', 6)])
  expect(asked()).toEqual(['ab', 'ab', 'c'])
  expect(group[1].tabs.map(({ name }) => name)).toEqual(['全部分类'])
})

it('a class keeps its goods when new ones fail to come', async () => {
  const clinic = floor('a', 4, 2)
  await loadGoods([clinic])
  const tab = clinic.tabs[1]
  // Queued after `loadGoods` has used the default answer for the classes, so these two go to the
  // two `loadTab` calls.
  server.read.mockResolvedValueOnce(good(goods('5'))).mockResolvedValueOnce(failed)
  await loadTab(clinic, tab)
  await loadTab(clinic, tab)
  expect(ids(tab.commodities)).toBe('5')
  expect(server.read).toHaveBeenLastCalledWith(
    expect.stringContaining('story-scope'),
    expect.objectContaining({ StoreyId: 'a', operationalClassifyId: '11' }),
  )
})

// In the first case good 2 comes on both pages and is shown once. In the second the server sets
// the offset to 4, and the empty answer that follows moves it on by a page, to 14.
it.each<[answers: object[], offsets: number[], shown: string]>([
  [[{ commoditys: goods('1', '2') }, { commoditys: goods('2', '3'), isHasNext: false }], [0, 10], '123'],
  [[{ commoditys: goods('1'), offset: 4, isHasNext: true }, {}, { commoditys: goods('2') }], [0, 4, 14], '12'],
])('a floor with its own list goes on where the server says: %j', async (answers, offsets, shown) => {
  const fixed: HomeFloor = floor('a', 5)
  server.read.mockReset().mockResolvedValue(failed)
  for (const answer of answers) server.read.mockResolvedValueOnce(good(answer))
  // The second call of each pair is dropped while the first is under way, so there is one read per
  // answer.
  for (const _ of answers) await Promise.all([loadFixed(fixed), loadFixed(fixed)])
  expect(server.read.mock.calls.map(([, { offset }]) => offset)).toEqual(offsets)
  expect(ids(fixed.commodities)).toBe(shown)
})
