/*
 * Drives an installer against a phone made of mocks. The mocks never report by themselves: a test
 * takes the callback that the installer handed over, feeds it states by hand and reads the last
 * call of `bar`. Timers are fake, so the pauses between tries cost no real time.
 */
import type { DownloadReport, NativeBridge, NativeModules } from '@/shell/NativeBridge'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { makeInstaller } from './install'

type PatchReport = Parameters<Parameters<NativeModules['mam']['startSmartUpdate']>[0]>[0]
const bar = vi.fn<(percent: number, label: string) => void>()
const shown = () => bar.mock.lastCall

/**
 * The patch service's answer is passed in per test, since it decides which way the installer
 * takes.
 */
function phoneWith(checkSmartUpdate: NativeModules['mam']['checkSmartUpdate'], systemType = 'android') {
  const phone = {
    systemType,
    download: vi.fn(),
    installApp: vi.fn(),
    closeFrame: vi.fn(),
    restartApp: vi.fn(),
    alert: vi.fn(async () => {}),
    mam: { checkSmartUpdate: vi.fn(checkSmartUpdate), startSmartUpdate: vi.fn() },
    // Gives the same `mam` at each call, so a test can inspect the very mocks that the installer
    // used.
    require: () => phone.mam,
  }
  return phone
}
const installer = (phone: ReturnType<typeof phoneWith>, isNeedReInstall: boolean) =>
  makeInstaller(phone as unknown as NativeBridge, { url: '/new.apk', isNeedReInstall }, bar)

describe('installing an update', () => {
  beforeEach(() => {
    vi.useFakeTimers()
    bar.mockClear()
  })

  it('downloads a package once, hands it to the system, and can be tried again when it fails', async () => {
    const phone = phoneWith(async () => ({}))
    const install = installer(phone, true)
    await install()
    // No report has come yet, so the first run is still busy and this call must do nothing.
    await install()
    expect(phone.download).toHaveBeenCalledOnce()
    const report = phone.download.mock.calls[0][1] as (report: DownloadReport) => void
    const savePath = 'fs://download/newInstall.apk'
    report({ state: 0, percent: 41.7, savePath })
    expect(shown()).toEqual([41.7, '下载 41%'])
    report({ state: 2, percent: 0, savePath })
    expect(shown()).toEqual([0, '下载失败，点击重试'])
    expect(phone.installApp).not.toHaveBeenCalled()

    // State 2 ended the first try, so this call downloads again. The first `report` still works
    // below, because both callbacks act on the same installer.
    await install()
    expect(phone.download).toHaveBeenCalledTimes(2)
    report({ state: 1, percent: 100, savePath })
    expect(shown()).toEqual([0, '开始安装'])
    expect(phone.installApp).toHaveBeenCalledWith(savePath)
  })

  it('leaves iOS to its store', async () => {
    const phone = phoneWith(async () => ({}), 'ios')
    await installer(phone, true)()
    expect(phone.installApp).toHaveBeenCalledWith('/new.apk')
    expect(phone.download).not.toHaveBeenCalled()
  })

  it('follows a patch to the restart, and tries again after a failure', async () => {
    const phone = phoneWith(async () => ({ packages: [{ extra: '' }] }))
    const install = installer(phone, false)
    await install()
    const report = phone.mam.startSmartUpdate.mock.calls[0][0] as (report: PatchReport) => void
    const labels = ([{ state: 0 }, { state: 1, progress: 63.5 }, { state: 2 }, { state: 4 }] as PatchReport[]).map(
      (step) => {
        report(step)
        return shown()?.[1]
      },
    )
    expect(labels).toEqual(['准备更新', '下载 63%', '正在解压', '更新失败，点击重试'])

    await install()
    report({ state: 3 })
    expect(shown()).toEqual([100, '更新完成'])
    // The restart waits for the alert's promise, which this lets settle.
    await vi.runAllTimersAsync()
    expect(phone.restartApp).toHaveBeenCalledOnce()
  })

  it('gives up asking a patch service that keeps failing, and lets the user ask again', async () => {
    const phone = phoneWith(async () => {
      throw new Error('no service')
    })
    const install = installer(phone, false)
    // The pauses pass only if the fake clock is moved while `install` is pending; awaiting
    // `install` alone would hang. Five tries have four pauses between them.
    await Promise.all([install(), vi.runAllTimersAsync()])
    expect(phone.mam.checkSmartUpdate).toHaveBeenCalledTimes(5)
    expect(shown()).toEqual([100, '更新失败，点击重试'])
    await Promise.all([install(), vi.runAllTimersAsync()])
    // The failure released the installer, so a second round adds five tries of its own: 5 + 5 =
    // 10.
    expect(phone.mam.checkSmartUpdate).toHaveBeenCalledTimes(10)
  })

  it('closes when the patch has gone in the meantime', async () => {
    // An empty list is an answer too, so no further try is made and no timer has to run.
    const phone = phoneWith(async () => ({ packages: [] }))
    await installer(phone, false)()
    expect(phone.closeFrame).toHaveBeenCalledWith('up')
  })
})
