/*
 * Checks how the limits of a goods and its activity merge into one agreement, and how a wanted
 * quantity is then fitted to it.
 */
import { expect, it } from 'vitest'
import { agreementFor, fitCount } from './listCount'

const goods = { stock: 40, maxNumber: 20, stepNumber: 5, purchaseNumber: 10 }

// The triples are least, step and most. A stock of 8 at the activity cuts the least from 10 to 8
// as well, while a maxNumber of 0 sets no limit.
it.each([
  ['no limit but the stock', { maxNumber: null }, undefined, [10, 5, 40]],
  ['more allowed than there is', { maxNumber: 50 }, undefined, [10, 5, 40]],
  ['less', {}, undefined, [10, 5, 20]],
  ['the least is more than the most', { purchaseNumber: 30 }, undefined, [20, 5, 20]],
  ['an activity that allows less', {}, { activityType: 1, maxNumber: 10, stock: 50 }, [10, 5, 10]],
  [
    '… or has less, and its own steps',
    {},
    { activityType: 1, maxNumber: 30, activityStock: 8, stepNumber: 2 },
    [8, 2, 8],
  ],
  ['one without a limit of its own', {}, { activityType: 1, maxNumber: 0, stock: 50 }, [10, 5, 20]],
  ['no activity after all', {}, { maxNumber: 1 }, [10, 5, 20]],
])('%s', (_what, more, activity, expected) => {
  const { purchaseNumber, stepLengthNumber, maxNumber } = agreementFor({ ...goods, ...more }, activity)
  expect([purchaseNumber, stepLengthNumber, maxNumber]).toEqual(expected)
})

it.each([
  [13, 15, false],
  [12, 10, false],
  [3, 10, false],
  [33, 33, true],
  [40, 30, true],
  [32, 30, false],
])('%j pieces become %j', (value, count, isAtLimit) =>
  expect(fitCount(value, { purchaseNumber: 10, stepLengthNumber: 5, maxNumber: 33 })).toEqual({ count, isAtLimit }),
)

it('never rounds up to more than there is', () => {
  // 33 would round to 35, past the 34 there are, so the step below is taken.
  expect(fitCount(33, { purchaseNumber: 10, stepLengthNumber: 5, maxNumber: 34 }).count).toBe(30)
  expect(fitCount(3, { purchaseNumber: 0, stepLengthNumber: 1, maxNumber: 0 }).count).toBe(0)
})
