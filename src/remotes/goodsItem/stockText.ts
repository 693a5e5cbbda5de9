import type { Commodity } from '@/core/commerce'

/** How much there is, for buyers: of plenty they needn't know the number. */
export function stockText(
  stock: number,
  { inventoryDisplayValue, unit }: Partial<Pick<Commodity, 'inventoryDisplayValue' | 'unit'>>,
  none = '库存不足',
) {
  if (stock <= 0) return { text: none, isLow: true }
  return stock >= (inventoryDisplayValue || 1000)
    ? { text: '库存充裕', isLow: false }
    : { text: `仅剩${stock}${unit ?? ''}`, isLow: true }
}
