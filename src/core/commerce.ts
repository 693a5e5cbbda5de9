/**
 * The records of goods, activities and the cart as the platform sends them.
 * Amounts are yuan, ids are texts, times are texts as "2024-05-01 08:30:00".
 */

/** What an activity does; its name as tags and lists show it is `activityLabel`. */
export const ACTIVITY_TYPE = {
  SpecialPrice: 1,
  FullReduction: 2,
  FullGift: 3,
  FullReturn: 4,
  Seckill: 5,
  Expiry: 6,
  Exchange: 7,
  CostEffective: 8,
  TrialProduct: 9,
  Compensatory: 10,
} as const

/** By `ACTIVITY_TYPE`. Compensation has a tag of its own, "买贵就赔", and no label here. */
export const activityLabels: Record<number, string> = {
  1: '特价',
  2: '满减',
  3: '满赠',
  4: '满返',
  5: '秒杀',
  6: '效期',
  7: '换购',
  8: '聚划算',
  9: '试用品',
}

/** The same, with the words that say so when the activity is only for goods that the store has never bought. */
export const activityLabel = (type: number, marketingType?: number, forNew = '未购进'): string =>
  activityLabels[type] ? `${marketingType === 2 ? forNew : ''}${activityLabels[type]}` : ''

/** The platform takes no more kinds of goods into one cart. */
export const cartLimitGoodsCount = 450

/** One price step: up to `count` pieces cost `price` each. The last step's price holds beyond its count. */
export interface PriceStep {
  count: number
  price: number
}
/** By rising `count`. */
export type PriceLadder = PriceStep[]

/** Where a goods counts as exclusive sale of the store: dates as "2024-05-01". */
export interface ControlInfo {
  isControl: boolean
  releaseTime?: string
  loseTime?: string
  expirationDays?: number
}

/** The rounding of quantities to whole middle packages and cases; percentages of a package. */
export interface PackagingRule {
  middlePackaging: number
  packageQuantity: number
  isMediumPacking: boolean
  isAutoMiddlePackaging: boolean
  autoMiddlePackagingValue: number
  isAutoPackageQuantity: boolean
  autoPackageQuantityValue: number
}

/** One goods, in lists, on cards and as `commodityInfomation` of its detail. */
export interface Commodity extends PackagingRule {
  id: string
  name: string
  logo: string
  specifications: string
  unit: string
  manufacturerName: string
  brandId: string
  brandName: string
  /** Supply price, what the goods costs without any activity. */
  price: number
  /** The price asked now; screens set it when an activity applies. */
  priceLimit: number
  /** Unit price after the largest step of a full reduction; set by screens. */
  discountPrice?: number | null
  tradeInPrice?: number
  retailPrice: number
  settlementPrice: number
  stock: number
  /** From this stock on it is only called plentiful. */
  inventoryDisplayValue: number
  /** Most of one order; null: no limit. */
  maxNumber: number | null
  limitBuyCount: number
  purchaseNumber: number
  stepNumber: number
  /** In the cart, activity part and normal part together. */
  buyCount: number
  /** Under which activity it lies in the cart. */
  shoppingActivityId: string
  shoppingSubActivityId: string
  priceLadder: PriceLadder | null
  /** May only be bought once a filing has been approved (`purchaseAuditStatus` 2) … */
  isPurchaseRequired: boolean
  purchaseAuditStatus: number | null
  /** … but one order goes without. */
  notPurchaseAvailableBuy: boolean
  isPutaway: boolean
  isValid: boolean
  isSoldOut: boolean
  isOutBusinessScope: boolean
  /** Sold exclusively to another store. */
  isControl: boolean
  /** The store's own exclusive sale; absent for other goods. */
  controlInfo?: ControlInfo
  /** The least quantity that renews an exclusive sale. */
  continueToControllCount?: number
  isCollect: boolean
  arrivalNotice: boolean
  estimatedTimeOfArrival?: string
  isNotPurchased: boolean
  isPurchasedRecently: boolean
  canReceiveCoupons: boolean
  /** The goods' activities in the order in which they are offered. */
  activityInfo: { activityIds: string[] }
  healthCareType: number
  medicalInsuranceCode: string
  approvalNumber: string
  barCodes: string
  manufactureTime: string
  expiryDate: string
  isExpiryDateMarkRed: boolean
  businessScope: string[]
  operationalClassifyParents: { id: string; name: string }[]
  countryCode: string
  isDrug: boolean
  isMedicalOverallPlanning: boolean
  isOverallPlanning: boolean
  isMedicalBaseDrug: boolean
  isMedicalGather: boolean
  isGather: boolean
  isCinemaLine: boolean
  isNearExpiry: boolean
  isNewProduct: boolean
  /** 0 ordinary goods, 5 secondary goods. */
  commodityType: number
  /** Progress of its seckill or collective sale, for lists that show it. */
  jhsSchedule?: number
  activitySalesVolume?: number
  soldStatistics?: number
  /** In lists of one activity: the sub-activity that the goods falls under. */
  subActivityId?: string
  /** Added by the activity module: the activity that prices the goods here … */
  _metaActivity?: ActivityRecord | null
  /** … and whether it is under the price guarantee ("买贵就赔"). */
  isPayHighApply?: boolean
}

export interface RebateStep {
  price: number
  freebieCount: number
}

/** A gift, an exchange goods or a coupon of a ladder step. */
export interface LadderReward {
  id?: string
  commodityId?: string
  commodityName?: string
  couponId?: string
  couponName?: string
  specifications?: string
  unit?: string
  icon?: string
  /** 0 and 5 are goods of the catalogue, which have a detail page. */
  freebieType?: number
  freebieCount?: number
  maxNumber?: number
  freebiePrice?: number
  originalPrice?: number
  isDrug?: boolean
}

/** One threshold and what it gives. `limitAmount` counts only where the discount type has two conditions. */
export interface ActivityStep {
  id: string
  sort: number
  limitValue: number
  limitAmount?: number
  /**
   * 1: `preferentialValue` yuan off; else a discount in tenths. For exchanges: the kinds that may be chosen. For
   * collective sales: the price reached.
   */
  preferentialType?: number
  preferentialValue?: number
  details?: LadderReward[]
  coupons?: LadderReward[]
  rebateLadder?: RebateStep[]
  rewardAmount?: number
}

/**
 * An entry of an activity's `rule`, by its type:
 * full reduction: a step itself; full return: a step whose `ladder` lists its coupons;
 * full gift, exchange, collective sale: a sub-activity whose `ladder` holds the steps; others have no rule.
 */
export interface ActivityRule extends Partial<Omit<ActivityStep, 'id' | 'sort'>> {
  id: string
  sort: number
  ladder?: (Partial<ActivityStep> & LadderReward)[]
}

/** What holds for the whole activity, whatever the goods. */
export interface ActivityHeader {
  id: string
  activityName: string
  activityType: number
  /** 1 for single goods, 2 for the whole order. */
  activityShape: number
  /** 2: only for goods that the store has never bought. */
  activityMarketingType: number
  /** Special and expiry prices: 1 to 4; others: a code of the quantity rules' table. */
  discountType: number
  /** Discount types 3 (yuan off) and 4 (tenths). */
  activityCommodityConfig?: { discount: number }
  startTime: string
  endTime: string
  isDisplayCountdown: boolean
  countdownStartTime: string
  countdownEndTime: string
  appImgUrl: string
  /** Most kinds of goods that one cart takes under the activity; 0: any number. */
  purchaseLimit: number
  isMustTradeIn: boolean
  growthIncentive: boolean
  activityExtend?: Record<string, unknown> | null
}

/** An activity for one goods; in the look-up by activity, without the fields of the goods. */
export interface ActivityRecord {
  id: string
  /** The same id, under the name that the stepper reads. */
  activityId: string
  subActivityId: string
  commodityId: string
  activityType: number
  activityShape: number
  sort: number
  activityPrice: number
  /** In tenths, for discount type 2. */
  discount: number
  tradeInPrice: number
  /** What is left at the activity's terms; without a stock of its own, the goods' stock. */
  activityStock: number
  /** Most pieces of one order at the activity's price; null: no limit. */
  maxNumber: number | null
  purchaseNumber: number
  stepNumber: number
  /** The activity's stock is kept apart from the goods' stock. */
  isRealLock: boolean
  isValidityPeriod: boolean
  /** The store meets the activity's conditions for taking part. */
  passThreshold: boolean
  /** The goods has further activities to choose from. */
  hasMoreActivity: boolean
  salesVolume: number
  activitySalesVolume: number
  soldStatistics: number
  jhsSchedule: number
  rule: ActivityRule[]
  activityInfo: ActivityHeader
}

/** One goods under one activity, without what holds for the whole activity. */
export type ActivityOffer = Omit<ActivityRecord, 'rule' | 'activityInfo'>

/** All that a store is offered now, as the activity module keeps it. */
export interface StoreActivities {
  activities: Pick<ActivityRecord, 'rule' | 'activityInfo'>[]
  commodities: ActivityOffer[]
  /** Stock over goods and activities, for goods whose activities have a stock of their own. */
  stocks: Record<string, number>
}

/** All activities of one goods, and the stock over them all when it isn't the goods' own. */
export interface GoodsActivityInfo {
  activities: ActivityRecord[]
  allCommodityStock?: number
}

/** A gift or exchange goods of a ladder step, as the buyer chooses it. */
export interface FreebieGoods extends Pick<
  Commodity,
  | 'id'
  | 'name'
  | 'logo'
  | 'specifications'
  | 'unit'
  | 'expiryDate'
  | 'price'
  | 'stock'
  | 'manufacturerName'
  | 'isDrug'
  | 'isSoldOut'
  | 'isPutaway'
  | 'isControl'
  | 'isOutBusinessScope'
  | 'isPurchaseRequired'
  | 'notPurchaseAvailableBuy'
  | 'buyCount'
> {
  /** What one piece costs here. */
  freebiePrice: number
  freebieCount: number
  activityPurchaseNumber: number
  activityStepNumber: number
  /** Each time the step is reached; null: as many as there are. */
  activityMaxNumber: number | null
}

/** Sets the quantity of one goods in the cart. */
export interface CartQuantityRequest {
  commodityId: string
  countNew: number
  isControl?: boolean
  isFirstControl?: boolean
  activityId?: string | null
  subActivityId?: string | null
  /** The buyer knows that what is beyond the activity's limits costs the normal price. */
  isHavePrompted?: boolean
}

/** Codes that come inside a successful answer to a change of the cart. */
export const CartCode = { Done: 0, OverActivityLimit: 10001, OverKindsLimit: 10002, NoActivityStock: 10003 } as const

export interface CartQuantityResult extends PackagingRule {
  code: number
  /** In the cart at the normal price, and at the activity's. */
  buyCount: number
  activityCount: number
  inputBuyCount?: number
  purchaseLimit?: number
  commodityNames?: string[]
  maxNumber: number | null
  activityMaxNumber: number | null
  stock: number
  activityStock: number
  stepNumber: number
  purchaseNumber: number
  activityStepNumber: number
  activityPurchaseNumber: number
}

/** A goods in the cart: `buyCount` pieces at the normal price, `activityCount` under its activity. */
export interface CartLine extends Commodity {
  activityCount: number
  activityId: string
  /** The activity under which it lies; `priceLimit` is what a piece costs there. */
  activity: ActivityRecord | null
  /** What a piece cost when the buyer last set the quantity. */
  addedPrice: number
  isSelected: boolean
  /** Why it can't be ordered now; empty: it can. */
  invalidReason: string
}

export interface CartPackage {
  setMealId: string
  setMealName: string
  imageUrl: string
  count: number
  price: number
  originalPrice: number
  /** The most that one order may hold now. */
  maxNumber: number
  isSelected: boolean
  invalidReason: string
  setMealCommodityList: {
    commodityId: string
    commodityName: string
    specifications: string
    unit: string
    quantity: number
  }[]
}

/** What is ticked in the cart, and what has been chosen with it. */
export interface CartSelection {
  commodityIds: string[]
  setMealIds: string[]
  /** Exchange goods newly chosen, by activity; earlier choices stay in force, and gifts need none. */
  activities: Pick<ChosenActivity, 'id' | 'freebies'>[]
  /** The activity for the whole order; empty: the platform takes the first that the order reaches. */
  orderActivityId: string
}

export interface ChosenActivity {
  id: string
  activityType: number
  discountType: number
  freebies: { id: string; count: number }[]
}

/** How far the selection has come in one activity. */
export interface CartActivity extends ChosenActivity {
  subActivityId: string
  activityShape: number
  /** What counts towards its steps. */
  amount: number
  count: number
  /** The step reached, how often, and what it takes off; null: none yet. */
  step: ActivityStep | null
  times: number
  off: number
  next: ActivityStep | null
}

/** The platform's sums for a selection; a settlement of it costs exactly `totalAmount` before coupons and freight. */
export interface CartAmounts {
  totalAmount: number
  totalProfit: number
  /** What activities and packages take off; gifts and exchange goods are not counted. */
  totalSaved: number
  /** Kinds of goods and packages that are ticked. */
  checkedNum: number
  isOnlyTrailProduct: boolean
  /** By goods or package id: what its pieces cost together. */
  lineAmounts: Record<string, number>
  /** Every goods of the cart as it lies there now, ticked or not. */
  counts: Pick<CartLine, 'id' | 'activityCount' | 'buyCount'>[]
  activities: CartActivity[]
  /** A medicine is among the gifts, which must cost a token price. */
  hasGift: boolean
  /** An exchange is open from which nothing has been chosen. */
  notSelectExchange: boolean
}

/** What the cart sends to be settled, and the confirm-order page sends back with every change. */
export interface SettlementRequest {
  commodities: { commodityId: string; activityCount: number; buyCount: number }[]
  setMeals: { setMealId: string; count: number }[]
  activities: ChosenActivity[]
  orderAmountSum: number
}

/** The older exchange, still used for packages and one-click lists. */
export interface CartCountRequest {
  commodityId?: string
  setMealId?: string
  /** As the sender last knew it. */
  countOld?: number
  countNew: number
  /** By a tap on a button, and on one that adds. */
  isStep?: boolean
  isIncrease?: boolean
  price?: number
  activityId?: string
  isControl?: boolean
  isFirstControl?: boolean
  /** For whom a salesman fills the cart. */
  customerId?: string
}

export interface CartCountResult {
  count: number
  /** The most that can be in the cart. */
  totalNumber: number
}

/** A coupon, offered or held. */
export interface Coupon {
  /** The held coupon; absent while it is only offered. */
  couponId?: string
  issueId: string
  packageId: string
  couponName: string
  /** 1 yuan off, 2 a discount in tenths. */
  deductionType: number
  deductionValue: number
  /** The order amount from which it counts; 0: any. */
  lowestAmount: number
  /**
   * With `useScope`: 0 all goods (`type` 1) or named ones (`type` 2), 1 goods at their normal price, 2 named
   * activities, 3 all but some activities.
   */
  isMultiCommodity: boolean
  useScope: number
  type: number
  goods: { id: string; name: string }[]
  specialActivityList: { id: string; activityName: string }[]
  notSpecialActivityList?: { id: string; activityName: string }[]
  /** 1: from `validityStartTime` to `validityEndTime`; else for `failureDays` after receipt. */
  validityMode: number
  validityStartTime?: string
  validityEndTime?: string
  failureDays?: number
  receiveExplain: string
  /** 0 all taken, 1 may be received, 2 received and may be received again, 3 held. */
  receiveStatus: number
  isUse: boolean
  isDestroy: boolean
  isOverdue: boolean
}
