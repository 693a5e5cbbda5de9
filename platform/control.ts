import { setFaults } from './faults.ts'
import { trackedRecords } from './services/tracking.ts'
import { copyAccount } from './world/accounts.ts'
import { growCatalogue } from './world/goods.ts'
import { resetWorld } from './world/memory.ts'
import { ship } from './world/orders.ts'
import { settlePayment } from './world/payment.ts'
import { fillCart } from './world/quickOrder.ts'
import { takeOver } from './world/sessions.ts'
import { changeState } from './world/state.ts'

/** Levers for tests and for trying things out: `POST /platform/<lever>` with JSON. */
const levers: Record<string, (body: any) => unknown> = {
  /** See `Faults`. */
  faults: setFaults,
  /** See `State`. */
  state: changeState,
  /** Makes the world anew; everybody is signed out. */
  reset: resetWorld,
  /** `{"like": "13800000002"}`: a new account in the same situation, with stores, cart and orders of its own. */
  account({ like = '13800000001', phone }) {
    const copy = copyAccount(like, phone)
    if (!copy) throw new Error(`no such account: ${like}`)
    return { phone: copy.phone, storeIds: copy.storeIds }
  },
  /** `{"goods": 20000}`: the catalogue grows to so many. */
  grow: ({ goods }) => ({ goods: growCatalogue(Number(goods)) }),
  /** `{"phone": …, "kinds": 450}`: the cart of the account's first store holds so many kinds of goods. */
  cart: ({ phone, kinds }) => ({ kinds: fillCart(phone, Number(kinds)) }),
  /** `{"phone": …}`: somebody else signs in to the account's stores. */
  takeover: ({ phone }) => takeOver(phone),
  /**
   * What the pay programs, friends' pages and banks report: `{"paySign" or "merOrderId": …, "channel": "wxPay",
   * "outcome": "paid" or "failed"}`.
   */
  pay: settlePayment,
  /** `{"orderId": …}`: a paid order leaves the warehouse. */
  ship: ({ orderId }) => ship(String(orderId)),
  /** What the app has reported. */
  tracking: trackedRecords,
}

export function pullLever(path: string, body: unknown) {
  const lever = levers[path.replace('/platform/', '')]
  if (!lever) throw new Error(`no lever ${path}: ${Object.keys(levers).join(', ')}`)
  return lever(body ?? {}) ?? {}
}
