/*
 * Sorts the four lists of an order into titled sections ready to be drawn as rows. Exchange goods
 * and gifts are first marked with their kind, then split by whether the whole order or single
 * goods earned them. Packages are grouped by id and described by `sealTxt`; each section carries
 * the flags its rows need.
 */
import { groupBy } from 'es-toolkit'
import type { OrderLine } from '@/core/orders'
import { sealTxt, type OrderRowFlags } from '../goods/orderRow'

export type OrderLists = Partial<Record<'goodsList' | 'setMealList' | 'exchangeList' | 'giftList', OrderLine[] | null>>
export interface GoodsSection {
  title: string
  count: number
  groups: { lines: OrderLine[]; sealTxt?: string }[]
  flags: OrderRowFlags
}

/**
 * `orderRow` treats any non-zero `goodsType` as a lowered price and strikes the original one.
 */
const EXCHANGE = 1
const GIFT = 2
const WHOLE_ORDER = 2

/** An order's goods by the way they came into it; what there isn't takes no section. */
export function goodsSections({ goodsList, setMealList, exchangeList, giftList }: OrderLists): GoodsSection[] {
  // A null list becomes empty, and each line is copied, so the order's own lines stay unmarked.
  const marked = (lines: OrderLine[] | null | undefined, goodsType: number) =>
    (lines ?? []).map((line) => ({ ...line, goodsType }))
  // A line without an `activityMethod` falls to the sections for single goods.
  const ofOrder = ({ activityMethod }: OrderLine) => activityMethod === WHOLE_ORDER
  const [exchanges, gifts] = [marked(exchangeList, EXCHANGE), marked(giftList, GIFT)]
  const section = (title: string, lines: OrderLine[], flags: OrderRowFlags): GoodsSection => ({
    title,
    flags,
    count: lines.length,
    groups: [{ lines }],
  })
  // `count` is the number of lines, not of packages. The `meal ` prefix in the group key keeps
  // packages in order of arrival: bare ids such as 10 and 9 would be integer keys, which objects
  // list by number, 9 first. Lines without an id share one group.
  const meals = setMealList ?? []
  return [
    section('商品', goodsList ?? [], {}),
    {
      title: '套餐',
      count: meals.length,
      flags: { isGift: true, isSeal: true },
      groups: Object.values(groupBy(meals, ({ setMealId = '' }) => `meal ${setMealId}`)).map((lines) => ({
        lines,
        sealTxt: sealTxt(lines),
      })),
    },
    section(
      '换购品',
      exchanges.filter((line) => !ofOrder(line)),
      { isGift: true },
    ),
    section(
      '赠品',
      gifts.filter((line) => !ofOrder(line)),
      { isGift: true },
    ),
    section('订单换购品', exchanges.filter(ofOrder), { isGift: true, tagName: '订单换购品' }),
    section('订单赠品', gifts.filter(ofOrder), { isGift: true, tagName: '订单赠品' }),
  ].filter(({ count }) => count)
}
