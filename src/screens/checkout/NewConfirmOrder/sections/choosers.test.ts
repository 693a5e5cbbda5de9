/*
 * Mounts the two chooser popups and works them by tapping, as a buyer would. Mock functions passed
 * as `on…` props record what each popup emits, and `readAtOnce` is mocked to answer the head store
 * check. The popups are opened through their own `toggleState` and `show`, after which `settled`
 * has to be awaited before the page is read. Each test's popup is unmounted afterwards.
 */
import { toast } from '@/core/feedback'
import { readAtOnce } from '@/core/request'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { element, elements, mount, settled, tap, unmount } from '../../../../../tests/mount'
import ChoosePopup from './ChoosePopup.vue'
import Rebate, { type RebateEntry } from './Rebate.vue'

vi.mock('@/core/feedback', () => ({ toast: vi.fn() }))
vi.mock('@/core/request', () => ({ readAtOnce: vi.fn() }))
beforeEach(() => {
  vi.clearAllMocks()
})
afterEach(unmount)

/**
 * The confirm button; the same selector fits both popups.
 */
const FOOT = 'footer .van-button'
const isDisabled = () => element<HTMLButtonElement>(FOOT).disabled

it("a head store is asked for once, and can't be confirmed while it has no invoices", async () => {
  // `data: false` is a successful answer that says the head store has no invoices, not a failed
  // request.
  vi.mocked(readAtOnce).mockResolvedValue({ success: true, data: false } as never)
  const setChoose = vi.fn()
  const sureChoose = vi.fn()
  const cancel = vi.fn()
  const unit = { isSelect: true, isDefault: false, isLastInvoice: false, choose: false }
  // The head store has an `id` besides its `customerId`, and the popup reports that `id`: 'h', not
  // '2'. The branch has none and is reported as '1'.
  const list = [
    { ...unit, customerId: '1', customerName: '分店' },
    { ...unit, id: 'h', customerId: '2', customerName: '总店', isMain: true },
  ]
  const chooser = await mount<{ toggleState(): void }>(ChoosePopup, {
    list,
    type: 'invoice',
    onSetChoose: setChoose,
    onSureChoose: sureChoose,
    onCancel: cancel,
  })
  chooser.toggleState()
  await settled()
  expect(isDisabled()).toBe(true)

  // Two taps report the choice twice but send one request, so the first answer is remembered.
  for (let time = 0; time < 2; time++) await tap('.entry:nth-child(2)')
  expect([vi.mocked(readAtOnce).mock.calls.length, setChoose.mock.calls.length]).toEqual([1, 2])
  expect([isDisabled(), setChoose.mock.lastCall, document.body.textContent.includes('该总店目前不能开具发票')]).toEqual(
    [true, ['h'], true],
  )

  await tap('.entry:nth-child(1)')
  expect([isDisabled(), setChoose.mock.lastCall]).toEqual([false, ['1']])
  await tap(FOOT)
  // Confirming must not count as cancelling as well.
  expect([sureChoose, cancel].map(({ mock }) => mock.calls.length)).toEqual([1, 0])

  chooser.toggleState()
  await settled()
  await tap('.cancel')
  expect(cancel).toHaveBeenCalledOnce()
})

it('rebate money is chosen, or none of it, but one of the two', async () => {
  const chosen = vi.fn()
  const rebate = await mount<{ show(list: RebateEntry[], current?: Partial<RebateEntry>): void }>(Rebate, {
    onChooseRebate: chosen,
  })
  const list = [{ id: '7', returnOfName: '订单返利金', returnOfType: 3, discountAmount: 3.999 }]
  // The current id isn't in the list, so nothing is preselected and confirming only gives a toast.
  // The empty `current` further down preselects 不使用 instead.
  rebate.show(list, { id: 'gone' })
  await settled()
  await tap(FOOT)
  expect([vi.mocked(toast).mock.lastCall, chosen.mock.calls.length]).toEqual([['请选择使用或者不使用抵扣金'], 0])

  // The amount is cut, not rounded: 3.999 shows as 3.99. The 1 right after it already belongs to
  // the numbered note.
  expect(elements('[role="radio"]').map(({ textContent }) => textContent)).toEqual([
    '不使用',
    '订单返利金-￥3.991、仅可抵扣副品金额',
  ])
  await tap('[role="radio"]:nth-child(2)')
  await tap(FOOT)
  expect(chosen).toHaveBeenLastCalledWith({ ...list[0], isUse: true, isSelected: true, active: 1 })

  rebate.show(list, {})
  await settled()
  await tap(FOOT)
  expect(chosen).toHaveBeenLastCalledWith({
    isUse: false,
    isSelected: true,
    returnOfName: '不使用',
    returnOfType: 0,
    id: '',
  })
})
