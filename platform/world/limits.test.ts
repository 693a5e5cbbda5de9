/*
 * Checks how `fit` rounds a wanted quantity and how `splitCount` divides one between activity and
 * normal price, using goods whose limits are neutral unless a case overrides them.
 */
import { expect, it } from 'vitest'
import { goodsById, type Goods } from './goods.ts'
import { fit, splitCount } from './limits.ts'

const goods = (fields: Partial<Goods>): Goods => ({
  ...goodsById('500001')!,
  stock: 9999,
  maxNumber: null,
  purchaseNumber: 1,
  stepNumber: 1,
  middlePackaging: 10,
  packageQuantity: 100,
  byMiddlePackage: false,
  middleFrom: null,
  packageFrom: null,
  ...fields,
})
const part = { min: 1, step: 1, max: 9999 }

// Each pair is wanted, then fitted. With cases of 100 and a threshold of 80, 175 leaves a rest of
// 75, which goes up to 80 in middle packages; 181 leaves 81 and becomes two cases.
it.each([
  [
    'steps from the least quantity',
    {},
    { min: 5, step: 3, max: 9999 },
    [
      [1, 5],
      [6, 8],
      [8, 8],
    ],
  ],
  [
    'middle packages from half a package on',
    { middleFrom: 50 },
    part,
    [
      [5, 5],
      [6, 10],
      [11, 20],
      [85, 90],
    ],
  ],
  [
    'whole cases from four fifths on',
    { middleFrom: 50, packageFrom: 80 },
    part,
    [
      [7, 10],
      [78, 80],
      [85, 100],
      [175, 180],
      [181, 200],
    ],
  ],
  [
    'the most and the least',
    {},
    { min: 2, step: 2, max: 7 },
    [
      [0, 0],
      [1, 2],
      [7, 7],
      [90, 7],
    ],
  ],
] as const)('fits %s', (_, fields, terms, cases) => {
  for (const [wanted, fitted] of cases) expect(fit(wanted, goods(fields), terms), String(wanted)).toBe(fitted)
})

it('sells no piece twice', () => {
  const activity = { hasOwnStock: false } as any
  const offer = { maxNumber: 10, sold: 0 } as any
  // The activity takes 10 of the shared 30, so 20 remain.
  expect(splitCount(50, goods({ stock: 30 }), activity, offer)).toEqual({ activityCount: 10, buyCount: 20 })
  // With its own stock of 4, the activity leaves all 30.
  expect(splitCount(50, goods({ stock: 30 }), { hasOwnStock: true } as any, { ...offer, stock: 4 })).toEqual({
    activityCount: 4,
    buyCount: 30,
  })
})
