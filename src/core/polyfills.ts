/**
 * The build translates the language for older web views, but not its library. Here is what they lack
 * (Chrome 80, Safari 14), so that no screen needs to think of it. Imported before everything else.
 */
const add = (target: object, members: Record<string, unknown>) => {
  for (const [name, value] of Object.entries(members)) {
    if (!(name in target)) Object.defineProperty(target, name, { value, writable: true, configurable: true })
  }
}

type Test = (item: unknown, index: number, list: unknown[]) => unknown

export const lists = {
  at(this: unknown[], index: number) {
    return this[index < 0 ? this.length + index : index]
  },
  findLastIndex(this: unknown[], test: Test) {
    let index = this.length - 1
    while (index >= 0 && !test(this[index], index, this)) index--
    return index
  },
  findLast(this: unknown[], test: Test) {
    return this[lists.findLastIndex.call(this, test)]
  },
  toReversed(this: unknown[]) {
    return [...this].reverse()
  },
  toSorted(this: unknown[], compare?: (a: unknown, b: unknown) => number) {
    return [...this].sort(compare)
  },
}

export const texts = {
  at(this: string, index: number) {
    return this[index < 0 ? this.length + index : index]
  },
  replaceAll(this: string, search: string | RegExp, by: string) {
    return this.replace(
      typeof search === 'string' ? new RegExp(search.replace(/[.*+?^${}()|[\]\\]/g, '\\$&'), 'g') : search,
      by,
    )
  },
}

const globals = {
  /** For records and lists, which is all that the app copies. */
  structuredClone: (value: unknown) => (value === undefined ? value : JSON.parse(JSON.stringify(value))),
}

add(Array.prototype, lists)
add(String.prototype, texts)
add(Object, { hasOwn: (record: object, key: string) => Object.prototype.hasOwnProperty.call(record, key) })
add(globalThis, globals)
