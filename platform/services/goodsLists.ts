/*
 * Answers the lists of goods: search, the goods of one place and the floors of the home page.
 * Paged lists share goodsPage, where a source function supplies the goods, select filters them,
 * part cuts the page and commoditiesOf turns that page into the client's form. Most floor routes
 * take their goods from goodsIn and cut them to a size, without the query's filters. placeOf reads
 * a place from the query, here and for the class trees.
 */
import { activityById, termsOf } from '../world/activities.ts'
import { refusalFor } from '../world/cart.ts'
import { bestSellers, commoditiesOf } from '../world/catalogue.ts'
import { buyerOf, type Buyer } from '../world/customers.ts'
import { goodsOf, type Goods } from '../world/goods.ts'
import { select, type GoodsQuery } from '../world/goodsQuery.ts'
import { mostOnFloor } from '../world/home.ts'
import { goodsIn, type Place } from '../world/places.ts'
import { part, plain } from '../paging.ts'
import { serve, text, type Call } from '../services.ts'

/** Screens write the same filter in several ways; the catalogue knows one. */
const filters = [
  'Keywords',
  'OperationalClassifyId',
  'BrandIds',
  'InventoryIsEnough',
  'IsPromotion',
  'IsInBusinessScope',
  'IsNewProduct',
  'PriceType',
  'HealthCareTypes',
  'isMedicalOverallPlanning',
  'isMedicalBaseDrug',
  'isMedicalGather',
  'commodityType',
  'isOverallPlanning',
  'CanControl',
  'IsMyControl',
  'Uncontrolled',
  'SortField',
  'OrderBy',
] as const
/**
 * Names are looked up in lower case, so BrandIds is read from given.brandids. A filter that was
 * not sent is present as undefined, and parameters outside the list are dropped.
 */
function queryOf(query: Call['query']): GoodsQuery {
  const given = plain(query)
  return Object.fromEntries(filters.map((name) => [name, given[name.toLowerCase()]]))
}

export function placeOf(query: Call['query']): Place {
  // Outside the makers' zone moduleitemids goes before id. With moduleitemids 7 and id 42, the
  // place is 42 when specialtype is 3 and 7 otherwise.
  const { localizetype, id, moduleitemids, specialtype } = plain(query)
  // Zero, a missing value and text that is not a number all become undefined, so a plain truth
  // test tells a special place from an ordinary one.
  const specialType = Number(text(specialtype)) || undefined
  return {
    kind: Number(text(localizetype)) || 0,
    // In the makers' zone the module item is the group, and the id the maker.
    id: text(specialType === 3 ? id : (moduleitemids ?? id)),
    specialType,
  }
}

function goodsPage({ query, session }: Call, from: (buyer: Buyer) => Goods[], place?: Place) {
  const buyer = buyerOf(session)
  // Filters the whole source before cutting, so pages are made of matches only, and only one page
  // of goods is converted.
  const { datas, ...rest } = part(select(from(buyer), queryOf(query), buyer), query)
  // For a place of kind 1 the id is that of an activity, which is passed along with the goods.
  // Other places pass undefined.
  return { datas: commoditiesOf(datas, buyer, place?.kind === 1 ? activityById(place.id) : undefined), ...rest }
}

const everything = ({ divisionId }: Buyer) => goodsOf(divisionId)

interface FloorQuestion {
  storeyId: string
  activityId?: string
  specialType?: number
  size?: number
}

function floorGoods(buyer: Buyer, { storeyId, activityId, specialType, size }: FloorQuestion) {
  // A given activityId decides the goods in place of the floor; storeyId then serves only for the
  // limit below.
  const place = activityId ? { kind: 1, id: activityId } : { kind: 10, id: String(storeyId), specialType }
  // Goods that refusalFor turns down are removed before the cut, so they don't take places from
  // goods that can be bought.
  const able = goodsIn(buyer, place).filter((goods) => !refusalFor(goods, buyer))
  // The smaller limit wins: a size of 20 on a floor that holds 6 gives 6. A size that is missing
  // or zero counts as 100 before the comparison.
  return commoditiesOf(
    able.slice(0, Math.min(Number(size) || 100, mostOnFloor(String(storeyId)))),
    buyer,
    activityById(activityId),
  )
}

serve({
  'GET /query/commodity/tabulation/lazy-loading/infos': (call) => goodsPage(call, everything),
  'GET /query/commodity/tabulation/lazy-loading/scope/infos': (call) =>
    goodsPage(call, (buyer) => goodsIn(buyer, placeOf(call.query)), placeOf(call.query)),
  'GET /query/commodity/tabulation/lazy-loading/normal/infos': (call) =>
    goodsPage(call, (buyer) => everything(buyer).filter((goods) => !termsOf(goods, buyer).activities.length)),
  'GET /query/commodity/tabulation/story-scope/infos': ({ query, session }) => {
    const { storeyid, operationalclassifyid, size } = plain(query)
    const buyer = buyerOf(session)
    // When a class is given, the list is the best sellers of that class and storeyid plays no
    // part.
    const list = operationalclassifyid
      ? select(bestSellers(buyer), { OperationalClassifyId: text(operationalclassifyid) }, buyer)
      : goodsIn(buyer, { kind: 10, id: text(storeyid) })
    return commoditiesOf(list.slice(0, Number(text(size)) || 3), buyer)
  },
  'POST /query/commodity/tabulation/commodities-bystoreyids': ({ body, session }) => {
    // The body may be a bare array or an object with queryStorey; with neither, the answer is an
    // empty list.
    const questions: FloorQuestion[] = Array.isArray(body) ? body : (body?.queryStorey ?? [])
    return questions.map((question) => ({ id: question.storeyId, commoditys: floorGoods(buyerOf(session), question) }))
  },
  'GET /query/commodity/tabulation/commodities-fixed-floor': ({ query, session }) => {
    const buyer = buyerOf(session)
    // Unlike floorGoods, this pages through the floor and keeps goods that refusalFor would turn
    // down.
    const { datas, offset, hasNext } = part(goodsIn(buyer, { kind: 10, id: text(query.id) }), query)
    return { commoditys: commoditiesOf(datas, buyer), offset, isHasNext: hasNext }
  },
})
