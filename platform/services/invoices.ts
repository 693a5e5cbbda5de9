import { auditsOf, invoiceTitleOf, isComplete, keepTitle } from '../world/invoices.ts'
import { ownBuyer } from '../world/customers.ts'
import { officesOf } from '../world/offices.ts'
import { orderOf } from '../world/orders.ts'
import { Refusal, serve, text } from '../services.ts'

const MISMATCH = 66666

serve({
  'GET /query/aftersale/orderinvoice/search-coustomer-orderinvoiceinfo': ({ query, session }) =>
    invoiceTitleOf(text(query.customerId), ownBuyer(session)),
  'GET /query/aftersale/orderinvoice/coustomer-invoice-audit': ({ query, session }) => {
    const { plainInvoice, dedicatedInvoice } = auditsOf(text(query.customerId), ownBuyer(session))
    return { plainInvoiceAudit: plainInvoice, dedicatedInvoiceAudit: dedicatedInvoice }
  },
  'POST /usecase/aftersale/orderinvoice/set-coustomer-orderinvoiceinfo': ({ body, session }) =>
    keepTitle(body, ownBuyer(session)),
  'POST /usecase/aftersale/orderinvoice/apply-orderinvoice': ({ body, session }) => {
    const buyer = ownBuyer(session)
    const order = orderOf(body.orderId, buyer)
    if (order.state === 'unpaid' || order.state === 'closed') throw new Refusal('该订单暂不能申请开票')
    if (order.invoiceState || order.invoiceType) throw new Refusal('该订单已申请过发票')
    const office = officesOf(buyer).find(({ customerId }) => customerId === order.invoiceCustomerId)!
    if (body.companyName !== office.customerName) throw new Refusal(office.customerName, MISMATCH)
    if (body.isUpdate) keepTitle({ ...body, customerId: office.customerId }, buyer)
    else if (!isComplete(invoiceTitleOf(office.customerId, buyer), body.invoiceType))
      throw new Refusal('发票信息不完整，请完善')
    Object.assign(order, { invoiceType: body.invoiceType, invoiceState: 'applied' })
  },
  'GET /query/person/customer/base-audit-info': ({ session }) => ({
    businessNature: ownBuyer(session).store.businessNature,
  }),
  'GET /query/person/customer/get-customer-is-multrel-type': ({ session }) => ({
    isMultPartMain: ownBuyer(session).store.customerType === 128,
  }),
})
