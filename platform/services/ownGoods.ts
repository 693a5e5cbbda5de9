import { commoditiesOf, select } from '../world/catalogue.ts'
import { buyerOf, ownBuyer } from '../world/customers.ts'
import { goodsById, goodsOf } from '../world/goods.ts'
import { part } from '../paging.ts'
import { Refusal, serve, text, type Call } from '../services.ts'

/** What a store keeps: the goods it has bought, its favourites and its exclusive sales. */
function listOf({ query, session }: Call, ids: Iterable<string>) {
  const buyer = buyerOf(session)
  const sold = new Set(goodsOf(buyer.divisionId))
  const goods = [...ids].map((id) => goodsById(id)!).filter((one) => sold.has(one))
  const { datas, ...rest } = part(select(goods, { Keywords: text(query.commodityName) }, buyer), query)
  return { datas: commoditiesOf(datas, buyer), ...rest }
}

const exclusive = (call: Call) =>
  listOf(
    call,
    [...buyerOf(call.session).customer.exclusive]
      .filter(([, control]) => control !== 'other' && control.isControl)
      .map(([id]) => id),
  )

function toggle(set: Set<string>, id: unknown) {
  const goods = goodsById(String(id))
  if (!goods) throw new Refusal('商品不存在')
  if (!set.delete(goods.id)) set.add(goods.id)
  return true
}

serve({
  'GET /query/commodity/purchased/infos': (call) => listOf(call, buyerOf(call.session).customer.bought.keys()),
  'GET /query/commodity/variety/control/query-my': exclusive,
  'GET /query/commodity/variety/control/query-my-count': (call) => exclusive(call).total,
  'GET /query/commodity/customer/renewal-control-list': exclusive,
  'GET /query/commodity/customer/renewal-control-count': (call) => exclusive(call).total,
  'GET /query/commodity/collection/list': (call) =>
    listOf(call, [...buyerOf(call.session).customer.favourites].reverse()),
  'POST /usecase/commodity/collection/collect-or-cancel': ({ body, session }) =>
    toggle(ownBuyer(session).customer.favourites, body.id),
  'POST /usecase/commodity/subscribe/subscribe-or-cancel': ({ body, session }) =>
    toggle(ownBuyer(session).customer.awaited, body.id),
})
