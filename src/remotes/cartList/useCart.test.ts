/*
 * Runs `useCart` on a reactive cart with the request module mocked, and checks ticks, sums,
 * quantities and deletions together. `open` fills the cart and the shared counts, then starts
 * `useCart` in a scope that is stopped after each test. The mocked `write` stands for the
 * platform: tests choose its answers and read its calls through `asked`. `heard` records which of
 * the listener's calls came, in order.
 */
import { effectScope, nextTick, reactive, ref, type EffectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { setCartEntry } from '@/core/cartCounts'
import type { CartAmounts, CartLine, CartSelection } from '@/core/commerce'
import { $auth } from '@/core/session'
import { emptyCart, newKey, type CartData } from './cartData'

type Answer = { success: boolean; data?: unknown; code?: number }
/**
 * Hoisted, because `vi.mock` is moved above the imports and its factory uses this object.
 */
const server = vi.hoisted(() => ({ write: vi.fn<(path: string, body: any) => Promise<Answer>>() }))
vi.mock('@/core/request', () => ({
  write: server.write,
  // Ends in the same mock as `write`, so one list of calls holds both.
  writeAs: (_token: string, path: string, body: unknown) => server.write(path, body),
  read: vi.fn(),
}))
/**
 * Imported only here, once the mocks are in place.
 */
const { useCart } = await import('./useCart')

const line = (id: string, more: Partial<CartLine> = {}) =>
  ({
    id,
    activityCount: 0,
    buyCount: 5,
    isSelected: true,
    invalidReason: '',
    activity: null,
    price: 2,
    ...more,
  }) as CartLine
/**
 * An answer with empty `counts` leaves the quantities alone.
 */
const sums = (more: Partial<CartAmounts> = {}): Answer => ({
  success: true,
  data: { totalAmount: 50, counts: [], activities: [], lineAmounts: {}, ...more },
})

/**
 * Holds the watchers of `useCart`; stopping it also makes late answers of a finished test
 * harmless.
 */
let scope: EffectScope
let cart: CartData
const isEdit = ref(false)
const heard: string[] = []
const open = (lines: CartLine[]) => {
  cart = reactive({
    ...emptyCart(),
    divisionId: '1001',
    productList: lines,
    setList: [
      { setMealInfos: [{ setMealId: '60', count: 1, isSelected: false, invalidReason: '' }] },
    ] as CartData['setList'],
  })
  // Counts are kept outside the cart, and a line whose count is zero isn't treated as in the cart.
  for (const { id, activityCount, buyCount } of lines) setCartEntry(id, { count: activityCount + buyCount })
  return scope.run(() =>
    useCart(cart, {
      isEditing: () => isEdit.value,
      onEmpty: () => heard.push('empty'),
      onChanged: () => heard.push('changed'),
    }),
  )!
}
const asked = () =>
  server.write.mock.calls.filter(([path]) => path.endsWith('calculate')).map(([, body]) => body as CartSelection)
/**
 * A timer runs after the promise chains that are already moving, so answers have been taken in by
 * then.
 */
const settled = () => new Promise((done) => setTimeout(done))

beforeEach(() => {
  $auth.setDivision({ id: '1001', divisionName: '' })
  scope = effectScope()
  isEdit.value = false
  heard.length = 0
  server.write.mockReset().mockResolvedValue(sums())
})
afterEach(() => scope.stop())

it('opens with what was ticked last, and asks the platform what that costs', async () => {
  open([line('1'), line('2', { isSelected: false }), line('3', { invalidReason: '补货中' })])
  expect(cart).toMatchObject({ checkedNum: 1, isCheckedAll: false, hasCalcFinish: false })
  await settled()
  expect(asked()).toEqual([{ commodityIds: ['1'], setMealIds: [], activities: [], orderActivityId: '' }])
  expect(cart).toMatchObject({ totalAmount: 50, hasCalcFinish: true })
})

// The reload brings older ticks: it has 2 unticked and 3 ticked. Both were changed after
// `askedAt`, so the buyer's choice wins, while 1, not touched, follows the loaded `false`.
it('keeps what is ticked while the cart is being loaded again', async () => {
  const { toggle, ticked } = open([line('1'), line('2', { isSelected: false }), line('3')])
  const askedAt = Date.now()
  toggle(['2'], true)
  toggle(['3'], false)
  Object.assign(cart, {
    updateKey: newKey(),
    askedAt,
    productList: [line('1', { isSelected: false }), line('2', { isSelected: false }), line('3')],
  })
  await nextTick()
  expect([...ticked.value]).toEqual(['2'])
})

it('ticks all that can be ordered; while editing, all that can be deleted, and the order’s ticks stay', async () => {
  const { toggleAll } = open([line('1'), line('2', { isSelected: false }), line('3', { invalidReason: '补货中' })])
  toggleAll(true)
  await nextTick()
  expect(cart).toMatchObject({ checkedNum: 3, isCheckedAll: true })
  isEdit.value = true
  await nextTick()
  expect(cart).toMatchObject({ checkedNum: 0, isCheckedAll: false })
  toggleAll(true)
  await nextTick()
  expect(cart.checkedNum).toBe(4)
  isEdit.value = false
  await nextTick()
  expect(cart.checkedNum).toBe(3)
})

it('drops the sums of an older selection, and says when there are none', async () => {
  let answer = (_answer: Answer) => {}
  server.write.mockImplementationOnce(
    () =>
      new Promise((done) => {
        // Holds the first answer back until the selection has changed.
        answer = done
      }),
  )
  const { toggle } = open([line('1'), line('2')])
  await nextTick()
  toggle(['2'], false)
  await nextTick()
  server.write.mockResolvedValue({ success: false })
  answer(sums({ totalAmount: 999 }))
  await settled()
  expect(asked().at(-1)?.commodityIds).toEqual(['1'])
  expect(cart).toMatchObject({ totalAmount: 0, hasCalcFinish: false, hasCalcFailed: true })
})

// The buyer has 5, the platform answers 2 + 1 = 3. The line takes both parts and remembers the 3
// as adjusted.
it('takes over quantities that the platform has changed, and settles exactly those', async () => {
  server.write.mockResolvedValue(sums({ counts: [{ id: '1', activityCount: 2, buyCount: 1 }] }))
  const { valid, validate } = open([line('1')])
  await settled()
  expect(valid.value.goods[0]).toMatchObject({ activityCount: 2, normalCount: 1, adjustedTo: 3 })
  expect((await validate()).params.commodities).toEqual([{ commodityId: '1', activityCount: 2, buyCount: 1 }])
})

it('waits with the sums until the platform has the quantity that the buyer sees', async () => {
  open([line('1')])
  await settled()
  // The third argument marks the count as still on its way, which keeps the second question from
  // being sent.
  setCartEntry('1', { count: 8 }, true)
  await settled()
  expect([asked().length, cart.hasCalcFinish]).toEqual([1, false])
  setCartEntry('1', { count: 8 })
  // The wait for pending counts looks again at intervals, so a single timer turn wouldn't do here.
  await vi.waitFor(() => expect(cart.hasCalcFinish).toBe(true))
  expect(asked()).toHaveLength(2)
})

it('begins anew with what is loaded anew', async () => {
  const { valid, toggle } = open([line('1'), line('2')])
  await settled()
  toggle(['1'], false)
  Object.assign(cart, {
    updateKey: -1,
    askedAt: Date.now() + 1,
    productList: [line('1'), line('4')],
    hasCalcFinish: false,
  })
  setCartEntry('4', { count: 5 })
  await settled()
  expect(valid.value.goods.map(({ id }) => id)).toEqual(['1', '4'])
  expect(asked().at(-1)?.commodityIds).toEqual(['1', '4'])
  expect(cart.hasCalcFinish).toBe(true)
})

it('deletes what is ticked, and tells when the last goods has left', async () => {
  const { toggle, toggleAll, delBatch } = open([line('1'), line('2')])
  isEdit.value = true
  await nextTick()
  toggle(['1'], true)
  server.write.mockResolvedValueOnce({ success: false, code: 400 })
  await delBatch()
  expect(heard).toEqual([])
  await delBatch()
  expect(server.write).toHaveBeenCalledWith('/usecase/order/customer-shoppingcart/cart-clear', { commodityIds: ['1'] })
  expect(heard).toEqual(['changed'])
  toggleAll(true)
  await delBatch()
  await nextTick()
  // Emptying the cart is told once, as `empty`, without another `changed`.
  expect(heard).toEqual(['changed', 'empty'])
})

it('is loaded again when nobody knows whether something was deleted', async () => {
  const { toggle, delBatch } = open([line('1'), line('2')])
  isEdit.value = true
  await nextTick()
  toggle(['1'], true)
  // Without a code the outcome is open, unlike the 400 above.
  server.write.mockResolvedValue({ success: false })
  await delBatch()
  expect(heard).toEqual(['changed'])
})
