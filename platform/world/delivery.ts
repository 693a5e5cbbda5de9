import { areaById } from './areas.ts'

/** From which amount an area is served, and from which for nothing. */
export interface Logistics {
  startingPrice: number
  freePostagePrice: number
  trialProductFree: boolean
  freight: number
}

/** The platform's own vans drive here. */
const isNear = (areaId: string) => areaById(areaId)?.city === '成都市'

export const logisticsOf = (areaId: string): Logistics =>
  isNear(areaId)
    ? { startingPrice: 30, freePostagePrice: 200, trialProductFree: true, freight: 8 }
    : { startingPrice: 100, freePostagePrice: 500, trialProductFree: false, freight: 15 }

export const deliveryOf = (areaId: string) =>
  isNear(areaId)
    ? { id: '9101', logistics: '平台直配', code: 'QIV' }
    : { id: '9102', logistics: '顺捷快运', code: 'SJKY' }
