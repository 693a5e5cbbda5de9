/*
 * Opens partner frames on a mocked phone and checks where they lie and how the back key leaves
 * them. The mock keeps the handlers registered during opening, so a test must open a frame before
 * it can report a state or press back.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { FRAME_FAILED, type FrameReport, type NativeBridge } from './NativeBridge'
import { openSafeAreaFrame } from './partnerFrame'

const openFrame = vi.fn()
const closeFrame = vi.fn()
let report = (_report: FrameReport) => {}
let pressBack = () => {}
beforeEach(() => {
  vi.stubGlobal('page', { isOpenFrame: false })
  window.phone = {
    winWidth: 390,
    winHeight: 844,
    safeArea: { top: 47, right: 0, bottom: 0, left: 0 },
    openFrame,
    closeFrame,
    onFrameClient: (_name, handler) => {
      report = handler
    },
    onEngineEvent: (_name, handler) => {
      pressBack = () => handler(undefined)
    },
    checkPermissions: () => [{ name: 'camera', granted: false }],
    // No answer to the request counts as not granted, and the frame must open all the same.
    requestPermissions: async () => undefined,
  } satisfies Partial<NativeBridge> as never
})
afterEach(() => {
  delete window.phone
  vi.unstubAllGlobals()
})

it("opens a partner's page below the status bar, also without the permissions", async () => {
  await openSafeAreaFrame('https://loan.example/in', 'XsLoan', true)
  // The height is what the top inset leaves: 844 - 47 = 797.
  expect(openFrame.mock.lastCall![0]).toMatchObject({
    name: 'XsLoan',
    url: 'https://loan.example/in',
    rect: { x: 0, y: 47, w: 390, h: 797 },
  })
  expect(page.isOpenFrame).toBe(true)
})

it("the back key leaves a partner's page that can't be loaded, which could never close itself", async () => {
  await openSafeAreaFrame('https://loan.example/in', 'XsLoan')
  // Before the failure is reported, a press must leave the frame open; the same press closes it
  // afterwards.
  report({ state: 4, url: '' })
  pressBack()
  expect(closeFrame).not.toHaveBeenCalled()
  report({ state: FRAME_FAILED, url: '' })
  pressBack()
  expect([closeFrame.mock.calls, page.isOpenFrame]).toEqual([[['XsLoan']], false])
})
