/*
 * Marks the goods in answers of known services with their activities. The request's method and
 * path select a function that finds the goods in that answer's shape; the goods then pass their
 * counts on and are marked in place by `markGoods`. `initGoodsListIntercept` hands this to the
 * request layer, together with the activity cache's check and reset.
 */
import { takeListedCounts } from '@/core/cartCounts'
import type { Commodity } from '@/core/commerce'
import type { Answer } from '@/core/request'
import { provideHooks } from '@/core/appHooks'
import { activity, markGoods } from './activity'

type Listed = Commodity & { commodityId?: string }
type Find = (data: any) => Listed[] | undefined

const lazy: Find = (data) => data.datas
const paged: Find = (data) => data.data
const plain: Find = (data) => data
const floor: Find = (data) => data.commoditys
/**
 * Flattens the groups into one list; a group without goods adds nothing.
 */
const groups: Find = (data: { commoditys?: Listed[] }[]) => data.flatMap(({ commoditys }) => commoditys ?? [])

/** The services that answer with goods lists, and where the goods are. */
export const goodsListInterceptTable: Record<string, Find> = {
  'get query/commodity/tabulation/lazy-loading/infos': lazy,
  'get query/commodity/tabulation/lazy-loading/scope/infos': lazy,
  'get query/commodity/tabulation/story-scope/infos': plain,
  'get query/commodity/tabulation/commodities-bybrandids': groups,
  'get query/commodity/tabulation/commodities-bymanufacturerids': groups,
  'get query/commodity/tabulation/commodities-fixed-floor': floor,
  'post query/commodity/tabulation/commodities-bystoreyids': groups,
  'get query/commodity/collection/list': lazy,
  'get query/commodity/commodity-detail-disease': (data) => data.diseaseMedicationCommodities,
  'get query/commodity/diseasedrugcombo/diseasedrugcombo-commodity': lazy,
  'get query/commodity/diseasedrugcombo/commoditydetails-diseasedrugcombo-group': groups,
  'get query/commodity/hot-commodity/season': paged,
  'get query/commodity/hot-commodity/customertype': paged,
  'get query/commodity/special-topic-commodity/cost-effective-commodity-detail': (data) => [data],
  'get query/commodity/purchased/infos': lazy,
  'get query/commodity/variety/control/query-my': lazy,
  'get query/commodity/customer/renewal-control-list': lazy,
  'get query/commodity/recommend-commodities': plain,
}

/**
 * The same answer, its goods marked with their activities. It never rejects: without activities a list is still a list.
 */
export async function interceptGoodsListApi<T>(
  pending: Promise<Answer<T>>,
  path: string,
  method: 'get' | 'post',
): Promise<Answer<T>> {
  // Taken before the wait, so the counts are dated by when the list was asked for, not by when it
  // came.
  const askedAt = Date.now()
  const answer = await pending
  // Drops a leading slash and the query string, so that 'get' with
  // '/query/commodity/collection/list?a=1' finds 'get query/commodity/collection/list'. Keys in
  // the table must therefore have neither.
  const find = goodsListInterceptTable[`${method} ${path.replace(/^\/|\?.*$/g, '')}`]
  if (!find || !answer?.success || !answer.data) return answer
  try {
    // An answer may lack its list; an empty one then runs through the same steps.
    const list = find(answer.data) ?? []
    takeListedCounts(list, askedAt)
    // Some services name the goods' id `commodityId`; `id` goes first where both are there.
    await markGoods(list, ({ id, commodityId }) => id ?? commodityId)
  } catch (problem) {
    // Goods marked before the error keep their marks, and the answer still goes out.
    console.warn('goods list without its activities', path, problem)
  }
  return answer
}

/** Joins the activity module to the request layer, once at start-up. */
export const initGoodsListIntercept = () =>
  provideHooks({
    interceptGoodsListApi,
    checkAndUpdateActivity: activity.checkAndUpdateActivity,
    resetActivityInfo: activity.resetActivityInfo,
  })
