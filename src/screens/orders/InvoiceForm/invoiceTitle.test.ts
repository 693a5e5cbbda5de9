/*
 * Checks the pure rules for invoice titles with tables of cases: which problem a title is refused
 * for, how far a name is from the store's, and when an amount is too small for a special invoice.
 */
import { expect, test } from 'vitest'
import { differenceOf, isTooLittle, problemOf } from './invoiceTitle'

const title = {
  companyName: '成都青羊沐禾中医诊所',
  taxpayerNo: '92510100MA6C320011',
  address: '清溪东路18号',
  phone: '028-87654321',
  bankOfDeposit: '工商银行成都高新支行',
  bankAccount: '4402230009100012345',
}
const empty = { companyName: '', taxpayerNo: '', address: '', phone: '', bankOfDeposit: '', bankAccount: '' }
const plain = { ...empty, companyName: title.companyName }

// Each row gives the title, kind, business nature and expected problem, where undefined means that
// it can be sent. An unknown nature is treated like 1, so the taxpayer number is still required.
test.each([
  ['a full title', title, 'dedicatedInvoice', 1, undefined],
  ['a plain one without what is optional', { ...plain, taxpayerNo: title.taxpayerNo }, 'plainInvoice', 1, undefined],
  ['no taxpayer number', plain, 'plainInvoice', 1, '请输入纳税人识别号'],
  ['nor a known business nature', plain, 'plainInvoice', undefined, '请输入纳税人识别号'],
  ['a non-profit institution needs none', plain, 'plainInvoice', 2, undefined],
  ['but one that it gives must fit', { ...plain, taxpayerNo: '123456' }, 'plainInvoice', 2, '请输入规范的纳税人识别号'],
  ['50 ideographs', { ...title, companyName: '药'.repeat(50) }, 'plainInvoice', 1, undefined],
  ['51 ideographs', { ...title, companyName: '药'.repeat(51) }, 'plainInvoice', 1, '请输入正确的发票抬头'],
  [
    'an optional field that is wrong',
    { ...title, bankAccount: '4402-2300' },
    'plainInvoice',
    1,
    '请输入正确的银行账户',
  ],
  ['a special one without a bank', { ...title, bankOfDeposit: '' }, 'dedicatedInvoice', 1, '请输入正确的开户银行'],
  [
    'the first of several',
    { ...empty, companyName: '诊所', taxpayerNo: '1234567' },
    'dedicatedInvoice',
    1,
    '请输入正确的地址',
  ],
] as const)('%s', (_, given, kind, nature, problem) => expect(problemOf(given, kind, nature)).toBe(problem))

// The reference has 10 characters: two replaced ones give 100 × 2 / 10 = 20, four give 40, and an
// empty title 100.
test('how far a title is from the name of the store', () => {
  expect(
    ['成都青羊沐禾中医诊所', '成都青羊沐禾中医医院', '成都锦江沐禾中医医院', ''].map((text) =>
      differenceOf(title.companyName, text),
    ),
  ).toEqual([0, 20, 40, 100])
  // Two empty names would divide 0 by 0 but for the minimum length of 1.
  expect(differenceOf('', '')).toBe(0)
})

// With the balance in use, 499.99 + 0.01 reaches 500 exactly; an unused balance of 300 adds
// nothing.
test.each([
  [499.99, undefined, true],
  [500, undefined, false],
  [0, undefined, false],
  [499.99, { isBalancePay: true, rechargeAmount: 0.01 }, false],
  [499.99, { isBalancePay: false, rechargeAmount: 300 }, true],
])('%s yuan with the balance %o', (orderAmountSum, balance, expected) => {
  expect(
    isTooLittle({ orderAmountSum, ...(balance && { balancePay: { totalAmount: 0, returnAmount: 0, ...balance } }) }),
  ).toBe(expected)
})
