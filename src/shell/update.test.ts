/*
 * Runs `checkForUpdate` against a bridge that `start` puts on `window.phone`, and judges it by two
 * traces: the parameters of the first frame opened and the URL of the first request. A patch is
 * waiting in every case, so a result of `patch` means the version check let control through to the
 * patch step. `undefined` means the check ended before it.
 */
import type { FrameOptions, NativeBridge } from './NativeBridge'
import { afterEach, describe, expect, it, vi } from 'vitest'
import { checkForUpdate } from './update'

const packageAt = { url: '/new.apk', descn: '新功能', isNeedReInstall: true }
const patch = { url: '', descn: '小修复', isNeedReInstall: false }
const latest = (version?: string) => ({
  success: true,
  data: { version, upgradeUrl: '/new.apk', description: '新功能' },
})

/** Starts the app on a phone where a patch always waits; gives what the update page was opened with. */
async function start(appVersion: string, answer: unknown, system: Partial<NativeBridge> = {}) {
  const opened: FrameOptions[] = []
  // An `Error` as the answer becomes a rejected request, which is how the offline case is made.
  const request = vi.fn(async () => {
    if (answer instanceof Error) throw answer
    return answer
  })
  window.phone = {
    systemType: 'android',
    appId: 'A0000000000001',
    appVersion,
    request,
    openFrame: (options: FrameOptions) => opened.push(options),
    require: () => ({ checkSmartUpdate: async () => ({ packages: [{ extra: '小修复' }] }) }),
    ...system,
  } as unknown as NativeBridge
  await checkForUpdate()
  // `params` is undefined when no frame was opened, but `asked` needs at least one request and
  // throws without it.
  return { params: opened[0]?.pageParam, asked: (request.mock.calls as unknown as [{ url: string }][])[0][0].url }
}

describe('the update check', () => {
  afterEach(() => {
    delete window.phone
  })

  // In `1.x.3` against `1.9.4` the middle pair is skipped because `x` parses to NaN, so 3 against
  // 4 decides. With `1.2` installed, the last segment of `1.2.1` is not looked at.
  it.each([
    ['a later segment decides', '1.2.10', latest('1.3.0'), packageAt],
    ['segments are numbers, not texts', '1.9.0', latest('1.10.0'), packageAt],
    ['a lower first segment decides against it', '2.0.5', latest('1.9.9'), patch],
    ['the same version', '1.2.3', latest('1.2.3'), patch],
    ['only as many segments as are installed', '1.2', latest('1.2.1'), patch],
    ['a segment that is no number decides nothing', '1.x.3', latest('1.9.4'), packageAt],
    ['a test package is left alone', '0.9.1', latest('1.0.0'), undefined],
    ['a test package whose check failed still asks for patches', '0.9.1', { success: false }, patch],
    ['an answer without a version', '1.2.3', latest(), patch],
    ['no answer at all', '1.2.3', new Error('offline'), patch],
  ])('%s', async (_case, installed, answer, expected) => {
    expect((await start(installed, answer)).params).toEqual(expected)
  })

  it('says which app on which system asks', async () => {
    expect((await start('1.0.0', latest('1.0.0'))).asked).toMatch(/latest-enable-info\?appType=1&deviceType=1$/)
    expect((await start('1.0.0', latest('1.0.0'), { systemType: 'ios', appId: 'A0000000000008' })).asked).toMatch(
      /appType=8&deviceType=2$/,
    )
  })

  it('describes an update that comes without words', async () => {
    // The answer has no `description`, so the default text must fill in.
    const { params } = await start('1.0.0', { success: true, data: { version: '1.1.0', upgradeUrl: '/new.apk' } })
    expect(params?.descn).toBe('已知Bug修复')
  })
})
