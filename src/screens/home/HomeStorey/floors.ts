import type { Commodity } from '@/core/commerce'
import { parseDate } from '@/core/dates'
import type { ProductItemProps } from '@/remotes/goodsItem/ProductItem/types'
import type { LinkItem, StoreyLink } from '@/shell/links'
import { chunk, uniqBy } from 'es-toolkit'

/** One picture of a floor. */
export interface StoreyItem extends StoreyLink {
  storeyItemImage: string
}

/** A floor as the server sends it; its link is that of "查看更多". */
export interface FloorRecord extends LinkItem {
  id: string
  showType: number
  showStyle: number
  storeyName: string
  /** Markup. */
  description?: string
  isShowMore?: boolean
  isCountDown?: boolean
  pureGraphStoreys?: StoreyItem[]
  goodsFourStoreys?: { storeyItemCommodityOperationalId: string; storeyItemCommodityOperationalName: string }[]
  poctImageUrl?: string
  ItemValue?: number
}

/** A class of goods on a floor; the first, without an id, shows all. */
export interface FloorTab {
  id: string
  name: string
  commodities: Commodity[]
  reqState: boolean
}

export interface HomeFloor extends FloorRecord {
  commodities: Commodity[]
  /** A floor with tabs keeps its goods there. */
  tabs: FloorTab[]
  /** Of its goods. Answered without any, it has none. */
  state: 'idle' | 'loading' | 'failed' | 'answered'
  /** They are those of the last visit, and stay until new ones have come. */
  isOld: boolean
  /** Where the next page of a floor begins that has a list of its own. */
  offset: number
  isHasNext: boolean
  /** Of its seckill, in ms, when the floor arrived. */
  remaining?: number
}

type Body = 'pictures' | 'grid' | 'list' | 'panel' | 'tabs' | 'fixed' | 'partner'
export interface Layout {
  body: Body
  /** How its goods cards look and move. */
  card?: Pick<ProductItemProps, 'position' | 'needAnimate'>
  /** How many goods it asks for with its group; absent: none. */
  size?: number
}

const MANY = 100
const pictures: Layout = { body: 'pictures' }
const grid: Layout = { body: 'grid', card: { position: 'storeyThree', needAnimate: true }, size: 3 }
const list: Layout = { body: 'list', card: { position: 'storeyNormalList' }, size: 3 }
const panel: Layout = { body: 'panel', card: { position: 'storeyThree' }, size: 3 }
const tabs: Layout = { body: 'tabs', card: { position: 'storeyThree' }, size: 3 }

/** By show type and style; a type alone stands for all its styles. */
const layouts: Record<string, Layout> = {
  '1,1': pictures,
  '1,2': pictures,
  '2,1': { ...grid, size: MANY },
  '2,2': { ...list, size: MANY },
  '2,3': panel,
  '2,4': { ...tabs, card: grid.card },
  '3,1': { body: 'grid', card: { position: 'storeySeckillThree' }, size: MANY },
  '3,2': { body: 'list', card: { position: 'storeySeckillOne', needAnimate: true }, size: MANY },
  '4,1': grid,
  '4,2': tabs,
  '4,3': tabs,
  '5,1': { body: 'fixed', card: { position: 'storeyOne' } },
  '6,1': grid,
  '6,2': list,
  '6,3': panel,
  '6,4': grid,
  8: { ...list, card: { position: 'storeyNormalList', needAnimate: true } },
  9: { body: 'partner' },
}

type Kind = Pick<FloorRecord, 'showType' | 'showStyle'>

/** Undefined for kinds that this app doesn't know: they take no room. */
export const layoutOf = ({ showType, showStyle }: Kind): Layout | undefined =>
  layouts[`${showType},${showStyle}`] ?? layouts[showType]

/** Has a list of its own, page by page. */
export const isFixed = (floor: Kind) => layoutOf(floor)?.body === 'fixed'

/** Its pictures stand four to a row. */
export const hasFour = ({ showType, showStyle }: Kind) => showType === 1 && showStyle === 2

/** Clinics' and pharmacies' favourites, whose classes the server knows. */
export const hasClasses = ({ showType, showStyle }: Kind) => showType === 4 && (showStyle === 2 || showStyle === 3)

/** The best-seller list that goes with a show style: of the season, of clinics, of pharmacies. */
export const specialTypeOf = ({ showStyle }: Kind) => [undefined, 4, 5, 6][showStyle]

export const tabOf = (id: string, name: string): FloorTab => ({ id, name, commodities: [], reqState: false })

function tabsOf(floor: FloorRecord): FloorTab[] {
  if (layoutOf(floor)?.body !== 'tabs') return []
  const own =
    floor.goodsFourStoreys?.map((one) =>
      tabOf(one.storeyItemCommodityOperationalId, one.storeyItemCommodityOperationalName),
    ) ?? []
  return [tabOf('', '全部分类'), ...own]
}

/** `endTime`: of its seckill, if that is known. */
export const openFloor = (record: FloorRecord, endTime?: string): HomeFloor => ({
  ...record,
  commodities: [],
  tabs: tabsOf(record),
  state: 'idle',
  isOld: false,
  offset: 0,
  isHasNext: true,
  remaining: endTime ? Math.max(0, parseDate(endTime).diff()) : undefined,
})

/** A page's floors without those that an earlier page brought already. */
export const newFloors = <F extends { id: string }>(held: F[], page: F[]): F[] =>
  uniqBy([...held, ...page], ({ id }) => id).slice(held.length)

/** Where the goods stand that come with the floor's group. */
export const mainGoods = (floor: Pick<HomeFloor, 'commodities' | 'tabs'>): { commodities: Commodity[] } =>
  floor.tabs[0] ?? floor

export const needsGoods = (floor: HomeFloor) =>
  !!layoutOf(floor)?.size && (floor.isOld || !mainGoods(floor).commodities.length)

/** A floor that is loaded anew shows its former goods meanwhile. */
export function keepGoods(floor: HomeFloor, former?: HomeFloor): HomeFloor {
  const goods = former && mainGoods(former).commodities
  if (!goods?.length) return floor
  mainGoods(floor).commodities = goods
  floor.isOld = true
  return floor
}

/**
 * Floors get their goods by threes, when the first of the three comes near. Pictures need none, fixed floors load by
 * themselves.
 */
export const goodsGroups = <F extends Kind>(floors: F[]): F[][] =>
  chunk(
    floors.filter(({ showType }) => showType !== 1 && showType !== 5),
    3,
  )

/** What a group's request says of one floor. */
export const goodsQuestion = (floor: HomeFloor) => ({
  storeyId: floor.id,
  showType: floor.showType,
  activityId: floor.secKillActivityId,
  specialType: specialTypeOf(floor),
  isQueryGoods: false,
  size: layoutOf(floor)!.size,
})
