import { shallowReactive, shallowRef } from 'vue'

export interface Row<T> {
  item: T
  index: number
  key: unknown
  type: unknown
  position: number
  offset: number
}

/** A place in the page that shows one row after the other. */
export interface RowView<T> extends Row<T> {
  readonly id: number
  active: boolean
}

const PARKED = -9999
let lastId = 0

/**
 * Views that leave the screen are handed to the rows that enter it; no row is drawn from scratch while another lies
 * idle.
 */
export class ViewPool<T> {
  readonly views = shallowRef<RowView<T>[]>([])
  private readonly byKey = new Map<unknown, RowView<T>>()
  private readonly idle = new Map<unknown, RowView<T>[]>()

  get shown() {
    return [...this.byKey.values()]
  }

  has(key: unknown) {
    return this.byKey.has(key)
  }

  /** Shows these rows and no others. */
  show(rows: Row<T>[]) {
    const wanted = new Map<unknown, Row<T>>()
    // The same record may come twice, on two pages say: each has its own place.
    for (const row of rows) wanted.set(wanted.has(row.key) ? `${String(row.key)} at ${row.index}` : row.key, row)

    // The first to leave is the first to be used again, so that after a jump too the page is nearly in the list's
    // order.
    const leaving = new Set<RowView<T>>()
    for (const view of [...this.views.value].reverse()) {
      if (!view.active || wanted.has(view.key)) continue
      this.byKey.delete(view.key)
      this.idleOf(view.type).push(view)
      leaving.add(view)
    }

    const added: RowView<T>[] = []
    for (const [key, row] of wanted) {
      const view = this.byKey.get(key) ?? this.idleOf(row.type).pop()
      if (view) {
        leaving.delete(view)
        Object.assign(view, row, { key, active: true })
        this.byKey.set(key, view)
      } else {
        const born = shallowReactive({ ...row, key, id: lastId++, active: true })
        this.byKey.set(key, born)
        added.push(born)
      }
    }
    for (const view of leaving) Object.assign(view, { active: false, position: PARKED })
    if (added.length) this.views.value = [...this.views.value, ...added]
  }

  /** Brings the page's own order into line with the list's, for those who have it read to them. */
  sort() {
    const views = this.views.value
    if (views.some((view, place) => place && views[place - 1].index > view.index))
      this.views.value = [...views].sort((a, b) => a.index - b.index)
  }

  private idleOf(type: unknown) {
    let views = this.idle.get(type)
    if (!views) this.idle.set(type, (views = []))
    return views
  }
}
