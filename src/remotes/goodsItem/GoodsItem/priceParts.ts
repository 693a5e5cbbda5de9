import { lowersPrice, lowestPrice } from '@/core/activityPrice'
import { ACTIVITY_TYPE, type ActivityRecord, type Commodity } from '@/core/commerce'
import { fixed } from '@/core/money'

/** Where a card stands, and how. */
export interface CardPlace {
  fromPage?: 'list' | 'cart' | 'floor'
  mode?: 'horizontal' | 'vertical'
  isSkillFloor?: boolean
  /** "card": a narrow one, whose price has a line to itself. */
  floorModel?: string
  isInvalid?: boolean
}
export interface GoodsItemRecord extends Commodity {
  commodityName?: string
  /** Before the activity, on home floors. */
  originalPrice?: number
  /** Until the activity of a cart line ends. */
  totalMilliseconds?: number
  isCSCommodity?: boolean
}

/** A stretch of a price line: words, the price that counts, or one that no longer does. */
export interface PricePart {
  text: string
  look?: 'amount' | 'struck' | 'mark'
}

const { SpecialPrice, FullReduction, Seckill, Expiry, CostEffective, TrialProduct } = ACTIVITY_TYPE
const below: (number | undefined)[] = [SpecialPrice, Seckill, Expiry, TrialProduct]

/** What a card says of its price, by its place and its activity. Amounts stand as the record has them. */
export function priceParts(
  goods: GoodsItemRecord,
  activity: ActivityRecord | undefined,
  { fromPage = 'list', mode = 'horizontal', isSkillFloor, floorModel, isInvalid }: CardPlace,
  isTourist: boolean,
): PricePart[] {
  const { price, originalPrice, priceLimit, discountPrice, tradeInPrice } = goods
  const type = activity?.activityType
  const lowers = lowersPrice(activity)
  const isInCart = fromPage === 'cart'
  const yuan = (amount: unknown) => `¥${isTourist ? '???' : (amount ?? '')}`
  const main = (amount: unknown): PricePart => ({ text: yuan(amount), look: 'amount' })
  const struck: PricePart = { text: yuan(price || originalPrice), look: 'struck' }
  const whereTrue = (...parts: (PricePart | false | undefined | null | 0 | '')[]) => parts.filter((part) => !!part)

  if (mode === 'horizontal' && isInvalid) return [main(priceLimit)]
  if (mode === 'horizontal' && type === CostEffective)
    return whereTrue(
      lowers && { text: '最低' },
      main(lowers ? lowestPrice(activity!) : price),
      lowers && { text: '起' },
      lowers && (isInCart || (!isSkillFloor && !goods.isControl)) && struck,
    )
  if (mode === 'horizontal')
    return whereTrue(
      type === SpecialPrice && { text: '特价', look: 'mark' },
      type === Seckill && (isInCart || isSkillFloor) && { text: '秒杀价' },
      main(priceLimit),
      type === FullReduction && discountPrice && { text: `折后${yuan(discountPrice)}起` },
      tradeInPrice && { text: `换购价${yuan(tradeInPrice)}` },
      (below.includes(type) || (goods.priceLadder && isInCart)) && !isSkillFloor && struck,
    )

  if (goods.isControl) return [{ text: '商品已被专销' }]
  if (goods.isOutBusinessScope) return [{ text: '超出经营范围' }]
  const now = main(lowers ? lowestPrice(activity!) : priceLimit)
  const rise = lowers && { text: '起' }
  const lineEnd = floorModel === 'card' ? '\n' : ''
  const hadPrice = type === SpecialPrice || type === Seckill || type === Expiry
  return whereTrue(
    ...(isSkillFloor
      ? type === CostEffective
        ? [now, rise]
        : [main(isTourist ? undefined : fixed(priceLimit))]
      : type === FullReduction
        ? [!discountPrice && now]
        : tradeInPrice
          ? []
          : [now, rise]),
    type === FullReduction && discountPrice && { text: `折后${lineEnd}${yuan(discountPrice)}起` },
    tradeInPrice && { text: `换购价${lineEnd}${yuan(tradeInPrice)}` },
    hadPrice && fromPage !== 'floor' && { text: yuan(price), look: 'struck' },
    hadPrice && fromPage === 'floor' && floorModel !== 'card' && { text: `原供货价${yuan(originalPrice || price)}` },
  )
}
