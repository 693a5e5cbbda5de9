/*
 * Loads goods into floors and changes the given `HomeFloor` objects in place, so callers watch the
 * floor and get no result. There are three ways in: `loadGoods` for a group, `loadTab` for a
 * chosen class and `loadFixed` for the next page of a floor. Each sets a busy mark before its
 * first await, which keeps a second call for the same target from asking again. After a failure
 * the former goods stay.
 */
import type { Commodity } from '@/core/commerce'
import { read, write } from '@/core/request'
import { uniqBy } from 'es-toolkit'
import {
  goodsQuestion,
  hasClasses,
  mainGoods,
  needsGoods,
  specialTypeOf,
  tabOf,
  type FloorTab,
  type HomeFloor,
} from './floors'

const PAGE = 10

/**
 * Settles at the next animation frame.
 */
const drawn = () => new Promise(requestAnimationFrame)

async function loadClasses(floor: HomeFloor) {
  const answer = await read<{ id: string; name: string }[]>(
    '/query/commodity/operation-classify/with-commodity-count/by-tree/scope/all',
    {
      id: floor.id,
      LocalizeType: 9,
      specialType: specialTypeOf(floor),
    },
  )
  // The first tab object is kept because the group's goods are written to it; the class tabs after
  // it are replaced. On failure the tabs stay as they are.
  if (answer.success) floor.tabs = [floor.tabs[0], ...(answer.data ?? []).map(({ id, name }) => tabOf(id, name))]
}

/**
 * The goods of those floors that have none yet, in one request; classes come first, so that their tabs stand when goods
 * appear.
 */
export async function loadGoods(floors: HomeFloor[]) {
  // Failed floors, and those answered without goods, pass this filter again and are asked for at
  // the next call.
  const waiting = floors.filter((floor) => needsGoods(floor) && floor.state !== 'loading')
  if (!waiting.length) return
  // Must come before the first await, or a call made meanwhile would ask for the same floors.
  for (const floor of waiting) floor.state = 'loading'
  await Promise.all(waiting.filter(hasClasses).map(loadClasses))
  const answer = await write<{ id: string; commoditys?: Commodity[] }[]>(
    '/query/commodity/tabulation/commodities-bystoreyids',
    waiting.map(goodsQuestion),
  )
  for (const floor of waiting) {
    // A floor missing from the answer keeps its goods and its `isOld`, but still counts as
    // answered. An empty list does replace old goods.
    const goods = answer.success ? answer.data?.find(({ id }) => id === floor.id)?.commoditys : undefined
    if (goods) {
      mainGoods(floor).commodities = goods
      floor.isOld = false
    }
    // One floor at a time: on a slow phone the cards of three would hold up a finger.
    if (goods?.length) await drawn()
    floor.state = answer.success ? 'answered' : 'failed'
  }
}

/** The goods of a class that the user has chosen. */
export async function loadTab(floor: HomeFloor, tab: FloorTab) {
  if (tab.reqState) return
  tab.reqState = true
  const { id, showType, showStyle } = floor
  const answer = hasClasses(floor)
    ? await read<Commodity[]>('/query/commodity/tabulation/story-scope/infos', {
        StoreyId: id,
        ShowType: showType,
        showStyle,
        size: 3,
        isInBusinessScope: false,
        operationalClassifyId: tab.id,
      })
    : await read<{ datas: Commodity[] }>('/query/commodity/tabulation/lazy-loading/scope/infos', {
        id,
        LocalizeType: 10,
        innerLinkType: 1,
        isShowMore: false,
        size: 3,
        operationalClassifyId: tab.id,
      })
  // The class request answers with a bare list, the other one with an object that holds it in
  // `datas`.
  if (answer.success && answer.data) tab.commodities = 'datas' in answer.data ? answer.data.datas : answer.data
  tab.reqState = false
}

/** The next page of a floor that scrolls by itself. */
export async function loadFixed(floor: HomeFloor) {
  if (!floor.isHasNext || floor.state === 'loading') return
  floor.state = 'loading'
  const answer = await read<{ commoditys?: Commodity[]; isHasNext?: boolean; offset?: number }>(
    '/query/commodity/tabulation/commodities-fixed-floor',
    {
      id: floor.id,
      offset: floor.offset,
      size: PAGE,
    },
  )
  floor.state = answer.success ? 'answered' : 'failed'
  if (!answer.success) return
  // What the server leaves out is filled in: from offset 4 the next page starts at 14, and more is
  // expected until it says otherwise.
  const { commoditys = [], isHasNext = true, offset = floor.offset + PAGE } = answer.data ?? {}
  // Old goods are dropped rather than added to. Of goods with the same id the first stays, so
  // cards already shown keep their place.
  Object.assign(floor, {
    commodities: uniqBy([...(floor.isOld ? [] : floor.commodities), ...commoditys], ({ id }) => id),
    isOld: false,
    isHasNext,
    offset,
  })
}
