import type { TextDescriptor, TextType } from '../QivForm/types'

export interface TableColumn<Row = Record<string, any>> {
  /** The row's field; also the name of the cell's slot. */
  key: string
  label?: string
  width?: string
  /** Absent: text. A text type: an editor. Any other: what the slot draws. */
  type?: TextType | (string & {})
  /** The head asks without a row. */
  isshow?: boolean | ((column: TableColumn<Row>, row?: Row) => boolean)
  getVal?: (row: Row, column: TableColumn<Row>) => string | number
  headclassname?: unknown
  fieldoption?: Omit<TextDescriptor, 'field'>
}
