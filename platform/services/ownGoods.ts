import { parseDate } from '../../src/core/dates.ts'
import { commoditiesOf, renewingCount } from '../world/catalogue.ts'
import { buyerOf, ownBuyer, ownSaleOf, type Buyer } from '../world/customers.ts'
import { goodsById, isSold, type Goods } from '../world/goods.ts'
import { select } from '../world/goodsQuery.ts'
import { addList } from '../world/quickOrder.ts'
import { part } from '../paging.ts'
import { Coded, Refusal, serve, text, type Call } from '../services.ts'

const soldOf = (ids: Iterable<string>, { divisionId }: Buyer) =>
  [...ids].map(goodsById).filter((goods): goods is Goods => isSold(goods, divisionId))

/** The last bought first. */
const boughtBy = (buyer: Buyer) =>
  soldOf(
    [...buyer.customer.bought].sort(([, one], [, other]) => other.localeCompare(one)).map(([id]) => id),
    buyer,
  )

/** The store's exclusive sales; `endTimeOrderBy` 1 begins with those that end first, 2 with the last. */
function exclusiveOf({ query, session }: Call) {
  const buyer = buyerOf(session)
  const own = soldOf(buyer.customer.exclusive.keys(), buyer).filter((goods) => ownSaleOf(goods, buyer))
  const list = select(own, { Keywords: text(query.commodityName) }, buyer)
  const direction = [0, 1, -1][Number(query.endTimeOrderBy)] ?? 0
  const endOf = (goods: Goods) => ownSaleOf(goods, buyer)!.releaseTime!
  return direction ? list.sort((one, other) => endOf(one).localeCompare(endOf(other)) * direction) : list
}

const endsSoon = (goods: Goods, buyer: Buyer) =>
  parseDate(ownSaleOf(goods, buyer)!.releaseTime).diff(parseDate(undefined), 'day') < 30

function listPage({ query, session }: Call, from: Goods[]) {
  const { datas, ...rest } = part(from, query)
  return { datas: commoditiesOf(datas, buyerOf(session)), ...rest }
}

/** `data` tells whether there is anything new in the cart. */
function addAll(list: Goods[], buyer: Buyer, count?: number) {
  const { code, added } = addList(list, buyer, count)
  return new Coded(added > 0 || null, code)
}

function toggle(set: Set<string>, id: unknown) {
  const goods = goodsById(String(id))
  if (!goods) throw new Refusal('商品不存在')
  if (!set.delete(goods.id)) set.add(goods.id)
  return true
}

serve({
  'GET /query/commodity/purchased/infos': (call) => listPage(call, boughtBy(buyerOf(call.session))),
  'POST /usecase/order/customer-shoppingcart/one-click-add-on': ({ session }) => {
    const buyer = ownBuyer(session)
    return addAll(boughtBy(buyer), buyer)
  },

  'GET /query/basics/division/is-open-controls-list': ({ session }) => {
    const isOpenControlsList = !session!.tourist && buyerOf(session).divisionId === '1001'
    return { isOpenControlsList, controlGroupId: isOpenControlsList ? '9601' : null }
  },
  'GET /query/commodity/variety/control/query-my': (call) => listPage(call, exclusiveOf(call)),
  'GET /query/commodity/variety/control/query-my-count': (call) => exclusiveOf(call).length,
  'GET /query/commodity/customer/renewal-control-list': (call) => listPage(call, exclusiveOf(call)),
  'GET /query/commodity/customer/renewal-control-count': (call) =>
    exclusiveOf(call).filter((goods) => endsSoon(goods, buyerOf(call.session))).length,
  'POST /usecase/order/customer-shoppingcart/renewal-control-one-click-add-on': (call) =>
    addAll(exclusiveOf(call), ownBuyer(call.session), renewingCount),

  'GET /query/commodity/collection/list': (call) => {
    const buyer = buyerOf(call.session)
    const { datas, ...rest } = listPage(call, soldOf([...buyer.customer.favourites].reverse(), buyer))
    return { datas: datas.map((goods) => ({ ...goods, cId: `c${goods.id}` })), ...rest }
  },
  'POST /usecase/commodity/collection/collect-or-cancel': ({ body, session }) =>
    toggle(ownBuyer(session).customer.favourites, body.id),
  'POST /usecase/commodity/subscribe/subscribe-or-cancel': ({ body, session }) =>
    toggle(ownBuyer(session).customer.awaited, body.id),
})
