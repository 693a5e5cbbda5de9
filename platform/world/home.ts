import { activityById } from './activities.ts'
import { goodsById, goodsOf, type Goods } from './goods.ts'
import { advertSeeds, floorSeeds, navigationSeeds, type Selection } from './seed/home.ts'
import { storeOf } from './stores.ts'

/** `start` turns each category round, so that two entries with the same goods begin differently. */
function selected({ categories, activity, marked, goods }: Selection, divisionId: string, start: number): Goods[] {
  const sold = goodsOf(divisionId)
  const named = activity
    ? (activityById(activity)?.offers.map(({ goodsId }) => goodsId) ?? [])
    : goods?.map((number) => String(500_000 + number))
  if (named) return named.map((id) => goodsById(id)!).filter((one) => sold.includes(one))
  const groups = (categories ?? [...new Set(sold.map(({ categoryId }) => categoryId))]).map((id) => {
    const group = sold.filter((one) => one.categoryId === id && (!marked || one[marked]))
    return [...group.slice(start % group.length), ...group.slice(0, start % group.length)]
  })
  // By turns from each category, other sizes of the same goods last: the first few show what there is.
  const mixed = Array.from({ length: Math.max(...groups.map(({ length }) => length)) }, (_, index) =>
    groups.flatMap((group) => group[index] ?? []),
  ).flat()
  const first = mixed.filter((one, index) => mixed.findIndex(({ name }) => name === one.name) === index)
  return [...new Set([...first, ...mixed])]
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

/**
 * The goods behind something on `Home`: a floor, one of its pictures, an advert or a navigation entry. Undefined for an
 * id that `Home` doesn't know.
 */
export function goodsBehind(id: string, divisionId: string): Goods[] | undefined {
  return selections.has(id) ? selected(selections.get(id) ?? {}, divisionId, Number(id) % 100) : undefined
}

/** How many of its goods stand on a floor itself. */
export const mostOnFloor = (id: string) => floorSeeds.find((floor) => floor.id === id)?.most ?? 12

/** What greets a store on its first `Home`: at most one at a time, by the situation it was seeded with. */
const greetings: Partial<Record<string, 'signIn' | 'manager'>> = { 20021: 'manager', 20022: 'signIn' }
export const greetingOf = (storeId?: string, ownPassword = true) =>
  greetings[storeOf(storeId)?.origin ?? ''] ?? (ownPassword ? 'advert' : 'password')
