/*
 * Checks which field of a wish is reported first, and how numbers are rewritten on leaving a
 * field.
 */
import { expect, it } from 'vitest'
import { asCount, asPrice, emptyWish, problemOf } from './wish'

/**
 * All required fields are filled and the optional ones empty, so each case below can spoil a
 * single field.
 */
const whole = { ...emptyWish(), Name: '阿莫西林', Specification: '0.25g*24粒', SupplyPrice: '5.00', MonthlySales: '12' }

it.each([
  ['nothing yet', emptyWish(), { name: 'Name', text: '' }],
  ['a price of nothing', { ...whole, SupplyPrice: '0.00' }, { name: 'SupplyPrice', text: '请输入大于0的数值' }],
  ['a retail price of nothing', { ...whole, RetailPrice: '0' }, { name: 'RetailPrice', text: '请输入大于0的数值' }],
  ['without a retail price', whole, undefined],
])('%s', (_, wish, problem) => expect(problemOf(wish)).toEqual(problem))

it('numbers are written out when their field is left', () => {
  // Counts are cut, not rounded, and an empty field stays empty instead of becoming 0.
  expect([asPrice('5'), asPrice(''), asCount('12.7'), asCount('')]).toEqual(['5.00', '', '12', ''])
})
