import type { Commodity } from '@/core/commerce'

/** Where a card stands, which decides how it looks. Without one it is a row of a list. */
export type CardPosition =
  | 'normalList'
  | 'categoryList'
  | 'storeyNormalList'
  | 'storeyOne'
  | 'storeySeckillOne'
  /** A row whose control renews an exclusive sale. */
  | 'renewControl'
  | 'normalThree'
  | 'normalVertical'
  | 'storeyThree'
  | 'storeySeckillThree'
  /** A tile without a control, for goods beside another one; its owner opens them. */
  | 'specialOnlyInfo'
  /** Only a button that opens the choice of activity and quantity. */
  | 'productDetail'
  | 'onlyBtn'

/** Of a screen that was opened from a browse task; the goods' detail gets it. */
export interface TaskMessage {
  isFromTask?: boolean
  taskId?: string
  commodityNum?: number
  taskType?: number
  activityId?: string
}

export interface ProductItemProps {
  /** The goods, where the card isn't bound to it. */
  info?: Commodity
  position?: CardPosition
  /** Side of the picture, in 50ths of a rem. */
  picSize?: number | string
  /** The quantity unfolds with a movement. */
  needAnimate?: boolean
  isTouristMode?: boolean
  taskMsg?: TaskMessage
  /** Words that stand out in the name. */
  searchKeyWords?: string
  /** Tiles that have no quantity of their own get one. */
  isShowVerticalAddBtn?: boolean
  /** The order of a tile's lines. */
  specSort?: Partial<Record<'name' | 'spec' | 'expiryDate' | 'price' | 'grossRate', number>>
  /** The sub-activity in whose zone the card stands. */
  promotionId?: string
  /** Also an empty text counts as off. */
  isActivityTheme?: boolean | ''
  btnTxt?: string
}

export interface ProductItemEvents {
  /** A tile of `specialOnlyInfo` was tapped. */
  toDetail: [goods: Commodity]
}

const tiles: (CardPosition | undefined)[] = [
  'normalThree',
  'normalVertical',
  'storeyThree',
  'storeySeckillThree',
  'specialOnlyInfo',
]
const buttons: (CardPosition | undefined)[] = ['productDetail', 'onlyBtn']
export const layoutOf = (position?: CardPosition) =>
  tiles.includes(position) ? 'tile' : buttons.includes(position) ? 'button' : 'row'
