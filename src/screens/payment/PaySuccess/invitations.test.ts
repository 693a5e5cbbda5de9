/*
 * Mounts `Invitations` with two test pop-ups and checks what each is told about the paid order.
 */
import { registerScreens } from '@/shell/registry'
import { afterEach, expect, it, vi } from 'vitest'
import { defineComponent } from 'vue'
import { mount, settled, unmount } from '../../../../tests/mount'
import Invitations from './Invitations.vue'

afterEach(unmount)

it('each invitation hears once which order has been paid', async () => {
  const [group, sale] = [vi.fn(), vi.fn()]
  // Shaped like a lazily imported component: a function that resolves to a module whose default
  // export exposes `init`.
  const popup = (init: () => void) => async () => ({
    default: defineComponent({ setup: (_, { expose }) => (expose({ init }), () => null) }),
  })
  registerScreens({ ShareGroupPopup: popup(group), ShareCollectiveSalePopup: popup(sale) })
  await mount(Invitations, { orderId: '9001' })
  await vi.waitFor(() => expect(sale).toHaveBeenCalled())
  // Gives a repeated call time to happen before the calls are compared.
  await settled()
  expect([group.mock.calls, sale.mock.calls]).toEqual([[[{ orderId: '9001', type: 'pay' }]], [[{ orderId: '9001' }]]])
})
