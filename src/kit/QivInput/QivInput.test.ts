import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { element, elements, mount, settled, tap, touch, type, unmount } from '../../../tests/mount'
import QivInput from './QivInput.vue'

const copied = vi.fn()
const phone = (systemType: string) => {
  // Whatever is required from this phone, its `get` is the `copied` mock, so a test decides what
  // the clipboard gives.
  window.phone = { systemType, require: () => ({ get: copied }) } as never
}

beforeEach(() => {
  vi.useFakeTimers()
  copied.mockResolvedValue('638201')
  phone('android')
})
afterEach(() => {
  unmount()
  vi.useRealTimers()
  delete window.phone
})

const pasteButton = () => elements('.qiv-input > button')[0]
/**
 * Holding for 500 ms is enough to count as long, while the table below uses 400 as too short. The
 * async advance also lets the clipboard promise settle before the finger lifts.
 */
async function press(hold = 500) {
  await touch('input', 'touchstart')
  await vi.advanceTimersByTimeAsync(hold)
  await touch('input', 'touchend')
}

test('says every change by both of its events', async () => {
  const [onUpdate, onModel] = [vi.fn(), vi.fn()]
  await mount(QivInput, {
    modelValue: '1',
    onUpdate,
    'onUpdate:modelValue': onModel,
    placeholder: '请输入',
    fieldClass: 'wide',
  })
  expect([element<HTMLInputElement>('input').placeholder, !!element('.van-field.wide')]).toEqual(['请输入', true])
  await type('input', '12')
  // Both events carry the same text, and one entry brings one call of each.
  expect([onUpdate.mock.calls, onModel.mock.calls]).toEqual([[['12']], [['12']]])
})

test('offers what was copied after a long press, until the finger goes elsewhere', async () => {
  const onUpdate = vi.fn()
  await mount(QivInput, { onUpdate, pasteBtnLeft: '0.3rem' })
  await press()
  expect([pasteButton().textContent, pasteButton().style.left]).toEqual(['粘贴', '0.3rem'])
  // A pointer going down outside the field takes the button away without pasting.
  document.body.dispatchEvent(new Event('pointerdown', { bubbles: true }))
  await settled()
  expect(pasteButton()).toBeUndefined()
  await press()
  await tap('.qiv-input > button')
  expect(onUpdate).toHaveBeenCalledExactlyOnceWith('638201')
  expect(pasteButton()).toBeUndefined()
})

// The field is already mounted when `act` runs, so changes made there to the phone or the
// clipboard must be noticed at the press. `beforeEach` restores both for the next case.
test.each([
  ['the press is short', {}, () => press(400)],
  [
    'the finger moves',
    {},
    async () => {
      await touch('input', 'touchstart')
      await touch('input', 'touchmove')
      // 900 ms would be long enough for a press, so it is the move that must have ended the wait.
      await vi.advanceTimersByTimeAsync(900)
    },
  ],
  ['the field holds text', { modelValue: '1' }, press],
  [
    'the clipboard is empty',
    {},
    () => {
      copied.mockResolvedValue('')
      return press()
    },
  ],
  [
    "the clipboard can't be read",
    {},
    () => {
      copied.mockRejectedValue(new Error('no'))
      return press()
    },
  ],
  [
    'the system has its own paste',
    {},
    () => {
      phone('ios')
      return press()
    },
  ],
  [
    'there is no phone',
    {},
    () => {
      delete window.phone
      return press()
    },
  ],
])('offers nothing when %s', async (_, props, act) => {
  await mount(QivInput, props)
  await act()
  expect(pasteButton()).toBeUndefined()
})
