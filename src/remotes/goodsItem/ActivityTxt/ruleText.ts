/*
 * Puts one step of an activity's rule into words, as stretches that can be styled or tapped one by
 * one. `stepText` joins the condition, worded by the discount type's configuration, to the
 * benefit, which depends on the activity type. It expects steps prepared by `shownActivity`, which
 * fills `details` and the rebate sum for coupon activities.
 */
import { getDiscountTypeConfig } from '@/core/activityText'
import { ACTIVITY_TYPE, type LadderReward } from '@/core/commerce'
import type { ShownActivity, ShownStep } from './shownActivity'

/** A stretch of a rule: numbers and joining words may stand out, goods can be tapped. */
export interface Stretch {
  text: string
  role?: 'number' | 'join'
  goods?: LadderReward
}

const plain = (text: string): Stretch => ({ text })
/**
 * A missing value gives an empty text instead of the word "undefined".
 */
const number = (value?: number): Stretch => ({ text: String(value ?? ''), role: 'number' })

/** "金额满100元"; with two conditions "数量满10盒且金额满100元". */
function condition(discountType: number, { limitValue, limitAmount }: ShownStep): Stretch[] {
  const config = getDiscountTypeConfig(discountType)
  // Without a configuration the condition is left out, and the benefit is still written.
  if (!config) return []
  // Names and units are matched by index, the first with `limitValue` and the second with
  // `limitAmount`: 10 and 100 under type 251 give 数量每满10盒且金额每满100元.
  return config.baseOnDesc.flatMap((name, index) => [
    ...(index ? [{ text: '且', role: 'join' } as const] : []),
    plain(`${name}${config.isPerFull ? '每满' : '满'}`),
    number(index ? limitAmount : limitValue),
    plain(config.baseOnUnit[index]),
  ])
}

interface Benefit {
  lead: Stretch[]
  items: Stretch[]
}

function benefit(
  activityType: number,
  { preferentialType, preferentialValue, details, ladderReturnOfMoneys, rewardAmount }: ShownStep,
  isList: boolean,
): Benefit {
  // Steps without `details` are reductions or discounts, whatever the activity type. Coupon steps
  // get at least an empty array from `shownActivity`, so they don't end here.
  if (!details)
    return {
      lead:
        preferentialType === 1
          ? [plain(',减免'), number(preferentialValue), plain('元')]
          : [plain(',打'), number(preferentialValue), plain('折')],
      items: [],
    }
  const goods = (write: (one: LadderReward) => string) => details.map((one) => ({ text: write(one), goods: one }))
  switch (activityType) {
    case ACTIVITY_TYPE.FullReturn:
      // Coupons must come before the money, because `stepText` places separators by counting
      // `details` from the front.
      return {
        lead: [plain(' ,返')],
        items: [
          ...details.map(({ couponName, freebieCount }) =>
            plain(isList ? `[ ${couponName} ] *${freebieCount}张` : `[${couponName}]*${freebieCount}张`),
          ),
          ...(ladderReturnOfMoneys ? [plain(`[返利金]${ladderReturnOfMoneys}`)] : []),
          ...(rewardAmount ? [plain(`[奖励金]${rewardAmount}`)] : []),
        ],
      }
    case ACTIVITY_TYPE.FullGift:
      return {
        lead: [plain('可享以下赠品')],
        items: goods(
          ({ commodityName, specifications, freebieCount, unit }) =>
            `[${commodityName}(${specifications})]*${freebieCount}${unit}`,
        ),
      }
    case ACTIVITY_TYPE.Exchange:
      return {
        lead: [plain('可从以下商品中选择换购 ')],
        items: goods(({ commodityName, specifications, maxNumber, unit, freebiePrice }) => {
          // With 3, 盒 and 1.5 this reads *3盒*1.5元/盒; a list puts it after the bracket, a single
          // line inside it.
          const terms = `*${maxNumber ?? ''}${unit}*${freebiePrice}元/${unit}`
          return isList
            ? `[${commodityName}(${specifications})]${terms} `
            : `[${commodityName}(${specifications})${terms}]`
        }),
      }
    default:
      return { lead: [], items: [] }
  }
}

/** One step: in a list what it gives stands in blocks, in one line it is separated. */
export function stepText(
  { activityType, activityInfo }: ShownActivity,
  step: ShownStep,
  isList: boolean,
): { text: Stretch[]; blocks: Stretch[] } {
  const { lead, items } = benefit(activityType, step, isList)
  const start = [...condition(activityInfo.discountType, step), ...lead]
  if (isList) return { text: start, blocks: items }
  const separator = plain({ [ACTIVITY_TYPE.FullGift]: ';', [ACTIVITY_TYPE.Exchange]: ', ' }[activityType] ?? ',')
  // The money that comes with coupons needs none.
  const count = step.details?.length ?? 0
  // An item is preceded by a separator when it isn't the first and its index is below `count`.
  // With two coupons and two sums of money that is index 1 alone, so the money follows directly.
  return {
    text: [...start, ...items.flatMap((item, index) => (index && index < count ? [separator, item] : [item]))],
    blocks: [],
  }
}
