import type { Badge } from '@/core/goodsBadge'

/** All that the row of an ordered goods says of it. */
export interface RowView {
  badge?: Badge
  marks: string[]
  quantity: string
  notes: string[]
  /** Under the notes, in red. */
  warning?: string
  tags: { text: string; isStrong?: boolean }[]
  /** What kind of price follows. */
  lead: string
  paid: string
  struck: string
  right: string
  foot: string[]
}
