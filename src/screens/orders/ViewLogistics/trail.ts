export interface Trace {
  actionTxt?: string
  stateTxt?: string
  acceptStation?: string
  acceptTime?: string
}
/** One waybill of an order. */
export interface Package {
  /** None on the platform's own lorries. */
  logisticCode?: string | null
  logistics: string
  routeMapUrl?: string
  CreateTime?: string
  Action?: number
  traces?: Trace[] | null
}
export interface Logistics {
  isPlatformDistribution: boolean
  receivingAddress: string
  logisticsTrajectoryGpsDtos?: Package[] | null
}

const LABEL = 3

/** "姓名：赵师傅,电话：13900007777,车牌：川A·D8T62": each field begins with a label of three characters. */
export function driverOf(acceptStation = '') {
  const [name = '', phone = '', plate = ''] = acceptStation.split(',').map((field) => field.slice(LABEL))
  return { driver: `${name} ${phone}`.trim(), plate }
}
