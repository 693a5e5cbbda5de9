import { brands, goodsOf } from './goods.ts'

/** The brands under which a mall has goods, all of them or those of a category. Each is one maker's. */
export function brandsOf(divisionId: string, categoryId = '') {
  const sold = new Set<string>()
  for (const { brandId, classId, onSale } of goodsOf(divisionId))
    if (onSale && classId.startsWith(categoryId)) sold.add(brandId)
  return brands.filter(({ id }) => sold.has(id))
}
