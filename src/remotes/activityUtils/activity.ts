import { offersFor } from '@/core/activityPrice'
import type {
  ActivityHeader,
  ActivityOffer,
  ActivityRecord,
  ActivityRule,
  Commodity,
  GoodsActivityInfo,
  StoreActivities,
} from '@/core/commerce'
import { read, write, type ResponseEnvelope } from '@/core/request'
import { $auth } from '@/core/session'

/** Activities younger than this are used as they are. */
const CURRENT = 60_000
/** Up to this age they are used at once and loaded anew meanwhile; older ones are waited for. */
const USABLE = 5 * 60_000
/** A goods list doesn't wait longer for its activities. */
const PATIENCE = 3000

/** An activity without its goods. */
export type ActivityEntry = Pick<
  ActivityRecord,
  'id' | 'subActivityId' | 'activityType' | 'activityShape' | 'rule' | 'activityInfo'
>

interface Kept {
  owner: string
  time: number
  activities: Map<string, ActivityEntry>
  offers: Map<string, ActivityOffer[]>
  stocks: Record<string, number>
  guaranteed: Set<string>
}

let kept: Kept | undefined
let pending: { owner: string; result: Promise<boolean> } | undefined

/** Whose activities these are; empty while no mall has been entered. */
function owner() {
  const [token, division] = [$auth.getToken(), $auth.getDivisionId()]
  return token && division ? `${token} ${division}` : ''
}

const current = () => (kept && kept.owner === owner() ? kept : undefined)

function index(data: StoreActivities, guaranteed: string[], asker: string): Kept {
  const offers = new Map<string, ActivityOffer[]>()
  for (const offer of data.commodities) offers.set(offer.commodityId, [...(offers.get(offer.commodityId) ?? []), offer])
  const firstSub = new Map(data.commodities.toReversed().map(({ id, subActivityId }) => [id, subActivityId]))
  const activities = new Map(
    data.activities.map(({ activityInfo, rule }) => {
      const { id, activityType, activityShape } = activityInfo
      return [
        id,
        { id, subActivityId: firstSub.get(id) ?? rule[0]?.id ?? '', activityType, activityShape, rule, activityInfo },
      ]
    }),
  )
  return { owner: asker, time: Date.now(), activities, offers, stocks: data.stocks, guaranteed: new Set(guaranteed) }
}

async function load(asker: string): Promise<boolean> {
  const [activities, guaranteed] = await Promise.all([
    read<StoreActivities>('/query/commodity/commodity-activity'),
    read<string[]>('/query/commodity/commodity-payhigh-apply'),
  ])
  if (!activities.success || !activities.data) return false
  if (asker === owner())
    kept = index(
      activities.data,
      guaranteed.success ? (guaranteed.data ?? []) : [...(current()?.guaranteed ?? [])],
      asker,
    )
  return true
}

/**
 * Renews the activities; everybody who asks meanwhile waits for the same answer. What fails leaves the last good ones
 * in force.
 */
function refresh(): Promise<boolean> {
  const asker = owner()
  if (!asker) return Promise.resolve(false)
  if (pending?.owner === asker) return pending.result
  const attempt = {
    owner: asker,
    result: load(asker)
      .then((good) => good || load(asker))
      .finally(() => {
        if (pending === attempt) pending = undefined
      }),
  }
  pending = attempt
  return attempt.result
}

async function loaded(): Promise<Kept | undefined> {
  if (!current()) await refresh()
  return current()
}

const whole = (from: Kept, offer: ActivityOffer): ActivityRecord => {
  const { rule, activityInfo } = from.activities.get(offer.id)!
  return { ...offer, rule, activityInfo }
}

type Marked = Pick<Commodity, '_metaActivity' | 'isPayHighApply'> &
  Partial<Pick<Commodity, 'isNotPurchased' | 'priceLadder' | 'subActivityId'>>

/** Adds to goods of a list what their cards need: the activity that prices them, and the price guarantee. */
export async function markGoods<T extends Marked>(list: T[], idOf: (goods: T) => string) {
  const from =
    current() ?? (await Promise.race([loaded(), new Promise<undefined>((done) => setTimeout(done, PATIENCE))]))
  for (const goods of list) {
    const id = idOf(goods)
    const records = (from?.offers.get(id) ?? []).map((offer) => whole(from!, offer))
    const { activities: offered } = offersFor(goods, records)
    const record = offered.find(({ subActivityId }) => subActivityId === goods.subActivityId) ?? offered[0]
    goods._metaActivity = record ? { ...record, hasMoreActivity: offered.length > 1 } : null
    goods.isPayHighApply = !!from?.guaranteed.has(id)
  }
}

export interface GoodsPage {
  datas: Commodity[]
  offset: number
  hasNext: boolean
}

interface Parts {
  activityInfo: ActivityHeader
  subActivityId: string
  rule: ActivityRule[]
  id: string
}

/**
 * The activities of the store that is signed in: which run, at which terms, for which goods. Screens rely on it being
 * there at once; it is brought up to date before each screen opens.
 */
export const activity = {
  /**
   * Calls exactly one of the two, once: `failed` only when there is nothing to work with. While the data are
   * current, `done` runs before this returns. The promise ends after the call.
   */
  async checkAndUpdateActivity(
    done: () => void = () => {},
    failed: () => void = done,
    _screen?: string,
  ): Promise<void> {
    const age = Date.now() - (current()?.time ?? 0)
    if (!owner() || age < USABLE) {
      if (age >= CURRENT) void refresh()
      return done()
    }
    return (await refresh()) || current() ? done() : failed()
  },

  /** Forgets everything: the store has signed out or changed. */
  resetActivityInfo() {
    kept = undefined
    pending = undefined
  },

  /**
   * All activities of a goods, those that the store can take part in first; the records are the caller's own to change.
   */
  async getActivityWithGoodsId(goodsId: string): Promise<GoodsActivityInfo> {
    const from = await loaded()
    const activities = (from?.offers.get(String(goodsId)) ?? []).map((offer) => whole(from!, offer))
    return { activities: structuredClone(activities), allCommodityStock: from?.stocks[goodsId] }
  },

  /** The cached activity under its id; without it, an empty record. */
  getActivityWithId(activityId: string): Record<string, ActivityEntry> {
    const entry = current()?.activities.get(String(activityId))
    return entry ? { [activityId]: structuredClone(entry) } : {}
  },

  /** One part of an activity, at once; null when it isn't known. The id may be that of a sub-activity. */
  filterDataWithActivityId<Part extends keyof Parts>(_goods: '', activityId: string, part: Part): Parts[Part] | null {
    const known = current()?.activities
    const entry =
      known?.get(String(activityId)) ??
      [...(known?.values() ?? [])].find(({ rule }) => rule.some(({ id }) => id === String(activityId)))
    return entry ? structuredClone(entry[part] as Parts[Part]) : null
  },

  /**
   * A page of a zone's goods; each record names the sub-activity that it falls under (`subActivityId`), and is marked
   * with it.
   */
  getCommodityList: (
    path: string,
    query: Record<string, unknown>,
    _key: 'subActivityId' = 'subActivityId',
    method: 'get' | 'post' = 'get',
  ): Promise<ResponseEnvelope<GoodsPage>> => (method === 'get' ? read(path, query) : write(path, query)),

  /** Whether a goods is under the price guarantee ("买贵就赔"). */
  async isPayHighApplyGoods(goodsId: string): Promise<boolean> {
    return !!(await loaded())?.guaranteed.has(String(goodsId))
  },
}
