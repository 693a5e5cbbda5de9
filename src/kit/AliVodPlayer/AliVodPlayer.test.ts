/*
 * Mounts the video component with the vendor's player, the server and the script loader all
 * mocked. `built` records the options each player is made with, and `player` stands for what the
 * component then controls. The cases cover both ways to get a film, and a retry after each kind of
 * failure.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { element, elements, mount, tap, unmount } from '../../../tests/mount'
import AliVodPlayer from './AliVodPlayer.vue'

/**
 * `vi.mock` is lifted above the imports, so the mocks that its factories use must be hoisted as
 * well.
 */
const toast = vi.hoisted(() => vi.fn())
const read = vi.hoisted(() => vi.fn())
const loadPlayer = vi.hoisted(() => vi.fn(async () => {}))
vi.mock('@/core/feedback', () => ({ toast }))
vi.mock('@/core/request', () => ({ read }))
vi.mock('@/shell/vendorScripts', () => ({ loadPlayer }))

const player = { play: vi.fn(), pause: vi.fn(), replay: vi.fn(), dispose: vi.fn() }
const built = vi.fn()

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  // A plain function, not an arrow, can be called with `new`; as it returns an object, the caller
  // gets `player` either way.
  window.Aliplayer = function (options: unknown) {
    built(options)
    return player
  } as never
  read.mockResolvedValue({ success: true, data: { playAuth: 'right' } })
})
afterEach(() => {
  unmount()
  vi.clearAllMocks()
})

test('plays by an authorisation, in a box of its own', async () => {
  const video = await mount<typeof player>(AliVodPlayer, { vid: 'v1', cover: 'a.jpg', height: '7rem' })
  expect(read).toHaveBeenCalledExactlyOnceWith('/api/Vod/GetVideoPlayAuth', { videoId: 'v1' })
  const [options] = built.mock.calls[0]
  expect(options).toMatchObject({
    vid: 'v1',
    playauth: 'right',
    cover: 'a.jpg',
    height: '7rem',
    width: '100%',
    autoplay: false,
  })
  // The id is the video's own plus one or two digits, and the box in the page must bear the same
  // one for the player to find it.
  expect(options.id).toMatch(/^vodBoxv1\d\d?$/)
  expect(element('.vod-player').id).toBe(options.id)
  video.replay()
  expect(player.replay).toHaveBeenCalledOnce()
  unmount()
  expect(player.dispose).toHaveBeenCalledOnce()
})

test('plays from an address, without a cover', async () => {
  // Two addresses come back, and the first is the one to be played.
  read.mockResolvedValue({ success: true, data: [{ playURL: 'http://a/film.mp4' }, { playURL: 'other' }] })
  await mount(AliVodPlayer, { vid: 'v1', cover: 'a.jpg', isUrlMode: true })
  expect(read).toHaveBeenCalledExactlyOnceWith('/api/Vod/GetPlayInfo', { videoId: 'v1' })
  expect(built.mock.calls[0][0]).toMatchObject({ source: 'http://a/film.mp4' })
  expect(built.mock.calls[0][0]).not.toHaveProperty('cover')
})

// The last column counts the messages expected: a refused authorisation shows none, the other two
// failures show one each.
test.each([
  ['there is no authorisation', {}, () => read.mockResolvedValue({ success: false }), 0],
  ['the address is missing', { isUrlMode: true }, () => read.mockResolvedValue({ success: true, data: [] }), 1],
  ["the player's script can't be had", {}, () => loadPlayer.mockRejectedValueOnce(new Error('offline')), 1],
])('says what is wrong when %s, and can be tried again', async (_, props, spoil, toasts) => {
  spoil()
  const video = await mount<typeof player>(AliVodPlayer, { vid: 'v1', ...props })
  expect(toast.mock.calls).toEqual(Array.from({ length: toasts }, () => ['视频转码中，请稍后重新进入草稿箱']))
  // There is no player yet, so this checks that the call does no harm.
  video.play()
  // Each mode needs its own shape of answer for the retry to succeed; the loader's rejection was
  // for one call and is already used up.
  read.mockResolvedValue({ success: true, data: 'isUrlMode' in props ? [{ playURL: 'a' }] : { playAuth: 'right' } })
  await tap('.again')
  expect([built.mock.calls.length, elements('.again').length]).toEqual([1, 0])
})
