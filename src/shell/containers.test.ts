/*
 * Runs the container loader against a source that fails once, a healthy neighbour and a module
 * that doesn't exist.
 */
import { expect, test, vi } from 'vitest'
import { containerOf, fromContainer, provideContainers } from './containers'

test('a container that fails keeps only its own parts away, and is tried again', async () => {
  const card = { default: {} }
  const goods = vi
    .fn()
    .mockRejectedValueOnce(new Error('offline'))
    .mockResolvedValue(containerOf({ './ProductItem': async () => card }))
  provideContainers({
    goods_item_remote: goods,
    cart_list_remote: async () => containerOf({ './CartList': async () => card }),
  })
  const product = fromContainer('goods_item_remote', './ProductItem')

  await expect(product()).rejects.toThrow('offline')
  expect(await fromContainer('cart_list_remote', './CartList')()).toBe(card)
  expect(await product()).toBe(card)
  expect(await product()).toBe(card)
  // Three calls of `product()` need two loads: the first is rejected, the second succeeds, and the
  // third reuses the container that the second one left behind.
  expect(goods).toHaveBeenCalledTimes(2)
  await expect(fromContainer('goods_item_remote', './Missing')()).rejects.toThrow()
})
