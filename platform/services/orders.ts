import { ACTIVITY_TYPE, cartLimitGoodsCount } from '../../src/core/commerce.ts'
import { formatDate, parseDate } from '../../src/core/dates.ts'
import { mul, sub, sum } from '../../src/core/money.ts'
import { stepsOf } from '../world/activities.ts'
import { cartOf, kindsIn, refusalFor, setCount, setPackageCount } from '../world/cart.ts'
import { ownBuyer, type Buyer } from '../world/customers.ts'
import { goodsById } from '../world/goods.ts'
import { prizeLines } from '../world/orderLines.ts'
import { allLines, brief, detail, linesIn, orderLine, orderStates, payChannels } from '../world/orderRecords.ts'
import { carrierOf, close, orderOf, ordersOf, type PlacedOrder } from '../world/orders.ts'
import { chargeFor, TOKEN_PRICE, type Prize } from '../world/prizes.ts'
import { page } from '../paging.ts'
import { Refusal, serve, text, type Call } from '../services.ts'

/** Goods of an order that can be bought today; the rest has run out, left the range or is barred. */
const buyable = (order: PlacedOrder, buyer: Buyer) =>
  order.lines.commodities.filter(({ id }) => {
    const goods = goodsById(id)
    return goods && !refusalFor(goods, buyer) && goods.stock > 0
  })
const AgainCode = { All: 0, Some: 10001, None: 10002, Full: 10003 }

function buyAgain(order: PlacedOrder, buyer: Buyer): number {
  const cart = cartOf(buyer)
  const goods = buyable(order, buyer)
  const added = new Set(goods.map(({ id }) => id).filter((id) => !cart.lines.has(id)))
  if (kindsIn(cart) + added.size > cartLimitGoodsCount) return AgainCode.Full
  for (const id of new Set(goods.map((line) => line.id))) {
    const line = cart.lines.get(id)
    const count = sum(goods.filter((one) => one.id === id).map((one) => one.count))
    setCount(buyer, {
      commodityId: id,
      countNew: count + (line ? line.activityCount + line.buyCount : 0),
      activityId: line?.activityId || goods.find((one) => one.id === id)!.activityId,
    })
  }
  const packages = new Map(order.lines.setMeals.map(({ setMealId, setMealCount }) => [setMealId!, setMealCount!]))
  for (const [id, count] of packages)
    try {
      setPackageCount(buyer, id, count + (cart.packages.get(id)?.count ?? 0))
    } catch {
      packages.delete(id)
    }
  const all = order.lines.commodities.length + order.lines.setMeals.length
  const back = goods.length + order.lines.setMeals.filter(({ setMealId }) => packages.has(setMealId!)).length
  return !back ? AgainCode.None : back < all ? AgainCode.Some : AgainCode.All
}

/** What has happened to an order since it was paid, the latest first. */
function logistics(order: PlacedOrder) {
  const { receiving, createdAt, shippedAt, doneAt } = order
  const carrier = carrierOf(order)
  const isOwn = carrier.code === 'QIV'
  const event = (time: string | undefined, actionTxt: string, acceptStation: string) =>
    time ? [{ actionTxt, stateTxt: '', acceptStation, acceptTime: time }] : []
  const later = (hours: number) => shippedAt && formatDate(parseDate(shippedAt).add(hours, 'hour'))
  return [
    {
      isPlatformDistribution: isOwn,
      receivingAddress: `${receiving.address.areaName}${receiving.address.address}`,
      logisticsTrajectoryGpsDtos: [
        {
          logisticCode: `${carrier.code}${order.id}`,
          logistics: carrier.logistics,
          routeMapUrl: '',
          CreateTime: doneAt ?? shippedAt ?? createdAt,
          Action: doneAt ? 1 : 0,
          traces: [
            ...event(doneAt, '已签收', isOwn ? '' : '您的订单已签收，感谢使用'),
            ...event(
              later(isOwn ? 2 : 20),
              '运输中',
              isOwn ? '姓名：赵师傅,电话：13900007777,车牌：川A·D8T62' : '快件已到达目的地分拨中心',
            ),
            ...event(shippedAt, '已出库', isOwn ? '' : '快件已从成都总仓发出'),
            ...event(order.payments.at(-1)?.time, '仓库处理中', ''),
          ],
        },
      ],
    },
  ]
}

const prizeKinds: Record<string, Prize['kind']> = { 4: 'bonus', 5: 'signIn', 6: 'task' }
const prizesIn = ({ settled }: PlacedOrder, kind: Prize['kind']) =>
  settled.deductions.prizes.filter((prize) => prize.kind === kind)

const asked = ({ query, body, session }: Call) =>
  orderOf(text(query.orderId ?? query.id) || String(body?.orderId ?? body?.id ?? ''), ownBuyer(session))

serve({
  'GET /query/order/orderapp/order-app-list': ({ query, session }) => {
    const [tab, name] = [Number(text(query.orderState)) || 0, text(query.commodityName)]
    const found = ordersOf(ownBuyer(session)).filter(
      (order) =>
        (!tab || orderStates[order.state].tab === tab) &&
        (!name ||
          order.orderNo.includes(name) ||
          allLines(order).some(({ commodityName }) => commodityName.includes(name))),
    )
    return page(found.map(brief), query)
  },
  'GET /query/order/orderapp/order-app-detail': (call) => detail(asked(call), ownBuyer(call.session)),
  'GET /query/order/orderapp/order-app-commoditys': (call) => linesIn(asked(call)),
  'GET /query/order/orderapp/share': (call) => {
    const buyer = ownBuyer(call.session)
    const line = asked(call).settled.priced.lines.find(
      ({ activity }) => activity?.header.activityType === ACTIVITY_TYPE.CostEffective,
    )
    if (!line?.activity) throw new Refusal('该订单没有参加聚划算')
    const { activity, goods, subActivityId } = line
    return {
      contactsName: buyer.store.contact,
      commodityName: goods.name,
      specifications: goods.packSize,
      discountType: activity.header.discountType,
      minPrice: stepsOf(activity, subActivityId).at(-1)?.preferentialValue ?? goods.price,
      activityId: activity.header.id,
      commodityId: goods.id,
    }
  },
  'GET /query/pay/order-pay-recored': (call) =>
    asked(call).payments.map(({ amount, time, channel, serialNumber }) => ({
      payMethodName: payChannels[channel].name,
      amount,
      createTime: time,
      salesManName: '',
      serialNumber,
    })),
  'GET /query/aftersale/orderoutbound/outbound-pdf-url': () => [],
  'GET /query/order/serviceorder-returnofmoney/getorderprescriptiongiftamout': (call) => ({
    returnOfType: 1,
    amout: chargeFor(prizesIn(asked(call), 'service')),
  }),
  'GET /query/order/serviceorder-returnofmoney/getorderprescriptiongift': (call) =>
    prizesIn(asked(call), 'service').map(({ goods, count }) => ({
      id: goods.id,
      logo: `/pictures/goods/${goods.id}.svg`,
      skuName: goods.name,
      count,
      amout: TOKEN_PRICE,
      retailPrice: goods.retailPrice,
      specifications: goods.packSize,
      unit: goods.unit,
      expiryDate: goods.expiresOn,
      medicalType: 0,
      medicalTypeName: '',
      countryCode: goods.countryCode,
    })),
  'GET /query/order/prizequantitysummerary/get-prizes': (call) => {
    const prizes = prizesIn(asked(call), prizeKinds[text(call.query.activityGiftFlag)])
    const value = sum(prizes.map(({ goods, count }) => mul(goods.price, count)))
    return {
      prizesCommoditys: prizeLines(prizes, ownBuyer(call.session)).map((line, index) => orderLine(line, index, true)),
      totalAmount: chargeFor(prizes),
      discountAmount: sub(value, chargeFor(prizes)),
    }
  },
  'GET /query/order/order/query-prize-commodity': () => [],
  /** A large order earns a draw, for as long as its prize can still go out with it. */
  'GET /usecase/order/prize/commodity/luckydraw': ({ session }) =>
    ordersOf(ownBuyer(session))
      .filter(
        ({ state, createdAt, settled }) =>
          state === 'toShip' &&
          settled.amounts.orderAmountSum >= 500 &&
          parseDate(createdAt).add(30, 'minute').isAfter(parseDate(undefined)),
      )
      .slice(0, 1)
      .map(() => ({
        cover: '/pictures/icon/gift.svg',
        link: '/partner/lucky-draw?from=order',
        isShippedWithOrder: true,
      })),
  'GET /query/aftersale/logistics/orderlogistics': (call) => {
    const order = asked(call)
    return text(call.query.isInvoice) === 'true' || !order.shippedAt ? [] : logistics(order)
  },
  /** What the page needs that hands out the papers of an order (0) or a goods (1). */
  'GET /query/aftersale/paper-first-auth-manage/data-download-jump-link-param-encrypt': ({ query, session }) =>
    Buffer.from(`${text(query.type)}/${text(query.id)}/${ownBuyer(session).store.id}+`).toString('base64'),
  'GET /query/person/customer/issubmit-audit-info': ({ session }) => ownBuyer(session).store.origin !== '20022',

  'POST /query/order/customer-shoppingcart/cart-again-judge': (call) => {
    const order = asked(call)
    const count = buyable(order, ownBuyer(call.session)).length
    return count < order.lines.commodities.length ? AgainCode.Some : AgainCode.All
  },
  'POST /usecase/order/customer-shoppingcart/cart-again': (call) => buyAgain(asked(call), ownBuyer(call.session)),

  'POST /usecase/order/order-receiving': (call) => {
    const order = asked(call)
    if (order.state !== 'shipped') throw new Refusal('订单当前不能确认收货')
    Object.assign(order, { state: 'done', doneAt: formatDate() })
    return true
  },
  /** Money goes back the way it came, and the order is closed with it. */
  'POST /usecase/pay/order/apply-refund': (call) => {
    const order = asked(call)
    if (order.state !== 'toShip' && !(order.state === 'unpaid' && order.payments.length))
      throw new Refusal('订单当前不能申请退款')
    close(order)
    order.refundedAt = formatDate()
    return true
  },
  'GET /query/order/order-bank-refund/last-bank-refund-details': ({ session }) => {
    const buyer = ownBuyer(session)
    const receiverInfo = ordersOf(buyer).find(({ bankRefund }) => bankRefund)?.bankRefund
    const { salesman } = buyer.store
    return {
      receiverInfo,
      service: { name: '平台客服', phone: '400-000-0000' },
      salesman: { name: salesman.salesmanName, phone: salesman.phone },
    }
  },
  'POST /usecase/order/orderbankrefund/create-return-bank': (call) => {
    const order = asked(call)
    if (order.state !== 'unpaid' || order.payChannel !== 'bank') throw new Refusal('该订单没有线下转账，请直接取消订单')
    const [receiver, bank, bankName, cardNo] = [
      call.body.receiver,
      call.body.bank,
      call.body.bankName,
      call.body.cardNo,
    ].map((value) => String(value ?? ''))
    order.bankRefund = { receiver, bank, bankName, cardNo }
    return true
  },
  'POST /usecase/pay/order/close': (call) => {
    const order = asked(call)
    if (order.state !== 'unpaid' || order.payments.length) throw new Refusal('订单当前不能取消')
    close(order)
    return true
  },
})
