import { activityById } from './activities.ts'
import { goodsById, goodsOf, isSold, type Goods } from './goods.ts'
import { advertSeeds, floorSeeds, navigationSeeds, type Selection } from './seed/home.ts'
import { storeOf } from './stores.ts'

/** `start` turns each category round, so that two entries with the same goods begin differently. */
function selected({ categories, activity, marked, goods }: Selection, divisionId: string, start: number): Goods[] {
  const named = activity
    ? (activityById(activity)?.offers.map(({ goodsId }) => goodsId) ?? [])
    : goods?.map((number) => String(500_000 + number))
  if (named) return named.map(goodsById).filter((one): one is Goods => isSold(one, divisionId))
  const groups = new Map<string, Goods[]>(categories?.map((id) => [id, []]))
  for (const one of goodsOf(divisionId)) {
    if (!categories && !groups.has(one.categoryId)) groups.set(one.categoryId, [])
    if (!marked || one[marked]) groups.get(one.categoryId)?.push(one)
  }
  const turned = [...groups.values()].map((group) => [
    ...group.slice(start % group.length),
    ...group.slice(0, start % group.length),
  ])
  // By turns from each category, other sizes of the same goods last: the first few show what there is.
  const mixed = Array.from({ length: Math.max(...turned.map(({ length }) => length)) }, (_, index) =>
    turned.flatMap((group) => group[index] ?? []),
  ).flat()
  const first = new Map(mixed.toReversed().map((one) => [one.name, one]))
  return [...new Set([...mixed.filter((one) => first.get(one.name) === one), ...mixed])]
}

const selections = new Map<string, Selection | undefined>([
  ...floorSeeds.flatMap(({ id, selection, pictures = [] }) => [
    [id, selection] as const,
    ...pictures.map((one) => [one.id, one.selection] as const),
  ]),
  ...navigationSeeds.map(({ id }) => [id, undefined] as const),
  ...Object.values(advertSeeds)
    .flat()
    .map(({ id, selection }) => [id, selection] as const),
])

/** They stay the same for as long as the mall's own list does. */
const found = new WeakMap<Goods[], Map<string, Goods[]>>()

/**
 * The goods behind something on `Home`: a floor, one of its pictures, an advert or a navigation entry. Undefined for an
 * id that `Home` doesn't know.
 */
export function goodsBehind(id: string, divisionId: string): Goods[] | undefined {
  if (!selections.has(id)) return undefined
  const sold = goodsOf(divisionId)
  const known = found.get(sold) ?? new Map<string, Goods[]>()
  found.set(sold, known)
  const goods = known.get(id) ?? selected(selections.get(id) ?? {}, divisionId, Number(id) % 100)
  known.set(id, goods)
  return goods
}

/** How many of its goods stand on a floor itself. */
export const mostOnFloor = (id: string) => floorSeeds.find((floor) => floor.id === id)?.most ?? 12

/** What greets a store on its first `Home`: at most one at a time, by the situation it was seeded with. */
const greetings: Partial<Record<string, 'signIn' | 'manager'>> = { 20021: 'manager', 20022: 'signIn' }
export const greetingOf = (storeId?: string, ownPassword = true) =>
  greetings[storeOf(storeId)?.origin ?? ''] ?? (ownPassword ? 'advert' : 'password')
