/** Latin characters count 1, all others 2: what is printed on an invoice must fit its boxes. */
const width = (text: string) => [...text].reduce((sum, character) => sum + (character > '\u00FF' ? 2 : 1), 0)
const within =
  (least: number, most: number) =>
  (text = '') =>
    width(text) >= least && width(text) <= most

/** What an invoice title's fields take. */
export const invoiceFieldValidators = {
  validateName: within(0, 100),
  validateTaxpayerNo: within(7, 20),
  validateAddress: within(0, 86),
  validateTel: (text = '') => /^[\d_-]{1,14}$/.test(text),
  validateBankName: within(0, 70),
  validateBankAccount: (text = '') => /^\d{1,30}$/.test(text),
}
