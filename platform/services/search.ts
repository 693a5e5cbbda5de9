/*
 * Offers search suggestions, hot goods and the buyer's search history. Reading and adding go
 * through `buyerOf` and treat tourists apart, with an empty history and nothing remembered;
 * deleting goes through `ownBuyer`.
 */
import { buyerOf, ownBuyer } from '../world/customers.ts'
import { hotGoods, rememberSearch, suggestions } from '../world/searches.ts'
import { part } from '../paging.ts'
import { serve, text } from '../services.ts'

serve({
  'GET /query/commodity/tabulation/lazy-loading/associational-word': ({ query, session }) =>
    part(suggestions(text(query.keywords), query.searchType === '1' ? 'makers' : 'goods', buyerOf(session)), query),

  'GET /query/commodity/history/history-list': ({ session }) =>
    session!.tourist
      ? []
      : buyerOf(session).customer.searches.map((searchContent, index) => ({ id: String(index + 1), searchContent })),
  /** What tourists look for is nobody's history. */
  'POST /usecase/commodity/history/add-history': ({ body, session }) => {
    if (!session!.tourist) rememberSearch(buyerOf(session), body?.keyWord)
    return true
  },
  'DELETE /usecase/commodity/history/del-history': ({ session }) => {
    // Puts a new array in the place that `history-list` reads; its ids are positions, so they
    // start again at 1.
    ownBuyer(session).customer.searches = []
    return true
  },
  'GET /query/commodity/history/hot-recommend': ({ session }) =>
    hotGoods(buyerOf(session)).map(({ id, name }) => ({ Id: id, commodityId: id, commodityName: name })),
})
