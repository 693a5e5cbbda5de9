/*
 * Checks that callers of `loadMap` share one load, and that a failed load is not kept.
 */
import { expect, it, vi } from 'vitest'
import { loadMap } from './vendorScripts'

const addJs = vi.hoisted(() => vi.fn())
vi.mock('./page', () => ({ addJs }))

it('fetches a script once for all who need it, and again after a failure', async () => {
  addJs.mockRejectedValueOnce(new Error('offline')).mockResolvedValue(undefined)
  // Both calls come before the rejection and share it; the three later ones share the second
  // fetch.
  const early = [loadMap(), loadMap()]
  for (const load of early) await expect(load).rejects.toThrow('offline')
  await Promise.all([loadMap(), loadMap()])
  await loadMap()
  expect(addJs).toHaveBeenCalledTimes(2)
})
