/*
 * Confirms the same goods for two carts in turn, with the network and the dialogs replaced, and
 * compares the requests sent, the buyer's cart count and the reported quantities.
 */
import { cartCountOf } from '@/core/cartCounts'
import { $auth } from '@/core/session'
import { expect, it, vi } from 'vitest'
import { goods } from '../buying/samples'
import { useListCart } from './useListCart'

/**
 * Mock factories are lifted above the imports, so the array they write to has to be hoisted with
 * them.
 */
const sent = vi.hoisted(() => [] as [string, { customerId?: string; countNew: number }][])
vi.mock('../dialogs/buyDialogs', () => ({ useBuyDialogs: () => async () => undefined }))
vi.mock('@/core/request', () => ({
  async writeAs(_token: string, path: string, body: { countNew: number }) {
    // The last but one part of the path names the cart.
    sent.push([path.split('/').at(-2)!, body])
    return { success: true, data: { count: body.countNew, totalNumber: 100 } }
  },
}))

it('fills the buyer’s own cart, or that of the store for which a salesman orders', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  $auth.setDivision({ id: '1001', divisionName: '' })
  const added = vi.fn()
  const { show, showCart, confirmCart } = useListCart(added)
  const listed = { commodityInfomation: goods({ purchaseNumber: 10 }) }
  showCart('77', listed)
  await confirmCart()
  // The 10 pieces went to store 77 and must not count as the buyer's own.
  expect(cartCountOf(listed.commodityInfomation)).toBe(0)
  showCart('', listed)
  await confirmCart()
  expect(cartCountOf(listed.commodityInfomation)).toBe(10)
  expect(sent.map(([cart, { customerId }]) => [cart, customerId])).toEqual([
    ['salesman-shoppingcart', '77'],
    ['customer-shoppingcart', undefined],
  ])
  expect([show.value, added.mock.calls]).toEqual([false, [[10], [10]]])
})
