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

const isAboveZero = (value: string) => value === '' || Number(value) > 0
const aboveZero = { validator: isAboveZero, message: '请输入大于0的数值' }
const required = { required: true, message: '' }

interface WishField {
  name: keyof Wish
  label: string
  type?: 'number'
  rules?: object[]
  format?: (value: string) => string
}
export const wishFields: WishField[] = [
  { name: 'Name', label: '药品名称', rules: [required] },
  { name: 'Specification', label: '药品规格', rules: [required] },
  { name: 'SupplyPrice', label: '药品供货价', type: 'number', rules: [required, aboveZero], format: asPrice },
  { name: 'MonthlySales', label: '药品月销量', type: 'number', rules: [required, aboveZero], format: asCount },
  { name: 'Manufacturer', label: '生产厂家' },
  { name: 'RetailPrice', label: '药品零售价', type: 'number', rules: [aboveZero], format: asPrice },
]
export const emptyWish = (): Wish => ({
  Name: '',
  Specification: '',
  SupplyPrice: '',
  MonthlySales: '',
  Manufacturer: '',
  RetailPrice: '',
})
