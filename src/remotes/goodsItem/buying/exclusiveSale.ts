import type { CartQuantityRequest, ControlInfo } from '@/core/commerce'
import { formatDate } from '@/core/dates'

/** Where a buy control stands. */
export interface Placed {
  /** Not for exclusive sale: without the button that renews one. */
  isNoShowControlBtn?: boolean
  /** On the page that adds goods to the store's exclusive sale. */
  isAddCtrPage?: boolean
}

/** The button that stands in place of the quantity until the goods is in the cart. */
export interface Renewal {
  isShown: boolean
  text: string
  isFilled: boolean
  /** Of the filled one, in place of the theme's. */
  color?: string
}

const today = () => formatDate(new Date(), 'YYYY-MM-DD')

export const isForExclusiveSale = ({ isNoShowControlBtn, isAddCtrPage }: Placed) =>
  !isNoShowControlBtn || !!isAddCtrPage

/** In the last days before the store loses it, the exclusive sale is renewed first. */
function isRenewedFirst({ isControl, releaseTime = '', loseTime = '' }: Partial<ControlInfo> = {}) {
  return !!isControl && today() > releaseTime && today() <= loseTime
}

/** From the day on which others may have the goods, until the store loses it. */
export const isInRelease = ({ isControl, releaseTime = '', loseTime = '' }: ControlInfo) =>
  isControl && today() >= releaseTime && today() < loseTime

/** Nothing: there is no such button, but the quantity. */
export function renewalOf(info: ControlInfo | undefined, count: number, placed: Placed): Renewal | undefined {
  if (!info || placed.isNoShowControlBtn || placed.isAddCtrPage || count) return undefined
  return {
    isShown: !!(info.releaseTime || info.loseTime),
    text: isRenewedFirst(info) ? '优先续期' : '专销品续期',
    isFilled: isInRelease(info),
  }
}

/** What the platform must know of a first purchase that begins or renews an exclusive sale. */
export function exclusiveFlags(
  info: ControlInfo | undefined,
  count: number,
  placed: Placed,
): Pick<CartQuantityRequest, 'isControl' | 'isFirstControl'> {
  const isControl = !count && isForExclusiveSale(placed)
  return { isControl, isFirstControl: isControl && (!!placed.isNoShowControlBtn || isRenewedFirst(info)) }
}
