/*
 * Pins the exact wording of activity rules, the lookup of discount types and the piece price after
 * a full reduction. The helpers build records with little more than the fields that matter to a
 * case. Rows of the table call getRule while the tests are being collected, so a row holds the
 * finished sentence, which also becomes the title of its test.
 */
import { describe, expect, it } from 'vitest'
import { fullReductionDiscountPrice, getDiscountTypeConfig, getRule } from './activityText'

/**
 * The cast lets a case leave out fields of the record. An omitted unit arrives as undefined, so
 * getRule falls back to 盒.
 */
const text = (activityType: number, discountType: number, rule: object[], unit?: string) =>
  getRule({ activityType, subActivityId: 's', activityInfo: { discountType }, rule, unit } as unknown as Parameters<
    typeof getRule
  >[0])
/**
 * The unrelated entry comes first, so picking steps by position instead of by id would find an
 * empty ladder.
 */
const sub = (...ladder: object[]) => [
  { id: 'other', ladder: [] },
  { id: 's', ladder },
]
const gift = { commodityName: '感冒灵', specifications: '10g*9袋', freebieCount: 2, unit: '盒', maxNumber: 3 }

it('knows a discount type by all but its first digit', () => {
  // 5 has nothing after its first digit, 11 and 21 share the row x1, and 199 asks for x99, which
  // doesn't exist.
  expect([5, 11, 21, 100, 152, 199].map((type) => getDiscountTypeConfig(type)?.reductionType)).toEqual([
    undefined,
    'fullReductionAmount',
    'fullReductionAmount',
    'fullReductionQuantityBreedCount',
    'perFullReductionBreedAmount',
    undefined,
  ])
})

describe('the rule of an activity reads', () => {
  it.each([
    [text(2, 11, [{ limitValue: 100, preferentialType: 1, preferentialValue: 10 }]), '金额满100元减免10元;'],
    [
      text(2, 101, [{ limitValue: 100, limitAmount: 500, preferentialType: 2, preferentialValue: 9 }]),
      '数量满100盒且金额满500元打9折;',
    ],
    [
      text(3, 14, sub({ limitValue: 5, details: [gift, gift] })),
      '数量每满5盒赠送(感冒灵10g*9袋)*2盒,赠送(感冒灵10g*9袋)*2盒;',
    ],
    [
      text(4, 11, [
        {
          limitValue: 9,
          ladder: [{ couponName: '满减券', freebieCount: 1 }],
          rebateLadder: [{ price: 1.1 }, { price: 2.2 }],
          rewardAmount: 5,
        },
      ]),
      '金额满9元返优惠券【满减券】*1,返返利金3.3元,返奖励金5元;',
    ],
    [text(7, 11, sub({ limitValue: 9, details: [gift] })), '金额满9元可换购(感冒灵10g*9袋)*3'],
    [text(8, 51, sub({ limitValue: 100, preferentialValue: 9.5 }), '盒'), '销售达到100盒，每盒降至9.5元'],
    [
      text(
        8,
        54,
        sub({ limitValue: 20, coupons: [{ couponName: '券', freebieCount: 1 }], rebateLadder: [{ price: 5 }] }),
      ),
      '参与人数达到20人，返优惠券【券】*1，返返利金5元',
    ],
    [text(8, 51, []), ''],
    [text(2, 5, [{ limitValue: 100 }]), ''],
    [text(1, 1, []), ''],
  ])('%s', (actual, expected) => expect(actual).toBe(expected))
})

it('says what a piece costs once the largest step is reached', () => {
  const price = (discountType: number, limitValue: number, preferentialType: number, preferentialValue: number) =>
    fullReductionDiscountPrice(
      discountType,
      [{ limitValue: 1 }, { limitValue, preferentialType, preferentialValue }],
      20,
    )
  // At 20 a piece, 100 yuan are reached with 5 pieces: (100 - 30) / 5 = 14. Taking off 200 would
  // go below zero and stops at 0.01. Ten pieces with 30 off give (200 - 30) / 10 = 17. Breeds and
  // an unknown type give 0.
  expect([
    price(11, 100, 1, 30),
    price(11, 100, 2, 8),
    price(11, 100, 1, 200),
    price(13, 10, 1, 30),
    price(15, 10, 1, 30),
    price(5, 10, 1, 30),
  ]).toEqual([14, 16, 0.01, 17, 0, 0])
  expect(fullReductionDiscountPrice(11, [], 20)).toBe(0)
})
