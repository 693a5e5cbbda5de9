import * as base from './base'
import * as goods from './goods'
import * as message from './message'
import * as navbar from './navbar'

export * from './base'
export * from './goods'
export * from './message'
export * from './navbar'

/** Freezes the code tables and shows them to pages and containers that know them as globals. */
export function exposeEnums() {
  for (const group of [base, goods, message, navbar])
    for (const [name, table] of Object.entries(group)) {
      if (!(name in window)) Object.defineProperty(window, name, { value: Object.freeze(table) })
    }
}
