import type { PriceLadder } from '@/core/commerce'

/** "1-10盒", "11-20盒", "20盒以上": the last step has no end. A single step holds for any quantity. */
export function ladderRange(ladder: PriceLadder, index: number, unit: string): string {
  const from = ladder[index - 1]?.count
  if (index === ladder.length - 1) return from === undefined ? `1${unit}起` : `${from}${unit}以上`
  return `${from === undefined ? 1 : from + 1}-${ladder[index].count}${unit}`
}
