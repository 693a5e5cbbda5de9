/*
 * Keeps each store's balance and rebate accounts, seeded when first asked for, and works out how
 * much of each rebate an order may use. That calculation only reads the funds; it books nothing.
 */
import type { RebateAccount } from '../../src/core/orders.ts'
import { cut, div, mul, sum } from '../../src/core/money.ts'
import { remember } from './memory.ts'
import type { Store } from './model.ts'
import { lineAmount, type GoodsLine } from './pricing.ts'

/** A store's money at the platform: what it has paid in, the bonus it got for it, and rebates. */
export interface Funds {
  recharge: number
  bonus: number
  rebates: {
    id: string
    accountType: number
    amount: number
    granted: number
    used: number
    items: RebateAccount['items']
  }[]
}

const rule = (deductionType: number, deductionPercentage: number, singleHighestDeduction: number) => ({
  deductionType,
  deductionPercentage,
  singleHighestDeduction,
})

/**
 * Functions, so that each store gets objects of its own: seeds go by origin, funds by store id,
 * and a shared object would mix the money of two stores.
 */
const seeds: Record<string, () => Funds> = {
  20011: () => ({
    recharge: 5000,
    bonus: 120,
    rebates: [
      { id: '5501', accountType: 3, amount: 186.5, granted: 0, used: 0, items: [rule(1, 10, 100), rule(2, 50, 0)] },
      { id: '5502', accountType: 1, amount: 60, granted: 6, used: 2, items: [rule(0, 20, 10)] },
      { id: '5503', accountType: 2, amount: 45, granted: 3, used: 3, items: [rule(0, 0, 15)] },
    ],
  }),
  20021: () => ({
    recharge: 0,
    bonus: 0,
    rebates: [{ id: '5504', accountType: 3, amount: 420, granted: 0, used: 0, items: [rule(1, 15, 0)] }],
  }),
  20022: () => ({ recharge: 300, bonus: 0, rebates: [] }),
  20071: () => ({
    recharge: 50_000,
    bonus: 2000,
    rebates: [{ id: '5505', accountType: 3, amount: 3200, granted: 0, used: 0, items: [rule(1, 10, 500)] }],
  }),
}

const funds = remember(() => new Map<string, Funds>())

export function fundsOf({ id, origin }: Store): Funds {
  const known = funds().get(id) ?? seeds[origin]?.() ?? { recharge: 0, bonus: 0, rebates: [] }
  funds().set(id, known)
  return known
}

/** The rebate accounts as an order may use them: never more than their rules let through for these goods. */
export function rebatesFor(store: Store, lines: GoodsLine[], payable: number): RebateAccount[] {
  return fundsOf(store).rebates.map(({ id, accountType, amount, granted, used, items }) => {
    const allowed = sum(
      items.map(({ deductionType, deductionPercentage, singleHighestDeduction }) => {
        // Type 0 covers all lines, 2 the secondary goods, any other the rest.
        const covered = sum(
          lines.filter(({ goods }) => !deductionType || goods.isSecondary === (deductionType === 2)).map(lineAmount),
        )
        // A percentage of 0 lets the whole covered amount through, and a highest deduction of 0
        // sets no cap. For account 5501, 1500 of ordinary goods give 150, capped at 100, and 80 of
        // secondary goods give 40: 140 allowed together.
        const share = deductionPercentage ? cut(mul(covered, div(deductionPercentage, 100, 4), 4)) : covered
        return singleHighestDeduction ? Math.min(share, singleHighestDeduction) : share
      }),
    )
    // Type 3 has no limit on uses. Others close once used up, as 5503 with 3 of 3; they stay in
    // the list with an amount of 0.
    const isOpen = accountType === 3 || used < granted
    return {
      returnOfMoneyId: id,
      accountType,
      amount: isOpen ? Math.min(amount, allowed, payable) : 0,
      deductionNumber: granted,
      usedDeductionNumber: used,
      items,
    }
  })
}
