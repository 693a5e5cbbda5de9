/*
 * Builds the confirm-order result from a finished settlement and finds the goods that have run
 * short. resultOf spreads the order lines, the amounts and the later rewards into one object, then
 * adds what the buyer may choose and what is chosen now. The sums are taken from the settlement,
 * so prices and deductions aren't worked out again here. Stock is looked up at the time of the
 * call, so the shortage flags can change while the settlement stays the same.
 */
import { ACTIVITY_TYPE, type ActivityStep, type LadderReward } from '../../src/core/commerce.ts'
import type { SettlementResult } from '../../src/core/orders.ts'
import { add, mul, sum } from '../../src/core/money.ts'
import { offerIn } from './activities.ts'
import type { Buyer } from './customers.ts'
import { fundsOf } from './funds.ts'
import type { Goods } from './goods.ts'
import { activityStock } from './limits.ts'
import { linesOf, prizeLines } from './orderLines.ts'
import { freebiesOf, isOnlyTrial, type Priced } from './pricing.ts'
import { chargeFor, type Prize } from './prizes.ts'
import type { Settled } from './settlement.ts'

/** A promotion manager vouches for part of the order. */
export interface Guarantee {
  id: string
  amount: number
}

/** The goods of which there is no longer enough, in stock or for their activity. */
export function missing({ lines, packages }: Priced) {
  // Adds up each goods over lines and packages, since both draw on the same stock: with 10 in
  // stock, 6 in a line and 5 in packages are too many, though either alone would do.
  const wanted = new Map<Goods, number>()
  const need = (goods: Goods, count: number) => wanted.set(goods, (wanted.get(goods) ?? 0) + count)
  // This filter also fills wanted as it goes, so it has to run before wanted is read below.
  const outOfActivity = lines.filter(({ goods, count, activity }) => {
    // An activity with its own stock doesn't draw on the general one; its lines are checked just
    // against the activity's stock.
    if (!activity?.hasOwnStock) need(goods, count)
    return activity && activityStock(offerIn(activity, goods)!, goods) < count
  })
  packages.forEach(({ goods, count }) => need(goods, count))
  // The set lists goods once even if they fail both checks.
  return [
    ...new Set([
      ...outOfActivity.map(({ goods }) => goods),
      ...[...wanted].filter(([{ stock }, count]) => stock < count).map(([goods]) => goods),
    ]),
  ]
}

/**
 * A reward is short when fewer pieces can be given than are due, for instance 2 of 5.
 */
const isShort = (priced: Priced, isGift: boolean) =>
  priced.rewards.some((reward) => reward.isGift === isGift && reward.due > reward.count)

function returned({ taken, order }: Priced) {
  // Activities whose step isn't reached give nothing back, so they are dropped before any step is
  // read.
  const reached = [...taken, ...(order ? [order] : [])]
    .filter(({ activity, step }) => activity.header.activityType === ACTIVITY_TYPE.FullReturn && step)
    .map(({ step, times }) => ({ step: step as ActivityStep & { ladder?: LadderReward[] }, times }))
  // Rewards grow with the number of times the step is reached: a ladder entry of 2 coupons reached
  // 3 times gives 6. An entry without a count stands for one coupon.
  return {
    activityReturnCoupons: reached.flatMap(({ step, times }) =>
      (step.ladder ?? []).map(({ couponName, freebieCount = 1 }) => ({
        issueName: couponName!,
        issueNumber: freebieCount * times,
      })),
    ),
    activityReturnOfMoneysAmount: sum(
      reached.flatMap(({ step, times }) =>
        (step.rebateLadder ?? []).map(({ price, freebieCount }) => mul(price, freebieCount * times)),
      ),
    ),
    activityTotalRewardAmount: sum(reached.map(({ step, times }) => mul(step.rewardAmount, times))),
  }
}

/** The order as the confirm-order page shows it. */
export function resultOf(
  { id: confirmationId, guarantee }: { id: string; guarantee?: Guarantee },
  settled: Settled,
  buyer: Buyer,
): SettlementResult {
  const { priced, deductions, choices } = settled
  // order is taken out here because amounts is spread into the result below, where its figures
  // belong under wholeOrder.
  const { order: orderOff, ...amounts } = settled.amounts
  const { order, taken, lines } = priced
  // The whole-order activity is listed once its step is reached, in line with isWholeOrder below.
  const all = [...taken, ...(order?.step ? [order] : [])]
  const collective = lines
    .filter(({ activity }) => activity?.header.activityType === ACTIVITY_TYPE.CostEffective)
    .map(({ activity }) => activity!.header.discountType)
  // An order of trial goods alone can't use a coupon, rebate or watchword, but may still be paid
  // from the balance.
  const isTrial = isOnlyTrial(priced)
  // What the account holds in all, as opposed to the recharge and bonus in deductions, which are
  // what this order would use: 5120 held, say, against 456.30 and 50.70.
  const { recharge, bonus, rebates } = fundsOf(buyer.store)
  const won = (kind: Prize['kind']) => deductions.prizes.filter((prize) => prize.kind === kind)
  return {
    id: confirmationId,
    ...linesOf(priced, buyer),
    ...amounts,
    ...returned(priced),
    description: deductions.customerRate ? '您享有平台专属折扣，' : '',
    activities: all.map((one) => {
      const { id, activityType, discountType } = one.activity.header
      return { id, activityType, discountType, freebies: freebiesOf(one, priced, 'count') }
    }),
    wholeOrder: {
      isWholeOrder: !!order?.step,
      activityId: order?.step ? order.activity.header.id : '',
      subActivityId: order?.step ? order.subActivityId : '',
      activityGradientsId: order?.step?.id ?? '',
      times: order?.times ?? 0,
      fullReductionPreferential: orderOff.reduction,
      actualFullReductionPreferential: orderOff.reduction,
      fullExchangePreferential: orderOff.exchange,
      fullFreebiePreferential: orderOff.gift,
    },
    coupons: deductions.usableCoupons.map(({ id }) => ({ id, isSelected: id === deductions.coupon?.id })),
    usePreferential: {
      isUseCoupon: !isTrial,
      isUseReturnOfMoney: !isTrial,
      isBalancePay: true,
      isUseWatchword: !isTrial,
    },
    balancePay: {
      totalAmount: add(recharge, bonus),
      rechargeAmount: deductions.recharge,
      returnAmount: deductions.bonus,
      isBalancePay: !!choices.isBalancePay,
    },
    returnOfMoney: { totalAmount: sum(rebates.map(({ amount }) => amount)), returnOfMoneyList: deductions.rebates },
    watchword: deductions.word
      ? {
          watchword: deductions.word.word,
          isAvailable: deductions.wordOff > 0,
          errorMessage:
            deductions.wordOff > 0
              ? ''
              : deductions.word.isOver
                ? '该口令已过期'
                : `该口令满${deductions.word.from}元可用`,
        }
      : null,
    returnCoupons: [],
    isJuhuasuan: collective.length > 0,
    juhuasuanActivityTypeList: [...new Set(collective)],
    prizeInfo: {
      signInTaskActualAmount: chargeFor(won('signIn')),
      signInTaskCommodityList: prizeLines(won('signIn'), buyer),
      conventionTaskActualPayAmount: chargeFor(won('task')),
      conventionTaskCommodityList: prizeLines(won('task'), buyer),
      bonusExchangeActualAmount: chargeFor(won('bonus')),
      bonusExchangeCommodityList: prizeLines(won('bonus'), buyer),
    },
    serviceActivities: won('service').length
      ? [{ serviceType: 1, freebies: prizeLines(won('service'), buyer), freebieValidityOfSeconds: 1800 }]
      : [],
    serviceFreebieAmountSum: chargeFor(won('service')),
    isOpenGuaranteed: buyer.store.origin === '20071',
    ...(guarantee && { guaranteedId: guarantee.id, amountGuaranteed: guarantee.amount }),
    isCommodityUnderstock: missing(priced).length > 0,
    isExchangeCommodityUnderstock: isShort(priced, false),
    isFreebieCommodityUnderstock: isShort(priced, true),
  }
}
