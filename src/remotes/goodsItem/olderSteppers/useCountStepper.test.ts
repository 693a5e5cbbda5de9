/*
 * Drives the count stepper and the pop-up of a package against a mocked platform that holds one
 * package. Cases queue faults, then tap, type or confirm, and compare the shown count, the
 * record's buyCount and the requests sent. The shown count may run ahead of the record until the
 * platform has answered.
 */
import { forgetCartEntries } from '@/core/cartCounts'
import type { CartCountRequest } from '@/core/commerce'
import { beforeEach, expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { cartPaths } from '../buying/cartChanges'
import { useSetMealCart } from '../SetMealAddCart/useSetMealCart'
import { useCountStepper, type CountStepperProps } from './useCountStepper'

/** The platform's packages, and what goes wrong on the way to it: one entry for each request. */
const server = vi.hoisted(() => ({
  count: 0,
  faults: [] as ('unanswered' | 'refused')[],
  sent: [] as [string, Partial<CartCountRequest>][],
}))
/**
 * The mocked question ignores the fitting function it is given, so its result goes on to the
 * stepper as it is.
 */
const dialogs = vi.hoisted(() => ({ askNumber: vi.fn() }))
const toast = vi.hoisted(() => vi.fn())
vi.mock('@/core/feedback', () => ({ toast }))
vi.mock('../dialogs/buyDialogs', () => ({ useBuyDialogs: () => async () => dialogs }))
vi.mock('@/core/request', () => ({
  // The request is noted before any fault. A refused one leaves the count alone, while an
  // unanswered one changes it and then reports a failure.
  async writeAs(_token: string, path: string, body: CartCountRequest) {
    server.sent.push([path.split('/').at(-1)!, body])
    const fault = server.faults.shift()
    if (fault === 'refused') return { success: false, code: 400, msg: '套餐已下架' }
    // The platform takes 8 at most, less than the product's maxNumber of 20, so only its
    // totalNumber can make the stepper full at 8.
    server.count = path === cartPaths.clear ? 0 : Math.min(body.countNew, 8)
    if (fault) return { success: false, code: '', msg: '' }
    return { success: true, data: path === cartPaths.clear ? null : { count: server.count, totalNumber: 8 } }
  },
  // Answers both queries of the cart's counts; the package is found in the one whose path ends in
  // setmeal.
  readAs: async (_token: string, path: string) => ({
    success: true,
    data: path.endsWith('setmeal') ? [{ setMealInfos: [{ setMealId: '6001', count: server.count }] }] : [],
  }),
}))

// Counts kept from an earlier case would hide the product's buyCount of 3.
beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  forgetCartEntries()
  Object.assign(server, { count: 3, faults: [], sent: [] })
  toast.mockClear()
})

function stepper(more: Partial<CountStepperProps> = {}) {
  const product = { id: '6001', buyCount: 3, stock: 100, maxNumber: 20, unit: '份' }
  // Reactive, so that the watcher of isPrice sees a later change.
  const props = reactive({
    product,
    step: 2,
    purchaseNumber: 2,
    isAccord: true,
    isNoShowControlBtn: true,
    addCarUrl: cartPaths.setMealCount,
    ...more,
  })
  const hand = vi.fn()
  const requests = { change: () => ({ setMealId: '6001' }), clear: () => ({ setMealIds: ['6001'] }) }
  return { props, hand, ...useCountStepper(props, requests, hand) }
}

it('the number changes with the tap, and ends as the platform has it', async () => {
  const { count, isFull, props, tap, type } = stepper()
  // Left unawaited to see the state in between: the count is 5 at once, while buyCount stays 3
  // until the change is answered.
  const done = tap('add')
  expect([count.value, props.product.buyCount]).toEqual([5, 3])
  await done
  expect([props.product.buyCount, server.sent]).toEqual([
    5,
    [['cart-quantity-setmeal', { setMealId: '6001', countOld: 3, countNew: 5, isStep: true, isIncrease: true }]],
  ])
  dialogs.askNumber.mockResolvedValue(12)
  await type()
  expect([count.value, isFull.value]).toEqual([8, true])
  // From 3 a tap on minus wants 1, below the least of 2, so the package is removed with a clear
  // request instead of a new quantity.
  dialogs.askNumber.mockResolvedValue(3)
  await type()
  await tap('minus')
  expect([count.value, server.sent.at(-1)]).toEqual([0, ['cart-clear', { setMealIds: ['6001'] }]])
})

// A change names the whole quantity, so sending it twice still leaves 5 and not 7.
it.each([
  ['a refused change leaves what was there', ['refused'], 3, '套餐已下架'],
  ['lost twice, the cart itself is read', ['unanswered', 'unanswered'], 5, undefined],
] as const)('%s', async (_what, faults, expected, told) => {
  server.faults = [...faults]
  const { count, props, tap } = stepper()
  await tap('add')
  expect([count.value, props.product.buyCount, toast.mock.calls[0]?.[0]]).toEqual([expected, expected, told])
})

it('a card that makes the changes itself may hand one back', async () => {
  const { count, hand, props, tap } = stepper({ isAccord: false })
  await tap('add')
  expect(hand).toHaveBeenCalledExactlyOnceWith({ step: 2, type: 'add', ProductSKUId: '6001' })
  expect(server.sent).toEqual([])
  // The handed change comes back through the props, and isPrice turning true has the stepper send
  // it: 3 + 2 = 5. The watcher doesn't wait for the request, hence the waitFor.
  Object.assign(props, { toAddCarVal: hand.mock.calls[0][0], isPrice: true })
  await vi.waitFor(() => expect([count.value, server.count]).toEqual([5, 5]))
})

it('the pop-up of a package closes, and its record changes, once the platform has agreed', async () => {
  const added = vi.fn()
  const { isOpen, show, step, confirm } = useSetMealCart(added)
  const record = {
    setMealId: '6001',
    setMealName: '',
    price: 10,
    commodityOriginalPrice: 12,
    purchaseNumber: 1,
    maxNumber: null,
    buyCount: 3,
    setMealCommoditys: [{ stock: 30, quantity: 3 }],
  }
  show(record)
  step('add')
  // The first confirm uses up this fault. The chosen quantity outlives the refusal, so the second
  // confirm reaches 4 without another tap.
  server.faults = ['refused']
  await confirm()
  expect([isOpen.value, record.buyCount, added.mock.calls]).toEqual([true, 3, []])
  await confirm()
  expect([isOpen.value, record.buyCount, added.mock.calls]).toEqual([false, 4, [[4]]])
})
