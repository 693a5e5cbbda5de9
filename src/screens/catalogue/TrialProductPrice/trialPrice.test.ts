/*
 * Checks the rounding and that missing prices count as 0: 10 less the trial price of 0.01 earns
 * 9.99.
 */
import { expect, it } from 'vitest'
import { trialPrice } from './trialPrice'

it.each([
  [
    { price: 12.345, retailPrice: 10 },
    { supply: '12.35', retail: '10.00', earned: '9.99', margin: 100 },
  ],
  [{}, { supply: '0', retail: '0.00', earned: '-0.01', margin: 0 }],
])('%o', (goods, texts) => {
  const { margin, ...rest } = trialPrice(goods)
  expect({ ...rest, margin: Number(margin) }).toEqual(texts)
})
