/*
 * Checks permissions, picture picking and upload against a fake phone bridge, with the toast and
 * the upload replaced by mocks. Before each test the bridge is an Android phone that holds no
 * permission, grants whatever it is asked for and returns one small picture. A test then changes
 * `granted`, `willGrant` or a single mocked answer to reach another branch. The last test removes
 * the bridge, so that the page's own file chooser has to do the work.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { _dataURLtoFile, _file, _requestPower } from './device'
import type { Permission } from './NativeBridge'
import { topLineState } from './topLine'

/**
 * Vitest moves `vi.mock` above the imports, so the functions that its factories use must be
 * hoisted along with it.
 */
const toast = vi.hoisted(() => vi.fn())
const uploadToOss = vi.hoisted(() => vi.fn())
vi.mock('@/core/feedback', () => ({ toast, confirm: vi.fn() }))
vi.mock('./upload', () => ({ uploadToOss, UPLOAD_FAILED: '图片上传失败，请重试' }))

/**
 * Six bytes, the first of them above 127, so that a conversion which treated them as text would be
 * noticed.
 */
const PICTURE = `data:image/png;base64,${btoa('\x89PNG\r\n')}`
let granted: Permission[]
let willGrant: boolean
let bridge: Record<string, any>

beforeEach(() => {
  granted = []
  willGrant = true
  bridge = {
    systemType: 'android',
    actionSheet: vi.fn(async () => 2),
    checkPermissions: (names: Permission[]) => names.map((name) => ({ name, granted: granted.includes(name) })),
    requestPermissions: vi.fn(async (names: Permission[]) => {
      // Noted while the request is still open, because the note has been taken down again by the
      // time `_requestPower` ends.
      bridge.noteWhileAsking = topLineState.content
      return names.map((name) => ({ name, granted: willGrant }))
    }),
    takePicture: vi.fn(async () => PICTURE),
  }
  window.phone = bridge as never
  uploadToOss.mockResolvedValue('http://store.example/a.jpg')
})
afterEach(() => {
  delete window.phone
  vi.clearAllMocks()
})

const picked = vi.fn()
/**
 * A timer fires only after the promise callbacks that are already waiting, which lets the upload
 * started by the change event come to its end.
 */
const settled = () => new Promise((done) => setTimeout(done))

it('turns a data address into a file', async () => {
  const file = _dataURLtoFile(PICTURE, 'a.png')
  expect([file.name, file.type, file.size]).toEqual(['a.png', 'image/png', 6])
  expect([...new Uint8Array(await file.arrayBuffer())]).toEqual([0x89, 0x50, 0x4e, 0x47, 13, 10])
})

it('asks only for what is missing, and says what for', async () => {
  granted = ['camera']
  const [ok, no] = [vi.fn(), vi.fn()]
  await _requestPower('camera', '用于拍照', ok, no)
  expect(bridge.requestPermissions).not.toHaveBeenCalled()
  await _requestPower(['camera', 'photos'], '用于拍照', ok, no)
  expect(bridge.requestPermissions).toHaveBeenCalledWith(['photos'])
  expect(bridge.noteWhileAsking).toBe('用于拍照')
  expect(ok).toHaveBeenCalledTimes(2)
  // A request that brings no answer at all has to count as a refusal, and the note has to go in
  // that case too.
  bridge.requestPermissions.mockResolvedValue(undefined)
  await _requestPower('location', '', ok, no)
  expect(no).toHaveBeenCalledOnce()
  expect(topLineState.visible).toBe(false)
})

it('uploads what the user has picked on the phone', async () => {
  await _file(picked, '', undefined, false, 'qiv-basedata', true)
  // The sheet's default answer 2 leads to the album, so the camera is not among the permissions
  // asked for.
  expect(bridge.requestPermissions).toHaveBeenCalledWith(['photos', 'image-r', 'storage-r'])
  expect(bridge.takePicture).toHaveBeenCalledWith(expect.objectContaining({ source: 'album', quality: 90 }))
  const [{ file }, ...rest] = uploadToOss.mock.calls[0]
  expect(file.name).toMatch(/000\.jpg$/)
  expect(rest).toEqual(['qiv-basedata', true])
  expect(picked).toHaveBeenCalledExactlyOnceWith('http://store.example/a.jpg')
})

it('offers no album when only the camera counts', async () => {
  await _file(picked, '', undefined, true)
  expect(bridge.actionSheet).not.toHaveBeenCalled()
  expect(bridge.takePicture).toHaveBeenCalledWith(expect.objectContaining({ source: 'camera' }))
})

it('ends without a picture when the user cancels, and says why when something stands in the way', async () => {
  // Answer 3 ends the choice before a permission is requested; the next case gets that far, but no
  // picture comes back.
  bridge.actionSheet.mockResolvedValueOnce(3)
  await _file(picked)
  expect(bridge.requestPermissions).not.toHaveBeenCalled()
  bridge.takePicture.mockResolvedValueOnce(undefined)
  await _file(picked)
  expect(uploadToOss).not.toHaveBeenCalled()
  expect(toast).not.toHaveBeenCalled()

  willGrant = false
  await _file(picked)
  expect(toast).toHaveBeenLastCalledWith('请开启权限后再试')
  willGrant = true
  // An empty address is how the mocked upload reports failure, and `_file` must turn it into a
  // toast instead of handing it over.
  uploadToOss.mockResolvedValueOnce('')
  await _file(picked)
  expect(toast).toHaveBeenLastCalledWith('图片上传失败，请重试')
  expect(picked).not.toHaveBeenCalled()
})

it("uses the page's own chooser in a browser, the same one after a cancelled choice", async () => {
  delete window.phone
  // Stubbed, so that no real chooser opens and the clicks can be counted.
  const click = vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(() => {})
  void _file(picked)
  const chooser = document.querySelector<HTMLInputElement>('#ImageHandler')!
  expect(chooser.accept).toBe('image/*')
  void _file(picked, 'image/png')
  expect(document.querySelectorAll('#ImageHandler')).toHaveLength(1)
  expect([chooser.accept, click.mock.calls.length]).toEqual(['image/png', 2])

  const file = new File(['x'], 'a.png', { type: 'image/png' })
  // `files` accepts only a real `FileList`, so a property of the element's own hides it.
  Object.defineProperty(chooser, 'files', { value: [file] })
  chooser.dispatchEvent(new Event('change'))
  await settled()
  expect(uploadToOss).toHaveBeenCalledExactlyOnceWith({ file }, undefined, undefined)
  expect(picked).toHaveBeenCalledOnce()
  expect(document.querySelector('#ImageHandler')).toBeNull()
  click.mockRestore()
})
