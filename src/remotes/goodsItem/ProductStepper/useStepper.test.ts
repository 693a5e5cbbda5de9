/*
 * Drives the stepper by taps against a server that answers from a queue, and checks the number
 * shown, the goods record and the requests sent. card builds a stepper around a fresh goods; a
 * case fills server.answers or sets what a dialog returns before it taps. The cases go from plain
 * changes through activity limits and questions asked before buying to exclusive sales and stock.
 */
import { setCartEntry } from '@/core/cartCounts'
import type { CartQuantityRequest, CartQuantityResult } from '@/core/commerce'
import { $store } from '@/core/store'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { activity, goods } from '../buying/samples'
import { useStepper, type StepperProps } from './useStepper'

/**
 * Hoisted because the mock factories below are lifted above the imports and share these objects.
 */
const { dialogs, feedback, server } = vi.hoisted(() => ({
  dialogs: {
    askLimit: vi.fn(),
    askChange: vi.fn(),
    askFiling: vi.fn(),
    askNumber: vi.fn(),
    showCart: vi.fn(),
    showThreshold: vi.fn(),
  },
  feedback: { toast: vi.fn(), alert: vi.fn(async () => {}), confirm: vi.fn() },
  server: { sent: [] as [string, Partial<CartQuantityRequest>][], answers: [] as Partial<CartQuantityResult>[] },
}))
vi.mock('../dialogs/buyDialogs', () => ({ useBuyDialogs: () => async () => dialogs }))
vi.mock('@/core/feedback', () => feedback)
vi.mock('@/remotes/activityUtils', () => ({
  activity: { getActivityWithGoodsId: async () => ({ activities: ['all of them'] }) },
}))
vi.mock('@/core/request', () => ({
  // Notes each request under the last part of its path. Unless a queued answer says otherwise, the
  // whole quantity is accepted at the normal price; clearing is answered with null and takes
  // nothing from the queue.
  async writeAs(_token: string, path: string, body: CartQuantityRequest) {
    server.sent.push([path.split('/').at(-1)!, body])
    return {
      success: true,
      data: path.endsWith('clear')
        ? null
        : { code: 0, buyCount: body.countNew, activityCount: 0, ...server.answers.shift() },
    }
  },
}))

beforeEach(() => {
  vi.clearAllMocks()
  vi.spyOn(console, 'debug').mockImplementation(() => {})
  // The arrays are replaced inside the same server object, because the request mock refers to that
  // object.
  Object.assign(server, { sent: [], answers: [] })
  $store.updateCartCount(0)
})

let number = 0
/** A card of a goods that no other case has touched. */
function card(record: Parameters<typeof goods>[0] = {}, props: Partial<StepperProps> = {}) {
  // Cart counts are shared between cards by id, so a reused id would carry pieces from one case
  // into the next.
  const id = `g${++number}`
  const file = vi.fn()
  const product = goods({ id, ...record })
  return { product, file, ...useStepper(reactive({ product, isNoShowControlBtn: true, ...props }), file) }
}
const sent = () => server.sent.map(([path, { countNew, isHavePrompted }]) => [path, countNew, isHavePrompted])

it('changes the number with the tap, and the record with the answer', async () => {
  const { count, product, tap } = card()
  const done = tap('add')
  // Read before the answer arrives: the number has moved ahead, the record hasn't.
  expect([count.value, product.buyCount]).toEqual([1, 0])
  await done
  expect(product.buyCount).toBe(1)
  await tap('minus')
  expect([count.value, product.buyCount, sent().at(-1)?.[0]]).toEqual([0, 0, 'cart-clear'])
})

it('keeps to the goods that was tapped while its row already shows another', async () => {
  const [tapped, next] = [goods({ id: 'tapped' }), goods({ id: 'next', stock: 7 })]
  const row = reactive({ product: tapped, isNoShowControlBtn: true, activityInfo: activity() })
  const { tap } = useStepper(row, vi.fn())
  // This answer asks for the buyer's consent, so one tap leads to two requests. The row changes
  // its goods before the first is answered, and both have to name the tapped one, whose stock of 3
  // must not land on the other.
  server.answers = [{ code: 10001, activityCount: 1, inputBuyCount: 2, stock: 3 }]
  dialogs.askLimit.mockResolvedValue(true)
  const done = tap('add')
  row.product = next
  await done
  expect(server.sent.map(([, { commodityId }]) => commodityId)).toEqual(['tapped', 'tapped'])
  expect([tapped.stock, next.stock, next.buyCount]).toEqual([3, 7, 0])
})

describe('beyond an activity’s limit', () => {
  const full = { buyCount: 10, shoppingActivityId: 'a', shoppingSubActivityId: 'a1' }
  const asks = { code: 10001, activityCount: 10, buyCount: 0, inputBuyCount: 11 }

  it('the rest costs the normal price once the buyer agrees', async () => {
    server.answers = [asks, { activityCount: 10, buyCount: 1 }]
    dialogs.askLimit.mockResolvedValue(true)
    const { count, tap } = card(full, { activityInfo: activity() })
    const done = tap('add')
    // Beyond the limit the number doesn't run ahead: it stays at 10 until the buyer agrees and the
    // repeated request, marked as prompted, is answered with 10 at the activity's price and 1 at
    // the normal one.
    expect(count.value).toBe(10)
    await done
    expect([count.value, sent()]).toEqual([
      11,
      [
        ['cart-quantity-new', 11, false],
        ['cart-quantity-new', 11, true],
      ],
    ])
  })

  it('nothing changes when the buyer declines', async () => {
    server.answers = [asks]
    dialogs.askLimit.mockResolvedValue(false)
    const { count, tap } = card(full, { activityInfo: activity() })
    await tap('add')
    expect([count.value, server.sent.length]).toEqual([10, 1])
  })

  it('too many kinds of goods are named', async () => {
    const answer = {
      code: 10002,
      activityCount: 0,
      buyCount: 0,
      inputBuyCount: 1,
      purchaseLimit: 3,
      commodityNames: ['甲', '乙', '丙'],
    }
    server.answers = [answer, { activityCount: 0, buyCount: 1 }]
    dialogs.askLimit.mockResolvedValue(true)
    const { count, tap } = card({}, { activityInfo: activity() })
    await tap('add')
    // The dialog gets the whole answer, names included, and consent repeats the same quantity.
    expect(dialogs.askLimit).toHaveBeenCalledWith(expect.objectContaining(answer))
    expect([count.value, sent().at(-1)]).toEqual([1, ['cart-quantity-new', 1, true]])
  })

  it('says that the activity is sold out', async () => {
    // Code 10003 needs no consent: the piece is already in at the normal price, so a message is
    // enough.
    server.answers = [{ code: 10003, activityCount: 0, buyCount: 1 }]
    const { count, tap } = card({}, { activityInfo: activity() })
    await tap('add')
    expect([count.value, feedback.toast.mock.calls.at(-1)]).toEqual([1, ['活动库存为0,已按原价加购']])
  })
})

describe('before anything is bought', () => {
  it('several activities are offered in the pop-up', async () => {
    const { tap } = card({}, { activityInfo: activity({ hasMoreActivity: true }) })
    await tap('add')
    expect([dialogs.showCart.mock.calls[0][1].activities, server.sent]).toEqual([['all of them'], []])
  })

  it('so is one that the store can’t take part in', async () => {
    // Failing the threshold opens the pop-up with this one offer instead of the fetched list.
    const offer = activity({ passThreshold: false })
    await card({}, { activityInfo: offer }).tap('add')
    expect([dialogs.showCart.mock.calls[0][1].activities, server.sent]).toEqual([[offer], []])
  })

  it('a full cart takes no further kind', async () => {
    $store.updateCartCount(450)
    await card().tap('add')
    expect([feedback.alert.mock.calls.length, server.sent]).toEqual([1, []])
    // A goods that is in the cart already adds no kind, so it passes.
    await card({ buyCount: 3 }).tap('add')
    expect(server.sent).toHaveLength(1)
  })

  it.each([
    ['buy', 1, 0],
    ['file', 0, 1],
    [undefined, 0, 0],
  ])('a filing may be needed: %s', async (choice, requests, filings) => {
    dialogs.askFiling.mockResolvedValue(choice)
    const { tap, file } = card({ isPurchaseRequired: true, purchaseAuditStatus: 0 })
    await tap('add')
    expect([server.sent.length, file.mock.calls.length]).toEqual([requests, filings])
  })
})

describe('in the zone of one activity', () => {
  const zone = { activityInfo: activity(), activityId: 'a', subActivityId: 'a1' }

  it('goods of another activity move here when the buyer wants it', async () => {
    // Declining sends nothing and leaves this answer in the queue for the second tap. That tap
    // moves the 4 pieces without adding a fifth.
    server.answers = [{ activityCount: 4, buyCount: 0 }]
    dialogs.askChange.mockResolvedValueOnce(false).mockResolvedValueOnce(true)
    const { tap, product } = card({ buyCount: 4, shoppingActivityId: 'b', shoppingSubActivityId: 'b1' }, zone)
    await tap('add')
    expect(server.sent).toEqual([])
    await tap('add')
    expect([server.sent[0][0], product.buyCount, product.shoppingActivityId]).toEqual([
      'activity-transformation',
      4,
      'a',
    ])
  })

  it('says why the store can’t take part', async () => {
    await card({}, { ...zone, activityInfo: activity({ passThreshold: false }) }).tap('add')
    expect([dialogs.showThreshold.mock.calls, server.sent]).toEqual([[[{ id: 'a' }]], []])
  })
})

it('begins an exclusive sale with the first pieces, outside every activity', async () => {
  // Dates far in the past and the future keep the renewal on offer whenever the test runs. An
  // activity is given too, yet the request has to carry null for both of its ids.
  const { tap, renewal } = card(
    {
      controlInfo: { isControl: true, releaseTime: '2000-01-01', loseTime: '2999-01-01' },
      continueToControllCount: 20,
    },
    { isNoShowControlBtn: false, activityInfo: activity() },
  )
  expect(renewal.value?.text).toBe('优先续期')
  await tap('add')
  expect(server.sent[0][1]).toMatchObject({
    isControl: true,
    isFirstControl: true,
    activityId: null,
    subActivityId: null,
  })
  expect(feedback.toast).toHaveBeenCalledWith('当前加购最大数量不能满足专销品续期条件')
  expect(renewal.value).toBeUndefined()
})

it('stops at what there is, also when another card has taken it', () => {
  const { isFull, product } = card({ stock: 5, buyCount: 4 })
  expect(isFull.value).toBe(false)
  // Stands for another card that took the last piece: isFull follows the shared count, not the 4
  // this card began with.
  setCartEntry(product.id, { count: 5 })
  expect(isFull.value).toBe(true)
})
