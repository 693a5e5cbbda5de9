/*
 * Builds the trees of goods classes, with a count at each node, and lists the brands within a
 * class. All the trees come from one builder that counts the goods, nests the classes by parent
 * and drops the nodes that a given test rejects. The routes differ in which goods they count,
 * which test they pass and whether the lower levels are kept.
 */
import { bestSellers } from '../world/catalogue.ts'
import { buyerOf } from '../world/customers.ts'
import { categories, goodsOf, keepsCategory, type Goods } from '../world/goods.ts'
import { brandsOf } from '../world/makers.ts'
import { goodsIn } from '../world/places.ts'
import { serve, text, type Call } from '../services.ts'
import { placeOf } from './goodsLists.ts'

interface Node {
  id: string
  name: string
  commodityCount: number
  children: Node[]
  iconUrl?: string
}

function tree(goods: Goods[], shows: (node: Node) => boolean): Node[] {
  const counts = new Map<string, number>()
  // A class id grows by two characters a level, and goods count towards each level above them:
  // classId 010203 adds one to 01, 0102 and 010203. Goods that are not on sale add nothing.
  for (const { classId, onSale } of goods)
    for (let length = 2; onSale && length <= classId.length; length += 2) {
      const id = classId.slice(0, length)
      counts.set(id, (counts.get(id) ?? 0) + 1)
    }
  // Calls itself for the children before the filter runs, so a rejected node takes its whole
  // branch with it. Only the top level gets an iconUrl.
  const below = (parentId: string): Node[] =>
    categories()
      .filter((category) => category.parentId === parentId)
      .map(({ id, name }) => ({
        id,
        name,
        commodityCount: counts.get(id) ?? 0,
        children: below(id),
        ...(!parentId && { iconUrl: `/pictures/category/${id}.svg` }),
      }))
      .filter(shows)
  return below('')
}

/** All that a mall keeps, also what has no goods just now. */
function wholeTree({ session }: Call) {
  const { divisionId } = buyerOf(session)
  return tree(goodsOf(divisionId), ({ id }) => keepsCategory(divisionId, id))
}
const treeOf = (goods: Goods[]) => tree(goods, ({ commodityCount }) => commodityCount > 0)
/**
 * The children are emptied after counting, so a top class still counts the goods of its
 * subclasses.
 */
const classesOf = (goods: Goods[]) => treeOf(goods).map((node) => ({ ...node, children: [] }))

serve({
  'GET /query/commodity/operation-classify/by-tree/all': wholeTree,
  'GET /query/commodity/operation-classify/with-commodity-count/by-tree/all': wholeTree,
  'GET /query/commodity/operation-classify/with-commodity-count/by-tree/scope/all': ({ query, session }) => {
    const place = placeOf(query)
    const goods = goodsIn(buyerOf(session), place)
    // A hot-seller floor has one row of classes.
    return place.specialType ? classesOf(goods) : treeOf(goods)
  },
  'GET /query/commodity/hot-commodity/class': ({ session }) => classesOf(bestSellers(buyerOf(session))),

  'GET /query/commodity/commodity-search-condition/brand': ({ query, session }) =>
    brandsOf(buyerOf(session).divisionId, text(query.operationalClassifyId)).map(({ id, name, logo }) => ({
      id,
      brandName: name,
      logo,
    })),
})
