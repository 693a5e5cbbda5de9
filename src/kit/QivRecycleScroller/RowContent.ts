import type { FunctionalComponent, Slot } from 'vue'
import type { RowView } from './viewPool'

/** A row's inside, apart from its place: rows that only move are not drawn anew. */
const RowContent: FunctionalComponent<{ view: RowView<any>; draw?: Slot }> = ({ view, draw }) =>
  draw?.({ item: view.item, index: view.index, active: view.active })
RowContent.props = ['view', 'draw']

export default RowContent
