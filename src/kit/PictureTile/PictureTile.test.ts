/*
 * Drives the two picture tiles, IFile and QivUploader, by tapping their mounted markup while the
 * device, the picture picker and the toast are mocks. IFile passes its settings to `_file` and
 * learns the address through a callback, which the test calls itself. QivUploader awaits
 * `pickPicture` and then the `oss` function it gets as a prop, so its tests steer it by what those
 * two promises give.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { element, elements, mount, settled, tap, unmount } from '../../../tests/mount'
import IFile from '../IFile/IFile.vue'
import QivUploader from '../QivUploader/QivUploader.vue'

/**
 * Vitest moves `vi.mock` above the imports, so the mocks its factories refer to must be hoisted
 * too, or they would not exist yet.
 */
const toast = vi.hoisted(() => vi.fn())
const _file = vi.hoisted(() => vi.fn())
const pickPicture = vi.hoisted(() => vi.fn())
vi.mock('@/core/feedback', () => ({ toast }))
vi.mock('@/shell/device', () => ({ _file }))
vi.mock('@/shell/pickPicture', () => ({ pickPicture }))

const file = new File(['x'], 'a.jpg', { type: 'image/jpeg' })
const [onChange, onOnClear] = [vi.fn(), vi.fn()]
beforeEach(() => {
  pickPicture.mockResolvedValue(file)
})
afterEach(() => {
  unmount()
  vi.clearAllMocks()
})

test('IFile hands its settings on and reports the address', async () => {
  await mount(IFile, {
    bucket: 'qiv-basedata',
    onlycamera: true,
    isCompress: true,
    clearAble: true,
    onChange,
    onOnClear,
  })
  await tap('.clear')
  expect(onOnClear).toHaveBeenCalledOnce()
  expect(_file).not.toHaveBeenCalled()
  await tap('.pick')
  expect(_file).toHaveBeenCalledExactlyOnceWith(expect.any(Function), '', undefined, true, 'qiv-basedata', true)
  // The first argument is the tile's own callback; calling it stands for a finished upload.
  _file.mock.calls[0][0]('http://a/b.jpg')
  expect(onChange).toHaveBeenCalledExactlyOnceWith('http://a/b.jpg')
})

test('a read-only tile shows its picture and ignores taps; a gate decides when to open', async () => {
  await mount(IFile, { bg: 'http://a/b.jpg', readonly: true })
  await tap('.pick')
  expect([element<HTMLImageElement>('img').src, element('.pick').textContent]).toEqual(['http://a/b.jpg', ''])
  const beforeCall = vi.fn()
  await mount(IFile, { beforeCall })
  await tap('.pick')
  expect(_file).not.toHaveBeenCalled()
  // The gate is handed the opener: nothing opens until the gate calls it.
  beforeCall.mock.calls[0][0]()
  expect(_file).toHaveBeenCalledOnce()
})

test("QivUploader uploads by the screen's own function and can be used again after a failure", async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const oss = vi
    .fn()
    .mockResolvedValueOnce('')
    .mockRejectedValueOnce(new Error('down'))
    .mockResolvedValueOnce(undefined)
    .mockResolvedValue('http://a/b.jpg')
  await mount(QivUploader, { oss, bucket: '', customerId: 7, onlycamera: true, onChange })
  // Toasts counted after three taps: the empty address brings the first, the rejected upload the
  // second, and `undefined` adds none, so the count stays at 2.
  for (const told of [1, 2, 2]) {
    await tap('.pick')
    expect(toast).toHaveBeenCalledTimes(told)
  }
  expect(onChange).not.toHaveBeenCalled()
  await tap('.pick')
  expect(oss).toHaveBeenLastCalledWith({ file })
  expect(pickPicture).toHaveBeenLastCalledWith(expect.objectContaining({ cameraOnly: true, owner: 7, width: 750 }))
  expect(onChange).toHaveBeenCalledExactlyOnceWith('http://a/b.jpg')
})

test('QivUploader takes no second picture while one is on its way, and none when cancelled', async () => {
  let finish = (_address: string) => {}
  const oss = vi.fn(
    () =>
      new Promise<string>((done) => {
        finish = done
      }),
  )
  await mount(QivUploader, { oss, bucket: '', onChange })
  // `undefined` is a cancelled choice, for one tap; the taps after it get the file from
  // `beforeEach` again.
  pickPicture.mockResolvedValueOnce(undefined)
  await tap('.pick')
  expect(oss).not.toHaveBeenCalled()
  await tap('.pick')
  await tap('.pick')
  // The upload of the first of these two taps is still pending at the second, so `oss` has one
  // call and one busy mark shows.
  expect([oss.mock.calls.length, elements('.busy').length]).toEqual([1, 1])
  finish('http://a/b.jpg')
  await settled()
  expect(elements('.busy')).toHaveLength(0)
})
