/** A node of the mall's tree of categories. */
export interface CategoryNode {
  id: string
  name: string
  iconUrl?: string
  commodityCount?: number
  children?: CategoryNode[]
}

/** Which entries are chosen: in the strip above, in the sidebar and among the tabs. */
export interface Place {
  first: number
  second: number
  third: number
}
export type Direction = 'up' | 'down'

/** Two levels fill the sidebar and the tabs; a third one puts the strip above them. */
export const hasThirdLevel = (tree: CategoryNode[]) =>
  tree.some(({ children }) => children?.some((child) => child.children?.length))

/**
 * The lists that a place chooses from. Below a strip the sidebar begins with "全部", which stands for the strip's entry;
 * the tabs always do, for the sidebar's.
 */
export function listsAt(tree: CategoryNode[], { first, second }: Place) {
  const isDeep = hasThirdLevel(tree)
  const strip = isDeep ? tree : []
  const sidebar = isDeep ? [tree[first], ...(tree[first]?.children ?? [])] : tree
  const isWhole = isDeep && second === 0
  return { strip, sidebar, isWhole, tabs: isWhole ? [] : (sidebar[second]?.children ?? []) }
}

export function categoryAt(tree: CategoryNode[], place: Place): CategoryNode | undefined {
  const { sidebar, tabs } = listsAt(tree, place)
  return place.third ? tabs[place.third - 1] : sidebar[place.second]
}

/**
 * Where a buyer gets who swipes on past the end of a category (up), or back past its beginning (down). `refresh`: before
 * the first category there is none, so it is loaded anew. Nothing: they stay. Until a category with goods has been seen,
 * the last one is the end of the way.
 */
export function placeAfter(
  tree: CategoryNode[],
  place: Place,
  direction: Direction,
  isByHand: boolean,
  hasSeenGoods: boolean,
): Place | 'refresh' | undefined {
  const { strip, sidebar, tabs } = listsAt(tree, place)
  const { first, second, third } = place
  const at = (next: Partial<Place>): Place => ({ first, second: 0, third: 0, ...next })

  if (direction === 'down') {
    if (third) return at({ second, third: third - 1 })
    if (second) return at({ second: second - 1 })
    if (first) return at({ first: first - 1 })
    return isByHand ? 'refresh' : undefined
  }
  if (third && third < tabs.length) return at({ second, third: third + 1 })
  const isInLast = second === sidebar.length - 1
  // "全部" of a strip's entry has shown everything below it.
  if (!isInLast && !(strip.length && !second)) return at({ second: second + 1 })
  if (strip.length && first < strip.length - 1) return at({ first: first + 1 })
  return hasSeenGoods ? at({ first: 0 }) : undefined
}
