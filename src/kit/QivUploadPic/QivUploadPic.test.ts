/*
 * Runs the picture uploader against a mocked upload call, `oss`, and a mocked toast. `props` plays
 * the parent: the component's updates of the list are written back into it, so that the outcome
 * can be read from `props.list`. A case mounts with `show`, then chooses files or taps, and waits
 * until the states have moved on.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { element, elements, mount, settled, tap, unmount } from '../../../tests/mount'
import QivUploadPic from './QivUploadPic.vue'

/**
 * Hoisted, since `vi.mock` is lifted above the imports and its factory would otherwise meet
 * `toast` before it is set.
 */
const toast = vi.hoisted(() => vi.fn())
vi.mock('@/core/feedback', () => ({ toast, confirm: vi.fn() }))

const props = reactive<{ list: unknown[]; [key: string]: unknown }>({ list: [] })
const onChangeArr = vi.fn()
const oss = vi.fn()
const show = (more: Record<string, unknown> = {}) => {
  // Options of an earlier mount, such as a limit, must not linger in the shared object.
  for (const key of Object.keys(props)) delete props[key]
  Object.assign(
    props,
    {
      list: [],
      oss,
      onChangeArr,
      'onUpdate:list': (list: unknown[]) => {
        props.list = list
      },
    },
    more,
  )
  return mount(QivUploadPic, props)
}

async function choose(...names: string[]) {
  const input = element<HTMLInputElement>('input[type=file]')
  // An input's `files` doesn't accept an array by assignment, so a property is laid over it;
  // configurable, so that a second choice on the same input can replace it.
  Object.defineProperty(input, 'files', {
    value: names.map((name) => new File(['x'], name, { type: 'image/jpeg' })),
    configurable: true,
  })
  input.dispatchEvent(new Event('change'))
  await settled()
}
const states = () => (props.list as { status?: string; url?: string }[]).map(({ status, url }) => status ?? url)
const uploadTile = () => elements('.van-uploader__input-wrapper').filter((tile) => tile.style.display !== 'none').length

beforeEach(() => {
  oss.mockResolvedValue('http://a/new.jpg')
})
afterEach(() => {
  unmount()
  delete window.phone
  vi.clearAllMocks()
})

test("shows each picture's way from choosing to done or failed", async () => {
  let finish = (_address: string) => {}
  oss.mockReturnValueOnce(
    new Promise((done) => {
      // Holds the upload open until the test hands in an address; the state in between could not
      // be seen otherwise.
      finish = done
    }),
  )
  await show()
  await choose('a.jpg')
  await vi.waitFor(() => expect(states()).toEqual(['uploading']))
  expect(element('.van-uploader__mask').textContent).toBe('上传中...')
  finish('http://a/a.jpg')
  await settled()
  expect(props.list).toMatchObject([{ status: 'done', url: 'http://a/a.jpg' }])
  // An empty address counts as a failure, and `onChangeArr` is called for it as well.
  oss.mockResolvedValueOnce('')
  await choose('b.jpg')
  await vi.waitFor(() => expect(states()).toEqual(['done', 'failed']))
  expect(element('.van-uploader__mask').textContent).toBe('上传失败')
  expect(onChangeArr).toHaveBeenCalledTimes(2)
})

test('keeps to its limit and gives back what is left after a deletion', async () => {
  await show({ list: ['http://a/1', 'http://a/2'], limit: 3, multiple: true })
  // Two of three places are taken: one of the two files gets in, and one toast answers for the
  // other.
  await choose('a.jpg', 'b.jpg')
  await vi.waitFor(() => expect(props.list).toHaveLength(3))
  expect(toast).toHaveBeenCalledExactlyOnceWith('只能上传3张图片')
  await choose('c.jpg')
  expect([props.list.length, toast.mock.calls.length, uploadTile()]).toEqual([3, 2, 0])
  await tap('.van-uploader__preview-delete')
  expect(onChangeArr).toHaveBeenLastCalledWith([
    expect.objectContaining({ url: 'http://a/2' }),
    expect.objectContaining({ status: 'done' }),
  ])
})

test('reads a file only once its gate lets it through', async () => {
  const beforeCall = vi.fn()
  await show({ beforeCall })
  await choose('a.jpg')
  expect(props.list).toEqual([])
  // The gate's first argument is what lets the file through; until it is called the list stays
  // empty.
  beforeCall.mock.calls[0][0]()
  await vi.waitFor(() => expect(states()).toEqual(['done']))
})

test.each([
  [{ readonly: true }, 1, 0],
  [{ readonly: true, isShowEmity: false }, 0, 0],
  [{ disabled: true, list: ['http://a/1'] }, 0, 0],
  [{ list: ['http://a/1'] }, 1, 1],
])('with %o it has %i tile to add and %i cross', async (more, tiles, crosses) => {
  await show(more)
  expect([uploadTile(), elements('.van-uploader__preview-delete').length]).toEqual([tiles, crosses])
})

test('asks for the permissions at once, and again at a tap', async () => {
  let granted = false
  const requestPermissions = vi.fn(async (names: string[]) => names.map((name) => ({ name, granted })))
  window.phone = {
    systemType: 'ios',
    checkPermissions: (names: string[]) => names.map((name) => ({ name, granted: false })),
    requestPermissions,
  } as never
  await show({ isClickGetPermission: true })
  expect(requestPermissions).not.toHaveBeenCalled()
  await show()
  // The mount before asked for nothing, as it waits for a tap, so this one call is the second
  // mount's.
  expect(requestPermissions).toHaveBeenCalledExactlyOnceWith(['camera', 'photos-w', 'storage-w'])
  await tap('.permission')
  expect(toast).toHaveBeenLastCalledWith('请开启权限后再试')
  granted = true
  const chooser = vi.spyOn(element<HTMLInputElement>('input[type=file]'), 'click')
  await tap('.permission')
  // Once the permission is granted the layer goes, and the same tap opens the file chooser.
  expect([elements('.permission').length, chooser.mock.calls.length]).toEqual([0, 1])
})
