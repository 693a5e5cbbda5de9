/** Area codes are "10" and the official six digits, of which the zeros at the end may be missing. */
export const sixDigits = (areaCode: string) => areaCode.replace(/^10/, '').padEnd(6, '0')
export const fullCode = (digits: string) => `10${digits}`
