/*
 * Builds complete settlement records for the tests, which pass just the fields they care about.
 * `order` takes its one commodity from `line`, and the default amounts agree with each other:
 * goods 10 plus freight 8 make 18. Both functions create new objects on each call, while
 * `cartParam` is a single object shared by its importers.
 */
import type { SettlementLine, SettlementResult } from '@/core/orders'

/** Records for tests, as plain as they can be. */
export const line = (own: Partial<SettlementLine> = {}): SettlementLine => ({
  id: '1', name: '板蓝根颗粒', logo: '', specifications: '10g*20袋', unit: '盒', manufacturer: '', expiryDate: '', count: 1, validCount: 1, price: 10, priceLimit: 10, retailPrice: 12,
  priceLadderId: 0, activityId: '', activityInfo: null, activityShape: 1, isPurchasedRecently: false, isNearExpiry: false, isNewProduct: false, commodityType: 0, isPayHighApply: false,
  limitBuyCount: 0, healthCareType: 1, isMedicalOverallPlanning: false, isMedicalBaseDrug: false, isMedicalGather: false, countryCode: '', isCinemaLine: false, isDrug: true, ...own,
})

/**
 * `own` is spread last and replaces whole top-level fields: passing `wholeOrder` means passing all
 * of its members, as nothing is merged. Nothing is recalculated either. With `couponPreferential:
 * 5` alone, `totalPreferential` stays 0 and `orderAmountSum` stays 18, so a test that needs
 * matching sums has to pass them too.
 */
export const order = (own: Partial<SettlementResult> = {}): SettlementResult => ({
  id: '77', commodities: [line()], setMeals: [], exchangeCommodities: [], freebieCommodities: [], activities: [],
  wholeOrder: {
    isWholeOrder: false, activityId: '', subActivityId: '', activityGradientsId: '', times: 0,
    fullReductionPreferential: 0, actualFullReductionPreferential: 0, fullExchangePreferential: 0, fullFreebiePreferential: 0,
  },
  coupons: [], usePreferential: { isUseCoupon: true, isUseReturnOfMoney: true, isBalancePay: true, isUseWatchword: true },
  balancePay: { totalAmount: 0, rechargeAmount: 0, returnAmount: 0, isBalancePay: false }, returnOfMoney: { totalAmount: 0, returnOfMoneyList: [] }, watchword: null,
  returnCoupons: [], activityReturnCoupons: [], activityReturnOfMoneysAmount: 0, activityTotalRewardAmount: 0, isJuhuasuan: false, juhuasuanActivityTypeList: [],
  prizeInfo: {
    signInTaskActualAmount: 0, signInTaskCommodityList: [], conventionTaskActualPayAmount: 0, conventionTaskCommodityList: [], bonusExchangeActualAmount: 0, bonusExchangeCommodityList: [],
  },
  serviceActivities: [], serviceFreebieAmountSum: 0, isOpenGuaranteed: false, isCommodityUnderstock: false, isExchangeCommodityUnderstock: false, isFreebieCommodityUnderstock: false,
  isFreeShipping: false, payableFreight: 8, orderAmountSum: 18, commodityAmountSum: 10, setMealAmountSum: 0, exchangeAmountSum: 0, freebieAmountSum: 0, subtotalPayable: 10, totalPreferential: 0,
  couponPreferential: 0, watchwordPreferential: 0, customerPreferential: 0, customerDiscount: 0, description: '', setMealPreferential: 0, trialProductsPreferential: 0, specialActivityPreferential: 0,
  effectiveActivityPreferential: 0, seckillActivityPreferential: 0, fullReductionActivityPreferential: 0, exchangePreferential: 0, freebiePreferential: 0, notPurchasedPreferential: 0,
  tieredPricingPreferentialTotalAmount: 0, balanceReturnPreferentialTotalAmount: 0, returnOfMoneyPreferential: 0, ...own,
})

/**
 * Matches the default order: the same commodity '1', bought once for 10. Its sum leaves out the
 * freight of 8 that the order's 18 includes. A test that changed this object would change it for
 * the others in the same test file.
 */
export const cartParam = { commodities: [{ commodityId: '1', activityCount: 0, buyCount: 1 }], setMeals: [], activities: [], orderAmountSum: 10 }
