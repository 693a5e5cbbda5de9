/*
 * Runs the composables for the delivery address and the invoice unit against faked requests and
 * dialogs. Each test fills `replies` through `receiving` or `invoicing`, which also build the
 * state under test, and then acts on that state as the buyer would. Results are read from the
 * state, from the bodies sent to the confirm request and from the calls of `page.backToCart`.
 * `replies` and `scope` are shared between the tests, so the helpers and `beforeEach` set them
 * anew.
 */
import { $bus } from '@/core/bus'
import { alert, confirm, toast } from '@/core/feedback'
import { readAtOnce, writeAtOnce } from '@/core/request'
import { $auth } from '@/core/session'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, nextTick } from 'vue'
import { cartParam, order } from './order.fixture'
import { useInvoicing } from './useInvoicing'
import { useReceiving } from './useReceiving'
import { useWorkedOrder } from './useWorkedOrder'

// `vi.clearAllMocks` forgets the recorded calls but keeps these implementations, so both dialogs
// go on answering yes unless a test overrides one answer.
vi.mock('@/core/feedback', () => ({ toast: vi.fn(), alert: vi.fn(async () => true), confirm: vi.fn(async () => true) }))
vi.mock('@/core/qiv', () => ({ $qiv: { openLoading() {}, clearLoading() {} } }))
vi.mock('@/remotes/activityUtils', () => ({ activity: {} }))
vi.mock('@/core/request', () => ({ readAtOnce: vi.fn(), writeAtOnce: vi.fn() }))

/**
 * Answer data by area id or by the last segment of the request path. A key that isn't there makes
 * the request fail, whereas an empty list still counts as a successful answer.
 */
let replies: Record<string, unknown>
/**
 * A timer fires after the promise callbacks already queued, so awaiting this lets chains of mocked
 * requests run to their end.
 */
const turn = () => new Promise((done) => setTimeout(done))
/**
 * `alert` and `confirm` are the mocked functions from above, so a test can steer the page's
 * dialogs through the imported names. `isOpen` stays true, so no answer is dropped for a closed
 * page.
 */
const page = { isOpen: () => true, backToCart: vi.fn(), alert, confirm }

let scope = effectScope()
afterEach(() => scope.stop())
beforeEach(() => {
  scope = effectScope()
  $auth.setCustomerId('1')
  vi.clearAllMocks()
  // An area id takes precedence over the path: a request with `areaId: 'A'` gets `replies.A`, one
  // without gets the entry named by its last path segment.
  vi.mocked(readAtOnce).mockImplementation((async (path: string, params?: { areaId?: string }) => {
    const data = replies[params?.areaId ?? path.split('/').pop()!]
    return data ? { success: true, data } : { success: false }
  }) as never)
  // Recomputing answers with the same plain order whatever was sent. The tests therefore have to
  // judge the request body, not the returned order.
  vi.mocked(writeAtOnce).mockImplementation((async (path: string) =>
    path === '/query/order/confirm' ? { success: true, data: order() } : { success: false }) as never)
})

/**
 * The bodies of the recompute requests so far, oldest first; an empty list proves that the order
 * was left alone.
 */
const recomputed = () =>
  vi
    .mocked(writeAtOnce)
    .mock.calls.filter(([path]) => path === '/query/order/confirm')
    .map(([, body]) => body)

async function receiving() {
  const address = (customerId: string, areaId: string, own = {}) => ({
    customerId,
    customerName: customerId,
    isMain: false,
    isDefault: false,
    isLastLogistics: false,
    areaId,
    areaName: '',
    address: '',
    ...own,
  })
  // The default address and the one used last are deliberately two different customers in two
  // areas, so the tests can tell which flag wins and which area's delivery method was taken.
  replies = {
    'get-order-customers': [
      address('1', 'A', { isDefault: true }),
      address('2', 'B', { isMain: true, isLastLogistics: true }),
    ],
    A: { id: '9101', logistics: '平台直配', code: 'QIV' },
    B: { id: '9102', logistics: '顺捷快运', code: 'SJKY' },
  }
  // Run inside the scope so that `afterEach` can stop the effects. `useReceiving` works on the
  // very `worked` object that is returned, which is why it has to be created first.
  const state = scope.run(() => {
    const worked = useWorkedOrder({ order: order(), cartParam }, page)
    return { worked, ...useReceiving(worked, page) }
  })!
  await turn()
  return state
}

// Customer 2 is marked `isLastLogistics` and comes before the default customer 1 without any
// recompute. With two addresses, `chooseAddress()` needs no argument and goes to the other one:
// first to 1 with document 9101, then back to 2 with 9102.
test('the order goes where the last one went; switching takes the delivery method of the new area along', async () => {
  const { addressList, chooseAddressInfo, canSwitch, chooseAddress, worked } = await receiving()
  expect([
    addressList.value.map(({ customerId }) => customerId),
    chooseAddressInfo.value?.customerId,
    canSwitch.value,
    recomputed(),
  ]).toEqual([['2', '1'], '2', true, []])
  await chooseAddress()
  expect(recomputed()).toEqual([expect.objectContaining({ receivingCustomerId: '1', logisticsDocmentId: '9101' })])
  await chooseAddress()
  expect([chooseAddressInfo.value?.customerId, worked.choices.value.delivery?.id]).toEqual(['2', '9102'])
})

// Customer 2 moves from area B to A. Answering yes returns to the cart and sends nothing;
// answering no keeps the edited address and recomputes with 9101, the delivery method of area A.
test('an address edited into another area asks whether to begin anew', async () => {
  const { chooseAddressInfo } = await receiving()
  $bus.$emit('showPopup', { customerId: '2', areaId: 'A', isChang: true })
  await turn()
  expect([page.backToCart.mock.calls.length, recomputed().length]).toEqual([1, 0])
  // Holds for the next question only; after that the mock answers yes again.
  vi.mocked(confirm).mockResolvedValueOnce(false)
  $bus.$emit('showPopup', { customerId: '2', areaId: 'A', phone: '137', isChang: true })
  await turn()
  expect([chooseAddressInfo.value?.phone, recomputed()]).toEqual([
    '137',
    [expect.objectContaining({ logisticsDocmentId: '9101' })],
  ])
})

const unit = (customerId: string, own = {}) => ({
  customerId,
  customerName: `${customerId}号门店`,
  isSelect: true,
  isDefault: false,
  isLastInvoice: false,
  ...own,
})
async function invoicing(units: unknown[]) {
  replies = { 'get-issuing-offices-customer': units }
  const toggle = vi.fn()
  // The second argument runs its step at once instead of after the delay, so no timers are needed.
  // `toggle` counts how often the chooser is opened or closed.
  const state = useInvoicing(page, (_delay, step) => step(), toggle)
  await state.getCustomerList()
  return { ...state, toggle }
}

test.each([
  [unit('1', { isDefault: true, orderInvoiceType: 1 }), '普通发票'],
  [unit('1', { isLastInvoice: true }), '暂不开票'],
])('a single unit is chosen by itself: %o', async (only, type) => {
  const { toggle, invoiceType, OrderInvoiceCustomerId } = await invoicing([only])
  expect([toggle.mock.calls.length, invoiceType.value, OrderInvoiceCustomerId.value]).toEqual([0, type, '1'])
})

// The first answer succeeds with an empty list, so no unit is known until `loadMissingUnits` asks
// again and finds the new entry in `replies`.
test("units that couldn't be had at first are asked for again, once the buyer wants to pay", async () => {
  const state = await invoicing([])
  replies = { 'get-issuing-offices-customer': [unit('1', { isDefault: true })] }
  await state.loadMissingUnits()
  expect(state.invoiceType.value).toBe('暂不开票')
})

// Unit 2 has `isSelect: false`, so picking it only gives a toast and the id stays empty.
// Confirming with nothing chosen toggles a second time, which is why the count goes from 1 to 2
// after `nextTick`.
test('several units open their chooser; it stays until one is chosen, and closing it leaves the page', async () => {
  const state = await invoicing([unit('1'), unit('2', { isMain: true, isSelect: false })])
  expect([state.toggle.mock.calls.length, state.invoiceType.value]).toEqual([1, '请选择'])
  state.setInvoiceChoose('2')
  expect([vi.mocked(toast).mock.calls[0][0], state.OrderInvoiceCustomerId.value]).toEqual([
    '该门店暂无开票信息，无法选择',
    '',
  ])
  state.sureInvoiceChoose()
  await nextTick()
  expect(state.toggle).toHaveBeenCalledTimes(2)
  state.setDefaultInvoiceList()
  expect(page.backToCart).toHaveBeenCalledTimes(1)
})

// Closing with unit 2 merely ticked restores unit 1 together with its invoice type, and doesn't
// leave the page because a unit was confirmed earlier. Confirming unit 2 does replace it, and the
// invoice type falls back to 暂不开票.
test('a unit that was ticked but not confirmed gives way to the one before', async () => {
  const state = await invoicing([unit('1'), unit('2', { isMain: true })])
  state.setInvoiceChoose('1')
  state.sureInvoiceChoose()
  state.submitInvoice(2)
  state.chooseInviceType()
  state.setInvoiceChoose('2')
  state.setDefaultInvoiceList()
  expect([state.OrderInvoiceCustomerId.value, state.invoiceType.value, page.backToCart.mock.calls.length]).toEqual([
    '1',
    '增值税专用发票',
    0,
  ])
  state.chooseInviceType()
  state.setInvoiceChoose('2')
  state.sureInvoiceChoose()
  expect([
    state.getStoreType.value,
    state.getStoreName.value,
    state.isOtherStore.value,
    state.invoiceType.value,
  ]).toEqual(['总店', '2号门店', true, '暂不开票'])
})
