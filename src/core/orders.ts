import type { ChosenActivity, Coupon } from './commerce'

/** The records of settling, ordering and paying, as the platform sends them. */

export interface LineActivity {
  type: number
  description: string
  activityMarketingType: number
}

/** One goods of an order that is being confirmed, at one price. */
export interface SettlementLine {
  id: string
  name: string
  logo: string
  specifications: string
  unit: string
  manufacturer: string
  expiryDate: string
  /** For gifts and exchange goods: what is due; `validCount` is what is left of it. */
  count: number
  validCount: number
  price: number
  priceLimit: number
  retailPrice: number
  /** Above 0 when the price comes from a price ladder. */
  priceLadderId: number
  activityId: string
  activityInfo: LineActivity | null
  activityShape: number
  /** Package lines: `count` is the quantity over all packages. */
  setMealId?: string
  setMealCount?: number
  /** 1 exchange, 2 gift; screens set it. */
  goodsType?: number
  isPurchasedRecently: boolean
  isNearExpiry: boolean
  isNewProduct: boolean
  commodityType: number
  isPayHighApply: boolean
  limitBuyCount: number
  healthCareType: number
  isMedicalOverallPlanning: boolean
  isMedicalBaseDrug: boolean
  isMedicalGather: boolean
  countryCode: string
  isCinemaLine: boolean
  isDrug: boolean
}

/** The order's activity for the whole order, and the amounts of all of that kind. */
export interface WholeOrder {
  isWholeOrder: boolean
  activityId: string
  subActivityId: string
  activityGradientsId: string
  times: number
  fullReductionPreferential: number
  actualFullReductionPreferential: number
  fullExchangePreferential: number
  fullFreebiePreferential: number
}

/** A rebate account that may pay part of the order; `accountType` 3 is order rebate, 1 and 2 have a number of uses. */
export interface RebateAccount {
  returnOfMoneyId: string
  accountType: number
  amount: number
  deductionNumber: number
  usedDeductionNumber: number
  items: { deductionType: number; deductionPercentage: number; singleHighestDeduction: number }[]
}

export interface PrizeLine extends SettlementLine {
  priceActual: number
}

/** An order as the platform has worked it out: from settlement, from each change, and for a guarantee. */
export interface SettlementResult {
  /** The confirmation, sent back with every change and with the submission. */
  id: string
  commodities: SettlementLine[]
  setMeals: SettlementLine[]
  exchangeCommodities: SettlementLine[]
  freebieCommodities: SettlementLine[]
  activities: ChosenActivity[]
  wholeOrder: WholeOrder
  coupons: { id: string; isSelected: boolean }[]
  usePreferential: { isUseCoupon: boolean; isUseReturnOfMoney: boolean; isBalancePay: boolean; isUseWatchword: boolean }
  balancePay: { totalAmount: number; rechargeAmount: number; returnAmount: number; isBalancePay: boolean }
  returnOfMoney: { totalAmount: number; returnOfMoneyList: RebateAccount[] }
  watchword: { watchword: string; isAvailable: boolean; errorMessage: string } | null
  returnCoupons: { issueName: string; issueNumber: number }[]
  activityReturnCoupons: { issueName: string; issueNumber: number }[]
  activityReturnOfMoneysAmount: number
  activityTotalRewardAmount: number
  isJuhuasuan: boolean
  juhuasuanActivityTypeList: number[]
  prizeInfo: {
    signInTaskActualAmount: number
    signInTaskCommodityList: PrizeLine[]
    conventionTaskActualPayAmount: number
    conventionTaskCommodityList: PrizeLine[]
    bonusExchangeActualAmount: number
    bonusExchangeCommodityList: PrizeLine[]
  }
  serviceActivities: { serviceType: number; freebies: SettlementLine[]; freebieValidityOfSeconds: number }[]
  serviceFreebieAmountSum: number
  isOpenGuaranteed: boolean
  guaranteedId?: string
  amountGuaranteed?: number
  isCommodityUnderstock: boolean
  isExchangeCommodityUnderstock: boolean
  isFreebieCommodityUnderstock: boolean
  /** Only from settlement: the cart no longer holds what the buyer saw. */
  isAbnormalInfo?: boolean
  abnormalInfo?: { commodityId: string; activityCount: number; buyCount: number }[]

  isFreeShipping: boolean
  payableFreight: number
  orderAmountSum: number
  commodityAmountSum: number
  setMealAmountSum: number
  exchangeAmountSum: number
  freebieAmountSum: number
  subtotalPayable: number
  totalPreferential: number
  couponPreferential: number
  watchwordPreferential: number
  customerPreferential: number
  customerDiscount: number
  description: string
  setMealPreferential: number
  trialProductsPreferential: number
  specialActivityPreferential: number
  effectiveActivityPreferential: number
  seckillActivityPreferential: number
  fullReductionActivityPreferential: number
  exchangePreferential: number
  freebiePreferential: number
  notPurchasedPreferential: number
  tieredPricingPreferentialTotalAmount: number
  balanceReturnPreferentialTotalAmount: number
  returnOfMoneyPreferential: number
}

/** What a submission answers: the order, or what is short of it. */
export interface SubmitResult {
  id: string
  orderNo: string
  orderAmountSum: number
  activities: ChosenActivity[]
  isCommodityUnderstock: boolean
  isExchangeCommodityUnderstock: boolean
  isFreebieCommodityUnderstock: boolean
  exchangeCommodities: Pick<SettlementLine, 'name' | 'count' | 'validCount'>[]
  freebieCommodities: Pick<SettlementLine, 'name' | 'count' | 'validCount'>[]
}

/** One goods line of an order that has been placed. */
export interface OrderLine {
  id: string
  commodityId: string
  commodityName: string
  logo: string
  specifications: string
  unit: string
  manufacturer: string
  expiryDate: string
  buyCount: number
  /** 2: from an activity for the whole order. */
  activityMethod: number
  activityType: number | null
  activityTypeName: string
  activityMarketingType: number
  activityRule: string
  discountType: number
  discount: number
  priceLadderId: number
  isGift: boolean
  isSetMeal: boolean
  setMealId?: string
  setMealCount?: number
  actualPrice: number
  payablePrice: number
  originalPrice: number
  retailPrice: number
  goodsType?: number
  isDrug: boolean
  isNearExpiry: boolean
  isNewProduct: boolean
  commodityType: number
  isPayHighApply: boolean
  commodityHealthCareType: number
  commodityHealthCareTypeName: string
  isMedicalOverallPlanning: boolean
  isMedicalBaseDrug: boolean
  isMedicalGather: boolean
  commodityCountryCode: string
  isCinemaLine: boolean
  /** Other services name them so. */
  name?: string
  icon?: string
  commodityLogo?: string
  isExpiryDateMarkRed?: boolean
  isOverallPlanning?: boolean
}

export interface OrderFee {
  amountCommodity: number
  setMealAmount: number
  amountExchange: number
  amountGift: number
  payableAmount: number
  payableFreight: number
  serviceAmount: number
  actualAmount: number
  allDiscountAmount: number
  juhuasuanDiscountAmount: number
  specialOfferDiscount: number
  trialProductDiscountAmount: number
  setMealPreferential: number
  effectiveDiscount: number
  secondsKillDiscount: number
  fullReductionDiscount: number
  exchangeDiscount: number
  giftDiscount: number
  orderFullReductionDiscount: number
  orderExchangeDiscountAmount: number
  orderGiftDiscountAmount: number
  couponDiscount: number
  watchwordPreferential: number
  otherDiscount: number
  otherDiscountRate: number
  paidBalanceReturnAmount: number
  paidBalanceAmount: number
  priceLadderAmount: number
  returnOfMoney: number
  dealersOfferAmount: number
}

/** An order; lists send the short form, which lacks what is optional here. */
export interface Order {
  id: string
  orderNo: string
  createTime: string
  customerId: string
  invoiceCustomerId: string
  /** "待付款", "待发货", "待收货", "已完成" or "已关闭". */
  orderStatusName: string
  /** 3: bank transfer. */
  orderPayType: number
  orderPayTypeName: string
  /** 1: the store ordered for itself. */
  buyerType: number
  isApplyDealerDiscount: boolean
  invoiceType: number
  invoiceTypeName: string
  invoiceApplyStatus?: number
  isGroupBuyActivity: boolean
  isJuhuasuan: boolean
  juhuasuanMaxEndTime?: string
  isPrescriptApply: boolean
  isPrescript: boolean
  isSettlementOfClaims: boolean
  isGuaranteedOrder: boolean
  actualAmount: number
  payableAmount: number
  serviceAmount: number
  allVarietyCount: number
  orderProducts: OrderLine[]

  orderInvoiceCustomerId?: string
  customerName?: string
  isChainStore?: boolean
  chainStoreName?: string
  orderVirtualStatus?: string
  orderStatus?: number
  /** 1 unpaid, 2 paid in part, 3 paid. */
  orderPayStatus?: number
  isRefunding?: boolean
  autoRefundType?: number
  payEndTime?: string
  payMethodName?: string
  payTime?: string
  completedAmount?: number
  amountGuaranteed?: number
  hasPaid?: boolean
  isJuhuasuanFinish?: boolean
  isJuhuasuanCalc?: boolean
  isExistJuhuasuanCutPrice?: boolean
  isExistJuhuasuanCoupon?: boolean
  juhuasuanIsExistFail?: boolean
  juhuasuanRefundTime?: number
  onlineIsBack?: boolean
  isIntercept?: boolean
  juhuasuanRefundInfo?: { juhuasuanOrderSubNo: string; juhuasuanRefundAmount: number; juhuasuanRefundTime: string }
  /** Of its damage claim: 1 pending, 2 done, 3 failed. */
  processingStatus?: number
  damageCompensationId?: string
  /** Its papers travel under a number of their own. */
  paperFirtAuthLogisticsNo?: string
  fee?: OrderFee
  productList?: OrderLine[]
  givesCouponList?: Pick<Coupon, 'couponName' | 'lowestAmount' | 'deductionType' | 'deductionValue'>[]
  orderReturnCouponList?: { couponName: string; number: number }[]
  receivingName?: string
  receivingTel?: string
  areaName?: string
  receivingAddress?: string
  expressCompanyName?: string
}

/** One payment towards an order. */
export interface PaymentRecord {
  payMethodName: string
  amount: number
  createTime: string
  salesManName: string
  serialNumber: string
}

export interface PayInfo {
  amount: number
  paySign: string
  payRecords: { amount: number; createTime: string }[]
  customerPayMode: {
    isAllowThirdPay: boolean
    isAllowBankTransfery: boolean
    isInstallment: boolean
    companyBankAccountInfo: { receiver: string; bank: string; bankName: string; cardNo: string }
  }
  isLedger: boolean
  isJuhuasuan: boolean
  buyerType: number
  isDealersOffer: boolean
}

export interface InstallmentPayment {
  sort: number
  amount: number
  isComplete: boolean
}

/** The six fields of an invoice title. */
export interface InvoiceTitleFields {
  companyName: string
  taxpayerNo: string
  address: string
  phone: string
  bankOfDeposit: string
  bankAccount: string
}

/** A store's invoice titles; picture addresses are joined by ",". */
export interface InvoiceTitle {
  plainInvoice: InvoiceTitleFields
  dedicatedInvoice: InvoiceTitleFields & { taxpayerFormURL: string; collectTaxFor: string }
  isMain: boolean
  businessNature: number
}
