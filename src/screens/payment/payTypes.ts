/** What is paid for, and its code in the pay requests. */
export const payTypes = { order: 1, prescription: 2, wevMall: 3, couponMall: 4, recharge: 5 } as const
export type PayPurpose = keyof typeof payTypes
