/*
 * Puts the terms of an activity into Chinese sentences and works out the piece price at the top
 * step of a full reduction. getRule chooses the steps by activity type: some types keep them
 * directly in rule, others in the ladder of the entry whose id is the record's subActivityId. The
 * table of discount types supplies the words and units of the condition, and the benefit is
 * appended to it. Collective sales bypass that table. No state is kept between calls.
 */
import {
  ACTIVITY_TYPE,
  type ActivityRecord,
  type ActivityRule,
  type ActivityStep,
  type LadderReward,
  type RebateStep,
} from './commerce'
import { div, mul, sub, sum } from './money'

/** What the steps of an activity count: one thing, or two that must both be reached. */
export interface DiscountTypeRule {
  desc: string
  /**
   * Either one of amount, quantity and breed, or two of them joined by an underscore.
   * fullReductionDiscountPrice compares it with the plain amount and quantity.
   */
  baseOn: string
  /**
   * Runs parallel to baseOnDesc: index 0 belongs to the step's limitValue, index 1 to its
   * limitAmount.
   */
  baseOnUnit: string[]
  baseOnDesc: string[]
  /** The step counts again each time it is reached. */
  isPerFull: boolean
  reductionType: string
}

/**
 * Units and names have the same type, so swapping them in a call compiles and shows only in the
 * text, as 元满100金额 for 金额满100元.
 */
const rule = (
  desc: string,
  baseOn: string,
  baseOnUnit: string[],
  baseOnDesc: string[],
  isPerFull: boolean,
  reductionType: string,
): DiscountTypeRule => ({ desc, baseOn, baseOnUnit, baseOnDesc, isPerFull, reductionType })

/** By the type's number without its first digit. */
const discountTypes: Record<string, DiscountTypeRule> = {
  x1: rule('金额满', 'amount', ['元'], ['金额'], false, 'fullReductionAmount'),
  x2: rule('金额每满', 'amount', ['元'], ['金额'], true, 'perFullReductionAmount'),
  x3: rule('数量满', 'quantity', ['盒'], ['数量'], false, 'fullReductionCount'),
  x4: rule('数量每满', 'quantity', ['盒'], ['数量'], true, 'perFullReductionCount'),
  x5: rule('品种满', 'breed', ['种'], ['品种'], false, 'fullReductionBreedCount'),
  x6: rule('品种每满', 'breed', ['种'], ['品种'], true, 'perFullReductionBreedCount'),
  x00: rule(
    '商品数量满_商品品种数量满',
    'quantity_breed',
    ['盒', '种'],
    ['数量', '品种'],
    false,
    'fullReductionQuantityBreedCount',
  ),
  x01: rule(
    '商品数量满_商品金额满',
    'quantity_amount',
    ['盒', '元'],
    ['数量', '金额'],
    false,
    'fullReductionQuantityAmount',
  ),
  x02: rule(
    '商品品种数量满_商品金额满',
    'breed_amount',
    ['种', '元'],
    ['品种', '金额'],
    false,
    'fullReductionBreedAmount',
  ),
  x50: rule(
    '商品数量每满_商品品种数量每满',
    'quantity_breed',
    ['盒', '种'],
    ['数量', '品种'],
    true,
    'perFullReductionQuantityBreedCount',
  ),
  x51: rule(
    '商品数量每满_商品金额每满',
    'quantity_amount',
    ['盒', '元'],
    ['数量', '金额'],
    true,
    'perFullReductionQuantityAmount',
  ),
  x52: rule(
    '商品品种数量每满_商品金额每满',
    'breed_amount',
    ['种', '元'],
    ['品种', '金额'],
    true,
    'perFullReductionBreedAmount',
  ),
}

/**
 * The remainder stays a string, so 101 finds x01 and not x1. A single digit, null or an unknown
 * remainder gives undefined.
 */
export function getDiscountTypeConfig(discountType?: number | string | null): DiscountTypeRule | undefined {
  const digits = String(discountType ?? '')
  return digits.length > 1 ? discountTypes[`x${digits.slice(1)}`] : undefined
}

type Step = Partial<ActivityStep>

/** "金额满100元"; with two conditions "数量满100盒且金额满500元". */
function conditionText({ baseOnDesc, baseOnUnit, isPerFull }: DiscountTypeRule, { limitValue, limitAmount }: Step) {
  const reached = isPerFull ? '每满' : '满'
  return baseOnDesc
    .map((name, index) => `${name}${reached}${index ? limitAmount : limitValue}${baseOnUnit[index]}`)
    .join('且')
}

/**
 * Ends in * because the callers append the count directly: freebieCount for gifts, maxNumber for
 * exchange goods.
 */
const goodsText = ({ commodityName, specifications = '' }: LadderReward) => `(${commodityName}${specifications})*`
/**
 * The separator follows the last coupon too, so the next part can be appended without one.
 */
const couponTexts = (coupons: LadderReward[] | undefined, end: string) =>
  coupons?.length
    ? `返优惠券${coupons.map(({ couponName, freebieCount }) => `【${couponName}】*${freebieCount}${end}`).join('')}`
    : ''
/**
 * Several steps become one sum: 1.1 and 2.2 read 返返利金3.3元.
 */
const rebate = (steps: RebateStep[] | undefined) =>
  steps?.length ? `返返利金${sum(steps.map(({ price }) => price))}元` : ''

function returnText({ ladder, rebateLadder, rewardAmount }: ActivityRule) {
  const money = rebate(rebateLadder)
  // This comma stands only between rebate and reward, as the coupons bring their own.
  return `${couponTexts(ladder, ',')}${money}${money && rewardAmount ? ',' : ''}${rewardAmount ? `返奖励金${rewardAmount}元` : ''}`
}

/** Collective sales: what is given once so many pieces are sold, or so many buyers take part. */
function reachedText(
  discountType: number,
  unit: string,
  { limitValue, preferentialValue, coupons, rebateLadder }: Step,
) {
  // 51 and 52 count pieces sold, the other types buyers; 51 and 53 lower the price, the others
  // give coupons and rebates.
  const reached = [51, 52].includes(discountType) ? `销售达到${limitValue}${unit}，` : `参与人数达到${limitValue}人，`
  if (discountType === 51 || discountType === 53) return `${reached}每${unit}降至${preferentialValue}元；`
  const money = rebate(rebateLadder)
  // Whichever parts are present, the text ends in a single separator character, and getRule relies
  // on that when it cuts off the last one.
  return `${reached}${couponTexts(coupons, '，')}${money && `${money}，`}`
}

/** What an activity gives and from when on, in words; empty for activities that only change the price. */
export function getRule({
  activityType,
  subActivityId,
  activityInfo,
  rule: rules = [],
  unit = '盒',
}: Pick<ActivityRecord, 'activityType' | 'subActivityId' | 'rule' | 'activityInfo'> & { unit?: string }): string {
  // Without a matching entry there are no steps, and the types that read them end up with an empty
  // text.
  const own = (rules.find(({ id }) => id === subActivityId)?.ladder ?? []) as Step[]
  const { discountType } = activityInfo ?? {}
  // Has to come before the table lookup: 51 would be found there as x1, an amount of money, while
  // here it stands for pieces sold.
  if (activityType === ACTIVITY_TYPE.CostEffective)
    return own
      .map((step) => reachedText(discountType, unit, step))
      .join('')
      .slice(0, -1)

  const config = getDiscountTypeConfig(discountType)
  if (!config) return ''
  const condition = (step: Step) => conditionText(config, step)
  switch (activityType) {
    case ACTIVITY_TYPE.FullReduction:
      // The entries of rule are themselves the steps here. Type 1 takes off yuan; otherwise the
      // value is in tenths, so 9 reads 打9折.
      return rules
        .map(
          (step) =>
            `${condition(step)}${step.preferentialType === 1 ? `减免${step.preferentialValue}元` : `打${step.preferentialValue}折`};`,
        )
        .join('')
    case ACTIVITY_TYPE.FullGift:
      return own
        .map(
          (step) =>
            `${condition(step)}${(step.details ?? []).map((gift) => `赠送${goodsText(gift)}${gift.freebieCount}${gift.unit ?? ''}`).join(',')};`,
        )
        .join('')
    // Also reads rule directly: the ladder of an entry holds its coupons here, not further steps.
    case ACTIVITY_TYPE.FullReturn:
      return rules.map((step) => `${condition(step)}${returnText(step)};`).join('')
    case ACTIVITY_TYPE.Exchange:
      return own
        .map(
          (step) =>
            `${condition(step)}${(step.details ?? []).map((goods) => `可换购${goodsText(goods)}${goods.maxNumber}`).join(',')}`,
        )
        .join('')
    default:
      return ''
  }
}

/** What a piece costs once the largest step of a full reduction is reached; 0 when that can't be said. */
export function fullReductionDiscountPrice(
  discountType: number | undefined,
  ladder: Step[] | undefined,
  price: number,
): number {
  // The last entry counts as the largest, so the steps must come in ascending order.
  const step = ladder?.at(-1)
  const baseOn = getDiscountTypeConfig(discountType)?.baseOn
  // Breeds and double conditions don't say how many pieces are bought, so no piece price follows.
  // The negated comparison turns away NaN as well as 0, by which the next step would divide.
  if (!step || !(price > 0) || (baseOn !== 'quantity' && baseOn !== 'amount')) return 0
  const { limitValue = 0, preferentialType, preferentialValue } = step
  // An amount is turned into whole pieces, rounded up: 100 yuan at 30 a piece need 4. With 10 yuan
  // off, each then costs (120 - 10) / 4 = 27.5.
  const units = baseOn === 'quantity' ? limitValue : Math.ceil(div(limitValue, price, -1))
  const reduced =
    preferentialType === 1
      ? div(sub(mul(units, price, -1), preferentialValue, -1), units)
      : mul(price, div(preferentialValue, 10, -1))
  // The floor keeps a reduction larger than the goods from going negative, and keeps the result
  // apart from 0, which means no answer.
  return Math.max(reduced, 0.01)
}
