/*
 * Turns priced goods into the lines that a settlement and a placed order carry. `linesOf` splits a
 * pricing result into goods, packages, exchange goods and gifts, and `prizeLines` does the same
 * job for prizes. Lines for catalogue goods start from `lineOf`, which has a zero count and no
 * activity, and the builders then spread their own count, price and activity over it. Counts and
 * prices arrive finished from pricing; nothing here changes stock.
 */
import { ACTIVITY_TYPE } from '../../src/core/commerce.ts'
import type { PrizeLine, SettlementLine } from '../../src/core/orders.ts'
import { stepsOf, type Activity } from './activities.ts'
import { commodityOf } from './catalogue.ts'
import type { Buyer } from './customers.ts'
import type { Goods } from './goods.ts'
import type { GoodsLine, PackageLine, Priced, RewardLine } from './pricing.ts'
import { TOKEN_PRICE, type Prize } from './prizes.ts'

/**
 * Keyed by the second digit of an activity's `discountType`; a digit that isn't listed falls back
 * to 盒 in `describe`.
 */
const units: Record<string, string> = { 1: '元', 2: '元', 3: '盒', 4: '盒', 5: '种', 6: '种' }

/** An activity's first step in a few words, for the ribbon over a picture. */
export function describe(activity: Activity, subActivityId: string): string {
  const { activityType, discountType, activityName } = activity.header
  const [step] = stepsOf(activity, subActivityId)
  const { FullReduction, FullGift, FullReturn, Exchange } = ACTIVITY_TYPE
  // Picks the wording by activity type; a type not listed gives undefined, and the ribbon then
  // shows the activity's name. A reduction step with `preferentialType` 1 takes off yuan, any
  // other is worded as a discount: limit 100 and value 10 with unit 元 reads 满100元减10元.
  const gives = {
    [FullGift]: '赠',
    [FullReturn]: '返券',
    [Exchange]: '换购',
    [FullReduction]: step?.preferentialType === 1 ? `减${step.preferentialValue}元` : `${step?.preferentialValue}折`,
  }[activityType]
  return step && gives ? `满${step.limitValue}${units[String(discountType)[1]] ?? '盒'}${gives}` : activityName
}

/**
 * The common base of catalogue lines. `count`, `priceLimit` and the activity fields are
 * placeholders, so callers must spread this first and their own values after it.
 */
function lineOf(goods: Goods, buyer: Buyer): SettlementLine {
  const {
    id,
    name,
    logo,
    specifications,
    unit,
    manufacturerName: manufacturer,
    expiryDate,
    price,
    retailPrice,
    isPurchasedRecently,
    isNearExpiry,
    isNewProduct,
    commodityType,
    limitBuyCount,
    healthCareType,
    isMedicalOverallPlanning,
    isMedicalBaseDrug,
    isMedicalGather,
    countryCode,
    isCinemaLine,
    isDrug,
  } = commodityOf(goods, buyer)
  return {
    id,
    name,
    logo,
    specifications,
    unit,
    manufacturer,
    expiryDate,
    price,
    retailPrice,
    isPurchasedRecently,
    isNearExpiry,
    isNewProduct,
    commodityType,
    limitBuyCount,
    healthCareType,
    isMedicalOverallPlanning,
    isMedicalBaseDrug,
    isMedicalGather,
    countryCode,
    isCinemaLine,
    isDrug,
    isPayHighApply: goods.priceGuarantee,
    count: 0,
    validCount: goods.stock,
    priceLimit: price,
    priceLadderId: 0,
    activityId: '',
    activityInfo: null,
    activityShape: 1,
  }
}

/**
 * Sets the three activity fields together, so that a line without an activity gets the same empty
 * values as `lineOf` and never a half-filled set.
 */
const under = (
  activity: Activity | undefined,
  subActivityId: string,
): Pick<SettlementLine, 'activityId' | 'activityInfo' | 'activityShape'> =>
  activity
    ? {
        activityId: activity.header.id,
        activityShape: activity.header.activityShape,
        activityInfo: {
          type: activity.header.activityType,
          description: describe(activity, subActivityId),
          activityMarketingType: activity.header.activityMarketingType,
        },
      }
    : { activityId: '', activityShape: 1, activityInfo: null }

/**
 * `price` stays the catalogue price from `lineOf`, while `priceLimit` takes the price that pricing
 * arrived at; order records later show them as original and actual price.
 */
const goodsLine = (
  { goods, count, price, activity, subActivityId, ladderStep }: GoodsLine,
  buyer: Buyer,
): SettlementLine => ({
  ...lineOf(goods, buyer),
  count,
  priceLimit: price,
  priceLadderId: ladderStep,
  ...under(activity, subActivityId),
})

/**
 * Packages carry no activity here. `setMealId` is what later marks the line as part of a package,
 * and `count` is that of the goods, apart from `mealCount` for the package.
 */
const packageLine = ({ meal, mealCount, goods, count, price }: PackageLine, buyer: Buyer): SettlementLine => ({
  ...lineOf(goods, buyer),
  count,
  priceLimit: price,
  setMealId: meal.id,
  setMealCount: mealCount,
})

/** Gifts that are no goods of the catalogue have little to say. */
function rewardLine(
  { activity, reward, goods, due, count, price, originalPrice }: RewardLine,
  buyer: Buyer,
): SettlementLine {
  // Used when the reward has no `goods`. The id, name and picture must then come from the reward
  // itself, which is why they are asserted; the rest gets neutral values.
  const plain: SettlementLine = {
    id: reward.commodityId!,
    name: reward.commodityName!,
    logo: reward.icon!,
    specifications: reward.specifications ?? '',
    unit: reward.unit ?? '',
    manufacturer: '',
    expiryDate: '',
    count: 0,
    validCount: 0,
    price: originalPrice,
    priceLimit: price,
    retailPrice: originalPrice,
    priceLadderId: 0,
    activityId: '',
    activityInfo: null,
    activityShape: 1,
    isPurchasedRecently: false,
    isNearExpiry: false,
    isNewProduct: false,
    commodityType: 0,
    isPayHighApply: false,
    limitBuyCount: 0,
    healthCareType: 1,
    isMedicalOverallPlanning: false,
    isMedicalBaseDrug: false,
    isMedicalGather: false,
    countryCode: '',
    isCinemaLine: false,
    isDrug: false,
  }
  // `count` is what the buyer has earned and `validCount` what can be handed over: with 5 due and
  // 3 left, the line says 5 and 3, and the screens can tell that gifts are short.
  return {
    ...(goods ? lineOf(goods, buyer) : plain),
    count: due,
    validCount: count,
    price: originalPrice,
    priceLimit: price,
    ...under(activity, ''),
  }
}

/** Prizes cost a token price each. */
export const prizeLines = (prizes: Prize[], buyer: Buyer): PrizeLine[] =>
  prizes.map(({ goods, count }) => ({
    ...lineOf(goods, buyer),
    count,
    priceLimit: TOKEN_PRICE,
    priceActual: TOKEN_PRICE,
  }))

/** All goods of an order by the way they came into it. */
export const linesOf = ({ lines, packages, rewards }: Priced, buyer: Buyer) => ({
  commodities: lines.map((line) => goodsLine(line, buyer)),
  setMeals: packages.map((line) => packageLine(line, buyer)),
  exchangeCommodities: rewards.filter(({ isGift }) => !isGift).map((line) => rewardLine(line, buyer)),
  freebieCommodities: rewards.filter(({ isGift }) => isGift).map((line) => rewardLine(line, buyer)),
})
