import { activityById } from '../world/activities.ts'
import { refusalFor } from '../world/cart.ts'
import {
  bestSellers,
  commoditiesOf,
  commodityOf,
  goodsIn,
  select,
  type GoodsQuery,
  type Place,
} from '../world/catalogue.ts'
import { buyerOf, type Buyer } from '../world/customers.ts'
import { brands, categories, goodsOf, type Goods } from '../world/goods.ts'
import { mostOnFloor } from '../world/home.ts'
import { page, part, plain } from '../paging.ts'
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
  'SortField',
  'OrderBy',
] as const
function queryOf(query: Call['query']): GoodsQuery {
  const given = plain(query)
  return Object.fromEntries(filters.map((name) => [name, given[name.toLowerCase()]]))
}

function placeOf(query: Call['query']): Place {
  const { localizetype, id, moduleitemids, specialtype } = plain(query)
  return {
    kind: Number(text(localizetype)) || 0,
    id: text(moduleitemids ?? id),
    specialType: Number(text(specialtype)) || undefined,
  }
}

function goodsPage({ query, session }: Call, from: (buyer: Buyer) => Goods[], place?: Place) {
  const buyer = buyerOf(session)
  const { datas, ...rest } = part(select(from(buyer), queryOf(query), buyer), query)
  return { datas: commoditiesOf(datas, buyer, place?.kind === 1 ? activityById(place.id) : undefined), ...rest }
}

const everything = ({ divisionId }: Buyer) => goodsOf(divisionId)

interface Node {
  id: string
  name: string
  commodityCount: number
  children: Node[]
  iconUrl?: string
}

function categoryTree(from: Goods[], parentId = ''): Node[] {
  return categories()
    .filter((category) => category.parentId === parentId)
    .map(({ id, name }) => ({
      id,
      name,
      commodityCount: from.filter(({ categoryId }) => categoryId.startsWith(id)).length,
      children: categoryTree(from, id),
      ...(!parentId && { iconUrl: `/pictures/category/${id}.svg` }),
    }))
    .filter(({ commodityCount }) => commodityCount)
}
const topCategories = (from: Goods[]) => categoryTree(from).map((node) => ({ ...node, children: [] }))

interface FloorQuestion {
  storeyId: string
  activityId?: string
  specialType?: number
  size?: number
}

function floorGoods(buyer: Buyer, { storeyId, activityId, specialType, size }: FloorQuestion) {
  const place = activityId ? { kind: 1, id: activityId } : { kind: 10, id: String(storeyId), specialType }
  const able = goodsIn(buyer, place).filter((goods) => !refusalFor(goods, buyer))
  return commoditiesOf(
    able.slice(0, Math.min(Number(size) || 100, mostOnFloor(String(storeyId)))),
    buyer,
    activityById(activityId),
  )
}

/** The numbered page of a hot list, as its screens read it. */
function hotPage({ query, session }: Call, classId = '') {
  const buyer = buyerOf(session)
  const { commodityname, pageindex } = plain(query)
  const list = select(
    bestSellers(buyer),
    { Keywords: text(commodityname), OperationalClassifyId: classId },
    buyer,
  ).slice(0, 40)
  return {
    data: commoditiesOf(page(list, query).data as Goods[], buyer),
    pageIndex: (Number(text(pageindex)) || 1) + 1,
    count: list.length,
  }
}

function brandGroups({ query, session }: Call) {
  const buyer = buyerOf(session)
  return [query.ids ?? []].flat().map((id) => ({
    id,
    commoditys: commoditiesOf(
      bestSellers(buyer)
        .filter(({ brandId }) => brandId === id)
        .slice(0, 3),
      buyer,
    ),
  }))
}

serve({
  'GET /query/commodity/tabulation/lazy-loading/infos': (call) => goodsPage(call, everything),
  'GET /query/commodity/tabulation/lazy-loading/scope/infos': (call) =>
    goodsPage(call, (buyer) => goodsIn(buyer, placeOf(call.query)), placeOf(call.query)),
  'GET /query/commodity/tabulation/lazy-loading/normal/infos': (call) =>
    goodsPage(call, (buyer) =>
      everything(buyer).filter((goods) => !commodityOf(goods, buyer).activityInfo.activityIds.length),
    ),
  'GET /query/commodity/tabulation/lazy-loading/associational-word': ({ query, session }) => {
    const keywords = text(query.keywords)
    const names =
      query.searchType === '1'
        ? brands.map(({ manufacturer }) => manufacturer)
        : everything(buyerOf(session)).map(({ name }) => name)
    return part(
      [...new Set(names)].filter((name) => keywords && name.includes(keywords)).map((name) => ({ name })),
      query,
    )
  },

  'GET /query/commodity/tabulation/story-scope/infos': ({ query, session }) => {
    const { storeyid, operationalclassifyid, size } = plain(query)
    const buyer = buyerOf(session)
    const list = operationalclassifyid
      ? select(bestSellers(buyer), { OperationalClassifyId: text(operationalclassifyid) }, buyer)
      : goodsIn(buyer, { kind: 10, id: text(storeyid) })
    return commoditiesOf(list.slice(0, Number(text(size)) || 3), buyer)
  },
  'POST /query/commodity/tabulation/commodities-bystoreyids': ({ body, session }) => {
    const questions: FloorQuestion[] = Array.isArray(body) ? body : (body?.queryStorey ?? [])
    return questions.map((question) => ({ id: question.storeyId, commoditys: floorGoods(buyerOf(session), question) }))
  },
  'GET /query/commodity/tabulation/commodities-fixed-floor': ({ query, session }) => {
    const buyer = buyerOf(session)
    const { datas, offset, hasNext } = part(goodsIn(buyer, { kind: 10, id: text(query.id) }), query)
    return { commoditys: commoditiesOf(datas, buyer), offset, isHasNext: hasNext }
  },
  'GET /query/commodity/tabulation/commodities-bybrandids': brandGroups,
  'GET /query/commodity/tabulation/commodities-bymanufacturerids': brandGroups,

  'GET /query/commodity/operation-classify/by-tree/all': ({ session }) => categoryTree(everything(buyerOf(session))),
  'GET /query/commodity/operation-classify/with-commodity-count/by-tree/all': ({ session }) =>
    categoryTree(everything(buyerOf(session))),
  'GET /query/commodity/operation-classify/with-commodity-count/by-tree/scope/all': ({ query, session }) => {
    const place = placeOf(query)
    const goods = goodsIn(buyerOf(session), place)
    // A hot-seller floor has one row of classes.
    return place.specialType ? topCategories(goods) : categoryTree(goods)
  },
  'GET /query/commodity/commodity-search-condition/brand': ({ session }) => {
    const sold = new Set(everything(buyerOf(session)).map(({ brandId }) => brandId))
    return brands.filter(({ id }) => sold.has(id))
  },

  'GET /query/commodity/hot-commodity/class': ({ session }) => topCategories(bestSellers(buyerOf(session))),
  'GET /query/commodity/hot-commodity/season': (call) => hotPage(call),
  'GET /query/commodity/hot-commodity/customertype': (call) => hotPage(call, text(call.query.classId)),
})
