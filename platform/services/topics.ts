/*
 * Builds the brands' and makers' zones and the hot lists. `groups` lists the brands with prefixed
 * ids; the app sends such ids back, and `goodsOfGroups` strips the prefix and fills each brand
 * with a few goods. Hot lists take their goods from `hotSellers` by zone. Goods leave through
 * `commoditiesOf`, which gets the buyer as well.
 */
import { commoditiesOf } from '../world/catalogue.ts'
import { buyerOf } from '../world/customers.ts'
import { goodsOf, type Goods } from '../world/goods.ts'
import { select } from '../world/goodsQuery.ts'
import { hotSellers } from '../world/hotSellers.ts'
import { brandsOf } from '../world/makers.ts'
import { matcher } from '../world/spelling.ts'
import { page, plain } from '../paging.ts'
import { serve, text, type Call } from '../services.ts'

const GOODS_OF_GROUP = 5

/** A zone's groups have numbers of their own: `2-8001` in the brands' zone, `3-8001` in the makers'. */
const brandOfGroup = (id: string) => id.split('-').at(-1)!

/** The brands' zone is searched by brand; the makers' also by what they make. */
function groups({ query, session }: Call) {
  const { divisionId } = buyerOf(session)
  const { keyword, specialtype } = plain(query)
  const typed = text(keyword).trim()
  const has = matcher(typed)
  const isMakers = text(specialtype) === '3'
  // Collects the brands with a goods whose name matches. It stays empty in the brands' zone or
  // when nothing is typed, which also spares the walk through the goods.
  const making = new Set(
    isMakers && typed ? goodsOf(divisionId).flatMap(({ name, brandId }) => (has(name) ? brandId : [])) : [],
  )
  return brandsOf(divisionId)
    .filter(({ id, name, manufacturer }) => !typed || has(name) || has(manufacturer) || making.has(id))
    .map(({ id, name, manufacturer, logo }) => ({
      id: `${isMakers ? 3 : 2}-${id}`,
      itemId: id,
      itemName: isMakers ? manufacturer : name,
      itemImage: logo,
    }))
}

function goodsOfGroups({ query, session }: Call) {
  const buyer = buyerOf(session)
  // `ids` may be missing, one string or an array; wrapping and flattening makes a list of each.
  // The key of `2-8001` is `8001`, so ids that differ just in prefix become one group.
  const found = new Map([query.ids ?? []].flat().map((id): [string, Goods[]] => [brandOfGroup(id), []]))
  for (const goods of select(goodsOf(buyer.divisionId), { SortField: '2', OrderBy: '1' }, buyer)) {
    const group = found.get(goods.brandId)
    // The goods come in the order of `select`, so a group keeps the first five of it. Brands not
    // asked for have no group and are passed over.
    if (group && group.length < GOODS_OF_GROUP) group.push(goods)
  }
  return [...found].map(([id, goods]) => ({ id, commoditys: commoditiesOf(goods, buyer) }))
}

/** The numbered page of a hot list, as its screens read it. */
function hotPage({ query, session }: Call, zone: Parameters<typeof hotSellers>[1]) {
  const buyer = buyerOf(session)
  const { commodityname, classid, pageindex } = plain(query)
  const list = select(hotSellers(buyer, zone, text(classid)), { Keywords: text(commodityname) }, buyer)
  // `pageIndex` is the number of the next page: asked for 2 it answers 3, and a missing or zero
  // index counts as 1 and answers 2. `count` is the length of the whole list before paging.
  return {
    data: commoditiesOf(page(list, query).data as Goods[], buyer),
    pageIndex: (Number(text(pageindex)) || 1) + 1,
    count: list.length,
  }
}

serve({
  'GET /query/commodity/specialtopicitems/items-group-list': groups,
  'GET /query/commodity/tabulation/commodities-bybrandids': goodsOfGroups,
  'GET /query/commodity/tabulation/commodities-bymanufacturerids': goodsOfGroups,

  'GET /query/commodity/hot-commodity/season': (call) => hotPage(call, 'season'),
  'GET /query/commodity/hot-commodity/customertype': (call) =>
    hotPage(call, text(call.query.customerType) === '1' ? 'pharmacies' : 'clinics'),
})
