/*
 * Drives the add-to-cart logic with dialogs, toast and requests replaced by fakes. `open` shows a
 * goods, and the tests then step, type, choose or confirm as a buyer would. They read back the two
 * parts of the quantity, the messages and the body that was sent.
 */
import type { ActivityRecord, CartQuantityRequest, CartQuantityResult } from '@/core/commerce'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { inSetup } from '../../../../tests/mount'
import { activity, goods } from '../buying/samples'
import { orderedActivities, useAddCart, type CartOrigin } from './useAddCart'

/**
 * `vi.mock` factories are moved above the imports, so whatever they share with the tests has to be
 * created in `vi.hoisted`.
 */
const { dialogs, toast, server } = vi.hoisted(() => ({
  dialogs: { askLimit: vi.fn(), askNumber: vi.fn() },
  toast: vi.fn(),
  server: { sent: [] as Partial<CartQuantityRequest>[], answer: {} as Partial<CartQuantityResult> },
}))
vi.mock('../dialogs/buyDialogs', () => ({ useBuyDialogs: () => async () => dialogs }))
vi.mock('@/core/feedback', () => ({ toast, alert: vi.fn() }))
vi.mock('@/core/request', () => ({
  async writeAs(_token: string, _path: string, body: CartQuantityRequest) {
    server.sent.push(body)
    // The server accepts the quantity it was sent unless a test sets `server.answer`, which is
    // spread last and so overrides single fields.
    return { success: true, data: { code: 0, buyCount: body.countNew, activityCount: 0, ...server.answer } }
  },
}))

beforeEach(() => {
  vi.clearAllMocks()
  vi.spyOn(console, 'debug').mockImplementation(() => {})
  // The fields are replaced and the object is kept, because the mocked request holds on to it.
  Object.assign(server, { sent: [], answer: {} })
})

/**
 * A timer fires after pending promise callbacks, so a question that `step` started without waiting
 * has been dealt with by then.
 */
const settled = () => new Promise((done) => setTimeout(done))
function open(
  activities: ActivityRecord[] = [],
  record: Parameters<typeof goods>[0] = {},
  origin: CartOrigin = 'list',
) {
  const done = vi.fn()
  const buy = inSetup(() => useAddCart(() => origin, done))
  buy.show(goods({ maxNumber: 20, ...record }), { activities })
  // The pair is the quantity at the activity's price and the rest at the normal one.
  return { ...buy, done, parts: () => [buy.activityCount.value, buy.cartNum.value - buy.activityCount.value] }
}

it('offers activities in their order, those out of reach last', () => {
  const list = [
    activity({ id: 'far', sort: 1, passThreshold: false }),
    activity({ id: 'late', sort: 0 }),
    activity({ id: 'first', sort: 2 }),
  ]
  // `late` has sort 0, which counts as last among those within reach; `far` still comes after it,
  // as its threshold isn't met.
  expect(orderedActivities(list).map(({ id }) => id)).toEqual(['first', 'late', 'far'])
  expect(open([list[0]]).chosen.value).toBeUndefined()
  const trial = activity({ activityType: 9 })
  expect([open([trial]).choices.value.length, open([trial], { isNotPurchased: true }).choices.value.length]).toEqual([
    0, 1,
  ])
})

describe('the quantity', () => {
  it('goes beyond the activity’s limit only with the buyer’s consent', async () => {
    const { step, parts, confirm, isOpen, done, sums } = open([activity()])
    // Starting from one, nine taps reach the limit of ten without a question.
    for (let tap = 0; tap < 9; tap++) step('add')
    expect([parts(), dialogs.askLimit.mock.calls.length]).toEqual([[10, 0], 0])
    // The refusal leaves ten, the consent makes it eleven, and the last tap goes on to twelve. Ten
    // at 15 and two at 20 make 150 and 40.
    dialogs.askLimit.mockResolvedValueOnce(false).mockResolvedValueOnce(true)
    step('add')
    await settled()
    expect(parts()).toEqual([10, 0])
    step('add')
    await settled()
    step('add')
    expect([parts(), sums.value]).toEqual([[10, 2], { activity: 150, rest: 40, total: 190 }])
    await confirm()
    expect([server.sent[0], isOpen.value, done.mock.calls]).toEqual([
      expect.objectContaining({ countNew: 12, activityId: 'a', isHavePrompted: true }),
      false,
      [[12]],
    ])
  })

  it('isn’t asked about again when the cart holds more already', () => {
    // Fifteen is beyond the limit of ten, which counts as consent given earlier, so one tap leads
    // straight to 10 and 6.
    const { parts, step } = open([activity()], { buyCount: 15 })
    step('add')
    expect([parts(), dialogs.askLimit.mock.calls.length]).toEqual([[10, 6], 0])
  })

  it('follows the limit of another activity', () => {
    const small = activity({ id: 'b', subActivityId: 'b1', maxNumber: 5 })
    const { choose, step, parts } = open([activity({ maxNumber: 20 }), small])
    // Eleven taps make twelve under a limit of 20; the other activity then cuts that to its own
    // five.
    for (let tap = 0; tap < 11; tap++) step('add')
    choose(small)
    expect([parts(), toast.mock.calls.at(-1)]).toEqual([[5, 0], ['因活动加购规则不一致已为您自动计算加购数量']])
  })

  it('is nothing when there is nothing', () => {
    // `show` tries the normal purchase quantity once when it opens at zero, and that attempt
    // brings the message.
    const { cartNum, isPlusDisabled } = open([], { stock: 0 })
    expect([cartNum.value, isPlusDisabled.value, toast.mock.calls]).toEqual([0, true, [['已达到最大加购数']]])
  })

  it('sets the price of a ladder on the goods’ own page', async () => {
    const priceLadder = [
      { count: 10, price: 9 },
      { count: 50, price: 8 },
    ]
    const prices = async (origin: CartOrigin) => {
      const { type, priceLimit } = open([], { priceLadder, maxNumber: null }, origin)
      const seen: number[] = []
      // Ten still costs 9, eleven falls under the next entry, and 60, past the last count, keeps
      // the price of 8.
      for (const count of [10, 11, 60]) {
        dialogs.askNumber.mockResolvedValueOnce(count)
        await type()
        seen.push(priceLimit.value)
      }
      return seen
    }
    expect([await prices('detail'), await prices('list')]).toEqual([
      [9, 8, 8],
      [20, 20, 20],
    ])
  })
})

it('stays with the goods that it shows when an earlier one’s answer arrives', async () => {
  const { show, confirm, isOpen, cartNum, done } = open()
  // Not awaited, so the answer arrives when the second goods is already on show. The first count
  // is still reported through `done`, but the open pop-up keeps its own five.
  const earlier = confirm()
  isOpen.value = false
  show(goods({ id: 'other', purchaseNumber: 5 }))
  await earlier
  expect([isOpen.value, cartNum.value, done.mock.calls]).toEqual([true, 5, [[1]]])
})

it('moves a cart line to another activity as it is', async () => {
  server.answer = { activityCount: 7, buyCount: 0 }
  // The cart counts 3 and 4 apart, and the pop-up opens with their sum. The body carries no
  // `countNew`, since moving a line leaves its quantity alone.
  const { cartNum, confirm, done } = open([activity()], { buyCount: 3, activityCount: 4 } as object, 'cart')
  expect(cartNum.value).toBe(7)
  await confirm()
  expect([server.sent[0], done.mock.calls]).toEqual([
    { commodityId: 'g', activityId: 'a', subActivityId: 'a1', isHavePrompted: false },
    [[7]],
  ])
})
