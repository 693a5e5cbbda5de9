/*
 * Tests `uploadToOss` and `objectKeys` with settings, server answers, messages and compression
 * mocked, and `fetch` replaced by a recorder. Each test steers the outcome through `codes` (the
 * server's compression settings) and `storeAnswers` (whether the storage accepts), then checks the
 * returned address, the messages and what landed in `sent`. The clock stands still, which makes
 * the time in the keys predictable.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { objectKeys, uploadToOss, type Bucket } from './upload'

/**
 * `vi.mock` factories are moved above the imports, so the mocks they use must be hoisted too.
 */
const toast = vi.hoisted(() => vi.fn())
const read = vi.hoisted(() => vi.fn())
const compressPicture = vi.hoisted(() => vi.fn())
vi.mock('@/core/feedback', () => ({ toast }))
vi.mock('@/core/request', () => ({ read }))
vi.mock('@/core/settings', () => ({
  settings: { VUE_APP_BASE_PICTURES: 'https://base.pictures.example', VUE_APP_GOODS_PICTURES: '' },
}))
vi.mock('./compressPicture', () => ({ compressPicture }))

const MB = 1024 * 1024
const picture = (name = 'photo.jpg', type = 'image/jpeg', size = 1000) => {
  const file = new File(['x'], name, { type })
  // Overrides the size of a one-byte file, so limits of many megabytes can be tried without
  // allocating them.
  Object.defineProperty(file, 'size', { value: size })
  return { file }
}

let codes: Record<string, unknown>
let sent: { method: string; url: string; body: unknown }[]
let storeAnswers: boolean

beforeEach(() => {
  // Only `Date` is faked; real timers keep running. Months count from 0, so this is March 7 and
  // the folder is `03/07`.
  vi.useFakeTimers({ now: new Date(2024, 2, 7, 18, 20), toFake: ['Date'] })
  codes = {}
  sent = []
  storeAnswers = true
  // A code that is missing from `codes` is answered without success, which `configured` turns into
  // NaN.
  read.mockImplementation(async (path: string, { code, bucket }: Record<string, string>) =>
    path === '/api/oss/config'
      ? {
          success: true,
          data: {
            endpoint: 'http://store.example',
            bucket,
            accessKeyId: 'key',
            securityToken: 'token',
            expiration: '',
          },
        }
      : { success: code in codes, data: codes[code] },
  )
  vi.stubGlobal('fetch', async (url: string, { method, body }: RequestInit) => {
    sent.push({ method: method!, url, body })
    return { ok: storeAnswers, status: storeAnswers ? 200 : 500 }
  })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  // Clears recorded calls, on which the later check that `toast` was not called depends.
  vi.clearAllMocks()
})

describe('uploadToOss', () => {
  it('stores the picture and its thumbnail, and gives the address', async () => {
    const time = Date.now()
    // The key holds exactly `time` only because this is the first upload in the file. The module
    // remembers the last moment it used, so under the same frozen clock later uploads get later
    // milliseconds.
    expect(await uploadToOss(picture())).toBe(`http://store.example/qiv-cualifications/03/07/${time}_photo.jpg`)
    expect(sent.map(({ method, url }) => `${method} ${url}`)).toEqual([
      `PUT http://store.example/qiv-cualifications/03/07/${time}_photo.jpg`,
      `POST http://store.example/qiv-cualifications/03/07/${time}_photo_s.jpg?from=03%2F07%2F${time}_photo.jpg&style=style%2Fdefault`,
    ])
  })

  // The goods bucket has an empty domain in the mocked settings, so its address stays as the
  // storage gave it.
  it.each<[Bucket, string]>([
    ['qiv-basedata', 'https://base.pictures.example'],
    ['qiv-good-skus', 'http://store.example'],
  ])('shows pictures of %s from %s', async (bucket, domain) => {
    expect((await uploadToOss(picture(), bucket))?.startsWith(`${domain}/${bucket}/03/07/`)).toBe(true)
  })

  // `Date.now()` is the same for all three, so the addresses differ only because each key moves
  // one millisecond past the last.
  it('gives pictures of one name that are uploaded together addresses of their own', async () => {
    const addresses = await Promise.all([1, 2, 3].map(() => uploadToOss(picture())))
    expect(new Set(addresses).size).toBe(3)
  })

  it('says why it refuses a picture, and gives nothing', async () => {
    expect(await uploadToOss(picture('a.webp', 'image/webp'))).toBeUndefined()
    expect(toast).toHaveBeenLastCalledWith('文件格式不对')
    expect(await uploadToOss(picture('a.jpg', 'image/jpeg', 10 * MB + 1))).toBeUndefined()
    expect(toast).toHaveBeenLastCalledWith('单张图片不能超过10M')
    expect(sent).toEqual([])
    // Exactly 10 MB still passes; one byte more was refused above.
    expect(await uploadToOss(picture('a.jpg', 'image/jpeg', 10 * MB))).toBeTruthy()
  })

  it('gives an empty text when the storage is closed or fails', async () => {
    vi.spyOn(console, 'warn').mockImplementation(() => {})
    // First the storage refuses and the error is caught, with a warning; then the configuration
    // itself is denied, which returns before anything is sent.
    storeAnswers = false
    expect(await uploadToOss(picture())).toBe('')
    read.mockResolvedValue({ success: false })
    expect(await uploadToOss(picture())).toBe('')
    expect(toast).not.toHaveBeenCalled()
  })

  // Twelve MB at a ratio of 0.5 gives a target of 6 MB, also when the settings arrive as texts.
  // Without a size setting the threshold is 1 MB. Ratios of 0 and 1 lie outside the permitted
  // range, and 2 MB does not exceed a threshold of 2, so those originals go out unchanged. The 12
  // MB files pass because the 10 MB limit is not applied when compression is asked for.
  it.each([
    [12, { CompressRatioSize: '2', CompressRatio: '0.5' }, 6],
    [12, { CompressRatio: 0.5 }, 6],
    [12, { CompressRatioSize: 2, CompressRatio: 1 }, undefined],
    [12, { CompressRatioSize: 2, CompressRatio: 0 }, undefined],
    [2, { CompressRatioSize: 2, CompressRatio: 0.5 }, undefined],
  ])('compresses %s MB with %o to %s MB', async (size, settings, wanted) => {
    codes = settings
    const original = picture('a.jpg', 'image/jpeg', size * MB)
    const smaller = new Blob(['s'])
    compressPicture.mockResolvedValue(smaller)
    expect(await uploadToOss(original, undefined, true)).toBeTruthy()
    if (wanted) expect(compressPicture).toHaveBeenCalledWith(original.file, wanted * MB)
    // The first request carries the picture; the second only asks for the thumbnail.
    expect(sent[0].body).toBe(wanted ? smaller : original.file)
  })
})

// `_s` goes before the first dot of the name, not before the extension, and at the end when there
// is no dot.
it.each([
  ['a.b.jpg', '_a.b.jpg', '_a_s.b.jpg'],
  ['scan', '_scan', '_scan_s'],
])('names the thumbnail of %s', (name, key, thumbnail) => {
  const now = new Date(2024, 10, 23)
  expect(objectKeys(name, now)).toEqual({
    key: `11/23/${now.getTime()}${key}`,
    thumbnail: `11/23/${now.getTime()}${thumbnail}`,
  })
})
