import { fixed } from '@/core/money'

/** A medicine that a store misses in the catalogue, under the names that the service knows. */
export interface Wish {
  Name: string
  Specification: string
  SupplyPrice: string
  MonthlySales: string
  Manufacturer: string
  RetailPrice: string
}

/** As it stands once its field is left. */
export const asPrice = (value: string) => (value === '' ? '' : fixed(Number(value) || 0))
export const asCount = (value: string) => (value === '' ? '' : String(Math.floor(Number(value) || 0)))

interface WishField {
  name: keyof Wish
  label: string
  required?: boolean
  isNumber?: boolean
  format?: (value: string) => string
}
export const wishFields: WishField[] = [
  { name: 'Name', label: '药品名称', required: true },
  { name: 'Specification', label: '药品规格', required: true },
  { name: 'SupplyPrice', label: '药品供货价', required: true, isNumber: true, format: asPrice },
  { name: 'MonthlySales', label: '药品月销量', required: true, isNumber: true, format: asCount },
  { name: 'Manufacturer', label: '生产厂家' },
  { name: 'RetailPrice', label: '药品零售价', isNumber: true, format: asPrice },
]

/** The first field that can't stay as it is; what is missing needs no words. */
export function problemOf(wish: Wish): { name: keyof Wish; text: string } | undefined {
  for (const { name, required, isNumber } of wishFields) {
    if (required && !wish[name]) return { name, text: '' }
    if (isNumber && wish[name] && !(Number(wish[name]) > 0)) return { name, text: '请输入大于0的数值' }
  }
  return undefined
}

export const emptyWish = (): Wish => ({
  Name: '',
  Specification: '',
  SupplyPrice: '',
  MonthlySales: '',
  Manufacturer: '',
  RetailPrice: '',
})
