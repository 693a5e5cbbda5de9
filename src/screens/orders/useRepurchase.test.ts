/*
 * Runs `useRepurchase` with the platform, the navigation and the pop-ups mocked, and looks at
 * three things: the text shown, whether the cart is opened, and how many requests went out.
 * `write` answers from a queue, the first entry for the check and the second for the adding. `top`
 * names the page in front, and changing it inside an answer plays a user who leaves while waiting.
 */
import { confirm, toast } from '@/core/feedback'
import { purchaseMethod } from '@/core/quantity'
import { write } from '@/core/request'
import { _goHome } from '@/shell/navigation'
import { beforeEach, expect, test, vi } from 'vitest'
import { compose } from '../../../tests/mount'
import { useRepurchase } from './useRepurchase'

vi.mock('@/core/feedback')
// Just `write` is replaced; the helpers that read an answer stay real, so lost and refused answers
// are told apart as in the app.
vi.mock('@/core/request', async () => ({ ...(await import('@/core/request/envelope')), write: vi.fn() }))
vi.mock('@/core/qiv', () => ({ $qiv: { openLoading() {}, clearLoading() {}, updateBuycartTotal() {} } }))
vi.mock('@/core/quantity', () => ({ purchaseMethod: { commodityTypeLimitAlert: vi.fn() } }))
vi.mock('@/shell/navigation', () => ({ _goHome: vi.fn() }))
/**
 * Vitest moves `vi.mock` above the other statements, so what its factory uses must be hoisted as
 * well.
 */
const top = vi.hoisted(() => vi.fn())
vi.mock('@/shell/stack/stack', () => ({ top, state: {} }))

const answers = (...codes: (number | null)[]) =>
  codes.forEach((data) => vi.mocked(write).mockResolvedValueOnce({ success: true, data }))
/**
 * The last part of each path is enough to tell the check, `cart-again-judge`, from the adding,
 * `cart-again`.
 */
const paths = () => vi.mocked(write).mock.calls.map(([path]) => path.split('/').at(-1))
beforeEach(() => {
  // A reset also empties the queues of one-time answers, which would otherwise reach the next
  // test.
  vi.resetAllMocks()
})

// The columns after the name are the answer to the check, the answer to the adding, the expected
// text, and whether the cart is opened. No text means that the alert about the limit appears
// instead.
test.each<[string, number | null, number | null, string | undefined, boolean]>([
  ['all of it', 0, 0, '加购成功', true],
  ['nothing to object to', null, 0, '加购成功', true],
  ['a part', 0, 10001, '部分商品已加入购物车', true],
  ['nothing', 0, 10002, '当前全部商品未加入购物车', false],
  ['too many kinds', 0, 10003, undefined, false],
])('buying again adds %s', async (_, judged, added, text, leaves) => {
  answers(judged, added)
  await compose(useRepurchase)({ id: '1' })
  expect([vi.mocked(toast).mock.lastCall?.[0], vi.mocked(_goHome).mock.calls]).toEqual([text, leaves ? [[3]] : []])
  expect(purchaseMethod.commodityTypeLimitAlert).toHaveBeenCalledTimes(text ? 0 : 1)
})

test('who has gone on to another page before the answer hears it there, and goods are added for nobody who has left', async () => {
  top.mockReturnValue('MyOrder')
  vi.mocked(write).mockResolvedValueOnce({ success: true, data: 0 })
  // The user leaves while the goods are being added: the text still appears, but nobody is pulled
  // over to the cart.
  vi.mocked(write).mockImplementationOnce(async () => {
    top.mockReturnValue('Home')
    return { success: true, data: 0 }
  })
  const again = compose(useRepurchase)
  await again({ id: '1' })
  expect([vi.mocked(toast).mock.calls, vi.mocked(_goHome).mock.calls]).toEqual([[['加购成功']], []])

  // Here `top` is still 'Home' when the run begins and changes during the check. The run stops
  // there, which makes three requests in all: two from the first run and one from this.
  vi.mocked(write).mockImplementationOnce(async () => {
    top.mockReturnValue('MyOrder')
    return { success: true, data: 0 }
  })
  await again({ id: '1' })
  expect(write).toHaveBeenCalledTimes(3)
})

test('a failed check adds nothing and says why', async () => {
  vi.mocked(write).mockResolvedValueOnce({ success: false, msg: '订单不存在', code: 400 })
  await compose(useRepurchase)({ id: '1' })
  expect([paths(), vi.mocked(toast).mock.calls]).toEqual([['cart-again-judge'], [['订单不存在']]])
})

test('a second tap does nothing while the first is being answered, and begins anew once it is declined', async () => {
  const again = compose(useRepurchase)
  answers(10001, 10001)
  // Replaced by the real resolver as soon as the question is asked.
  let decline = (_agrees: boolean) => {}
  vi.mocked(confirm)
    .mockImplementationOnce(
      () =>
        new Promise((resolve) => {
          decline = resolve
        }),
    )
    .mockResolvedValueOnce(false)
  const first = again({ id: '1' })
  // Awaited while the first run is still open, which shows that the second tap ends by itself
  // instead of queueing.
  await again({ id: '1' })
  // Without this wait `decline` might still be the empty function, and `first` would never end.
  await vi.waitFor(() => expect(confirm).toHaveBeenCalledOnce())
  decline(false)
  await first
  expect(paths()).toEqual(['cart-again-judge'])
  await again({ id: '1' })
  expect(paths()).toEqual(['cart-again-judge', 'cart-again-judge'])
})
