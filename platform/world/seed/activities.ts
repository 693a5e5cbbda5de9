/*
 * Holds the promotions the platform starts with, as plain data, and the small helpers that write
 * them down briefly. An activity joins its own terms to offers, which name goods by their
 * catalogue number, and to rules, which say what is given from which threshold on. Offers are
 * built at once when the module loads; rules stay functions until somebody calls them with a way
 * to make ids. The same goods may stand in several activities: number 29 is in 3002 and in 3051.
 */
import type { ActivityRule, ActivityStep, LadderReward } from '../../../src/core/commerce.ts'

/** What an activity asks of one goods: its number in the catalogue, and what differs from the activity's own terms. */
export interface OfferSeed {
  /**
   * The short number, not the id: the helper `goods` below adds 500,000 to such a number, so 58
   * becomes '500058'.
   */
  goods: number
  /**
   * A price of its own, or else a `discount`: no seed gives one offer both. With neither, as in
   * 3003, the terms come from the activity.
   */
  price?: number
  /**
   * In tenths of the price that remain to be paid, so 8.5 leaves 85 % and a smaller number is the
   * better offer.
   */
  discount?: number
  max?: number
  /**
   * What is left, not the total: in 3006 stock 0 stands beside 200 sold, and 40 beside 160. Zero
   * means used up and differs from leaving the field out, so a plain truth test would mix up the
   * two.
   */
  stock?: number
  sold?: number
  /**
   * Ties the offer to a rule: where seeds use it, its values are the `sort` of the activity's
   * rules. In 3021 goods 97 has 1 and goods 107 has 2, and there are two rules, sorted 1 and 2.
   * Keep both sides in step when adding a group.
   */
  sub?: number
}

/**
 * The fields beyond the first few are optional because they belong to some kinds of activity only.
 * The flags are typed as `true` or missing, so `false` can't be written for them.
 */
export interface ActivitySeed {
  id: string
  type: number
  name: string
  discountType: number
  /**
   * 2 marks an activity for the whole order. The seeds that have it, 3101 to 3103, carry no
   * `offers`, so code that walks through offers must cope with their absence.
   */
  shape?: 2
  neverBought?: true
  /** Days until it ends. */
  days: number
  countdown?: true
  purchaseLimit?: number
  /**
   * One value for all the offers, whose unit depends on `discountType`: 1.5 in 3003 is an amount
   * taken off, 9 in 3004 is nine tenths of the price.
   */
  configDiscount?: number
  mustTradeIn?: true
  /** Its stock is kept apart from the goods' own. */
  locked?: true
  /** Store types that may take part, as a sum; and what a store must have paid before. */
  openTo?: number
  paidBefore?: number
  offers?: OfferSeed[]
  /**
   * A function, since the seed knows just small step numbers and leaves it to the caller to make
   * ids of them. The numbers must differ within one activity: rules take 1, 2, 3, and the steps of
   * a ladder put the rule's number in front, so 11 and 12 belong to rule 1 and 21 to rule 2. That
   * leaves room for nine steps in a rule.
   */
  rule?: (id: (step: number) => string) => ActivityRule[]
}

/**
 * Gives many goods the same terms: `each([22, 23], { discount: 8.5 })` makes two offers, each a
 * new object with its own number. The type keeps `goods` out of the terms, as it would overwrite
 * the number.
 */
const each = (numbers: number[], terms: Omit<OfferSeed, 'goods'> = {}): OfferSeed[] =>
  numbers.map((goods) => ({ goods, ...terms }))

/**
 * Money off from a threshold on. `limitAmount` is a second threshold beside `limitValue`; left
 * out, the field is there but undefined.
 */
const off = (
  id: string,
  sort: number,
  limitValue: number,
  preferentialValue: number,
  limitAmount?: number,
): ActivityRule => ({ id, sort, limitValue, limitAmount, preferentialType: 1, preferentialValue })
/**
 * Like `off`, but `preferentialType` 2 makes the value tenths that remain to be paid instead of
 * money taken off. Swapping the two helpers would turn 9.5 from a twentieth off into 9.5 off.
 */
const tenths = (id: string, sort: number, limitValue: number, preferentialValue: number): ActivityRule => ({
  id,
  sort,
  limitValue,
  preferentialType: 2,
  preferentialValue,
})
/**
 * `gives` is spread last and its type allows `id`, `sort` and `limitValue` too, so passing one of
 * those would replace the argument. The seeds pass rewards and `preferentialValue` alone.
 */
const step = (id: string, sort: number, limitValue: number, gives: Partial<ActivityStep>): ActivityStep => ({
  id,
  sort,
  limitValue,
  ...gives,
})
/** A goods of the catalogue as a gift or for exchange; the platform adds its name and its prices. */
const goods = (number: number, gives: LadderReward): LadderReward => ({
  commodityId: String(500_000 + number),
  freebieType: 0,
  ...gives,
})
/**
 * A gift from outside the catalogue. There is nothing to look its name, unit or price up in, so it
 * brings them all along, and `freebieType` 1 tells it from the 0 that `goods` sets. Its ids, such
 * as '9001', are far from the 500,000s of the catalogue.
 */
const thing = (
  commodityId: string,
  commodityName: string,
  specifications: string,
  unit: string,
  originalPrice: number,
  freebieCount: number,
): LadderReward => ({
  commodityId,
  commodityName,
  specifications,
  unit,
  originalPrice,
  freebieCount,
  freebieType: 1,
  freebiePrice: 0,
  isDrug: false,
})
/**
 * The same coupon may be given in different numbers: 4101 comes once from 200 on and twice from
 * 500 on in activity 3031.
 */
const coupon = (couponId: string, couponName: string, freebieCount: number) => ({ couponId, couponName, freebieCount })

/**
 * The helpers have to stand above this list, because `each` runs while it is being built. Floors,
 * entries and adverts in home.ts point at some of these ids (3001, 3002, 3004 and 3041), so
 * changing one here means changing it there.
 */
export const activitySeeds: ActivitySeed[] = [
  // Special prices, one for each way to set them.
  {
    id: '3001',
    type: 1,
    name: '常用药特价',
    discountType: 1,
    days: 12,
    countdown: true,
    offers: [
      { goods: 1, price: 3.9, max: 10 },
      { goods: 6, price: 5.9 },
      { goods: 20, price: 8.5, max: 50 },
      { goods: 37, price: 8.2 },
      { goods: 41, price: 5.5, max: 20 },
      { goods: 57, price: 7.9 },
      { goods: 99, price: 7.8, max: 30 },
      { goods: 141, price: 7.5 },
      { goods: 197, price: 10.9 },
      { goods: 207, price: 9.9, max: 20 },
    ],
  },
  {
    id: '3002',
    type: 1,
    name: '心脑血管折扣场',
    discountType: 2,
    days: 9,
    offers: [
      ...each([22, 23, 25, 26], { discount: 8.5 }),
      ...each([33, 125, 128], { discount: 9 }),
      { goods: 29, discount: 8, max: 12 },
    ],
  },
  {
    id: '3003',
    type: 1,
    name: '慢病用药立减',
    discountType: 3,
    configDiscount: 1.5,
    days: 20,
    offers: each([64, 65, 66, 70]),
  },
  {
    id: '3004',
    type: 1,
    name: '饮片任选三种九折',
    discountType: 4,
    configDiscount: 9,
    purchaseLimit: 3,
    days: 15,
    offers: each([154, 156, 157, 158, 161, 165, 169]),
  },
  {
    id: '3005',
    type: 1,
    name: '未购进尝鲜价',
    discountType: 1,
    neverBought: true,
    days: 30,
    offers: [
      { goods: 39, price: 9.9 },
      { goods: 94, price: 11.9 },
      { goods: 113, price: 12.8 },
      { goods: 136, price: 13.5 },
      { goods: 92, price: 2.8 },
    ],
  },
  // The stock for the special price is gone: what is bought now costs the normal price.
  {
    id: '3006',
    type: 1,
    name: '口腔护理特价',
    discountType: 1,
    days: 6,
    offers: [
      { goods: 90, price: 7.9, stock: 0, sold: 200 },
      { goods: 88, price: 7.6, stock: 40, sold: 160 },
    ],
  },
  // Full reductions.
  {
    id: '3011',
    type: 2,
    name: '抗感染药满减',
    discountType: 11,
    days: 10,
    offers: each([1, 2, 3, 4, 7, 8, 10, 14]),
    // The thresholds rise with `sort`, and so does the share given back: 8 of 100 is 8 %, 30 of
    // 300 is 10 %, 75 of 600 is 12.5 %.
    rule: (id) => [off(id(1), 1, 100, 8), off(id(2), 2, 300, 30), off(id(3), 3, 600, 75)],
  },
  {
    id: '3012',
    type: 2,
    name: '外用药每满10盒减5元',
    discountType: 14,
    days: 10,
    offers: each([77, 78, 80, 84], { max: 100 }),
    // Here the threshold counts packs, not money, as the name says: 5 off for every 10. One rule
    // is enough because the repeating belongs to the kind of activity; by that name 30 packs take
    // off 15.
    rule: (id) => [off(id(1), 1, 10, 5)],
  },
  {
    id: '3013',
    type: 2,
    name: '敷料满额折扣',
    discountType: 11,
    days: 18,
    offers: each([200, 201, 203, 205]),
    // 200 at 9.5 tenths comes to 190, 500 at 9 tenths to 450. The value falls as the threshold
    // rises, the other way round from `off`.
    rule: (id) => [tenths(id(1), 1, 200, 9.5), tenths(id(2), 2, 500, 9)],
  },
  {
    id: '3014',
    type: 2,
    name: '耗材满量又满额',
    discountType: 101,
    days: 18,
    offers: each([191, 193, 195]),
    // Both thresholds count, as the name says: 10 pieces and an amount of 300, then 20 off.
    rule: (id) => [off(id(1), 1, 10, 20, 300)],
  },
  // Full gifts.
  {
    id: '3021',
    type: 3,
    name: '感冒季满赠',
    discountType: 23,
    days: 14,
    offers: [...each([97, 98, 101, 103], { sub: 1 }), ...each([107, 108], { sub: 2 })],
    // Two rules for the two groups of offers: `sub` 1 has a ladder of two steps, `sub` 2 one of a
    // single step. Goods 58 stands in both steps of the first, 2 pieces from 10 on and 5 from 30
    // on, where a bag from outside the catalogue joins it.
    rule: (id) => [
      {
        id: id(1),
        sort: 1,
        ladder: [
          step(id(11), 1, 10, { details: [goods(58, { freebieCount: 2 })] }),
          step(id(12), 2, 30, {
            details: [goods(58, { freebieCount: 5 }), thing('9001', '门诊帆布袋', '38×42cm', '个', 19.9, 1)],
          }),
        ],
      },
      { id: id(2), sort: 2, ladder: [step(id(21), 1, 20, { details: [goods(208, { freebieCount: 3 })] })] },
    ],
  },
  {
    id: '3022',
    type: 3,
    name: '中成药每满200元赠',
    discountType: 22,
    days: 14,
    offers: each([99, 109, 111, 118, 124, 137, 144], { sub: 1 }),
    rule: (id) => [
      {
        id: id(1),
        sort: 1,
        ladder: [step(id(11), 1, 200, { details: [thing('9002', '陶瓷保温杯', '380ml', '个', 39, 1)] })],
      },
    ],
  },
  // Full returns.
  {
    id: '3031',
    type: 4,
    name: '滋补品满返',
    discountType: 31,
    days: 25,
    offers: each([142, 143, 145, 146]),
    // Built unlike the gifts above: the threshold is on the rule itself and its `ladder` holds
    // coupons directly, not steps. The first rule writes out an empty `rebateLadder` and a zero
    // `rewardAmount`, so both rules have the same fields.
    rule: (id) => [
      {
        id: id(1),
        sort: 1,
        limitValue: 200,
        ladder: [coupon('4101', '满300减15券', 1)],
        rebateLadder: [],
        rewardAmount: 0,
      },
      {
        id: id(2),
        sort: 2,
        limitValue: 500,
        ladder: [coupon('4101', '满300减15券', 2)],
        rebateLadder: [{ price: 12, freebieCount: 1 }],
        rewardAmount: 5,
      },
    ],
  },
  {
    id: '3041',
    type: 5,
    name: '今日秒杀',
    discountType: 1,
    days: 1,
    countdown: true,
    purchaseLimit: 5,
    locked: true,
    offers: [
      { goods: 36, price: 3.6, max: 20, stock: 260, sold: 740 },
      { goods: 62, price: 3.9, max: 20, stock: 410, sold: 590 },
      { goods: 100, price: 3.2, max: 30, stock: 120, sold: 880 },
      { goods: 182, price: 7.9, max: 5, stock: 65, sold: 135 },
      { goods: 201, price: 4.5, max: 50, stock: 900, sold: 100 },
      { goods: 213, price: 4.9, max: 24, stock: 300, sold: 200 },
    ],
  },
  {
    id: '3051',
    type: 6,
    name: '近效期清仓',
    discountType: 2,
    days: 40,
    locked: true,
    offers: [
      { goods: 29, discount: 6, stock: 180, max: 50 },
      { goods: 46, discount: 7, stock: 90 },
      { goods: 63, discount: 6.5, stock: 75 },
      { goods: 114, discount: 5.5, stock: 240 },
    ],
  },
  {
    id: '3061',
    type: 7,
    name: '家用检测换购',
    discountType: 41,
    days: 16,
    offers: each([176, 177, 178, 183], { sub: 1 }),
    // The higher step betters the terms of the same goods: number 182 costs 3.9 for up to 2 pieces
    // from 100 on, and 2.9 for up to 5 from 300 on. Goods 181 is there from 300 on only.
    rule: (id) => [
      {
        id: id(1),
        sort: 1,
        ladder: [
          step(id(11), 1, 100, {
            preferentialValue: 1,
            details: [goods(182, { freebiePrice: 3.9, maxNumber: 2 }), goods(207, { freebiePrice: 5.9, maxNumber: 3 })],
          }),
          step(id(12), 2, 300, {
            preferentialValue: 2,
            details: [
              goods(182, { freebiePrice: 2.9, maxNumber: 5 }),
              goods(207, { freebiePrice: 4.9, maxNumber: 5 }),
              goods(181, { freebiePrice: 29.9, maxNumber: 1 }),
            ],
          }),
        ],
      },
    ],
  },
  // Collective sales: paid in full now, the difference or a reward comes after the end.
  {
    id: '3071',
    type: 8,
    name: '血压计聚划算',
    discountType: 51,
    days: 5,
    countdown: true,
    offers: [
      { goods: 184, sold: 132, stock: 900, sub: 1 },
      { goods: 190, sold: 41, stock: 600, sub: 1 },
    ],
    // Each pair is a limit and the price from it on, so here `preferentialValue` is a price, not a
    // reduction. The index makes ids and order: the second pair becomes `id(12)`, sort 2, limit
    // 200, price 119. Keep the pairs rising. The 132 sold of goods 184 lie between the first two
    // limits, the 41 of goods 190 below the first.
    rule: (id) => [
      {
        id: id(1),
        sort: 1,
        ladder: [
          [50, 128],
          [200, 119],
          [500, 109],
        ].map(([limit, price], index) => step(id(11 + index), index + 1, limit, { preferentialValue: price })),
      },
    ],
  },
  {
    id: '3072',
    type: 8,
    name: '西洋参聚划算',
    discountType: 52,
    days: 8,
    countdown: true,
    offers: [{ goods: 171, sold: 86, stock: 1000, sub: 1 }],
    // A reward instead of a lower price: coupons go under `coupons` of a step here, whereas 3031
    // has them in the rule's `ladder`. The 86 sold are past the first limit of 80 and short of
    // 300.
    rule: (id) => [
      {
        id: id(1),
        sort: 1,
        ladder: [
          step(id(11), 1, 80, { coupons: [coupon('4102', '满200减10券', 1)], rebateLadder: [] }),
          step(id(12), 2, 300, {
            coupons: [coupon('4102', '满200减10券', 2)],
            rebateLadder: [{ price: 6, freebieCount: 1 }],
          }),
        ],
      },
    ],
  },
  {
    id: '3081',
    type: 9,
    name: '新品试用',
    discountType: 1,
    days: 60,
    purchaseLimit: 3,
    offers: [
      { goods: 45, price: 6.9, max: 2 },
      { goods: 87, price: 4.9, max: 2 },
      { goods: 134, price: 5.9, max: 1 },
      { goods: 204, price: 5.9, max: 2 },
    ],
  },
  // Only for stores that have bought a good deal before: everybody else sees why not.
  {
    id: '3091',
    type: 1,
    name: '金牌门店专享',
    discountType: 1,
    days: 30,
    paidBefore: 20_000,
    offers: [
      { goods: 38, price: 11.9 },
      { goods: 72, price: 46.9 },
      { goods: 129, price: 29.9 },
      { goods: 142, price: 11.5 },
    ],
  },
  // For the whole order; one at a time.
  {
    id: '3101',
    type: 2,
    shape: 2,
    name: '全场满减',
    discountType: 11,
    days: 30,
    // The same helper as for single goods, but the thresholds are for an order: 20 off from 1000,
    // 80 from 3000, 200 from 6000.
    rule: (id) => [off(id(1), 1, 1000, 20), off(id(2), 2, 3000, 80), off(id(3), 3, 6000, 200)],
  },
  {
    id: '3102',
    type: 7,
    shape: 2,
    name: '满800元超值换购',
    discountType: 41,
    days: 30,
    // A ladder of a single step. Goods 182 and 207 are also for exchange in 3061, at other prices
    // and limits, so the terms belong to the step and not to the goods.
    rule: (id) => [
      {
        id: id(1),
        sort: 1,
        ladder: [
          step(id(11), 1, 800, {
            preferentialValue: 2,
            details: [
              goods(196, { freebiePrice: 4.9, maxNumber: 5 }),
              goods(211, { freebiePrice: 1.9, maxNumber: 10 }),
              goods(182, { freebiePrice: 4.9, maxNumber: 3 }),
              goods(207, { freebiePrice: 6.9, maxNumber: 3 }),
            ],
          }),
        ],
      },
    ],
  },
  {
    id: '3103',
    type: 3,
    shape: 2,
    name: '满1500元赠好礼',
    discountType: 21,
    days: 30,
    rule: (id) => [
      {
        id: id(1),
        sort: 1,
        ladder: [step(id(11), 1, 1500, { details: [thing('9003', '便携药箱', '大号三层', '个', 68, 1)] })],
      },
    ],
  },
]
