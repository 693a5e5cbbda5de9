export interface AmountRow {
  label: string
  value: string
  /** A small remark beside the label. */
  tip?: string
  isBold?: boolean
  isOff?: boolean
  /** A line is drawn under it. */
  isDivided?: boolean
}
