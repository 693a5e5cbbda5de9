/*
 * Connects the settlement screen to the world's modules: the confirmation is opened, changed,
 * guaranteed and submitted by `world/confirmations`, and each of these calls gets the raw body and
 * the session's own buyer. The remaining routes supply what the screen shows around it, such as
 * rebate, receiving offices and invoice offices. Both office lists start from `officesOf` and mark
 * the entry used by an earlier order.
 */
import { changeConfirmation, cancelGuarantee, guarantee, openConfirmation, submit } from '../world/confirmations.ts'
import { ownBuyer } from '../world/customers.ts'
import { deliveryOf } from '../world/delivery.ts'
import { isLedger, officesOf } from '../world/offices.ts'
import { overlayOf } from '../world/settlement.ts'
import { ordersOf } from '../world/orders.ts'
import { mul, sum } from '../../src/core/money.ts'
import { serve, text } from '../services.ts'

serve({
  'POST /query/order/confirm/settlement': ({ body, session }) => openConfirmation(body, ownBuyer(session)),
  'POST /query/order/confirm': ({ body, session }) => changeConfirmation(body, ownBuyer(session)),
  'POST /usecase/order/submit/guarantee': ({ body, session }) => guarantee(body, ownBuyer(session)),
  'POST /usecase/order/submit/cancel-guarantee': ({ body, session }) => cancelGuarantee(body, ownBuyer(session)),
  'POST /usecase/order/submit': ({ body, session }) => submit(body, ownBuyer(session)),

  'GET /query/order/activity-discount-overlay': ({ session }) => overlayOf(ownBuyer(session).divisionId),
  'GET /query/basics/division/is-ledger': ({ session }) => isLedger(ownBuyer(session).divisionId),
  'GET /query/order/prize/commodity': () => [],
  /** Rebate that the store may expect: half a percent, for those that get any. */
  'POST /query/person/returnOfMoney/settlement/rebate': ({ body, session }) => {
    // Adds price times quantity with the money helpers; a missing list is treated as empty.
    const amount = sum(
      (body.subGoodsList ?? []).map(({ qty, actualPrice }: { qty: number; actualPrice: number }) =>
        mul(actualPrice, qty),
      ),
    )
    // With two pieces at 100 and one at 50 the amount is 250, and the rebate 250 × 0.005 = 1.25.
    // Stores of another origin get an empty list instead of a zero.
    return ownBuyer(session).store.origin === '20021'
      ? [{ returnOfMoney: mul(amount, 0.005), obtainingScenarios: 2 }]
      : []
  },

  'GET /query/person/customer/get-order-customers': ({ session }) => {
    const buyer = ownBuyer(session)
    // Undefined for a buyer without orders, and then no office is marked as the last one used. The
    // first office is the default in either case.
    const last = ordersOf(buyer)[0]?.receiving.customerId
    return officesOf(buyer).map(({ customerId, customerName, isMain, address }, index) => ({
      customerId,
      customerName,
      isMain,
      isDefault: !index,
      isLastLogistics: customerId === last,
      ...address,
    }))
  },
  'GET /query/aftersale/logistics/customer/logistics-docment': ({ query }) => deliveryOf(text(query.areaId)),
  'GET /query/person/customer/get-issuing-offices-customer': ({ session }) => {
    const buyer = ownBuyer(session)
    // Takes the first order that has an invoice type, passing over those with none or 0. The
    // office it was invoiced to gets that type as `orderInvoiceType`; the others get 0.
    const last = ordersOf(buyer).find(({ invoiceType }) => invoiceType)
    return officesOf(buyer).map(({ customerId, customerName, isMain, hasInvoiceData }, index) => ({
      customerId,
      customerName,
      isMain,
      isSelect: hasInvoiceData,
      isDefault: !index,
      isLastInvoice: last?.invoiceCustomerId === customerId,
      orderInvoiceType: last?.invoiceCustomerId === customerId ? last.invoiceType : 0,
    }))
  },
  'GET /query/person/customer/check-main-is-binderp': ({ query, session }) =>
    !!officesOf(ownBuyer(session)).find(({ customerId }) => customerId === text(query.mainCustomerId))?.isBound,
})
