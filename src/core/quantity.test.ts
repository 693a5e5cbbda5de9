/*
 * Checks the quantity rules both singly and as a buyer meets them. Single calls fix the rounding,
 * the limits and the note that goes with a quantity; simulated taps feed each step size into
 * adjustCount and go on from its result, which shows whether the two agree. The builders line and
 * adjust supply a plain line without activity or limits, so a case names just what differs.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { CountNote, purchaseMethod } from './quantity'

// adjustCount logs its input and result on every call; this keeps the test output readable.
beforeEach(() => void vi.spyOn(console, 'debug').mockImplementation(() => {}))

/** Tens in a hundred; rounded from 5 and from 80 pieces on. */
const goods = {
  middlePackaging: 10,
  isAutoMiddlePackaging: true,
  autoMiddlePackagingValue: 50,
  packageQuantity: 100,
  isAutoPackageQuantity: true,
  autoPackageQuantityValue: 80,
}
/**
 * With case rounding off the case threshold is infinite, so quantities stay on tens however large
 * they get.
 */
const middleOnly = { ...goods, isAutoPackageQuantity: false }

const line = (cartNum: number, productInfo: object = goods, more: object = {}) => ({
  cartNum,
  activityMin: 0,
  activityMax: 0,
  normalMin: 1,
  normalMax: 9999,
  purchaseNumber: 1,
  stepNumber: 1,
  activityInfo: {},
  productInfo,
  ...more,
})
/**
 * The defaults describe a normal part from 1 in steps of 1, with no maximum and ample stock.
 */
const adjust = (value: number, more: object = {}) => {
  const { cartNum, type } = purchaseMethod.adjustCount({
    purchaseType: 'add',
    value,
    purchaseNumber: 1,
    stepNumber: 1,
    maxNumber: null,
    stock: 99_999_999,
    min: 1,
    commodityMax: 0,
    productInfo: {},
    activityInfo: {},
    adjustCountType: 'normalCountChange',
    agreement: { hasRealMaxNumber: false },
    ...more,
  })
  return [cartNum, type]
}

describe('packages', () => {
  it.each([
    [goods, [10, 80, 80, 100, 180, 200]],
    [middleOnly, [10, 80, 80, 90, 180, 190]],
  ])('round to whole ones', (packaging, expected) => {
    // Tens apply above 5 (50% of 10), cases above 80 (80% of 100). 85 is past 80 and becomes 100;
    // 175 is one case and 75 loose, which gives 180; 181 has 81 loose and becomes 200.
    expect([7, 78, 80, 85, 175, 181].map((value) => purchaseMethod.adjustMiddleCount(value, packaging))).toEqual(
      expected,
    )
  })

  /** Taps until the quantity stays, as the buy control makes them. */
  function tap(kind: 'add' | 'minus', from: number, productInfo: object, normalMax = 9999, taps = 30) {
    const seen = [from]
    // The push runs after each pass, so the result holds the start and one value per tap; reaching
    // zero ends it early.
    for (let count = from; seen.length <= taps; seen.push(count)) {
      const next =
        kind === 'add'
          ? count + purchaseMethod.getPlusStepNumber(line(count, productInfo))
          : count - purchaseMethod.getMinusStepNumber(line(count, productInfo, { normalMax }))
      if (next <= 0) return [...seen, 0]
      ;[count] = adjust(next, { purchaseType: kind, productInfo, maxNumber: normalMax })
    }
    return seen
  }

  it('lead down by cases, middle packages and pieces', () => {
    // 90 is missing because it would be rounded back up to 100, so a full case steps down by 20 to
    // 80. From 10 the step is 5, to the largest loose quantity, and single pieces follow.
    expect(tap('minus', 200, goods)).toEqual([
      200, 180, 170, 160, 150, 140, 130, 120, 110, 100, 80, 70, 60, 50, 40, 30, 20, 10, 5, 4, 3, 2, 1, 0,
    ])
    expect(tap('minus', 120, middleOnly)).toEqual([120, 110, 100, 90, 80, 70, 60, 50, 40, 30, 20, 10, 5, 4, 3, 2, 1, 0])
    // A maximum needn't be whole packages: from 157 the first tap drops the 7 loose pieces, while
    // 150 already is whole and loses a full ten.
    expect([157, 150].map((max) => tap('minus', max, goods, max, 1))).toEqual([
      [157, 150],
      [150, 140],
    ])
  })

  it('lead up again', () => {
    // 5 plus 1 is 6, which is over the threshold and becomes 10; likewise 80 plus 10 becomes 100.
    expect(tap('add', 0, goods, 9999, 17)).toEqual([
      0, 1, 2, 3, 4, 5, 10, 20, 30, 40, 50, 60, 70, 80, 100, 110, 120, 130,
    ])
    expect(tap('add', 0, middleOnly, 9999, 8)).toEqual([0, 1, 2, 3, 4, 5, 10, 20, 30])
  })

  it('give the least of a part, within what there is', () => {
    const least = (purchase: number, max: number, stock: number) =>
      purchaseMethod.calcMinNumberWithMiddlePackage(purchase, max, stock, goods)
    // 85 goes to 90 and then, being over 80, to a case of 100. Maximum and stock win over
    // packages, so 7 with a maximum of 8 gives 8, and negative stock counts as 0.
    expect([
      least(3, 99, 99),
      least(7, 99, 99),
      least(85, 999, 999),
      least(7, 8, 99),
      least(7, 99, 0),
      least(7, 99, -3),
    ]).toEqual([3, 10, 100, 8, 0, 0])
  })
})

describe('a quantity', () => {
  // Without this flag a reached maximum is not reported as such, and the note depends on stock
  // alone.
  const real = { agreement: { hasRealMaxNumber: true } }
  // With start 5 and step 3 the grid is 5, 8, 11, so 4 gives 5 and 6 gives 8. When limit and stock
  // both bind, a limit above the stock is reported as Largest, not as OrderLimit.
  it.each([
    ['lies on the grid', 4, { purchaseNumber: 5, stepNumber: 3, min: 5 }, [5, CountNote.Accepted]],
    ['is lifted to the next grid value', 6, { purchaseNumber: 5, stepNumber: 3, min: 5 }, [8, CountNote.Accepted]],
    ['has a ceiling even without a limit', 10_000_000, {}, [9_999_999, CountNote.Accepted]],
    ['reaches the stock', 12, { maxNumber: 12, stock: 12 }, [12, CountNote.Largest]],
    [
      'reaches the limit of one order',
      10,
      { maxNumber: 10, stock: 50, productInfo: { maxNumber: 10 }, ...real },
      [10, CountNote.OrderLimit],
    ],
    [
      'meets a limit above the stock',
      12,
      { maxNumber: 12, stock: 12, productInfo: { maxNumber: 40 }, ...real },
      [12, CountNote.Largest],
    ],
    [
      'finds the activity sold out',
      1,
      { adjustCountType: 'activityCountChange', stock: 0, maxNumber: 0, min: 0 },
      [0, CountNote.OrderLimit],
    ],
    ['set to nothing removes', 0, { purchaseType: 'update' }, [0, CountNote.Remove]],
    [
      'can’t be nothing where it must not',
      0,
      { purchaseType: 'update', isCanReduceToZero: false, min: 3 },
      [3, CountNote.Accepted],
    ],
    ['tapped to nothing stays at the least', 0, { purchaseType: 'minus', min: 2 }, [2, CountNote.Accepted]],
    [
      'gives up the normal part beside an activity',
      0,
      { purchaseType: 'minus', min: 2, activityInfo: { id: 'a' } },
      [0, CountNote.Remove],
    ],
  ])('%s', (_what, value, more, expected) => expect(adjust(value, more)).toEqual(expected))
})

it('fills the activity part first, and empties it last', () => {
  const withActivity = {
    activityMin: 2,
    activityMax: 10,
    normalMin: 5,
    activityStepNumber: 2,
    activityInfo: { id: 'a' },
  }
  const plus = (count: number) => purchaseMethod.getPlusStepNumber(line(count, {}, withActivity))
  const minus = (count: number) => purchaseMethod.getMinusStepNumber(line(count, {}, withActivity))
  // At 10 the activity part is full, so the next tap opens the normal part with its minimum of 5;
  // at 15 that part holds 5 and grows by 1.
  expect([0, 4, 10, 15].map(plus)).toEqual([2, 2, 5, 1])
  // At 15 the normal part is at its minimum and goes as a whole, back to 10; from there the
  // activity part shrinks by 2.
  expect([17, 15, 10, 2].map(minus)).toEqual([1, 5, 2, 2])
})
